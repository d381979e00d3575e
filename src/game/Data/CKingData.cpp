/*
 * Creates the player's records together with CKingData, so that pointers such as BagData and
 * heroSets are set before anything is parsed into them. A further record needs its place in the
 * initializer list and its header here, since make_shared requires the complete type.
 */
#include "game/Data/CKingData.h"

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CBuildingsData.h"
#include "game/Data/CCashPresentData.h"
#include "game/Data/CCommonUserData.h"
#include "game/Data/CConsumeBack.h"
#include "game/Data/CFundData.h"
#include "game/Data/CGetSignData.h"
#include "game/Data/CGodEquipBagData.h"
#include "game/Data/CHalfBuyData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingLvData.h"
#include "game/Data/CRechargeBack.h"
#include "game/Data/CSevenDayGiftData.h"
#include "game/Data/CTowerActData.h"
#include "game/Data/CUserMissionList.h"
#include "game/Data/CUserTechList.h"
#include "game/Data/DailyConsume.h"
#include "game/Data/DailyRecharge.h"
#include "game/Data/RechagreCount.h"

namespace data {
namespace {
/// Makes the record that a field asks for.
struct New {
  // The compiler deduces T from the field being initialised, so one stateless `make` serves them
  // all and each conversion yields a separate object.
  template <class T> operator std::shared_ptr<T>() const { return std::make_shared<T>(); }
} make;
}  // namespace

CKingData::CKingData()
    : BaseInfoData(make), BuildingsData(make), heroSets(make), BagData(make), GodEquipBagData(make), CommonUserData(make), TechList(make), MissionList(make),
      KingLvData(make), TowerActData(make), HalfBuyData(make), SevenDayGiftData(make), GetSignData(make), RechargeData(make), ConsumeData(make), FundData(make),
      CashPresentData(make), DailyConsume(make), DailyRecharge(make), RechagreCount(make) {}
}  // namespace data
