/*
 * Drives countdown labels, calendar arithmetic, price lists and the dialog for missing resources
 * through their public functions. Time moves by tick() alone, so each label is read at a chosen
 * moment. The shortage cases go the whole way from a sent request through a refusal to the dialog
 * it opens.
 */
#include "game/Tools/GameTime.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/Prices.h"
#include "game/Ui/Comm/Shortage.h"
#include "game/config/EntityName.h"
#include "support/Stage.h"

namespace qel::ui {
namespace ent = config::EntityName;
using CostsAndTimesTest = Stage;

TEST_F(CostsAndTimesTest, ACountdownTellsItsEndOnce) {
  const auto label = scene().add(make<Text>());
  int ends = 0;
  countDown(*label, now + 3000, [&] { ends++; });
  EXPECT_EQ(label->text(), "00:00:03");
  tick(60);
  EXPECT_EQ(label->text(), "00:00:02");
  countDown(*label, now + 1000, [&] { ends += 10; }, timeLeft::words);  // takes over
  EXPECT_EQ(label->text(), "0天0时0分1秒");
  tick(45 * 4);
  // The first callback would have added 1, so 10 and not 11 proves that the second countdown
  // dropped it.
  EXPECT_EQ(ends, 10);
  EXPECT_EQ(label->text(), "0天0时0分0秒");
}

TEST_F(CostsAndTimesTest, ACoveredScreenHearsOfTheEndOnTheWayBack) {
  const auto label = scene().add(make<Text>());
  int ends = 0;
  countDown(*label, now + 1000, [&] { ends++; });
  Director::get().push(make<Scene>());
  tick(90);
  EXPECT_EQ(ends, 0);
  Director::get().pop();
  tick(20);
  EXPECT_EQ(ends, 1);
}

TEST_F(CostsAndTimesTest, TheGamesDayTurnsAtMidnightInChina) {
  // One millisecond later is 1700064000 s, which is 16:00 UTC, and eight hours on that is
  // midnight.
  const int64_t lastMs = 1700063999999;  // Wednesday, the 15th of November 2023, 23:59:59
  const GameTime last(lastMs), next(lastMs + 1);
  EXPECT_EQ(last.weekday, 3);
  EXPECT_EQ(last.hour, 23);
  EXPECT_EQ(last.minute, 59);
  EXPECT_EQ(last.midnight(), lastMs + 1);
  EXPECT_EQ(next.day, last.day + 1);
  EXPECT_EQ(next.hour, 0);
}

TEST_F(CostsAndTimesTest, PricesRiseAndStay) {
  const std::vector<int64_t> prices{0, 20, 50};
  EXPECT_EQ(nextPrice(prices, 0), 0);
  EXPECT_EQ(nextPrice(prices, 2), 50);
  // Index 7 lies past the end, so the last price holds; a third argument is returned in its place.
  EXPECT_EQ(nextPrice(prices, 7), 50);
  EXPECT_EQ(nextPrice(prices, 7, 1), 1);
  EXPECT_EQ(nextPrice({}, 0), 0);
}

TEST_F(CostsAndTimesTest, WhatIsShortLeadsToItsSources) {
  // Returns the dialog's title, or "" if none opened, and removes the dialog so the next case
  // can't find it.
  const auto opensAfter = [&](int64_t code, std::vector<Need> needs) {
    messageManager->sendProtocol("UpgradeCastle", Value::table(), MessageHandler([] {}, shortage(std::move(needs), "")));
    messageManager->update();
    refuse("UpgradeCastle", code);
    const auto dialog = opened<CItemFromDialog>(scene());
    const std::string text = dialog ? dynamic_cast<Text&>(named(*dialog, "infoPanel", "title")).text() : "";
    if (dialog) dialog->remove();
    return text;
  };
  const Need copper{ent::tongbi, 5, 10}, souls{ent::jianghun, 3, 4}, enough{ent::mucai, 9, 9};
  EXPECT_EQ(opensAfter(65536, {enough, copper, souls}), "铜币");
  EXPECT_EQ(opensAfter(1094, {souls}), Tools->getItemConfig(ent::jianghun).text("itemName"));
  EXPECT_EQ(opensAfter(65536, {enough}), "");
  // Copper is short here too, but code 1000 isn't one that leads to the sources.
  EXPECT_EQ(opensAfter(1000, {copper}), "");
}
}  // namespace qel::ui
