/*
 * Shows what one hero wears in eight slots, with the summed attributes and complete suits, beside
 * a bag that grows as it is scrolled. DoData() is the one full redraw: it settles which hero is
 * shown, draws the parts and refreshes the side windows. Data events and replies don't draw; they
 * set due_, and the callback started in enter() redraws once for however many came. Presses on
 * slots go to the side windows, and presses on bag pieces open a window over this one.
 */
#include "game/Ui/MainCity/GodEquip/CDivineTroops.h"

#include <cmath>

#include "engine/Format.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Data/CGodEquipBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/GodPiece.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipChange.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipInfo.h"
#include "game/Ui/MainCity/GodEquip/CGodEquipPK.h"
#include "game/Ui/MainCity/GodEquip/GoeUp.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
constexpr int kSlots = 8;
constexpr size_t kBatch = 36;
const AtStart built([] { addScreen("DivineTroops", plain<CDivineTroops>); });
}  // namespace

CDivineTroops::CDivineTroops()
    : heads_(ui.bkgPanel.tagPanel.heroheadList, ui.bkgPanel.tagPanel.heroheadListcell),
      windows_(*this, ui.bkgPanel.midPanel, SideWindows::of<CGodEquipInfo>(), SideWindows::of<CGodEquipChange>(), SideWindows::of<GoeUp>()),
      cells_(ui.bkgPanel.bagPanel.listPanel.itemList, ui.bkgPanel.bagPanel.listPanel.itemListcell) {
  for (int pos = 1; pos <= kSlots; pos++) {  // on a ring, from the top clockwise, as the light of a suit has them
    constexpr float kRadius = 150;
    const float angle = float(pos - 1) * float(M_PI) / 4;
    auto& slot = ui.bkgPanel.heroPanel.EquipPanel.item_Panel_(pos);
    // The offset is added to the place the layout gives. Slot 1 has angle 0 and moves by (0, 150),
    // straight up; slot 3 has a quarter turn and moves by (150, 0), to the right.
    slot->setPosition(slot->position() + Vec2{kRadius * std::sin(angle), kRadius * std::cos(angle)});
  }
  ui.bkgPanel.bagPanel.listPanel.itemList->setScrollHandler([this](ScrollEvent event) {
    // Reaching the bottom raises the limit by a batch, from 36 to 72 for instance, until it covers
    // the whole bag. The limit may end above the number of pieces, so showBag() takes the smaller
    // of the two.
    if (event != ScrollEvent::Bottom || shown_ >= KingData->GodEquipBagData->godEquips.size()) return;
    shown_ += kBatch;
    showBag();
  });
  for (auto event : {"HeroInfoUpdate", "GodEquipBagDataUpdate", "BagDataUpdate"}) listen(event, [this] { due_ = true; });
}

void CDivineTroops::enter() {
  byName_ = true;
  shown_ = kBatch;
  always([this] {
    if (due_) DoData();
  });
  // The replies come later, so DoData() below draws what is already known and due_ brings the
  // second drawing. The hero list is asked for only if it has not been parsed yet.
  sendProtocol("GetArmPieceInBag", {}, [this] { due_ = true; });
  if (!KingData->heroSets->parsed) sendProtocol("GetHeroList", {}, [this] { due_ = true; });
  DoData();
}

data::CHeroSets::Hero CDivineTroops::hero() const { return KingData->heroSets->getHeroDataByHeroId(heroId_); }

void CDivineTroops::DoData() {
  // Cleared before the drawing, so that a change marked during it leads to another one.
  due_ = false;
  const auto& sets = *KingData->heroSets;
  // A chosen hero who is no longer found gives way to the first in the list, or to 0 when there
  // are none; the hero panel is then hidden and the tip shown instead.
  if (!hero()) heroId_ = sets.heros.empty() ? 0 : int64_t(sets.heros[0]->heroId);
  heads_.show(heroId_, [&](const data::CHeroInfo& one) { return sets.goeHeroRedPoint(one); });
  const auto shown = hero();
  ui.bkgPanel.none_tips->setVisible(!shown);
  ui.bkgPanel.heroPanel->setVisible(bool(shown));
  if (shown) {
    showSlots(*shown);
    showAttributes(*shown);
    showSuits(*shown);
  }
  showBag();
  windows_.refresh();
}

