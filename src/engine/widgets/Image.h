#pragma once
#include <string>

#include "engine/Frames.h"
#include "engine/Node.h"

/// A picture; takes the picture's size unless it was given one of its own.
class Image : public Node {
 public:
  explicit Image(std::string_view picture = {});
  /// Shows a loaded frame or a file; a missing one leaves the image as it was and is looked for once more when drawn. True if it was found.
  bool setPicture(std::string_view name);
  /// The name of what it shows; "" for nothing.
  const std::string& picture() const;
  void setSize(Size size) override;
  /// Keeps the present size when the picture changes, or follows the picture.
  void setKeepSize(bool keep) { keepSize_ = keep; }
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Image>(); }
  void copyLooks(const Node& from) override;

 private:
  std::shared_ptr<const Frame> frame_;
  std::string missing_;  // what wasn't there: its sheet may come with the scene
  bool keepSize_ = false;
};
