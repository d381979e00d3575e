#pragma once
#include "game/Data/CastleBuilder.h"

/// The builders of the castle, how long they take and what it costs to finish at once. A slot is one of the four places
/// of the builders' hall.
class BuilderQueries {
 public:
  using Builder = std::shared_ptr<data::CastleBuilder>;

  /// The builder types that may stand in a slot, the one to hire first.
  const std::vector<int>& takeBuilderType(int slot) const;
  /// Who stands there, or nothing.
  Builder takeBuilderInfo(int slot) const;
  Builder takeBuilderById(int64_t casBuilderId) const;
  /// True if he is idle.
  bool checkBuilderAvailable(const data::CastleBuilder& builder) const { return builder.status == 0 || builder.status == 3; }
  /// The idle ones, slot by slot.
  std::vector<Builder> takeBuilderAvailable() const;
  /// The id of an idle builder without a building, or 0.
  int64_t _takeABuilder() const;

  struct BuilderStatus {
    int64_t type;  // of the builder, or of the one to hire for an empty slot
    int64_t casBuilderId = 0;  // 0: the slot is empty
    int64_t state = 0, level = 0, rate = 0, expire = 0;
    std::string name, icon;
    bool working = false;
    struct {
      std::string name;
      int64_t level = 0, finishTime = 0;
    } building;  // while working
  };
  BuilderStatus takeBuilderStatus(int slot) const;
  /// His work is done: takes the building from him and fires the base info's signal 10024.
  void resetBuilderStatus(int64_t casBuilderId) const;

  /// Seconds until that building has that level with that builder, 0 if the table knows no time for it.
  int64_t takeBuildUpgradeTime(int64_t entId, int64_t level, int64_t casBuilderId) const;
  /// Ingots to finish a building at once, or a research.
  int64_t takeBuildingFastBuildCoast(double seconds, int64_t casBuilderId) const;
  int64_t takeTechFastBuildCoast(double seconds) const;
  /// The price between two points of the table of that kind (1 buildings, 2 research) lies on a line.
  static int64_t fastBuildCost(int kind, double seconds);
};
