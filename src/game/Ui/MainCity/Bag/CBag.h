#pragma once
#include <array>

#include "game/Data/CBagData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/bag.h"

namespace qel::ui {
/// The bag: everything the player has by kind, to be sold, used, worn or made into heroes and equipment. It shows the bag's record
/// and keeps nothing itself; with many things the list grows while it is scrolled.
class CBag : public Screen<HideMainUIPopWnd, config::layers::bag> {
 public:
  CBag();
  void enter() override;
  void onCleanup() override;
  void OnBtnClick(Button& sender) override;

  /// Uses some of a thing, then redraws and tells what came of it.
  void use(Layer& asker, Button& button, int64_t id, int64_t num, std::function<void()> done = {});

 private:
  using Item = data::CBagData::Item;
  using Cell = decltype(ui.bkgPanel.listPanel.itemListCell);
  enum class Action { Sell, UseMany, Use, Wear, Compose };

  /// The tabs, and what the chosen one lists.
  std::array<Ref<Button>, 5> tabs() const;
  const data::CBagData::Items& items() const;
  /// The selected thing, or nothing.
  Item selected() const;
  static bool canCompose(const data::CTreasure& item);

  void refreshUI();
  void refreshList();
  /// Makes cells until there are so many.
  void grow(size_t count);
  void loadMore();
  void refreshCell(const Cell& cell, const data::CTreasure& item);
  void select(size_t index);
  void refreshItemInfo();
  void refreshItemInfoList(const data::CTreasure& item);
  void refreshButtons(const data::CTreasure& item);

  void act(Action action, Button& button);
  void sell(const Item& item, Button& button);
  void useItem(const Item& item, Button& button);
  void wear(const data::CTreasure& item);
  void compose(const Item& item, Button& button);
  void showComposed(int64_t sysHeroId);

  size_t tab_ = 0, itemIndex_ = 0;
  int64_t selectedId_ = 0;  // of what stands there
  std::vector<Cell> cells_;
  std::vector<Action> actions_;  // by button
  bool growing_ = false;
};
}  // namespace qel::ui
