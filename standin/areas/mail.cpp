// The mail box.
#include "engine/Clock.h"
#include "standin/Crowd.h"
#include "standin/GoldField.h"
#include "standin/Letters.h"
#include "standin/Requests.h"

namespace {
// The numbers matter: they are stored in the letters and compared with the type that a request
// asks for.
enum Type { Player_, System, Saved };
// The order is tied to the enum in writes, which names the first four by their index.
constexpr struct {
  const char *title, *content;
} letters[] = {{"国战在即", "主公，国战在即，可愿与我并肩出征？"},
               {"求助", "阵中缺一员猛将，主公可有良策指点？"},
               {"互送体力", "愿与主公结为好友，每日互送体力！"},
               {"公会招人", "本会虚位以待，主公若有意，随时可来一叙。"},
               {"久仰大名", "闻主公近日战功赫赫，特来道贺！"}};

/// Whether somebody has reason to write that: only his own country's people call him to war or to their guild, and no friend asks to be one.
bool writes(Player& me, const Value& who, size_t letter) {
  enum { War, Advice, Friendship, Recruiting };
  const bool compatriot = who["countryId"] == me.user["countryId"];
  if (letter == Friendship) return !isFriend(me, who["userId"]);
  if (letter == Recruiting) return compatriot && who["guildId"].num() && !me.user["guildId"].num();
  // Advice and the fifth letter pass for anybody, so the search for a fitting letter always ends.
  return letter != War || compatriot;
}

// read is stored as the status: 0 is unread, 1 is read.
Value letterOf(const Value& who, const std::string& title, const std::string& content, int64_t time, bool read) {
  return {{"type", Player_},           {"status", read},         {"title", title}, {"content", content}, {"sendDttm", time}, {"senderName", who["userName"]},
          {"senderId", who["userId"]}, {"sendIcon", who["icon"]}};
}

/// The game itself writes, with things to take out.
Value giftLetter(const std::string& title, const std::string& content, int64_t time, bool read, const Value& items) {
  Value letter = letterOf({{"userName", "清瑶"}, {"userId", 1}, {"icon", "hero_head_diaochan_0"}}, title, content, time, read);
  letter.set("type", System);
  letter.set("items", items);
  return letter;
}

struct Mails {
  explicit Mails(Player& me) {
    if (!me.hasPast()) return;
    const int64_t minute = 60000, hour = 60 * minute, day = 24 * hour,
                  ages[] = {minute,    20 * minute, 2 * hour, 5 * hour, 9 * hour, 14 * hour, 20 * hour,
                            28 * hour, 2 * day,     3 * day,  4 * day,  5 * day,  6 * day,   26 * day};
    const char* const titles[] = {"征讨军饷", "国战犒赏", "活动奖励", "维护补偿", "[@登基]大典"};
    // Counts down from the oldest, so that within each type the later letters stand further back
    // in the box. GetMessages relies on that order.
    for (int i = 13; i >= 0; i--) {
      // Six things in the newest letter, two in the third and one in the oldest, which is 26 days
      // old; the others bring nothing.
      const int things = i == 0 ? 6 : i == 2 ? 2 : i == 13 ? 1 : 0;
      // Only the two newest, 0 and 1, are still unread.
      add(giftLetter(titles[i % 5], "主公的将士凯旋归来，特备薄礼，请主公笑纳。\\n[@愿主公早日一统天下！]", deviceTime() - ages[i], i > 1, gifts(things)));
      const Value& who = me.world.of<Crowd>().people.get(2001 + i * 3);
      add(letterOf(who, letters[i % 5].title, letters[i % 5].content, deviceTime() - ages[i] - hour, true));
    }
  }
  Value& add(Value mail) { return all.add(std::move(mail)); }
  static Value gifts(int count) {
    const int64_t things[] = {30010001, 30010088, 30010081, 30010058, 30010059, 30010002};
    Value items;
    // The amounts go 1, 3, 5 and so on. count may be 6 at most, the length of the list above.
    for (int i = 0; i < count; i++) items.push(Value{{"itemId", things[i]}, {"num", 1 + i * 2}, {"status", 1}, {"pos", i}});
    return items;
  }
  /// Takes one attachment, or all that are left.
  static void take(Player& me, Value& mail, const Value& pos) {
    // The loop works on copies, so the list is built anew and put back at the end. Things already
    // taken stay in it with status 0, and asking again for them gives nothing.
    Value items;
    for (Value item : mail["items"].items()) {
      if (item["status"].num() == 1 && (pos.isNothing() || item["pos"] == pos)) {
        me.gain(item["itemId"], item["num"].num());
        item.set("status", 0);
      }
      items.push(item);
    }
    mail.set("items", items);
  }
  /// The game's letters go after a week, those that brought things after thirty days. Whatever is saved or still has something stays.
  void tidy() {
    const auto waits = [](auto& item) { return item["status"].num() == 1; };
    // Walks over a list fetched beforehand, since letters are removed from all on the way.
    for (const Value letters = all.list(); auto& mail : letters.items()) {
      const auto& items = mail["items"].items();
      const int64_t days = items.empty() ? 7 : 30;
      // A letter with something left stays however old it is. The starter's 26 day old one can go
      // four days later, once its thing is taken.
      if (mail["type"].num() != System || mail["save"].truthy() || std::any_of(items.begin(), items.end(), waits)) continue;
      if (deviceTime() - mail["sendDttm"].num() >= days * 86400000) all.remove(mail["msgId"]);
    }
  }
  /// Somebody's letter, which comes at that time.
  void write(const Value& who, const std::string& title, const char* content, int64_t time) { coming.add(letterOf(who, title, content, time, false)); }
  // Two separate lists: a letter waits in coming under an id of its own and gets its msgId only
  // when it moves to all.
  Rows all{"msgId"}, coming;
  KEPT(all, coming)
};

const Area mail([] {
  atTime(&Mails::coming, "sendDttm", [](Player& me, Value& come) {
    auto& mails = me.of<Mails>();
    // Copied first, because the row itself is removed in the next step.
    Value letter = come;
    mails.coming.remove(letter["id"]);
    letter.remove("id");
    // The time of arrival replaces the planned one, which may have passed while he was away.
    letter.set("sendDttm", deviceTime());
    mails.add(letter);
    me.push("NewMailEvent", {{"type", Player_}});
  });
  on("GetMessages", [](Player& me, const Value& ask) {
    // Requests with a startId or endId only turn pages, and nothing should vanish between two
    // pages.
    if (!ask.has("startId") && !ask.has("endId")) me.of<Mails>().tidy();  // the box was opened
    Value::List found;
    // endId asks for older letters and startId for newer ones, both without the named letter
    // itself. Each find goes to the front, so the newest comes first.
    for (auto& [id, mail] : me.of<Mails>().all)
      if (mail["type"] == ask["type"] && (!ask.has("endId") || id < ask["endId"].num()) && (!ask.has("startId") || id > ask["startId"].num()))
        found.insert(found.begin(), mail);
    Value mails;
    // Ten at most, while total counts all that were found.
    for (size_t i = 0; i < found.size() && i < 10; i++) mails.push(found[i]);
    return mails.size() ? Value{{"mails", mails}, {"total", found.size()}} : Value{{"total", 0}};
  });
  on("SetMailRead", [](Player& me, const Value& ask) { me.of<Mails>().all[ask["msgId"]].set("status", 1); });
  on("GetMailItem", [](Player& me, const Value& ask) { Mails::take(me, me.of<Mails>().all[ask["msgId"]], ask["pos"]); });
  on("ChargedAllRwd", [](Player& me, const Value&) {
    Value ids;
    // Letters whose things were all taken before are named as well, since their list isn't empty;
    // take gives nothing more for them.
    for (auto& [id, mail] : me.of<Mails>().all)
      if (mail["items"].size()) {
        Mails::take(me, mail, {});
        ids.push(id);
      }
    return Value{{"ids", ids}};
  });
  on("DelMail", [](Player& me, const Value& ask) {
    for (auto& id : ask["msgIds"].items()) me.of<Mails>().all.remove(id);
    return Value{{"msgIds", ask["msgIds"]}};
  });
  on("SaveMail", [](Player& me, const Value& ask) {
    auto& mails = me.of<Mails>();
    // Copied before the original is marked, so the copy doesn't get the save mark from this
    // request.
    Value copy = mails.all[ask["msgId"]];
    // The mark keeps tidy from removing the original.
    mails.all[ask["msgId"]].set("save", 1);
    copy.remove("msgId");
    // The attachments stay with the original alone, otherwise they could be taken twice.
    copy.remove("items");
    copy.set("type", Saved);
    copy.set("status", 1);
    if (copy["senderId"].num() <= 2) copy.set("senderName", "");
    mails.add(copy);
    me.push("NewMailEvent", {{"type", Saved}});
  });
  on("CancelSaveMail", [](Player& me, const Value& ask) {
    auto& mails = me.of<Mails>();
    Value& source = mails.all[ask["msgId"]];
    source.set("save", 0);
    // Nothing links the copy to its original, so it is found by the time and title that both
    // share.
    for (auto& [id, mail] : mails.all)
      if (mail["type"].num() == Saved && mail["sendDttm"] == source["sendDttm"] && mail["title"] == source["title"]) {
        // id belongs to the row that is about to go, so its value is kept for the answer.
        // Returning at once also ends the walk over the changed list.
        const int64_t copy = id;
        mails.all.remove(copy);
        return Value{{"saveMsgId", copy}};
      }
    return Value::table();
  });
  on("SendMail", [](Player& me, const Value& ask) {
    // Checks every name first: a single unknown one refuses the whole letter.
    for (auto& name : ask["userNames"].items())
      if (GoldField::named(me, name).isNothing()) throw Refusal("没有名为" + name.text() + "的玩家");
    // Only the first one addressed will answer, 15 seconds later.
    const Value who = ask["userNames"].size() ? GoldField::named(me, ask["userNames"].at(0)) : Value();
    if (who.isNothing()) return;
    const std::string answer = "回复:", title = ask["title"].text();
    me.of<Mails>().write(who, title.starts_with(answer) ? title : answer + title, "来信已阅，甚合我意。", deviceTime() + 15000);
  });

  atLogin([](Player& me) {
    me.later(1000, [](Player& me) {  // what came while he was away
      // Stops at the first unread letter, so there is one event at most.
      for (auto& [id, mail] : me.of<Mails>().all)
        if (mail["status"].num() == 0) return me.push("NewMailEvent", {{"type", mail["type"]}});
    }, "mailbox");
    nowAndThen(me, "letter", [](Player& me) {
      const Value who = me.world.of<Crowd>().oneHere(me.world);
      if (isBlocked(me, who["userId"])) return;
      auto letter = size_t(me.world.chance(0, int64_t(std::size(letters)) - 1));
      while (!writes(me, who, letter)) letter = (letter + 1) % std::size(letters);
      me.of<Mails>().write(who, letters[letter].title, letters[letter].content, deviceTime());
    });
  });
});
}  // namespace

void sendGift(Player& me, const std::string& title, const std::string& content, const Value& awards) {
  constexpr size_t kRoom = 6;  // in a letter
  // The first part is sent even without awards, as a letter with nothing in it. 14 awards make
  // three letters of 6, 6 and 2.
  for (int64_t part = 1; part == 1 || page(awards, part, kRoom).size(); part++) {
    Value items;
    // pos starts from 0 in each letter, since take looks for it within one letter only.
    for (const Value some = page(awards, part, kRoom); auto& award : some.items())
      items.push({{"itemId", award["itemId"]}, {"num", award["itemNum"]}, {"status", 1}, {"pos", items.size()}});
    me.of<Mails>().add(giftLetter(title, content, deviceTime(), false, items));
  }
  // One event for all the parts together.
  me.push("NewMailEvent", {{"type", System}});
}
