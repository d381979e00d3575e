/*
 * Shows the player's friends, recommended users, applications, blocked users or a search result in
 * one shared list, and sends what he does with them. The record in FriendData is the source of
 * what is drawn: replies and changed() alter it, then refreshUI() rebuilds the rows from it. view_
 * says which list is open and countFriend_ how many of its rows exist. Rows come in pages, the
 * next one when the list is scrolled to its bottom.
 */
#include "game/Ui/Social/CFriend.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("Friend", plain<CFriend>); });

namespace {
constexpr size_t kPage = 10;
constexpr int64_t kFullBottle = 30, kExhausted = 10;
constexpr char kApplied[] = "NewFriendApp";  // the notification of a new application

data::CFriendData& friends() { return *ModelData->FriendData; }
// Used on the record's own lists and, in OnBtnClick(), on a copy. An id that isn't in the list
// changes nothing.
void drop(std::vector<std::shared_ptr<data::CUserInfo>>& list, int64_t userId) {
  std::erase_if(list, [&](auto& user) { return user->userId == userId; });
}
}  // namespace

// The constructor draws what the record already holds; the open view's list is asked for by
// enter(), through choose().
CFriend::CFriend() {
  listen("NotifyEventMessage", [this](const Value& type) {
    if (type.text() == kApplied) refreshTagPanel();
  });
  listen("RefreshFriendUI", [this] { refreshUI(); });
  eachDay([this] {
    if (view_ == VIEW_FRIEND) ask();
  });
  auto& list = ui.bkgPanel.ListPanel.ListView;
  list->setScrollHandler([this](ScrollEvent event) {
    if (event != ScrollEvent::Bottom) return;
    // Rows still missing are added from the record without a request. Only when all friends are
    // shown does the player get the message.
    if (countFriend_ < users().size()) addRows();
    else if (view_ == VIEW_FRIEND) CSystemTips::create("没有更多的好友了~");
  });
  sendProtocol("GetApplyList", {}, [this] { refreshTagPanel(); });  // for its red point
  refreshUI();
}

// A search result is not kept on entering again: the view falls back to the recommended users.
void CFriend::enter() { choose(view_ == VIEW_ADD_SEARCH ? VIEW_ADD : view_); }

// Returns a copy of the list, but its entries are shared with the record. Dropping from the copy
// leaves the record alone, while changing an entry changes it for both.
CFriend::Users CFriend::users() const {
  switch (view_) {
    case VIEW_FRIEND: return friends().friendList;
    case VIEW_ADD: return friends().recommendUserList;
    case VIEW_APPLY: return friends().applerList;
    case VIEW_SHIELD: return friends().blackList;
    case VIEW_ADD_SEARCH: break;
  }
  // A userId of 0 means that no user has been found, which gives an empty list.
  return friends().userInfo->userId ? Users{friends().userInfo.ptr()} : Users{};
}

void CFriend::choose(View view) {
  // Without this, refreshUI() would carry the scroll place and row count of the old list over to
  // the new one.
  if (view != view_) {  // another list begins at its top
    ui.bkgPanel.ListPanel.ListView->clear();
    countFriend_ = 0;
  }
  view_ = view;
  auto& tags = ui.bkgPanel.tagPanel;
  const Ref<Button> tabs[] = {tags.friendsList_btn, tags.addFriend_btn, tags.applyFriend_btn, tags.hideFriend_btn};
  chooseTab(tabs, size_t(view == VIEW_ADD_SEARCH ? VIEW_ADD : view));
  // Clears only the notification. The red point stays as long as the record has unanswered
  // applications.
  if (view == VIEW_APPLY) Logic->clearNotifyEventFlag(kApplied);
  refreshUI();
  ask();
}

/// Asks for the present view's list.
void CFriend::ask() {
  // Indexed by view_, so the order must follow the values of View. The last entry serves the
  // search view, whose result has no list request of its own.
  const char* const requests[] = {"GetFriendList", "GetRecommendUsers", "GetApplyList", "GetBlackList", "GetFriendList"};
  // The view is remembered with the request, so a reply that comes after a change of tab doesn't
  // redraw the new one.
  sendProtocol(requests[view_], {}, [this, view = view_] {
    if (view == view_) refreshUI();
  });
}

