#pragma once
#include <string>
#include <vector>

#include "engine/Pixels.h"
#include "walk/Area.h"

class Window;

/// A walk through the game that keeps a picture of every screen on the way, so that we look at them: from the start to the
/// city, then through one area after the other. It draws only what it keeps, and hurries.
class Walk {
 public:
  /// The pictures go into that folder; without one nobody walks. With `only` it visits that area alone.
  Walk(std::string folder, const std::string& only);
  /// True if somebody walks: frames then need neither be drawn nor take a player's time.
  bool on() const { return !folder_.empty(); }
  /// Goes on by a frame; true at the end of the road.
  bool ended(Window& window);
  /// True unless every stop was reached and nothing went wrong on the way.
  bool failed() const { return on() && (failed_ || faulty_ || area_ < areas_.size()); }

 private:
  bool take(const walk::Stop& stop, Window& window);
  void keep(const Pixels& picture, const std::string& name);
  void miss(const walk::Stop& stop, Window& window);
  void nextArea();

  const std::string folder_;
  std::vector<std::string> areas_;
  size_t area_ = 0, stop_ = 0;
  bool failed_ = false, hidden_ = false;  // hidden: on the way to the only area, without pictures
  bool faulty_ = false;                   // something went wrong, but the walk goes on
  int wait_ = 0;                          // frames until it sets out
  double since_ = -1;                     // when it first wanted to set out for this stop
  bool away_ = false;                     // it has set out
  int frames_ = 0;                        // since it was reached
  Pixels strip_;
};
