/*
 * Shows dice maps from a table by id and lets the user inspect their cells. `loadMap` parses a
 * row's two strings into a map of cities and links and hands it to the drawing node, which also
 * holds the selected city and whether numbers are shown. Each change to that state needs a
 * `redraw`, which rebuilds the whole picture. Touches go the other way: from screen point to cell,
 * then to city, then to the labels and the selection.
 */
#include "game/Ui/Dev/CDiceWarLayer.h"

#include <algorithm>
#include <cmath>

#include "engine/widgets/Polygons.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Dev/HexGrid.h"

namespace qel::ui {
namespace {
constexpr int kTemplates = 400;
// Side 1 lies between the first two.
constexpr Vec2 kCorners[] = {{-4.24f, 8.5f}, {4.24f, 8.5f}, {9.5f, 0}, {4.24f, -8.5f}, {-4.24f, -8.5f}, {-9.5f, 0}};

Color colorOf(int city) {
  constexpr Color colors[] = {{255, 192, 0}, {70, 230, 23}, {29, 151, 255}, {161, 74, 251}, {250, 141, 8}, {235, 36, 21}};
  // City 0 means no city and gets the pale color. The six colors repeat, so cities 1 and 7 look
  // alike.
  return city ? colors[city % 6] : Color{225, 215, 195};
}

/// The numbers of "3:1" or "3,4,5".
std::vector<int> numbers(const std::string& text, const char* separator) {
  std::vector<int> list;
  for (auto& part : TextTools::split(text, separator)) list.push_back(int(Value(part).num()));
  return list;
}
}  // namespace

/// The drawn map.
class CDiceWarLayer::Cells : public Polygons {
 public:
  Map map;
  int selected = 0;
  bool named = false;

