#pragma once
#include "Player.h"

/// The world map as it lies before a player: who holds which city. The starter's country has 建邺 and 襄阳.
struct Realm {
  explicit Realm(Player& me);
  /// The body of "GetGlobalCity".
  Value told(Player& me);
  /// A city stands as a war has left it. Who has won it holds it from now on, but no country loses its last one.
  /// Tells whether it has changed hands.
  bool take(int64_t cityId, int64_t countryId, const Value& guildName, const Value& governor, int64_t defense);
  /// Has each city of a country held by a guild of it.
  void settle(Player& me);
  /// All cities of a guild go to another one, or to the same under its new name; to nobody where no name is given.
  void handOver(const Value& guildName, const Value& to);
  std::vector<int64_t> citiesOf(int64_t countryId) const;
  /// Whether a country holds a neighbour of that city.
  bool borders(int64_t cityId, int64_t countryId) const;
  /// Whether it is all that one of the three countries has left.
  bool isLast(int64_t cityId) const;

  Rows cities{"cityId"};  // as "GetGlobalCity" has them
  KEPT(cities)
};

/// What WarCity says of a city.
inline Row cityRow(int64_t cityId) { return tables.takeConfig("config/Data/battle/WarCity", cityId); }
/// The capital of a country, or 0.
int64_t capitalOf(const Value& countryId);
/// A country as people speak of it, or a power of its own.
std::string countryName(int64_t countryId);
