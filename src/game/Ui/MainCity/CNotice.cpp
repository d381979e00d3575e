/*
 * Fetches the announcements for this channel and shows them as tabs with one text beside them. The
 * constructor sends the request, and its reply goes to refresh(), which builds the tabs and shows
 * the first text. data_ and tabs_ share their indices, so show() can use one index for both.
 */
#include "game/Ui/MainCity/CNotice.h"

#include "BuildConfig.h"
#include "engine/Format.h"
#include "engine/Http.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "engine/Words.h"
#include "game/Logic/Logic.h"

namespace qel::ui {
CNotice::CNotice() {
  const std::string url = Logic->tryLoadChannelData(fill(NOTICE_URI, {Http::encode(::APP_CHANNEL)}));
  Http::send({.url = url, .post = true}, life().guard([this](const HttpReply& reply) {
    if (reply.done() && !reply.body.empty()) refresh(fromJson(reply.body, "the notices").items());
    else cclog("there are no notices: %d", reply.status);
  }));
}

void CNotice::refresh(const Value::List& notices) {
  data_ = notices;
  auto& panel = ui.infoPanel.tagPanel;
  for (size_t i = 0; i < data_.size(); i++) {
    auto tab = panel.tagListView->append(panel.tagListViewcell);
    const std::string id = data_[i]["id"].toText();
    tab.info->setText(data_[i]["title"].text());
    // An id with nothing stored under it is unread. A tap stores the id as its own value, so the
    // point stays away when the board is next opened.
    tab.red_point->setVisible(storage().text(id).empty());
    tab->onClick([this, i, id] {
      show(i);
      if (storage().text(id).empty()) storage().set(id, id);  // whatever id the server chooses, it replaces nothing that is kept
      tabs_[i].red_point->setVisible(false);
    });
    tabs_.push_back(tab);
  }
  // show() reads data_[index] unchecked, so an empty list must not reach it.
  if (data_.empty()) ui.infoPanel.info_listPanel.ScrollText.info->setText("暂无公告");
  else show(0);
}

void CNotice::show(size_t index) {
  for (size_t i = 0; i < tabs_.size(); i++) tabs_[i]->setHighlighted(i == index);  // the shown one, too, is read only once it was tapped
  auto& scroll = ui.infoPanel.info_listPanel.ScrollText;
  scroll.info->setText(withBreaks(data_[index]["context"].text()));
  // Otherwise a new text would open at the place where the last one was scrolled to.
  scroll->jumpTo(0);
}

void CNotice::OnBtnClick(Button& sender) {
  if (ui.close_btn == &sender) remove();
}
}  // namespace qel::ui
