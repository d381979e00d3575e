/*
 * Draws the hall's four builder slots from dataCenter and sends the player's orders to the server.
 * The constructor hides the panel, hooks the replies and asks for the builders; the replies it
 * listens for lead back to refreshUI, which goes through refreshSlot for each slot. There the
 * builder's state and expiry decide whether showBuilder draws him, and countStay adds a countdown
 * where his stay is limited. Clicks are matched against the same slots, so place is the one map
 * from slot number to panel.
 */
#include "game/Ui/MainCity/Builders/CBuilder.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/EffectLoader.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Builders/CAutoWork.h"
#include "game/Ui/MainCity/Builders/CHireBuilder.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
static const AtStart built([] { addScreen("Builder", plain<CBuilder>); });

namespace {
// The order sets the numbers 0 to 4 that `state` is compared with, so a new state may only go at
// the end.
enum : int64_t { kActive, kLocked, kTrialOffered, kTimed, kTrialOver };  // `status` of a builder
constexpr int kHired = 3, kVip = 4;                                      // slots

/// A light runs over who is at work, over all at the same time.
void sweep(Node& light) {
  // Each light waits for the next multiple of 4000 ms on the common clock, which keeps lights
  // started at different moments in step. At a remainder of 1500 the wait is 2.5 s. The loop
  // below, 2 s of movement and 2 s of pause, has to add up to this same period.
  constexpr int64_t kPeriod = 4000;
  const float width = light.parent()->size().w, wait = float(kPeriod - Tools->getTime() % kPeriod) / 1000;
  light.setVisible(false);
  light.stopActions();
  light.run(act::sequence({act::delay(wait), act::forever(act::sequence({act::call([&light] {
    // The position starts half a light's width left of the parent and ends half a width past its
    // right edge, hence the distance of parent width plus light width.
    light.setPosition({-light.size().w / 2, light.position().y});
    light.setVisible(true);
  }),
                                                                         act::moveBy(2, {width + light.size().w, 0}), act::delay(2)}))}));
}

/// One letter after the other over who is asleep.
template <class Letters> void snore(const Letters& letters) {
  // Letter i waits i + 1 steps, then shows for 3 - i steps, so each loop lasts four steps, 1.6 s.
  // They appear at 0.4, 0.8 and 1.2 s and vanish together at 1.6 s. Changing one delay alone would
  // let the letters drift apart.
  constexpr float kStep = 0.4f;
  const Ref<Node> all[] = {letters.z1, letters.z2, letters.z3};
  for (int i = 0; i < 3; i++) {
    const Ref<Node> letter = all[i];
    // A refresh can come while the letter is already blinking; without the stop a second loop
    // would run beside the first.
    letter->stopActions();
    letter->setOpacity(0);
    letter->run(act::forever(act::sequence({act::delay(kStep * float(i + 1)), act::call([letter] { letter->setOpacity(255); }),
                                            act::delay(kStep * float(3 - i)), act::call([letter] { letter->setOpacity(0); })})));
  }
}
}  // namespace

CBuilder::CBuilder() {
  ui.infoPanel->setVisible(false);
  for (const char* message : {"GetCastleBuildersRes", "CastleBuilderEvent", "HireFriendBuilderRes", "FreeUseBuilderRes"})
    registerCmd(message, [this] {
      ui.infoPanel->setVisible(true);
      refreshUI();
    });
  // The builder has to be freed in dataCenter first, because refreshUI reads his status from
  // there.
  registerCmd("CancelBuildingRes", [this](const CSockMessage& reply) {
    dataCenter->resetBuilderStatus(reply.body["casBuilderId"].num());
    refreshUI();
  });
  effectLoader->createEffect("TryVipBuilder", ui.infoPanel.Panel_worker4.try_btn.statebkg.get()).start();
  refreshUI();
  sendProtocol("GetCastleBuilders");
}

void CBuilder::popActionCallBack() { guide::ready(); }

// The panels differ in type, as some carry extra buttons, so each is converted to the common
// Place. Any slot other than 1, 2 or 3 gives the fourth panel.
CBuilder::Place CBuilder::place(int slot) {
  auto& info = ui.infoPanel;
  return slot == 1 ? info.Panel_worker1 : slot == 2 ? Place(info.Panel_worker2) : slot == kHired ? Place(info.Panel_worker3) : Place(info.Panel_worker4);
}

void CBuilder::refreshUI() {
  for (int slot = 1; slot <= 4; slot++) refreshSlot(slot);
  // The visibility test comes first so that the refresh in the constructor, with the panel still
  // hidden, doesn't use up drawn_. The guide hears of the first visible drawing only.
  if (ui.infoPanel->visible() && !std::exchange(drawn_, true)) guide::ready();
}

