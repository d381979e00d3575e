/*
 * Shows a ranking by collected gold through a PagedList, which asks for pages with the chosen
 * country, hands each entry to add and each reply to told. A search by name feeds the page it
 * found into the same list, where add selects the row whose rank equals targetRankId_. A
 * countryId_ of 0 stands for all countries. The player's own rank at the bottom is kept apart from
 * the ranks of others who are searched for.
 */
#include "game/Ui/GoldMine/GoldRank.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CCountrySelectLayer.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Ranked.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
GoldRank::GoldRank(Layer& window, const Panel& panel)
    : window_(window), ui(panel),
      pages_(window, panel.ListPanel.myListView,
             {.request = "GetGoldRank", .add = [this](size_t at, const Value& entry) {
                add(at, entry);
              }, .rows = "rankList", .key = "rankId", .body = [this](int page) {
                // Reads countryId_ when it is called, so a new filter needs no new PagedList.
                return Value{{"pageSize", PagedList::kPageSize}, {"countryId", countryId_}, {"pageNo", page}};
              }, .onReply = [this](const Value& reply) {
                told(reply);
              }, .onEnd = tellEndOfRanking, .upArrow = panel.ListPanel.up_arrow, .downArrow = panel.ListPanel.down_arrow}) {
  ui.bottomPanel.now_rank.info->setText("---");
}

void GoldRank::enter() {
  ui->setVisible(true);
  restart(0);
}

void GoldRank::exit() {
  ui->setVisible(false);
  pages_.clear();
}

// The country has to be set before open(), because the request body reads it. An earlier search's
// target is dropped, or its rank would be selected in the new list as well.
void GoldRank::restart(int64_t countryId) {
  countryId_ = countryId;
  targetRankId_ = 0;
  ui.topPanel.select_btn.title->setText(countryId ? resHelper->getCountryNameById(countryId) : "国家");
  pages_.clear();
  pages_.open();
}

/// The player's own rank counts among all, and in his country.
void GoldRank::told(const Value& reply) {
  const int64_t most = reply["maxNum"].num(), rank = reply["myRankId"].num();
  // If a page held 20 entries and page 3 were the last one read, a maxNum of 61 would leave more
  // to fetch and 60 would not.
  pages_.more = pages_.lastPage() * PagedList::kPageSize < most;
  ui.ListPanel.none_tip->setVisible(pages_.count() == 0 && !reply.has("rankList"));
  // In another country's list myRankId says nothing about the player, so "---" is shown and
  // ranked_ stays true. The button for his own rank then still searches, and Check goes back to
  // all countries for it.
  const bool counts = reply.has("rankList") && (!countryId_ || countryId_ == KingData->BaseInfoData->countryId);
  ranked_ = !counts || rank > 0;
  ui.bottomPanel.now_rank.info->setText(!counts ? "---" : rank > 0 ? std::to_string(rank) : "未上榜");
}

void GoldRank::add(size_t at, const Value& entry) {
  const auto row = ui.ListPanel.myListView->insert(at, ui.ListPanel.ListViewcell);
  const int64_t rank = entry["rankId"].num();
  const std::string guild = entry["guildName"].text();
  showRank(row.rankbkg.pic, row.rankbkg.info, rank);
  showRanked(row, entry, entry["power"].num());
  row.title->setText(guild.empty() ? "未加入公会" : "<" + guild + ">");
  row.value->setText(std::to_string(entry["goldNum"].num()));
  row->onClick([this, row] { pages_.select(*row); });
  if (targetRankId_ == rank) pages_.select(*row);
}

/// Searches among all, or in the player's own country if that is shown.
void GoldRank::Check(const std::string& name, Button& button) {
  if (countryId_ != KingData->BaseInfoData->countryId) countryId_ = 0;
  ui.topPanel.select_btn.title->setText(countryId_ ? resHelper->getCountryNameById(countryId_) : "国家");
  window_.pay(button, "SearchGoldRank", {{"countryId", countryId_}, {"name", name}}, [this, name](const CSockMessage& reply) {
    Value found = reply.body["res"];
    // Has to be set before the page is shown, since add compares each new row with it.
    targetRankId_ = found["myRankId"].num();
    if (!found.has("rankList")) {  // a pull at the empty list brings all
      pages_.clear();
      told(found);
      // Comes after told, which would otherwise overwrite it with what it works out from maxNum.
      return void(pages_.more = true);
    }
    // Read before the page is shown, because told writes both of them.
    const std::pair own(ui.bottomPanel.now_rank.info->text(), ranked_);
    pages_.show(int(found["curPageNo"].num()), found);
    if (name != KingData->BaseInfoData->userName.text()) {  // the reply tells the other one's rank
      ui.bottomPanel.now_rank.info->setText(own.first);
      ranked_ = own.second;
    }
    ui.bottomPanel.searchPanel.TextField_1->setText("");
    pages_.showSelected();
  });
}

void GoldRank::onClick(Button& sender) {
  const auto& bar = ui.bottomPanel;
  if (ui.topPanel.select_btn == &sender) {
    putOver(&window_, ::make<CCountrySelectLayer>([this](int64_t countryId) { restart(countryId); }));
  } else if (ui.topPanel.help_btn == &sender) {
    putOver(&window_, ::make<CHelp>("rule_gold"));
  } else if (bar.MYself_btn == &sender) {
    // ranked_ starts as true, so before the first reply the search is sent and no tip appears.
    if (ranked_) Check(KingData->BaseInfoData->userName, sender);
    else CSystemTips::create("您还没有上榜，请再接再励！");
  } else if (bar.searchPanel.search_btn == &sender) {
    const std::string name = bar.searchPanel.TextField_1->text();
    if (name.empty()) CSystemTips::create("搜索内容不能为空！");
    else Check(name, sender);
  }
}
}  // namespace qel::ui
