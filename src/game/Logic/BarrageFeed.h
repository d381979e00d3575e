#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/Life.h"
#include "engine/Ref.h"
#include "engine/Value.h"
#include "game/Tools/Table.h"
#include "game/Tools/Updater.h"

/// The comments of invented players that drift over the first combats.
class BarrageFeed {
 public:
  /// Starts the feed on the running scene, anew if it runs.
  void showBarrage();
  /// Stops it. The comments are removed unless `keep` says that their scene goes anyway.
  void stopBarrage(bool keep = false);

  // For the comments
  void baCached(int64_t id, const Ref<Node>& comment) { barrageCashe_[id] = comment; }
  /// Forgets a comment, and removes it unless told to keep it.
  void baDisCached(int64_t id, bool keep = false);
  void baDisCachedAll(bool keep = false);
  bool beNoBarrage() const;
  /// Where the last comment of a lane (3, 4 or 5) ends, in pixels; nothing while there was none.
  void setBarrageLastInitPosOfHeight(int lane, float x) { heightPos_[lane] = x; }
  std::optional<float> getBarrageLastInitPosOfHeight(int lane) const;

  /// The rows of the four types.
  const std::array<std::vector<Row>, 4>& getBarrageData();
  /// A random surname or given name: a man's for sex 0, else a woman's.
  static std::string getLastName(int sex);
  static std::string getFirstName(int sex);
  /// The name of a random hero of the two best classes.
  static std::string getRandomSysHeroName();
  /// At most n different rows, those of greater `weight` more likely.
  static std::vector<Row> randomByWeight(std::vector<Row> rows, int n);

 private:
  struct Comment {
    std::string text;
    bool plain;
  };
  std::vector<Comment> compose();
  void next();

  std::array<std::vector<Row>, 4> barrage_;
  std::map<int64_t, Ref<Node>> barrageCashe_;
  std::map<int, float> heightPos_;
  std::vector<Comment> comments_;
  size_t shown_ = 0;
  Ticker barrageUpdater_;
  Life life_;
};
