/*
 * Shows gained items as a stack of short-lived lines on the running scene. createTips finds free
 * rows, moves older lines up if needed and creates the new ones with growing delays. The static
 * list tips_ holds the lines on screen: create adds to it, onCleanup takes out, and the last
 * entry's row tells where the next line goes.
 */
#include "game/Ui/Comm/CGetItemTips.h"

#include "engine/Director.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ColorText.h"

namespace qel::ui {
namespace {
constexpr int kBottomLine = 9;

std::vector<CGetItemTips::Gain> gains(const Value& entries, const char* count) {
  std::vector<CGetItemTips::Gain> gains;
  for (auto& entry : entries.items()) {
    const int64_t id = entry["entId"].num();
    std::string name = entry["name"].text();
    // A name in the entry wins over that of the item table; if both are empty, a general word
    // stands in.
    if (name.empty()) name = Tools->getItemConfig(id).text("itemName");
    gains.push_back({resHelper->getItemByEntityId(id), name.empty() ? "道具" : name, entry[count].num()});
  }
  return gains;
}
}  // namespace

void CGetItemTips::createWithTreasury(const Value& entries) { createTips(gains(entries, "itemCount")); }
void CGetItemTips::createWithArmpiece(const Value& entries) { createTips(gains(entries, "count")); }

void CGetItemTips::createTips(const std::vector<Gain>& gains) {
  int pos = tips_.empty() ? 0 : tips_.back()->pos_ + 1;
  // Tells by how many rows the new lines would pass row 9. If the last line is in row 6 and five
  // come, they would fill 7 to 11, so the old ones move up by 2 and the new ones take 5 to 9.
  // Counting at most nine gains keeps the shift from pushing the start above row 1; further lines
  // run on below.
  const int tooLow = pos - 1 + std::min(int(gains.size()), kBottomLine) - kBottomLine;
  if (!tips_.empty() && tooLow > 0) {
    for (auto& line : tips_) line->shiftUp(tooLow);
    pos -= tooLow;
  }
  float delay = 0.2f;
  for (auto& gain : gains) {
    create(gain, pos++, delay);
    delay += 0.3f;
  }
}

Ref<CGetItemTips> CGetItemTips::create(const Gain& gain, int pos, float delay, std::optional<Action> action) {
  auto line = make<CGetItemTips>(gain, pos, delay, std::move(action));
  tips_.push_back(line.get());
  return Director::get().running()->add(std::move(line), Level::Tip);
}

CGetItemTips::CGetItemTips(const Gain& gain, int pos, float delay, std::optional<Action> action) : pos_(pos) {
  auto& panel = ui.bkgPanel;
  panel.icon->setVisible(!gain.icon.empty() && panel.icon->setPicture(gain.icon));
  ColorText::create(*panel.Itemname)->setString(gain.name);
  panel.Itemnum->setVisible(gain.count.has_value());
  if (gain.count) panel.Itemnum->setText(std::to_string(*gain.count));

  const auto [w, h] = Director::get().visibleSize();
  panel->setAnchor({0.5f, 1});
  // Starts with its middle on the right edge, from where the action brings it in.
  panel->setPosition({w, 0.8f * h - float(pos) * step()});
  panel->setOpacity(0);
  panel->run(action ? *action : defaultAction(delay));
}

Action CGetItemTips::defaultAction(float delay) {
  const auto [w, h] = Director::get().visibleSize();
  // Slides in by 0.6 of the width and springs back by 0.1, which leaves the line in the middle of
  // the screen. The final call removes it and so frees its place in the stack.
  return act::sequence({
      act::delay(0.3f * delay),
      act::together({act::fadeIn(0.1f), act::moveBy(0.1f, {-0.6f * w, 0})}),
      act::moveBy(0.02f, {0.1f * w, 0}),
      act::delay(2),
      act::together({act::fadeOut(0.1f), act::moveBy(0.1f, {0, 0.2f * h})}),
      act::call([this] { remove(); }),
  });
}

void CGetItemTips::shiftUp(int lines) {
  ui.bkgPanel->run(act::moveBy(0.01f, {0, float(lines) * step()}));
  // Changed at once, though the panel still moves, so that the next createTips reckons with the
  // new row.
  pos_ -= lines;
}

void CGetItemTips::onCleanup() {
  // Clears out empty references along with this line, since createTips uses the entries without a
  // check.
  std::erase_if(tips_, [this](auto& line) { return !line || line == this; });
}
}  // namespace qel::ui
