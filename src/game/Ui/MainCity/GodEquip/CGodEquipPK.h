#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/GodEquip/godEquip_PK_Layer.h"

namespace qel::ui {
/// A chapter in which pieces of god equipment are won: a search finds challengers, each is fought once and leaves a reward.
class CGodEquipPK : public Screen<HideMainUIPopWnd, config::ui::GodEquip::godEquip_PK_Layer> {
 public:
  CGodEquipPK();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  enum Status { Open = 0, Waits = 1, Taken = 3 };
  using Cell = config::ui::GodEquip::godEquip_PK_Layer::bkgPanel_t::PK_t;

  /// Asks for a chapter's view; -1 for the highest that is open.
  void ask(int64_t parentId);
  /// What changes the view: one waits for the other, so that each search is for the chapter that shows.
  std::vector<Ref<Button>> turning() const;
  void show(const Value& view, bool oneByOne = false);
  void showNumbers();
  void showTokens();
  void showChallengers(bool oneByOne);
  void fillCell(Cell& cell, const Value& found);
  /// The buttons wait while the challengers appear.
  void hold(bool on);
  bool any(Status status) const;

  void search();
  void searchWithTokens();
  void askToKeep();
  void sendSearch(bool keep);
  void claim(Button& button, int place = 0);
  void fight(int place);

  int64_t currPid = -1, maxPid = -1;
  Value data;  // the last view
  Rows<Cell> cells_;
  Ticker reveal_;
  Ref<Node> fight_, atlas_, gifts_;  // open over it
};
}  // namespace qel::ui
