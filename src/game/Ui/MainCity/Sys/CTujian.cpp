/*
 * Shows an atlas by colour and keeps its side buttons in step with the list. The constructor works
 * out which colours are reached, sorts the items into colours_ and asks the server for the
 * collection; fill builds the rows only when the answer comes. From then on jump goes from button
 * to list and follow from list to button, both ending in mark. Callbacks go through life_, since
 * the advisor can drop this object while the panel's widgets live on.
 */
#include "game/Ui/MainCity/Sys/CTujian.h"

#include "engine/Format.h"
#include "engine/LayoutBox.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/CTreasure.h"
#include "game/Data/CTujianData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/MainCity/Sys/CEquipDetail.h"
#include "game/Ui/MainCity/Sys/CHeroDetail.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
// Indexed by Type, which starts at 1, so the first entry only fills the place of 0.
constexpr int64_t kLowest[] = {0, 4, 2};  // colour, of heroes and of equipment
constexpr const char* kColours[] = {"", "", "绿色", "蓝色", "紫色", "橙色", "红色", "金色"};

bool isReached(const Row& row) { return row && KingData->BaseInfoData->maxSceneId_1 >= row.num("risk"); }
}  // namespace

CTujian::CTujian(Layer& host, const config::parts::Illustrations_Panel& panel, Type type) : host_(host), ui(panel), type_(type) {
  ui->setVisible(false);
  ui.itemList->clear();
  // Searches down from 7 for the first reached limit, with keys such as "7_1" for heroes; the
  // lowest colour stays even when no limit is reached.
  int64_t top = 7;
  while (top > kLowest[type] && !isReached(Tools->takeConfig("config/Data/goods/Atlaslimit", std::to_string(top) + "_" + std::to_string(type)))) top--;
  for (int color = 2; color <= 7; color++) {
    const auto& button = ui.color_(color);
    const bool shown = color >= kLowest[type] && color <= top;
    button->setVisible(shown);
    if (!shown) continue;
    // This creates the entry in colours_, and items are later taken only for colours that have
    // one.
    colours_[color].button = button;
    button.title->setText(kColours[color]);
    button.title->setTextColor(onPaper(color));
    button->onClick(life_.guard([this, color] { jump(color); }));
  }
  for (auto row : Tools->requireConfig("config/Data/goods/Atlas"))
    if (row.num("type") == type && isReached(row) && colours_.count(row.num("color"))) colours_[row.num("color")].items.push_back(row.num("itemId"));
  ui.itemList->setScrollHandler(life_.guard([this](ScrollEvent) { follow(); }));
  host.sendProtocol("GetUserAtlas", {{"type", int(type)}}, life_.guard([this] { fill(); }));
}

bool CTujian::has(int64_t itemId) const {
  const auto& view = type_ == Heroes ? ModelData->TujianData->hero : ModelData->TujianData->equip;
  const auto all = view.find("All");
  return all != view.end() && all->second.count(itemId);
}

size_t CTujian::countOf(const std::vector<int64_t>& items) const {
  return size_t(std::count_if(items.begin(), items.end(), [this](int64_t item) { return has(item); }));
}

void CTujian::fill() {
  ui.itemList->clear();
  for (auto& [color, colour] : colours_) {
    const size_t rows = ui.itemList->count();
    addItems(colour.items);
    if (const Row tip = type_ == Heroes ? Tools->takeConfig("config/Data/goods/Atlashero", color) : Row())
      ui.itemList->append(ui.tip_cell)->setText(tip.text("des"));
    addEffects(color, colour.items);
    colour.first = ui.itemList->row(rows);
    ui.color_(int(color)).num->setText(std::to_string(countOf(colour.items)) + "/" + std::to_string(colour.items.size()));
  }
  ui->setVisible(true);
  if (!colours_.empty()) jump(colours_.begin()->first);
}

