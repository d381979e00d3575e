// The star chests of a chapter and the reward for passing it, as its stage map shows them.
#include <array>

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CGainItemsEffect.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/DisplayHero.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/MainCity/Risk/CNodeSelect.h"
#include "game/Ui/MainCity/Risk/CStarAward.h"

namespace qel::ui {
namespace {
// The value of type() at which passing a chapter brings a hero; with any other value it brings
// gold.
constexpr int64_t kElite = 2;

// Brings the glow in line with on, so it may be called at each refresh. A glow that is already
// there is found by its name and left running, which keeps a second one from being stacked on it.
void shine(Node& below, const Node& button, bool on) {
  constexpr char kShine[] = "shine";
  Node* old = below.child(kShine);
  if (old && !on) old->remove();
  if (old || !on) return;
  const auto added = below.add(Tools->getAnimation("effect_plist/UI_ZhanYiJiangLi.json", "effect_plist/UI_ZhanYiJiangLi.atlas", "animation"), -1, kShine);
  added->setPosition(button.position());
}

/// The gold of a normal chapter's reward, by its pack.
int64_t ingotsOf(int64_t pack) {
  // A pack without a row here counts as 0, and both the panel and the toast then show 0.
  static const std::map<int64_t, int64_t> ingots{{32101052, 188}, {32101053, 376}, {32101054, 288}, {32101055, 576}};
  const auto found = ingots.find(pack);
  return found == ingots.end() ? 0 : found->second;
}

/// The hero of an elite chapter's reward, whole or in pieces.
struct PassHero {
  Row hero;
  int64_t count = 0;
  bool isPieces = false;  // the pack holds pieces, not himself

