#pragma once
#include "Player.h"

/// The guild that a player belongs to, as he finds it when he joins: its members, three technologies on their way.
struct Guild {
  explicit Guild(Player& me);
  static constexpr int64_t kLeader = 1, kVice = 2, kElder = 3, kElite = 4, kRecruit = 5, kOfficer = 6;

  Value about;    // as "GetMyGuildData" tells it
  Value setting;  // as "GetGuildSetting" does
  int64_t contribution = 800, tallies = 30, bought = 0, heir = 0;
  int64_t spent = 0;    // of what he has contributed
  int64_t groupId = 0;  // his own corps
  int64_t won = 0, lost = 0;  // country wars that it has led this season, since he came
  bool founded = false;  // by himself
  bool greets = false;   // its notice waits for him
  bool admits = false;   // applicants within its limits are taken in at once, as he has chosen
  Rows techs{"entId"}, applicants{"inviteId"}, invited{"inviteId"};
  Value::List events;
  KEPT(about, setting, contribution, tallies, bought, heir, spent, groupId, won, lost, founded, greets, admits, techs, applicants, invited, events)
};

/// What his guild's technologies add to a yield, in percent, or to the speed of builders.
int64_t guildEffect(Player& me, const std::string& type);

/// All guilds as they are now, the highest first, the player's own included: {guildId, guildName, leaderName, guildLv, countryId,
/// memberNum, maxNum, construction, guildIntroduction, flagTypeId, guildFlag}.
Value::List guildCards(Player& me);
/// Those of a country: they hold its cities, fight its wars, fill its offices and take in its people.
Value::List guildsIn(Player& me, int64_t countryId);
