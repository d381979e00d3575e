/*
 * Sets the player's troop beside the opponent's and sends the challenge when OK_btn is pressed.
 * The constructor draws both sides through show(), for which the player's own data is packed into
 * a Value with the opponent's keys. A press either goes straight to fight() or first asks for a
 * price; the server's reply starts the combat, has the arena ask for new data and closes the
 * window.
 */
#include "game/Ui/MainCity/Fight/CPlayerInfo.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/Comm/Prices.h"
#include "game/Ui/MainCity/Fight/CArena.h"

namespace qel::ui {
namespace {
constexpr int64_t kFree = 10;  // challenges a day

template <class Panel> void show(Panel& panel, const Value& player, const std::vector<int64_t>& kinds) {
  panel.name->setText(player["userName"].text());
  panel.country->setPicture(resHelper->getCountryIconById(player["countryId"].num()));
  panel.guild->setText(player.has("guildName") ? "<" + player["guildName"].text() + ">" : "<暂无公会>");
  panel.rank->setText("第" + player["rankId"].toText() + "名");
  panel.power->setText(player["powerNum"].toText());
  for (size_t i = 0; i < 5; i++) {
    auto& cell = panel.heros.hero(int(i) + 1);
    // A troop of fewer than five leaves the remaining cells hidden, and heroes past the fifth are
    // not drawn.
    cell->setVisible(i < kinds.size());
    if (i < kinds.size()) showHead(cell, kinds[i]);
  }
}
}  // namespace

CPlayerInfo::CPlayerInfo(const Value& opponent, CArena& arena) : arena_(arena), opponent_(opponent), view_(arena.view()) {
  const auto& king = *KingData->BaseInfoData;
  std::vector<int64_t> mine, theirs;
  int64_t power = 0;
  // Ids without hero data are skipped, and power is summed over the same heroes that go into mine.
  for (const int64_t id : WarData->TroopInfoData->troop->heroIds)
    if (const auto hero = KingData->heroSets->getHeroDataByHeroId(id)) mine.push_back(hero->sysHeroId), power += hero->fightPower;
  // A 0 is an empty place and is left out, so the heads close up: 7, 0, 9 fills the first two
  // cells.
  for (auto& kind : opponent["troop"]["heroIds"].items())
    if (kind.num()) theirs.push_back(kind.num());
  Value me{{"userName", king.userName.text()}, {"countryId", int64_t(king.countryId)}, {"rankId", view_["myRankId"]}, {"powerNum", power}};
  // Left unset without a guild, because show() tests whether the key is there, not whether its
  // text is empty.
  if (!king.guildName.empty()) me.set("guildName", king.guildName.text());
  show(ui.infoPanel.MEPanel, me, mine);
  show(ui.infoPanel.UPanel, opponent, theirs);
  addEffectBehind(*ui.infoPanel.OK_btn, "effect_plist/UI_KaiZhan", "animation");
  guide::ready();
}

void CPlayerInfo::OnBtnClick(Button& sender) {
  if (ui.infoPanel.OK_btn != &sender) return;
  // freeNum counts upwards: at 9 the press is free, at 10 it leads to a price worked out from
  // feeNum.
  if (view_["freeNum"].num() < kFree) {
    guide::done();
    return fight();
  }
  const auto price = nextPrice(dataCenter->takeConfigSysParam("ARENA_CASH").ids("paraValue"), view_["feeNum"].num());
  CConfirmDialog::create({.text = "是否花费" + std::to_string(price) + "元宝进行挑战？", .callback = [this](bool yes) {
    if (yes) fight();
  }, .parent = this});
}

void CPlayerInfo::fight() {
  const Value body{{"targetUserId", opponent_["userId"]}, {"myRankId", view_["myRankId"]}, {"targetUserRankId", opponent_["rankId"]}};
  pay(*ui.infoPanel.OK_btn, "ArenaCombat", body, MessageHandler([this](const CSockMessage& reply) {
    Logic->tryEnterCombat(reply.body["CombatId"].text(), Value::table());
    arena_.request();  // the ranks have changed, whether he sees the fight or not
    remove();
  }));
}
}  // namespace qel::ui
