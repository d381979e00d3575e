/*
 * Runs lines of text to the left on one shared strip. Lines keep their place on the belt and the
 * belt itself moves, so join puts each new line behind end_, while step compares places with the
 * distance gone, drops lines that have passed and removes the strip after the last. A strip made
 * for an announcement begins to scroll only when announce starts it; any other scrolls from its
 * constructor.
 */
#include "game/Ui/Comm/CScrollFloatBar.h"

#include <cmath>

#include "engine/Director.h"
#include "engine/layout/Layouts.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Tools/Levels.h"
#include "game/Ui/Comm/ColorText.h"

namespace qel::ui {
namespace {
constexpr float kGap = 200, kMargin = 45;              // between two lines, and behind each of them
constexpr float kStep = 3, kStepSeconds = 0.05f;       // of the belt
constexpr float kOpenStep = 25, kOpenSeconds = 0.025f;  // of the scroll
}  // namespace

void CScrollFloatBar::tryJoin(const Value& line) {
  Scene& scene = *Director::get().running();
  // The next check relies on inst_ being empty after this removal; otherwise the line would join a
  // strip of another scene.
  if (inst_ && inst_->parent() != &scene) inst_->remove();
  if (!inst_) {
    inst_ = scene.add(make<CScrollFloatBar>(line), Level::Notice);
    inst_->setPositionFraction({0.5f, 0.8f});
    inst_->setDrawn(!outOfSight_);
  }
  inst_->join(line);
}

void CScrollFloatBar::setOutOfSight(bool on) {
  outOfSight_ = on;
  if (inst_) inst_->setDrawn(!on);
}

CScrollFloatBar::CScrollFloatBar(const Value& first) : announces_(first["type"].text() == "post") {
  ui_ = layouts::add<config::layers::broadcast_Node>(*this);
  auto& panel = ui_.infoPanel;
  panel.bkg->setVisible(!announces_);
  for (const Ref<Node>& part : {Ref<Node>(panel.ListView_2cell), Ref<Node>(panel.left), Ref<Node>(panel.right)}) part->setVisible(announces_);
  if (announces_) openTo(panel->size().w / 23);
  belt_ = panel.ListView_1->add(make<Node>());
  belt_->setPosition({0, panel.ListView_1->size().h / 2});
  // In a list 600 wide this is 445; join adds the gap of 200, so the first line starts at 645.
  end_ = panel.ListView_1->size().w - kGap + kMargin;  // the first line enters that far beyond the edge
  if (!announces_) scroll();
}

void CScrollFloatBar::join(const Value& line) {
  const auto words = belt_->add(make<ColorText>(*ui_.infoPanel.ListView_1.text));
  words->setString(line["words"].text());
  words->setAnchor({0, 0.5f});
  const float seen = end_ + belt_->position().x;  // a line after a long pause enters right at the edge
  // With a width of 600, the belt at -400 and end_ at 500, seen is 100: the line goes to 1000 on
  // the belt, which is 600 on screen. If seen were 500, the usual gap of 200 would apply.
  words->setPosition({end_ + std::max(kGap, ui_.infoPanel.ListView_1->size().w - seen), 0});
  end_ = words->position().x + words->size().w + kMargin;
  if (announces_ && line["type"].text() == "post") announce();
}

// For another post on a strip already open, the width stays clamped and scroll returns at once,
// but the fireworks play again.
void CScrollFloatBar::announce() {
  const int steps = int(std::ceil(ui_.infoPanel->size().w / kOpenStep));
  run(act::repeat(act::sequence({act::delay(kOpenSeconds), act::call([this] { openTo(ui_.infoPanel.ListView_2cell->size().w + kOpenStep); })}), steps));
  run(act::sequence({act::delay(0.5f), act::call([this] { scroll(); }), act::delay(3.6f), act::call([this] { firework("lihua", 0.5f); }), act::delay(0.3f),
                     act::call([this] { firework("yanhua", 0.1f); }), act::delay(0.3f), act::call([this] { firework("yanhua", 0.9f); })}));
}

void CScrollFloatBar::openTo(float width) {
  auto& panel = ui_.infoPanel;
  const Size whole = panel->size();
  width = std::min(width, whole.w);
  panel.ListView_2cell->setSize({width, whole.h});
  // A width of 200 in a whole of 600 puts the rollers at 200 and 400.
  panel.left->setPosition({(whole.w - width) / 2, whole.h / 2});
  panel.right->setPosition({(whole.w + width) / 2, whole.h / 2});
}

void CScrollFloatBar::firework(const char* animation, float share) {
  const auto effect = ui_.infoPanel->add(make<Skeleton>("effect_plist/hanhualihua.json", 1.5f), 1, "firework");
  effect->setPosition({ui_.infoPanel->size().w * share, ui_.infoPanel->size().h / 2});
  effect->setListener([effect](const SkeletonEvent& event) {
    if (event.type == SkeletonEvent::End) effect->remove();
  });
  effect->play(animation);
}

void CScrollFloatBar::scroll() {
  // Each announcement gets here by its own timer; a second endless move would double the belt's
  // speed.
  if (std::exchange(scrolls_, true)) return;
  belt_->run(act::forever(act::sequence({act::moveBy(kStepSeconds, {-kStep, 0}), act::call([this] { step(); })})));
}

void CScrollFloatBar::step() {
  const float gone = -belt_->position().x;
  for (Node* line : belt_->childList())
    if (line->position().x + line->size().w < gone) line->remove();
  // end_ includes the margin behind the last line, so this holds once that line's right end
  // reaches the left edge.
  if (end_ - gone <= kMargin) remove();
}
}  // namespace qel::ui
