/*
 * Ranks countries, guilds and players by season, one tab at a time. Choosing a tab, a type of
 * troop or a season stores the choice and sends a request built from all the choices so far; the
 * reply goes to the list it names and also refreshes the seasons on offer. A list keeps the whole
 * reply but builds its rows in steps while the player scrolls. Since replies may come late, each
 * request is numbered and an outdated reply is dropped.
 */
#include "game/Ui/War/CGVGWarSeasonRank.h"

#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/Ranked.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("SeasonRank", plain<CGVGWarSeasonRank>); });

namespace seasonrank {
constexpr size_t kPage = 10;

// The scroll handler holds this, so a panel has to stay where it was made.
CGVGWarPanel::CGVGWarPanel(const config::parts::seasonRanking& panel, const Fill& fill) : ui(panel), fill_(fill) {
  ui.ListView->setScrollHandler([this](ScrollEvent event) {
    if (event == ScrollEvent::Bottom) nextPage();
    showArrows();
  });
}

void CGVGWarPanel::refreshListPanel(const Value& ranks) {
  ranks_ = ranks;
  ui.none_tip->setVisible(!ranks.size());
  // The rows have to go before nextPage, which counts them to know where to go on.
  ui.ListView->clear();
  nextPage();
  showArrows();
}

void CGVGWarPanel::forget() {
  refreshListPanel({});
  // An empty list has just turned the tip on, but here nothing is known yet, so it goes off again.
  ui.none_tip->setVisible(false);
}

void CGVGWarPanel::nextPage() {
  // The rows already there say where to go on: 25 entries appear as 10, 20, then 25, and a further
  // scroll to the bottom adds none.
  const size_t from = ui.ListView->count();
  for (size_t i = from; i < std::min(from + kPage, ranks_.size()); i++) {
    const auto row = ui.ListView->append(ui.ListViewcell);
    const Value& entry = ranks_.at(i);
    showRank(row.rankbkg.pic, row.rankbkg.info, int64_t(i) + 1);
    row.country->setPicture(resHelper->getCountryIconById(entry["countryId"].num()));
    fill_(row, entry);
  }
}

void CGVGWarPanel::showArrows() {
  // At offset 0 there is nothing above, at the full reach nothing below; a list with a reach of 0
  // shows neither arrow.
  const float reach = ui.ListView->reach().y, offset = ui.ListView->offset().y;
  ui.up_arrow->setVisible(offset > 0);
  ui.down_arrow->setVisible(offset < reach);
}
}  // namespace seasonrank

namespace {
using seasonrank::CGVGWarPanel;

struct Measure {
  const char *title, *field;
};
// In the order of the troop types: type 1 reads the first entry, type 3 the last.
constexpr Measure kMeasures[] = {{"杀人数", "win"}, {"攻城数", "hp"}, {"运粮数", "food"}};

std::string record(const Value& entry) { return std::to_string(entry["win"].num()) + "胜" + std::to_string(entry["fail"].num()) + "败"; }

void fillCountry(const CGVGWarPanel::Row& row, const Value& country) {
  row.union_name->setText(country["jiangJunName"].text());
  row.point->setText(record(country));
  row.getCity->setText(std::to_string(country["occupyNum"].num()));
}

void fillGuild(const CGVGWarPanel::Row& row, const Value& guild) {
  row.union_name->setText(guild["guildName"].text());
  row.point->setText(guild["guildLeader"].text());
  row.getCity->setText(record(guild));
}

/// With what counts for that type of troop.
void fillPlayer(const CGVGWarPanel::Row& row, const Value& user, int64_t type) {
  row.union_name->setText(user["userName"].text());
  // The clamp keeps the index within the three measures whatever the type: 0 is treated as 1, 7 as
  // 3.
  row.point->setText(std::to_string(user[kMeasures[std::clamp<int64_t>(type, 1, 3) - 1].field].num()));
  row.getCity->setText(std::to_string(user["activeSorce"].num()));
}

// Season 0 is winter. A number outside 0 to 3 leaves the year alone, without a season.
std::string seasonName(int64_t year, int64_t season) {
  constexpr const char* kNames[] = {"冬", "春", "夏", "秋"};
  return std::to_string(year) + "年" + (season >= 0 && season < 4 ? kNames[season] : "");
}

// The headings are named differently from the cells below them: union_leader stands over a row's
// point, and point over its getCity.
void setHeadings(const config::parts::seasonRanking& panel, const char* name, const char* second, const char* third) {
  panel.listTitlePanel.union_name.Text_10->setText(name);
  panel.listTitlePanel.union_leader.Text_10->setText(second);
  panel.listTitlePanel.point.Text_10->setText(third);
}
}  // namespace

CGVGWarSeasonRank::CGVGWarSeasonRank()
    : countries_(ui.bkgPanel.infoPanel.countryPanel, fillCountry), guilds_(ui.bkgPanel.infoPanel.unionPanel, fillGuild),
      players_(ui.bkgPanel.infoPanel.playerPanel.ranking, [this](auto& row, auto& user) { fillPlayer(row, user, type_.num()); }) {
  setHeadings(countries_.ui, "将军", "战绩", "攻占城池");
  setHeadings(guilds_.ui, "公会", "会长", "战绩");
  changgeTag(Countries);
}

std::array<Ref<Button>, 3> CGVGWarSeasonRank::tabs() const {
  const auto& left = ui.bkgPanel.leftbkgPanel;
  // The order must match Tab, whose values are one higher than the index here.
  return {left.country_btn, left.union_btn, left.player_btn};
}

