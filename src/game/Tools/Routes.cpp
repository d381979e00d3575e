/*
 * Maps the ids of server messages to the code that takes in their bodies. Each row of the table
 * pairs a list of ids with a handler, which picks the useful part of the body and hands it to one
 * of the shared data stores, such as the player's state, the shops, the wars or the world map.
 * Most handlers replace or update data; a few also call the session controller, or do nothing but
 * that. The stores are reached through global pointers when a message arrives, not when the table
 * is made, so they have to exist before the first message is handled.
 */
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CBuildingsData.h"
#include "game/Data/CCashPresentData.h"
#include "game/Data/CCommonUserData.h"
#include "game/Data/CFundData.h"
#include "game/Data/CGetSignData.h"
#include "game/Data/CGodEquipBagData.h"
#include "game/Data/CGoldWarData.h"
#include "game/Data/CHalfBuyData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CKingLvData.h"
#include "game/Data/CModelData.h"
#include "game/Data/CRechargeBack.h"
#include "game/Data/CTowerActData.h"
#include "game/Data/CTrainningData.h"
#include "game/Data/CUserMissionList.h"
#include "game/Data/CUserTechList.h"
#include "game/Data/CWarData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/DailyConsume.h"
#include "game/Data/RechagreCount.h"
#include "game/Logic/Logic.h"
#include "game/Tools/MsgCenter.h"

namespace {
// Follows the global pointer anew on every call, so a handler writes into whichever store is set
// at that moment. The pointer isn't tested here, unlike `qel::Logic` in the rows further down: a
// message for the player's state needs `KingData` to be there already.
data::CKingData& king() { return *qel::KingData; }
// Some activities are kept here and in the player's state at once. The body of 10158 is parsed by
// both `SevenDayGiftData` objects; for the claim 10160 the player's one gets `Gain`, while this
// one parses the body again. 10274 and 10276 do the same with `GetSignData` and `SignInData`, so a
// change to such a body concerns two classes.
data::CModelData& model() { return *qel::ModelData; }
// In `RiskData`, 10424, 10396 and 10398 hand the body to the store as a whole, while 10402, 10404
// and 11002 touch a single entry of `guanQiaList` or `parentList`. Those three do nothing for an
// id that isn't in its list yet, so they depend on the lists having been filled earlier.
data::CWarData& war() { return *qel::WarData; }

/// Fills an entry of a collection; one that it doesn't hold is left out.
template <class Entries> void parseEntry(const Entries& entries, const Value& key, const Value& body, int number) {
  // Key and body come separately because they lie at different depths. 10032 takes the key from
  // `body["casBuild"]["casBuiId"]` and passes `body["casBuild"]`, while 10098 has the same fields
  // at the top and passes the body itself. With a `casBuiId` of 7, entry 7 of `buiList` is parsed
  // in place. Nothing is inserted here. The rows for 10478 and 11002 make the same test
  // themselves, because they call `update` or set a field instead of calling `parse`.
  if (const auto entry = entries.get(key.num())) entry->parse(body, number);
}

/// The goods of a shop. A body doesn't tell which shop it is of.
void parseShop(int shopId, const Value& body, int number) {
  // The id is set first, so that `parse` already finds the shop to which the goods belong. One
  // store serves shops 2, 3 and 4, so showing shop 3 after shop 2 overwrites the id. The rows for
  // 10800, 10804 and 10826 call `update` without giving an id and therefore work on whichever shop
  // the store holds at the time.
  model().MysteryShopData->shopId = shopId;
  // Goes to the same method as 10144 to 10150, whose rows give no shop id; a change to `parse` has
  // to suit both kinds of body.
  model().MysteryShopData->parse(body, number);
}
}  // namespace

