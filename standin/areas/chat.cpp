// Chat: what the player says is heard and answered, and others say something now and then.
#include "standin/Chat.h"

#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Words.h"
#include "standin/Crowd.h"
#include "standin/GoldField.h"
#include "standin/Paper.h"
#include "standin/Requests.h"
#include "standin/WarDay.h"

namespace {
const char* const kLines[] = {
    "国战在即，诸位准时集合！",
    "谁有多余的武魂？",
    "求一位好友互送体力",
    "[@洛阳城下]见真章！",
    "恭喜主公又下一城",
    "新手求带，多谢各位前辈",
    "封地又被人打了，谁来帮忙",
    "刚抽到关羽，[%运气太好了]",
    "公会招人，三十级以上优先[href=JoinGuild,title=点击加入,param=#guild#]",
    "真武阁一百四十九层怎么过？求[href=User,title=赵子龙,param=2001]指点"};

/// Whether somebody has reason to say one of them. Only who is of a guild that the player may join calls for people.
bool says(const Player& me, const Value& who, int64_t line) {
  enum { Beginner = 5, Fief, Call = 8, Climber };
  constexpr int64_t kBeginner = 40, kHigh = 100, kAsked = 149;
  switch (line) {
    case Beginner: return who["usrLv"].num() < kBeginner;
    case Fief: return who["fiefId"].num();
    case Call: return who["guildId"].num() && !me.user["guildId"].num() && who["countryId"] == me.user["countryId"];
    case Climber: return who["towerNum"].num() >= kHigh && who["towerNum"].num() < kAsked;
    default: return true;
  }
}
/// One of them, the next that fits whoever says it.
std::string wordsOf(const Player& me, const Value& who, int64_t n) {
  for (n %= std::ssize(kLines); !says(me, who, n);) n = (n + 1) % std::ssize(kLines);
  return withNames(kLines[n], {{"guild", who["guildId"].toText()}});
}

/// The clips that players have sent.
struct Voices : MayBeLost {
  std::map<std::string, std::string> clips{{"drum", Files::read("res/sound/effect_drum.mp3").value_or("")}};
};

/// What others have to say to him in private, until he is there to hear it.
struct Whispers {
  Value::List answers;
  KEPT(answers)
  static void tell(Player& me) {
    for (auto& line : std::exchange(me.of<Whispers>().answers, {})) me.push("ChatContextRes", line);
  }
};

/// A line as it is stored, said by one of the crowd.
Value lineOf(const Value& who, const std::string& channel, const std::string& words) {
  Value line{{"channelType", channel}, {"fromUserId", who["userId"]}, {"fromUserName", who["userName"]}, {"context", words},
             {"vip", who["vipLv"]},    {"icon", who["icon"]},         {"country", who["countryId"]}};
  const std::pair<const char*, const char*> more[] = {{"guildPost", "guildPostId"}, {"fiefId", "fiefId"}, {"fiefCityId", "fiefCityId"}};
  for (auto [field, from] : more)
    if (who[from].num()) line.set(field, who[from]);
  return line;
}

Value somebody(Player& me, int64_t n) { return me.world.of<Crowd>().people.get(2001 + n % 60); }

/// For whom a channel is: the field with their country or guild, or "" for all.
std::string circleOf(const std::string& channel) { return channel == "country" ? "countryId" : channel == "guild" ? "guildId" : ""; }

/// What was said last on each channel for many to hear, the newest last.
struct Heard {
  explicit Heard(Player& me) {
    for (int i = 0; i < 2 * kMost; i++) {
      const Value who = somebody(me, i * 7);
      note(me, lineOf(who, who["countryId"] == me.user["countryId"] ? "country" : "world",
                      wordsOf(me, who, i * 3) + (i % 9 ? "" : " 兵贵神速，诸位切莫迟疑，迟则生变，悔之晚矣。")));
    }
  }
  void note(const Player& me, Value line) {
    const std::string channel = line["channelType"].text();
    if (const auto circle = circleOf(channel); !circle.empty()) line.set("channelId", me.user[circle]);
    else if (channel != "world" && channel != "item" && channel != "notice") return;
    lines.push_back(std::move(line));
    const auto isLike = [&](auto& one) { return one["channelType"].text() == channel; };
    if (std::ranges::count_if(lines, isLike) > kMost) lines.erase(std::ranges::find_if(lines, isLike));
  }
  /// As he was told it before his login, but for what was said in a country or a guild that he has left.
  Value history(const Player& me) const {
    Value told = Value::list();
    for (auto& line : before)
      if (const auto circle = circleOf(line["channelType"].text()); circle.empty() || line["channelId"] == me.user[circle]) told.push(line);
    return told;
  }
  Value::List lines, before;
  KEPT(lines)

