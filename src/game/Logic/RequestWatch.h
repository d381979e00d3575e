#pragma once
#include <set>

#include "engine/Life.h"
#include "engine/Value.h"
#include "game/Tools/Updater.h"

/// Covers the screen while requests wait: those that must not be sent twice soon and until their own reply, all others
/// once nothing has come for a while and until anything comes. After 8 seconds "NET_MSG_TIMEOUT" tells that nothing will; a link
/// that has been silent all the while is taken for lost. The same is told of a single reply that stays away while others come.
class RequestWatch {
 public:
  RequestWatch();
  /// Forgets all requests and uncovers the screen.
  void clear();

 private:
  void sent(const Value& message);
  void received(const Value& message);
  void look();
  void cover(double delay);
  /// Tells that nothing will come for the requests up to that sign.
  void giveUp(int64_t sign);
  /// Gives the link up if nothing has been heard since the first of the requests that wait.
  void leaveDeafLink();

  std::set<int64_t> waiting_;  // signs of the requests that hold the overlay
  int64_t last_ = 0, givenUp_ = 0;  // the last request's sign, and the last one that was given up
  Ticker watch_;               // while something is unanswered and the screen is free
  double due_ = 0;
  double silentSince_ = 0;     // when the first request went out since anything was heard; 0 if none did
  bool covers_ = false;        // the watch holds the overlay
  Life life_;
};
