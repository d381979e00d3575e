/*
 * Shows the player's troop and its opponent before a fight, and starts the fight by a function
 * that each kind of fight passes in. Changes by drag or button go into troop_ at once and are then
 * sent to the server; the saved troop is read back when the reply comes. The four functions at the
 * end look up the opponent in their own table, build the window and decide what happens to it
 * after the fight.
 */
#include "game/Ui/Comm/CBeforeFight.h"

#include "engine/layout/Layouts.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/Comm/Enemies.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/Comm/TroopGrid.h"
#include "game/Ui/Guide.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/fight_before.h"

namespace qel::ui {
namespace {
/// Heroes change places by a drag, and the formation by a button; each change is saved at once. The enemy stands beside them.
class CBeforeFight : public Screen<PopWnd, config::ui::common::fight_before> {
 public:
  using Start = std::function<void(CBeforeFight& window, Button& button)>;
  CBeforeFight(int64_t npcId, Start start) : troop_(Troop::saved()), grid_(ui.bkgPanel.own.formation1_Panel, troop_, plate), start_(std::move(start)) {
    refreshPlayer2_Panel(npcId);
    addEffectBehind(*ui.bkgPanel.start_btn, "effect_plist/UI_KaiZhan", "animation");
    grid_.onMove = [this] {
      reqUpdatTroop();
      guide::done();
    };
    WarData->TroopInfoData->connect(10252, [this] { refresh(); }, sigPairs);
    // The panel is made visible and drawn once the troop has come from the server.
    sendProtocol("GetTroop", {}, [this] {
      ui.bkgPanel->setVisible(true);
      refresh();
      guide::done();
    });
  }

  /// Shows who guards a piece of god equipment, and what he may drop, in place of the two heads.
  void showChallenger(int64_t riskId, int64_t star, int64_t npcId) {
    const Row npc = Tools->takeConfig("config/Data/battle/NPCDefine", npcId), risk = Tools->takeConfig("config/Data/main/armpiecerisk", riskId);
    auto& panel = ui.bkgPanel.godEquip_Panel;
    // refreshPlayer2_Panel() has already run in the constructor and may have shown the second
    // head, so both are hidden here. showTroop() later writes into the first but doesn't show it
    // again. The enemy's formation stays.
    ui.bkgPanel.player1_Panel->setVisible(false);
    ui.bkgPanel.player2_Panel->setVisible(false);
    panel->setVisible(bool(npc));
    panel.iconbkg->setPicture(resHelper->getGoeNpcHeadBkgByStar(star));
    panel.iconbkg.icon->setPicture(risk.text("icon") + ".png");
    panel.name->setText(npc.text("npcName"));
    panel.power.num->setText(npc.text("combatPower"));
    std::string stars;
    for (int64_t i = 0; i < star; i++) stars += "★";
    panel.stars->setText(stars);
    const auto packs = risk.groups("dropStr");
    // Of all that may drop, the first thing of the first pack in the first group stands for the
    // rest; if any of these is empty, the cell is hidden.
    const auto drops = packs.empty() || packs[0].empty() ? Awards() : awardsOf(packs[0][0].num());
    panel.drop->setVisible(!drops.empty());
    if (!drops.empty()) Tools->loadGoeItemAndTips(*panel.drop, drops[0].entId.num, 1);
  }

  void OnBtnClick(Button& sender) override {
    for (int i = 1; i <= 5; i++)
      if (ui.bkgPanel.choose_Panel.btn_(i) == &sender) chooseFormation(i);
    if (ui.bkgPanel.start_btn == &sender) start_(*this, sender);
  }

 private:
  // Makes the head that the grid shows for a hero. For an id that the player's heroes don't
  // contain, it falls back to fixed pictures instead of reading the missing record.
  static std::unique_ptr<Node> plate(int64_t heroId) {
    auto node = layouts::make(config::parts::heroHead::kLayout);
    const auto head = bound::as<config::parts::heroHead>(*node);
    const auto hero = KingData->heroSets->getHeroDataByHeroId(heroId);
    head->setPicture(resHelper->getHeroCommJueSeBkgIconByEvaluate72(hero ? hero->config.sysHero.num("evaluate") : 0));
    head.pic->setPicture(resHelper->getHeroListHeadIcon(hero ? int64_t(hero->sysHeroId) : 80001001));
    head.type->setPicture(resHelper->getArmyTypeIconByArmyEntId(hero ? int64_t(hero->armyEntId) : 0));
    node->setScale(1.4f);
    return node;
  }

  void refresh() {
    // Takes the saved troop in place of the one on screen, so a change not yet saved would be
    // lost; reqUpdatTroop() guards against that.
    troop_ = Troop::saved();
    showTroop();
  }

  void showTroop() {
    grid_.refresh();
    const auto& king = *KingData->BaseInfoData;
    auto& me = ui.bkgPanel.player1_Panel;
    me.name->setText(king.userName);
    me.power.num->setText(std::to_string(KingData->heroSets->getTotalFightPower()));
    me.head_bkg.head->setPicture(resHelper->getMyHeadPic());
    // The troop holds a formation's id, while the buttons go by the `num` in its config row, 1 to
    // 5.
    const auto shown = formation(troop_.formationId).num("num");
    for (int i = 1; i <= 5; i++) {
      auto& button = ui.bkgPanel.choose_Panel.btn_(i);
      button.icon->setPicture("comm_formation" + std::to_string(i) + ".png");
      button.select_frame->setVisible(i == shown);
    }
  }

