/*
 * Drives the bag screen and the windows it opens as a player would. A test fills the bag data,
 * opens the screen, taps a button found by its title and checks the request that went out; push()
 * and reply() then play the server. Several tests push a change between a tap and its answer,
 * because the screen has to hold on to a stack by its id and not by its row. The last test needs
 * no screen and calls the name check directly.
 */
#include "game/Ui/MainCity/Bag/CBag.h"

#include "city/CityStage.h"
#include "game/Ui/Comm/DisplayHero.h"
#include "game/Ui/MainCity/Bag/CBatchUse.h"
#include "game/Ui/MainCity/Bag/ChangeUserName.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "game/Ui/Social/CWriteBroadcast.h"

namespace qel::ui {
struct BagTest : CityStage {
  static constexpr int kPotion = 30010001, kSellable = 30010032, kBook = 30021003, kHelmetPiece = 31312001;
  // The data is set before the screen is made, so it opens with these stacks and doesn't have to
  // wait for a reply.
  Ref<CBag> openBag(const Value::List& stacks) {
    setBag(stacks);
    return open(make<CBag>());
  }
  // Also used for changes: a pushed stack with a count of 0 is one that has been used up.
  static Value stack(int64_t id, int64_t entId, int64_t count) { return {{"id", id}, {"entId", entId}, {"itemCount", count}}; }
  // Looks the button up by title, since what the three buttons offer depends on the selected
  // stack. Hidden ones are passed over, so a title left on one of them doesn't count as an offer.
  Ref<Node> action(const Ref<CBag>& bag, const char* title) {
    for (const char* name : {"btn1", "btn2", "btn3"})
      if (const auto button = named(*bag, "btnsPanel").child(name); button->visible() && textOf(*button, "title") == title) return button;
    ADD_FAILURE() << title << " isn't offered";
    return nullptr;
  }
};

// Rows come in pages of 36: 36 at first, then 72, then 100, where the third page is cut short by
// the end of the bag. The info counts stacks, not the 5050 potions in them.
TEST_F(BagTest, ALargeBagGrowsWhileItIsScrolled) {
  Value::List stacks;
  for (int i = 1; i <= 100; i++) stacks.push_back(stack(i, kPotion, i));
  const auto bag = openBag(stacks);
  auto& list = dynamic_cast<ListView&>(named(*bag, "itemList"));
  EXPECT_EQ(textOf(*bag, "count", "info"), "100/300");
  EXPECT_EQ(list.count(), 36u);
  EXPECT_TRUE(named(*bag, "loadMoreText").visible());
  for (const size_t shown : {72, 100}) {
    list.jumpTo(100);
    tick(40);
    EXPECT_EQ(list.count(), shown);
  }
  EXPECT_FALSE(named(*bag, "loadMoreText").visible());
}

// The new stack is of the same kind and arrives while the question is open. A sale that looked up
// the selection only after the answer could name id 3 with 5 pieces instead of id 1 with 3.
TEST_F(BagTest, ASaleIsForTheStackThatTheQuestionWasAbout) {
  const auto bag = openBag({stack(1, kSellable, 3)});
  tap(*action(bag, "出售"));
  push("Treasury", stack(3, kSellable, 5));  // something else takes its place
  answer(true);
  EXPECT_EQ(sent("SellItem"), (Value{{"id", 1}, {"num", 3}}));
  reply("SellItem");
  EXPECT_TRUE(toast().starts_with("出售成功，获得")) << toast();
}

// The 49 books are placed before the potion, which moves from the first row to the last. The
// selection has to follow the id.
TEST_F(BagTest, TheSelectedStackStaysSoWhateverComesBeforeIt) {
  const auto bag = openBag({stack(1, kPotion, 1)});
  Value::List more;
  for (int i = 2; i <= 50; i++) more.push_back(stack(i, kBook, 1));
  push("TreasuryListEvent", {{"treasuryList", Value::list(more)}});
  auto& list = dynamic_cast<ListView&>(named(*bag, "itemList"));
  // 50 stacks are more than the first page of 36, so the potion's row exists only after the list
  // has been scrolled and has grown.
  list.jumpTo(100);
  tick(40);
  EXPECT_TRUE(named(*list.rows().back(), "select_frame").visible());
  tap(*action(bag, "使用"));
  EXPECT_EQ(sent("UseItem")["id"].num(), 1);
  // The stack goes before the reply arrives, so the screen has to choose another one. It takes the
  // new last row, the book with id 50.
  push("Treasury", stack(1, kPotion, 0));
  reply("UseItem", {{"id", 1}, {"num", 1}});
  tap(*action(bag, "使用"));
  EXPECT_EQ(sent("UseItem")["id"].num(), 50) << "the last one there is";
}

TEST_F(BagTest, WhatHasNoPriceIsntForSale) {
  const int64_t rare = 31314001;
  const auto bag = openBag({stack(1, kHelmetPiece, 1), stack(2, rare, 1)});
  tap(*bag, "btn_equip");
  // The flag is also the row: 0 is the rare piece, which is shown first although it was given
  // second, and 1 is the helmet piece, which can be sold.
  for (const bool sells : {false, true}) {
    auto& list = dynamic_cast<ListView&>(named(*bag, "itemList"));
    tap(*list.rows()[sells]);
    EXPECT_EQ(named(*bag, "btnsPanel").child("btn1")->visible(), sells);
  }
}

TEST_F(BagTest, ManyAreUsedAtOnceWithinTheStack) {
  const auto bag = openBag({stack(1, kPotion, 12)});
  tap(*action(bag, "批量使用"));
  settle();
  const auto window = opened<CBatchUse>(*bag);
  ASSERT_TRUE(window);
  EXPECT_EQ(window->getInputTextField(), "12");
  // Typed numbers are held between 1 and the size of the stack: 99 becomes 12, 0 becomes 1 and 7
  // stays.
  for (const auto& [typed, taken] : {std::pair{99, "12"}, {0, "1"}, {7, "7"}}) {
    window->setInputTextField(typed);
    EXPECT_EQ(window->getInputTextField(), taken);
  }
  tap(*window, "use_btn");
  EXPECT_EQ(sent("UseItem")["num"].num(), 7);
  push("Treasury", stack(2, kBook, 1));  // stands before it
  reply("UseItem", {{"id", 1}, {"num", 7}});
  // The handle was true above and is empty now, so it doesn't keep a closed window alive.
  EXPECT_FALSE(window);
  EXPECT_EQ(textOf(*bag, "infoPanel", "name"), Tools->getItemConfig(kPotion).text("itemName"));
  // 7 potions at 10 each.
  EXPECT_EQ(toast(), "获得70体力");
}

TEST_F(BagTest, ABookThatLiftsTheKingTwoLevelsOpensOneWindow) {
  const auto bag = openBag({stack(1, kBook, 1)});
  tap(*action(bag, "使用"));
  // The new level is in the king's data before the reply comes, so the window has to know the old
  // level, 30, from earlier.
  king().parse(Value{{"usrLv", 32}, {"hpPoint", 150}}, 10096);
  reply("UseItem", {{"id", 1}, {"num", 1}});
  settle();
  const auto window = opened<CKingLvUpLayer>(scene());
  ASSERT_TRUE(window);
  EXPECT_EQ(textOf(*window, "tip_1", "lv_before"), "30");
  EXPECT_EQ(textOf(*window, "tip_1", "lv_now"), "32");
  const Table& levels = Tools->requireConfig("config/Data/main/LvParaLimit");
  // A level's row holds what is gained on leaving it, so the way from 30 to 32 adds rows 30 and
  // 31. If they gave 10 and 12, the value before would be 128.
  EXPECT_EQ(textOf(*window, "tip_2", "lv_before"), std::to_string(150 - levels[30].num("lvHpNum") - levels[31].num("lvHpNum")));
}

TEST_F(BagTest, EnoughFragmentsMakeWhatTheyBelongTo) {
  const auto bag = openBag({stack(1, kHelmetPiece, 10), stack(2, kHelmetPiece + 1, 1)});
  tap(*bag, "btn_equip");
  tap(*action(bag, "合成"));
  EXPECT_EQ(sent("EquipCompose")["entId"].num(), kHelmetPiece);
  bool told = false;
  // Listens only from here on, so that events from opening the bag and tapping don't count.
  eventManager->listen("refreshRedPoint", Listener([&] { told = true; }));
  push("Treasury", stack(1, kHelmetPiece, 0));
  reply("EquipCompose");
  EXPECT_TRUE(toast().starts_with("成功合成了")) << toast();
  EXPECT_TRUE(told) << "there is nothing more to make";
  // With the first kind used up, the panel shows the other one: 1 piece of the number its table
  // row asks for.
  EXPECT_EQ(
      textOf(*bag, "infoPanel", "level"), "合成需要: 1/" + std::to_string(Tools->takeConfig("config/Data/goods/EquipCompose", kHelmetPiece + 1).num("num")));
}

TEST_F(BagTest, EnoughChipsMakeAHeroWhoIsNamed) {
  const Row hero = Tools->takeConfig("config/Data/hero/SysHero", 80004001);
  // Exactly as many chips as the table asks for, so the lowest number that is enough is what gets
  // tested.
  const auto bag = openBag({stack(1, hero.num("soulEntId"), hero.num("soulNum"))});
  tap(*bag->find("btn_pieces"));
  tap(*action(bag, "合成"));
  reply("CompositeHeroChip", {{"sysHeroId", 80004001}});
  EXPECT_TRUE(opened<DisplayHero>(scene()));
  EXPECT_EQ(toast(), "合成成功，您获得了橙将：" + hero.text("name"));
}

TEST_F(BagTest, HornAndRenameCardOpenWhatTheyAreFor) {
  auto bag = openBag({stack(1, ent::qianlichuanyin, 1)});
  tap(*action(bag, "使用"));
  EXPECT_TRUE(opened<CWriteBroadcast>(scene()));
  bag->remove();
  // The horn is used up before the second bag is filled, so that the button found next belongs to
  // the rename card.
  push("Treasury", stack(1, ent::qianlichuanyin, 0));
  bag = openBag({stack(2, ent::gaimingka, 1)});
  tap(*action(bag, "使用"));
  EXPECT_TRUE(opened<ChangeUserName>(*bag));
  EXPECT_FALSE(hasSent("UseItem"));
}

// setBag() isn't called here, so the screen opens without data and has to fill itself and select a
// stack when the reply comes.
TEST_F(BagTest, ABagThatIsntKnownYetFillsItself) {
  const auto bag = open(make<CBag>());
  reply("GetTreasuryList", {{"treasuryList", Value::list({stack(1, kPotion, 12)})}});
  EXPECT_EQ(textOf(*bag->find("infoPanel"), "name"), Tools->getItemConfig(kPotion).text("itemName"));
}

TEST_F(BagTest, AnEmptyBagShowsNothing) {
  const auto bag = openBag({});
  EXPECT_EQ(textOf(*bag, "count", "info"), "0/300");
  EXPECT_FALSE(named(*bag, "infoPanel").visible());
}

// The limit counts characters, not bytes: six Chinese characters pass although they take 18 bytes
// in UTF-8, and seven are too many. A space and an underscore count as special characters.
TEST(ChangeUserName, TakesUpToSixCharactersOfAnyWriting) {
  const std::pair<const char*, const char*> names[] = {
      {"常山赵子龙将", ""},
      {"Zhao7", ""},
      {"", "君主姓名不能为空！"},
      {"常山真定赵子龙", "君主姓名不能多于6个字符！"},
      {"赵 云", "君主姓名包含特殊字符！"},
      {"a_b", "君主姓名包含特殊字符！"}};
  for (auto [name, fault] : names) EXPECT_EQ(ChangeUserName::checkName(name), fault) << name;
}
}  // namespace qel::ui
