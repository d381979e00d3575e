#pragma once
#include "game/Ui/Comm/CKeyBoardLayerNew.h"

namespace qel::ui {
/// The same keypad for a screen that shows a number: it gives its text by `getInputTextField()` and gets what was typed by
/// `setInputTextField(number)`, nothing for an empty display.
class CKeyBoardLayer : public CKeyBoardLayerNew {
 public:
  using CKeyBoardLayerNew::CKeyBoardLayerNew;
  /// `leftMaxNum` is the greatest number it takes; below 0 there is none.
  template <class Owner> static std::unique_ptr<CKeyBoardLayer> create(Owner& owner, int64_t leftMaxNum) {
    return make<CKeyBoardLayer>(owner.getInputTextField(), leftMaxNum, [owner = Ref<Owner>(&owner)](std::optional<int64_t> number) {
      if (owner) owner->setInputTextField(number);
    });
  }
};
}  // namespace qel::ui
