#pragma once
#include <set>

#include "engine/Life.h"
#include "engine/Value.h"

/// Puts chat messages into the data cache's "ChatHistory", but none of ignored players, and notices into the broadcast bar. Who writes in
/// private becomes the latest partner.
class ChatIntake {
 public:
  ChatIntake();

 private:
  void take(const Value& message);
  void announce(const Value& message);
  /// Keeps the newest lines of each channel, and of each partner.
  static void filterChatHistory();
  int64_t count_ = 0;
  Life life_;
};

namespace qel {
/// The players whose chat is ignored.
inline std::set<int64_t> blackList;

/// A chat line as "ChatHistory" has it: with its line breaks, and not without end.
Value keptLine(Value line);
}
