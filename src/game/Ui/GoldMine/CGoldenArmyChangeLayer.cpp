/*
 * Shows up to six armies of a base in order of position and lets the owner rearrange them by
 * dragging. A drag swaps two entries of armies_ and redraws their two panels; nothing is sent
 * until OK, which submits the whole order at once. For somebody else's base the same window can
 * just be looked at. Places count from 1, as the panels do, while armies_ counts from 0.
 */
#include "game/Ui/GoldMine/CGoldenArmyChangeLayer.h"

#include "game/Data/CDataCenter.h"
#include "game/Net/MessageManager.h"
#include "game/Ui/GoldMine/GoldGuards.h"

namespace qel::ui {
constexpr size_t kPlaces = 6;

CGoldenArmyChangeLayer::CGoldenArmyChangeLayer(const data::CGoldMineUserData& owner) : owner_(owner.userId), armies_(owner.armyList.list()) {
  const bool mine = dataCenter->isMe(owner_);
  // The stable sort keeps armies with the same pos in list order, and sorting before the cut keeps
  // those with the lowest positions.
  std::stable_sort(armies_.begin(), armies_.end(), [](auto& a, auto& b) { return a->pos < b->pos; });
  if (armies_.size() > kPlaces) armies_.resize(kPlaces);
  ui.bkgPanel.OK_btn->setVisible(mine);
  ui.bkgPanel.tip->setVisible(mine);
  for (int place = 1; place <= int(armies_.size()); place++) {
    fill(place);
    if (!mine) continue;
    const auto& panel = ui.bkgPanel.infoPanel.Army_Panel(place);
    panel->setTouch({.on = true});
    // The handler is bound to the place, not to an army, so it stays right after a swap.
    panel->setTouchHandler([this, place](TouchPhase phase, const Touch& touch) {
      drag(place, phase, touch);
      return true;
    });
  }
}

void CGoldenArmyChangeLayer::fill(int place) {
  const auto& panel = ui.bkgPanel.infoPanel.Army_Panel(place);
  const auto& army = *armies_[size_t(place - 1)];
  panel->setVisible(true);
  if (const auto owner = gold::user(army.userId)) showArmy(panel.Army_btn, *owner, army.armyType);
  panel.state->setVisible(isLocked(place));
  panel.state->setPicture(gold::statePicture(gold::stateOf(army)));
  panel->setColor(isLocked(place) ? Color{128, 128, 128} : Color{255, 255, 255});
}

/// On the march, hurt, or one of the owner's that helps elsewhere.
bool CGoldenArmyChangeLayer::isLocked(int place) const {
  const auto& army = *armies_[size_t(place - 1)];
  const auto state = gold::stateOf(army);
  // An army of somebody else that guards here isn't locked, so the owner may move it; his own that
  // guards elsewhere is.
  return state == gold::State::Marches || state == gold::State::Hurt || (state == gold::State::Guards && army.userId == owner_);
}

void CGoldenArmyChangeLayer::drag(int place, TouchPhase phase, const Touch& touch) {
  if (isLocked(place)) return;
  auto& panel = ui.bkgPanel.infoPanel;
  // A copy of the card follows the finger, while the real one stays in its panel until the swap.
  if (phase == TouchPhase::Began) dragged_ = add(bound::copy(*panel.Army_Panel(place).Army_btn), 1);
  if (dragged_) dragged_->setPosition(nodeFromWorld(touch.now));
  if (phase == TouchPhase::Began || phase == TouchPhase::Moved) return;  // a finger that is lifted elsewhere cancels the touch
  if (dragged_) dragged_->remove();
  for (int other = 1; other <= int(armies_.size()); other++) {
    const auto& card = panel.Army_Panel(other);
    // A drop on its own place, on a locked army or outside the cards changes nothing.
    if (other == place || isLocked(other) || !card->hit(card->nodeFromWorld(touch.now))) continue;
    // Dragging place 2 onto 5 swaps entries 1 and 4; the others keep their places.
    std::swap(armies_[size_t(place - 1)], armies_[size_t(other - 1)]);
    fill(place);
    fill(other);
  }
}

void CGoldenArmyChangeLayer::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.OK_btn != &sender) return;
  Value order = Value::list();
  // The list has six entries whatever the number of armies, with 0 for a free place: three armies
  // give their ids and then three zeros.
  for (size_t place = 0; place < kPlaces; place++) order.push(place < armies_.size() ? int64_t(armies_[place]->id) : 0);
  messageManager->sendProtocol("ChangeArmyPos", {{"posList", order}, {"goldMineId", GoldMineWarData->goldMineId.value()}});
  remove();
}
}  // namespace qel::ui
