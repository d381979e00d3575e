/*
 * Shows the three armies of a hero's line on the left and the one selected on the right, with its
 * cost or the reason it can't be had yet. A click on the left moves selectIndex and redraws. The
 * buttons on the right go through whenPaid, which goes on at once or opens the shop first. The
 * hero is looked up by id on each refresh, so the selection is the one piece of state kept between
 * updates.
 */
#include "game/Ui/MainCity/Hero/CSoldierUp.h"

#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/MainCity/Hero/Armies.h"
#include "game/Ui/MainCity/Hero/CSoldierUpInfo.h"

namespace qel::ui {
CSoldierUp::CSoldierUp(int64_t heroId) : heroId_(heroId) {
  // Opens on the army the hero has now. The max holds the selection at 1 or above, because
  // refreshArmy and OnBtnClick use selectIndex - 1 as an index.
  if (const auto hero = KingData->heroSets->getHeroDataByHeroId(heroId)) selectIndex = std::max(1, stepOf(armyRow(hero->armyEntId), hero->armyEntId));
  listen("HeroInfoUpdate", [this] { refresh(); });
  listen("BagDataUpdate", [this] { refresh(); });
  refresh();
}

void CSoldierUp::refresh() {
  const auto hero = KingData->heroSets->getHeroDataByHeroId(heroId_);
  Row own = hero ? armyRow(hero->armyEntId) : Row();
  if (hero && !own) own = armyRow(hero->config.sysHero.num("armyEntId"));  // he is further than the tables
  ui.infoPanel.leftPanel->setVisible(bool(own));
  ui.infoPanel.rightPanel->setVisible(bool(own));
  if (!own) return;
  const int now = stepOf(own, hero->armyEntId);
  for (int i = 1; i <= 3; i++) {
    auto& button = ui.infoPanel.leftPanel.soldier_btn(i);
    const Row kind = armyKind(own, i);
    button.icon->setPicture(kind.text("icon") + ".png");
    button.title->setText(kind.text("name"));
    button.info->setText(kind.text("des"));
    // Using and lock frames exclude each other, while the select frame is independent. With now =
    // 2 and selectIndex = 3, button 2 is in use, 1 and 3 are locked, and 3 is also selected.
    button.using_frame->setVisible(i == now);
    button.lock_frame->setVisible(i != now);
    button.select_frame->setVisible(i == selectIndex);
  }
  refreshArmy(*hero, own);
}

void CSoldierUp::refreshArmy(const data::CHeroInfo& hero, const Row& own) {
  const auto line = own.ids("parentEntId");
  const int now = stepOf(own, hero.armyEntId);
  // If the line is shorter than the selection, the hero's own row stands in: one id and
  // selectIndex 2 give own. Icon and description still follow selectIndex.
  const Row seen = size_t(selectIndex) <= line.size() ? armyRow(line[size_t(selectIndex - 1)]) : own;
  auto& panel = ui.infoPanel.rightPanel;
  panel.namebkg.name->setText(seen.text("armyName"));
  panel.namebkg.pic->setPicture(armyKind(seen, selectIndex).text("icon") + ".png");
  panel.info->setText(armyKind(seen, selectIndex).text("des1"));
  panel.attr->setText(seen.text("armydes"));
  // Hides whatever depends on the case first, so the branches below just switch on what they need
  // and nothing stays from the previous selection.
  for (const Ref<Node>& node : {Ref<Node>(panel.tip), Ref<Node>(panel.tip_1), Ref<Node>(panel.unchoose_tip), Ref<Node>(panel.up_endtip),
                                Ref<Node>(panel.unlock_btn), Ref<Node>(panel.use_btn), Ref<Node>(panel.item1), Ref<Node>(panel.num)})
    node->setVisible(false);

  // What the next army asks of the hero, beside what it costs.
  const auto offer = [&](const Row& next, auto& button, const char* text) {
    const int64_t level = next.num("limitHeroLv");
    // For an existing army either the button or the tip shows: with a limit of 30, level 29 gets
    // the tip and level 30 the button. An empty row shows neither.
    button->setVisible(next && hero.level >= level);
    panel.tip_1->setVisible(next && hero.level < level);
    panel.tip_1->setText(text + std::to_string(level) + "级");
  };
  if (now == 1 && selectIndex == 1) {
    panel.tip->setVisible(true);
  } else if (now == 1) {
    showArmyCost(panel, own);
    const auto targets = own.ids("nextArmyIds");
    // The first branch has taken selectIndex 1, so the subtraction can't wrap: selection 2 reads
    // target 0 and selection 3 reads target 1.
    offer(size_t(selectIndex - 2) < targets.size() ? armyRow(targets[size_t(selectIndex - 2)]) : Row(), panel.use_btn, "转换至该兵种需要武将");
  } else if (selectIndex == 1) {
    panel.up_endtip->setVisible(true);
  } else if (selectIndex != now) {
    panel.unchoose_tip->setVisible(true);
  } else if (const Row next = armyRow(seen.num("nextArmyIds"))) {
    offer(next, panel.unlock_btn, "下次升级需要武将");
    // Unlike a conversion, whose cost shows at any level, the cost of a rise stays hidden until
    // the hero's level suffices.
    if (hero.level >= next.num("limitHeroLv")) showArmyCost(panel, seen);
  }
}

// Nothing is spent here; it only compares counts. At least one item is required, even if the row
// says 0. The bag is counted again when the shop calls back: with 5 needed and 4 held by then,
// nothing follows.
void CSoldierUp::whenPaid(const Row& army, std::function<void()> then) {
  const int64_t item = army.num("costItemId"), need = std::max<int64_t>(1, army.num("costItemNum"));
  const auto enough = [item, need] { return KingData->BagData->getItemNumByEntId(item) >= need; };
  if (enough()) return then();
  CFastBuyLayer::create(item, [self = Ref<CSoldierUp>(this), enough, then](int64_t) {
    if (self && enough()) then();
  });
}

void CSoldierUp::LevelHeroArmy(int64_t nextArmyId) {
  pay(*ui.infoPanel.rightPanel.use_btn, "LevelHeroArmy", {{"heroId", heroId_}, {"nextArmyId", nextArmyId}});
}

void CSoldierUp::jinjieClick() {
  // The check keeps repeated clicks from stacking a second window.
  if (!opened<CSoldierUpInfo>(*this)) add(::make<CSoldierUpInfo>(heroId_, selectIndex), 1);
}

void CSoldierUp::OnBtnClick(Button& sender) {
  auto& panel = ui.infoPanel;
  for (int i = 1; i <= 3; i++) {
    if (panel.leftPanel.soldier_btn(i) != &sender) continue;
    selectIndex = i;
    return refresh();
  }
  const auto hero = KingData->heroSets->getHeroDataByHeroId(heroId_);
  const Row own = armyRow(hero->armyEntId);
  // The id is fixed before the shop may open, so a later selection doesn't change the request. It
  // comes from parentEntId at selectIndex - 1, while the level limit shown came from nextArmyIds
  // at selectIndex - 2; the two lists must agree.
  if (panel.rightPanel.use_btn == &sender) whenPaid(own, [this, id = own.ids("parentEntId").at(size_t(selectIndex - 1))] { LevelHeroArmy(id); });
  if (panel.rightPanel.unlock_btn == &sender) whenPaid(own, [this] { jinjieClick(); });
}
}  // namespace qel::ui
