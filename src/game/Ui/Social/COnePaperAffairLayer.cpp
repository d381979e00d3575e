/*
 * Shows the news entries of one day, fetched page by page: the pager asks the server with the
 * day's tag and hands each entry to add(), which looks up its template and fills a row.
 */
#include "game/Ui/Social/COnePaperAffairLayer.h"

#include "game/Tools/Tools.h"

namespace qel::ui {
COnePaperAffairLayer::COnePaperAffairLayer(const Value& dayTag)
    : pages_(*this, ui.bkgPanel.ListView,
             {.request = "GetWorldEventList", .add = [this](size_t at, const Value& entry) { add(at, entry); }, .body = [dayTag](int page) {
                return Value{{"pageNo", page}, {"pageSize", PagedList::kPageSize}, {"dayTag", dayTag}};
              }}) {
  pages_.open();
}

void COnePaperAffairLayer::add(size_t at, const Value& entry) {
  const Row kind = Tools->takeConfig("config/Data/main/worldeventtemplate", entry["eventId"].num());
  const auto row = ui.bkgPanel.ListView->insert(at, ui.bkgPanel.newsCell);
  const char* const types[] = {"军政", "内政", "逸闻", "告示"};
  // Clamped because it picks one of the four labels: a 0 counts as 1 and a 7 as 4. Type 3 takes
  // types[2] and, being odd, the red look.
  const int64_t type = std::clamp<int64_t>(kind.num("chapterType"), 1, 4);
  row.pic->setPicture(kind.text("background"));
  row.newsTypebkg.type->setText(types[type - 1]);
  row.newsTypebkg->setLook(type % 2 ? "tag:red" : "tag");
  row.title->setText(entry["title"].text());
  row.info->setText(entry["content"].text());
}

void COnePaperAffairLayer::OnBtnClick(Button& sender) {
  if (ui.close_btn == &sender) remove();
}
}  // namespace qel::ui
