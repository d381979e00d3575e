#pragma once
#include "engine/LayoutBox.h"
#include "engine/widgets/ScrollView.h"

namespace qel {
/// Makes a window only as high as the rows in its list need; its layout has the height for a full list.
inline void fitRows(Node& window, ScrollView& list) {
  arrange(window);
  const float spare = list.size().h - list.inner().size().h;
  if (spare > 0) window.setSize({window.size().w, window.size().h - spare});
}
}  // namespace qel
