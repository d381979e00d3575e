#pragma once
#include <optional>

#include "engine/Node.h"
#include "game/Logic/BarrageFeed.h"

namespace qel::ui {
/// A comment that flies over a scene from right to left, behind the last one of its lane, and ends beyond the left edge.
class textBarrage : public Node {
 public:
  struct Options {
    Node* parent;
    std::string content;
    int64_t id;  // under which the feed keeps it
    float size = 28;
    std::optional<Color> color;  // yellow or white unless given
  };
  static Ref<textBarrage> create(BarrageFeed& feed, const Options& options);
};
}  // namespace qel::ui