 private:
  static constexpr int kMost = 30;
};

void tell(Player& me, const Value& line) {
  me.of<Heard>().note(me, line);
  me.push("ChatContextRes", line);
}

/// Somebody who is here says one of those lines, in the channels of country and guild one of them.
void say(Player& me, const std::string& channel, int64_t n) {
  const std::string circle = circleOf(channel);
  if (!circle.empty() && !me.user[circle].num()) return;
  const Value who = me.world.of<Crowd>().oneHere(me.world, circle, me.user[circle]);
  if (who.isNothing() || isBlocked(me, who["userId"])) return;
  Value line = lineOf(who, channel, wordsOf(me, who, n));
  if (channel == "private") line.set("toUserName", me.user["userName"]);
  tell(me, line);
}

const Area chat([] {
  on("GetWorldMsgs", [](Player& me, const Value&) { return answerWith("contexts", me.of<Heard>().history(me)); });
  on("ChatContext", [](Player& me, const Value& ask) {
    const std::string channel = ask["channelType"].text();
    if (trimmed(ask["context"].text()).empty() && !ask.has("voice")) throw Refusal("请输入内容!");
    if (channel == "world") me.pay(ent::xiaolaba, 1);
    if (channel == "item") me.pay(ent::qianlichuanyin, 1);
    Value line = lineOf(personOf(me), channel, ask["context"].text());
    if (ask.has("toUserName")) line.set("toUserName", ask["toUserName"]);
    if (ask.has("channelId")) line.set("channelId", ask["channelId"]);
    if (ask.has("voice")) {
      auto& clips = me.world.of<Voices>().clips;
      const std::string id = "clip-" + std::to_string(deviceTime());
      clips[id] = ask["voice"]["voice"].text();
      line.set("voice", Value{{"voiceId", id}, {"seconds", ask["voice"]["seconds"]}});
    }
    const int64_t n = me.world.chance(0, 59);
    if (channel == "private") {
      const Value partner = GoldField::named(me, ask["toUserName"]);
      if (!partner.isNothing()) {
        me.of<Whispers>().answers.push_back(lineOf(partner, "private", wordsOf(me, partner, n)));
        me.of<Whispers>().answers.back().set("toUserName", me.user["userName"]);
        me.later(3000, Whispers::tell, "whispers");
      }
    } else if (channel.starts_with("c_war")) {
      me.later(3000, answerInBattle);
    } else if (channel != "item") {
      me.later(3000, [channel, n](Player& me) { say(me, channel, n); });
    }
    me.of<Heard>().note(me, line);
    return line;
  });
  on("GetVoice", [](Player& me, const Value& ask) {
    const auto& clips = me.world.of<Voices>().clips;
    const auto clip = clips.find(ask["voiceId"].text());
    if (clip == clips.end()) throw Refusal("语音已过期");
    return Value{{"voiceId", ask["voiceId"]}, {"voice", clip->second}};
  });
  on("GetChatUser", [](Player& me, const Value& ask) {
    const Value who = GoldField::named(me, ask["userName"]);
    if (who.isNothing()) throw Refusal("没有找到该玩家");
    return Value{{"userId", who["userId"]}, {"userName", who["userName"]}, {"icon", who["icon"]},
                 {"sex", who["sex"]},       {"country", who["countryId"]}, {"vip", who["vipLv"]}};
  });
  on("GetOnline", [](Player& me, const Value& ask) {
    Value online;
    for (auto& user : ask["users"].items())
      if (const Value who = GoldField::named(me, user["userName"]); who["lastLoginTime"].num() > deviceTime())
        online.push(Value{{"userId", who["userId"]}, {"userName", who["userName"]}});
    return Value{{"users", online}};
  });

  // In the first minutes somebody speaks for all to hear, later now and then; the newcomer is left in peace.
  atLogin([](Player& me) {
    me.of<Heard>().before = me.of<Heard>().lines;
    for (const std::string channel : {"world", "country", "guild", "item"})
      nowAndThen(me, "says to " + channel, [channel](Player& me) { say(me, channel, me.world.chance(0, 9)); });
    me.later(8000, Whispers::tell, "whispers");
    nowAndThen(me, "whisper", [](Player& me) { say(me, "private", me.world.chance(0, 9)); });
    if (!isSought(me)) return;
    me.later(8000, [](Player& me) { say(me, "world", 0); });
    me.later(35000, [](Player& me) { say(me, "country", 6); });
    me.later(50000, [](Player& me) {
      me.push("ChatContextRes", {{"channelType", "system"}, {"fromUserId", 0}, {"context", "攻城掠地，就在今朝！国战报名后即可参战。"}});
    });
  });
});
}  // namespace

void speak(Player& me, const Value& who, const std::string& channel, const std::string& words) { tell(me, lineOf(who, channel, words)); }
void announce(Player& me, const std::string& words) {
  if (isSought(me)) tell(me, {{"channelType", "notice"}, {"fromUserId", 0}, {"context", words}});
}
