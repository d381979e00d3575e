/*
 * Holds a frame found by name and draws it over the whole node. A name that isn't found is kept
 * for draw(), which tries it once more, then logs it and gives up.
 */
#include "engine/widgets/Image.h"

#include "engine/Canvas.h"
#include "engine/Faults.h"

Image::Image(std::string_view picture) {
  if (!picture.empty()) setPicture(picture);
}

bool Image::setPicture(std::string_view name) {
  auto frame = frames::find(name);
  missing_ = frame ? "" : name;
  if (!frame) return false;
  frame_ = std::move(frame);
  // Goes past the override, which would set keepSize_ and pin the image to this picture's size.
  if (!keepSize_) Node::setSize(frame_->size);
  return true;
}

const std::string& Image::picture() const {
  static const std::string none;
  return frame_ ? frame_->name : none;
}

void Image::setSize(Size size) {
  if (size == this->size()) return;
  keepSize_ = true;
  Node::setSize(size);
}

void Image::draw(Canvas& canvas) {
  // A copy, since setPicture() writes to missing_ while it still needs the name.
  if (const auto name = missing_; !name.empty() && !setPicture(name)) {
    tellMissing("texture", name);
    missing_.clear();
  }
  if (frame_) canvas.picture(*frame_, {0, 0, size().w, size().h});
}

void Image::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& image = static_cast<const Image&>(from);
  frame_ = image.frame_;
  missing_ = image.missing_;
  keepSize_ = image.keepSize_;
}