// Messages with the same shape of body share a row, and rows that end in the same `parse` differ
// in how much they unwrap first: 10018 passes the whole body to `BaseInfoData`, 10006 passes
// `body["userInfo"]` and 10004 `body["userinfo"]["userInfo"]`. Before an id joins a row, its data
// must lie at that row's depth. 12436 goes the other way and wraps `qiXie` in a new body under the
// name `qiXieNum`, so that `GovData` can take it through its usual `parse`.
const std::vector<Route>& CMsgCenter::routes() {
  // Built once, on the first call. The handlers capture nothing, so the table stays valid when a
  // store is replaced later. Where a row does two things, their order counts: 10232, 10234, 10236
  // and 10272 update `FriendData` before they call `Logic`, so whatever that starts finds the
  // friends up to date. Without a session controller these four still update the friends, while
  // the rows that only call `Logic` drop their message. Handlers that leave `int` unnamed call
  // methods that take the body alone, or nothing.
  static const std::vector<Route> table = {
      // The player's own state.
      {{10018, 10022, 10026, 10052, 10096, 10522}, [](auto& body, int n) { king().BaseInfoData->parse(body, n); }},
      {{10004}, [](auto& body, int n) { king().BaseInfoData->parse(body["userinfo"]["userInfo"], n); }},
      {{10006}, [](auto& body, int n) { king().BaseInfoData->parse(body["userInfo"], n); }},
      {{10024, 10028}, [](auto& body, int n) { king().BaseInfoData->parse(body["builderinfo"], n); }},
      {{10042, 10044, 10046}, [](auto& body, int n) { king().BaseInfoData->parse(body["res"], n); }},
      {{10156}, [](auto& body, int n) { king().BaseInfoData->autoEvent->parse(body, n); }},
      {{10038}, [](auto& body, int n) { king().BaseInfoData->autoEvent->parse(body["autoBuild"], n); }},
      {{10048}, [](auto& body, int n) { parseEntry(king().BaseInfoData->casBList, body["casBuilder"]["casBuilderId"], body["casBuilder"], n); }},
      {{10008, 10010}, [](auto& body, int n) { king().CommonUserData->parse(body, n); }},
      {{10030}, [](auto& body, int n) { king().BuildingsData->parse(body, n); }},
      {{10032, 10034, 10036}, [](auto& body, int n) { parseEntry(king().BuildingsData->buiList, body["casBuild"]["casBuiId"], body["casBuild"], n); }},
      {{10098}, [](auto& body, int n) { parseEntry(king().BuildingsData->buiList, body["casBuiId"], body, n); }},
      {{10068}, [](auto& body, int n) { king().BagData->parse(body, n); }},
      {{10094, 10142}, [](auto& body, int n) { king().BagData->updateParse(body, n); }},
      {{10930}, [](auto& body, int n) { king().GodEquipBagData->parse(body, n); }},
      {{10928, 10952}, [](auto& body, int n) { king().GodEquipBagData->updateParse(body, n); }},
      {{10070, 10092}, [](auto& body, int n) { king().heroSets->parse(body, n); }},
      {{10090}, [](auto& body, int n) { parseEntry(king().heroSets->heroList, body["heroId"], body, n); }},
      {{10054}, [](auto& body, int n) { king().TechList->parse(body, n); }},
      {{10056, 10058, 10060, 10114}, [](auto& body, int) { king().TechList->add(body); }},
      {{10500}, [](auto& body, int n) { king().MissionList->parse(body, n); }},
      {{10502}, [](auto& body, int) { king().MissionList->add(body); }},
      {{10836}, [](auto& body, int) { king().MissionList->update(body); }},

      // Activities: the view, then the claims.
      {{10158}, [](auto& body, int n) { king().SevenDayGiftData->parse(body, n), model().SevenDayGiftData->parse(body, n); }},
      {{10160}, [](auto& body, int n) { king().SevenDayGiftData->Gain(body), model().SevenDayGiftData->parse(body, n); }},
      {{10274}, [](auto& body, int n) { king().GetSignData->parse(body, n), model().SignInData->parse(body, n); }},
      {{10276}, [](auto& body, int n) { king().GetSignData->Gain(body), model().SignInData->parse(body, n); }},
      {{10658}, [](auto& body, int n) { king().TowerActData->parse(body, n); }},
      {{10660}, [](auto& body, int) { king().TowerActData->Gain(body); }},
      {{10662}, [](auto& body, int n) { king().KingLvData->parse(body, n); }},
      {{10664}, [](auto& body, int) { king().KingLvData->Gain(body); }},
      {{10666}, [](auto& body, int n) { king().FundData->parse(body, n); }},
      {{10668}, [](auto& body, int) { king().FundData->Gain(body); }},
      {{10670}, [](auto& body, int) { king().FundData->GainCash(body); }},
      {{10672}, [](auto& body, int) { king().FundData->GainNum(body); }},
      {{10724}, [](auto& body, int n) { king().HalfBuyData->parse(body, n); }},
      {{10726}, [](auto& body, int) { king().HalfBuyData->Gain(body); }},
      {{10886}, [](auto& body, int n) { king().CashPresentData->parse(body, n); }},
      {{10888}, [](auto& body, int) { king().CashPresentData->Gain(body); }},
      {{10890}, [](auto& body, int n) { king().RechargeData->parse(body, n); }},
      {{10892}, [](auto& body, int) { king().RechargeData->Gain(body); }},
      {{10894}, [](auto& body, int n) { king().ConsumeData->parse(body, n); }},
      {{10896}, [](auto& body, int) { king().ConsumeData->Gain(body); }},
      {{10964}, [](auto& body, int n) { king().DailyRecharge->parse(body, n); }},
      {{10966}, [](auto& body, int) { king().DailyRecharge->GainAward(body); }},
      {{10968}, [](auto& body, int n) { king().DailyConsume->parse(body, n); }},
      {{10970}, [](auto& body, int) { king().DailyConsume->GainAward(body); }},
      {{10976}, [](auto& body, int n) { king().RechagreCount->parse(body, n); }},
      {{10978}, [](auto& body, int) { king().RechagreCount->Gain(body); }},
      {{10916, 10918}, [](auto& body, int n) { model().OnLineGiftData->parse(body, n); }},

      // Shops and the tavern.
      {{10064, 10066}, [](auto& body, int n) { model().ShopData->parse(body, n); }},
      {{10134, 10136}, [](auto& body, int n) { model().VipData->parse(body, n); }},
      {{10138}, [](auto& body, int n) { model().VipData->vipEventparse(body, n); }},
      {{10144, 10146, 10148, 10150}, [](auto& body, int n) { model().MysteryShopData->parse(body, n); }},
      {{10798, 11010}, [](auto& body, int n) { parseShop(2, body, n); }},
      {{10824, 11012}, [](auto& body, int n) { parseShop(3, body, n); }},
      {{10802, 10806}, [](auto& body, int n) { parseShop(4, body, n); }},
      {{10800, 10804, 10826}, [](auto& body, int n) { model().MysteryShopData->update(body, n); }},
      {{10100, 10102, 10104, 10108, 10152}, [](auto& body, int n) { qel::TrainningData->WineHouseData->parse(body, n); }},
      {{10106, 10110, 10112}, [](auto& body, int n) { qel::TrainningData->WineHouseData->updateParse(body, n); }},

      // Friends, government, atlas.
      {{10176, 10178, 10180, 10212}, [](auto& body, int n) { model().FriendData->myparse(body, n); }},
      {{10182, 10184, 10186, 10188, 10192, 10194, 10196, 10198, 10200, 10202, 10204, 10208, 10210, 10214, 10226, 10228},
       [](auto& body, int n) { model().FriendData->parse(body, n); }},
      {{10542}, [](auto& body, int n) { model().GovData->parse(body, n); }},
      {{10544}, [](auto& body, int n) { model().GovData->parse(body["res"], n); }},
      {{10524, 10526, 10530, 10532}, [](auto& body, int n) { model().GovData->updateParse(body, n); }},
      {{10528}, [](auto& body, int n) { model().GovData->updateParse(body["view"], n); }},
      {{12436}, [](auto& body, int n) { model().GovData->parse({{"qiXieNum", body["qiXie"]}}, n); }},
      {{10534, 10540, 10552}, [](auto& body, int n) { model().UnionData->myparse(body, n); }},
      {{10536, 10538}, [](auto& body, int n) { model().UnionData->parse(body, n); }},
      {{10458}, [](auto& body, int n) { model().TujianData->parse(body, n); }},

      // Combats, the campaign and the country war.
      {{10154}, [](auto& body, int n) { war().CombatResData->parse(body, n); }},
      {{10252, 10254}, [](auto& body, int n) { war().TroopInfoData->parse(body, n); }},
      {{10376}, [](auto& body, int n) { war().GVGWarData.CityWar->parse(body, n); }},
      {{10374}, [](auto& body, int n) { war().GVGWarData.WarRecordRes->parse(body, n); }},
      {data::CGVGMsgDespatcher::kPushes, [](auto& body, int n) { war().GVGMsgDespather->parse(body, n); }},
      {{10424}, [](auto& body, int n) { war().RiskData->parse(body, n); }},
      {{10396}, [](auto& body, int n) { war().RiskData->chapterParse(body, n); }},
      {{10398}, [](auto& body, int n) { war().RiskData->quanqiaparse(body, n); }},
      {{10402}, [](auto& body, int n) { parseEntry(war().RiskData->guanQiaList, body["guanQiaId"], body, n); }},
      {{10404}, [](auto& body, int n) { parseEntry(war().RiskData->parentList, body["pid"], body, n); }},
      {{11002}, [](auto& body, int) { if (auto chapter = war().RiskData->parentList.get(body["pid"].num())) chapter->passAward = 1; }},

      // The world map and the gold mine.
      {{10718}, [](auto& body, int n) { qel::WorldMapData->parse(body, n); }},
      {{10478, 10488}, [](auto& body, int n) { if (auto city = qel::WorldMapData->citys.get(body["cityId"].num())) city->update(body, n); }},
      {{10548}, [](auto& body, int n) { qel::WorldMapData->GlobalCityData->parse(body, n); }},
      {{10682}, [](auto& body, int n) { qel::WorldMapData->GlobalGoldData->parse(body, n); }},
      {{10688}, [](auto& body, int n) { qel::GoldMineWarData->parse(body, n); }},

      // What the session controller keeps and answers.
      {{100002}, [](auto&, int) { if (qel::Logic) qel::Logic->heartBeat(); }},
      {{100004}, [](auto& body, int) { if (qel::Logic) qel::Logic->tickTime(body); }},
      {{10232}, [](auto& body, int n) { model().FriendData->parse(body, n); if (qel::Logic) qel::Logic->doFightEvent(body); }},
      {{10234}, [](auto& body, int n) { model().FriendData->parse(body, n); if (qel::Logic) qel::Logic->doFightRefuseEvent(); }},
      {{10236}, [](auto& body, int n) { model().FriendData->parse(body, n); if (qel::Logic) qel::Logic->doCombatEvent(body); }},
      {{10272}, [](auto& body, int n) { model().FriendData->parse(body, n); if (qel::Logic) qel::Logic->doFightCancelEvent(); }},
      {{10270}, [](auto& body, int) { if (qel::Logic) qel::Logic->doNotifyEvent(body); }},
      {{10728}, [](auto& body, int) { if (qel::Logic) qel::Logic->doActivityStatusEvent(body); }},
      {{10910}, [](auto& body, int) { if (qel::Logic) qel::Logic->getCashPresentStatus(body); }},
      {{12460}, [](auto&, int) { if (qel::Logic) qel::Logic->hpAwardGained(); }},
      {{10876}, [](auto& body, int) { if (qel::Logic) qel::Logic->getAwardActivityStatus(body); }},
      {{10174}, [](auto&, int) { if (qel::Logic) qel::Logic->doRefreshMailStatus(); }},
      {{10520}, [](auto&, int) { if (qel::Logic) qel::Logic->doFiefResEvent(); }},
      {{10912}, [](auto& body, int) { if (qel::Logic) qel::Logic->doWarShortcutEvent(body); }},
  };
  // The reference is to the static table, so callers may keep it for as long as the program runs,
  // and nothing is copied. It is const: a new message gets its row here, not at run time.
  return table;
}
