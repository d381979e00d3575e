/*
 * Shows the academy's techs as a wheel of rows and lets the player study, speed up or cancel one.
 * build() makes the rows and asks the server for their state; replies pass through take(), which
 * also keeps `upgrading`, and then refresh(), which drops finished techs and sorts the rest. `pos`
 * is the wheel's scroll in the same units as the row height `h`; place() lays out the rows from it
 * and calls showInfo(). The details and buttons go by current(), which is the tech under study or
 * else the row in the middle. Changes to techs or their order need refresh() before anything uses
 * an index.
 */
#include "game/Ui/MainCity/Academy/CSchool.h"

#include <cmath>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/Gold.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;

namespace {
constexpr int kFreeNobleLevel = 3;  // from here on speeding up is free
const AtStart built([] { addScreen("School", [](auto&) { return CSchool::createLayer(); }); });

bool speedsUpFree() { return KingData->BaseInfoData->vipLv >= kFreeNobleLevel; }
// Times are in milliseconds: 90500 still to go gives 90.5. A tech past its end counts as 0, not
// less.
double secondsLeft(const CTech& tech) { return double(std::max<int64_t>(0, tech.finishTime - Tools->getTime())) / 1000; }
int64_t speedUpCost(const CTech& tech) { return dataCenter->takeTechFastBuildCoast(secondsLeft(tech)); }
}  // namespace

Created<Layer> CSchool::createLayer() {
  if (!dataCenter->isBuildingOpen(ent::shuyuan)) return Created<Layer>::shutFeature();
  return plain<CSchool>({});
}

CSchool::CSchool() {
  auto& wheel = ui.bkgPanel.listPanel;
  h = wheel.techPanel->size().h;
  wheel->setTouch({.on = true});
  wheel->setTouchHandler([this](TouchPhase phase, const Touch& touch) { return turn(phase, touch); });
  // Hidden until the server has told the state of the techs, which showInfo() waits for.
  for (auto row : {ui.bkgPanel.infoPanel.study_cost_Panel.as<Node>(), ui.bkgPanel.infoPanel.study_upgrade_Panel.as<Node>()}) row->setVisible(false);
  build();
}

void CSchool::enter() {
  const auto told = [this](const CSockMessage& message) {
    // Some replies wrap the tech in "tech", others are the tech themselves.
    take(message.body.has("tech") ? message.body["tech"] : message.body);
    refresh();
  };
  for (auto name : {"UserTech", "LvTechRes", "FastLvTechRes", "CancelLvTechRes"}) registerCmd(name, told);
  listen("BuildingRefresh", [this](const Value& entId) {
    if (entId.num() == ent::shuyuan) build();
  });
}

void CSchool::build() {
  auto& wheel = ui.bkgPanel.listPanel;
  // The rows' nodes hang on the wheel, so they are taken off before the list that knows them is
  // cleared.
  for (auto& tech : techs) tech.item->remove();
  techs.clear();
  for (auto& row : dataCenter->takeSchoolTechList()) techs.emplace_back(row, bound::add(*wheel, wheel.techPanel));
  upgrading = 0;
  pos = 0;
  refresh();
  const auto academy = dataCenter->takeBuildingByEnt(ent::shuyuan);
  ui.bkgPanel.schoolLv->setText("等级:" + std::to_string(academy ? int64_t(academy->level) : 0));
  sendProtocol("GetTechList", {}, [this](const CSockMessage& reply) {
    for (auto& told : reply.body["utList"].items()) take(told);
    // Only the first list tells the guide that the screen is ready; later rebuilds don't.
    if (!std::exchange(told_, true)) guide::ready();
    refresh();
    pos = 0;
    // Looked up after refresh(), because sorting and dropping change the indexes. The wheel then
    // opens at the tech under study, or at the top.
    for (size_t i = 0; i < techs.size(); i++)
      if (techs[i].entId == upgrading) pos = float(i) * h;
    place();
  });
}

void CSchool::take(const Value& told) {
  const auto tech = std::find_if(techs.begin(), techs.end(), [&](auto& one) { return one.entId == told["entId"].num(); });
  if (tech == techs.end()) return;
  tech->take(told);
  if (tech->studied()) upgrading = tech->entId;
  else if (upgrading == tech->entId) upgrading = 0;
}

