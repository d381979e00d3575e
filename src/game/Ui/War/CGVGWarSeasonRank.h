#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/WorldWar_Rank_Layer.h"

namespace qel::ui {
namespace seasonrank {
/// A list of those who did best; it grows as the player scrolls down.
class CGVGWarPanel {
 public:
  using Row = decltype(config::parts::seasonRanking::ListViewcell);
  using Fill = std::function<void(const Row& row, const Value& entry)>;
  CGVGWarPanel(const config::parts::seasonRanking& panel, const Fill& fill);
  void refreshListPanel(const Value& ranks);
  /// Empties it until the answer to another question comes.
  void forget();
  const config::parts::seasonRanking ui;

 private:
  void nextPage();
  void showArrows();

  const Fill fill_;
  Value ranks_;
};
}  // namespace seasonrank

/// How countries, guilds and players stand in the country wars of this season or of one of the three before it.
class CGVGWarSeasonRank : public Screen<HideMainUIPopWnd, config::ui::gvgCombat::WorldWar_Rank_Layer> {
 public:
  CGVGWarSeasonRank();
  void OnBtnClick(Button& sender) override;

 private:
  enum Tab { Countries = 1, Guilds, Players };
  void changgeTag(Tab tab);
  void ChooseTroopType(int64_t type);
  void reqRankListPanel();
  void showReply(const Value& reply);
  void showSeasons(int64_t year, int64_t season);
  void showSeasonListPanel(bool open);
  void CGVGWarChooseSeasonType(size_t entry);
  std::array<Ref<Button>, 3> tabs() const;
  std::array<Ref<Button>, 3> troops() const;

  seasonrank::CGVGWarPanel countries_, guilds_, players_;
  Tab tab_ = Countries;
  Value type_, season_;  // of troop and of year; nothing until one is chosen
  std::array<int64_t, 4> seasons_{};  // those to choose from, as requests name them
  int asked_ = 0;                     // only the last question's answer counts
  bool choosing_ = false;
};
}  // namespace qel::ui
