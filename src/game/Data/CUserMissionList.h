#pragma once
#include "game/Data/CData.h"

namespace data {
/// An open mission; `id` is what a claim names, `missionId` its row of the mission table.
struct CUserMissionInfo : Record<CUserMissionInfo> {
  INTS(id, missionId, userId)
  INTS(status)  // 1: completed, the award can be claimed
  INTS(num1, num2, num3, num4, num5)
};

/// The player's missions; they leave only when their award is claimed.
struct CUserMissionList : Record<CUserMissionList> {
  Keyed<CUserMissionInfo> missionList{this, "missionList", "missionId"};
  /// A mission was claimed: it goes, the ones that follow it come.
  void add(const Value& body);
  /// A mission was completed.
  void update(const Value& body);
};
}  // namespace data
