#pragma once
#include "game/Data/CData.h"

namespace data {
/// Hands the events of a running war to whoever is connected to their number, and keeps nothing of them.
struct CGVGMsgDespatcher : Record<CGVGMsgDespatcher> {
  static constexpr std::initializer_list<int> kPushes{10378, 10380, 10382, 10384, 10386, 10388, 10390, 10392, 10406, 10408, 10410, 10412, 10414,
                                                      10416, 10418, 10420, 10426, 10428, 10430, 10432, 10434, 10436, 10546, 10550, 10596, 10630};
  CGVGMsgDespatcher() {
    announces({10374});
    announces(kPushes);
  }
  void parse(const Value& body, int msgId) { trigger(msgId, body); }
};
}  // namespace data
