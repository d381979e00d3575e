/*
 * Prints raw figures for two production buildings and the academy, and turns button clicks into
 * requests to upgrade, cancel, speed up, study and collect. Everything is drawn by refresh, which
 * runs on entering, on signal 10018, at regular intervals and after most replies. The same test
 * decides a button's label and its action: upgrading for buildings and studied for technologies,
 * so label and request go together.
 */
#include "game/Ui/MainCity/Buildings/CResBuildingLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CUserTechList.h"
#include "game/Tools/Tools.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;

namespace {
bool upgrading(int64_t entId) {
  const auto building = dataCenter->takeBuildingByEnt(entId);
  // finishTime is in milliseconds like getTime. A building that doesn't exist counts as not
  // upgrading.
  return building && building->finishTime > Tools->getTime();
}

/// The technology under study, else the first that can be studied.
std::shared_ptr<data::UserTech> studied() {
  for (auto& [id, tech] : KingData->TechList->utList)
    if (tech->finishTime > Tools->getTime()) return tech;
  // Null means that nothing is being studied; upgradeTech then looks for a candidate itself.
  return nullptr;
}
}  // namespace

CResBuildingLayer::CResBuildingLayer() {
  sendProtocol("GetTechList");
  registerCmd(10018, [this] { refresh(); });
}

void CResBuildingLayer::enter() {
  refresh();
  // The remaining seconds are plain text, not countdowns, so they only move when refresh runs
  // again.
  continue_([this] { refresh(); }, 20);
}

void CResBuildingLayer::refresh() {
  const auto& king = *KingData->BaseInfoData;
  auto& all = ui.resbuild_layout;
  const int64_t now = Tools->getTime() / 1000;
  const auto show = [&](auto& panel, const char* title, int64_t entId, int64_t total, int64_t stored, int64_t limit, int64_t speed) {
    const auto building = dataCenter->takeBuildingByEnt(entId);
    // Whole quarter hours still to go after the next one is due, rounded down. With 600 missing at
    // a speed of 250 that is 2 steps; if the next is due in 300 s, the panel shows 300 + 2 * 900 =
    // 2100. A speed of 0 must not reach the division.
    const int64_t next = king.endTime / 1000 - now, steps = speed > 0 ? (limit - stored) / speed : 0;
    panel.title->setText(title);
    panel.total->setText(std::to_string(total));
    panel.in_building->setText(std::to_string(stored) + "/" + std::to_string(limit));
    panel.up_speed->setText(std::to_string(speed));
    panel.building_level->setText(building ? std::to_string(building->level) : "");
    // upgrading is true only for an existing building, so the pointer can be used in that branch.
    panel.update_time_remain->setText(upgrading(entId) ? std::to_string(building->finishTime / 1000 - now) : "");
    // A passed endTime comes first and shows "--", even when the store is full.
    panel.time_remaining->setText(next <= 0 ? "--" : limit > stored ? std::to_string(next + steps * 900) : "已满");
    panel.btn_upgrade.title->setText(upgrading(entId) ? "取消" : "升级");
  };
  show(all.wood_layout, "木材", ent::famuchang, king.bronzeNum, king.casBronze, king.bronzeLimit, king.bronzeProcNum);
  show(all.coin_layout, "铜币", ent::shichang, king.moneyNum, king.casMoney, king.moneyLimit, king.moneyProcNum);
  all.tech_layout.btn_upgrade.title->setText(upgrading(ent::shuyuan) ? "取消" : "升级");
  all.tech_layout.btn_upgrade_tech.title->setText(studied() ? "取消" : "研究");
}

void CResBuildingLayer::upgrade(Button& button, int64_t entId) {
  const auto building = dataCenter->takeBuildingByEnt(entId);
  const int64_t builder = dataCenter->_takeABuilder();
  if (!building) return;
  // Cancelling needs no builder. Starting needs a free one, and an id of 0 means there is none:
  // the click then does nothing.
  if (upgrading(entId)) pay(button, "CancelBuilding", {{"casBuiId", int64_t(building->casBuiId)}}, [this] { refresh(); });
  else if (builder) pay(button, "LvBuilding", {{"casBuiId", int64_t(building->casBuiId)}, {"casBuilderId", builder}}, [this] { refresh(); });
}

void CResBuildingLayer::upgradeTech(Button& button) {
  // One button both ways: a running study is cancelled, otherwise the first technology in list
  // order whose conditions are met is begun. If none qualifies, nothing is sent.
  if (const auto tech = studied()) return void(pay(button, "CancelLvTech", {{"entId", int64_t(tech->entId)}}));
  for (auto& row : dataCenter->takeSchoolTechList())
    if (dataCenter->checkEntityLimitCanDo(dataCenter->takeEntityLimitConfig(row.num("entId"), 1)))
      return void(pay(button, "LvTech", {{"entId", row.num("entId")}}));
}

void CResBuildingLayer::OnBtnClick(Button& sender) {
  auto& all = ui.resbuild_layout;
  const auto speedUp = [&](int64_t entId) {
    // Unlike the card window, this request names no items.
    if (const auto building = dataCenter->takeBuildingByEnt(entId))
      pay(sender, "FastBuilding", {{"casBuiId", int64_t(building->casBuiId)}}, [this] { refresh(); });
  };
  if (all.wood_layout.btn_upgrade == &sender) upgrade(sender, ent::famuchang);
  else if (all.coin_layout.btn_upgrade == &sender) upgrade(sender, ent::shichang);
  else if (all.tech_layout.btn_upgrade == &sender) upgrade(sender, ent::shuyuan);
  else if (all.tech_layout.btn_upgrade_tech == &sender) upgradeTech(sender);
  else if (all.wood_layout.btn_speed_up == &sender) speedUp(ent::famuchang);
  else if (all.coin_layout.btn_speed_up == &sender) speedUp(ent::shichang);
  else if (all.tech_layout.btn_speed_up == &sender) speedUp(ent::shuyuan);
  else if (all.coin_layout.btn_collect == &sender)
    pay(sender, "GainMoney", {}, [this](const CSockMessage& reply) {
      // The reply is entered into the data first, because refresh reads the totals and the store
      // from there.
      dataCenter->collectCoin(reply.body);
      refresh();
    });
  else if (all.wood_layout.btn_collect == &sender)
    pay(sender, "GainBronze", {}, [this](const CSockMessage& reply) {
      dataCenter->collectWood(reply.body);
      refresh();
    });
}
}  // namespace qel::ui
