/*
 * Composes a batch of invented comments and shows them one by one. showBarrage() builds the batch
 * and starts a ticker; next() hands one comment per tick to the hook and files its node by number.
 * Once the batch is used up and no node is left, the feed pauses and starts over with a new batch.
 * `barrageUpdater_` holds either the ticker or the pause, so stopBarrage() ends both.
 */
#include "game/Logic/BarrageFeed.h"

#include <algorithm>

#include "engine/Format.h"
#include "engine/Node.h"
#include "game/Logic/Hooks.h"
#include "game/Tools/Tools.h"
#include "game/config/EntityName.h"

namespace {
constexpr int kPeriod = 30, kPause = 45;  // frames between two comments, and before the feed begins anew
constexpr Color kWhite{255, 255, 255};

std::string randomName(TableName men, TableName women, int sex) {
  const Table& names = qel::Tools->requireConfig(sex == 0 ? men : women);
  // The draw runs from 1 to the size, both included, and is shifted to an index from 0.
  return names.size() == 0 ? "" : names.at(size_t(qel::Tools->random(1, int(names.size()))) - 1).text("name");
}
}  // namespace

std::optional<float> BarrageFeed::getBarrageLastInitPosOfHeight(int lane) const {
  const auto end = heightPos_.find(lane);
  return end == heightPos_.end() ? std::nullopt : std::optional(end->second);
}

// An entry with an empty reference doesn't count as a comment on the screen.
bool BarrageFeed::beNoBarrage() const {
  return std::none_of(barrageCashe_.begin(), barrageCashe_.end(), [](auto& entry) { return bool(entry.second); });
}

std::string BarrageFeed::getLastName(int sex) { return randomName("config/Data/Lastnameman", "config/Data/Lastnamewoman", sex); }
std::string BarrageFeed::getFirstName(int sex) { return randomName("config/Data/Nameman", "config/Data/Namewoman", sex); }

std::string BarrageFeed::getRandomSysHeroName() {
  // Gathered at the first call and kept from then on, so the hero table is gone through once.
  static const auto names = [] {
    std::vector<std::string> best;
    for (auto hero : qel::Tools->requireConfig("config/Data/hero/SysHero"))
      if (hero.num("evaluate") == 4 || hero.num("evaluate") == 5) best.push_back(hero.text("name"));
    return best;
  }();
  return names.empty() ? "" : names[size_t(qel::Tools->random(1, int(names.size()))) - 1];
}

// Works on its own copy of the rows: each chosen one is taken out, which keeps the result free of
// repeats and the caller's list whole.
std::vector<Row> BarrageFeed::randomByWeight(std::vector<Row> rows, int n) {
  std::vector<Row> chosen;
  while (n-- > 0 && !rows.empty()) {
    int total = 0;
    // Summed anew in each round, since the last choice took its weight along.
    for (auto& row : rows) total += int(row.num("weight"));
    int left = qel::Tools->random(1, std::max(total, 1));
    // With weights 1, 3, 6 and a draw of 4, the first row leaves 3 and the second 0, so the second
    // is chosen; it wins for draws 2 to 4.
    auto place = std::find_if(rows.begin(), rows.end(), [&](auto& row) { return (left -= int(row.num("weight"))) <= 0; });
    // If all remaining weights are 0, the draw of 1 is never used up and the result stays shorter
    // than n.
    if (place == rows.end()) break;
    chosen.push_back(*place);
    rows.erase(place);
  }
  return chosen;
}

const std::array<std::vector<Row>, 4>& BarrageFeed::getBarrageData() {
  // Filled only while all four lists are empty; a second pass would double the rows. Types outside
  // 1 to 4 are left out.
  if (std::all_of(barrage_.begin(), barrage_.end(), [](auto& rows) { return rows.empty(); }))
    for (auto row : qel::Tools->requireConfig("config/Data/main/barrage"))
      if (const auto type = row.num("type"); type >= 1 && type <= 4) barrage_[size_t(type) - 1].push_back(row);
  return barrage_;
}

std::vector<BarrageFeed::Comment> BarrageFeed::compose() {
  auto& [places, heroes, speeches, chatter] = getBarrageData();
  const auto some = [](const std::vector<Row>& rows, int least, int most) {
    // An empty list is returned as it is, because there would be no valid range from 1 to 0 to
    // draw from.
    return rows.empty() ? rows : qel::Tools->getRadomValuesFromTable(rows, qel::Tools->random(least, most));
  };
  const auto somebody = [] {
    const int sex = qel::Tools->random(0, 1);
    return getLastName(sex) + getFirstName(sex);
  };
  std::vector<Comment> comments;
  for (auto& row : some(places, 1, int(places.size()))) {
    // `where` may list several places with commas; one of them is drawn for the comment.
    const auto where = qel::Tools->split(row.text("where"), ",");
    comments.push_back({"[" + where[size_t(qel::Tools->random(1, int(where.size()))) - 1] + "]" + somebody() + row.text("content"), false});
  }
  for (auto& row : some(heroes, 1, int(heroes.size()))) comments.push_back({somebody() + fill(row.text("content"), {getRandomSysHeroName()}), false});
  for (auto& row : some(speeches, 0, 1)) comments.push_back({row.text("name") + ":" + row.text("content"), false});
  // Only this kind is plain and thus white; the three above appear in yellow.
  for (auto& row : randomByWeight(chatter, qel::Tools->random(0, int(chatter.size())))) comments.push_back({somebody() + ":" + row.text("content"), true});
  return qel::Tools->getRadomValuesFromTable(comments, -1);
}

void BarrageFeed::showBarrage() {
  // Clears the old ticker and nodes first, since the numbers begin at 1 again and would clash with
  // those still filed.
  stopBarrage();
  comments_ = compose();
  shown_ = 0;
  barrageUpdater_ = qel::updater->continue_(life_.guard([this] { next(); }), kPeriod);
}

void BarrageFeed::next() {
  if (shown_ < comments_.size()) {
    // Counted up before use, so the first comment has the number 1. If the hook yields no node,
    // the comment is skipped.
    const auto& comment = comments_[shown_++];
    if (const auto node = qel::hooks::makeBarrage(int64_t(shown_), comment.text, comment.plain ? kWhite : qel::config::Color::yellow))
      baCached(int64_t(shown_), node);
  } else if (beNoBarrage()) {
    // Takes the ticker away before the pause is stored in its place; otherwise next() would go on
    // ticking and start further pauses.
    stopBarrage();
    barrageUpdater_ = qel::Tools->doLater(kPause, life_.guard([this] { showBarrage(); }));
  }
}

void BarrageFeed::stopBarrage(bool keep) {
  qel::updater->remove(std::exchange(barrageUpdater_, {}));
  baDisCachedAll(keep);
}

void BarrageFeed::baDisCached(int64_t id, bool keep) {
  // The entry leaves the map before its node is removed, so a removal that reports back here finds
  // nothing more to do.
  const auto comment = barrageCashe_.extract(id);
  if (comment && comment.mapped() && !keep) comment.mapped()->remove();
}

void BarrageFeed::baDisCachedAll(bool keep) {
  while (!barrageCashe_.empty()) baDisCached(barrageCashe_.begin()->first, keep);
  // Afterwards these lanes report 0, not nothing, so a new batch starts without the ends of the
  // last.
  for (int lane : {3, 4, 5}) heightPos_[lane] = 0;
}
