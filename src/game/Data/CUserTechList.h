#pragma once
#include "game/Data/CData.h"

namespace data {
/// A technology; `finishTime` is there while it is being researched.
struct UserTech : Record<UserTech> {
  INTS(entId, level, finishTime)
};

/// The researched technologies. Every change sends "onTechChanged".
struct CUserTechList : Record<CUserTechList> {
  Keyed<UserTech> utList{this, "utList", "entId", Keyed<UserTech>::kClear};
  /// Adds or changes the one technology that the body tells of, itself or in its field `tech`.
  void add(const Value& body);
  void onParsed(int msgId = 0) override;
};
}  // namespace data
