/*
 * Walks through the life of a guild and then through the government offices, by tapping the game's
 * own buttons and waiting for the window that should follow. The stops form one chain: a stop
 * usually closes what the one before opened and goes on from the window beneath, so the order of
 * the table matters. Some windows are not reached by a button but built directly and put over the
 * others. Small helpers fill in text fields, tap list rows and swap one window for another.
 */
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/Gov/CAddArmy.h"
#include "game/Ui/MainCity/Gov/CAddUnion.h"
#include "game/Ui/MainCity/Gov/CCaptainAdm.h"
#include "game/Ui/MainCity/Gov/CChengXiangAdm.h"
#include "game/Ui/MainCity/Gov/CGovPost.h"
#include "game/Ui/MainCity/Gov/CLeaderChange.h"
#include "game/Ui/MainCity/Gov/CTongShuai.h"
#include "game/Ui/MainCity/Gov/CVote.h"
#include "game/Ui/MainCity/Gov/CVoting.h"
#include "game/Ui/MainCity/Gov/OfficeChoice.h"
#include "game/Ui/MainCity/Gov/commRes.h"
#include "game/Ui/MainCity/Guild/AskForGuildLayer.h"
#include "game/Ui/MainCity/Guild/CGuildAllocateResource.h"
#include "game/Ui/MainCity/Guild/CGuildChangeNameLayer.h"
#include "game/Ui/MainCity/Guild/CGuildDonate.h"
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/MainCity/Guild/CGuildManageLayer.h"
#include "game/Ui/MainCity/Guild/CGuildNote.h"
#include "game/Ui/MainCity/Guild/CGuildTally.h"
#include "game/Ui/MainCity/Guild/CGuildTransferGuildLayer.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/UiBase/Over.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;
using qel::putOver;

// Goes through the panel because several panels of one screen have a field called TextField_1. The
// cast to a reference throws std::bad_cast if the node is no Input, so a wrong name does not pass
// unnoticed.
template <class T> static void type(const char* panel, const std::string& text) {
  dynamic_cast<Input&>(*shown<T>()->find(panel)->find("TextField_1")).setText(text);
}
/// Types a guild's name and leaves the field.
static void name(const std::string& words) {
  auto& field = dynamic_cast<Input&>(*shown<AskForGuildLayer>()->find("namePanel")->find("TextField_1"));
  // The text is set between attach and detach, as if the player had entered the field and left it
  // again. `type` above sets the text alone, so use this one where leaving the field matters.
  field.attach();
  field.setText(words);
  field.detach();
}
/// Taps a node in a row of a list; the row itself without a name.
template <class T> static void tapIn(const char* list, size_t row, const char* node = "") {
  auto& rows = dynamic_cast<ListView&>(*shown<T>()->find(list));
  // A row that is not there yet is passed over, and the stop's condition then decides whether it
  // was reached. A node named inside an existing row must exist, as it is dereferenced without a
  // test. Rows count from 0, so 1 means the second.
  if (rows.row(row)) Director::get().touches().tap(*node ? *rows.row(row)->find(node) : *rows.row(row));
}
/// Ends one window and opens another in its place.
template <class From, class To, class... Args> static std::function<void()> instead(Args... args) {
  // The arguments are captured by value, because the function runs long after the table was built.
  // They are passed on as copies that stay in the lambda, so the stop can be run more than once.
  return [=] {
    close<From>();
    putOver(make<To>(args...));
  };
}

