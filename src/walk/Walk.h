#pragma once
#include <string>

class Window;

/// A walk through the game that keeps a picture of every screen on the way, so that we look at them.
class Walk {
 public:
  /// The pictures go into that folder; without one nobody walks.
  explicit Walk(std::string folder);
  /// Goes on by a frame; true at the end of the road or where it is blocked.
  bool ended(Window& window);
  /// True unless the whole road was walked.
  bool failed() const;

 private:
  std::string folder_;
  size_t stop_ = 0;
  double since_ = -1;      // when the last stop was left
  double reachedAt_ = -1;  // when the present one was reached
  bool failed_ = false;
};
