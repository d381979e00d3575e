// Friends, their gifts of stamina, applications, the blacklist, and sparring.
#include "engine/Clock.h"
#include "standin/Bottle.h"
#include "standin/Crowd.h"
#include "standin/Deeds.h"
#include "standin/GoldField.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"

namespace {
// Keeps a player's friends, applicants, blacklist and the people he has asked as rows by `userId`,
// and answers the requests that move people between them. Rows are copies made by `entryOf`, so
// `asTheyAre` looks each person up again before a list is shown. Three clocks drive the rest:
// midnight renews the gifts, `asked` comes due by its `time`, and a login starts chance
// applications and challenges. Sparring keeps its fight and answers with the id alone.
constexpr int kMost = 50;

/// A player as the lists of friends have him.
Value entryOf(const Value& who) {
  Value entry{
      {"userId", who["userId"]},
      {"userName", who["userName"]},
      {"icon", who["icon"]},
      {"userLevel", who["usrLv"]},
      {"countryId", who["countryId"]},
      {"vipLevel", who["vipLv"]},
      {"powerNum", who["power"]},
      {"towerNum", who["towerNum"]},
      {"lastLoginTime", who["lastLoginTime"]},
      {"isGift", 0}};
  // The field is left out altogether for somebody without a guild.
  if (!who["guildName"].text().empty()) entry.set("guildName", who["guildName"]);
  return entry;
}

struct Friends {
  explicit Friends(Player& me) {
    if (!me.hasPast()) return;
    const auto& people = me.world.of<Crowd>().people;
    // The ids run 2001, 2004 and so on to 2073. Neither the applicants 2005 and 2008 nor the
    // blocked 2050 fall on that step, so nobody starts in two lists.
    for (int i = 0; i < 25; i++) list.add(entryOf(people.get(2001 + i * 3)));
    for (int id : {2005, 2008}) applied.add(entryOf(people.get(id)));
    black.add(entryOf(people.get(2050)));
  }
  Rows list{"userId"}, applied{"userId"}, black{"userId"};
  Rows asked{"userId"};  // each agrees at his `time`
  KEPT(list, applied, black, asked)
  /// The day's gifts may go out, and each friend's come into the bottle.
  void renew(Player& me) {
    for (auto& [id, row] : list) row.set("isGift", 0);
    auto& stamina = me.of<Bottle>().stamina;
    // A negative stamina counts as 0 first, and the sum stops at 30: 4 with five friends gives 14,
    // while 25 friends fill it from any start.
    stamina = std::min<int64_t>(30, std::max<int64_t>(0, stamina) + 2 * int64_t(list.size()));
  }

  /// Refuses when the list is full, with those who may still agree.
  void requireRoom(size_t others = 0) const {
    // With 45 friends, `others` of 4 still passes and 5 refuses.
    if (list.size() + others >= kMost) throw Refusal("好友已满！");
  }

  Value friends(Player& me) const {
    Value own = entryOf(personOf(me)), all;
    // In the player's own row, which comes first, `isGift` carries the stamina in his bottle and
    // not a mark as in the other rows.
    own.set("isGift", me.of<Bottle>().stamina);
    own.set("lastLoginTime", deviceTime() + 3600000);
    all.push(own);
    for (auto& row : asTheyAre(me, list).items()) all.push(row);
    return all;
  }
  /// People of one of his lists, with the level that they have by now, and when they were last here.
  static Value asTheyAre(Player& me, const Rows& rows) {
    Value all = Value::list();
    for (auto& [id, row] : rows) {
      const Value who = GoldField::person(me, id);
      // Somebody who can't be found is shown as he was stored. `isGift` is copied over because
      // `entryOf` sets it to 0.
      all.push(who.isNothing() ? row : entryOf(who)).set("isGift", row["isGift"]);
    }
    return all;
  }
};

/// The player's troop against somebody's; the fight is kept for whoever watches.
Value spar(Player& me, const Value& userId) {
  constexpr int kSparring = 2;
  const Value rival = GoldField::person(me, userId.num());
  if (rival.isNothing()) throw Refusal(1000);
  // The random number goes into `fight`, so the same two sides needn't end the same way twice.
  return Value{{"combatId", keepFight(me.world, fight(troopOf(me), lineUp(rival), unsigned(me.world.chance(1, 1000))), kSparring)}};
}

}  // namespace

