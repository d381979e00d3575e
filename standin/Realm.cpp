/*
 * Builds one player's world map from the WarCity table and keeps who holds each city. The
 * constructor deals out the cities by country first and calls settle() after that, since the
 * choice of a guild depends on the country. Battles change the map through take(), guilds through
 * handOver(). told() marks running battles in the same records and adds what WarDay and GoldNews
 * say of the present phase.
 */
#include "Realm.h"

#include <algorithm>

#include "GoldNews.h"
#include "Guild.h"
#include "WarDay.h"

namespace {
constexpr int64_t kCountries = 3;  // higher ones are powers of their own
}

Realm::Realm(Player& me) {
  constexpr std::pair<int64_t, int64_t> powers[] = {{11, 6}, {13, 8}, {15, 10}, {18, 13}, {19, 14}, {20, 15}, {21, 16}};
  // The starter's world: 0 is his country, 1 and 2 are the two others, nobody's is 长沙.
  constexpr std::pair<int64_t, int64_t> conquered[] = {{3, 0}, {20, 0}, {4, 1}, {10, 1}, {5, 2}, {7, 2}, {21, 2}, {9, -1}};
  for (const Row row : tables.requireConfig("config/Data/battle/WarCity"))
    if (const int64_t id = row.num("Id"); id != WarDay::kPass) {
      // Spreads the defence over 100 to 250 by the id alone: city 30 gets 100 + 210 % 151 = 159.
      cities.add({{"cityId", id}, {"defense", 100 + id * 7 % 151}});
      if (const int64_t country = row.num("defCountryId")) cities[id].set("countryId", country);
    }
  // cities[id] refuses an id without a record, so each one listed here must be in WarCity and must
  // not be the pass.
  for (auto [id, power] : powers) cities[id].set("countryId", power);
  // Without a country he counts as one of country 1; a 0 would come out of the sum below as
  // country 0.
  const int64_t own = std::max<int64_t>(1, me.user["countryId"].num());
  const bool starter = me.hasPast();
  if (starter)
    for (auto [id, further] : conquered) {
      // Counts round the three countries: own 2 and further 2 give (2 - 1 + 2) % 3 + 1 = 1.
      if (further < 0) cities[id].remove("countryId");
      else cities[id].set("countryId", (own - 1 + further) % kCountries + 1);
    }
  settle(me);
  for (const int64_t id : citiesOf(own))
    if (starter) cities[id].set("winName", "诸葛孔明");
}

void Realm::settle(Player& me) {
  for (int64_t country = 1; country <= kCountries; country++) {
    const auto guilds = guildsIn(me, country);
    for (const int64_t id : citiesOf(country)) {
      const bool capital = cityRow(id).num("type") == 1;
      Value& city = cities[id];
      // A guild of the country keeps its city. Otherwise a capital goes to the first guild and
      // another city to the second, if there is one. Without guilds the old name stays.
      const bool held = std::ranges::any_of(guilds, [&](auto& guild) { return guild["guildName"] == city["guildName"]; });
      if (!held && !guilds.empty()) city.set("guildName", guilds[!capital && guilds.size() > 1]["guildName"]);
    }
  }
}

void Realm::handOver(const Value& guildName, const Value& to) {
  for (auto& [id, city] : cities) {
    if (!(city["guildName"] == guildName)) continue;
    if (to.isNothing()) city.remove("guildName");
    else city.set("guildName", to);
  }
}

std::vector<int64_t> Realm::citiesOf(int64_t countryId) const {
  std::vector<int64_t> ids;
  for (auto& [id, city] : cities)
    if (city["countryId"].num() == countryId) ids.push_back(id);
  return ids;
}

bool Realm::borders(int64_t cityId, int64_t countryId) const {
  return qel::signup::borders(cityId, citiesOf(countryId), tables.requireConfig("config/Data/battle/WarCityRela"));
}

// Country 0, which is nobody's, and powers above 3 aren't protected: they can lose their last
// city.
bool Realm::isLast(int64_t cityId) const {
  const int64_t country = cities.get(cityId)["countryId"].num();
  return country && country <= kCountries && citiesOf(country).size() == 1;
}

// The defence is set even if the city stays with its holder; guild and governor change only
// together with the country. isLast() has to be asked before the country is overwritten, because
// it looks up the present holder.
bool Realm::take(int64_t cityId, int64_t countryId, const Value& guildName, const Value& governor, int64_t defense) {
  Value& city = cities[cityId];
  city.set("defense", defense);
  if (city["countryId"].num() == countryId || isLast(cityId)) return false;
  city.set("countryId", countryId);
  city.set("guildName", guildName);
  city.set("winName", governor);
  return true;
}

int64_t capitalOf(const Value& countryId) {
  for (const Row city : tables.requireConfig("config/Data/battle/WarCity"))
    if (city.num("type") == 1 && city["defCountryId"] == countryId) return city.num("Id");
  return 0;
}

std::string countryName(int64_t countryId) {
  const Row country = tables.takeConfig("config/Data/main/Country", countryId);
  return country.text("name").empty() ? country.text("king") + "军" : country.text("name") + "国";
}

Value Realm::told(Player& me) {
  auto& day = me.of<WarDay>();
  for (auto& [id, city] : cities) city.set("isWar", day.runs(id));
  const auto fiefs = day.fiefs();
  const auto mine = me.of<GoldNews>().phase();
  const int64_t byHand = day.nextByHand();  // a battle that developers begin is waited for like one of the day
  Value body{{"myCityId", me.user["cityId"]},
             {"myFiefId", me.user["fiefId"]},
             {"globalCitys", cities.list()},
             {"currPeriod", byHand ? WarDay::SignUp : day.period},
             {"endTime", byHand ? byHand : day.end},
             {"fiefStatus", fiefs.open},
             {"fiefaArriveTime", fiefs.end},
             {"goldStatus", mine.status},
             {"goldArriveTime", mine.end}};
  if (!day.signedUp.cityId) return body;
  body.set("userApplyId", day.signedUp.cityId);
  body.set("groupId", day.signedUp.group);
  return body;
}