  void redraw() {
    // Polygons and name labels are kept separately, so both have to be emptied.
    clear();
    removeChildren();
    for (auto& [city, cells] : map.cities) {
      for (int cell : cells) {
        std::vector<Vec2> corners;
        for (auto corner : kCorners) corners.push_back(place(cell) + corner);
        add(corners, city && city == selected ? Color{0, 0, 0} : colorOf(city));
        if (!named || !city) continue;
        const auto name = Node::add(make<Text>(std::to_string(city), "small"));
        name->setFontSize(11);
        name->setPosition(place(cell));
      }
    }
    // Drawn after all cells, or neighbors would cover the lines.
    for (auto [cell, side] : map.borders()) {
      // Side 1 runs from corner 0 to corner 1; for side 6 the remainder leads from corner 5 back
      // to corner 0.
      const Vec2 from = kCorners[side - 1], to = kCorners[side % 6];
      // The band fills the outer fifth of its own cell, between the edge and the same edge scaled
      // to 0.8.
      add({place(cell) + from, place(cell) + to, place(cell) + to * 0.8f, place(cell) + from * 0.8f}, {40, 28, 20});
    }
  }
  // The grid starts 18 in from the left and top. `cellAt` subtracts the same offset, so the two
  // must change together.
  Vec2 place(int cell) const { return Vec2{18, size().h - 18} + HexGrid::middle(cell); }
  int cellAt(Vec2 world) const { return HexGrid::getIdByPos(nodeFromWorld(world) - Vec2{18, size().h - 18}); }
};

CDiceWarLayer::Map CDiceWarLayer::read(const std::string& cellStatus, const std::string& linkStatus) {
  Map map;
  // "3:1" puts cell 3 into city 1. Entries without exactly two numbers or off the grid are
  // dropped, which `borders` relies on when it uses cells as indices.
  for (auto& entry : TextTools::split(cellStatus, ";"))
    if (const auto pair = numbers(entry, ":"); pair.size() == 2 && pair[0] >= 1 && pair[0] <= HexGrid::kCells) map.cities[pair[1]].push_back(pair[0]);
  // "3,4,5" links city 3 to 4 and 5. Empty entries are skipped, as `list[0]` needs a number.
  for (auto& entry : TextTools::split(linkStatus, ";"))
    if (const auto list = numbers(entry, ","); !entry.empty()) map.linkCities[list[0]] = {list.begin() + 1, list.end()};
  return map;
}

int CDiceWarLayer::Map::cityOf(int cell) const {
  for (auto& [city, cells] : cities)
    if (std::find(cells.begin(), cells.end(), cell) != cells.end()) return city;
  return 0;
}

std::vector<std::pair<int, int>> CDiceWarLayer::Map::borders() const {
  // Cells count from 1, so slot 0 stays 0 and reads as no city.
  std::vector<int> owner(HexGrid::kCells + 1);
  for (auto& [city, cells] : cities)
    for (int cell : cells) owner[size_t(cell)] = city;
  std::vector<std::pair<int, int>> sides;
  for (auto& [city, cells] : cities) {
    const auto found = linkCities.find(city);
    const auto links = found == linkCities.end() ? std::vector<int>() : found->second;
    for (int cell : cells)
      for (int side = 1; city && side <= 6; side++) {
        const int other = owner[size_t(HexGrid::getIdByDirection(cell, side))];
        // If city 5 links to 2, their common side is left out for 5 and drawn for 2. Without the
        // link both draw it, which makes the line twice as thick.
        const bool shared = other && other < city && std::find(links.begin(), links.end(), other) != links.end();  // drawn with the other one
        if (other != city && !shared) sides.push_back({cell, side});
      }
  }
  return sides;
}

CDiceWarLayer::CDiceWarLayer() {
  cells_ = ui.bkgPanel.map->add(make<Cells>());
  cells_->box().full = true;
  // The size is needed at once, because `loadMap` below draws and `place` counts from the height.
  cells_->setSize(ui.bkgPanel.map->size());
  cells_->setTouchHandler([this](TouchPhase phase, const Touch& touch) {
    if (phase == TouchPhase::Ended) tapped(touch);
    return true;
  });
  ui.bkgPanel.inputText->setText("1");
  loadMap(1);
}

void CDiceWarLayer::loadMap(int64_t id) {
  const Table* table = Tools->findConfig("config/Data/main/dicemaptemplate");
  const Row row = table ? (*table)[id] : Row();
  // An unknown id leaves the previous map on display.
  if (!row) return;
  constexpr std::string_view cells = "cellStatus", links = "linkStatus";  // no table that comes with the game has them
  cells_->map = read(row.text(cells), row.text(links));
  cells_->redraw();
}

void CDiceWarLayer::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  if (ui.close_btn == &sender) return remove();
  if (panel.ding == &sender) {
    cells_->named = !cells_->named;
    return cells_->redraw();
  }
  // Buttons other than next load the typed id itself. At 400, next would give 401 and is refused,
  // with the text unchanged.
  const int64_t typed = Value(panel.inputText->text()).num(), id = panel.next == &sender ? typed + 1 : typed;
  if (typed < 1 || id > kTemplates) return void(CSystemTips::create("输入的id有误！"));
  panel.inputText->setText(std::to_string(id));
  loadMap(id);
}

void CDiceWarLayer::tapped(const Touch& touch) {
  const Vec2 moved = touch.now - touch.start;
  const int cell = cells_->cellAt(touch.now);
  // A finger that moved 5 or more along either axis was dragging, not tapping; cell 0 is no cell.
  if (!cell || std::abs(moved.x) >= 5 || std::abs(moved.y) >= 5) return;
  const int city = cells_->map.cityOf(cell);
  ui.bkgPanel.labelRC->setText("row:" + std::to_string(HexGrid::row(cell)) + "--col:" + std::to_string(HexGrid::column(cell)));
  ui.bkgPanel.labelCity->setText("城市id:" + std::to_string(city) + "--number:" + std::to_string(cell));
  // A cell without a city still updates the labels but leaves the selection alone.
  if (!city) return;
  cells_->selected = city;
  cells_->redraw();
}
}  // namespace qel::ui
