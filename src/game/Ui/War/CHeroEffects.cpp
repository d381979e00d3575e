/*
 * Shows effects as skeleton animations or rising pictures, on a hero or on the map, and keeps
 * track of those that last. FireEffect and fireOnMap work out a parent and a place, then
 * startEffect adds the skeleton hidden and starts it some frames later. Lasting effects added by
 * the record are held in buffMap_ until their rounds run out or a removing action names them.
 */
#include <cmath>

#include "engine/Log.h"
#include "engine/widgets/Image.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CCommander.h"

namespace qel {
namespace {
constexpr char kUnseen[] = "混乱";  // an effect without a figure of its own
}

// The place is a share of the hero's own size, with one ratio for the struck and one for the
// striker. Without a file or ratio there is no skeleton: a picture may still rise, and the caller
// gets an empty Ref.
Ref<Skeleton> CHero::FireEffect(const EffectNodeInfo& effect, bool beHit) {
  const auto ratio = beHit ? effect.posRatioDef : effect.posRatioAtk;
  if (effect.file.empty() || !ratio) {
    if (effect.result) showEffectPic(effect.result);
    return {};
  }
  const Vec2 place{node_->size().w * ratio->x, node_->size().h * ratio->y};
  // A result effect is never turned. Otherwise a struck hero looking right (1) gets the turned
  // figure, and so does a striker looking left (2).
  const bool turned = !effect.result && (beHit ? direction_ == 1 : direction_ == 2);
  return startEffect(effect, *node_, place, effect.result ? int(effect.result.num("zorder")) : 1, turned, beHit);
}

Ref<Skeleton> CHero::startEffect(const EffectNodeInfo& effect, Node& parent, Vec2 place, int z, bool turned, bool beHit) {
  const auto node = parent.add(make<Skeleton>(effect.file), z);
  node->setPosition(place);
  node->setVisible(false);
  // Turning shows for coordinates 1 and 2 alone: both are mirrored by a negative x scale, and 1 is
  // tilted as well.
  const bool mirrored = turned && (effect.coordinate == 1 || effect.coordinate == 2);
  node->setScale(mirrored ? -HERO_MODEL_SCALE : HERO_MODEL_SCALE, HERO_MODEL_SCALE);
  if (turned && effect.coordinate == 1) node->setRotation(-53);
  // A passing effect removes itself at its End event. A lasting one gets no such listener, so
  // whoever keeps the returned Ref has to remove it.
  if (!effect.lasts)
    node->setListener([node](const SkeletonEvent& event) {
      if (event.type == SkeletonEvent::End) node->remove();
    });
  doLater(2 + effect.delay, [=, this] {
    if (effect.result) showEffectPic(effect.result);
    if (!node || (effect.result && effect.result.text("effname") == kUnseen)) return;
    const auto own = effect.result ? effect.result.text("animiName") : "";
    node->setVisible(true);
    node->toSetupPose();
    // The row's own animation name wins unless it is empty or "0". After that a result plays
    // "fire", a struck hero "beHit" and a striker "hit".
    node->play(!own.empty() && own != "0" ? own : effect.result ? "fire" : beHit ? "beHit" : "hit", effect.lasts);
  });
  return node;
}

void CHero::fireOnMap(const MapSkill& skill, const Mission& mission) {
  auto effect = skillEffect(static_cast<const data::CFireSkillActionData&>(*mission).skillId);
  // The delay comes from the map skill and replaces the one the effect brought along.
  effect.delay = skill.delay;
  if (const auto place = placeOnMap(skill, mission); place && !effect.file.empty())
    startEffect(effect, team_.commander().getMapNode(), *place, 5, direction_ == 2, true);
}

// Finds the mean column of the heroes concerned and a point in row 1 between the two cells around
// it. Columns 2, 3 and 3 give 2.67, so the point lies two thirds of the way from cell 2 to cell 3.
// Nothing comes back when no hero has a cell.
std::optional<Vec2> CHero::placeOnMap(const MapSkill& skill, const Mission& mission) const {
  std::vector<float> columns;
  if (skill.where == MapSkill::AtFirstTarget) {
    for (auto& result : static_cast<const data::CFireSkillActionData&>(*mission).results)
      if (const auto target = heroOf(result->unitId); target && target->getCurPos()) columns.push_back(float(target->getCurPos()->x));
    // Of all targets the smallest column counts, whatever their order in the results.
    if (!columns.empty()) columns = {*std::min_element(columns.begin(), columns.end())};
  } else {
    // The comparison is true for an attacker's friends and for a defender's foes, which is the
    // attacking side both times.
    for (auto& [id, hero] : team_.commander().getTeam(isAttackSide() == (skill.where == MapSkill::AmongFriends)).getHeros())
      if (hero->checkIsLive() && hero->getCurPos()) columns.push_back(float(hero->getCurPos()->x));
  }
  if (columns.empty()) return {};
  float mean = 0;
  for (float column : columns) mean += column / float(columns.size());
  // Adding up fractions can end a hair below a whole column; the small addition makes 2.9999 count
  // as 3. If the next column has no cell, the point stays on the first.
  const int whole = int(std::floor(mean + 0.001f));
  const auto from = MapGeometry::getCombatCellPos({whole, 1}), to = MapGeometry::getCombatCellPos({whole + 1, 1});
  return from && to ? *from + (*to - *from) * (mean - float(whole)) : from;
}

void CHero::showEffectPic(const Row& effect) {
  const auto& name = effect.text("effPic");
  if (name.empty() || name == "0") return;
  auto picture = make<Image>();
  if (!picture->setPicture(name + ".png")) return;
  picture->setPosition({node_->size().w / 2, node_->size().h});
  picture->run(act::sequence({act::together({act::easeOut(act::moveBy(1, {0, 70}), 0.3f), act::easeOut(act::fadeOut(1), 0.3f)}), act::removeSelf()}));
  node_->add(std::move(picture), 100);
}

// What lasts on him

void CHero::DoAddSkillEffectAction(const Mission& mission) {
  const auto& added = static_cast<const data::CAddSkillEffectActionData&>(*mission);
  const auto effect = resultEffect(added.effId);
  if (!effect.lasts) {
    FireEffect(effect, false);
  } else if (const auto held = buffMap_.find(added.effId); held != buffMap_.end()) {
    // An effect he already has gets its rounds set anew, without a second figure on top of the
    // first.
    held->second.round = added.round;
  } else {
    buffMap_[added.effId] = {added.round, FireEffect(effect, false)};
  }
}

void CHero::DoRemoveSkillEffectAction(const Mission& mission) {
  // Taking the entry out of the map first means updateBuff can't meet it again. An unknown id
  // gives an empty handle and nothing happens.
  const auto buff = buffMap_.extract(static_cast<const data::CRemoveSkillEffectActionData&>(*mission).effId);
  if (buff && buff.mapped().node) buff.mapped().node->remove();
}

void CHero::updateBuff() {
  // Figures go in a first pass and entries in a second, as erasing inside the loop would
  // invalidate its iterator. An effect with 1 round left ends here; one with 2 stays with 1.
  for (auto& [id, buff] : buffMap_)
    if (--buff.round <= 0 && buff.node) buff.node->remove();
  std::erase_if(buffMap_, [](auto& entry) { return entry.second.round <= 0; });
}

void CHero::checkDelayYuXueAction() {
  // The stored amount is set to zero before it is applied, so a further call doesn't apply it
  // twice.
  if (const auto hp = std::exchange(delayDoYuXueActionHp_, 0)) HpModify(hp, 0);
}
}  // namespace qel
