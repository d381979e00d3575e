#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_UnionEnroll_input_Layer.h"

namespace qel::ui {
/// An official bids food of his guild for the right to attack a city; the highest bid holds it.
class CEnrollInput : public Screen<PopWndTouchRemove, config::ui::gvgCombat::WorldWar_UnionEnroll_input_Layer> {
 public:
  struct Bids {
    int64_t cityId = 0;
    bool held = false;     // a guild holds the right already
    int64_t food = 0;      // by that bid
    int64_t guildFood = 0; // what the player's guild has
  };
  /// Opens it over all that is open, for those who may bid; the others hear why not.
  static void open(Layer& asker, const Bids& bids);
  explicit CEnrollInput(const Bids& bids);
  void OnBtnClick(Button& sender) override;

  // For the keypad
  std::string getInputTextField() const { return std::to_string(food_); }
  void setInputTextField(std::optional<int64_t> number);

 private:
  bool checkApplyAble() const;

  const Bids bids_;
  const int64_t minfood_;
  int64_t food_ = 0;
};
}  // namespace qel::ui
