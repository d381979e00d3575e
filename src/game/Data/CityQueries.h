#pragma once
#include "game/Data/CBuildingsData.h"
#include "game/Tools/Table.h"

/// The player's buildings and what they yield.
class CityQueries {
 public:
  using Building = std::shared_ptr<data::CBuildingData>;

  /// The building's row of the static table.
  Row takeBuildConfig(int64_t entId) const;
  const Table& takeBuildConfig() const;
  /// The kind of building of that name, 0 if there is none.
  int64_t takeBuildEntId(std::string_view name) const;
  /// A building of the player, or nothing.
  Building takeBuildingByEnt(int64_t buiEntId) const;
  Building takeBuildingByName(std::string_view name) const { return takeBuildingByEnt(takeBuildEntId(name)); }
  Building takeBuildingById(int64_t casBuiId) const;
  /// All of them by kind.
  const std::vector<Building>& takeBuildingList() const;

  struct CityWall {
    int64_t level, curRange, nextLevelRange;
  };
  CityWall takeCityWall() const;

  /// Takes over what is left after the player collected wood or coins.
  void collectWood(const Value& reply) const;
  void collectCoin(const Value& reply) const;
  struct Resources {
    int64_t wood_total, wood_in_building, wood_up_speed, wood_limit;
    int64_t coin_total, coin_in_building, coin_up_speed, coin_limit;
  };
  Resources getResBuildingLayerData() const;

  /// A country by its id or by its `countryName`.
  Row takeNational(const Key& key) const;
  const Table& takeTowerFloors() const;
  /// The technologies of the academy.
  std::vector<Row> takeSchoolTechList() const;
};
