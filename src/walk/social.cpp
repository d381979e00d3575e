/*
 * Walks through cards, chat, friends, sparring, mail, news and rankings in one long chain of
 * stops. Screens are opened on the city or built directly; then rows and buttons are tapped, and
 * the next stop closes what is no longer needed. Two pieces of state are set up by hand: the
 * player's post in his guild, which is changed for one card and put back, and a notice about
 * comments, which is placed in the cache. Rows are tapped by fixed positions, so the stops depend
 * on the order in which the lists are filled.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Hooks.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Comm/CInputPad.h"
#include "game/Ui/Social/CChatLayer.h"
#include "game/Ui/Social/CFightApply.h"
#include "game/Ui/Social/CFriend.h"
#include "game/Ui/Social/CFriendsAffairNotifyLayer.h"
#include "game/Ui/Social/CFriendsCircleLayer.h"
#include "game/Ui/Social/CGuildSetGroup.h"
#include "game/Ui/Social/CGuildSetPost.h"
#include "game/Ui/Social/CMailSysLayer.h"
#include "game/Ui/Social/COnePaperAffairLayer.h"
#include "game/Ui/Social/CPaperNoticeEditLayer.h"
#include "game/Ui/Social/CPostFriendsCircle.h"
#include "game/Ui/Social/CRankingListLayer.h"
#include "game/Ui/Social/CReadMailView.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/Social/CWriteBroadcast.h"
#include "game/Ui/Social/SendMails.h"
#include "game/Ui/Social/guildInfo.h"
#include "game/Ui/UiBase/Over.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;
using qel::putOver;

/// Taps the first row of the open list that shows something to tap.
template <class T> static void tapRow(const char* list, size_t row, const char* node, const char* panel = nullptr) {
  // Screen, panel and list are looked up in turn, and a missing one ends in null and no tap. The
  // panel is needed where a screen holds several lists of the same name, as with newsListView in
  // country_Panel, friend_Panel and world_Panel.
  Node* screen = shown<T>();
  if (screen && panel) screen = screen->find(panel);
  auto* rows = screen ? dynamic_cast<ListView*>(screen->find(list)) : nullptr;
  // Just the row with the given index is tried, counted from 0. An empty node name stands for the
  // row itself; `.get()` gives both branches the same pointer type.
  if (rows && rows->row(row))
    if (Node* target = *node ? rows->row(row)->find(node) : rows->row(row).get()) Director::get().touches().tap(*target);
}

/// Brings that place of a list into view.
static void scroll(const char* panel, float percent) {
  // 25 goes a quarter of the way down and 100 to the end. Unlike `tapRow`, this expects the news
  // to be open: a missing node is not tested for, and a node that is no ListView throws
  // std::bad_cast.
  dynamic_cast<ListView&>(*shown<CFriendsCircleLayer>()->find(panel)->find("newsListView")).jumpTo(percent);
}

static void comments() {
  // The notice goes into the cache before the event is sent. The event carries no data, so whoever
  // hears it has to find the notice there already.
  qel::dataCenter->cache().insert(
      CFriendsAffairNotifyLayer::kNotices, Value{{"id", 210}, {"type", 2}, {"userName", "孙仲谋"}, {"num", 3}, {"eventName", "真武阁第80层"}});
  qel::eventManager->sendEvent("notifyNewComment");
}

// Carries the post from "card-of-member" to "composer". It is 0 until the first of them has run,
// so the two must stay together and in this order.
static int64_t postBefore = 0;  // in his guild
// Shared by the card and the windows for post and corps, so that all three show the same member.
static const Value kMember{{"userId", 2011}, {"userName", "常山赵子龙"}, {"guildPost", 5}, {"groupId", 2}};

static const Area social(
    "social",
    {
        {"card", [] { CUserPanel::asyncCreateByUserId(2001); }, isShown<CUserPanel>},
        // Once it is out, a touch beside it closes it, not yet the card.
        {"share", taps<CUserPanel>("share_btn"), [] { return shown<CUserPanel>()->find("sharePanel")->touch().on; }, Stop::Passing},
        {"card-of-member",
         [] {
           close<CUserPanel>();
           // Saved before the next line overwrites it.
           postBefore = qel::KingData->BaseInfoData->guildPost;
           // The card is asked for afterwards, so it already finds the player with post 1 and the
           // member with post 5.
           qel::KingData->BaseInfoData->guildPost = 1;
           // The card is created asynchronously; the stop is reached once it is shown, not when
           // this call returns.
           CUserPanel::asyncCreateByUserId(2011, kMember);
         }, isShown<CUserPanel>},
        {"composer",
         [] {
           close<CUserPanel>();
           // The post is put back as soon as the card is closed, so that the later stops see his
           // own again.
           qel::KingData->BaseInfoData->guildPost = postBefore;
           SendMails::doWriteMail("孙仲谋");
         }, isShown<SendMails>},
        {"guild-post",
         [] {
           // From here on the windows are built directly with kMember and do not need his card to
           // be open.
           close<SendMails>();
           putOver(make<CGuildSetPost>(kMember));
         }, isShown<CGuildSetPost>},
        {"guild-corps",
         [] {
           close<CGuildSetPost>();
           putOver(make<CGuildSetGroup>(kMember));
         }, isShown<CGuildSetGroup>},
        {"chat",
         [] {
           close<CGuildSetGroup>();
           onCity("Chat")();
         }, isShown<CChatLayer>},
        {"said",
         [] {
           // Replaces whatever the field holds. The button is tapped only afterwards, so the whole
           // line is sent at once.
           dynamic_cast<Input&>(*shown<CChatLayer>()->find("input_btn_Panel")->find("TextField_1")).setText("诸位将军，[@建邺]城下见真章！");
           tap<CChatLayer>("enter_btn");
         }, isShown<CChatLayer>},
        {"chat-menu", [] { tapRow<CChatLayer>("chatListView", 8, "head_btn"); }, isShown<CChatLayer>},
        {"voice", taps<CChatLayer>("switch_btn_talk"), isShown<CChatLayer>},
        {"private", taps<CChatLayer>("btn_personal"), isShown<CChatLayer>},
        {"private-chat", [] { shown<CChatLayer>()->chatWithPerson("孙仲谋"); }, isShown<CChatLayer>},
        {"horn", taps<CChatLayer>("btn_broadcast"), isShown<CWriteBroadcast>},
        {"friends",
         [] {
           // The horn was opened from the chat, so both have to go, the upper one first.
           close<CWriteBroadcast>();
           close<CChatLayer>();
           onCity("Friend")();
         }, isShown<CFriend>},
        {"add-friends", taps<CFriend>("addFriend_btn"), isShown<CFriend>},
        {"applications", taps<CFriend>("applyFriend_btn"), isShown<CFriend>},
        {"blacklist", taps<CFriend>("hideFriend_btn"), isShown<CFriend>},
        {"sparring",
         [] {
           close<CFriend>();
           // The stop has no condition of its own, and the next one creates the same request in
           // its waiting form.
           CFightApply::create(2004, "常山赵子龙", CFightApply::Request);
         },
         {}},
        {"sparring-waits", [] { CFightApply::create(2004, "常山赵子龙", CFightApply::Waiting); }, {}},
        {"mail",
         [] {
           // The request is ended through the hook and not with `close`, before the mail is opened
           // on the city.
           qel::hooks::endSparringRequest();
           onCity("MailSysLayer")();
         }, isShown<CMailSysLayer>},
        {"letter", [] { tapRow<CMailSysLayer>("ListView", 0, "bkg"); }, isShown<CMailSysLayer>},
        {"players-mail",
         [] {
           // Found from the running scene, not from the mail screen. What is removed is the node
           // two levels above the arrow, so this relies on that nesting. Afterwards the tab for
           // players' mail can be tapped.
           Director::get().running()->find("arrow_R")->parent()->parent()->remove();
           tap<CMailSysLayer>("player_btn");
         }, isShown<CMailSysLayer>},
        {"players-letter", [] { tapRow<CMailSysLayer>("ListView", 1, "bkg"); }, isShown<CMailSysLayer>},
        {"news-country",
         [] {
           // The news is opened on the city, so the mail is closed first and does not stay with
           // it.
           close<CMailSysLayer>();
           onCity("FriendsCircle")();
         }, isShown<CFriendsCircleLayer>},
        {"news-gifts", [] { scroll("country_Panel", 25); }, isShown<CFriendsCircleLayer>},
        {"news-award", [] { tapRow<CFriendsCircleLayer>("newsListView", 2, "get_btn", "country_Panel"); }, isShown<CFriendsCircleLayer>},
        {"news-awards", taps<CFriendsCircleLayer>("ALL_btn"), isShown<CFriendsCircleLayer>},
        {"news-friends",
         [] {
           // Changes to the friends' news before the notice arrives, as the next stop taps new_btn
           // on this screen.
           tap<CFriendsCircleLayer>("friend_btn");
           comments();
         }, isShown<CFriendsCircleLayer>},
        {"comments", taps<CFriendsCircleLayer>("new_btn"), isShown<CFriendsAffairNotifyLayer>},
        {"one-post", [] { tapRow<CFriendsAffairNotifyLayer>("membersListView", 0, ""); }, isShown<CFriendsCircleLayer>},
        {"liked", [] { tapRow<CFriendsCircleLayer>("newsListView", 1, "good_btn", "friend_Panel"); }, isShown<CFriendsCircleLayer>},
        {"comment", [] { tapRow<CFriendsCircleLayer>("newsListView", 1, "reply_btn", "friend_Panel"); }, isShown<CInputPad>},
        {"commented",
         [] {
           // The text has to be in the field before btn_ok is tapped. The stop counts as reached
           // when the pad has gone, the reverse of the usual condition.
           dynamic_cast<Input&>(*shown<CInputPad>()->find("TextField_1")).setText("同贺同贺！");
           tap<CInputPad>("btn_ok");
         }, [] { return !isShown<CInputPad>(); }},
        {"comment-last", [] { scroll("friend_Panel", 100); }, isShown<CFriendsCircleLayer>},
        {"news-guild", taps<CFriendsCircleLayer>("union_btn"), isShown<CFriendsCircleLayer>},
        {"news-world", taps<CFriendsCircleLayer>("world_btn"), isShown<CFriendsCircleLayer>},
        {"notice-editor", [] { tapRow<CFriendsCircleLayer>("newsListView", 0, "", "world_Panel"); }, isShown<CPaperNoticeEditLayer>},
        {"paper",
         [] {
           // Saving ends the work on the notice in row 0; the paper is then opened from row 1 of
           // the same list.
           tap<CPaperNoticeEditLayer>("save_btn");
           tapRow<CFriendsCircleLayer>("newsListView", 1, "", "world_Panel");
         }, isShown<COnePaperAffairLayer>},
        {"offer-post",
         [] {
           // The paper lies over the news, so it is closed first. The window for the post is built
           // from a record given here and needs neither of them.
           close<COnePaperAffairLayer>();
           close<CFriendsCircleLayer>();
           putOver(make<CPostFriendsCircle>(Value{{"id", 1}, {"eventId", 20004}, {"content", "常山赵子龙连战连捷，首次登上真武阁第80层！"}}));
         }, isShown<CPostFriendsCircle>},
        {"ranking-tower",
         [] {
           close<CPostFriendsCircle>();
           onCity("RankingListLayer")();
         }, isShown<CRankingListLayer>},
        {"ranking-me", taps<CRankingListLayer>("MYself_btn"), isShown<CRankingListLayer>},
        {"ranking-floors", taps<CRankingListLayer>("rank_great_btn"), isShown<CRankingListLayer>},
        {"ranking-guilds", taps<CRankingListLayer>("rank_superUnion_btn"), isShown<CRankingListLayer>},
        {"guild-card", [] { tapRow<CRankingListLayer>("ListView", 0, ""); }, isShown<guildInfo>},
        {"ranking-walls",
         [] {
           // Uncovers the rankings, from whose list the guild's card was opened.
           close<guildInfo>();
           tap<CRankingListLayer>("rank_CityBuild_btn");
         }, isShown<CRankingListLayer>},
        {"ranking-fiefs", taps<CRankingListLayer>("rank_fied_btn"), isShown<CRankingListLayer>},
        {"ranking-arena", [] { shown<CRankingListLayer>()->show("CRankPVELayer"); }, isShown<CRankingListLayer>},
        {"spar",
         [] {
           close<CRankingListLayer>();
           // A new request, since the earlier one was ended before the mail. The last stop taps
           // its NObtn and waits for two things: the combat scene must be the running one, and its
           // mapScrollView must exist, so a scene that is still empty does not count.
           CFightApply::create(2004, "常山赵子龙", CFightApply::Request);
         },
         {}},
        {"spar-fight", [] { Director::get().touches().tap(*Director::get().running()->find("NObtn")); },
         [] { return qel::SceneManager->getCurRunningSceneId() == qel::SceneId::Combat && Director::get().running()->find("mapScrollView"); }},
    });
}  // namespace walk
