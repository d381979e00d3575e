#pragma once
#include "game/Ui/UiBase/PagedList.h"
#include "layouts/ui/goldMine/Golden_shop.h"

namespace qel::ui {
/// Who has collected most gold today: to be read page by page, filtered by country and searched by name.
class GoldRank {
 public:
  using Panel = decltype(config::ui::goldMine::Golden_shop::bkgPanel_t::dailyRank_Panel);
  GoldRank(Layer& window, const Panel& panel);
  void enter();
  void exit();
  void onClick(Button& sender);

 private:
  void restart(int64_t countryId);
  void add(size_t at, const Value& entry);
  void told(const Value& reply);
  void Check(const std::string& name, Button& button);

  Layer& window_;
  const Panel ui;
  int64_t countryId_ = 0, targetRankId_ = 0;
  bool ranked_ = true;
  PagedList pages_;
};
}  // namespace qel::ui
