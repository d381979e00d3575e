#pragma once
#include "game/Data/CData.h"

namespace data {
/// One ladder of presents: the count reached and the steps claimed.
struct CPresentType : Record<CPresentType> {
  INTS(presentChildType, curNum)
  IDS(hasrwdIds)
};

/// The ingot presents of one type, as screens see them: gold mine, country war or fiefs.
struct CCashView {
  int64_t presentType = 0, isOpen = 0;
  std::map<int64_t, std::shared_ptr<CPresentType>> nums;  // by child type
  void Gain(const Value& body);
};

/// The ingot presents last asked for. Each fill puts a new view of its type into the player's root.
struct CCashPresentData : Record<CCashPresentData> {
  INTS(presentType, isOpen)
  Keyed<CPresentType> nums{this, "nums", "presentChildType"};
  /// A step was claimed, of whichever type.
  void Gain(const Value& body);
  void init() override { forget(); }  // earlier views keep their entries
  void onParsed(int msgId) override;
};
}  // namespace data
