#pragma once
#include <optional>
#include <vector>

#include "engine/Geometry.h"

class Polygons;

/// Places of the combat field, the speed of the replay, and march routes drawn as rows of arrowheads.
class MapGeometry {
 public:
  static constexpr int kColumns = 10, kRows = 3;
  /// A column and row of the combat field, counted from 0.
  struct Cell {
    int x = 0, y = 0;
  };
  /// The middle of a cell in the combat scene; nothing for a cell outside the field.
  static std::optional<Vec2> getCombatCellPos(Cell cell);

  int getCombatSpeed() const { return combatSpeed_; }
  void setCombatSpeed(int speed) { combatSpeed_ = speed; }

  static float getTwoPtDistance(Vec2 a, Vec2 b) { return (b - a).length(); }
  /// Points every 30 units or a little more from a (without it) to b.
  static std::vector<Vec2> getDifference2Points(Vec2 a, Vec2 b);
  /// The same from a to b and on to c.
  static std::vector<Vec2> getDifferencePoints(Vec2 a, Vec2 b, std::optional<Vec2> c = {});

  // The world as a grid of cells (Ui/WorldMap/GridConfig), each with places of its own
  static constexpr Size kGridCell{5760, 3840};
  /// A place of a cell on the whole map, and as shares of its width and height.
  static Vec2 convertToBigMap(int64_t cell, Vec2 at);
  static Vec2 convertToSmallMap(int64_t cell, Vec2 at);
  /// The cell at a place of the whole map, 0 beyond it, and the place in that cell.
  static std::pair<int64_t, Vec2> convertToMapNode(Vec2 at);

  struct Line {
    Vec2 startPos, endPos;
    Color fillColor{51, 204, 26};
  };
  /// The arrowheads of a line, each as back, one wing, tip and the other wing.
  static std::vector<std::vector<Vec2>> getArrows(const Line& line);
  static void drawArrows(const Line& line, Polygons& node);

 private:
  int combatSpeed_ = 2;
};
