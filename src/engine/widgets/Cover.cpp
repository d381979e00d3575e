/*
 * Draws the picture scaled until it fills the node, centred, and clips what hangs over.
 */
#include "engine/widgets/Cover.h"

#include <algorithm>

#include "engine/Canvas.h"

void Cover::draw(Canvas& canvas) {
  if (picture().empty()) return;
  if (!shown_ || shown_->name != picture()) shown_ = frames::find(picture());
  if (!shown_) return;
  const Rect place{0, 0, size().w, size().h};
  // The larger ratio wins: 100 x 50 in a place of 100 x 100 gets scale 2 and loses 50 on the left
  // and on the right.
  const float scale = std::max(place.w / shown_->size.w, place.h / shown_->size.h), w = shown_->size.w * scale, h = shown_->size.h * scale;
  canvas.clip(place);
  canvas.picture(*shown_, {(place.w - w) / 2, (place.h - h) / 2, w, h});
  canvas.unclip();
}
