/*
 * Tells about a tapped point of the map that has no base, and acts on it. The constructor fills
 * the panel by the tile's type; on buildable ground showBuilding() then sets the button and its
 * cost from the player's record in GoldMineWarData. A press leads to build(), march() or
 * clearCD(), and the panel closes after each of them, whatever came of it. The panel itself
 * changes no game data: it sends a request or opens the next window.
 */
#include "game/Ui/GoldMine/GoldenInfoLayer.h"

#include "game/Data/CDataCenter.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/GoldWindows.h"
#include "game/Ui/GoldMine/GoldenConflictLayer.h"
#include "game/config/EntityName.h"

namespace qel::ui {
using namespace GOLD::TILE_TYPE;

static const AtStart joined([] {
  goldWindows::tile = [](Vec2 touch, const CTileData& tile) {
    // open() adds nothing while a window of this class stands, so the old one goes first;
    // otherwise a tap on another point would leave the first point's panel in place.
    if (const auto old = goldWindows::layer ? opened<GoldenInfoLayer>(*goldWindows::layer) : nullptr) old->remove();
    goldWindows::open<GoldenInfoLayer>(touch, tile);
  };
});

namespace {
// The words of the panel, filled by position in about(). An empty text hides its label, an empty
// action the whole button.
struct About {
  std::string name, tip, output, desc;
  std::string action;  // "" where nothing can be done
};

/// The charm that lies on a point, if one does.
Row charmAt(int64_t pointId) {
  const auto point = GoldMineWarData->buffPoints.get(pointId);
  return point ? Tools->takeConfig("config/Data/main/GoldBuff", int64_t(point->resId)) : Row();
}

About about(const CTileData& tile) {
  // The row is looked up only when called, since linkId is a mine just for MINE and COLLECT; for
  // BUFF it is a key of buffPoints.
  const auto mine = [&] { return "金矿Lv." + Tools->takeConfig("config/Data/main/GoldMine", tile.linkId).text("level"); };
  switch (tile.type) {
    case MINE: return {mine(), "不可攻击，不可筑城", "", "可以在金矿周围的采集区筑城采集", ""};
    case COLLECT:
      return {mine() + "采集点", "可筑城", "产量：" + Tools->takeConfig("config/Data/main/OrePoint", tile.id)["des"].toText() + "/小时",
              "离金矿越近，矿工的产量越高", "筑城"};
    case BUFF: {
      // With no charm on the point the action stays empty, so no army can be sent for it.
      const Row charm = charmAt(tile.linkId);
      if (!charm) return {"增益点", "不可采集", "", "派遣军队到达此处可获取", ""};
      return {charm.text("name1"), "可采集", charm.text("name") + charm.text("percent") + "%", "派遣军队到达此处可获取", "获取"};
    }
    case FOOD: return {"粮仓", "可为部队补兵", "", "把部队派到粮仓后，该部队的血量补满", "补兵"};
    case FOOD_ARROW_TOWER: return {"箭塔", "", "", "城池建筑", ""};
    case FOOD_WALL: return {"城墙", "不可筑城", "", "城墙内不可以存在敌方玩家基地", ""};
    default: return {"空地", "可筑城", "", "非采集区，无法采集金矿", "筑城"};
  }
}

// The time left in milliseconds, 0 where the player has no record or no waiting time is set.
int64_t coolDown() {
  const auto me = gold::me();
  return me && me->moveCityCD ? Tools->getDuringTime(me->moveCityCD) : 0;
}
}  // namespace

GoldenInfoLayer::GoldenInfoLayer(Vec2 touch, const CTileData& tile) : tileData(tile) {
  const auto& panel = ui.bkgPanel.btnPanel;
  const About point = about(tile);
  const auto write = [](const Ref<Text>& text, const std::string& words) {
    text->setText(words);
    text->setVisible(!words.empty());
  };
  write(panel.name, point.name);
  write(panel.tip, point.tip);
  write(panel.output, point.output);
  write(panel.desc, point.desc);
  panel.btn1_Panel->setVisible(!point.action.empty());
  panel.btn1_Panel.btn.title->setText(point.action);
  // Ground gets its button from showBuilding(), which replaces the title set just above, because
  // it depends on whether the player already has a base here.
  if (isGround()) {
    showBuilding();
  } else {
    panel.btn1_Panel.cost->setVisible(tile.type == BUFF);
    panel.btn1_Panel.cost.icon->setPicture("item_icon_id30010070.png");
    panel.btn1_Panel.cost.info->setText(gold::marchCost());
    if (!GoldMineWarData->enter) CTools::setGray(*panel.btn1_Panel.btn);
  }
  // Must stay last: the panel is placed once its content is filled in.
  goldWindows::besideTouch(*ui.bkgPanel, touch);
}

// Used both to fill the panel and to choose between build() and march(), so the button does what
// its title says.
bool GoldenInfoLayer::isGround() const { return tileData.type == EMPTY || tileData.type == COLLECT || tileData.type == FOOD_EMPTY; }

/// The first base costs ingots after the free ones, a move takes an order, and both ends at a time that can be bought off.
void GoldenInfoLayer::showBuilding() {
  const auto& panel = ui.bkgPanel.btnPanel;
  const auto& record = *GoldMineWarData;
  const bool waits = coolDown() > 0;
  panel.btn1_Panel->setVisible(!waits);
  panel.btn3_Panel->setVisible(waits);
  // A wait above 0 proves that gold::me() isn't null. At the end of the countdown this method runs
  // again and brings the building button back.
  if (waits) return countDown(*panel.btn3_Panel.CD, gold::me()->moveCityCD, [this] { showBuilding(); });
  panel.btn1_Panel.btn.title->setText(record.enter ? "迁城" : "筑城");
  panel.btn1_Panel.cost.info->setText(record.enter ? "1" : gold::getGoldMineConfig().text("changePointCost"));
  // The cost is hidden only where buildNum is given and 0; while it isn't given, the cost shows.
  if (record.enter) panel.btn1_Panel.cost.icon->setPicture("comm_resource_changeHome.png");
  else panel.btn1_Panel.cost->setVisible(!record.buildNum.given() || record.buildNum != 0);
}

void GoldenInfoLayer::OnBtnClick(Button& sender) {
  const auto& panel = ui.bkgPanel.btnPanel;
  if (panel.btn3_Panel.btn == &sender) clearCD();
  else if (panel.btn1_Panel.btn != &sender) return;
  else isGround() ? build() : march();
  remove();
}

void GoldenInfoLayer::build() {
  constexpr int64_t kLargeAreas = 10022, kSmallAreas = 10023;
  if (GoldMineWarData->enter) {
    // A move needs at least one order; without it the player is offered to buy some, and nothing
    // is sent.
    if (!dataCenter->takeTotalTreasure(config::EntityName::qianchengling)) return void(CFastBuyLayer::create(config::EntityName::qianchengling));
  } else if (!dataCenter->isOpen(GoldMineWarData->oreType == GOLD::ORE_TYPE::LARGE ? kLargeAreas : kSmallAreas)) {
    return;
  }
  // A clash doesn't forbid the building: the warning sends the same request once it is confirmed.
  if (checkClash()) goldWindows::open<GoldenConflictLayer>(tileData.id);
  else buildBase(tileData.id);
}

/// Whether a player of another guild holds a collection point beside this one.
bool GoldenInfoLayer::checkClash() const {
  const auto mine = tileData.type == COLLECT ? GoldMineWarData->goldPoints.get(tileData.linkId) : nullptr;
  const int64_t guild = dataCenter->takeMCKingBaseInfo()->guildId;
  // Neighbours differ by 1 along one axis and by 100 along the other: for point 4210 they are
  // 4211, 4209, 4310 and 4110. Only points of the same mine are looked up, and off a collection
  // point there is no mine, so nothing clashes.
  for (const int64_t step : {1, -1, 100, -100}) {
    const auto point = mine ? mine->points.get(tileData.id + step) : nullptr;
    if (point && !dataCenter->isMe(point->userId) && gold::clashes(guild, gold::user(point->userId))) return true;
  }
  return false;
}

void GoldenInfoLayer::march() {
  if (!GoldMineWarData->enter) return void(CSystemTips::create("请先在本矿区筑城！"));
  CTileData target = tileData;
  if (tileData.type == FOOD) {
    constexpr int64_t kFirst = 10404, kSecond = 12121;  // where armies are taken in
    // An army goes to the granary's entrance, not to the tapped tile. The granary is the one whose
    // country is the tile's linkId, and its entrance is kFirst if its points include that, else
    // kSecond.
    const auto& first = *GoldMineWarData->foodP1;
    const auto& barn = first.countryId == tileData.linkId ? first : *GoldMineWarData->foodP2;
    target.id = barn.pointIds.has(kFirst) ? kFirst : kSecond;
  }
  goldWindows::selectArmy(target);
}

/// The price falls with the time that is left, and rises with each move.
void GoldenInfoLayer::clearCD() {
  const double left = double(coolDown()) / 1000;
  if (left <= 0) return;
  // Takes the value for the current move, counted from 1 and held within the list: of three
  // values, move 0 gets the first and move 5 the third.
  const auto nth = [](ColumnName column) {
    const auto values = gold::getGoldMineConfig().ids(column);
    return double(values.at(size_t(std::clamp<int64_t>(GoldMineWarData->moveNum, 1, int64_t(values.size())) - 1)));
  };
  // The fraction is dropped: with 90 seconds left, a moveCityCD of 60 and a moveCostNum of 5, 7.5
  // becomes 7.
  const std::string price = std::to_string(int64_t(left / nth("moveCityCD") * nth("moveCostNum")));
  // The dialog hangs on the parent and its callback holds nothing of this panel, which is removed
  // as soon as clearCD() returns.
  CConfirmDialog::create(
      {.text = "是否花费" + price + "元宝清除迁城冷却时间？",
       .icon = resHelper->getResourceIcon(config::EntityName::yuanbao),
       .cost = price,
       .callback =
           [](bool yes) {
    if (yes) messageManager->sendProtocol("ClearMoveCityCD", {{"goldMineId", GoldMineWarData->goldMineId.value()}});
  },
       .parent = parent()});
}
}  // namespace qel::ui
