/*
 * Shows level, hourly yield, store and next limit of one production building, and counts down to
 * the moment its store is full. The entity given to the constructor picks the copper or the wood
 * figures of BaseInfoData for the whole window. A CastleBuild message for the same entity runs
 * refresh again, which rewrites everything and restarts the countdown.
 */
#include "game/Ui/MainCity/Buildings/CMarket.h"

#include "engine/Format.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;
static const AtStart built([] { addScreen("Market", plain<CMarket>); });

CMarket::CMarket(const Value& entId) : entId_(entId.num()) {
  registerCmd("CastleBuild", [this](const CSockMessage& message) {
    if (message.body["buiEntId"].num() == entId_) refresh();
  });
  refresh();
}

void CMarket::refresh() {
  const auto& king = *KingData->BaseInfoData;
  const bool copper = entId_ == ent::shichang;
  // The stored figure is for a quarter of an hour, so four of them make the hourly rate shown.
  const int64_t perHour = 4 * (copper ? king.moneyProcNum : king.bronzeProcNum);
  const int64_t stored = copper ? king.casMoney : king.casBronze, limit = copper ? king.moneyLimit : king.bronzeLimit;
  const auto building = dataCenter->takeBuildingByEnt(entId_);
  const int64_t level = building ? int64_t(building->level) : 0;
  const Row row = dataCenter->takeBuildConfig(entId_);

  ui.bkgPanel.titlePanel.title->setText(row.text("buiName"));
  auto& info = ui.bkgPanel.infoPanel;
  info.building_pic_Panel.level->setText("等级:" + std::to_string(level));
  info.building_pic_Panel.pic->setPicture(resHelper->getBuildingImg(entId_));
  auto& speed = info.rightPanel.speed;
  auto& own = info.rightPanel.own;
  for (auto& icon : {speed.icon, own.icon}) icon->setPicture(resHelper->getResourceIcon(copper ? ent::tongbi : ent::mucai));
  speed.num->setText(std::to_string(perHour) + "/每小时");
  own.infoBarbkg.num->setText(std::to_string(stored) + "/" + std::to_string(limit));
  own.infoBarbkg.LoadingBar->setPercent(limit > 0 ? percentOf(double(stored), double(limit)) : 0);
  const Row next = dataCenter->takeEffect(entId_, level + 1, copper ? "MONEY_LIMIT" : "BRONZE_LIMIT");
  // At the highest level the text says so, and the row for level + 1 isn't read.
  own.nextlv->setText(level >= row.num("maxLevel") ? "级别已满" : "下一等级存储上限:" + next.text("para2"));

  // An earlier refresh may have left a countdown running, which would overwrite the text set below
  // when this one returns early.
  stopCountDown(*own.time);
  own.time->setText(stored >= limit ? "0:0:0" : "--");
  // A full store has nothing to wait for; a rate of 0 would never fill it and would divide by zero
  // below.
  if (stored >= limit || perHour <= 0) return;
  // Multiplying before dividing keeps the fraction of an hour: 500 missing at 200 an hour give
  // 9000000 ms, 2.5 hours after endTime.
  countDown(*own.time, king.endTime + (limit - stored) * 3600000 / perHour, {}, [](double seconds) {
    const auto left = Tools->toTimeHMS(std::max(0.0, seconds));
    return format("%d:%d:%d", int(left.hours), int(left.minutes), int(left.seconds));
  });
}
}  // namespace qel::ui
