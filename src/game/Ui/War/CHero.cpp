/*
 * Acts out what happens to one hero in a combat. A mission's action name picks a handler, which
 * moves him, starts an animation or changes troops, often those of other heroes found through the
 * team's commander. Blows wait for an event of the skeleton before they take effect, and losses
 * wait for the bar before they can kill. Callbacks carry the mission along, so it stays held until
 * the last of them is done. The skeletons come from initRefresh, which must run before the first
 * mission.
 */
#include "game/Ui/War/CHero.h"

#include <algorithm>
#include <unordered_map>

#include "engine/Log.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SoundService.h"
#include "game/Tools/Tools.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/War/CCombat.h"
#include "game/Ui/War/CCommander.h"
#include "game/config/EntityName.h"

namespace qel {
namespace {
constexpr float kSecondsPerCell = 0.2f, kChargeSpeed = 2;       // legs that keep up with it
constexpr float kRise = 120, kRiseSeconds = 1.2f, kBarSeconds = 0.8f;
constexpr int kDodged = 2, kCritical = 3, kUntouched = 4;
constexpr int kTestFrames = 10, kPatience = 5;  // a walker looks again every 10 frames whether his goal is free, for a second

// The cast is unchecked: a handler may ask only for the type that belongs to its action's name in
// doMission.
template <class T> const T& as(const Mission& mission) { return static_cast<const T&>(*mission); }
}  // namespace

CHero::CHero(std::shared_ptr<data::CCombatUnitData> data, CTeam& team) : data_(std::move(data)), team_(team) {
  auto& commander = team.commander();
  node_ = bound::add(commander.getMapNode(), commander.getCombatUI().heroPanel());
  // He stays hidden until DoInitPosAction gives him a valid cell.
  node_->setVisible(false);
  if (isAttackSide()) node_.plate.namebkg.name->setTextColor({255, 255, 0});
}

bool CHero::isAttackSide() const { return team_.isAttack(); }

void CHero::initRefresh() {
  const Vec2 feet{node_->size().w / 2, node_->size().h / 2};
  skeletonNode_ = node_->add(make<Skeleton>(resHelper->getSkeletonPathByEntityId(data_->heroId).json), -1);
  skeletonNode_->setPosition(feet);
  skeletonNode_->setScale(HERO_MODEL_SCALE);
  skeletonNode_->setListener(life_.guard([this](const SkeletonEvent& event) { onSkeleton(event); }));
  // With the lower z this effect lies behind the figure.
  doingActionEffectNode_ = node_->add(make<Skeleton>("effect_plist/heroSkillGongJiTiShi.json"), -10);
  doingActionEffectNode_->setPosition(feet);
  doingActionEffectNode_->setScale(HERO_MODEL_SCALE);
  doingActionEffectNode_->setVisible(false);
  doingActionEffectNode_->play("hitPrompt", true);

  node_.plate.namebkg.name->setText(name());
  node_.plate.picbkg.pic->setPicture(resHelper->getHeroRoundIcon(data_->heroId));
  node_.plate.soldier->setPicture(resHelper->getArmyTypeIconByArmyEntId(data_->armyEntId));
  node_.plate.HPBarbkg.HpBar->setLook(isAttackSide() ? "barAttack" : "barDefence");
  node_.plate.HPBarbkg.HpBar->setPercent(percentOf(double(data_->nowArmyNum), double(data_->totalArmyNum)));
  node_.plate.HPBarbkg->setVisible(false);
  node_.HPModify->setVisible(false);
  // Later moves of number and plate start from these places of the layout, so they are noted
  // before anything shifts them.
  numberStart_ = node_.HPModify->position();
  nameStart_ = node_.plate->position();
  showRage();
}

void CHero::doMission(const Mission& mission) {
  using Handler = void (CHero::*)(const Mission&);
  // A new action needs an entry here; an unknown one is logged and dropped without touching the
  // hero.
  static const std::unordered_map<std::string_view, Handler> kHandlers{
      {"InitPosAction", &CHero::DoInitPosAction},
      {"MoveAction", &CHero::DoMoveAction},
      {"AttackAction", &CHero::DoAttackAction},
      {"FireSkillAction", &CHero::DoFireSkillAction},
      {"LianJiStartAction", &CHero::DoLianJiStartAction},
      {"LianJiEndAction", &CHero::DoLianJiEndAction},
      {"EndSkillFireAction", &CHero::DoEndSkillFireAction},
      {"AddHpAction", &CHero::DoAddHpAction},
      {"LostHpAction", &CHero::DoLostHpAction},
      {"AddDotEffectAction", &CHero::DoAddDotEffectAction},
      {"DesDotEffectAction", &CHero::DoDesDotEffectAction},
      {"AddSkillEffectAction", &CHero::DoAddSkillEffectAction},
      {"RemoveSkillEffectAction", &CHero::DoRemoveSkillEffectAction},
  };
  const auto handler = kHandlers.find(mission->action.text());
  if (handler == kHandlers.end()) return cclog(" CHero:recieveMission can't handle this action , name = " + mission->action.text());
  // A mark shows who is acting, as long as anybody holds the action.
  doingActionEffectNode_->setVisible(true);
  // Points to the same mission but counts its holders separately. The deleter frees nothing
  // itself: it keeps the original alive and hides the mark once the last copy is gone. A handler
  // that keeps no copy therefore loses the mark as soon as it returns.
  const Mission marked(mission.get(), [mission, mark = doingActionEffectNode_](auto*) {
    if (mark) mark->setVisible(false);
  });
  (this->*handler->second)(marked);
}

void CHero::placeName(float top, float scale) {
  constexpr float kFurthest = 130;  // then he is out of sight himself
  auto& plate = *node_.plate;
  // How far the upper edge of the scaled plate goes beyond top. At scale 1, an edge at 640 with
  // top at 600 gives 40, and the plate moves down by 40; an edge at 580 gives -20, which the clamp
  // turns into 0.
  const float over = node_->worldFromNode({0, nameStart_.y + plate.size().h * scale}).y - top;
  plate.setScale(scale);
  plate.setPosition(nameStart_ - Vec2{0, std::clamp(over * scale, 0.f, kFurthest)});
}

// The actions

void CHero::DoInitPosAction(const Mission& mission) {
  const auto& cell = *as<data::CInitPosActionData>(mission).initPos;
  const MapGeometry::Cell goal{int(cell.x), int(cell.y)};
  const auto place = MapGeometry::getCombatCellPos(goal);
  if (!place) return;
  curPos_ = goal;
  node_->setPosition(*place);
  // A smaller y gets a higher z, so he stands in front of those with a larger y.
  node_->setZ(MapGeometry::kRows - goal.y);
  node_->setVisible(true);
  // 2 looks towards smaller x, as in walk, so whoever starts beyond column 5 faces the other half.
  if (goal.x > 5) direction_ = 2;
  stand();
}

void CHero::DoMoveAction(const Mission& mission) { walkWhenFree(mission, 0); }

void CHero::walkWhenFree(const Mission& mission, int tries) {
  const auto& way = as<data::CMoveActionData>(mission).posList;
  if (way.empty()) return;
  const MapGeometry::Cell goal{int(way.back()->x), int(way.back()->y)};
  const bool there = curPos_ && curPos_->x == goal.x && curPos_->y == goal.y;
  // Tries 0 to 4 wait and the sixth look walks in any case, so a blocked goal delays the mission
  // by 50 frames but can't hold it up for good. He doesn't wait for the cell he stands on himself.
  if (!there && tries < kPatience && team_.commander().existsHeroInPos(goal)) return doLater(kTestFrames, [=, this] { walkWhenFree(mission, tries + 1); });
  walk(mission);
}

void CHero::walk(const Mission& mission) {
  std::vector<Action> steps;
  MapGeometry::Cell goal = curPos_.value_or(MapGeometry::Cell());
  const int from = goal.x;
  for (auto& cell : as<data::CMoveActionData>(mission).posList) {
    const MapGeometry::Cell next{int(cell->x), int(cell->y)};
    const auto place = MapGeometry::getCombatCellPos(next);
    // Cells without a place are skipped, so the goal is the last valid one. If none is valid, he
    // stays and the mission is let go.
    if (!place) continue;
    goal = next;
    steps.push_back(act::moveTo(kSecondsPerCell, *place));
  }
  if (steps.empty()) return;
  // Compares the two ends of the way, not its single steps; ending in the same column keeps his
  // direction.
  if (goal.x != from) direction_ = goal.x > from ? 1 : 2;
  skeletonNode_->setSpeed(kChargeSpeed);
  skeletonNode_->queue(facing("walk"), true);
  // Depth and curPos_ change only on arrival; on the way both still belong to the old cell.
  steps.push_back(act::call(life_.guard([=, this] {
    skeletonNode_->setSpeed(1);
    stand(0.2f);
    node_->setZ(MapGeometry::kRows - goal.y);
    curPos_ = goal;
  })));
  steps.push_back(act::call([mission] {}));  // holds it until here
  node_->run(act::sequence(std::move(steps)));
}

void CHero::DoAttackAction(const Mission& mission) {
  const auto& losses = as<data::CAttackActionData>(mission).result;
  for (auto& loss : losses)
    if (const auto target = team_.commander().getHeroByUId(loss->unitId)) target->showHPBar();
  // The losses are read again from the mission, which the callback holds until the blow lands.
  playBlow("attack", [=, this] {
    for (auto& loss : as<data::CAttackActionData>(mission).result)
      if (const auto target = team_.commander().getHeroByUId(loss->unitId)) target->DoResponseAttack(*loss, mission, *this);
  });
  FireEffect(attackEffect(data_->heroId), false);
}

void CHero::DoResponseAttack(const data::CActionData& loss, const Mission& mission, const CHero& attacker) {
  FireEffect(attackEffect(attacker.data().heroId), true);
  // In the middle of his own blow he keeps its animation, because that blow waits for its events.
  if (!attacking_) play("beattack");
  // loss is held by reference and belongs to the mission; the copy of the mission captured beside
  // it keeps it valid for these 10 frames.
  doLater(10, [=, this, &loss] { lose(loss, mission); });
}

void CHero::DoFireSkillAction(const Mission& mission) {
  const auto& fired = as<data::CFireSkillActionData>(mission);
  for (auto& result : fired.results)
    if (const auto target = team_.commander().getHeroByUId(result->unitId)) target->showHPBar();
  // The blow starts only once the skill's name has been shown. An effect on the map then starts
  // either here with the cast or in skillLands, depending on withCast, never in both.
  team_.commander().showSkillNameAnimi(*this, fired.skillId, life_.guard([=, this] {
    const int64_t skillId = as<data::CFireSkillActionData>(mission).skillId;
    playBlow("skill", [=, this] { skillLands(mission); });
    FireEffect(skillEffect(skillId), false);
    if (const auto skill = mapSkill(skillId); skill && skill->withCast) fireOnMap(*skill, mission);
  }));
}

void CHero::skillLands(const Mission& mission) {
  const auto& fired = as<data::CFireSkillActionData>(mission);
  if (const auto skill = mapSkill(fired.skillId); skill && !skill->withCast) fireOnMap(*skill, mission);
  // Without results no target would hold the mission, so an empty callback does it for 50 frames.
  if (fired.results.empty()) doLater(50, [mission] {});
  for (auto& result : fired.results)
    if (const auto target = heroOf(result->unitId)) target->beSkilled(*result, fired.skillId, mission);
}

void CHero::beSkilled(const data::CActionData& result, int64_t skillId, const Mission& mission) {
  // Two actions cost troops, ClearDebuffAction only shows its effect, and others are logged and
  // ignored.
  if (result.action == "LostHpAction" || result.action == "AttackAction") lose(result, mission);
  else if (result.action != "ClearDebuffAction") return cclog("Hero can not handle this action......name = " + result.action.text());
  // The loss is already under way at this point; what is left out is the effect and the flinch.
  if (result.type == kUntouched) return;
  // A skill with an effect on the map doesn't get another one on each target.
  if (!mapSkill(skillId)) FireEffect(skillEffect(skillId), true);
  if (!attacking_) play("beskillattack");
}

void CHero::DoLianJiStartAction(const Mission&) { skeletonNode_->setSpeed(2); }
void CHero::DoLianJiEndAction(const Mission&) { skeletonNode_->setSpeed(1); }
void CHero::DoEndSkillFireAction(const Mission& mission) {
  // The callback does nothing; its capture holds the mission for 4 frames.
  doLater(4, [mission] {});
}

void CHero::DoAddHpAction(const Mission& mission) {
  const auto& gain = as<data::CAddHpActionData>(mission);
  // The mission isn't passed on, so nothing waits for the bar here, unlike in
  // DoAddDotEffectAction.
  if (const auto target = heroOf(gain.targetId)) target->HpModify(gain.hp, 0);
}

void CHero::DoLostHpAction(const Mission& mission) {
  // Of 100 men, a loss of 30 leaves survivors, and the mission doesn't wait. A loss of 100 goes
  // through lose, which holds the mission until the bar has run and he can fall.
  if (mission->lost < data_->nowArmyNum) HpModify(-mission->lost, mission->type);
  else lose(*mission, mission);
}

void CHero::DoAddDotEffectAction(const Mission& mission) {
  const auto& effect = as<data::CAddDotEffectActionData>(mission);
  // An effect that is held back only stores its amount; dead later calls checkDelayYuXueAction on
  // holders of a healing skill. Otherwise the empty callback holds the mission until the bar has
  // run.
  if (isHeldBack(effect.effId)) delayDoYuXueActionHp_ = effect.result->hp;
  else if (const auto target = heroOf(effect.result->targetId)) target->HpModify(effect.result->hp, 0, [mission] {});
}

void CHero::DoDesDotEffectAction(const Mission& mission) {
  for (auto& loss : as<data::CDesDotEffectActionData>(mission).result)
    if (const auto target = heroOf(loss->unitId)) target->lose(*loss, mission);
}

// Blows

void CHero::playBlow(const char* animation, std::function<void()> landed) {
  attacking_ = true;
  // Set before the animation starts, so that its events find what to do.
  landed_ = std::move(landed);
  play(animation);
}

void CHero::land() {
  // Emptied before the call, so a hit event followed by the end of the animation lands the blow
  // once.
  const auto landed = std::exchange(landed_, nullptr);
  if (!landed) return;
  if (qel::soundLoader) qel::soundLoader->playByKey("effect_blow");
  landed();
}

void CHero::onSkeleton(const SkeletonEvent& event) {
  if (event.type == SkeletonEvent::Named && (event.name == "hit" || event.name == "skillHit")) land();
  if (event.type != SkeletonEvent::End) return;
  // The names carry a direction from facing, so only their beginning is compared. An animation
  // that ends without a hit event lands its blow here, so the mission goes on all the same.
  if (event.animation.starts_with("attack") || event.animation.starts_with("skill")) {
    attacking_ = false;
    land();
  } else if (event.animation.starts_with("die")) {
    isLive_ = false;
    node_->setVisible(false);
    // Lets go of the missions that waited for his fall.
    dying_.clear();
  }
}

void CHero::play(const std::string& animation) {
  // Nothing may replace the fall, since its end is what hides him and frees the missions in
  // dying_.
  if (!dying_.empty()) return;
  skeletonNode_->play(facing(animation));
  stand();
}

void CHero::stand(float blendSeconds) { skeletonNode_->queue(facing("stand"), true, blendSeconds); }

// Troops

void CHero::lose(const data::CActionData& loss, const Mission& mission) {
  // Whether he dies is decided after the bar has run, from the number at that moment, so losses
  // that came in meanwhile count too.
  HpModify(-loss.lost, loss.type, [=, this] {
    if (data_->nowArmyNum <= 0) dead(mission);
  });
}

void CHero::HpModify(int64_t change, int64_t type, std::function<void()> then) {
  if (change < 0 && hasSkillBySkillName(kLossSkill)) FireEffect(resultEffect(kLossEffect), false);
  // The number changes at once, the rest follows. A loss of 300 from 1000 sets 700 now; the bar
  // takes 0.8 seconds to get there, and only then do the team's sum and the caller's next step
  // come.
  data_->nowArmyNum += change;
  showHPBar();
  showRage();
  showNumber(change, type);
  // numbersShown_ is captured after showNumber has raised it, so it stands for this very change.
  // If another follows before the bar is done, the newer number stays in view.
  node_.plate.HPBarbkg.HpBar->runTo(
      percentOf(double(data_->nowArmyNum), double(data_->totalArmyNum)), kBarSeconds, life_.guard([=, this, number = numbersShown_] {
    if (number == numbersShown_) node_.HPModify->setVisible(false);
    // The bar stays 10 frames longer. Each showHPBar raises the count as well, so a bar asked for
    // in the meantime isn't hidden by this one.
    doLater(10, [this, shown = ++barShown_] {
      if (shown == barShown_) node_.plate.HPBarbkg->setVisible(false);
    });
    team_.updateArmyNum(change);
    if (then) then();
  }));
}

void CHero::showRage() {
  const auto& skills = data_->skillIds;
  // He shows his rage with the skill and any number but the full one; healing back to full takes
  // the colour away again.
  const bool raging = data_->nowArmyNum != data_->totalArmyNum && std::find(skills.begin(), skills.end(), config::skillName::qiShiXueMai) != skills.end();
  skeletonNode_->setColor(raging ? Color{255, 100, 100} : Color{255, 255, 255});
  skeletonNode_->setOpacity(raging ? 220 : 255);
}

void CHero::showHPBar() {
  ++barShown_;
  node_.plate.HPBarbkg->setVisible(true);
}

void CHero::showNumber(int64_t change, int64_t type) {
  auto& panel = node_.HPModify;
  const auto &title = panel.title, &number = panel.HPModifyText;
  // A dodge is a change of 0 or more with type 2, and shows the word without a number. A loss of
  // 50 with type 3 shows the word for critical and "-50"; the minus comes from the number itself.
  const bool dodged = change >= 0 && type == kDodged, critical = change < 0 && type == kCritical;
  title->setVisible(dodged || critical);
  title->setLook(dodged ? "dodge" : "critical");
  title->setText(dodged ? "闪避" : "暴击");
  number->setVisible(!dodged);
  number->setLook(change >= 0 ? "gain" : critical ? "critical" : "loss");
  number->setText((change >= 0 ? "+" : "") + std::to_string(change));

  ++numbersShown_;
  // The last number may still be rising, so its actions stop and the panel goes back to its start;
  // otherwise the new one would rise from halfway up.
  panel->stopActions();
  panel->setVisible(true);
  panel->setPosition(numberStart_);
  panel->setScale(critical ? 2.2f : 1.6f);
  panel->run(act::scaleTo(0.14f, 1));
  panel->run(act::easeOut(act::moveBy(kRiseSeconds, {0, kRise}), 3));
}

void CHero::dead(const Mission& mission) {
  if (!isLive_) return;
  // Each mission that finds him dying is held until the fall ends, but only the first starts the
  // fall and the skills of the others.
  dying_.push_back(mission);
  if (dying_.size() > 1) return;
  for (auto& skill : kDeathSkills) {
    const auto holders = holdersAround(skill.name);
    if (holders.empty()) continue;
    if (skill.onDying) FireEffect(resultEffect(skill.onDying), false);
    // The dying hero shows his effect once per skill, while each holder answers for himself after
    // the skill's delay.
    for (auto holder : holders)
      doLater(skill.delay, [=] {
        if (skill.heals) holder->checkDelayYuXueAction();
        holder->FireEffect(resultEffect(skill.onHolders), false);
      });
  }
  // Goes straight to the skeleton, because play refuses as soon as dying_ holds a mission.
  skeletonNode_->play(facing("die"));
}

// What he knows of the others

bool CHero::hasSkillBySkillName(std::string_view name) const {
  return std::any_of(data_->skillIds.begin(), data_->skillIds.end(),
                     [&](int64_t id) { return Tools->takeConfig("config/Data/hero/HeroSkill", id).text("skillName") == name; });
}

// Gives null for an unknown id and for a unit that isn't a CHero, so callers have to test it.
CHero* CHero::heroOf(int64_t unitId) const { return dynamic_cast<CHero*>(team_.commander().getHeroByUId(unitId)); }

std::vector<CHero*> CHero::holdersAround(std::string_view skill) const {
  std::vector<CHero*> holders;
  // Looks through both teams, so an enemy with the skill answers his death too; he himself doesn't
  // count.
  for (bool attackers : {true, false})
    for (auto& [id, hero] : team_.commander().getTeam(attackers).getHeros())
      if (hero.get() != this && hero->checkIsLive() && hero->hasSkillBySkillName(skill)) holders.push_back(hero.get());
  return holders;
}

void CHero::doLater(double frames, std::function<void()> f) const { Tools->doLater(frames, life_.guard(std::move(f))); }
}  // namespace qel
