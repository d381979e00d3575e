#pragma once
#include "Player.h"

/// The daily paper of the world, which tells what has happened in it: `me.of<Paper>().tell(Paper::Conquest, {{"city", "建邺"}})`.
struct Paper {
  /// By the ids of worldeventtemplate.
  enum Event {
    Conquest = 40000,
    Defence,
    BestFighter,
    Champion = 40007,
    NewChancellor,
    NewCommandant,
    CityRaised,
    GuildRaised = 40012,
    Tales = 40014,
    Note = 49001,
    Notices
  };

  explicit Paper(Player& me);
  /// Has it in today's paper, once. `names` are those that the event's words have marks for: city, country, guild, username.
  void tell(int64_t eventId, const Value& names);
  void tell(int64_t day, int64_t eventId, const Value& names);
  /// All of a day, what matters most first.
  Value of(int64_t day) const;

  std::map<int64_t, Rows> days;  // {id, eventId, title, content} by the day
  KEPT(days)

 private:
  Player& me_;
};

/// Has something in the news of his country: {eventId, title, content}.
void tellCountry(Player& me, Value event);
/// The same for an event of CountryEventText, with its words and its award; `of` is the city or whatever it is about.
void tellCountry(Player& me, int64_t eventId, const Value& of = {});

/// A table's words with names in the place of their marks, as #username#.
std::string withNames(std::string words, const Value& names);
