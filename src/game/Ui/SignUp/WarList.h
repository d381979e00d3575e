/*
 * Keeps the wars in one `Value`, from which the period, its end and the player's application id
 * are read on each call, so these follow `data_` as soon as it is replaced. The single wars stand
 * in `entries_`, and a cell is drawn, and its sign-up or battle offered, from one entry at a time.
 */
#pragma once
#include <set>

#include "game/Data/SignUpRules.h"
#include "game/Ui/SignUp/JoinWar.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/ui/worldMap/WW_OnAirList_Layer.h"

namespace qel::ui {
/// The wars for cities, country by country: players sign up, join, watch, and see how it ended.
class WarList {
 public:
  using Nodes = config::ui::worldMap::WW_OnAirList_Layer::bkgPanel_t::WW_OnAir_Panel_t;
  struct Look {
    size_t countries = 3;  // that have a tab
    const char *attack = "comm_HLG_attack.png", *defence = "comm_HLG_defend.png";
    bool showsTip = false;
  };
  /// `told` is called with each answer.
  WarList(Layer& owner, const Nodes& nodes, Look look, std::function<void()> told);
  void GetCountryWarList();
  int64_t currPeriod() const { return data_["currPeriod"].num(); }
  int64_t periodEnd() const { return data_["endTime"].num(); }  // server time

 private:
  using Cell = decltype(Nodes::infoPanel)::ListViewcell_t;
  // Bundles what one cell is drawn from, so `refreshCell` and both `offer` methods need no second
  // lookup.
  struct Entry {
    signup::War war;
    signup::Place place;
    bool runs;
    int64_t defense;
  };
  void orderTabs();
  void take(const Value& body);
  void refreshUI();
  void refreshCell(const Cell& cell, const Entry& entry);
  void offerSignUp(const Cell& cell, const Entry& entry);
  void offerBattle(const Cell& cell, const Entry& entry);
  void closeWar(int64_t cityId);

  int64_t userApplyId() const { return data_["userApplyId"].num(); }
  bool runs(int64_t cityId) const;
  void apply(Button& button, const Entry& entry);
  void fastApply();
  void DoUserApply(Button& button, int64_t cityId, int group);
  void halfwayApply(const Entry& entry);
  void watch(int64_t cityId);
  bool isClosed(int64_t cityId) const;

  // Held by reference, so the layer must outlive this object.
  Layer& owner_;
  Nodes ui;
  const Look look_;
  const std::function<void()> told_;
  Rows<Cell> rows_;
  JoinWar join_;
  Value data_;
  std::vector<Entry> entries_;
  // A set, so a city put in twice is held once.
  std::set<int64_t> closeCitys;
  int64_t tagCountryId;
};
}  // namespace qel::ui
