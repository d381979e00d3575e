/*
 * Shows the events of the player's country as rows and lets him collect their awards, one by one
 * or all at once. The base class requests the entries and calls add() for each row. A paid claim
 * ends in claimed(), which sets the flag in the row's entry and passes it back to pages_.
 */
#include "game/Ui/Social/CCountryAffair.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
// ui is initialised after the base, so the add callback must not run before the base's constructor
// has returned.
CCountryAffair::CCountryAffair(Layer& parent, const Panels& panels)
    : CAffair(parent, panels.country_Panel, panels.country_Panel.newsPanel.newsListView, panels.country_Panel.newsPanel.none_tip,
              {.request = "GetCountryEventList", .add = [this](size_t at, const Value& entry) { add(at, entry); }}),
      ui(panels.country_Panel) {}

void CCountryAffair::add(size_t at, const Value& entry) {
  auto row = list_->insert(at, ui.newsPanel.newsListViewcell);
  // The teller depends on event and country: event 12 in country 3 looks up "12_3".
  const Row teller =
      Tools->takeConfig("config/Data/main/CountryEventpublisher", entry["eventId"].toText() + "_" + std::to_string(KingData->BaseInfoData->countryId));
  auto& news = row.picPanel;
  news.storypic->setPicture(teller.text("background"));
  news.titlebkg.name->setText(entry["title"].text());
  news.NPCpicbkg.pic->setPicture(teller.text("head"));
  news.NPCname->setText(teller.text("publisher"));
  news.time->setText(Tools->toDateStringMs(entry["eventTime"]));
  news.NPCwords->setText(entry["content"].text());

  const int64_t award = entry["awardEntId"].num(), count = entry["awardEntNum"].num();
  row.bottomPanel->setVisible(award != 0);
  if (!award) return;
  std::vector<std::pair<int64_t, int64_t>> items{{award, count}};
  // A pack that may be unpacked is replaced by its contents, each amount multiplied by the number
  // of packs: a minValue of 5 in 2 packs shows 10. Other awards stay a single item.
  if (dataCenter->takeEntityType(award) == "DROPPACK" && dataCenter->mayUnpackDropPack(award)) {
    items.clear();
    for (auto& drop : dataCenter->takeDropPack(award)) items.push_back({drop.num("dropentId"), drop.num("minValue") * count});
  }
  // Cells count from 1 and items from 0. Unused cells are hidden, and items after the fifth are
  // not shown.
  for (int i = 1; i <= 5; i++) {
    auto& cell = row.bottomPanel.giftPanel.item(i);
    cell->setVisible(size_t(i) <= items.size());
    if (size_t(i) <= items.size()) CTools::loadItemAndTips(*cell, items[size_t(i) - 1].first, items[size_t(i) - 1].second);
  }
  const bool got = entry["isGainAward"].truthy();
  row.bottomPanel.got_frame->setVisible(got);
  row.bottomPanel.get_btn->setVisible(!got);
  row.bottomPanel.get_btn->onClick([this, id = entry["id"], button = row.bottomPanel.get_btn] {
    parent_.pay(*button, "GainCountryEventAward", Value{{"id", id}}, [this, button] {
      if (button) claimed(*button);
    });
  });
}

void CCountryAffair::claimed(const Node& row) {
  Value entry = pages_.entryOf(row);
  entry.set("isGainAward", 1);
  pages_.change(row, entry);
}

void CCountryAffair::onClick(Button& sender) {
  if (!(ui.topPanel.ALL_btn == &sender)) return;
  parent_.pay(sender, "GainCountryEventAwardBatch", {}, [this] {
    // Rows without an award get the flag too, but add() returns before reading it for them.
    for (size_t i = 0; i < list_->count(); i++) claimed(*list_->row(i));
  });
}
}  // namespace qel::ui
