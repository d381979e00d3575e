/*
 * Drives five rankings with one class: a row of the table in `kindOf` supplies the requests, the
 * title and the function that reads the ranked value. The paged list calls back for the request
 * body, for each row, and for each reply, where `told` updates the player's own rank and whether
 * more pages follow. A null `value` marks the ranking of guilds, which has its own row layout, key
 * and place of the rank. `restart` reloads for a country, while `Check` jumps to the page of a
 * searched entry.
 */
#include "game/Ui/Social/CBaseList.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CCountrySelectLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Ranked.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/Social/guildInfo.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
void CRanking::notRanked() { CSystemTips::create("您还没有上榜，请再接再励！"); }

struct CBaseList::Kind {
  std::string_view name;
  const char *request, *search;
  const char* title;  // of what it ranks by
  // Null for the ranking of guilds; the class tests this to choose between player rows and guild
  // rows.
  std::string (*value)(const Value& row);
  bool countries = true;  // can be filtered
  Value type = {};        // goes with each request
};

namespace {
// The field name is a template argument, so each use is a plain function that fits `value`. A
// string literal can't be such an argument, which is why the names below are arrays.
template <const char* field> std::string number(const Value& row) { return std::to_string(row[field].num()); }
constexpr char kFloors[] = "towerNum", kWall[] = "rangValue";

std::string fief(const Value& row) {
  return Tools->takeConfig("config/Data/battle/WarCity", row["fiefCityId"].num()).text("cityName") +
         dataCenter->takeFiefConfig(row["fiefId"].num()).text("name");
}
std::string level(const Value& row) { return std::to_string(row["userInfo"]["userLv"].num()); }
}  // namespace

const CBaseList::Kind& CBaseList::kindOf(std::string_view name) {
  static const Kind kinds[] = {
      {"CTowerRankList", "GetTowerRank", "GetTowerRankByName", "层数", number<kFloors>, true, 1},
      {"CGuildRankingListLayer", "GetGuildRank", "GetGuildRankByName", "", nullptr},
      {"CBuildingCityRankLayer", "GetRangValueRank", "GetRangeValueRankByName", "繁荣度", number<kWall>},
      {"CRankFiedLayer", "GetFiefRank", "GetFiefRankByName", "封地", fief},
      {"CRankPVELayer", "GetAenaRank", "GetAenaRankByName", "等级", level, false},
  };
  // The search stops one before the end, so a name that is not in the table yields the last row
  // instead of an end iterator. A new row put last becomes that fallback.
  return *std::find_if(std::begin(kinds), std::end(kinds) - 1, [&](auto& kind) { return kind.name == name; });
}

// `kind_` is declared before `pages_`, so it is already set when the settings of the list read it.
// Keep that order of the members.
CBaseList::CBaseList(Layer& window, const Panel& panel, std::string_view name)
    : window_(window), ui(panel), kind_(kindOf(name)),
      pages_(window, panel.ListPanel.ListView,
             {.request = kind_.request, .add = [this](size_t at, const Value& row) {
                kind_.value ? add(at, row) : addGuild(at, row);
              }, .rows = "infoList", .key = kind_.value ? "userInfo.userId" : "guildId", .body = [this](int page) {
                Value body{{"pageNo", page}, {"type", kind_.type}};
                if (kind_.countries) body.set("countryId", countryId_);
                return body;
              }, .onReply = [this](const Value& reply) {
                told(reply);
              }, .onEnd = tellEndOfRanking, .upArrow = panel.ListPanel.up_arrow, .downArrow = panel.ListPanel.down_arrow}) {
  ui.bottomPanel.select_btn->setVisible(kind_.countries);
  ui.bottomPanel.searchPanel->setVisible(true);
  ui.bottomPanel.now_rank->setVisible(true);
  ui.bottomPanel.MYself_btn->setVisible(true);
  ui.bottomPanel.ALL_btn->setVisible(false);
  restart(0);
}

// An id of 0 stands for all countries. Both ids are set before `open`, because the request body
// reads the country and the new rows are compared with the target.
void CBaseList::restart(int64_t countryId) {
  countryId_ = countryId;
  targetRankId_ = 0;
  ui.bottomPanel.select_btn.title->setText(countryId ? resHelper->getCountryNameById(countryId) : "国家");
  pages_.clear();
  pages_.open();
}

