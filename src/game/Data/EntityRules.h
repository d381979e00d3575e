#pragma once
#include <map>

#include "game/Tools/Tools.h"

/// What an entity costs, needs and does, and which features the player has unlocked.
class EntityRules {
 public:
  /// The kind of an entity, such as "BUILDING"; "" for an id that names none.
  const std::string& takeEntityType(int64_t entId) const { return qel::Tools->takeEntityType(entId); }
  /// The row that describes an entity, and its kind.
  std::pair<Row, std::string> takeEntityConfig(int64_t entId) const { return qel::Tools->takeEntityConfig(entId); }

  /// What reaching a level costs ({needEntId, needEntNum}), and what it requires ({needEntId, needLevel}).
  std::vector<Row> takeEntityConsumeConfig(int64_t entId, int64_t level) const;
  std::vector<Row> takeEntityLimitConfig(int64_t entId, int64_t level) const;
  /// False if there are no requirements at all, or if a building that the player has is below the level it must have.
  bool checkEntityLimitCanDo(const std::vector<Row>& limits) const;
  /// What an entity yields at a level, in `para1` to `para3`: `takeEffect(10201001, 1, "MONEY_CAPACITY")`.
  Row takeEffect(int64_t entId, int64_t level, std::string_view effKey) const { return qel::Tools->takeEffect(entId, level, effKey); }

  /// Whether the player may use a feature, and its row: `desc` tells him what is missing.
  struct Unlock {
    bool open = true;
    Row row;
    explicit operator bool() const { return open; }
  };
  /// A feature without a row is open.
  Unlock checkFeatureUnlock(int64_t funcId) const;
  /// The same for the feature that a building stands for.
  Unlock checkBuildingUnlock(int64_t buiEntId) const;
  /// The gate before a feature or a building: whether it is open; if not, a toast says what is missing.
  bool isOpen(int64_t funcId) const { return passes(checkFeatureUnlock(funcId)); }
  bool isBuildingOpen(int64_t buiEntId) const { return passes(checkBuildingUnlock(buiEntId)); }

  /// A general parameter's row, with its value in `paraValue`.
  Row takeConfigSysParam(std::string_view name) const { return qel::Tools->takeConfig("config/Data/main/SysPara", name); }
  Row takeFiefConfig(int64_t id) const { return qel::Tools->takeConfig("config/Data/battle/Fief", id); }
  Row takeHeroConfig(int64_t sysHeroId) const { return qel::Tools->takeConfig("config/Data/hero/SysHero", sysHeroId); }

 private:
  static bool passes(const Unlock& unlock);
};