void CDivineTroops::choose(int64_t heroId) {
  if (heroId == heroId_) return;
  heroId_ = heroId;
  // The counts belong to the former hero. Kept, they could make a suit the new hero has long worn
  // look as if it had just been completed.
  judgeSuitOld_.clear();
  DoData();
}

void CDivineTroops::showSlots(const data::CHeroInfo& hero) {
  auto& panel = ui.bkgPanel.heroPanel.EquipPanel;
  for (int pos = 1; pos <= kSlots; pos++) {
    auto& slot = panel.item_Panel_(pos);
    const auto worn = hero.heroGodEquips.find(pos);
    const bool empty = worn == hero.heroGodEquips.end();
    if (empty) showEmptySlot(slot, pos);
    else showPiece(slot, worn->second->entId, worn->second->level);
    // The red point marks an empty slot for which the bag has a piece; a filled slot doesn't get
    // one, even if a better piece is there.
    slot.red_point->setVisible(empty && KingData->GodEquipBagData->checkGodEquipByPos(pos));
  }
  // exchange() stores the new kind and gives back the old one, so the model is built again only
  // when the kind of hero changes, not at each redraw.
  if (std::exchange(figureOf_, hero.sysHeroId) == hero.sysHeroId) return;
  panel.figure->removeChildren();
  panel.figure->add(CHeroModelNode::createWithEntId(hero.sysHeroId, 0.8f));
}

// Adds up the values of the worn pieces by type and writes those above 0 into consecutive lines,
// hiding the rest of the five. Two pieces giving 5 and 3 of a type with addType P show as "+8%".
// The first addType that isn't empty decides for the whole type.
void CDivineTroops::showAttributes(const data::CHeroInfo& hero) {
  struct Total {
    double value = 0;
    std::string addType;
  };
  std::map<std::string, Total> totals;
  for (auto& [pos, piece] : hero.heroGodEquips)
    for (auto& value : piece->config.goe.values) {
      auto& total = totals[value.type];
      total.value += value.add;
      if (total.addType.empty()) total.addType = value.addType;
    }
  int line = 0;
  for (auto type : {"HERO_POWER", "HERO_SKILL", "HERO_INTEL", "HERO_LEAD", "HERO_STRATEGY"}) {
    const auto& total = totals[type];
    if (total.value <= 0) continue;
    auto& attribute = ui.bkgPanel.heroPanel.attributes.attr(++line);
    attribute->setVisible(true);
    attribute.title->setText(Tools->getAtrrNameByType(type));
    attribute.info->setText(format("+%.10g", total.value) + (total.addType == "P" ? "%" : ""));
  }
  while (line < 5) ui.bkgPanel.heroPanel.attributes.attr(++line)->setVisible(false);
}

void CDivineTroops::showSuits(const data::CHeroInfo& hero) {
  // A piece that names several suits counts towards each of them, and ids without a row in the
  // table are dropped here.
  std::map<int64_t, std::vector<int>> slots;  // by suit
  for (auto& [pos, piece] : hero.heroGodEquips)
    for (auto id : piece->config.item.ids("suitId"))
      if (Tools->takeConfig("config/Data/main/armpiecesuit", id)) slots[id].push_back(int(pos));
  std::string active;
  std::vector<int> completed;
  std::map<int64_t, size_t> counts;
  for (auto& [id, places] : slots) {
    const Row suit = Tools->takeConfig("config/Data/main/armpiecesuit", id);
    const auto needed = size_t(suit.num("needNum1"));
    const auto before = judgeSuitOld_.find(id);
    counts[id] = places.size();
    // A suit bound to an army stays inactive for a hero of another one, however many pieces he
    // wears.
    if (places.size() < needed || (suit.num("targetArmy1") && suit["targetArmy1"] != hero.config.sysHero["armyEntId"])) continue;
    active += (active.empty() ? "" : "\n") + suit.text("desc1");
    // Lit only on the step up to the needed number: with 3 needed, going from 2 to 3 lights it,
    // while 3 to 4 doesn't. A suit without an earlier count isn't lit, which keeps the first
    // drawing of a hero quiet. If two are completed at once, the one with the higher id is lit.
    if (places.size() == needed && before != judgeSuitOld_.end() && before->second < needed) completed = places;
  }
  judgeSuitOld_ = std::move(counts);
  ui.bkgPanel.heroPanel.equip_info->setText(active);
  if (!completed.empty()) light(completed);
}