// Friends is hidden in the unnamed namespace, so other sources can ask about it only through these
// three functions.
bool isFriend(Player& me, const Value& userId) { return !me.of<Friends>().list.get(userId.num()).isNothing(); }
bool isBlocked(Player& me, const Value& userId) { return !me.of<Friends>().black.get(userId.num()).isNothing(); }
int64_t friendsOf(Player& me) { return int64_t(me.of<Friends>().list.size()); }

namespace {
const Area friends([] {
  atMidnight(&Friends::renew);
  atTime(&Friends::asked, "time", [](Player& me, Value& one) {
    auto& mine = me.of<Friends>();
    const Value who = GoldField::person(me, one["userId"].num());
    // The list may have filled since he was asked, so the limit is tested again; then he is
    // dropped without a word.
    if (!who.isNothing() && mine.list.size() < kMost) mine.list.add(entryOf(who));
    // The row goes whether or not he was added, and last, since `one` comes by reference and is
    // read above.
    mine.asked.remove(one["userId"]);
  });
  on("GetFriendList", [](Player& me, const Value&) {
    auto& mine = me.of<Friends>();
    return Value{{"friendNum", mine.list.size()}, {"maxFriendNum", kMost}, {"friendList", mine.friends(me)}};
  });
  on("GetBlackList", [](Player& me, const Value&) { return answerWith("blackList", Friends::asTheyAre(me, me.of<Friends>().black)); });
  on("GetBlackIdList", [](Player& me, const Value&) {
    Value ids;
    for (auto& [id, row] : me.of<Friends>().black) ids.push(id);
    return answerWith("userId", ids);
  });
  on("GetApplyList", [](Player& me, const Value&) { return answerWith("applerList", Friends::asTheyAre(me, me.of<Friends>().applied)); });
  on("GetRecommendUsers", [](Player& me, const Value&) {
    // Hides the outer `kMost`: here it limits the recommendations, not the friends.
    constexpr size_t kMost = 8;
    Rows some("userId");
    // The number of tries is bounded, so a crowd made up of friends and blocked people can't hold
    // the loop forever; the answer may then have fewer than eight.
    for (int tries = 0; tries < 100 && some.size() < kMost; tries++) {
      const Value who = me.world.of<Crowd>().oneHere(me.world), id = who["userId"];
      if (!isFriend(me, id) && !isBlocked(me, id) && id != me.user["userId"]) some.add(entryOf(who));
    }
    return answerWith("recommendUserList", some.list());
  });
  on("SearchUser", [](Player& me, const Value& ask) {
    const Value who = GoldField::named(me, ask["userName"]);
    // An unknown name gets an empty table as its answer, not a refusal.
    return who.isNothing() ? Value::table() : Value{{"userInfo", entryOf(who)}};
  });

  on("ApplyFriend", [](Player& me, const Value& ask) {  // who is asked agrees after a while
    auto& mine = me.of<Friends>();
    // Those already asked count as well, since each takes a place when he agrees.
    mine.requireRoom(mine.asked.size());
    mine.asked.add({{"userId", ask["targetUserId"]}, {"time", deviceTime() + 10000}});
    return Value{{"targetUserId", ask["targetUserId"]}};
  });
  on("AcceptApply", [](Player& me, const Value& ask) {
    auto& mine = me.of<Friends>();
    mine.requireRoom();
    // The row is added to the friends before it is removed from `applied`, where it is read.
    mine.list.add(mine.applied[ask["targetUserId"]]);
    mine.applied.remove(ask["targetUserId"]);
    return Value{{"targetUserId", ask["targetUserId"]}, {"friendNum", mine.list.size()}};
  });
  on("RefuseApply", [](Player& me, const Value& ask) {
    me.of<Friends>().applied.remove(ask["targetUserId"]);
    return Value{{"targetUserId", ask["targetUserId"]}};
  });
  on("AcceptAll", [](Player& me, const Value&) {
    auto& mine = me.of<Friends>();
    mine.requireRoom();
    // Stops when the list is full and leaves the others waiting: with 48 friends and five
    // applicants, two are added and three remain.
    while (mine.applied.size() && mine.list.size() < kMost) {
      // `auto` without a reference copies the entry, so `row` and `id` outlive its removal.
      const auto [id, row] = *mine.applied.begin();
      mine.list.add(row);
      mine.applied.remove(id);
    }
    return Value{{"friendNum", mine.list.size()}};
  });
  on("RefuseAll", [](Player& me, const Value&) { me.of<Friends>().applied = Rows("userId"); });
  on("RemoveFriend", [](Player& me, const Value& ask) {
    auto& mine = me.of<Friends>();
    mine.list.remove(ask["targetUserId"]);
    return Value{{"targetUserId", ask["targetUserId"]}, {"friendNum", mine.list.size()}};
  });
  on("AddToBlack", [](Player& me, const Value& ask) {
    const Value who = GoldField::person(me, ask["targetUserId"].num());
    if (who.isNothing()) throw Refusal(1000);
    // His application goes too, so `AcceptAll` can't make a friend of somebody just blocked.
    me.of<Friends>().applied.remove(who["userId"]);
    return Value{{"info", me.of<Friends>().black.add(entryOf(who))}};
  });
  on("ReleaseFromBlack", [](Player& me, const Value& ask) {
    me.of<Friends>().black.remove(ask["targetUserId"]);
    return Value{{"targetUserId", ask["targetUserId"]}};
  });
  on("ReleaseAll", [](Player& me, const Value&) { me.of<Friends>().black = Rows("userId"); });
  on("GiftToFriend", [](Player& me, const Value& ask) {
    // The mark lasts until `renew` clears it at midnight.
    me.of<Friends>().list[ask["targetUserId"]].set("isGift", 1);
    return Value{{"targetUserId", ask["targetUserId"]}};
  });
  on("GiftAll", [](Player& me, const Value&) {
    for (auto& [id, row] : me.of<Friends>().list) row.set("isGift", 1);
  });

  // Sparring: each request that either side accepts is fought.
  on("AcceptFight", [](Player& me, const Value& ask) {
    requireTroop(me);
    return spar(me, ask["targetUserId"]);
  });
  on("RefuseFight", [](Player&, const Value&) {});
  // "spar" is the name under which `FightApply` puts off its answer.
  on("CancelFight", [](Player& me, const Value&) { me.stop("spar"); });
  on("FightApply", [](Player& me, const Value& ask) {
    requireTroop(me);
    // The id is copied into the lambda, because `ask` belongs to a request that is over when the
    // answer comes. The troop is required beforehand, so a player without one hears it at once.
    me.later(4000, [who = ask["targetUserId"]](Player& me) {
      // One of two equal chances: he accepts and the fight is pushed, or he refuses.
      if (me.world.chance(0, 1)) me.push("FightCombatMsg", spar(me, who));
      else me.push("FightRefuseMsg");
    }, "spar");
    return Value{{"targetUserId", ask["targetUserId"]}};
  });

  atLogin([](Player& me) {
    // Does nothing when nobody is waiting, so it can be called at login and after each new
    // application alike.
    const auto tell = [](Player& me) {
      if (me.of<Friends>().applied.size()) me.push("NotifyEvent", {{"notifyType", "NewFriendApp"}});
    };
    me.later(1000, tell, "applications");  // those that still wait
    nowAndThen(me, "wants to be a friend", [tell](Player& me) {
      const Value who = me.world.of<Crowd>().oneHere(me.world);
      // Friends and blocked people may be drawn too; the turn then passes without an application.
      if (isFriend(me, who["userId"]) || isBlocked(me, who["userId"])) return;
      me.of<Friends>().applied.add(entryOf(who));
      tell(me);
    });
    // Only the challenge is pushed and nothing is stored. The fight takes place if `AcceptFight`
    // comes back with this id.
    nowAndThen(me, "wants to spar", [](Player& me) {
      const Value who = me.world.of<Crowd>().oneHere(me.world);
      if (!isBlocked(me, who["userId"])) me.push("FightMsg", {{"targetUserId", who["userId"]}, {"userName", who["userName"]}});
    });
  });
});
}  // namespace
