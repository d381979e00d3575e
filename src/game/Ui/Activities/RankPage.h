#pragma once
#include "game/Ui/Activities/ActivityWindow.h"
#include "game/Ui/Activities/comm_gift_preview_Layer.h"
#include "game/Ui/UiBase/PagedList.h"
#include "layouts/layers/activities_ranks.h"

namespace qel::ui {
/// A page with a ranking. Each row has a chest that shows what its rank brings.
class RankPage : public Screen<Layer, config::layers::activities_ranks> {
 protected:
  struct Entry {
    int64_t rankId;
    std::string userName, icon, guildName;
    int64_t countryId, vipLv, value;
  };
  /// `value` is the title of what the players are ranked by.
  RankPage(ActivityWindow& window, const char* value, PagedList::How how);
  virtual Entry read(const Value& row) const = 0;
  void add(size_t at, const Entry& entry);
  void showEnd(int64_t endDttm);
  void OnBtnClick(Button& sender) override;

  ActivityWindow& window_;
  RankAwards awards_;
  PagedList pages_;

 private:
  const char* const value_;
};
}  // namespace qel::ui
