#include "game/Ui/Guide/CTutorialLayer.h"

#include "engine/Clock.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/ScrollView.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/SpotButton.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/CMainCityLayer.h"

namespace qel::ui {
namespace {
constexpr float kLooking = 2, kPatience = 15;  // seconds for which a control or an answer is looked for, and in which something must go on
constexpr float kRoom = 5;                     // between a control and the edge of its hole
constexpr Color kDim{25, 25, 25, 120};
enum : int { kSpeech, kPress, kFree, kWatch };  // BGuide: what a touch does

/// The city below the guide, or nothing.
Ref<CMainCityLayer> cityOf(const CTutorialLayer& guide) { return guide.parent() ? opened<CMainCityLayer>(guide.scene()) : nullptr; }

/// Scrolls lists and maps until all of a control can be seen.
void bringIntoView(const Node& control) {
  const auto share = [](float from, float length, float room, float offset, float reach) {
    if (from < 0) offset += from;
    else if (from + length > room) offset += std::min(from, from + length - room);
    return reach > 0 ? std::clamp(100 * offset / reach, 0.f, 100.f) : 0;
  };
  for (Node* above = control.parent(); above; above = above->parent()) {
    if (auto* map = dynamic_cast<MapScreen*>(above)) map->bringIntoView(control);
    auto* view = dynamic_cast<ScrollView*>(above);
    if (!view) continue;
    const Rect box = view->toWorld().inverted().around(control.worldBox());
    const Vec2 reach = view->reach(), offset = view->offset();
    view->jumpTo(Vec2{share(box.x, box.w, view->size().w, offset.x, reach.x), share(view->size().h - box.y - box.h, box.h, view->size().h, offset.y, reach.y)});
  }
}
}  // namespace

CTutorialLayer::CTutorialLayer(Value first, GuideType type) : guideType(type), guideID_(std::move(first)), step_(&GuideStep::of(0)) {
  setTouch({.on = true, .anywhere = true});
  shade_ = add(::make<Shade>(kDim), -1);
  shade_->setTouchEnabled(false);
  shade_->box().full = true;
  ring_ = add(::make<Panel>("glow"), -1);
  ring_->run(act::forever(act::sequence({act::fadeTo(0.5f, 110), act::fadeTo(0.5f, 255)})));
  hand_ = add(Tools->getAnimationWeatherLoop("effect_plist/UI_XinShouYinDao.json", "", "animation", true), 1);
  hide();
  setTicking(true);
  listen("NET_MSG_TIMEOUT", [this] { quit("a request wasn't answered"); });
  if (type == Story) return;
  listen("guideNextStep", [this](const Value& data) { onNext(data); });
  listen("unLockStep", [this] {
    fadeOK = true;
    watched();
  });
  listen("RecvMessage", [this](const Value& message) {
    if (pressed_ && message["cmdNum"].num() == CSockMessage::error_reply) giveUp("refused");
  });
}

void CTutorialLayer::enter() {
  if (guideType == Story) return showLine();
  BFreshGuide = true;
  if (const auto city = cityOf(*this)) city->pointAtCampaign();  // one hand is enough
  showMessage();
}

void CTutorialLayer::exit() {
  if (guideType == Guide) {
    BFreshGuide = false;
    if (const auto city = cityOf(*this)) {
      if (step_->clears) city->hideMainUI(false);
      city->pointAtCampaign();
    }
  }
  remove();
}

void CTutorialLayer::onCleanup() {
  if (guideType == Story && eventManager) eventManager->sendEvent("CombatStoryOver");
}

void CTutorialLayer::quit(const std::string& why) {
  if (!why.empty()) {
    cclog("the guide ends at step %d: %s", protectID(), why.c_str());
    TutorialGuideID = 0;
  }
  remove();
}

/// Ends the guide where a press came to nothing.
void CTutorialLayer::giveUp(const char* why) {
  const int step = protectID();
  quit(why);
  TutorialGuideID = failed = failed == step ? 0 : step;
}

// Steps

void CTutorialLayer::showMessage() {
  const GuideStep* next = &GuideStep::of(int(guideID_.num()));
  while (next->instead && next->instead()) next = &GuideStep::of(next->instead());
  if (next->id == 0) return quit();
  if (next->id == protectID()) return;
  if (next->begins) setGuideStep();  // also where its screen is missing: the next chapter waits for this one
  if (!next->needs.empty() && !scene().find(next->needs)) return quit();
  const auto city = cityOf(*this);
  if (city && step_->clears != next->clears) city->hideMainUI(next->clears);
  if (Node* open = next->closes.empty() ? nullptr : scene().find(next->closes)) open->remove();

  step_ = next;
  row_ = Tools->takeConfig("config/Data/main/GuideStep", step_->id);
  guideID_ = row_.num("nextiD");
  type_ = int(row_.num("BGuide"));
  lock_ = step_->id % 100 == 1 ? 8 : 5;
  since_ = steadySeconds();
  pressed_ = litAgain_ = false;
  setTouchEnabled(true);
  letGo();
  hide();
  setZ(Level::Guide);
  if (!row_.text("desc").empty()) speak(row_);
  if (step_->shown) step_->shown(*this);
  sendProtocol("UserGuideSmallSetp", {{"step", step_->id}});
  watched();
}

/// Goes on where nobody speaks, since nothing tells then that a touch is waited for. What is watched may have happened before.
void CTutorialLayer::watched() {
  if (type_ == kWatch && !speaks() && std::exchange(fadeOK, false)) showMessage();
}

void CTutorialLayer::onNext(const Value& data) {
  if (!data.size()) {
    if (type_ != kFree && type_ != kWatch) showMessage();
  } else if (const int64_t needed = data.at(0).num(); needed == 0) {
    if (type_ == kFree && !pressed_) press();
  } else if (++counted_ >= needed) {
    counted_ = 0;
    showMessage();
  }
}

void CTutorialLayer::setGuideStep() {
  auto& done = KingData->BaseInfoData->stepId;
  FreshGuideID = done = done + 1;
  messageManager->sendProtocol("SetGuideStep", {{"guideStepId", done.value()}});
}

/// Whoever pressed the control waits for what comes of it: nothing is lit until the next step.
void CTutorialLayer::press() {
  pressed_ = true;
  since_ = steadySeconds();
  if (control_) pressedAt_ = control_->worldBox().middle();
  control_ = nullptr;
  hide();
  if (step_->resume) TutorialGuideID = step_->resume;
  if (step_->pressed) step_->pressed(*this);
}

/// A press may lead elsewhere, as to a shortage. When no answer is awaited any more the player is free, and the control is lit
/// once more where it lies free.
void CTutorialLayer::tryAgain() {
  if (step_->pressed || steadySeconds() - since_ < kLooking || messageManager->awaitsReply()) return;
  setTouchEnabled(false);
  const auto control = litAgain_ ? nullptr : step_->control(scene());
  if (!control || !Touches::reaches(control->worldBox().middle(), *control)) return;
  litAgain_ = true;
  pressed_ = false;
  setTouchEnabled(true);
}

/// Ends a touch that has pressed nothing.
void CTutorialLayer::letGo() {
  const Ref<Node> control = std::exchange(control_, nullptr);
  if (std::exchange(finger_, {}) && control && !step_->pressed) control->onTouch(TouchPhase::Canceled, {});
}

void CTutorialLayer::showLine() {
  row_ = Tools->takeConfig("config/Data/main/Scene", guideID_);
  if (!row_) return remove();
  guideID_ = row_["next"];
  speak(row_);
}

// What is seen

void CTutorialLayer::hide() {
  speaks_ = false;
  hideSpeech();
  closeHole();
}

void CTutorialLayer::closeHole() {
  for (const Ref<Node>& node : {Ref<Node>(shade_), Ref<Node>(ring_), hand_}) node->setVisible(false);
}

void CTutorialLayer::speak(const Row& row) {
  const bool player = row.text("sysHeroId") == "king_boy";
  auto& panel = ui.UIPanel;
  panel.NPC_L->setVisible(guideType == Guide && !player);
  panel.NPC_R->setVisible(player);
  panel.NPC_L_0->setVisible(guideType == Story && !player);
  const auto say = [&](auto& side, const std::string& picture) {
    side.bkg.npc_pic->setPicture(picture);
    side.storyinfo->setText(words(row));
    side.more->stopActions();
    side.more->setOpacity(255);
    side.more->run(act::forever(act::sequence({act::fadeTo(0.4f, 60), act::fadeTo(0.4f, 255)})));
  };
  if (player) {
    panel.NPC_R.name->setText(KingData->BaseInfoData->userName);
    say(panel.NPC_R, resHelper->getMyHeadPic());
  } else if (guideType == Story) {
    panel.NPC_L_0.name->setPicture(row.text("name") + ".png");
    say(panel.NPC_L_0, row.text("sysHeroId") + ".png");
  } else {
    panel.NPC_L.name->setText(row.text("name"));
    say(panel.NPC_L, row.text("sysHeroId") + ".png");
  }
  panel->setVisible(true);
  speaks_ = true;
}

void CTutorialLayer::tick(float) {
  if (lock_ > 0) lock_--;
  if (guideType == Story || speaks() || (type_ == kFree && !pressed_)) return;
  if (type_ == kPress && !pressed_) look();
  else if (steadySeconds() - since_ > kPatience) giveUp("nothing came of it");
  else if (pressed_) tryAgain();
}

/// Finds the control of the step and keeps the light on it, wherever it goes.
void CTutorialLayer::look() {
  if (!control_ || !control_->running() || !control_->shown()) {
    control_ = step_->control(scene());
    if (!control_) {
      closeHole();
      if (steadySeconds() - since_ > kLooking) quit("there is no " + std::string(step_->lit));
      return;
    }
    const auto* building = control_.as<SpotButton>().get();
    building ? shade_->setHole(building->picture, {}) : shade_->setHole(Rect());
    ring_->setVisible(!building);
    shade_->setVisible(true);
    hand_->setVisible(true);
    const Node* window = control_.get();
    while (window->parent() != parent()) window = window->parent();
    setZ(std::max<int>(Level::Guide, window->z() + 1));  // a question lies over the guide, unless it is the one that he lights
    bringIntoView(*control_);
  }
  since_ = steadySeconds();
  light();
}

void CTutorialLayer::light() {
  Rect box = toWorld().inverted().around(control_->worldBox());
  const float room = ring_->visible() ? kRoom : 0;
  box = {box.x - room, box.y - room, box.w + 2 * room, box.h + 2 * room};
  shade_->placeHole(box);
  ring_->setSize({box.w, box.h});
  ring_->setPosition(box.middle());
  // The finger taps the lower right, so that what the control says can be read; near the lower edge the hand comes from above.
  constexpr float kHand = 90;
  const bool above = box.y + box.h * 0.35f < kHand, left = box.x + box.w * 0.7f > size().w - kHand / 2;
  hand_->setScale(left ? -0.8f : 0.8f, above ? -0.8f : 0.8f);
  hand_->setPosition({box.x + box.w * (left ? 0.3f : 0.7f), box.y + box.h * (above ? 0.65f : 0.35f)});
}

// Touches

/// The lit control gets the whole touch, as if nothing lay over it; all else below gets none.
bool CTutorialLayer::onTouch(TouchPhase phase, const Touch& touch) {
  const auto onControl = [&] { return control_ && shade_->hole().contains(nodeFromWorld(touch.now)); };
  if (phase == TouchPhase::Began) {
    if (guideType == Guide && type_ == kFree && !pressed_) return false;
    if (lock_ > 0 || pressed_ || finger_) return true;
    if (guideType == Story) showLine();
    else if (type_ == kWatch ? std::exchange(fadeOK, false) : type_ == kSpeech && speaks()) showMessage();
    else if (type_ == kPress && onControl()) {
      finger_ = touch.id;
      if (!step_->pressed) control_->onTouch(phase, touch);
    }
    return true;
  }
  if (finger_ != touch.id) return true;
  const Ref<Node> control = step_->pressed ? nullptr : control_;
  if (phase == TouchPhase::Moved) {
    if (control) control->onTouch(phase, touch);
    return true;
  }
  finger_.reset();
  const bool pressed = phase == TouchPhase::Ended && onControl();
  if (pressed) press();
  if (control) control->onTouch(pressed ? TouchPhase::Ended : TouchPhase::Canceled, touch);
  return true;
}
}  // namespace qel::ui
