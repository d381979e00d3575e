#pragma once
#include "game/Data/CData.h"
#include "game/Tools/Hook.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/activities_1.h"

namespace qel::ui {
class ActivityWindow;

/// A tab of a window of activities.
struct ActivityTab {
  int number;  // tabs without a red point stand in this order
  const char* title;
  std::function<bool()> there = {};  // whether it runs for this player; always without it
  std::function<bool()> waits = {};  // whether it has a red point
  std::function<std::unique_ptr<Layer>(ActivityWindow& window)> make;
};
/// For a page whose constructor takes the window.
template <class T> std::unique_ptr<Layer> page(ActivityWindow& window) { return ::make<T>(window); }

/// Whether an activity runs, by its status; one that the server never told of does.
inline bool runs(const data::Int& status, int64_t off = 0) { return !status.given() || status != off; }
/// When the seven days end that begin with the day of that moment.
int64_t endOfWeek(int64_t begin);
/// Has window and city show their red points anew: whoever changes a status of Logic's calls it.
void tellActivities();

/// A window with a tab for each activity that runs: those that call the player first. It shows one page at a time, which is made
/// anew at each visit.
class ActivityWindow : public Screen<HideMainUIPopWnd, config::layers::activities_1> {
 public:
  void exit() override;

 protected:
  explicit ActivityWindow(const std::string& title);
  /// Makes the tabs of those that are there, and opens the first.
  void showTabs(std::vector<ActivityTab> tabs);

 private:
  struct Tab {
    ActivityTab activity;
    decltype(config::layers::activities_1::bkgPanel_t::tagPanel_t::tagListView_cell) cell;
  };
  void choose(size_t index);
  void checkRedPoints();
  std::vector<Tab> tabs_;
  Ref<Layer> page_;
};
}  // namespace qel::ui