/// Shows the player's own rank, where the reply counts it.
void CBaseList::told(const Value& reply) {
  pages_.more = pages_.lastPage() < reply["sumPage"].num();
  // The reply is asked too, so one that brings rows hides the tip even while the list still counts
  // none.
  ui.ListPanel.none_tip->setVisible(pages_.count() == 0 && reply["infoList"].size() == 0);
  // `myRank` is used only for all countries or the player's own. For another country the label
  // shows dashes, and the button for oneself stays usable, since that search covers all countries.
  const bool counts = reply.has("infoList") && (countryId_ == 0 || countryId_ == KingData->BaseInfoData->countryId);
  const int64_t rank = reply["myRank"].num();
  canCheckSelf_ = !counts || rank > 0;
  ui.bottomPanel.now_rank.info->setText(!counts ? "---" : rank > 0 ? std::to_string(rank) : "未上榜");
  const bool outsider = !kind_.value && counts && rank <= 0 && !KingData->BaseInfoData->guildId;  // has no guild to be ranked
  ui.bottomPanel.now_rank->setVisible(!outsider);
  if (outsider) ui.bottomPanel.MYself_btn->setVisible(false);
}

int64_t CBaseList::rankOf(const Value& row) const { return kind_.value ? row["userInfo"]["rankId"].num() : row["rankId"].num(); }

void CBaseList::add(size_t at, const Value& entry) {
  const Value& user = entry["userInfo"];
  const auto row = ui.ListPanel.ListView->insert(at, ui.ListPanel.ListViewcell);
  showRank(row.rankbkg.pic, row.rankbkg.info, rankOf(entry), countryId_ == 0);
  showRanked(row, user, user["combatPower"].num());
  row.title->setText(kind_.title);
  row.value->setText(kind_.value(entry));
  row->onClick([this, row, npc = entry.has("npcFlag"), userId = user["userId"]] {
    pages_.select(*row);
    if (npc) CSystemTips::create("非系统角色！");
    else CUserPanel::asyncCreateByUserId(userId);
  });
  // A target of 0 means that nothing was searched, so without this test a row of rank 0 would be
  // selected.
  if (targetRankId_ && targetRankId_ == rankOf(entry)) pages_.select(*row);
}

void CBaseList::addGuild(size_t at, const Value& guild) {
  const auto row = ui.ListPanel.ListView->insert(at, ui.ListPanel.guildCell);
  showRank(row.rankbkg.pic, row.rankbkg.info, rankOf(guild), countryId_ == 0);
  row.union_name.name->setText(guild["guildName"].text());
  row.union_name.country->setPicture(resHelper->getFiefCountryIcon(guild["countryId"].num()));
  row.union_name.union_lv->setText(std::to_string(guild["guildLv"].num()) + "级");
  row.union_leader->setText("会长 " + guild["leaderName"].text());
  row.union_members->setText(std::to_string(guild["curNum"].num()) + "/" + std::to_string(guild["maxNum"].num()));
  row.construction->setText(std::to_string(guild["construction"].num()));
  row->onClick([this, row, guild] {
    pages_.select(*row);
    putOver(&window_, ::make<guildInfo>(guild));
  });
  if (targetRankId_ && targetRankId_ == rankOf(guild)) pages_.select(*row);
}

/// Searches a name, or the player himself, and shows the page on which it stands. It looks through all countries.
void CBaseList::Check(const std::string& name, Button& button) {
  Value body{{"type", kind_.type}};
  if (!name.empty()) body.set("name", name);
  window_.pay(button, kind_.search, body, life_.guard([this, self = name.empty()](const CSockMessage& reply) {
    countryId_ = 0;
    ui.bottomPanel.select_btn.title->setText("国家");
    // Must be set before `show`, because rows are compared with it while they are built.
    targetRankId_ = reply.body["targetRankId"].num();
    if (self && reply.body["myRank"].num() <= 0) notRanked();
    if (!reply.body.has("infoList")) {  // nobody found; a pull at the empty list brings all
      pages_.clear();
      told(reply.body);
      // Comes after `told`, which works out `more` from `sumPage` and would overwrite it.
      pages_.more = true;
      return;
    }
    // The list starts at the page found, so a hit on page 7 needs no loading of pages 1 to 6.
    pages_.show(int(reply.body["pageNo"].num()), reply.body);
    ui.bottomPanel.searchPanel.TextField_1->setText("");
    pages_.showSelected();
  }));
}

void CBaseList::onClick(Button& sender) {
  auto& bar = ui.bottomPanel;
  if (bar.select_btn == &sender) {
    putOver(&window_, ::make<CCountrySelectLayer>(life_.guard([this](int64_t countryId) { restart(countryId); })));
  } else if (bar.MYself_btn == &sender) {
    canCheckSelf_ ? Check("", sender) : notRanked();
  } else if (bar.searchPanel.search_btn == &sender) {
    const std::string name = bar.searchPanel.TextField_1->text();
    if (name.empty()) CSystemTips::create("请输入搜索内容！");
    else Check(name, sender);
  }
}
}  // namespace qel::ui
