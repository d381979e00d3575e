// What calls the player in the city: red points on buildings, the advisor's box, a pointing hand.
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/COnLineGiftData.h"
#include "game/Data/CUserTechList.h"
#include "game/Logic/Logic.h"
#include "game/Tools/RedPoints.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/CMainCityLayer.h"

namespace qel::ui {
namespace {
/// Shakes it again and again, with a rest between.
void shake(Node& node) {
  // The turns below are relative, so a shake cut off in mid-swing would leave the node tilted.
  // Stopping it and setting the rotation to 0 gives each new round an upright start and keeps two
  // loops from running at once.
  node.stopActions();
  node.setRotation(0);
  // The turns add up to zero (25 - 50 + 25), so a round ends upright after 0.32 seconds and the
  // rest of one second is spent straight.
  node.run(act::forever(act::sequence({act::rotateBy(0.08f, 25), act::rotateBy(0.16f, -50), act::rotateBy(0.08f, 25), act::delay(1)})));
}

// True if no tech has a finish time and at least one row of the school's list is below its top
// level and meets the limits for its next level.
bool canStudy() {
  const auto& techs = KingData->TechList->utList;
  for (auto& [id, tech] : techs)
    if (tech->finishTime.given()) return false;  // one at a time
  for (auto& row : dataCenter->takeSchoolTechList()) {
    const int64_t entId = row.num("entId");
    const auto tech = techs.get(entId);
    // A tech the player doesn't have yet counts as level 0, so the limits checked for it are those
    // of level 1.
    const int64_t level = tech ? int64_t(tech->level) : 0;
    if (level < row.num("maxLevel") && dataCenter->checkEntityLimitCanDo(dataCenter->takeEntityLimitConfig(entId, level + 1))) return true;
  }
  return false;
}
}  // namespace

// The name selects which point is switched; a name that matches none of these changes nothing.
void CMainCityLayer::refreshRedPoint(std::string_view name, bool on) {
  auto& map = ui.bkgPanel.mainMap;
  auto& hud = uiLayer->nodes().base_panel;
  // The button for a free card appears and goes together with this building's point.
  if (name == "zhaoxianguan") {
    map.pub_Panel.namebkg.red_point->setVisible(on);
    map.pub_Panel.freeCard_btn->setVisible(on);
  }
  if (name == "jiaochang") map.drill_ground_Panel.namebkg.red_point->setVisible(on);
  if (name == "shijie") hud.rightbottomPanel.rightbottomPanel.gvgbtn.red_point->setVisible(on);
  if (name == "jilvfu") map.school_Panel.namebkg.red_point->setVisible(on);
  if (name == "gongjiang") map.bunkhouse_Panel.namebkg.red_point->setVisible(on);
  if (name == "tiejiang") map.smithy_Panel.namebkg.red_point->setVisible(on);
  if (name == "yueka") hud.activityPanel.month_card_btn.red_point->setVisible(on);
}

void CMainCityLayer::checkRedPoint() {
  // This point is worked out on the client and is set at once; the others wait for the server's
  // reply.
  refreshRedPoint("tiejiang", RedPoints::checkEquipFragment());
  sendProtocol("GetRedDotList", {}, [this](const CSockMessage& reply) {
    // Flags from 1 to 7 are taken as indices, and the test below drops others, so the array isn't
    // overrun.
    bool told[8] = {};
    for (auto& flag : reply.body["flags"].items())
      if (flag.num() > 0 && flag.num() < 8) told[flag.num()] = true;
    refreshRedPoint("jiaochang", told[1]);
    refreshRedPoint("zhaoxianguan", told[2] && KingData->BaseInfoData->maxSceneId_1 > 110);
    refreshRedPoint("yueka", told[3]);
    // Setting kOpen on the next line makes this false at the next reply, even if the server sends
    // flag 5 again.
    const bool contest = told[5] && KingData->fiefRedPoint == data::CKingData::kUnheard;  // lights once
    if (contest) KingData->fiefRedPoint = data::CKingData::kOpen;
    KingData->redPointBigMap = {told[6] || contest, told[7]};
    refreshRedPoint("shijie", told[6] || told[7] || contest || Logic->checkNotifyEventFlag("NewWarInvote"));
  });
}

void CMainCityLayer::initTechRedPoint() {
  // Shared by the event and the first look. If the list isn't parsed yet it is asked for, and the
  // first check waits for onTechChanged.
  const auto check = [this] { refreshRedPoint("jilvfu", canStudy()); };
  listen("onTechChanged", check);
  if (KingData->TechList->parsed) check();
  else Logic->getTechList();
}

void CMainCityLayer::hideMainUI(bool hidden) { uiLayer->nodes().base_panel.activityPanel->setVisible(!hidden); }

void CMainCityLayer::checkActivityAward() {
  const auto& gift = uiLayer->nodes().base_panel.leftPanel.maintenance_gift_btn;
  const auto& status = Logic->GetAwardActivity();
  // A status that isn't given yet still shows the gift; a given 0 is what hides it.
  gift->setVisible(!status.given() || status != 0);
  if (gift->visible()) shake(*gift);
  else gift->stopActions();
}

void CMainCityLayer::pointAtCampaign() {
  constexpr int kBeginner = 110;
  // Taken away before the test, so that repeated calls don't pile up hands and a player past the
  // beginner's scenes loses his.
  riskHandEffect_.remove();
  if (!BFreshGuide && KingData->BaseInfoData->maxSceneId_1 <= kBeginner)
    riskHandEffect_ = effectLoader->createEffect("WW_RiskHand", ui.bkgPanel.mainMap.PVERisk_Panel.get()).start();
}

void CMainCityLayer::refreshUItipManPanel() {
  const auto& gift = *ModelData->OnLineGiftData;
  auto& corner = ui.bkgPanel.mainMap.tipManPanel;
  // With nextAwdTime at 5000 and the clock at 4000 the box stands beside a countdown; from 5000 on
  // it is ready, the countdown's panel goes and the box shakes.
  const bool some = gift.level > 0 && gift.nextAwdTime != 0, ready = some && gift.nextAwdTime <= Tools->getTime();
  corner.box_btn->setVisible(some);
  corner.bkg->setVisible(some && !ready);
  // The box may still be shaking from an earlier call, and it must stand still while the time
  // runs.
  corner.box_btn->stopActions();
  corner.box_btn->setRotation(0);
  // When the countdown ends it calls this method again, which then finds the gift ready and starts
  // the shaking.
  if (ready) shake(*corner.box_btn);
  else if (some) countDown(*corner.bkg.CD, gift.nextAwdTime, [this] { refreshUItipManPanel(); });
}

/// The advisor has a word now and then, when no gift stands in front of him.
void CMainCityLayer::talk() {
  constexpr float kSeconds = 3;
  auto& corner = ui.bkgPanel.mainMap.tipManPanel;
  if (corner.box_btn->visible()) return;
  corner.bubble_btn->setVisible(true);
  corner.bubble_btn->run(act::sequence({act::delay(kSeconds), act::hide()}));
}
}  // namespace qel::ui
