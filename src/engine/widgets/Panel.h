#pragma once
#include <string>

#include "engine/Node.h"

struct BoxLook;

/// A box with a look of the skin; without one it only groups.
class Panel : public Node {
 public:
  explicit Panel(std::string look = "") { setLook(std::move(look)); }
  const std::string& look() const { return name_; }
  void setLook(std::string look);
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Panel>(); }
  void copyLooks(const Node& from) override;

 private:
  std::string name_;
  const BoxLook* look_ = nullptr;
};
