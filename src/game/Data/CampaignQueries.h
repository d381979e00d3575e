#pragma once
#include <vector>

#include "game/Tools/Table.h"

/// How far the player is in the campaign. There are two, each with chapters of its own: 1 is the normal one, 2 the elite one.
class CampaignQueries {
 public:
  /// The chapters of a campaign in their order.
  std::vector<Row> takeChapters(int64_t type) const;
  /// The chapter that many places further in the same campaign, or an empty row.
  Row takeChapterBeside(const Row& chapter, int steps) const;
  /// The id of the last chapter whose tenth stage was won, 0 for none.
  int64_t takeClearedChapter(int64_t type) const;
  /// The chapter of the other campaign that has to be won before this one, 0 for none.
  int64_t takeCrossNeed(const Row& chapter) const;
  bool meetsCrossNeed(const Row& chapter) const;

  // Of the campaign whose chapters the server told last
  /// The place of the chapter in which the player fights, counted from 1.
  size_t takeFightingPlace(int64_t type) const;
  bool isChapterOpen(const Row& chapter) const;
  /// The open chapters' ids as they stand on the pages of the chapter map, lane by lane.
  std::vector<int64_t> takeOpenChapters(int64_t type) const;
  /// True if a star chest or the reward of a passed chapter waits to be taken.
  bool hasChapterReward(const Row& chapter) const;
};
