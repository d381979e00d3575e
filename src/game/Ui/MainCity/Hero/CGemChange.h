#pragma once
#include "game/Data/CBagData.h"
#include "game/Ui/Comm/SideWindows.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/layers/GemChange.h"

namespace qel::ui {
/// The gems or badges in the bag that fit a slot of a hero; a tap puts one in.
class CGemChange : public Screen<SideWindow, config::layers::GemChange> {
 public:
  CGemChange();
  /// Those of the slot's kind whose type the hero doesn't wear in another slot.
  static data::CBagData::Items fitting(const data::CHeroInfo& hero, int pos);
  bool DoData() override;
  void OnBtnClick(Button& sender) override;

 private:
  data::CBagData::Items list_;  // as shown
  Rows<config::layers::GemChange::infoPanel_t::diamListcell_t> rows_;
};
}  // namespace qel::ui
