/*
 * Feeds server views and claim answers straight into the king's activity data and checks what gets
 * marked. parse() takes a whole view, while the Gain calls apply a single claim to what is already
 * held. Many of the claims name steps or days that the view lacks, or come before any view, and
 * these must neither add entries nor fail.
 */
#include "World.h"
#include "game/Data/CCashPresentData.h"
#include "game/Data/CFundData.h"
#include "game/Data/CGetSignData.h"
#include "game/Data/CHalfBuyData.h"
#include "game/Data/CKingLvData.h"
#include "game/Data/CRechargeBack.h"
#include "game/Data/DailyConsume.h"
#include "game/Data/RechagreCount.h"

using testing::ElementsAre;

namespace data {
struct Activities : World {
  data::CKingData& king = *qel::KingData;
};

TEST_F(Activities, ClaimsAreMarked) {
  king.KingLvData->parse({{"gainLevel", Value::list({5})}});
  king.KingLvData->Gain({{"level", 10}});
  EXPECT_THAT(king.KingLvData->gainLevel, ElementsAre(5, 10));

  king.RechargeData->parse({{"info", {{"totalNum", 600}, {"awardList", Value::list({{{"needNum", 100}}, {{"needNum", 500}}})}}}});
  // Only 500 is a step of the ladder; 700 must not create one.
  for (int step : {500, 700}) king.RechargeData->Gain({{"needNum", step}});
  auto& ladder = king.RechargeData->info->awardList;
  EXPECT_EQ(ladder.size(), 2u);
  EXPECT_TRUE(ladder.get(500)->awardStatus == 1 && ladder.get(100)->awardStatus == 0);

  king.FundData->Gain({{"buyNum", 42}});
  king.FundData->GainCash({{"level", 20}});
  king.FundData->GainNum({});
  EXPECT_TRUE(king.FundData->buyTag == 1 && king.FundData->sumNum == 42 && king.FundData->gainNumList.empty());
  EXPECT_THAT(king.FundData->gainCashList, ElementsAre(20));

  king.HalfBuyData->parse({{"data", Value::list({{{"day", 3}, {"buyTag", 0}, {"itemList", Value::list({{{"itemId", 7}, {"itemNum", 2}}})}}})}});
  // Day 2 isn't in the view, so only day 3 is marked and the list stays at one entry.
  for (int day : {2, 3}) king.HalfBuyData->Gain({{"dayNum", day}});
  EXPECT_TRUE(king.HalfBuyData->data.get(3)->buyTag == 1 && king.HalfBuyData->data.size() == 1);

  king.DailyConsume->parse({{"info", {{"awardList", Value::list({{{"dateCount", 4}, {"status", 2}}})}}}});
  // Day 0 stands for the box, which has a status of its own. Day 4 goes from 2 to 3, and day 5 is
  // unknown.
  for (int day : {0, 4, 5}) king.DailyConsume->GainAward({{"dateCount", day}});
  EXPECT_TRUE(king.DailyConsume->info->bxStatux == 2 && king.DailyConsume->info->awardList.get(4)->status == 3);

  // A claim before the first view must leave no trace: 3 left less the one later claim gives 2.
  king.RechagreCount->Gain({});
  king.RechagreCount->parse({{"leftNum", 3}});
  king.RechagreCount->Gain({});
  EXPECT_EQ(king.RechagreCount->leftNum, 2);
}

TEST_F(Activities, SignInWaitsForItsFirstView) {
  auto& sign = *king.GetSignData;
  // The sign count is taken at once, but isGain stays unset until a view has delivered it; from
  // then on claims change it.
  sign.Gain({{"isGain", 1}, {"signNum", 3}});
  EXPECT_TRUE(!sign.isGain.given() && sign.signNum == 3);
  sign.parse({{"isGain", 0}});
  sign.Gain({{"isGain", 1}});
  EXPECT_EQ(sign.isGain, 1);
}

TEST_F(Activities, EachTypeOfPresentsHasItsView) {
  const auto view = [&](int type, Value::List nums) { king.CashPresentData->parse({{"presentType", type}, {"isOpen", 1}, {"nums", Value::list(nums)}}); };
  // No view of this type is held yet, so there is nothing to mark.
  king.CashPresentData->Gain({{"presentType", 1}, {"presentChildType", 12}, {"id", 7}});
  view(1, {{{"presentChildType", 12}, {"hasrwdIds", Value::list({1})}}});
  view(2, {{{"presentChildType", 22}}});
  // Keeps the current objects, to see later which view was replaced.
  const auto mine = king.GoldMineCashData, war = king.WarCashData;
  king.CashPresentData->parse({{"presentType", 3}});
  EXPECT_TRUE(king.FiedCashData->nums.empty()) << "no presents of the last type under the new one";
  king.CashPresentData->Gain({{"presentType", 1}, {"presentChildType", 12}, {"id", 7}});
  // The held view has child type 22 only, so this claim finds no entry.
  king.CashPresentData->Gain({{"presentType", 2}, {"presentChildType", 21}, {"id", 7}});
  EXPECT_THAT(mine->nums.at(12)->hasrwdIds, ElementsAre(1, 7));
  // A new view of type 2 replaces the object of that type alone; the other keeps its identity.
  view(2, {});
  EXPECT_EQ(king.GoldMineCashData, mine);
  EXPECT_NE(king.WarCashData, war);
}
}  // namespace data