  // Reads only the first drop of the pack. An instCur above 0 is the hero to whom the pieces
  // belong, otherwise the drop is the hero himself: drop 500 with instCur 70 means pieces of hero
  // 70, with instCur 0 it means hero 500 whole. A pack without drops leaves hero empty and count
  // 0.
  explicit PassHero(int64_t pack) {
    const auto drops = Tools->takeDrokPack(pack);
    if (drops.empty()) return;
    const int64_t id = drops[0].num("dropentId"), of = Tools->getItemConfig(id).num("instCur");
    isPieces = of > 0;
    count = drops[0].num("minValue");
    hero = Tools->takeConfig("config/Data/hero/SysHero", isPieces ? of : id);
  }
  bool owned() const { return KingData->heroSets->getHeroDataBySysHeroId(hero.num("entId")) != nullptr; }
};
}  // namespace

// Shows just one of the three buttons of each chest. With needs of 10, 20 and 30, 23 stars and the
// first chest taken, they are empty, open and closed, and the counts read 10/10, 20/20 and 23/30.
// Without a record all three stay closed.
void CNodeSelect::refreshGiftBoxPanel() {
  auto& chests = ui.infoPanel.giftBoxPanel;
  const auto held = record();
  const int64_t stars = held ? int64_t(held->totalStar) : 0;
  const auto taken = held ? std::array<int64_t, 3>{held->starAward1, held->starAward2, held->starAward3} : std::array<int64_t, 3>{};
  // The needs, the taken marks and the panels below are matched by place, so all three must keep
  // the same order.
  const std::array needs{chapter.num("star1"), chapter.num("star2"), chapter.num("star3")};
  size_t i = 0;
  for (auto chest : {&chests.Panel_10star, &chests.Panel_20star, &chests.Panel_30star}) {
    const bool reached = held && stars >= needs[i], claimed = taken[i] > 0;
    auto& buttons = chest->btn_panel;
    buttons.btn_open->setVisible(reached && !claimed);
    buttons.btn_empty->setVisible(reached && claimed);
    buttons.btn_close->setVisible(!reached);
    chest->star_count.num->setText(std::to_string(std::min(stars, needs[i])) + "/" + std::to_string(needs[i]));
    shine(*buttons, *buttons.btn_open, reached && !claimed);
    i++;
  }
}

// The number runs from 1 to 3 and also picks the column star1 to star3. Too few stars outranks
// taken when the state is chosen.
void CNodeSelect::openChest(int number) {
  int64_t stars = 0;
  for (auto& [stage, won] : WarData->RiskData->guanQiaList) stars += won->star;
  const auto held = record();
  const int64_t need = chapter.num("star" + std::to_string(number));
  const bool taken = held && (number == 1 ? held->starAward1 : number == 2 ? held->starAward2 : held->starAward3) > 0;
  const auto state = stars < need ? CStarAward::TooFewStars : taken ? CStarAward::Taken : CStarAward::Ready;
  if (!opened<CStarAward>(*this)) add(make<CStarAward>(chapter, number, state), Level::Window, "awardLayer");
}

// The button stays until the reward is taken: plain without a record or a pass, glowing with
// isPass and passAward 0, gone once passAward is 1.
void CNodeSelect::refreshPassAward() {
  auto& panel = ui.infoPanel.clear_giftPanel;
  const auto held = record();
  const bool shown = !held || !held->isPass || held->passAward == 0, ready = held && held->isPass && held->passAward == 0;
  const bool elite = type() == kElite;
  panel.yuanbao_btn->setVisible(shown && !elite);
  panel.hero_btn->setVisible(shown && elite);
  setButtonGlow(elite ? *panel.hero_btn : *panel.yuanbao_btn, ready);
  panel.yuanbao_btn.AtlasLabel_1->setText(std::to_string(ingotsOf(chapter.num("passDropEntId"))));
  if (!elite) return;
  const PassHero award(chapter.num("passDropEntId"));
  panel.hero_btn.num->setText(std::to_string(award.count));
  panel.hero_btn.piece_mark->setVisible(award.isPieces);
  panel.hero_btn.pic->setKeepSize(true);
  panel.hero_btn.pic->setPicture(resHelper->getHeroListHeadIcon(award.hero.num("entId")));
}

void CNodeSelect::onPassAward() {
  const auto held = record();
  const int64_t pack = chapter.num("passDropEntId");
  if (held && held->isPass) return gainPassAward();
  const PassHero award(type() == kElite ? pack : 0);
  CSystemTips::create(type() == kElite ? "通关本章即可领取通关奖励：" + award.hero.text("name") + (award.isPieces ? "碎片" : "")
                                       : "通关本章即可领取通关奖励:" + std::to_string(ingotsOf(pack)) + "元宝");
}

// The pieces handed to DisplayHero have three cases: a pack of pieces gives its count, a whole
// hero who is already owned gives his soulNum, and a new one gives 0. Only with 0 does tellWonHero
// follow.
void CNodeSelect::gainPassAward() {
  auto& panel = ui.infoPanel.clear_giftPanel;
  const bool elite = type() == kElite;
  const PassHero award(elite ? chapter.num("passDropEntId") : 0);
  // He arrives before the answer, so whether he is new is asked first.
  const int64_t pieces = award.isPieces ? award.count : award.hero && award.owned() ? award.hero.num("soulNum") : 0;
  const Ref<Button> button = elite ? Ref<Button>(panel.hero_btn) : Ref<Button>(panel.yuanbao_btn);
  // The chapter's id is captured with the request, so the answer marks the chapter that was asked
  // for even if id() has changed since.
  pay(*button, "GainRiskPassAward", {{"pid", id()}}, [this, button, elite, hero = award.hero, pieces, of = id()] {
    // Has to come before refreshPassAward, which hides the button by this mark.
    if (const auto held = WarData->RiskData->parentList.get(of)) held->passAward = 1;
    if (elite) add(make<DisplayHero>(hero.num("entId"), pieces), Level::Window);
    else CGainItemsEffect::createSysEffect(*this, nodeFromWorld(button->worldFromNode({button->size().w / 2, button->size().h / 2})), CGainItemsEffect::Ingots);
    if (elite && !pieces) tellWonHero(hero);
    refreshPassAward();
    eventManager->sendEvent("GainRiskPassAwardSuccess");
  });
}
}  // namespace qel::ui
