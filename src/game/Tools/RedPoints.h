#pragma once

/// Whether something waits for the player in a building that he doesn't look at.
class RedPoints {
 public:
  /// Some fragments in the bag are enough for a piece of equipment.
  static bool checkEquipFragment();
  /// Some technology of the academy can be studied now.
  static bool checkSchoolTech();
};
