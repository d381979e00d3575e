/*
 * Bundles the records of several feature areas under one root that `qel::ModelData` points to.
 * Each record is built along with the root, so a new root starts with fresh records, while a
 * shared pointer taken from an old root still leads to the old record. The global itself starts
 * empty and must be given a root before anything reads through it.
 */
#pragma once
#include "game/Data/CFriendData.h"
#include "game/Data/CGovData.h"
#include "game/Data/CMysteryShopData.h"
#include "game/Data/COnLineGiftData.h"
#include "game/Data/CSevenDayGiftData.h"
#include "game/Data/CShopData.h"
#include "game/Data/CSignInData.h"
#include "game/Data/CTujianData.h"
#include "game/Data/CUnionData.h"
#include "game/Data/CVipData.h"

namespace data {
/// Shops, noble level, atlas, friends and government.
struct CModelData {
  std::shared_ptr<CShopData> ShopData = std::make_shared<CShopData>();
  std::shared_ptr<CVipData> VipData = std::make_shared<CVipData>();
  std::shared_ptr<CMysteryShopData> MysteryShopData = std::make_shared<CMysteryShopData>();
  std::shared_ptr<CTujianData> TujianData = std::make_shared<CTujianData>();
  std::shared_ptr<CSevenDayGiftData> SevenDayGiftData = std::make_shared<CSevenDayGiftData>();
  std::shared_ptr<CFriendData> FriendData = std::make_shared<CFriendData>();
  std::shared_ptr<CSignInData> SignInData = std::make_shared<CSignInData>();
  std::shared_ptr<CGovData> GovData = std::make_shared<CGovData>();
  std::shared_ptr<CUnionData> UnionData = std::make_shared<CUnionData>();
  std::shared_ptr<COnLineGiftData> OnLineGiftData = std::make_shared<COnLineGiftData>();
};
}  // namespace data

namespace qel {
inline std::shared_ptr<data::CModelData> ModelData;
}