void CBuilder::refreshSlot(int slot) {
  const Status builder = dataCenter->takeBuilderStatus(slot);
  // A builder whose time is up but who is still working doesn't count as gone; he keeps his place
  // until a refresh finds him idle.
  const bool gone = builder.expire <= Tools->getTime() && !builder.working;
  bool there = builder.casBuilderId != 0;
  if (slot == 2) {
    there = there && builder.state != kLocked;
    ui.infoPanel.Panel_worker2.empty->setVisible(!there);
  } else if (slot == kHired) {
    // An expiry of 0 means nobody is hired here, even if he is still working by the record.
    there = there && builder.expire && !gone;
    ui.infoPanel.Panel_worker3.empty_btn->setVisible(!there);
  } else if (slot == kVip) {
    auto& vip = ui.infoPanel.Panel_worker4;
    // An offered trial shows only try_btn. A finished trial, an idle builder past his time or an
    // empty slot shows only get_btn. In the remaining cases the builder himself is drawn.
    const bool offered = there && builder.state == kTrialOffered, over = there && (builder.state == kTrialOver || (builder.state == kTimed && gone));
    vip.try_btn->setVisible(offered);
    vip.try_btn.speed.info->setText(std::to_string(builder.rate));
    vip.get_btn->setVisible(over || !there);
    there = there && !offered && !over;
  }
  const Face face = showBuilder(slot, builder, there);
  if (there && builder.expire && (slot == kHired || (slot == kVip && builder.state == kTimed))) countStay(face, builder, slot);
}

CBuilder::Face CBuilder::showBuilder(int slot, const Status& builder, bool there) {
  const Place place = this->place(slot);
  place.free_btn->setVisible(there && !builder.working);
  place.busy_btn->setVisible(there && builder.working);
  // The face belongs to the button that fits his work. With nobody there both buttons are hidden
  // and the returned face isn't used.
  const Face face = builder.working ? Face(place.busy_btn) : Face(place.free_btn);
  if (!there) return face;
  face.namebkg.name->setText(builder.name);
  face.speed.info->setText(std::to_string(builder.rate));
  face.picbkg.levelbkg.level->setText("Lv." + std::to_string(builder.level));
  face.picbkg.pic->setKeepSize(true);
  face.picbkg.pic->setPicture(resHelper->getHeadRectPic(builder.icon));
  // Hidden by default; countStay shows it again for those whose stay is limited.
  face.time_least->setVisible(false);
  if (builder.working) {
    place.busy_btn.statebkg.info->setText(builder.building.name);
    countDown(*place.busy_btn.timebkg.info, builder.building.finishTime);
    sweep(*place.busy_btn.effect_bkg);
  } else {
    snore(place.free_btn.zzz_Panel);
  }
  return face;
}

void CBuilder::countStay(const Face& face, const Status& builder, int slot) {
  // Reached with a past expiry only while he still works. He then gets no callback, as refreshSlot
  // would come straight back here with the same expired time.
  const bool over = builder.expire <= Tools->getTime();  // he only ends his work
  face.time_least->setVisible(true);
  countDown(*face.time_least, builder.expire, over ? std::function<void()>() : [this, slot] { refreshSlot(slot); },
            [](double seconds) { return "剩余" + timeLeft::hms(std::max(0.0, seconds)); });
}

void CBuilder::OnBtnClick(Button& sender) {
  auto& info = ui.infoPanel;
  // Free and busy buttons of all four slots are tried before the single ones; a hidden button
  // can't be the sender, so one slot gives one action.
  for (int slot = 1; slot <= 4; slot++) {
    if (place(slot).free_btn == &sender) return btnRest();
    if (place(slot).busy_btn == &sender) return btnCancelBuild(slot);
  }
  if (info.Panel_worker3.empty_btn == &sender) add(make<CHireBuilder>(), 0, "hireBuilderLayer");
  else if (info.Panel_worker4.get_btn == &sender) showCityScreen("Recharge");
  else if (info.Panel_worker4.try_btn == &sender) btnTryVipBuilder();
  else if (info.help_btn == &sender) add(make<CHelp>("rule_sysbuilder"));
  else if (info.auto_btn == &sender) add(make<CAutoWork>(*this), 0, "autoWorkLayer");
}

void CBuilder::btnRest() { tell("工匠正在休息，快去城中升级建筑吧！", "freeLayer"); }

Ref<Node> CBuilder::tell(const std::string& text, const char* name) {
  const auto note = Tools->createChildNodePopWnd(*this, "layers/MainBuilding_note_Layer");
  note->setName(name);
  // The layout must hold a text "info" and a button "ok_btn": a cast to a reference throws when
  // the node is of another type.
  dynamic_cast<Text&>(*note->find("info")).setText(text);
  dynamic_cast<Button&>(*note->find("ok_btn")).onClick([note] {
    note->remove();
    guide::done();
  });
  return note;
}

/// The answer counts for the building that the question was about only: meanwhile he may have begun another.
void CBuilder::btnCancelBuild(int slot) {
  const auto builder = dataCenter->takeBuilderInfo(slot);
  if (!builder) return;
  const int64_t id = builder->buiId;
  CConfirmDialog::create({.text = "取消建造会返还三分之一资源,是否确认取消?", .callback = [this, slot, id](bool yes) {
    const auto still = dataCenter->takeBuilderInfo(slot);
    // No callback is needed here, since the CancelBuildingRes handler from the constructor frees
    // the builder and redraws.
    if (yes && still && still->buiId == id) pay(*place(slot).busy_btn, "CancelBuilding", {{"casBuiId", id}});
  }, .parent = this});
}

void CBuilder::btnTryVipBuilder() {
  pay(*ui.infoPanel.Panel_worker4.try_btn, "FreeUseBuilder", {}, [this] {
    tell("贵族工匠前来效力！试用期间，他将为主公建造。", "getVIPLayer");
    guide::done();
  });
}
}  // namespace qel::ui
