/*
 * Works out places by arithmetic on three things: a fixed combat grid, the cells of the world map,
 * and march lines. The world methods go through the "Pos" pair of a GridConfig row, from a cell to
 * the whole map and back. A march line is cut into evenly spaced points, each point becomes the
 * tip of an arrowhead, and drawArrows hands the outlines to the polygon node.
 */
#include "game/Tools/MapGeometry.h"

#include <array>
#include <cmath>
#include <numbers>

#include "engine/widgets/Polygons.h"
#include "game/Tools/Tools.h"

namespace {
using Grid = std::array<std::array<Vec2, MapGeometry::kRows>, MapGeometry::kColumns>;

Vec2 direction(double degrees) {
  const double angle = degrees * std::numbers::pi / 180;
  return {float(std::cos(angle)), float(std::sin(angle))};
}

/// The first and the last column stand apart, the others in slanted rows from one corner.
Grid combatMapPos() {
  // The steps are about (129.7, 65.5) per column and (-130.2, 64.5) per row, so cell (2, 1) lies
  // near (564.5, 342).
  const Vec2 alongColumns = direction(26.8) * 145.34f, alongRows = direction(180 - 26.34) * 145.34f;
  Grid grid;
  grid.front() = {{{466, 149}, {289, 230}, {122, 316}}};
  grid.back() = {{{1704, 795}, {1517, 906}, {1330, 982}}};
  Vec2 first{565, 212};
  for (size_t column = 1; column + 1 < grid.size(); ++column, first += alongColumns) {
    grid[column][0] = first;
    for (size_t row = 1; row < grid[column].size(); ++row) grid[column][row] = grid[column][row - 1] + alongRows;
  }
  return grid;
}
}  // namespace

std::optional<Vec2> MapGeometry::getCombatCellPos(Cell cell) {
  static const Grid grid = combatMapPos();
  // Must come before the casts below, which would turn a negative number into a huge index.
  if (cell.x < 0 || cell.x >= kColumns || cell.y < 0 || cell.y >= kRows) return {};
  return grid[size_t(cell.x)][size_t(cell.y)];
}

Vec2 MapGeometry::convertToBigMap(int64_t cell, Vec2 at) {
  const auto place = qel::Tools->requireConfig("Ui/WorldMap/GridConfig")[cell].ids("Pos");
  // Pos 2,1 with (100, 50) gives (11620, 3890). A cell without a full pair gives the place back
  // unchanged.
  return place.size() < 2 ? at : Vec2{float(place[0]) * kGridCell.w + at.x, float(place[1]) * kGridCell.h + at.y};
}

Vec2 MapGeometry::convertToSmallMap(int64_t cell, Vec2 at) {
  constexpr float kCells = 5;  // each way
  const Vec2 whole = convertToBigMap(cell, at);
  return {whole.x / (kCells * kGridCell.w), whole.y / (kCells * kGridCell.h)};
}

std::pair<int64_t, Vec2> MapGeometry::convertToMapNode(Vec2 at) {
  const Vec2 inCell{std::fmod(at.x, kGridCell.w), std::fmod(at.y, kGridCell.h)};
  // Built as text because it is compared with the whole "Pos" field: (11620, 3890) becomes "2,1",
  // with (100, 50) left over as the place in the cell.
  const std::string place = std::to_string(int64_t(std::floor(at.x / kGridCell.w))) + "," + std::to_string(int64_t(std::floor(at.y / kGridCell.h)));
  for (const Row cell : qel::Tools->requireConfig("Ui/WorldMap/GridConfig"))
    if (cell.text("Pos") == place) return {cell.num("id"), inCell};
  return {0, inCell};
}

std::vector<Vec2> MapGeometry::getDifference2Points(Vec2 a, Vec2 b) {
  // The count is rounded down, which stretches the gaps: a distance of 100 gives 3 points 33.3
  // apart, and one below 30 gives none.
  std::vector<Vec2> points(size_t(getTwoPtDistance(a, b) / 30));
  for (size_t i = 0; i < points.size(); ++i) points[i] = a + (b - a) * (float(i + 1) / float(points.size()));
  return points;
}

// Each stretch leaves out its start and includes its end, so b doesn't appear twice where the two
// meet.
std::vector<Vec2> MapGeometry::getDifferencePoints(Vec2 a, Vec2 b, std::optional<Vec2> c) {
  auto points = getDifference2Points(a, b);
  if (c)
    for (Vec2 point : getDifference2Points(b, *c)) points.push_back(point);
  return points;
}

std::vector<std::vector<Vec2>> MapGeometry::getArrows(const Line& line) {
  // An arrowhead is the same at every point: its wings lie where a circle of radius L around the tip meets one of radius
  // L / 3.35 around the back, which is d behind the tip.
  const float L = 20, d = L * std::sin(float(std::numbers::pi) / 4) / std::sin(float(std::numbers::pi) * 2 / 3), r = L / 3.35f;
  // With L = 20, d is about 16.3, `behind` 19.3 and `aside` 5.2: the wings reach further back than
  // the back point, which makes a notch.
  const float behind = (L * L - r * r + d * d) / (2 * d), aside = std::sqrt(L * L - behind * behind);
  std::vector<std::vector<Vec2>> arrows;
  for (Vec2 tip : getDifferencePoints(line.startPos, line.endPos)) {
    // A line of no length never gets here to divide by zero, since it has no points.
    const Vec2 way = (line.endPos - line.startPos) * (1 / getTwoPtDistance(line.startPos, line.endPos)), side{-way.y, way.x};
    const Vec2 foot = tip - way * behind;
    arrows.push_back({tip - way * d, foot + side * aside, tip, foot - side * aside});
  }
  return arrows;
}

void MapGeometry::drawArrows(const Line& line, Polygons& node) {
  for (auto& arrow : getArrows(line)) node.add(arrow, line.fillColor, 0.5f, {179, 230, 230});
}
