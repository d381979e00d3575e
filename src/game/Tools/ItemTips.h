#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/Node.h"

/// What the tools ask of widgets that are built on top of them. Nothing happens until such a widget puts itself here.
namespace tips {
using Count = std::optional<int64_t>;

/// What a tooltip says when the caller knows it already.
struct Item {
  std::string frame, icon, name;
  Count count;
  std::string desc;
  bool piece = false;
  int64_t entityId = 0;
};
/// While a finger rests on the cell, a tooltip tells about that entity, that item or that piece of god equipment.
inline std::function<void(Node& cell, int64_t entityId, Count count)> onEntity = [](Node&, int64_t, Count) {};
inline std::function<void(Node& cell, const Item& item)> onItem = [](Node&, const Item&) {};
inline std::function<void(Node& cell, int64_t pieceId, Count count, bool simple)> onPiece = [](Node&, int64_t, Count, bool) {};

/// Shows on a layer where the screen was touched.
inline std::function<void(Node& layer, Vec2 at)> touchFrame = [](Node&, Vec2) {};
}  // namespace tips
