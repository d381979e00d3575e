#pragma once
#include <vector>

#include "engine/Node.h"

namespace data {
struct CHeroInfo;
}

namespace qel::ui {
/// Short banners, one after another, for the values of a hero that rose with the last fill of his record. Made while that
/// fill's "HeroInfoUpdate" is being sent.
class CAbilityChanged : public Node {
 public:
  /// Shows them at that place of the parent, or of the running scene; nothing for a hero's first fill.
  static void create(Node* parent, float x, float y, const data::CHeroInfo& hero);

 private:
  struct Gain {
    const char* name;
    int64_t value;
  };
  void showNext();

  Vec2 pos_;
  std::vector<Gain> change_;
  size_t shown_ = 0;
};
}  // namespace qel::ui