/// Draws the open view from the record.
void CFriend::refreshUI() {
  auto& panel = ui.bkgPanel;
  panel.friendsList_Panel->setVisible(view_ == VIEW_FRIEND);
  panel.addFriend_Panel->setVisible(view_ == VIEW_ADD || view_ == VIEW_ADD_SEARCH);
  panel.applyFriend_Panel->setVisible(view_ == VIEW_APPLY);
  panel.hideFriend_Panel->setVisible(view_ == VIEW_SHIELD);
  const std::string count = std::to_string(friends().friendNum) + "/" + std::to_string(friends().maxFriendNum);
  panel.friendsList_Panel.friends_num.num->setText(count);
  panel.applyFriend_Panel.friends_num.num->setText(count);

  auto& list = *panel.ListPanel.ListView;
  // Read before the rows are cleared, so that a redraw after a gift or an answer leaves the player
  // where he was.
  const float place = list.percent().y;
  // As many rows return as were there, but at least a page. With 20 shown and 12 users left,
  // addRows() adds 10, then 2. The loop must be bounded by the list's size too, as addRows() adds
  // nothing once it has reached the end.
  const size_t shown = std::max(countFriend_, kPage);
  list.clear();
  countFriend_ = 0;
  while (countFriend_ < std::min(shown, users().size())) addRows();
  list.jumpTo(place);
  panel.ListPanel.none_tip->setVisible(users().empty());
  refreshTagPanel();
}

// Continues at countFriend_, which must equal the number of rows in the list. With 10 rows and 14
// users it adds the entries 10 to 13.
void CFriend::addRows() {
  const auto all = users();
  const size_t end = std::min(countFriend_ + kPage, all.size());
  for (; countFriend_ < end; countFriend_++) filluser(ui.bkgPanel.ListPanel.ListView->append(ui.bkgPanel.ListPanel.ListViewcell), all[countFriend_]);
}

void CFriend::filluser(const Cell& row, const User& user) {
  // The player can be in his own friend list; his row shows the stamina bottle in place of the
  // gift button and doesn't open a user panel.
  const bool mine = dataCenter->isMe(user->userId);
  const int64_t userId = user->userId;
  row.namebkg.name->setText(user->userName.text());
  row.namebkg.country->setPicture(resHelper->getCountryIconById(user->countryId));
  row.namebkg.lv->setText("Lv." + std::to_string(user->userLevel));
  row.vip.AtlasLabel_1->setText("V" + std::to_string(user->vipLevel));
  row.union_->setText(user->guildName.text().empty() ? "暂无公会" : user->guildName.text());
  row.powerbkg.info->setText(std::to_string(user->powerNum));
  row.PVEtowerbkg.info->setText(std::to_string(user->towerNum));
  row.is_oline->setText(getLastLoginExpression(user->lastLoginTime));
  row.picbkg.pic->setPicture(resHelper->getHeadPic(user->icon.text()));
  row->onClick([this, userId, mine] {
    if (!mine) CellButtonClick(userId);
  });

  const bool gifts = view_ == VIEW_FRIEND;
  row.actions.giftPanel->setVisible(gifts);
  row.actions.btnPanel->setVisible(view_ == VIEW_APPLY);
  row.actions.add_btn->setVisible(!gifts && view_ != VIEW_APPLY);
  if (gifts) {
    auto& gift = row.actions.giftPanel;
    // isGift has two meanings. In the player's own entry it is the bottle's fill, or negative once
    // collected; in a friend's entry, 1 says that the gift has been sent.
    const bool done = mine ? user->isGift < 0 : user->isGift == 1;
    gift.giftBarbkg->setVisible(mine && !done);
    // The bar moves in thirds, a step for every 10: a fill of 27 gives 2 steps, about 67 percent,
    // and 30 or more gives 100.
    gift.giftBarbkg.giftBar->setPercent(float(std::clamp<int64_t>(user->isGift / 10, 0, 3)) * 100 / 3);
    gift.gift_btn->setVisible(!mine && !done);
    gift.done_mark->setVisible(done);
    gift.gift_btn->onClick([this, userId, button = gift.gift_btn] { change("GiftToFriend", userId, button.get()); });
    gift.giftBarbkg->onClick([this, button = gift.giftBarbkg] { GetHPCallBack(*button); });
    return;
  }
  // The same button lifts a block in the blocked list and sends an application from the
  // recommended users or a search result.
  const bool release = view_ == VIEW_SHIELD;
  if (release) row.actions.add_btn.title->setText("解除");
  row.actions.add_btn->onClick([=, this, button = row.actions.add_btn] { change(release ? "ReleaseFromBlack" : "ApplyFriend", userId, button.get()); });
  row.actions.btnPanel.OK_btn->onClick([this, userId, button = row.actions.btnPanel.OK_btn] { change("AcceptApply", userId, button.get()); });
  row.actions.btnPanel.refuse_btn->onClick([this, userId, button = row.actions.btnPanel.refuse_btn] { change("RefuseApply", userId, button.get()); });
}

