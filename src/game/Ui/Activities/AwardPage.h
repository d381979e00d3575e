#pragma once
#include "game/Ui/Activities/ActivityWindow.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Rows.h"
#include "layouts/layers/activities_awards.h"

namespace qel::ui {
/// A page with a row for each award of an activity: what can be claimed stands first, what was claimed last. A page may have up to
/// three parts, with a button each.
class AwardPage : public Screen<Layer, config::layers::activities_awards> {
 public:
  void enter() override;
  void OnBtnClick(Button& sender) override;

 protected:
  struct Step {
    int64_t id;  // awards of one state stand in its order
    std::string title;
    Awards awards;
    AwardState state;
    std::string progress = {};
    bool locked = false;  // it is Ready, but something is still missing
  };
  struct Request {
    std::string name;
    Value body = Value::table();
  };

  static AwardState stateOf(bool taken, bool reached) { return taken ? AwardState::Taken : reached ? AwardState::Ready : AwardState::NotYet; }

  static Awards ingots(int64_t count) { return {{kIngots, count}}; }

  explicit AwardPage(ActivityWindow& window, const std::vector<std::string>& parts = {});

  /// What fetches the page's record; the page is drawn when the answer has come. Nothing where the window has done so already.
  virtual Request view() const { return {}; }
  /// The awards of a part, from the record.
  virtual std::vector<Step> steps(int part) const = 0;
  virtual Request claim(int part, int64_t id) const = 0;
  /// Shows what stands above the list, at each change of the record.
  virtual void showTop() {}
  /// Sets the activity's status by what still `waits`, after something was claimed.
  virtual void settle() = 0;
  /// Whether lights run round what an award brings.
  virtual bool shines(const Step& step) const { return step.state != AwardState::Taken; }
  /// Whether an award that isn't reached leads to where it can be earned, and the way there.
  virtual bool leads() const { return false; }
  virtual void go() {}

  /// The part that is shown.
  int part() const { return part_; }
  /// Whether something can be claimed in that part.
  bool waits(int part = 0) const;
  /// Draws all anew, in a new order if asked to.
  void show(bool sort);
  /// Something was claimed: the record says so already.
  void claimed();
  /// Writes one of the three numbers above the list.
  void fact(int place, const std::string& caption, int64_t number);
  /// Counts down to the end of the activity.
  void showEnd(int64_t endDttm);
  /// A button above the list, such as the way to the recharge window.
  void offer(const std::string& title, std::function<void()> press);
  void goToRecharge();

  ActivityWindow& window_;

 private:
  void choosePart(int part);
  void fill(const config::parts::awardRow& row, const Step& step);
  const int parts_;
  int part_ = 0;
  std::vector<int64_t> order_;  // the awards by their rows
  Rows<config::parts::awardRow> rows_;
};
}  // namespace qel::ui