// Plays the common animation and one more for each slot of the suit, centred on the panel. Slots
// count from 1 and the names from 0, so slots 1, 3 and 5 play qian, kan and kun. The effects are
// not looped and remove themselves after the delay.
void CDivineTroops::light(const std::vector<int>& slots) {
  static constexpr const char* kTrigrams[] = {"qian", "xun", "kan", "gen", "kun", "zhen", "li", "dui"};
  constexpr float kLong = 3;
  const auto& panel = ui.bkgPanel.heroPanel.EquipPanel;
  std::vector<std::string> animations{"guang"};
  for (int slot : slots)
    if (slot >= 1 && slot <= int(std::size(kTrigrams))) animations.push_back(kTrigrams[slot - 1]);
  for (auto& animation : animations) {
    const auto effect =
        panel->add(Tools->getAnimationWeatherLoop("effect_plist/UI_ShenBingBaGua.json", "effect_plist/UI_ShenBingBaGua.atlas", animation, false));
    effect->setPosition({panel->size().w / 2, panel->size().h / 2});
    effect->run(act::sequence({act::delay(kLong), act::removeSelf()}));
  }
}

void CDivineTroops::showBag() {
  const auto& bag = *KingData->GodEquipBagData;
  const auto& pieces = byName_ ? bag.bagNameSorted : bag.bagDireSorted;
  auto& panel = ui.bkgPanel.bagPanel;
  chooseTab(std::vector<Ref<Button>>{panel.name_btn, panel.direction_btn}, byName_ ? 0 : 1);
  cells_.fill(std::min(pieces.size(), shown_), [&](auto& cell, size_t i) {
    showPiece(cell, pieces[i]->entId, pieces[i]->level, pieces[i]->count);
    cell.select_frame->setVisible(false);
  });
  panel.listPanel.none_tips->setVisible(pieces.empty());
  panel.more_tips->setVisible(pieces.size() > shown_);
}

void CDivineTroops::onSlot(int pos) {
  const auto shown = hero();
  if (!shown) return;
  const bool worn = shown->heroGodEquips.count(pos);
  // A worn piece can be opened even when the bag has nothing for its slot; an empty slot needs a
  // piece to offer.
  if (worn || KingData->GodEquipBagData->checkGodEquipByPos(pos)) windows_.open(heroId_, pos, worn);
  else CSystemTips::create("该部位没有可穿神兵");
}

void CDivineTroops::OnBtnClick(Button& sender) {
  auto& bag = ui.bkgPanel.bagPanel;
  if (const auto heroId = heads_.heroOf(sender)) return choose(heroId);
  for (int pos = 1; pos <= kSlots; pos++)
    if (ui.bkgPanel.heroPanel.EquipPanel.item_Panel_(pos) == &sender) return onSlot(pos);
  if (bag.name_btn == &sender || bag.direction_btn == &sender) {
    byName_ = bag.name_btn == &sender;
    return showBag();
  }
  if (bag.PK_btn == &sender) {
    // While chapter_ is set, another press opens nothing.
    if (!chapter_) chapter_ = putOver(this, ::make<CGodEquipPK>());
    return;
  }
  if (bag.help_btn == &sender) return void(putOver(this, ::make<CHelp>("rule_armpiece")));
  const auto& data = *KingData->GodEquipBagData;
  // The list has to be picked as in showBag(), because a cell's index is also the index of its
  // piece. Both bounds are needed: the cells may be fewer than the pieces, and the bag may have
  // shrunk since it was drawn.
  const auto& pieces = byName_ ? data.bagNameSorted : data.bagDireSorted;
  for (size_t i = 0; i < cells_.size() && i < pieces.size(); i++) {
    const bool touched = cells_[i] == &sender;
    cells_[i].select_frame->setVisible(touched);
    // The loop runs on after the touched cell, so the frame leaves the others. Without a hero the
    // frame still moves, but no window opens.
    if (touched && heroId_) putOver(this, ::make<CGodEquipBagPiece>(*pieces[i], heroId_));
  }
}
}  // namespace qel::ui