// Hours and days are rounded down, but less than an hour counts as one: 20 minutes gives "1小时前",
// 50 hours "2天前". Up to 31 days are counted, and a time that isn't in the past reads as online.
std::string CFriend::getLastLoginExpression(int64_t lastLoginTime) const {
  const int64_t hours = (Tools->getTime() - lastLoginTime) / 3600000, days = hours / 24;
  if (Tools->getTime() <= lastLoginTime) return "在线";
  if (days > 31) return "1月前";
  return days > 0 ? std::to_string(days) + "天前" : std::to_string(std::max<int64_t>(hours, 1)) + "小时前";
}

// The record is changed in the reply's handler, not on the press. Without a button to pay with,
// the request goes through sendProtocol().
void CFriend::change(const char* request, int64_t userId, Button* button) {
  const Value body{{"targetUserId", userId}};
  const auto then = [this, name = std::string(request), userId] { changed(name, userId); };
  button ? pay(*button, request, body, then) : sendProtocol(request, body, MessageHandler(then));
}

// Brings the record in line with an answered request, so most lists needn't be fetched again. Any
// name without a branch of its own is taken for an answer to an application, so a new request
// needs its own branch.
void CFriend::changed(const std::string& request, int64_t userId) {
  if (request == "GiftToFriend") {
    CSystemTips::create("赠送体力成功");
    for (auto& user : friends().friendList)
      if (user->userId == userId) user->isGift = 1;
  } else if (request == "ApplyFriend") {
    CSystemTips::create("好友申请已发送");
    // Empties the search result, so the redraw below removes its row.
    if (view_ == VIEW_ADD_SEARCH) friends().userInfo->userId = 0;
    drop(friends().recommendUserList, userId);
  } else if (request == "ReleaseFromBlack") {
    drop(friends().blackList, userId);
  } else if (request == "RemoveFriend") {
    drop(friends().friendList, userId);
  } else {  // an application was answered
    drop(friends().applerList, userId);
    cleanApplyRedPoint();
    // The new friend isn't in the local friend list yet, so that list is fetched.
    if (request == "AcceptApply") sendProtocol("GetFriendList", {}, [this] { refreshUI(); });
  }
  refreshUI();
}

// whom only decides whether there is anybody to act on; the request itself names no users.
void CFriend::all(const char* request, Button& button, const Users& whom, const char* nobody) {
  if (whom.empty()) {
    CSystemTips::create(nobody);
    return;
  }
  // The view is noted at the press, since it decides which list the reply concerns. ask()
  // afterwards fetches the list that is open by then.
  pay(button, request, {}, [this, applications = view_ == VIEW_APPLY] {  // he may look at another list by then
    if (applications) {
      friends().applerList.clear();
      cleanApplyRedPoint();
      refreshUI();
      sendProtocol("GetFriendList");
    }
    ask();
  });
}