std::array<Ref<Button>, 3> CGVGWarSeasonRank::troops() const {
  const auto& tags = ui.bkgPanel.infoPanel.playerPanel.tagPanel;
  return {tags.xianzhen_btn, tags.qixie_btn, tags.zizhong_btn};
}

void CGVGWarSeasonRank::changgeTag(Tab tab) {
  constexpr const char* kTitles[] = {"国家排名", "公会排名", "个人排名"};
  tab_ = tab;
  chooseTab(tabs(), size_t(tab) - 1);
  ui.bkgPanel.titlePanel.title->setText(kTitles[tab - 1]);
  countries_.ui->setVisible(tab == Countries);
  guilds_.ui->setVisible(tab == Guilds);
  ui.bkgPanel.infoPanel.playerPanel->setVisible(tab == Players);
  // The troop choice sends the request itself, so a change of tab asks once either way. Opening
  // the players' tab starts at type 1 again.
  if (tab == Players) ChooseTroopType(1);
  else reqRankListPanel();
}

void CGVGWarSeasonRank::ChooseTroopType(int64_t type) {
  // Rows of another type show another measure, so they go at once. With the same type the old rows
  // stay until the reply.
  if (!(type_ == Value(type))) players_.forget();
  type_ = type;
  chooseTab(troops(), size_t(type) - 1);
  setHeadings(players_.ui, "玩家名", kMeasures[type - 1].title, "活跃度");
  reqRankListPanel();
}

void CGVGWarSeasonRank::reqRankListPanel() {
  Value ask{{"rankType", int64_t(tab_)}};
  if (!type_.isNothing()) ask.set("type", type_);
  if (!season_.isNothing()) ask.set("season", season_);
  // The number is raised as the request goes out. If requests 4 and 5 are both under way, the
  // reply to 4 finds asked_ at 5 and is ignored.
  sendProtocol("GetSeasonRank", ask, [this, asked = ++asked_](const CSockMessage& reply) {
    if (asked == asked_) showReply(reply.body);
  });
}

void CGVGWarSeasonRank::showReply(const Value& reply) {
  showSeasons(reply["currYear"].num(), reply["currSeason"].num());
  // The reply's own rankType picks the list; an unknown one changes nothing but the seasons.
  switch (reply["rankType"].num()) {
    case Countries: return countries_.refreshListPanel(reply["countryRanks"]);
    case Guilds: return guilds_.refreshListPanel(reply["guildRanks"]);
    case Players: return players_.refreshListPanel(reply["userRanks"]);
  }
}

/// Offers the last four seasons, the oldest first. Winter, the last of its year, goes as 0.
void CGVGWarSeasonRank::showSeasons(int64_t year, int64_t season) {
  auto& panel = ui.bkgPanel.leftbkgPanel.yearPanel;
  panel->setVisible(true);
  if (season_.isNothing()) panel.now_btn.info->setText(seasonName(year, season));
  // Counts seasons in one row, with winter as the fourth of its year. Year 3, season 2 gives 14,
  // so 11 to 14 are offered: autumn and winter of year 2, spring and summer of year 3. Four in a
  // row hold each season once, so a request needs no year.
  const int64_t last = year * 4 + (season ? season : 4);
  for (int64_t i = 0; i < 4; i++) {
    const int64_t shown = last - 3 + i;
    seasons_[size_t(i)] = shown % 4;
    panel.listPanel.btn_(int(i) + 1).info->setText(seasonName((shown - 1) / 4, shown % 4));
  }
}

void CGVGWarSeasonRank::showSeasonListPanel(bool open) {
  choosing_ = open;
  auto& list = ui.bkgPanel.leftbkgPanel.yearPanel.listPanel;
  // A hide still waiting from the last closing would otherwise take away a list that has just been
  // opened again.
  list->stopActions();
  if (open) list->setVisible(true);
  for (int i = 1; i <= 4; i++) {
    const auto& entry = list.btn_(i);
    entry->stopActions();
    if (open) entry->setScale(1, 0);
    // Opening unfolds the entries one after another, from 0.05 to 0.2 seconds on; closing folds
    // all of them together, and the list hides when they are done.
    entry->run(act::sequence({act::delay(open ? 0.05f * float(i) : 0), act::scaleTo(0.1f, 1, open ? 1 : 0)}));
  }
  if (!open) list->run(act::sequence({act::delay(0.1f), act::hide()}));
}

void CGVGWarSeasonRank::CGVGWarChooseSeasonType(size_t entry) {
  auto& panel = ui.bkgPanel.leftbkgPanel.yearPanel;
  season_ = seasons_[entry];
  panel.now_btn.info->setText(panel.listPanel.btn_(int(entry) + 1).info->text());
  showSeasonListPanel(false);
  // The hidden tabs hold ranks of the former season too, so all three are emptied, not just the
  // one in view.
  for (auto* panel : {&countries_, &guilds_, &players_}) panel->forget();
  reqRankListPanel();
}

void CGVGWarSeasonRank::OnBtnClick(Button& sender) {
  auto& years = ui.bkgPanel.leftbkgPanel.yearPanel;
  if (years.now_btn == &sender) return showSeasonListPanel(!choosing_);
  // Entries count only while the list is open; during the folding a click on them does nothing.
  for (size_t i = 0; i < 4; i++)
    if (choosing_ && years.listPanel.btn_(int(i) + 1) == &sender) return CGVGWarChooseSeasonType(i);
  const auto all = tabs(), types = troops();
  for (size_t i = 0; i < 3; i++) {
    if (all[i] == &sender) return changgeTag(Tab(i + 1));
    if (types[i] == &sender) return ChooseTroopType(int64_t(i) + 1);
  }
}
}  // namespace qel::ui