void CTujian::addItems(const std::vector<int64_t>& items) {
  constexpr size_t kPlaces = 5;
  for (size_t from = 0; from < items.size(); from += kPlaces) {
    auto row = ui.itemList->append(ui.item_cell);
    for (size_t i = 0; i < kPlaces; i++) {
      auto& place = row.item(int(i) + 1);
      place->setVisible(from + i < items.size());
      if (from + i >= items.size()) continue;
      const auto item = items[from + i];
      const bool hero = type_ == Heroes, lit = has(item);
      const Row config = hero ? Tools->takeConfig("config/Data/hero/SysHero", item) : Tools->getItemConfig(item);
      const auto quality = config.num(hero ? ColumnName("evaluate") : "color");
      place.frame->setPicture(resHelper->getItemColorPic72(lit ? quality : 0));
      place.frame.icon->setPicture(hero ? resHelper->getHeroListHeadIcon(item) : resHelper->getItemByEntityId(item));
      place.name->setVisible(lit);
      place.name->setText(config.text(hero ? ColumnName("name") : "itemName"));
      place.name->setTextColor(onPaper(quality));
      if (!lit) Tools->setGray(*place.frame);
      place->onClick(life_.guard([this, hero, item] {
        if (hero) putOver(&host_, ::make<CHeroDetail>(item));
        else putOver(&host_, ::make<CEquipDetail>(item));
      }));
    }
  }
}

void CTujian::addEffects(int64_t color, const std::vector<int64_t>& items) {
  for (auto row : Tools->requireConfig("config/Data/goods/AtlasEffect")) {
    const auto num = row.num("num");
    // An effect that asks for more items than the colour has within reach is left out.
    if (row.num("type") != type_ || row.num("color") != color || num > int64_t(items.size())) continue;
    std::string effects;
    // The second part of a group is in tenths of a percent: 15 gives +1.5%.
    for (auto& effect : row.groups("effect"))
      effects += (effects.empty() ? "" : ",") + Tools->getAtrrNameByType(effect[0].text()) + format("+%.10g%%", effect[1].real() / 10);
    const auto write = [&](const auto& cell) {
      const auto line = ui.itemList->append(cell);
      line.title->setText(format("集齐%d个，所有武将：", int(num)));
      line.info->setText(effects);
    };
    if (int64_t(countOf(items)) >= num) write(ui.effect_got_cell);
    else write(ui.effect_cell);
  }
}

float CTujian::startOf(const Colour& colour) const {
  constexpr float kAbove = 10;  // as above the first row
  const auto& list = ui.itemList;
  // Turns a height above the bottom of the inner area into a distance from its top: inner height
  // 1000 and a row 90 high at y 700 give 1000 - 700 - 90 - 10 = 200.
  return colour.first ? list->inner().size().h - colour.first->boundingBox().y - colour.first->size().h - kAbove : 0;
}

void CTujian::follow() {
  const float offset = ui.itemList->offset().y;
  int64_t shown = 0;
  // Starts grow along the map, so the last colour that has begun wins; the first is taken in any
  // case. With starts at 0 and 400, an offset of 399.5 already marks the second.
  for (auto& [color, colour] : colours_)
    if (!shown || startOf(colour) <= offset + 1) shown = color;
  // At the end of the list the last colour is marked, as its start may lie beyond what the list
  // can scroll to.
  if (offset + 1 >= ui.itemList->reach().y && !colours_.empty()) shown = colours_.rbegin()->first;
  mark(shown);
}

void CTujian::jump(int64_t color) {
  // Positions must be laid out before startOf reads them, because fill has just added rows.
  arrange(host_);
  const float reach = ui.itemList->reach().y;
  // jumpTo takes a percentage: a start of 300 with a reach of 1200 is 25. With no reach there is
  // nothing to scroll, and the test also avoids a division by zero.
  if (reach > 0) ui.itemList->jumpTo(100 * startOf(colours_[color]) / reach);
  mark(color);
}

void CTujian::mark(int64_t color) {
  for (auto& [other, colour] : colours_) colour.button->setHighlighted(other == color);
}
}  // namespace qel::ui
