#pragma once
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/seven_infoPanel.h"

namespace qel::ui {
/// Seven days, each with something to take from then on. The player looks at one of them.
class SevenDays : public Screen<Layer, config::layers::seven_infoPanel> {
 public:
  void OnBtnClick(Button& sender) override;

 protected:
  enum State { Shut = 1, Open, Taken, Past };
  struct Words {
    const char *take, *taken, *wasTaken;  // on the button, on the mark, as a toast
  };
  explicit SevenDays(const Words& words) : words_(words) {
    eachDay([this] { enter(); });
  }
  virtual int today() const = 0;
  virtual State state(int day) const = 0;
  virtual Awards awards(int day) const = 0;
  virtual void take(int day) = 0;
  /// Shows what else there is to say of that day.
  virtual void describe(int /*day*/) {}
  /// Draws the days, and the one that the player chose or today's.
  void show();
  void choose(int day);

 private:
  const Words words_;
  int chosen_ = 0;
};

/// The gifts for a new player's first seven days.
class CSevenDaygift : public SevenDays {
 public:
  CSevenDaygift() : SevenDays({"领取", "已领取", "奖励已领取！"}) {}
  void enter() override;

 protected:
  int today() const override;
  State state(int day) const override;
  Awards awards(int day) const override;
  void take(int day) override;
};

/// A sale at half the price. Having looked at it puts out its red point.
class CHalfPriceSell : public SevenDays {
 public:
  CHalfPriceSell() : SevenDays({"购买", "已购买", "已抢购"}) {}
  void enter() override;
  void exit() override;

 protected:
  int today() const override;
  State state(int day) const override;
  Awards awards(int day) const override;
  void take(int day) override;
  void describe(int day) override;
};
}  // namespace qel::ui
