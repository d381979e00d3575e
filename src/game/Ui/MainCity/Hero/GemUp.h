#pragma once
#include "game/Data/CBagData.h"
#include "game/Ui/Comm/SideWindows.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/layers/GemUp.h"

namespace qel::ui {
/// Feeds gems of the bag to one that a hero wears; the player picks them, or lets the window do so.
class GemUp : public Screen<SideWindow, config::layers::GemUp> {
 public:
  GemUp();
  bool DoData() override;
  void OnBtnClick(Button& sender) override;

  /// Which of the materials to feed to a gem that lacks that much: a set that fits exactly if there is one, else as much as
  /// fits from the smallest on. Of materials above its own level only the best one.
  static std::vector<bool> autoSelect(const data::CTreasure& gem, const data::CBagData::Items& materials, const std::vector<int64_t>& expTable);
  /// The first set of these values, by the order of their places, that adds up to the need; empty if none does.
  static std::vector<int64_t> bJustMatch(int64_t need, const std::vector<int64_t>& expTable);

 private:
  std::shared_ptr<data::CTreasure> gem() const;
  void refreshSelection();
  data::CBagData::Items materials_;  // as shown
  std::vector<int64_t> expTable_;    // what they give, in the bag's order
  std::vector<bool> selectStatus_;
  std::pair<int64_t, int> slot_;  // the hero and the place whose gem is fed
  Rows<config::layers::GemUp::infoPanel_t::materialListcell_t> cells_;
};
}  // namespace qel::ui
