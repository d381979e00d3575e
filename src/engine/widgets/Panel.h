#pragma once
#include <string>

#include "engine/Node.h"

/// A box with a look of the skin; without one it only groups.
class Panel : public Node {
 public:
  explicit Panel(std::string look = "") : look_(std::move(look)) {}
  const std::string& look() const { return look_; }
  void setLook(std::string look) { look_ = std::move(look); }
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Panel>(); }
  void copyLooks(const Node& from) override;

 private:
  std::string look_;
};
