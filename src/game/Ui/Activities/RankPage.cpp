/*
 * Draws a ranking whose rows come in through PagedList, while a derived page supplies read to turn
 * raw rows into entries. Each row can be selected, and its chest opens the awards of its rank.
 */
#include "game/Ui/Activities/RankPage.h"

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/GiftList.h"
#include "game/Ui/Comm/Ranked.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
RankPage::RankPage(ActivityWindow& window, const char* value, PagedList::How how)
    : window_(window),
      pages_(*this, ui.ListView,
             [&] {
               // No row may arrive during construction: read is pure virtual here, and value_ is
               // initialised after pages_.
               how.add = [this](size_t at, const Value& row) { add(at, read(row)); };
               how.onEnd = tellEndOfRanking;
               return std::move(how);
             }()),
      value_(value) {}

void RankPage::add(size_t at, const Entry& entry) {
  const auto row = ui.ListView->insert(at, ui.ListViewcell);
  showRank(row.rankbkg.pic, row.rankbkg.info, entry.rankId);
  row.picbkg.pic->setPicture(resHelper->getHeadRectPic(entry.icon));
  row.namebkg.country->setPicture(resHelper->getFiefCountryIcon(entry.countryId));
  row.namebkg.name->setText(entry.userName);
  row.vipbkg.info->setText("V" + std::to_string(entry.vipLv));
  row.union_->setText(entry.guildName.empty() ? "未加入公会" : "<" + entry.guildName + ">");
  row.title->setText(value_);
  row.floor->setText(std::to_string(entry.value));
  row->onClick([this, row] { pages_.select(*row); });
  // The rank is copied into the handler, but awards_ is looked up at the tap, so awards that
  // arrive after the row still count.
  row.box->onClick([this, row, rank = entry.rankId] {
    pages_.select(*row);
    putOver(this, ::make<GiftList>(awardsOfRank(awards_, rank)))->offer("关闭");
  });
}

void RankPage::showEnd(int64_t endDttm) {
  const auto ended = [this] { ui.btnPanel.CD->setText("活动已经结束！"); };
  countDown(*ui.btnPanel.CD, endDttm, ended, [](double seconds) { return "剩余 " + timeLeft::words(seconds); });
  // Sets the closing text directly if the end has already been reached when the page is shown.
  if (endDttm <= Tools->getTime()) ended();
}

void RankPage::OnBtnClick(Button& sender) {
  if (ui.btnPanel.help_btn == &sender && !awards_.empty()) putOver(this, ::make<comm_gift_preview_Layer>(awards_));
}
}  // namespace qel::ui
