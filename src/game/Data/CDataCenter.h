#pragma once
#include "game/Data/BuilderQueries.h"
#include "game/Data/CampaignQueries.h"
#include "game/Data/CityQueries.h"
#include "game/Data/DataCache.h"
#include "game/Data/EntityRules.h"
#include "game/Data/GuildRules.h"
#include "game/Data/ItemQueries.h"
#include "game/Data/ShopRules.h"

namespace data {
struct CBaseInfoData;
struct CHeroSets;
}

/// Answers what screens ask of the player's records and the static tables together, each group of questions in a base
/// class with a file of its own. Keeps nothing itself but the data cache.
class CDataCenter
    : public CityQueries,
      public BuilderQueries,
      public ItemQueries,
      public EntityRules,
      public GuildRules,
      public ShopRules,
      public CampaignQueries {
 public:
  DataCache& cache() { return dataCache_; }
  /// The session's state is cleared: empties the cache, whose listeners stay.
  void reset() { dataCache_.clearData(); }

  std::shared_ptr<data::CBaseInfoData> takeMCKingBaseInfo() const;
  std::shared_ptr<data::CHeroSets> takeMCHeroInfo() const;
  int64_t getMyUserId() const;
  bool isMe(int64_t userId) const { return userId && userId == getMyUserId(); }
  /// True if either of them is given (not 0, not "") and the player's own.
  bool isThisMe(int64_t userId, std::string_view userName = {}) const;

 private:
  DataCache dataCache_;
};

namespace qel {
inline std::shared_ptr<CDataCenter> dataCenter;
}
