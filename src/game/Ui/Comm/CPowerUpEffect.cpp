/*
 * Shows a number whose digits roll from an old value to a new one. The constructor gives each
 * digit a column of the figures it passes through; enter schedules doAction, which moves the
 * columns down, and shine and dismiss end the show. createTips keeps one banner at a time and may
 * take over the start value of the one it replaces.
 */
#include "game/Ui/Comm/CPowerUpEffect.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Tools/NodeTools.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
constexpr int kLabels = 7;  // of the layout; larger numbers get more

/// Whether a window or a screen lies over what fills the scene.
bool isCovered(const Node& scene) {
  for (auto& node : scene.children()) {
    // A hidden or empty node at the window level covers nothing.
    if (node->z() == Level::Window && node->visible() && !node->children().empty()) return true;
    for (auto& over : node->children())
      if (const auto screen = dynamic_cast<Layer*>(over.get()); screen && !screen->screen.empty()) return true;
  }
  return false;
}
}  // namespace

Ref<CPowerUpEffect> CPowerUpEffect::createTips(int64_t from, int64_t to) {
  if (inst_) {
    // If 100 to 150 still waits when 150 to 180 arrives, the new banner rolls from 100 to 180, so
    // no gain is skipped.
    if (!inst_->rolling_) from = inst_->from_;
    inst_->remove();
  }
  return inst_ = putOver(make<CPowerUpEffect>(from, to), Level::Notice);
}

CPowerUpEffect::CPowerUpEffect(int64_t from, int64_t to) : from_(from) {
  auto& panel = ui.infoPanel.numPanel;
  digit_ = panel.AtlasLabel_1->size();
  std::string now = std::to_string(to), before = std::to_string(from);
  // Brings the old number to the new one's length: for 95 to 120 it becomes "095", for 1200 to 95
  // it is cut to "00".
  before.insert(0, now.size() - std::min(now.size(), before.size()), '0');
  before.erase(0, before.size() - now.size());
  const int count = int(now.size());
  for (int i = 0; i < std::max(count, kLabels); i++) {
    auto& first = panel.AtlasLabel_1;
    const auto label = i < kLabels ? panel.AtlasLabel_(i + 1) : panel->add(bound::copy(*first)).as<DigitLabel>();
    label->setVisible(i < count);
    if (i >= count) continue;
    // Digits roll upward without regard to each other: 095 to 120 takes 1, 3 and 5 steps.
    const int steps = (now[size_t(i)] - before[size_t(i)] + 10) % 10;
    std::string column;  // the old digit at its foot
    // From 9 to 2 the lines are 2, 1, 0, 9 from the top; three heights down, the 2 stands where
    // the 9 was.
    for (int step = steps; step >= 0; step--) column += std::to_string((before[size_t(i)] - '0' + step) % 10) + (step ? "\n" : "");
    label->setText(column);
    label->setSize({digit_.w, digit_.h * float(steps + 1)});
    label->setAnchor({0, 0});
    label->setPosition({digit_.w * float(i), 0});
    digits_.push_back({label, steps});
  }
  const float wider = digit_.w * float(count - kLabels);
  if (wider > 0) {
    panel->setSize({panel->size().w + wider, panel->size().h});
    panel->setPosition(panel->position() + Vec2{wider / 2, 0});
  }
  // For 5 digits wider is minus two digit widths, so this moves right by one; for 9 it moves left
  // by one.
  ui.infoPanel->setPosition(ui.infoPanel->position() - Vec2{wider / 2, 0});  // what is shown stands in the middle
  always([this] { place(); });
}

void CPowerUpEffect::place() {
  constexpr float kLow = 4;
  setPosition({size().w / 2, isCovered(*parent()) ? kLow : size().h / 2});
}

void CPowerUpEffect::enter() {
  if (!rolling_) once([this] { doAction(); }, 4);
}

void CPowerUpEffect::doAction() {
  rolling_ = true;
  // The last digit starts; each one to the left follows when those to its right come to rest.
  float start = 0, end = 0;
  std::vector<Action> rolls;
  // Steps of 5, 3 and 1, counted from the right, start at 0, 0.5 and 0.8 seconds, and end becomes
  // about 0.91.
  for (auto digit = digits_.rbegin(); digit != digits_.rend(); ++digit) {
    const float seconds = float(digit->steps) / 9;
    rolls.push_back(act::sequence({act::delay(start), act::moveBy(seconds, {0, -digit_.h * float(digit->steps)})}));
    end = std::max(end, start + seconds);
    start += 0.1f * float(digit->steps);
  }
  // Needs the final end, hence the second pass. The delay stretches each roll to that common
  // length, so sineOut eases the whole count as one and not each digit by itself.
  for (size_t i = 0; i < rolls.size(); i++) digits_[digits_.size() - 1 - i].label->run(act::sineOut(act::together({rolls[i], act::delay(end)})));
  run(act::sequence({act::delay(end), act::call([this] { shine(); })}));
}

void CPowerUpEffect::shine() {
  auto& panel = ui.infoPanel.numPanelEffct;
  const auto light =
      panel->add(NodeTools::getAnimationWeatherLoop("effect_plist/UI_ZhanLiTiSheng.json", "effect_plist/UI_ZhanLiTiSheng.atlas", "animation", false));
  light->setPosition({digit_.w * float(digits_.size()) / 2, panel->size().h / 2});
  once([this] { dismiss(); }, 30);
}

void CPowerUpEffect::dismiss() {
  ui.infoPanel->run(act::fadeOut(0.2f));
  // Removal hangs on the rise, which outlasts the fade.
  ui.infoPanel->run(act::sequence({act::sineIn(act::moveBy(0.4f, {0, 120})), act::call([this] { remove(); })}));
}
}  // namespace qel::ui