void CSchool::refresh() {
  std::vector<int64_t> nearest;  // what stood in the middle comes first
  const int middle = int(centred()), count = int(techs.size());
  // Lists techs by distance from the middle: with the middle at 2 of 4 rows the places come as 2,
  // 2, 3, 1, 0. The double at the start does no harm, since the first one found wins below.
  for (int away = 0; away <= count; away++)
    for (const int place : {middle + away, middle - away})
      if (place >= 0 && place < count) nearest.push_back(techs[size_t(place)].entId);
  std::erase_if(techs, [](CTech& tech) {
    if (tech.atMaximum()) tech.item->remove();
    return tech.atMaximum();
  });
  std::stable_sort(techs.begin(), techs.end());
  for (const int64_t entId : nearest) {
    const auto tech = std::find_if(techs.begin(), techs.end(), [&](auto& one) { return one.entId == entId; });
    if (tech == techs.end()) continue;
    // Moves the wheel along with the tech: if it went from place 2 to 5, pos grows by 3 rows, and
    // a half-finished drag keeps its offset. If the middle one was dropped, its nearest neighbour
    // takes over.
    pos += float(tech - techs.begin() - middle) * h;
    break;
  }
  // Forgets what was shown, so that the same tech is drawn again with its new state.
  shown_ = 0;
  ui.bkgPanel.listPanel.emptyText->setVisible(techs.empty());
  place();
}

// Rounds to the nearest row: a pos of 2.3 rows gives 2, one of 2.5 gives 3. It may lie beyond an
// empty list, so check it against the size before using it.
size_t CSchool::centred() const { return size_t(std::max(0.f, std::floor(pos / h + 0.5f))); }

bool CSchool::turn(TouchPhase phase, const Touch& touch) {
  if (phase == TouchPhase::Began) {
    // A touch during the snap finishes it at once, so the drag starts from a whole row.
    if (snap_) pos = float(centred()) * h;
    removeUpdater(std::exchange(snap_, {}));
  } else if (!techs.empty()) {
    // Lets the wheel go 0.4 of a row past either end. With 5 rows pos runs from -0.4 to 4.4 rows,
    // which still rounds to 0 and 4, so centred() stays a valid index.
    pos = std::clamp(pos - (touch.now.y - touch.previous.y), -0.4f * h, float(techs.size()) * h - 0.6f * h);
    if (phase != TouchPhase::Moved && !snap_) snap_ = always([this] { snap(); });
  }
  place();
  return true;
}

void CSchool::snap() {
  const float left = float(centred()) * h - pos, step = 0.1f * h;
  // The last piece is taken whole, so pos lands exactly on the row. From 2.3 rows the wheel steps
  // back to 2.2 and 2.1, then settles on 2.
  if (std::abs(left) <= step) {
    pos += left;
    removeUpdater(std::exchange(snap_, {}));
  } else {
    pos += std::copysign(step, left);
  }
  place();
}

void CSchool::place() {
  const auto& wheel = ui.bkgPanel.listPanel;
  const int sel = int(centred());
  for (int i = 0; i < int(techs.size()); i++) {
    const auto& item = techs[size_t(i)].item;
    // The cosine bends the column into an arc. The middle row has scale 1 and no shift; one row
    // away the scale is about 0.94 and the shift 0.3 of a row to the left. Rows more than two away
    // are hidden.
    const float d = float(i) - pos / h, bend = std::cos(0.8f * d);
    item->setVisible(std::abs(i - sel) <= 2);
    item->setScale(0.8f + 0.2f * bend);
    item->setPosition({wheel->size().w / 2 + (bend - 1) * h, wheel->size().h / 2 + d * h});
  }
  showInfo();
}

const CTech* CSchool::current() const {
  // The tech under study wins over the wheel, so turning it doesn't change the details or what the
  // buttons act on.
  for (auto& tech : techs)
    if (tech.entId == upgrading) return &tech;
  return centred() < techs.size() ? &techs[centred()] : nullptr;
}

