#pragma once
#include "engine/widgets/Text.h"

/// A number in the skin's large figures.
class DigitLabel : public Text {
 public:
  explicit DigitLabel(std::string digits = "") : Text(std::move(digits), "number") {}
  void setNumber(int64_t number) { setText(std::to_string(number)); }

 protected:
  std::unique_ptr<Node> blank() const override { return make<DigitLabel>(); }
};