// The info window opened at "guild" stays beneath the notes, cards and settings that follow, until
// "offices" closes it. From there on CGovPost plays the same part: the windows for silver, armies,
// stocks and cities are opened above it and closed again.
static const Area guild(
    "guild",
    {
        // Without a guild; he may have joined one in the gold mine
        {"found", [] { qel::messageManager->sendProtocol("QuitGuild", {}, onCity("GuildLayer")); }, isShown<AskForGuildLayer>},
        {"join", taps<AskForGuildLayer>("join_btn"), isShown<AskForGuildLayer>},
        {"invited", taps<AskForGuildLayer>("invited_btn"), isShown<AskForGuildLayer>},
        {"name-taken",
         [] {
           // Brings up the part with namePanel first, since `name` looks its field up there. The
           // next stop types another name into the same field and needs no second tap.
           tap<AskForGuildLayer>("build_btn");
           name("虎豹骑");
         }, isShown<AskForGuildLayer>},
        {"name-free", [] { name("汉室中兴"); }, isShown<AskForGuildLayer>},
        // As its leader
        {"guild",
         [] {
           // Flag and instruction are filled in before the button is tapped; the name is still
           // there from "name-free".
           type<AskForGuildLayer>("flagNamePanel", "汉");
           type<AskForGuildLayer>("instructionPanel", "匡扶汉室，还于旧都。");
           // The screen has two buttons called build_btn: the one tapped at "name-taken" and this
           // one, which founds the guild. Going through Build_Panel picks the second.
           Director::get().touches().tap(*shown<AskForGuildLayer>()->find("Build_Panel")->find("build_btn"));
         }, isShown<CGuildInfoLayer>},
        {"raised", taps<CGuildInfoLayer>("lvup_btn"), isShown<CGuildInfoLayer>},
        {"notice", taps<CGuildInfoLayer>("edit_btn"), isShown<CGuildNote>},
        {"tallies",
         [] {
           // The note would otherwise stay above the info window whose button is tapped next.
           close<CGuildNote>();
           tap<CGuildInfoLayer>("give");
         }, isShown<CGuildTally>},
        {"members",
         [] {
           close<CGuildTally>();
           tap<CGuildInfoLayer>("member_btn");
         }, isShown<CGuildInfoLayer>},
        {"member-card", [] { tapIn<CGuildInfoLayer>("membersListView", 0); }, isShown<CUserPanel>},
        {"technologies",
         [] {
           // The card was opened from the member list, so the info window is still there to take
           // the tap.
           close<CUserPanel>();
           tap<CGuildInfoLayer>("Union_skill_btn");
         }, isShown<CGuildInfoLayer>},
        {"donate", [] { tapIn<CGuildInfoLayer>("skillListView", 0); }, isShown<CGuildDonate>},
        {"donated", taps<CGuildDonate>("give1"), isShown<CGuildDonate>},
        {"shop",
         [] {
           close<CGuildDonate>();
           tap<CGuildInfoLayer>("Union_shop_btn");
         }, isShown<CGuildInfoLayer>},
        {"diary", taps<CGuildInfoLayer>("Union_diary_btn"), isShown<CGuildInfoLayer>},
        {"payment", taps<CGuildInfoLayer>("Union_payment_btn"), isShown<CGuildInfoLayer>},
        {"rates", taps<CGuildInfoLayer>("admin_btn"), isShown<CGuildAllocateResource>},
        {"change-rates", taps<CGuildAllocateResource>("change_btn"), isShown<CGuildAllocateResource>},
        {"settings",
         [] {
           close<CGuildAllocateResource>();
           tap<CGuildInfoLayer>("Union_info_btn");
           // The settings get the open info window as an argument, so it must not be closed before
           // this line. The empty function is the callback they ask for; nothing has to happen
           // here when it is called.
           putOver(make<CGuildManageLayer>(*shown<CGuildInfoLayer>(), [] {}));
         }, isShown<CGuildManageLayer>},
        {"rename", instead<CConfirmDialog, CGuildChangeNameLayer>(Value{{"guildName", "汉室中兴"}, {"guildFlag", "汉"}, {"flagTypeId", 3}}),
         isShown<CGuildChangeNameLayer>},
        {"next-leader", instead<CGuildChangeNameLayer, CGuildTransferGuildLayer>(), isShown<CGuildTransferGuildLayer>},
        {"disband",
         [] {
           // The settings are still open under this window, because "rename" and "next-leader"
           // were put over them. That is why their button can be tapped straight away.
           close<CGuildTransferGuildLayer>();
           tap<CGuildManageLayer>("breakUnion_btn");
         }, isShown<CConfirmDialog>},
        {"disbanding", taps<CConfirmDialog>("YESbtn"), isShown<CGuildManageLayer>},
        {"keep-it", [] { Director::get().touches().tap(*shown<CGuildManageLayer>()->find("breakUnion")->find("cancel_btn")); }, isShown<CConfirmDialog>},
        {"applicants",
         [] {
           // Answers the question that "keep-it" has raised, and then turns to the applicants.
           tap<CConfirmDialog>("YESbtn");
           tap<CGuildManageLayer>("appliedList_btn");
         },
         [] {
           auto* list = dynamic_cast<ListView*>(shown<CGuildManageLayer>()->find("applyListView"));
           // An empty list together with the flag for new applications means that there is
           // something to fetch. Tapping another tab and coming back opens the list anew; the
           // comma keeps both taps under the one `if`. This condition therefore acts as well as
           // asks, and may have to be asked several times before rows appear.
           if (list->count() == 0 && qel::Logic->checkNotifyEventFlag("NewGuildApply"))
             tap<CGuildManageLayer>("set_btn"), tap<CGuildManageLayer>("appliedList_btn");
           // Counted after the taps, so rows that they bring in at once are seen in the same call.
           return list->count() > 0;
         }},
        {"invite",
         [] {
           // The tab comes first, then the name goes into its searchPanel. Nothing is sent off
           // here; the stop shows the filled field.
           tap<CGuildManageLayer>("invite_btn");
           type<CGuildManageLayer>("searchPanel", "孙仲谋");
         }, isShown<CGuildManageLayer>},
        {"send-away", taps<CGuildManageLayer>("go_away_btn"), isShown<CGuildManageLayer>},
        {"sent-away", [] { tapIn<CGuildManageLayer>("memberListView", 2); }, isShown<CGuildManageLayer>},
        // The government
        {"offices",
         [] {
           // Closes from the top down: the settings, then the info window they were given.
           close<CGuildManageLayer>();
           close<CGuildInfoLayer>();
           // `onCity` merely returns the action; the second pair of parentheses runs it.
           onCity("GovPost")();
         }, isShown<CGovPost>},
        {"election", [] { Director::get().touches().tap(*shown<CGovPost>()->find("TW_Panel")->find("vote_btn")); }, isShown<election::CVote>},
        {"give-silver",
         [] {
           // The qualifier matters: gov::CVote is a different window, shown at the last stop.
           close<election::CVote>();
           tap<CGovPost>("countryres_btn");
         }, isShown<CChengXiangAdm>},
        {"choose-guild", [] { tapIn<CChengXiangAdm>("UnionListView", 0); }, isShown<CAddUnion>},
        {"silver-for-guild", [] { tapIn<CAddUnion>("playerListView", 1); }, [] { return !isShown<CAddUnion>(); }},
        {"armies",
         [] {
           close<CChengXiangAdm>();
           tap<CGovPost>("countryarmy_btn");
         }, isShown<CTongShuai>},
        {"give-armies", instead<CTongShuai, CCaptainAdm>(), isShown<CCaptainAdm>},
        {"choose-armies", [] { Director::get().touches().tap(*shown<CCaptainAdm>()->find("rightPanel")->find("ListView")->find("check_btn")); },
         isShown<gov::CAddArmy>},
        {"give-engines",
         [] {
           // Uncovers CCaptainAdm, whose button for engines is tapped next.
           close<gov::CAddArmy>();
           tap<CCaptainAdm>("btn_Equip");
         }, isShown<CCaptainAdm>},
        {"stocks", instead<CCaptainAdm, commRes>(), isShown<commRes>},
        {"cities",
         [] {
           close<commRes>();
           tap<CGovPost>("countryCity_btn");
         }, isShown<CLeaderChange>},
        {"choose-cities",
         [] {
           tap<CLeaderChange>("admin_btn");
           // Tapped without a node name, so the touch goes to the row itself. It follows
           // admin_btn, and "vote-on-cities" then starts the vote with what was chosen here.
           tapIn<CLeaderChange>("ListView", 1);  // the first one stays with the guild that he leads in `signup`
         }, isShown<CLeaderChange>},
        {"vote-on-cities", taps<CLeaderChange>("vote_start_btn"), isShown<CVoting>},
        {"voting", close<CVoting>, isShown<CLeaderChange>},
        {"other-country",
         [] {
           // Back on CGovPost, its button leads to the other countries, and "their-offices" picks
           // country1 from there.
           close<CLeaderChange>();
           tap<CGovPost>("btn");
         }, isShown<CGovPost>},
        {"their-offices", taps<CGovPost>("country1"), isShown<CGovPost>},
        {"appoint", [] { putOver(make<CSelectOfficer>(1)); }, isShown<CSelectOfficer>},
        {"dismiss", instead<CSelectOfficer, CDismissSelectOfficer>(1, 2050), isShown<CDismissSelectOfficer>},
        {"empty-vote", instead<CDismissSelectOfficer, gov::CVote>(), isShown<gov::CVote>},
    });
}  // namespace walk
