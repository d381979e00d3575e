/*
 * Lists the waiting notices from the data cache, one row each, and hands the touched one to the
 * callback before closing.
 */
#include "game/Ui/Social/CFriendsAffairNotifyLayer.h"

#include "game/Data/CDataCenter.h"
#include "game/Ui/UiBase/FitRows.h"

namespace qel::ui {
CFriendsAffairNotifyLayer::CFriendsAffairNotifyLayer(std::function<void(const Value&)> callback) {
  auto& cache = dataCenter->cache();
  for (auto& key : cache.order(kNotices)) {
    const Value notice = cache.select(kNotices, key);
    const auto row = ui.bkgPanel.membersListView->append(ui.bkgPanel.membersListViewcell);
    const int64_t type = notice["type"].num(), others = notice["num"].num();
    row.name->setText(notice["userName"].text());
    // A single friend is named alone; with a num of 3 the row adds "等3个好友".
    row.count->setVisible(others > 1);
    row.count->setText("等" + std::to_string(others) + "个好友");
    row.what->setText((type == 1 ? "觉得很赞：" : type == 2 ? "评论了：" : "回复了：") + notice["eventName"].text());
    row->onClick([this, notice, callback] {
      callback(notice);
      remove();
    });
  }
  fitRows(*ui.bkgPanel, *ui.bkgPanel.membersListView);
}

// One post can have several notices, so the search goes on after the first match.
void CFriendsAffairNotifyLayer::forget(const Value& id) {
  auto& cache = dataCenter->cache();
  for (auto& key : cache.order(kNotices))
    if (cache.select(kNotices, key)["id"] == id) cache.delete_(kNotices, key);
}
}  // namespace qel::ui
