/*
 * Answers which campaign chapters are open, cleared or have an award waiting, by joining the
 * chapter and stage tables with the player's progress. Nothing is stored here: progress is read
 * from `KingData` and `WarData` at the time of the call, so both must be set. A closed chapter
 * opens by two tests, its place among those of its type and its need from the other type.
 */
#include "game/Data/CampaignQueries.h"

#include <algorithm>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWarData.h"
#include "game/Tools/Tools.h"

using namespace qel;

namespace {
constexpr int64_t kElite = 2;

// Places count from 1, so that 0 can mean not found.
size_t placeOf(const std::vector<Row>& chapters, int64_t id) {
  const auto found = std::find_if(chapters.begin(), chapters.end(), [id](const Row& chapter) { return chapter.num("id") == id; });
  return found == chapters.end() ? 0 : size_t(found - chapters.begin()) + 1;
}
}  // namespace

std::vector<Row> CampaignQueries::takeChapters(int64_t type) const { return Tools->takeConfigByProperty("config/Data/main/riskparentscene", "type", type); }

// Steps go by id, so leaving the range of a type meets another type or no row, and both give an
// empty row.
Row CampaignQueries::takeChapterBeside(const Row& chapter, int steps) const {
  const Row other = Tools->takeConfig("config/Data/main/riskparentscene", chapter.num("id") + steps);
  return other.num("type") == chapter.num("type") ? other : Row();
}

int64_t CampaignQueries::takeClearedChapter(int64_t type) const {
  const auto& king = *KingData->BaseInfoData;
  const int64_t stage = type == kElite ? king.maxSceneId_2 : king.maxSceneId_1;
  const Row row = Tools->takeConfig("config/Data/main/riskscene", stage);
  if (!row) return 0;
  // A stage id ending in 0 closes its chapter: stage 30 of chapter 3 gives 3, and stage 31 of
  // chapter 4 still gives 3.
  return stage % 10 == 0 ? row.num("parentId") : row.num("parentId") - 1;
}

int64_t CampaignQueries::takeCrossNeed(const Row& chapter) const {
  const auto needs = chapter.ids("prevSceneId");
  // The second id is the need from the other type; without it the need is 0, which is met even
  // with nothing cleared.
  return needs.size() > 1 ? needs[1] : 0;
}

bool CampaignQueries::meetsCrossNeed(const Row& chapter) const {
  return takeCrossNeed(chapter) <= takeClearedChapter(chapter.num("type") == kElite ? 1 : kElite);
}

size_t CampaignQueries::takeFightingPlace(int64_t type) const {
  const auto chapters = takeChapters(type);
  const auto& records = WarData->RiskData->parentList;
  for (auto& [id, record] : records)  // the lowest id first
    if (!record->isPass)
      if (const size_t place = placeOf(chapters, id)) return place;
  // With no unpassed record of this type, the number of records counts as chapters passed. For 3
  // records among 10 chapters, `chapters[3]` is the fourth: the place is 4 if its need is met,
  // else 3.
  const size_t passed = records.size();
  // No records give place 1 and a full set gives the last place; this also keeps the index below
  // in range.
  if (passed == 0 || passed >= chapters.size()) return std::max<size_t>(1, std::min(passed, chapters.size()));
  return meetsCrossNeed(chapters[passed]) ? passed + 1 : passed;
}

bool CampaignQueries::isChapterOpen(const Row& chapter) const {
  // A record is proof enough, whatever the place or the need.
  if (WarData->RiskData->parentList.get(chapter.num("id"))) return true;
  const int64_t type = chapter.num("type");
  return placeOf(takeChapters(type), chapter.num("id")) <= takeFightingPlace(type) && meetsCrossNeed(chapter);
}

// The ids come in the order of the pages and their lanes, not sorted.
std::vector<int64_t> CampaignQueries::takeOpenChapters(int64_t type) const {
  std::vector<int64_t> open;
  for (auto& page : Tools->takeConfigByProperty("config/Data/main/riskscenenew", "type", type))
    for (ColumnName lane : {ColumnName("pos1"), ColumnName("pos2"), ColumnName("pos3"), ColumnName("pos4")})
      for (int64_t id : page.ids(lane))
        if (const Row chapter = Tools->takeConfig("config/Data/main/riskparentscene", id); chapter && isChapterOpen(chapter)) open.push_back(id);
  return open;
}

bool CampaignQueries::hasChapterReward(const Row& chapter) const {
  const auto record = WarData->RiskData->parentList.get(chapter.num("id"));
  if (!record) return false;
  // An award waits while its stars are reached and its field is still 0.
  const auto waits = [&](ColumnName stars, int64_t taken) { return record->totalStar >= chapter.num(stars) && taken == 0; };
  return waits("star1", record->starAward1) || waits("star2", record->starAward2) || waits("star3", record->starAward3) ||
         (record->isPass && !record->passAward);
}
