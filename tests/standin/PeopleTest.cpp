// The people around a player: who waits for him, who comes up to him, what they say, and how his guild treats its members.
#include "standin/Crowd.h"
#include "standin/Guild.h"
#include "standin/Paper.h"
#include "standin/Requests.h"
#include "tests/net/Wire.h"

namespace {
struct PeopleTest : Wire {
  static constexpr int64_t kMinute = 60000, kDay = 24 * 60 * kMinute;
  // Starts a game with these choices, then collects the bodies of four kinds of message in told,
  // by name and in order of arrival. Tests clear told before the part they want to look at alone.
  void begin(const Value& choices) {
    server.begin(choices);
    createKing(2);
    for (const std::string name : {"NotifyEvent", "NewMailEvent", "FightMsg", "ChatContextRes"})
      qel::messageManager->registerCmd(name, [=, this](const CSockMessage& message) { told[name].push_back(message.body); });
  }
  // The player who was added last, looked up anew at each call.
  Player& me() { return server.players().back(); }
  void login() { ask("Login", {{"aid", "guest1"}, {"serverId", 28}}); }
  void found() { ask("CreateGuild", {{"guildName", "凤翔"}, {"guildFlag", "凤"}, {"flagTypeId", 1}}); }
  void passHours(int hours) {
    // Twelve steps of five minutes make an hour, so whatever is due in between gets its turn
    // instead of being jumped over.
    for (int i = 0; i < hours * 12; ++i) now += 5 * kMinute, step();
  }
  bool isNotified(const std::string& type) {
    // Polls, since a notice may come some steps after its cause. A false answer means that the
    // waiting came to its end without one.
    return until([&] { return std::ranges::any_of(told["NotifyEvent"], [&](auto& one) { return one["notifyType"].text() == type; }); });
  }
  std::vector<std::string> diary() {
    std::vector<std::string> all;
    // The reply is held in page because the loop walks over a list inside it. The newest event
    // comes first, which the tests use as diary()[0].
    for (const Value page = ask("GetGuildEvent", {{"pageNo", 1}}); auto& event : page["eventList"].items()) all.push_back(event["eventDes"].text());
    return all;
  }
  std::map<std::string, Value::List> told;
};

TEST_F(PeopleTest, WhoeverWaitsForHimIsToldAtEachLogin) {
  begin({{"as", "starter"}, {"guildPost", 1}});
  // The first pass looks at what came with the start. Clearing told before login() makes the
  // second pass depend on new notices.
  for (int logins = 0; logins < 2; ++logins, told.clear(), login())
    for (auto type : {"NewFriendApp", "NewGuildApply"}) EXPECT_TRUE(isNotified(type)) << type << " " << logins;
}

TEST_F(PeopleTest, AGuildThatInvitesHimIsToldAtEachLoginUntilHeAnswers) {
  begin({{"as", "newcomer"}});
  for (int logins = 0; logins < 2; ++logins, told.clear(), login()) EXPECT_TRUE(isNotified("NewGuildInvite")) << logins;
  // Each invitation has to be refused, as a single open one would bring the notice back at the
  // next login.
  for (const Value all = ask("GetApplyMeGuild", {{"pageNo", 1}}); auto& guild : all["inviteGuildList"].items())
    ask("RefuseGuildInvite", {{"guildId", guild["guildId"]}});
  told.clear(), login();
  EXPECT_FALSE(isNotified("NewGuildInvite"));
}

TEST_F(PeopleTest, EachRecruitingCallBringsSomeWhoWantToJoin) {
  begin({{"as", "newcomer"}, {"cash", 10000}, {"quiet", 1}});
  found();
  const auto waiting = [&] { return me().of<Guild>().applicants.size(); };
  ASSERT_TRUE(until([&] { return waiting() > 0; }));
  // Sends away those who came by themselves, so that the counting starts at 0.
  ask("RefuseUserApplyAll");
  // Each round taps twice but the next one expects exactly three more, 0, 3 and 6: the second tap
  // in a row brings nobody. As the wait ends with the first newcomer, the three must also come
  // together.
  for (const size_t before : {0, 3, 6}) {
    EXPECT_EQ(waiting(), before);
    for (int taps = 0; taps < 2; ++taps) ask("SendBroadCast");
    EXPECT_TRUE(until([&] { return waiting() > before; }));
  }
}

TEST_F(PeopleTest, ANewGuildPaysNothingAndHasAsManyOfEachPostAsItMay) {
  begin({{"as", "newcomer"}, {"cash", 10000}, {"quiet", 1}});
  found();
  EXPECT_EQ(ask("GetMyGuildData")["guildHonor"].num(), 0) << "its treasury is empty";
  ASSERT_TRUE(until([&] { return me().of<Guild>().applicants.size() > 0; }));
  ask("PermitUserApplyAll");
  const Value members = ask("GetGuildMember", {{"pageNo", 1}})["guildMemberList"];
  // A reply that is a table means the appointment was accepted; a refusal gives something else.
  const auto appoint = [&](size_t member, int64_t post) { return ask("SetGuildPost", {{"userId", members.at(member)["userId"]}, {"postId", post}}).isTable(); };
  EXPECT_TRUE(appoint(1, Guild::kVice));
  EXPECT_TRUE(appoint(1, Guild::kVice)) << "as he is";
  // The one seat of a vice is taken by member 1, and the leader's post can't be given away like
  // this.
  EXPECT_FALSE(appoint(2, Guild::kVice));
  EXPECT_FALSE(appoint(2, Guild::kLeader));
  // Still the newest entry, so neither the repeated appointment nor the refused ones were written
  // down.
  EXPECT_EQ(diary()[0], members.at(1)["userName"].text() + "被任命为副会长");
  ask("SetGuildGroup", {{"userId", me().user["userId"]}, {"groupId", 2}});
  EXPECT_EQ(ask("GetGuildMember", {{"pageNo", 1}})["guildMemberList"].at(0)["groupId"].num(), 2) << "his own corps";
}

TEST_F(PeopleTest, WhatIsWrittenFitsWhoeverItIsAbout) {
  begin({{"as", "newcomer"}, {"usrLv", 32}, {"stepId", 1}, {"guildPost", 6}});
  std::set<std::string> names;
  // Gathers the names of the people in his guild, so that an event about a stranger is noticed.
  for (auto& [id, who] : me().world.of<Crowd>().people)
    if (who["guildId"] == me().user["guildId"]) names.insert(who["userName"].text());
  for (auto& event : diary()) EXPECT_TRUE(std::ranges::any_of(names, [&](auto& name) { return event.starts_with(name); })) << event;
  // Twenty hours in steps of one hour, to let enough letters arrive for the checks below to mean
  // something.
  for (int hour = 0; hour < 20; ++hour) now += 3600000, step();
  const Value letters = ask("GetMessages", {{"type", 0}})["mails"];
  EXPECT_GT(letters.size(), 5u);
  for (auto& letter : letters.items()) {
    EXPECT_NE(letter["title"].text(), "公会招人") << "he is in a guild";
    if (letter["title"].text() == "国战在即") EXPECT_EQ(me().world.of<Crowd>().people.get(letter["senderId"].num())["countryId"], me().user["countryId"]);
  }
}

/// In older games he could take his guild to another country, but not its members.
TEST_F(PeopleTest, TheMembersOfHisGuildAreOfHisCountry) {
  begin({{"as", "newcomer"}, {"guildPost", 5}});
  // Changes the country behind the server's back, which leaves the members in the old one as in
  // such a game. The login has to move them.
  me().user.set("countryId", 3);
  login();
  std::map<int64_t, int> countries;
  for (auto& [id, who] : server.of<Crowd>().people)
    if (who["guildId"] == me().user["guildId"]) ++countries[who["countryId"].num()];
  // Counted before countries[3] is read, since that would add a missing country with a count of 0.
  EXPECT_EQ(countries.size(), 1u);
  EXPECT_GT(countries[3], 30);
}

TEST_F(PeopleTest, WhoGivesMuchRisesInHisGuild) {
  begin({{"as", "newcomer"}, {"cash", 10000}, {"quiet", 1}, {"usrLv", 40}, {"towerStageId", 60}});
  ask("ApplyJoinGuild", {{"guildId", 102}});
  ASSERT_TRUE(until([&] { return me().user["guildId"].num() == 102; }));
  const auto post = [&] { return me().user["guildPost"].num(); };
  const auto give = [&](int times) {
    // Each turn gives once to each technology and then lets a day pass. Setting the points to 0
    // first keeps the gifts from adding up to a finished level.
    for (; times; --times)
      for (auto& [id, tech] : me().of<Guild>().techs) tech.set("techPoint", 0), ask("DonateResource", {{"entId", id}, {"pos", 3}});
    const std::string gift = me().user["userName"].text() + "捐献了50元宝";
    // Read before the day passes, as the next step may write newer events on top.
    EXPECT_EQ(diary()[0], gift);
    now += kDay;
    step();
  };
  EXPECT_EQ(post(), Guild::kRecruit);
  // Six days are not enough and the seventh is, although he bought something in between: the post
  // goes by what he has given in all, not by what is left. With 27 more days, 34 in all, he is an
  // elder.
  give(6);
  EXPECT_EQ(post(), Guild::kRecruit);
  ask("BuyGuildShopItem", {{"id", 1}});
  give(1);
  EXPECT_EQ(post(), Guild::kElite) << "what he has spent counts, too";
  give(27);
  EXPECT_EQ(post(), Guild::kElder);
}

TEST_F(PeopleTest, WhoIsBlockedDoesntComeUpToHim) {
  begin({{"as", "newcomer"}, {"usrLv", 20}, {"stepId", 100}});
  passHours(3);
  // Letters and fights are counted from told, requests for friendship from the server's list.
  // Clearing told doesn't touch that list, so the 0 at the end also means that requests from
  // blocked people are gone.
  const auto heard = [&] { return told["NewMailEvent"].size() + told["FightMsg"].size() + ask("GetApplyList")["applerList"].size(); };
  EXPECT_GT(heard(), 3u);
  for (auto& [id, who] : server.of<Crowd>().people) ask("AddToBlack", {{"targetUserId", id}});
  told.clear();
  passHours(3);
  EXPECT_EQ(heard(), 0u);
}

TEST_F(PeopleTest, SomebodySpeaksOnEachChannelAndIsFoundInTheHistoryLater) {
  begin({{"as", "newcomer"}, {"usrLv", 40}, {"towerStageId", 60}, {"stepId", 100}});
  ask("ApplyJoinGuild", {{"guildId", 102}});
  ASSERT_TRUE(until([&] { return me().user["guildId"].num() == 102; }));
  passHours(2);
  // Puts a piece of news into the paper; the step after it lets the server send it out.
  me().of<Paper>().tell(Paper::Conquest, {{"city", "建邺"}, {"country", "蜀"}, {"guild", "虎豹骑"}});
  step();
  const Value own = ask("ChatContext", {{"channelType", "guild"}, {"context", "末将来也"}});
  std::vector<std::string> said;
  std::set<std::string> channels;
  // Keeps the lines in the order they were heard, without private and system ones, which the
  // comparison with the history leaves out.
  for (auto& line : told["ChatContextRes"])
    if (const auto& channel = line["channelType"].text(); channel != "private" && channel != "system")
      channels.insert(channel), said.push_back(line["context"].text());
  EXPECT_EQ(channels, (std::set<std::string>{"country", "guild", "item", "notice", "world"}));
  const auto history = [&] {
    std::vector<std::string> all;
    for (const Value reply = ask("GetWorldMsgs"); auto& line : reply["contexts"].items()) all.push_back(line["context"].text());
    return all;
  };
  EXPECT_NE(history().back(), "末将来也") << "he has just heard it";
  login();
  const auto later = history();
  // Guards the comparison below, which walks back through as many lines as said has and would run
  // past the start of a shorter history.
  ASSERT_GT(later.size(), said.size());
  // Compared from the end, because the history may begin with lines from before he listened.
  EXPECT_TRUE(std::equal(said.rbegin(), said.rend(), later.rbegin()));
  ask("QuitGuild");
  const auto left = history();
  // What was said in the guild is no longer his to read once he has left it.
  EXPECT_EQ(std::ranges::count(left, "末将来也"), 0);
}
}  // namespace
