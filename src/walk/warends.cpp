/*
 * Shows the results of wars that were never fought, then the season's rankings and the chat of a
 * battle, and in a second area plays the lesson about the war. The results come from a record
 * filled in here and parsed like any other data, and the chat lines are put straight into the data
 * cache. The lesson needs its own server object and flag before the battle is entered; from then
 * on events, not taps, drive most of it. Its steps check which side holds a fortress to know that
 * an event has had its effect.
 */
#include "game/Data/CDataCenter.h"
#include "game/Data/CGVGWarRecordResData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/Ui/Guide/CTutorialLayer.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGPersonalRank.h"
#include "game/Ui/War/CGVGServer.h"
#include "game/Ui/War/CGVGWarResult.h"
#include "game/Ui/War/CGVGWarSeasonRank.h"
#include "game/Ui/War/ChatCombat.h"
#include "game/Ui/War/ChatSetShotcut.h"
#include "game/Ui/War/CWorldMapGVGGuide.h"
#include "walk/Area.h"

namespace walk {
using namespace qel::ui;

// The deed is the key under which the count is stored, so one helper serves the ranks for kills,
// siege and food: best("诸葛孔明", "food", 12600, 0) gives userName, food 12600 and extraRwd 0.
static Value best(const Value& name, const char* deed, int64_t count, int64_t extra) { return {{"userName", name}, {deed, count}, {"extraRwd", extra}}; }

/// Opens the result of a war in place of the last one.
static std::function<void()> showsResult(int64_t cityId, bool won, bool attackWon, int64_t winner, bool fought = true) {
  return [=] {
    // The last result has to go first, or isShown<CGVGWarResult> would be true because of it and
    // the step would prove nothing.
    close<CGVGWarResult>();
    // Read when the step runs. The areas are static and are built before there is a player to ask.
    const auto& me = *qel::KingData->BaseInfoData;
    data::CGVGWarRecordResData result;
    const Value mine = best(me.userName.text(), "win", 31, 100);
    // A copy, so that the userId set below goes into "my" alone and not into the kill rank, where
    // mine is used too.
    Value my = mine;
    // With fought false the userId stays an empty Value, while the name and the 31 wins remain.
    // Only "read" asks for this.
    my.set("userId", fought ? me.userId.value() : Value());
    // The loser is derived from the winner: country 2 beats 1, and any other winner beats 2, so
    // winner 8 in "npc" also gives failCountryId 2. The player's own line stands in winKillRank if
    // won is true and in failKillRank otherwise, with an invented name in the other place.
    result.parse(Value{
        {"win", won},
        {"isAtk", attackWon},
        {"my", my},
        {"currJoinNum", 3},
        {"maxAwdNum", 10},
        {"record",
         Value{{"winCountryId", winner},
               {"failCountryId", winner == 2 ? 1 : 2},
               {"winFortressNum", 8},
               {"failFortressNum", 5},
               {"continueSeconds", 1395},
               {"remainDefense", 96},
               {"atkDefense", 54},
               {"defDefense", 12},
               {"winKillNum", 1286},
               {"failKillNum", 974},
               {"winAward", 1800},
               {"failAward", 800},
               {"winSilver", 128000},
               {"failSilver", 36500},
               {"winFood", 45200},
               {"failFood", 8700},
               {"winKillRank", won ? mine : best("常山赵子龙", "win", 86, 300)},
               {"winGongChengRank", best("锦马超", "hp", 42000, 200)},
               {"winFoodRank", best("诸葛孔明", "food", 12600, 0)},
               {"failKillRank", won ? best("张文远", "win", 64, 100) : mine},
               {"failGongChengRank", best("于文则", "hp", 21000, 0)}}}});
    qel::putOver(make<CGVGWarResult>(result, cityId));
  };
}

// The icon is the sender's id modulo 8, as a string: 2003 gives "3" and 2006 gives "6". The
// channelId "19" is the number of the city that "battle" enters, so the two should change
// together.
static void say(const char* name, const char* words, int64_t from, const Value& voice = {}) {
  Value line{
      {"channelType", "c_war_atk"}, {"channelId", "19"}, {"fromUserId", from}, {"fromUserName", name}, {"icon", std::to_string(from % 8)}, {"context", words}};
  // Without a voice the key is left out altogether, rather than stored empty.
  if (!voice.isNothing()) line.set("voice", voice);
  qel::dataCenter->cache().insert("ChatHistory", line);
}

static const Area warends(
    "warends",
    {
        {"won", showsResult(19, true, true, 1), isShown<CGVGWarResult>},
        {"lost", showsResult(19, false, true, 2), isShown<CGVGWarResult>},
        {"npc", showsResult(15, false, false, 8), isShown<CGVGWarResult>},
        {"pass", showsResult(22, true, false, 3), isShown<CGVGWarResult>},
        {"read", showsResult(19, false, true, 2, false), isShown<CGVGWarResult>},
        {"ranking", taps<CGVGWarResult>("ALLdata_btn"), isShown<CGVGPersonalRank>},
        {"activity", taps<CGVGPersonalRank>("Active"), isShown<CGVGPersonalRank>},
        {"season",
         [] {
           close<CGVGWarResult>();
           // onCity only returns the action, so it has to be called here for anything to open.
           onCity("SeasonRank")();
         }, isShown<CGVGWarSeasonRank>},
        {"season-guilds", taps<CGVGWarSeasonRank>("union_btn"), isShown<CGVGWarSeasonRank>},
        {"season-players", taps<CGVGWarSeasonRank>("player_btn"), isShown<CGVGWarSeasonRank>},
        {"seasons", taps<CGVGWarSeasonRank>("now_btn"), isShown<CGVGWarSeasonRank>},
        {"battle",
         [] {
           close<CGVGWarSeasonRank>();
           qel::messageManager->sendProtocol("TestStartCityWar", {{"cityId", 19}}, [] { qel::Logic->enterGVGBattle(19); });
         }, isShown<ChatCombat>},
        {"chat-folded", [] { say("锦马超", "西凉铁骑已到烽火台，诸位速来！", 2003); }, isShown<ChatCombat>, Stop::Strip},
        {"chat",
         [] {
           // "chat-folded" added its line before this tap, so the chat is seen folded first and
           // open afterwards, with three more lines.
           tap<ChatCombat>("open_btn");
           say("诸葛孔明", "粮草已足，[@全军]进攻[%箭塔]", 2005);
           // Sent under the player's own id, unlike the other lines, which use invented ones.
           say("我", "得令！", qel::KingData->BaseInfoData->userId);
           say("常山赵子龙", "随我来", 2006, Value{{"seconds", 5}});
         }, isShown<ChatCombat>},
        {"chat-voice", taps<ChatCombat>("switch_btn"), isShown<ChatCombat>},
        {"chat-shouts", taps<ChatCombat>("set_btn"), isShown<ChatSetShotcut>},
    });

// The lesson about the war, which no button opens
static void beginLesson() {
  // The flag and the server come before the entry: the city to attack is read from the config of
  // that very server.
  qel::isGVGGuide = true;
  qel::GVGServer = std::make_shared<CGVGServer>();
  qel::Logic->enterGVGBattle(qel::GVGServer->getGuideConfig()["attackCityId"].num());
}
static void cue(const char* event, const Value& data = {}) { qel::eventManager->sendEvent(event, data); }
// Stricter than a look at the commander alone: the lesson's world map must be gone as well, so
// "battle" does not pass while it still covers the fight.
static bool fights() { return qel::GVGCommander && !isShown<CWorldMapGVGGuide>(); }
// fights() is asked first, since the commander is dereferenced right after it. Fortress 5 must
// belong to side 1 after "companion" and to side 2 after "ambush", so neither step can pass on
// what the other left behind.
static std::function<bool()> belongsTo(int fortress, int side) {
  return [=] { return fights() && qel::GVGCommander->getFortressById(fortress)->data->group == side; };
}

// clang-format off
static const Area lesson("war-lesson", {
    {"map", beginLesson, isShown<CWorldMapGVGGuide>},
    {"taken", [] { close<CTutorialLayer>(); cue("CityChangeOwnner"); }, isShown<CWorldMapGVGGuide>, Stop::Strip},
    {"battle", [] { Director::get().touches().tap(*shown<CWorldMapGVGGuide>()->find("Panel_9")->find("cityBtn")); }, fights},
    {"companion", [] { cue("GVGGuideScroll", 25); cue("GVGGuidePanFengAttack"); }, belongsTo(5, 1)},
    {"enemies", [] { cue("GVGGuideScroll", 100); cue("GVGGuideAnemyAppear"); }, belongsTo(13, 2)},
    {"ambush", [] { cue("GVGGuideScroll", 25); cue("GVGGuideAnemyAttack"); }, belongsTo(5, 2)},
    {"over", [] { cue("GVGGuideComplete"); }, isShown<CMainCityLayer>},
});
// clang-format on
}  // namespace walk
