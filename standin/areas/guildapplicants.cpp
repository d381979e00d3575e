// Who wants to join the player's guild, and whom it has invited.
#include <algorithm>

#include "engine/Clock.h"
#include "standin/Chat.h"
#include "standin/Crowd.h"
#include "standin/GuildWork.h"
#include "standin/Requests.h"

namespace guilds {
namespace {
// Brings people of the crowd into the player's guild, either because they applied or because he
// invited them. Some time after awaitApplicants is called, apply adds applicants, admit takes
// those within the chosen limits, and a notice goes out if somebody is still waiting. Each way in
// ends in takeIn, which demands room, strikes the person from both lists and enlists him. Callers
// that handle several people, or act on a timer, test isFull themselves first, so that a full
// guild passes people over instead of refusing.
constexpr int64_t kMinute = 60000;

/// So many more want to join, at first people of his country who have no guild. Each has asked that long before the next.
void apply(Player& me, size_t num, int64_t apart) {
  auto& guild = me.of<Guild>();
  std::vector<const Value*> others;
  for (auto& [id, who] : me.world.of<Crowd>().people)
    if (who["guildId"] != me.user["guildId"] && who["guildPostId"].num() != Guild::kLeader && guild.applicants.get(id).isNothing()) others.push_back(&who);
  const auto comesFirst = [&](const Value* who) { return (*who)["countryId"] == me.user["countryId"] && !(*who)["guildId"].num(); };
  // The partition puts those who come first at the front; free counts how many of them are left.
  int64_t free = std::partition(others.begin(), others.end(), comesFirst) - others.begin();
  const int64_t first = guild.events.back()["time"].num();  // a new guild's is its founding
  for (size_t i = 0; i < num && !others.empty(); i++) {
    // While free lasts, the draw stays within the front part. With 2 free among 5, the draws span
    // 0 to 1, then 0 to 0, then 0 to 2 over the three others left. The erase below keeps the
    // order, so the front part stays in front.
    const auto one = others.begin() + me.world.chance(0, (free ? free-- : int64_t(others.size())) - 1);
    const Value& who = **one;
    guild.applicants.add({{"inviteId", who["userId"]},
                          {"userName", who["userName"]},
                          {"userLv", who["usrLv"]},
                          {"powerNum", who["power"]},
                          {"applyTime", std::max(first, deviceTime() - int64_t(i) * apart)}});
    others.erase(one);
  }
}
/// Has somebody who applied or was invited join the player's guild.
void takeIn(Player& me, int64_t id) {
  // Comes before any change, so that a refusal leaves both lists as they were.
  requireRoom(me);
  auto& guild = me.of<Guild>();
  // The same person may have applied and been invited, so he must go from both.
  for (auto* list : {&guild.applicants, &guild.invited}) list->remove(id);
  Value& who = me.world.of<Crowd>().people[id];
  enlist(who, me);
  who.set("guildPostId", Guild::kRecruit);
  who.set("joined", deviceTime());
  log(me, who["userName"].text() + "加入了公会");
}
/// Does so with the applicants within the limits for which he has chosen that.
void admit(Player& me) {
  auto& guild = me.of<Guild>();
  const Value waiting = guild.applicants.list(), limits = guild.setting["setting"];
  for (auto& one : waiting.items()) {
    const Value& who = me.world.of<Crowd>().people[one["inviteId"]];
    // Room is asked anew for each, as every takeIn fills a place. Level and tower come from the
    // crowd, since the application itself holds no towerNum. A limit of 30 lets in level 30.
    if (guild.admits && !isFull(me) && who["usrLv"].num() >= limits["userLv"].num() && who["towerNum"].num() >= limits["towerLv"].num())
      takeIn(me, one["inviteId"].num());
  }
}
const Area applicants([] {
  on("PermitUserApply", [](Player& me, const Value& ask) { takeIn(me, ruled(me, User).applicants[ask["id"]]["inviteId"].num()); });
  on("RefuseUserApply", [](Player& me, const Value& ask) { ruled(me, User).applicants.remove(ask["id"]); });
  on("PermitUserApplyAll", [](Player& me, const Value&) {  // as many as there is room for
    const Value all = ruled(me, User).applicants.list();
    // A full guild is refused only if somebody waits. If it fills up during the loop, the rest
    // simply stay on the list.
    if (all.size()) requireRoom(me);
    for (auto& who : all.items())
      if (!isFull(me)) takeIn(me, who["inviteId"].num());
  });
  on("RefuseUserApplyAll", [](Player& me, const Value&) { ruled(me, User).applicants = Rows("inviteId"); });
  on("GetUserApply", [](Player& me, const Value& ask) { return answerWith("userList", page(ruled(me, User).applicants.list(), ask["pageNo"])); });
  on("GetInviteUser", [](Player& me, const Value& ask) { return answerWith("userList", page(ruled(me, User).invited.list(), ask["pageNo"])); });
  on("InviteUserJoinGuild", [](Player& me, const Value& ask) {
    const Value who = me.world.of<Crowd>().find({}, ask["userName"]);
    if (who.isNothing()) throw Refusal("没有找到该玩家");
    if (who["guildId"] == me.user["guildId"]) throw Refusal("该玩家已在公会中");
    auto& guild = ruled(me, User);
    requireRoom(me);
    guild.invited.add({{"inviteId", who["userId"]},
                       {"userName", who["userName"]},
                       {"userLv", who["usrLv"]},
                       {"powerNum", who["power"]},
                       {"applyTime", deviceTime() + kMinute}});  // when he comes
  });
  // An invitation comes due a minute after it was sent. By then the player may have left his
  // guild, the guild may be full or the invited person may lead one, so all three are checked
  // here.
  atTime(&Guild::invited, "applyTime", [](Player& me, Value& invited) {
    const int64_t id = invited["inviteId"].num();
    const bool leads = me.world.of<Crowd>().people[id]["guildPostId"].num() == Guild::kLeader;
    if (me.user["guildId"].num() && !leads && !isFull(me)) takeIn(me, id);
  });
  on("CancelInvite", [](Player& me, const Value& ask) { ruled(me, User).invited.remove(ask["inviteId"]); });
  on("SendBroadCast", [](Player& me, const Value&) {
    ruled(me, Broadcast);
    awaitApplicants(me, true);
    speak(me, personOf(me), "world",
          "公会[@" + me.user["guildName"].text() + "]诚招各路豪杰！[href=JoinGuild,title=点击加入,param=" + me.user["guildId"].toText() + "]");
  });
  on("ChangeGuildAutoPermit", [](Player& me, const Value& ask) {
    Value permit = ask["permitInfo"];
    // The new settings replace the old as a whole, so a limit missing from the request is carried
    // over first.
    for (auto field : {"userLv", "towerLv"})
      if (!permit.has(field)) permit.set(field, ruled(me, AutoPermit).setting["setting"][field]);
    auto& guild = ruled(me, AutoPermit);
    guild.setting.set("setting", permit);
    guild.admits = permit["isOpen"].truthy();
    // Applies to those already waiting. It reads both the limits and admits, so these must be set
    // before.
    admit(me);
  });
});
}  // namespace

void awaitApplicants(Player& me, bool called) {
  constexpr size_t kAtFirst = 12, kByCall = 3;
  me.later(15000, [called](Player& me) {
    // Asked only when the delay is over, since his post may have changed meanwhile.
    if (!may(me, User)) return;
    auto& guild = me.of<Guild>();
    if (called) apply(me, kByCall, 0);
    else if (!guild.applicants.size()) apply(me, kAtFirst, 7 * 60 * kMinute);
    admit(me);
    if (guild.applicants.size()) notify(me, "NewGuildApply");
  }, called ? "called" : "applicants");
}
}  // namespace guilds
