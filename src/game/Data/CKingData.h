#pragma once
#include <memory>

namespace data {
struct CBaseInfoData;
struct CBuildingsData;
struct CHeroSets;
struct CBagData;
struct CGodEquipBagData;
struct CCommonUserData;
struct CUserTechList;
struct CUserMissionList;
struct CKingLvData;
struct CTowerActData;
struct CHalfBuyData;
struct CSevenDayGiftData;
struct CGetSignData;
struct CRechargeBack;
struct CConsumeBack;
struct CFundData;
struct CCashPresentData;
struct CCashView;
struct DailyConsume;
struct DailyRecharge;
struct RechagreCount;

/// The player's own state: one record for each area of it, all there from the start. A new login gets a new root, so
/// reach the records through `qel::KingData` each time; who needs one over a message holds it by its shared pointer.
struct CKingData {
  CKingData();

  std::shared_ptr<CBaseInfoData> BaseInfoData;
  std::shared_ptr<CBuildingsData> BuildingsData;
  std::shared_ptr<CHeroSets> heroSets;
  std::shared_ptr<CBagData> BagData;
  std::shared_ptr<CGodEquipBagData> GodEquipBagData;
  std::shared_ptr<CCommonUserData> CommonUserData;
  std::shared_ptr<CUserTechList> TechList;
  std::shared_ptr<CUserMissionList> MissionList;
  std::shared_ptr<CKingLvData> KingLvData;
  std::shared_ptr<CTowerActData> TowerActData;
  std::shared_ptr<CHalfBuyData> HalfBuyData;
  std::shared_ptr<CSevenDayGiftData> SevenDayGiftData;
  std::shared_ptr<CGetSignData> GetSignData;
  std::shared_ptr<CRechargeBack> RechargeData;
  std::shared_ptr<CConsumeBack> ConsumeData;
  std::shared_ptr<CFundData> FundData;
  std::shared_ptr<CCashPresentData> CashPresentData;
  std::shared_ptr<data::DailyConsume> DailyConsume;
  std::shared_ptr<data::DailyRecharge> DailyRecharge;
  std::shared_ptr<data::RechagreCount> RechagreCount;

  /// The last ingot presents of each type, nothing before the first.
  std::shared_ptr<CCashView> GoldMineCashData, WarCashData, FiedCashData;

  // What screens leave for one another.
  struct {
    bool bianjing = false, fengdi = false;  // gold mine and fief
  } redPointBigMap;
  /// The collection contest: not heard of, open, or seen by a visit to a gold mine since.
  enum { kUnheard, kOpen, kSeen } fiefRedPoint = kUnheard;
  bool ignoreGoldWarn = false;
  bool isOutGold = false;
};
}  // namespace data

namespace qel {
inline std::shared_ptr<data::CKingData> KingData;
}
