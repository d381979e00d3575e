/*
 * Feeds malformed bodies to a wide choice of data records and expects each to get through them.
 * The field names are gathered from the protocol files, so a body can carry every name at once,
 * each with the same unsuitable value. The records are not renewed between bodies, so each body
 * also meets the state that the earlier ones left behind.
 */
#include <filesystem>
#include <regex>

#include "World.h"
#include "engine/Files.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CBuildingsData.h"
#include "game/Data/CCashPresentData.h"
#include "game/Data/CCommonUserData.h"
#include "game/Data/CConsumeBack.h"
#include "game/Data/CFundData.h"
#include "game/Data/CGetSignData.h"
#include "game/Data/CGodEquipBagData.h"
#include "game/Data/CGoldWarData.h"
#include "game/Data/CHalfBuyData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingLvData.h"
#include "game/Data/CRechargeBack.h"
#include "game/Data/CTowerActData.h"
#include "game/Data/CTrainningData.h"
#include "game/Data/CUserMissionList.h"
#include "game/Data/CUserTechList.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/DailyConsume.h"
#include "game/Data/DailyRecharge.h"
#include "game/Data/RechagreCount.h"

namespace data {
namespace {
/// The name of every field that any message has.
std::set<std::string> allFields() {
  // A set, as many messages share field names and a body needs each name once.
  std::set<std::string> names;
  // The group catches the name alone: "optional int32 level = 3" gives "level".
  const std::regex field(R"((?:optional|repeated) \S+ (\w+) = )");
  // A relative path, so the test has to run from the directory that holds src.
  for (auto& entry : std::filesystem::directory_iterator("src/game/protocol")) {
    if (entry.path().extension() != ".proto") continue;
    // Kept in a variable because the matches point into this text while the loop runs.
    const auto text = Files::read(entry.path()).value();
    for (std::sregex_iterator match(text.begin(), text.end(), field), end; match != end; ++match) names.insert((*match)[1]);
  }
  return names;
}
}  // namespace

TEST_F(World, NoBodyBreaksARecord) {
  auto& king = *qel::KingData;
  auto& model = *qel::ModelData;
  auto& war = *qel::WarData;
  // clang-format off
  const std::shared_ptr<CData> records[] = {
      king.BaseInfoData, king.BuildingsData, king.heroSets, king.BagData, king.GodEquipBagData, king.CommonUserData, king.TechList, king.MissionList,
      king.KingLvData, king.TowerActData, king.HalfBuyData, king.SevenDayGiftData, king.GetSignData, king.RechargeData, king.ConsumeData, king.FundData,
      king.CashPresentData, king.DailyConsume, king.DailyRecharge, king.RechagreCount, model.ShopData, model.VipData, model.MysteryShopData,
      model.TujianData, model.FriendData, model.GovData, model.UnionData, model.OnLineGiftData, war.CombatResData, war.TroopInfoData, war.RiskData,
      war.GVGWarData.CityWar, war.GVGWarData.WarRecordRes, qel::TrainningData->WineHouseData, qel::TrainningData->BlacksmithData, qel::WorldMapData,
      qel::WorldMapData->GlobalCityData, qel::WorldMapData->GlobalGoldData, qel::GoldMineWarData};
  // clang-format on

  const auto names = allFields();
  // Without this check a wrong directory or a pattern that no longer fits would give empty bodies,
  // and the test would pass without trying anything.
  ASSERT_GT(names.size(), 500u);
  // Gives a table in which every known field has this one value.
  const auto filledWith = [&](const Value& value) {
    Value::Table fields;
    for (auto& name : names) fields.push_back({name, value});
    return Value::table(std::move(fields));
  };
  // Each of the eleven values makes two bodies. One has the bare value in every field; the other
  // has a list there, holding a completely filled table and then the bare value, which reaches the
  // parsing of nested entries too.
  const Value odd[] = {-1, 0, 7, 1.5, "", "x", "7", Value::list(), Value::table(), Value::list({1, "x", Value()}), {{"id", "x"}}};
  for (auto& value : odd)
    for (auto& body : {filledWith(value), filledWith(Value::list({filledWith(value), value}))})
      for (auto& record : records) record->parse(body, 10068);
  for (auto& record : records) EXPECT_TRUE(record->parsed);
}
}  // namespace data
