/*
 * Draws the six places for equipment around the hero's figure and rings a place whose level has
 * risen since the last refresh. For that, lvJudge_ keeps the levels shown last; choose must set
 * them for a new hero before refresh runs, or the difference between two heroes would pass for a
 * rise. A click on a place opens the side windows for it. The two buttons below dress or raise
 * everything through one request and then have the hub refresh.
 */
#include "game/Ui/MainCity/Hero/EquipTab.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Shortage.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Hero/CClothChange.h"
#include "game/Ui/MainCity/Hero/CClothUp.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Hero/ClothInfo.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
// Places count from 1 to 6 and the arrays in the class from 0 to 5; those arrays have a fixed size
// of six, so both must change together.
constexpr int kSlots = 6;

/// Whether the bag has something for an empty place, or something better than what he wears.
bool hasBetter(const data::CHeroInfo& hero) {
  const auto& bag = *KingData->BagData;
  for (int pos = 1; pos <= kSlots; pos++) {
    const auto worn = wornAt(hero.heroEquips, pos);
    if (worn ? bag.checkBetterEquipByPos(pos, *worn, hero) : bag.checkEquipByPos(pos, hero)) return true;
  }
  return false;
}

/// Says why nothing that he wears can rise: what the piece lacks that is furthest from its end.
void tellObstacle(const data::WornItems& equips) {
  // Levels still to go: pieces at 10 of 40 and 35 of 40 have 30 and 5 left, so the first is the
  // one explained. On a tie the earlier piece wins.
  const auto left = [](auto& worn) { return worn.second->config->equip.num("maxStrengLv") - worn.second->level; };
  const auto piece = std::ranges::max_element(equips, {}, left);
  if (piece == equips.end()) CSystemTips::create("该武将尚未穿戴装备");
  else KingData->BagData->checkEquipUpLevel(piece->first, equips, true);
}
}  // namespace

EquipTab::EquipTab(CHeroInfo& hub, const config::parts::rightPanel_equip& ui)
    : HeroTab(hub), ui(ui), windows_(hub, hub.overlay(), SideWindows::of<ClothInfo>(), SideWindows::of<CClothChange>(), SideWindows::of<CClothUp>()) {}

void EquipTab::choose(const data::CHeroInfo& hero) {
  if (windows_.state() != SideWindows::Closed) windows_.go(SideWindows::Closed);
  for (int i = 0; i < kSlots; i++) {
    const auto worn = wornAt(hero.heroEquips, i + 1);
    // Taking over the levels silently means the next refresh finds no rise. Rings still running
    // belong to the previous hero and are removed.
    lvJudge_[i] = worn ? int64_t(worn->level) : 0;
    if (lvUpSkeletons_[i]) lvUpSkeletons_[i]->remove();
  }
}

void EquipTab::refresh(const data::CHeroInfo& hero) {
  const auto& bag = *KingData->BagData;
  bool canDress = false, canRise = false;
  for (int i = 0; i < kSlots; i++) {
    const int pos = i + 1;
    auto& slot = ui.clothPanel.btn(pos);
    const auto worn = wornAt(hero.heroEquips, pos);
    const int64_t level = worn ? int64_t(worn->level) : 0;
    // Stores the new level and compares the old one: 4 to 5 rings, an unchanged or lower level
    // doesn't. An empty place counts as 0, so putting on a piece of level 3 rings as well.
    if (std::exchange(lvJudge_[i], level) < level) showLvUpTX(pos);

    // The two exclude each other: rises needs a worn piece, fits an empty place. An empty place
    // with nothing to fit is disabled below.
    const bool rises = worn && bag.checkEquipUpLevel(pos, hero.heroEquips), fits = !worn && bag.checkEquipByPos(pos, hero);
    canRise = canRise || rises;
    canDress = canDress || fits;
    slot.level->setVisible(bool(worn));
    slot.icon->setVisible(bool(worn));
    slot.isadd->setVisible(fits);
    slot.isup->setVisible(worn && bag.checkBetterEquipByPos(pos, *worn, hero));
    slot.isuplevel->setVisible(rises);
    slot->setEnabled(worn || fits);
    if (worn) {
      slot->setPictures(resHelper->getItemColorPic72(worn->config->item.num("color")));
      slot.icon->setPicture(resHelper->getItemByEntityId(worn->entId));
      slot.level->setText(std::to_string(level));
    } else {
      slot->setPictures(resHelper->getEquipDefaultBkgIconByPos(pos));
    }
  }
  ui.btn_dress.redpoint->setVisible(canDress);
  ui.btn_uplv.redpoint->setVisible(canRise);
  // The model is rebuilt just when the hero differs, so ordinary refreshes leave the figure alone.
  if (std::exchange(figureOf_, hero.sysHeroId) != hero.sysHeroId) {
    ui.clothPanel.figure->removeChildren();
    ui.clothPanel.figure->add(CHeroModelNode::createWithEntId(hero.sysHeroId, 0.95f));
  }
  windows_.refresh();
}

/// A ring around the slot for three seconds.
void EquipTab::showLvUpTX(int pos) {
  // A second rise within the three seconds replaces the running ring instead of laying another
  // over it.
  auto& ring = lvUpSkeletons_[size_t(pos - 1)];
  if (ring) ring->remove();
  const auto& slot = ui.clothPanel.btn(pos);
  ring = slot->add(Tools->getAnimation("effect_plist/UI_huanraoguang.json", "effect_plist/UI_huanraoguang.atlas", "fire"));
  ring->setPosition({slot->size().w / 2, slot->size().h / 2});
  ring->run(act::sequence({act::delay(3), act::removeSelf()}));
}

void EquipTab::OnBtnClick(Button& sender) {
  const auto hero = hub.hero();
  for (int pos = 1; pos <= kSlots; pos++)
    if (ui.clothPanel.btn(pos) == &sender) return windows_.open(hero->heroId, pos, bool(wornAt(hero->heroEquips, pos)));
  const Value body{{"heroId", int64_t(hero->heroId)}};
  const auto done = [this] {
    hub.refreshSoon();
    guide::done();
  };
  // Whether something fits is worked out at the press, before the server changes bag and
  // equipment; asked after the reply, a successful change could look like nothing to put on.
  if (ui.btn_dress == &sender)
    hub.pay(sender, "TakeEquip", body, [done, dresses = hasBetter(*hero)] {
      if (!dresses) CSystemTips::create("背包中没有可替换的装备");
      done();
    });
  if (ui.btn_uplv == &sender) {
    const auto& equips = hero->heroEquips;
    // Also taken before the request. The request goes out even if no piece can rise, and the reply
    // then explains the obstacle.
    const bool rises = std::ranges::any_of(equips, [&](auto& worn) { return KingData->BagData->checkEquipUpLevel(worn.first, equips); });
    const auto risen = [done, hero, rises] {
      if (!rises) tellObstacle(hero->heroEquips);
      done();
    };
    hub.pay(sender, "AutoLvEquip", body, MessageHandler(risen, shortage({{config::EntityName::tongbi}}, "CHeroInfo")));
  }
}
}  // namespace qel::ui
