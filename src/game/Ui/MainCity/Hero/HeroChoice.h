#pragma once
#include <set>

#include "engine/widgets/CheckBox.h"
#include "engine/widgets/Grey.h"
#include "game/Data/CHeroSets.h"
#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/UiBase/Rows.h"

namespace qel::ui {
/// Heroes of whom the player picks some, with a box for all of them and a button that goes on.
class HeroChoice {
 public:
  using Heros = std::vector<data::CHeroSets::Hero>;
  /// `onChange` hears of each change of the choice.
  template <class Panel> HeroChoice(Panel& ui, std::function<void()> onChange)
      : rows_(ui.heroList, ui.heroListcell), none_(ui.none_tips), all_(ui.sellachievePanel.ALL_CheckBox), ok_(ui.sellachievePanel.OKbtn),
        onChange_(std::move(onChange)) {
    all_->setTickHandler([this](bool on) { chooseAll(on); });
  }

  /// Shows these heroes, none of them chosen.
  void show(Heros heros) {
    heros_ = std::move(heros);
    rows_.fill(heros_.size(), [&](auto& cell, size_t i) {
      showHero(cell, *heros_[i]);
      cell->tag = heros_[i]->heroId;
    });
    none_->setVisible(heros_.empty());
    chooseAll(false);
  }
  /// Takes the press of a hero's cell; false for any other.
  bool onClick(Button& sender) {
    for (auto& cell : rows_) {
      if (cell != &sender) continue;
      if (!chosen_.erase(sender.tag)) chosen_.insert(sender.tag);
      changed();
      return true;
    }
    return false;
  }

  /// The ids of those chosen, in the order of the list.
  std::vector<int64_t> chosen() const {
    std::vector<int64_t> ids;
    for (auto& hero : heros_)
      if (chosen_.count(hero->heroId)) ids.push_back(hero->heroId);
    return ids;
  }

 private:
  void chooseAll(bool on) {
    chosen_.clear();
    if (on)
      for (auto& hero : heros_) chosen_.insert(hero->heroId);
    changed();
  }
  void changed() {
    for (auto& cell : rows_) cell.select_frame->setVisible(chosen_.count(cell->tag));
    all_->setOn(!heros_.empty() && chosen_.size() == heros_.size());
    ok_->setTouchEnabled(!chosen_.empty());  // whether it is enabled says the payment
    setGrey(*ok_, chosen_.empty());
    onChange_();
  }

  Rows<HeroCell> rows_;
  Ref<Node> none_;
  Ref<CheckBox> all_;
  Ref<Button> ok_;
  std::function<void()> onChange_;
  Heros heros_;
  std::set<int64_t> chosen_;
};
}  // namespace qel::ui