void CSchool::showInfo() {
  const auto tech = current();
  // place() calls this on each movement; work is done only when the tech has changed or refresh()
  // has reset shown_.
  if (!told_ || (tech && shown_ == tech->entId)) return;
  shown_ = tech ? tech->entId : 0;
  const auto& cost = ui.bkgPanel.infoPanel.study_cost_Panel;
  const auto& study = ui.bkgPanel.infoPanel.study_upgrade_Panel;
  const bool open = tech && !tech->locked() && !tech->atMaximum();
  cost->setVisible(open && !tech->studied());
  study->setVisible(open && tech->studied());
  // Stopped before the early returns below, or the old tech's progress would go on writing to the
  // bar.
  removeUpdater(std::exchange(progress_, {}));
  if (!tech) return;

  const auto gold = tech->cost(ent::yuanbao), copper = tech->cost(ent::tongbi), seconds = tech->cost(ent::shijian);
  cost.name->setText(tech->config.text("techName"));
  cost.cost1->setVisible(gold || copper);
  cost.cost1.icon->setPicture(gold ? "comm_yuanbao.png" : "comm_resource_tongqian_i.png");
  cost.cost1.num->setText(std::to_string(gold ? gold : copper));
  cost.cost2->setVisible(seconds && !speedsUpFree());
  cost.cost2.num->setText(Tools->toTimeHMS(double(seconds)).text);
  if (!tech->studied()) return;
  study.name->setText(tech->config.text("techName"));
  study.fast_btn.cost->setVisible(!speedsUpFree());
  study.fast_btn.cost.num->setText(std::to_string(speedUpCost(*tech)));
  // Captures plain numbers and not the tech, whose place in the list changes when refresh() sorts.
  // With 30000 milliseconds left of 120 seconds, the bar stands at 90 of 120.
  progress_ = continue_(
      [this, total = double(seconds), end = tech->finishTime](int, int64_t now) { showProgress(double(std::max<int64_t>(0, end - now)) / 1000, total); }, 2);
}

void CSchool::showProgress(double left, double total) {
  const auto& bar = ui.bkgPanel.infoPanel.study_upgrade_Panel.barPanel;
  bar.LoadingBar->setPercent(percentOf(total - left, total));
  bar.time->setText(Tools->toTimeHMS(left).text);
}

void CSchool::popActionCallBack() { guide::ready(); }

void CSchool::OnBtnClick(Button& sender) {
  const auto& info = ui.bkgPanel.infoPanel;
  const auto tech = current();
  if (!tech) return;
  if (info.study_cost_Panel.btn == &sender) study(*tech);
  else if (info.study_upgrade_Panel.fast_btn == &sender) speedUp(*tech);
  else if (info.study_upgrade_Panel.cancel_btn == &sender) ask("取消科技研究返还三分之一的资源,是否确认?", "CancelLvTech");
}

void CSchool::study(const CTech& tech) {
  const auto gold = tech.cost(ent::yuanbao), copper = tech.cost(ent::tongbi);
  if (!hasGold(*this, gold)) return;
  if (copper > KingData->BaseInfoData->moneyNum) {
    const auto& source = config::itemFrom::tongbi;
    CItemFromDialog::create({.entId = source.entId, .title = source.name, .parent = this, .from = "CSchool"});
    return;
  }
  // A tech that costs neither is studied without a question.
  if (!gold && !copper) return send("LvTech");
  ask("研究科技消耗" + (gold ? "元宝" + std::to_string(gold) : "铜币" + std::to_string(copper)) + ",是否研究?", "LvTech");
}

void CSchool::speedUp(const CTech& tech) {
  if (speedsUpFree()) return send("FastLvTech");
  const auto price = speedUpCost(tech);
  if (hasGold(*this, price)) ask("加速科技消耗元宝" + std::to_string(price) + ",是否确认?", "FastLvTech");
}

void CSchool::ask(const std::string& question, const char* request) {
  // Needs a current tech, which OnBtnClick has checked. Its id and state are kept to compare with
  // those at the time of the answer.
  const auto answered = [this, request, entId = current()->entId, studied = current()->studied()](bool yes) {
    if (yes && current() && current()->entId == entId && current()->studied() == studied) send(request);  // it may have ended meanwhile
    // Runs for a no as well, so the guide goes on either way.
    guide::done();
  };
  CConfirmDialog::create({.text = question, .callback = answered, .parent = this})->setName("dialogLayer");
}

void CSchool::send(const char* request) {
  const auto tech = current();
  if (!tech) return;
  const auto& info = ui.bkgPanel.infoPanel;
  pay({info.study_cost_Panel.btn, info.study_upgrade_Panel.fast_btn, info.study_upgrade_Panel.cancel_btn}, request, {{"entId", tech->entId}}, [] {
    // The red point is only ever switched off here, once checkSchoolTech finds nothing more.
    if (!Tools->checkSchoolTech()) eventManager->sendEvent("refreshRedPoint", {{"flag", false}, {"name", "jilvfu"}});
  });
}
}  // namespace qel::ui