void CFriend::search(Button& button) {
  const std::string name = ui.bkgPanel.addFriend_Panel.searchPanel.TextField_1->text();
  if (name.empty()) {
    CSystemTips::create("请输入玩家名");
    return;
  }
  pay(button, "SearchUser", Value{{"userName", name}}, [this](const CSockMessage& reply) {
    if (!reply.body.has("userInfo")) return;
    // Set directly, because choose() would also send a list request. A reply without "userInfo"
    // leaves the old view in place.
    view_ = VIEW_ADD_SEARCH;
    refreshUI();
  });
}

void CFriend::cleanApplyRedPoint() {
  // The flag goes first, so that whoever handles the event finds it cleared.
  Logic->clearNotifyEventFlag(kApplied);
  eventManager->sendEvent("FriendRedPointRefresh");
}

void CFriend::refreshTagPanel() {
  auto& tags = ui.bkgPanel.tagPanel;
  tags.friendsList_btn.redpoint->setVisible(hpredpoint());
  // The flag lights the point for an application that has not been loaded yet, the list for those
  // still unanswered.
  tags.applyFriend_btn.redpoint->setVisible(!friends().applerList.empty() || Logic->checkNotifyEventFlag(kApplied));
}

void CFriend::CellButtonClick(int64_t userId) { CUserPanel::asyncCreateByUserId(userId); }

int CFriend::getIndex(int64_t userId) const {
  const auto& list = friends().friendList;
  const auto found = std::find_if(list.begin(), list.end(), [&](auto& user) { return user->userId == userId; });
  return found == list.end() ? -1 : int(found - list.begin());
}

/// The player's own entry, which holds the fill of his stamina bottle; nothing if the server left him out.
CFriend::User CFriend::me() const {
  const int index = getIndex(dataCenter->getMyUserId());
  return index < 0 ? nullptr : friends().friendList[size_t(index)];
}

// Lit just when GetHPCallBack() would not refuse: a fill of 30 with 10 stamina lights it, with 11
// it doesn't. A collected bottle is negative and fails the first comparison.
bool CFriend::hpredpoint() const { return me() && me()->isGift >= kFullBottle && KingData->BaseInfoData->hpPoint <= kExhausted; }

void CFriend::GetHPCallBack(Button& bottle) {
  const auto own = me();
  if (!own) return;
  // The order matters: a collected bottle holds -1, which is also below 30, and would otherwise be
  // reported as not full.
  const char* refusal =
      own->isGift < 0             ? "您已领取体力"
      : own->isGift < kFullBottle ? "体力瓶未满，不可使用"
      : KingData->BaseInfoData->hpPoint > kExhausted
          ? "备用体力只有在体力耗尽时才可使用哦"
          : nullptr;
  if (refusal) {
    CSystemTips::create(refusal);
    return;
  }
  pay(bottle, "GainHp", {}, [this] {
    CSystemTips::create("体力+30");
    // Looked up again, as the friend list may have changed while the request was under way. The
    // negative value makes the row show the done mark.
    if (me()) me()->isGift = -1;
    refreshUI();
  });
}

void CFriend::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  // The index becomes a View, so these must stand in the order of its first four values, as in
  // choose().
  const Ref<Button> tabs[] = {panel.tagPanel.friendsList_btn, panel.tagPanel.addFriend_btn, panel.tagPanel.applyFriend_btn, panel.tagPanel.hideFriend_btn};
  for (int i = 0; i < 4; i++)
    if (tabs[i] == &sender) return choose(View(i));
  if (panel.friendsList_Panel.All_btn == &sender) {
    // Works on a copy so that the player's own entry stays in the record. If he is alone in the
    // list, the copy is empty and he is told that he has no friends.
    Users others = friends().friendList;
    drop(others, dataCenter->getMyUserId());
    all("GiftAll", sender, others, "您还没有好友。");
  } else if (panel.addFriend_Panel.searchPanel.search_btn == &sender) search(sender);
  else if (panel.addFriend_Panel.refresh_btn == &sender) choose(VIEW_ADD);
  else if (panel.applyFriend_Panel.refuseAll_btn == &sender) all("AcceptAll", sender, friends().applerList, "没有好友申请。");  // named the other way round
  else if (panel.applyFriend_Panel.OKAll_btn == &sender) all("RefuseAll", sender, friends().applerList, "没有好友申请。");
}
}  // namespace qel::ui
