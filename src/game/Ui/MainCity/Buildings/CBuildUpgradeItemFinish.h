#pragma once
#include "game/Data/CDataCenter.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/MainBuilding_fastItemSelect_Layer.h"

namespace qel::ui {
/// Shortens the upgrade of a building with cards from the bag, and shows by how much. Closes when the upgrade has ended.
class CBuildUpgradeItemFinish : public Screen<PopWnd, config::layers::MainBuilding_fastItemSelect_Layer> {
 public:
  explicit CBuildUpgradeItemFinish(const Value& entId);
  void OnBtnClick(Button& sender) override;

  // For the keypad
  std::string getInputTextField() const { return std::to_string(count_); }
  void setInputTextField(std::optional<int64_t> number);

 private:
  using Cell = decltype(ui.infoPanel.itemListViewcell);
  struct Card {
    Cell cell;
    ItemQueries::Item item;
  };
  bool upgrading() const;
  void pushItem(const ItemQueries::Item& item);
  void choose(size_t card);
  /// Takes so many of the chosen card: at least one, no more than there are or than the upgrade needs.
  void setCount(int64_t count);
  int64_t selectedTime() const;
  void updateView();
  void updateViewTime();
  void use();

  const CityQueries::Building build_;
  std::vector<Card> cards_;
  std::optional<size_t> selected_;
  int64_t count_ = 0;
};
}  // namespace qel::ui
