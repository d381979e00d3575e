#include "game/Ui/War/CGVGFortressMenu.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/GVGConfig.h"

namespace qel::ui {
CGVGFortressMenu::CGVGFortressMenu() {
  ui.maskPanel->setTouchHandler([this](TouchPhase phase, const Touch&) {
    if (phase == TouchPhase::Ended) hide();
    return true;
  });
  const auto me = GVGCommander->getSoldierMe();
  const bool leads = isGuildOfficial() || (me && (!me->data->officeIds.empty() || me->data->cityOfficeId > 0));
  ui.infoPanelNew.Panel_5.call_btn->setVisible(leads);
  ui.infoPanelNew.Panel_6.call_btn->setVisible(leads);
}

void CGVGFortressMenu::show(CGVGFortress& fortress) {
  fortressId_ = fortress.id();
  setVisible(true);
  arrange(*parent());  // the first time it has no size yet
  GVGCommander->combat().showUI(false);
  const Vec2 at = nodeFromWorld(GVGCommander->map().fortress(fortressId_)->worldBox().middle());
  constexpr float kWide = 160, kHigh = 155;  // the buttons stay in view
  ui.infoPanelNew->setPosition({std::clamp(at.x, kWide, size().w - kWide), std::clamp(at.y, kHigh, size().h - kHigh)});
  updateState();
}

void CGVGFortressMenu::hide() {
  if (GVGCommander) GVGCommander->combat().showUI(true);
  setVisible(false);
}

CGVGFortressMenu::Action CGVGFortressMenu::checkActionType() {
  const auto& war = *GVGCommander;
  const auto me = war.getSoldierMe();
  const auto at = war.getMeCurFortress();
  const bool carries = me && me->data->troopType == GVG::TroopType::ZI_ZHONG_YING;
  showUnloadBtn_ = false;
  if (!at) return Action::NONE;
  if (at->id() == fortressId_) {
    if (!war.getIfCanResumeArmy(fortressId_)) return Action::NONE;
    showUnloadBtn_ = carries;
    return Action::RESUME_ARMY;
  }
  if (!GVGConfig::move(at->id(), fortressId_)) return Action::NONE;
  if (!war.isMyGroupFortress(fortressId_)) return war.isMyGroupFortress(at->id()) ? Action::ATTACK : Action::NONE;
  return carries && war.getIfCanTransFood(fortressId_) ? Action::TRANS_FOOD : Action::MOVE;
}

void CGVGFortressMenu::updateState() {
  if (!GVGCommander) return;
  actionType_ = checkActionType();
  ui.infoPanelNew.Panel_5->setVisible(!showUnloadBtn_);
  ui.infoPanelNew.Panel_6->setVisible(showUnloadBtn_);
  struct Look {
    const char *picture, *word;
  };
  static constexpr Look looks[] = {
      {}, {"WorldWar_jd_yidong.png", "移动"}, {"WorldWar_jd_yunliang.png", "运粮"}, {"WorldWar_jd_bubing.png", "补兵"}, {"WorldWar_jd_gongji.png", "攻击"}};
  const auto fill = [&](auto& panel) {
    panel.action_btn->setVisible(actionType_ != Action::NONE);
    if (actionType_ == Action::NONE) return;
    panel.action_btn.pic->setPicture(looks[int(actionType_)].picture);
    panel.action_btn.title->setText(looks[int(actionType_)].word);
  };
  fill(ui.infoPanelNew.Panel_5);
  fill(ui.infoPanelNew.Panel_6);
}

void CGVGFortressMenu::OnBtnClick(Button& sender) {
  if (!GVGCommander) return hide();  // the battle has just ended
  auto& war = *GVGCommander;
  const std::string& name = sender.name();  // both panels have the same buttons
  if (name == "action_btn") return clickAction();
  if (name == "check_btn") war.map().showFortressInfoCheck(fortressId_);
  if (name == "message_btn") war.map().showFortressInfoIntroduction(fortressId_);
  if (name == "takeOff_food_btn") sendProtocol("TransFood", {{"cityId", war.data->cityId.value()}});
  if (name == "record_btn") {
    tellWarGuide();
    war.map().showFortressInfoRecord(fortressId_);
  }
  if (name == "call_btn") {
    sendProtocol("MeetPoint", {{"cityId", war.data->cityId.value()}, {"fortressId", fortressId_}});
    const auto me = war.getSoldierMe();
    const auto fortress = war.getFortressById(fortressId_);
    if (me && fortress) eventManager->sendEvent("AutoSendChatMsg", me->data->userName.text() + "召集大家到" + fortress->name() + "!");
  }
  hide();
}

void CGVGFortressMenu::clickAction() {
  auto& war = *GVGCommander;
  if (actionType_ == Action::RESUME_ARMY) sendProtocol("ResumeArmy", {{"cityId", war.data->cityId.value()}});
  else if (war.getMeCurFortress()) war.askToMove(fortressId_);
  else return;
  tellWarGuide();
  hide();
}
}  // namespace qel::ui
