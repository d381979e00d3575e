#pragma once
#include <map>

#include "game/Data/CHeroSets.h"
#include "game/Ui/Comm/SideWindows.h"
#include "game/Ui/MainCity/Hero/HeroHeads.h"
#include "layouts/ui/GodEquip/godEquip_Layer.h"

namespace qel::ui {
/// God equipment: eight slots around a hero, what they give together, and the pieces in the bag.
class CDivineTroops : public Screen<LayerWithTopPanel, config::ui::GodEquip::godEquip_Layer> {
 public:
  CDivineTroops();
  void enter() override;
  void OnBtnClick(Button& sender) override;
  void DoData();

 private:
  data::CHeroSets::Hero hero() const;
  void choose(int64_t heroId);
  void showSlots(const data::CHeroInfo& hero);
  void showAttributes(const data::CHeroInfo& hero);
  /// Tells which suits are complete, and lights one that has just become so.
  void showSuits(const data::CHeroInfo& hero);
  void light(const std::vector<int>& slots);
  void showBag();
  void onSlot(int pos);

  HeroHeads heads_;
  SideWindows windows_;
  Rows<config::parts::godPiece> cells_;
  Ref<Node> chapter_;  // open over it
  int64_t heroId_ = 0, figureOf_ = 0;
  bool byName_ = true, due_ = false;
  size_t shown_ = 0;                        // most pieces of the bag that show by now
  std::map<int64_t, size_t> judgeSuitOld_;  // pieces of each suit when last shown
};
}  // namespace qel::ui