  void refreshPlayer2_Panel(int64_t npcId) {
    const Row npc = Tools->takeConfig("config/Data/battle/NPCDefine", npcId);
    auto& enemy = ui.bkgPanel.player2_Panel;
    enemy->setVisible(bool(npc));
    ui.bkgPanel.enemy->setVisible(bool(npc));
    // Without an opponent in the table, both of its panels stay hidden and nothing more is filled
    // in.
    if (!npc) return;
    enemy.name->setText(npc.text("npcName"));
    enemy.power.num->setText(npc.text("combatPower"));
    enemy.head_bkg.head->setPicture(npc.text("iconPath") + ".png");
    showEnemies(ui.bkgPanel.enemy.formation2_Panel, npcId);
  }

  static Row formation(int64_t id) { return Tools->takeConfig("config/Data/battle/Formation", id); }

  void chooseFormation(int number) {
    // The formation in use sends no request.
    if (formation(troop_.formationId).num("num") == number) return;
    // Looks among the ids the player owns for the one with that number. If none fits, the troop
    // stays as it is and a tip names the formation, or gives a general text when the config has no
    // such number.
    for (const int64_t id : WarData->TroopInfoData->formationIds)
      if (formation(id).num("num") == number) {
        troop_.formationId = id;  // everybody keeps his turn
        // Drawn before the server answers; the request follows.
        showTroop();
        return reqUpdatTroop();
      }
    const auto rows = Tools->takeConfigByProperty("config/Data/battle/Formation", "num", number);
    showTips(rows.empty() ? "该阵型未开启" : rows[0].text("fName") + "未开启");
  }

  void reqUpdatTroop() {
    // `asked` is a copy of the troop as sent. If the player picks formation 2 and then 3, the
    // reply for 2 finds troop_ changed and leaves it, since refresh() could put the older troop
    // back on screen. The reply for 3 finds them equal and refreshes.
    sendProtocol("UpdatTroop", troop_.body(), [this, asked = troop_] {
      if (troop_ == asked) refresh();  // else he has gone on meanwhile
      guide::done();
    });
  }

  // Has to stand before grid_, which is built from it: members are initialised in the order of
  // their declaration.
  Troop troop_;
  TroopGrid grid_;
  Start start_;
};

int64_t npcOf(const Row& row) { return row.num("npcId"); }
}  // namespace

std::unique_ptr<Layer> beforeStage(const StageFight& stage) {
  // The stage is copied into the function, because the button may be pressed long after the
  // caller's `stage` is gone.
  auto window = make<CBeforeFight>(npcOf(Tools->takeConfig("config/Data/main/riskscene", stage.stageId)), [stage](CBeforeFight& window, Button& button) {
    fightStage(window, button, stage, [&window](const Value&) {
      // The window then stays open behind the result, and COMBAT_RISK_FINISH, listened for below,
      // removes it.
      if (skipsStages()) return;  // it goes when the result is closed
      eventManager->sendEvent("CloseNodeInfoLayer");
      window.remove();
    });
  });
  // Holds a bare pointer, since the window itself is handed to the caller.
  window->listen("COMBAT_RISK_FINISH", [window = window.get()] { window->remove(); });
  return window;
}

std::unique_ptr<Layer> beforeFloor(int64_t floor, bool everWon) {
  return make<CBeforeFight>(npcOf(Tools->takeConfig("config/Data/main/Tower", floor)), [everWon](CBeforeFight& window, Button& button) {
    fightFloor(window, button, everWon, [&window](const Value&) { window.remove(); });
  });
}

std::unique_ptr<Layer> beforeInstance(const InstanceFight& stage) {
  return make<CBeforeFight>(npcOf(Tools->takeConfig("config/Data/battle/ActRisk", stage.stageId)), [stage](CBeforeFight& window, Button& button) {
    fightInstance(window, button, stage, [&window](const Value& reply) {
      // The reply is passed on as an event before the window goes, so that others can show the
      // outcome.
      eventManager->sendEvent("PKActRiskResInBeforeFight", reply);
      window.remove();
    });
  });
}

std::unique_ptr<Layer> beforePiece(const PieceFight& piece, int64_t riskId, int64_t star) {
  const auto npc = npcOf(Tools->takeConfig("config/Data/main/armpiecerisk", riskId));
  auto window = make<CBeforeFight>(npc, [piece](CBeforeFight& window, Button& button) {
    fightForPiece(window, button, piece, [&window](const Value& reply) {
      eventManager->sendEvent("GodEquipPKResInBeforeFight", reply);
      window.remove();
    });
  });
  // Called after the constructor, whose head panels it replaces; the same npc is used for both.
  window->showChallenger(riskId, star, npc);
  return window;
}
}  // namespace qel::ui
