// The world's daily paper.
#include "standin/Paper.h"

#include <algorithm>

#include "engine/Clock.h"
#include "standin/Activities.h"
#include "standin/Chat.h"
#include "standin/Crowd.h"
#include "standin/Realm.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kMost = 12;  // days that can be read

Row templateOf(int64_t eventId) { return tables.takeConfig("config/Data/main/worldeventtemplate", eventId); }

const Area paper([] {
  on("GetWorldEventFirstList", [](Player& me, const Value& ask) {
    // Today counts as one of the twelve: on day 100 the list goes back to day 89, or to the
    // server's first day if that is later.
    const int64_t today = dayNow(), first = std::max(dayOf(me.user["serverStartTime"].num()), today - kMost + 1);
    Value days;
    for (int64_t day = today; day >= first; day--) {
      // There is always a first event, since of adds a notice and a tale even to a day without
      // news.
      const Value first = me.of<Paper>().of(day).at(0);
      days.push({{"dayTag", day}, {"firstEventId", first["eventId"]}, {"title", first["title"]}});
    }
    return answerWith("eventList", page(days, ask["pageNo"]));
  });
  on("GetWorldEventList", [](Player& me, const Value& ask) { return answerWith("eventList", page(me.of<Paper>().of(ask["dayTag"].num()), ask["pageNo"])); });
  on("GetCanSendNote", [](Player& me, const Value&) { return Value{{"canSendNote", me.user["stepId"].num() > 0}}; });
  on("SendWorldNote", [](Player& me, const Value& ask) {
    // His note appears in the next day's paper, whose entry is made here if it doesn't exist yet.
    auto& tomorrow = me.of<Paper>().days[dayNow() + 1];
    auto* note = tomorrow.find("eventId", Paper::Note);  // a later one takes its place
    if (!note) note = &tomorrow.add({{"eventId", Paper::Note}});
    for (auto name : {"title", "content"}) note->set(name, ask[name]);
  });
});
}  // namespace

// Replaces each #mark# by its name. The search goes on behind the inserted name, so a name that
// contains its own mark can't keep the loop running. For "city" six characters go, the four
// letters and both signs.
std::string withNames(std::string words, const Value& names) {
  for (auto& [mark, name] : names.fields())
    for (size_t at = 0; (at = words.find("#" + mark.text() + "#", at)) != words.npos; at += name.text().size())
      words.replace(at, mark.text().size() + 2, name.text());
  return words;
}

/// The starter's world has had its wars: each city that somebody holds was won or kept on one of the last days.
Paper::Paper(Player& me) : me_(me) {
  if (!me.hasPast()) return;
  constexpr int64_t kDays = 6;
  for (auto& [id, city] : me.of<Realm>().cities)
    if (city.has("guildName")) {
      const Row row = cityRow(id);
      // A holder other than the country the city belongs to by default must have conquered it.
      const bool won = city["countryId"].num() != row.num("defCountryId");
      // Spreads the wars over today and the five days before: city 8 gets 8 % 6 = 2 days ago.
      // Giving the day also avoids the announcement that the shorter tell makes.
      tell(dayNow() - id % kDays, won ? Conquest : Defence,
           {{"city", row["cityName"]}, {"country", countryName(city["countryId"].num())}, {"guild", city["guildName"]}});
    }
}

void Paper::tell(int64_t eventId, const Value& names) {
  tell(dayNow(), eventId, names);
  // Only conquests by his own country are announced. The countries are compared by name, because
  // names carries no id.
  if (eventId == Conquest && names["country"].text() == countryName(me_.user["countryId"].num()))
    announce(me_, withNames(templateOf(eventId).text("defaultContent"), names));
}
void Paper::tell(int64_t day, int64_t eventId, const Value& names) {
  const Row row = templateOf(eventId);
  // The names go in before the search below, which uses the finished title to tell the same event
  // only once a day.
  const Value title = withNames(row.text("defaultTitle"), names);
  // On day 100 this drops day 88 and older, which leaves just the days that the list can show.
  std::erase_if(days, [](auto& old) { return old.first <= dayNow() - kMost; });
  if (auto& told = days[day]; !told.find("title", title))
    told.add({{"eventId", eventId}, {"title", title}, {"content", withNames(row.text("defaultContent"), names)}});
}

/// Beside what has happened each day has a notice, and a tale that nobody need believe.
Value Paper::of(int64_t day) const {
  constexpr int64_t kNotices = 3, kTales = 6;
  const auto found = days.find(day);
  Value::List events = found == days.end() ? Value::List() : found->second.list().items();
  // Lower eventIds come first and so make the headline; events of one kind keep the order in which
  // they were told.
  std::stable_sort(events.begin(), events.end(), [](auto& a, auto& b) { return a["eventId"].num() < b["eventId"].num(); });
  const auto& cities = tables.requireConfig("config/Data/battle/WarCity");
  // The city follows from the day, so it is the same each time that day is read.
  const Value names{{"username", playerName(day)}, {"city", cities.at(size_t(day) % cities.size())["cityName"]}};
  // Added after the sorting, so they close the page. On day 100 they are Notices + 1 and Tales +
  // 4.
  for (const int64_t id : {Notices + day % kNotices, Tales + day % kTales})
    events.push_back({{"id", id},
                      {"eventId", id},
                      {"title", withNames(templateOf(id).text("defaultTitle"), names)},
                      {"content", withNames(templateOf(id).text("defaultContent"), names)}});
  return Value::list(std::move(events));
}
