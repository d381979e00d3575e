/*
 * Lists the guilds that stand for an office and collects the votes the player puts on each. The
 * counts stay local until the button sends them in one "DoVote". The answers to both the first
 * request and the vote clear the counts and rebuild the rows. Buttons and keyboard both change a
 * count through put(), which keeps the count, its label and the totals in step.
 */
#include "game/Ui/MainCity/Gov/CVote.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CGovData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CKeyBoardLayerNew.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui::election {
static data::CGovData& government() { return *ModelData->GovData; }

CVote::CVote(int64_t officeId) : officeId_(officeId) {
  const Row office = Tools->takeConfig("config/Data/battle/WarOffSkill", officeId);
  ui.bkgPanel.titlePanel.title->setText(office.text("name"));
  ui.bkgPanel.info1->setText(office.text("des"));
  ui.bkgPanel.info2->setText("得票最高的公会会长将被任命为：" + office.text("name"));
  ui.bkgPanel.myVote->setText("");
  ui.bkgPanel.used->setText("");
  sendProtocol("GetVoteView", {{"officeId", officeId}}, [this] { refresh(); });
}

void CVote::refresh() {
  auto& list = ui.bkgPanel.listPanel;
  list.ListView->clear();
  voteNum_.clear();
  rows_.clear();
  list.none_tip->setVisible(government().votes.empty());
  const int64_t own = KingData->BaseInfoData->guildId;
  // The player's own guild goes first, in a cell of its own, and is skipped in the loop so that it
  // doesn't appear twice.
  if (government().votes_KeyVal.count(own)) addCandidate(list.ListViewcell_my, own);
  for (auto& guild : government().votes)
    if (guild->guildIdl != own) addCandidate(list.ListViewcell, guild->guildIdl);
  showVotes();
}

void CVote::addCandidate(const config::parts::candidate& cell, int64_t guildId) {
  // at() throws for an unknown id, which is why refresh() looks up the own guild with count()
  // before it comes here.
  const auto& guild = *government().votes_KeyVal.at(guildId);
  const auto row = ui.bkgPanel.listPanel.ListView->append(cell);
  row.union_name->setText(guild.guildName);
  row.vote->setText(std::to_string(guild.vote));
  row.btn_minus->onClick([this, guildId] { put(guildId, std::max<int64_t>(voteNum_[guildId] - 1, 0)); });
  row.btn_plus->onClick([this, guildId] {
    if (leftVoteNumCanGive() > 0) put(guildId, voteNum_[guildId] + 1);
  });
  row.addNum->onClick([this, guildId] { type(guildId); });
  rows_[guildId] = row;
  row.addNum.num->setText("+0");
}

// Worked out anew each time and not stored. With 10 votes, 3 on one guild and 4 on another, 3 are
// left, and showVotes() writes "-7" as used.
int64_t CVote::leftVoteNumCanGive() const {
  int64_t left = government().myVote;
  for (auto& [id, votes] : voteNum_) left -= votes;
  return left;
}

void CVote::put(int64_t guildId, int64_t votes) {
  voteNum_[guildId] = votes;
  rows_[guildId].addNum.num->setText("+" + std::to_string(votes));
  showVotes();
}

/// How many he has, and how many of them he has placed.
void CVote::showVotes() {
  const int64_t mine = government().myVote;
  ui.bkgPanel.myVote->setText(std::to_string(mine));
  ui.bkgPanel.used->setText("-" + std::to_string(mine - leftVoteNumCanGive()));
}

void CVote::type(int64_t guildId) {
  putOver(this, CKeyBoardLayerNew::create(voteNum_[guildId], leftVoteNumCanGive(), life().guard([this, guildId](std::optional<int64_t> votes) {
    if (!rows_.count(guildId)) return;  // votes were counted meanwhile
    // The votes already on this guild may be placed again, so they count towards the limit. With
    // 10 votes, 3 here and 4 elsewhere, typing 9 gives min(9, 3 + 3) = 6. No number counts as 0.
    put(guildId, std::min(votes.value_or(0), voteNum_[guildId] + leftVoteNumCanGive()));
  })));
}

void CVote::OnBtnClick(Button& sender) {
  Value votes;
  for (auto& [id, count] : voteNum_)
    if (count) votes.push({{"guildId", id}, {"vote", count}});
  if (votes.size()) pay(sender, "DoVote", {{"officeId", officeId_}, {"vote", votes}}, [this] { refresh(); });
  else CSystemTips::create(government().myVote ? "请先将选票投给公会" : "您没有选票");
}
}  // namespace qel::ui::election
