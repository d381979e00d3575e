/*
 * Compares a hero's five values with those before the last fill and plays a banner for each that
 * rose. create() collects the gains and starts the first banner; each animation's event then
 * starts the next, and the last banner to end takes the layer with it.
 */
#include "game/Ui/Comm/CAbilityChanged.h"

#include "engine/Director.h"
#include "engine/layout/Layouts.h"
#include "engine/layout/Timeline.h"
#include "game/Data/CHeroInfo.h"
#include "layouts/layers/hero_growUp_Node.h"

namespace qel::ui {
void CAbilityChanged::create(Node* parent, float x, float y, const data::CHeroInfo& hero) {
  const auto& last = hero.lastAbility;
  const struct {
    const char* name;
    const data::Int &now, &before;
  } values[] = {{"攻击", hero.viewPower, last.viewPower},
                {"防御", hero.viewSkill, last.viewSkill},
                {"体力", hero.viewIntel, last.viewIntel},
                {"敏捷", hero.viewStrategy, last.viewStrategy},
                {"统率", hero.viewLead, last.viewLead}};
  auto layer = make<CAbilityChanged>();
  for (auto& [name, now, before] : values)
    if (now.given() && before.given() && now > before) layer->change_.push_back({name, now - before});
  if (layer->change_.empty()) return;
  if (!parent) parent = Director::get().running();
  layer->pos_ = {x, y};
  layer->setAnchor({0, 0});
  layer->setSize(parent->size());
  parent->add(std::move(layer))->showNext();
}

void CAbilityChanged::showNext() {
  if (shown_ == change_.size()) return;
  const Gain& gain = change_[shown_++];
  const auto place = add(make<Node>());
  place->setPosition(pos_);
  const auto ui = layouts::add<config::layers::hero_growUp_Node>(*place);
  ui.Panel_1.title->setText(gain.name);
  ui.Panel_1.num->setText("+" + std::to_string(gain.value));
  const auto timeline = Timeline::of(*ui);
  timeline->setEventHandler([this, place](const std::string& event) {
    // The next banner starts while this one still plays, so several can be on screen. Another
    // event ends this banner.
    if (event == "hero_growUp_next_showTime") return showNext();
    place->remove();
    // The layer goes once no other banner is left in it.
    if (children().empty()) remove();
  });
  timeline->play(0, timeline->lastFrame());
}
}  // namespace qel::ui
