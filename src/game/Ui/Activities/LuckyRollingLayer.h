#pragma once
#include "game/Ui/Activities/ActivityWindow.h"
#include "game/Ui/Comm/GiftList.h"
#include "layouts/layers/activities_lucky_rolling.h"

namespace qel::ui {
/// A wheel with eight prizes, one of them from a pool of ingots that all players share. The server draws; the wheel stops at it.
class LuckyRollingLayer : public Screen<Layer, config::layers::activities_lucky_rolling> {
 public:
  explicit LuckyRollingLayer(ActivityWindow& window);
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

 private:
  /// What somebody has won, the newest first: the player's own records, or those of all.
  struct Records {
    int64_t type;  // as requests name it
    Ref<ListView> list;
    std::map<int64_t, Value, std::greater<>> byId = {};
    bool asking = false;  // for older ones, or there are none
  };
  void takeView(const Value& view);
  void showPrices();
  void showPool();
  void setRolling(bool on);
  void chooseList(bool all);
  void showNone();
  void insert(Records& records, const Value& record);
  void askOlder(Records& records);
  void drawLots(int64_t count);
  void drawn(const Value& reply);
  void roll(const Value::List& results);
  void stopped(const Value::List& results, int64_t pos);
  void tellIngots();
  Ref<Node> slot(int64_t pos) { return ui.bkgPanel.wheelPanel.wheel->child("item_" + std::to_string(pos)); }
  void freeButtons(bool on);

  ActivityWindow& window_;
  std::map<int64_t, Value> slots_;  // what the places of the wheel hold
  int64_t leftFreeNum_ = 0, pool_ = 0, ingots_ = 0;  // ingots: won, and he doesn't know yet
  Records mine_, all_;
  std::vector<std::pair<Records*, Value>> waiting_;  // what he has won and nobody may know before the wheel stands
  bool rolling_ = false;  // from the tap on
};
}  // namespace qel::ui
