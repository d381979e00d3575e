/*
 * Lists the requests for help in the guild and lets the player answer one or all of them. enter()
 * asks for the next page, add() turns an entry into a row, and a reply also renews the count of
 * what the player can collect. Once a request is answered its row goes, and tellNone() is called
 * because the list may now be empty.
 */
#include "game/Ui/Social/CUnionAffair.h"

#include "game/Tools/Helper.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
// ui is built after the base class, so these functions may run only when the constructor is
// through, not while CAffair is being built.
CUnionAffair::CUnionAffair(Layer& parent, const Panels& panels)
    : CAffair(parent, panels.union_Panel, panels.union_Panel.newsPanel.newsListView, panels.union_Panel.newsPanel.none_tip,
              {.request = "GetGuildHelpList",
               .add = [this](size_t at, const Value& entry) { add(at, entry); },
               .body =
                   [this](int) {  // counts from the last request shown
                     // Asks by the last id on the list and not by page number: with 90, 85 and 80
                     // shown it sends 80, and with an empty list 0.
                     return Value{{"id", pages_.count() ? pages_.entry(pages_.count() - 1)["id"] : Value(0)}, {"pageSize", PagedList::kPageSize}};
                   },
               .onReply = [this](const Value& reply) { ui.topPanel.count->setText(reply["canGainHp"].toText()); }}),
      ui(panels.union_Panel) {}

void CUnionAffair::enter() {
  CAffair::enter();
  pages_.next();
}

void CUnionAffair::add(size_t at, const Value& entry) {
  const auto row = list_->insert(at, ui.newsPanel.newsListViewcell);
  const Row kind = Tools->takeConfig("config/Data/main/guildhelptemplate", entry["eventId"].num());
  row.name->setText(entry["publisher"].text());
  row.time->setText(CHelper::postWhen(entry["eventTime"].num() / 1000));
  row.picbkg.pic->setPicture(resHelper->getHeadPic(entry["publisherIcon"].text()));
  row.chapter->setText(kind.text("title"));
  row.count->setText(std::to_string(entry["helpNum"].num()) + "/" + kind.text("needLikeNum"));
  row.get_btn->onClick([this, id = entry["id"], button = row.get_btn] {
    parent_.pay(*button, "HelpGiveHp", Value{{"id", id}}, [this, button] {
      // The row may have gone before the reply comes, hence the test. Removal goes through pages_,
      // as its last entry gives the next request its id.
      if (button) pages_.remove(*button);
      tellNone();
    });
  });
}

void CUnionAffair::onClick(Button& sender) {
  if (ui.topPanel.ALL_btn == &sender)
    parent_.pay(sender, "HelpGiveHpBatch", {}, [this] {
      clear();
      tellNone();
    });
  if (ui.topPanel.ALLget_btn == &sender) parent_.pay(sender, "GainGuildHelpHp", {}, [this] { ui.topPanel.count->setText("0"); });
}
}  // namespace qel::ui
