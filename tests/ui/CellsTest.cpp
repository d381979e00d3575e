/*
 * Checks the small parts that screens are assembled from: hero cells, item cells, award rows, a
 * gift list, a country filter and a city's hearts. Most tests build a part from its layout, bind
 * it to its typed fields, fill it, and read back which children are visible. Filling the same part
 * again must replace the former state completely.
 */
#include "engine/layout/Layouts.h"
#include "game/Data/CHeroInfo.h"
#include "game/Ui/Comm/CCountrySelectLayer.h"
#include "game/Ui/Comm/GiftList.h"
#include "game/Ui/Comm/Hearts.h"
#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/Comm/JoinWidgets.h"
#include "game/Ui/UiBase/Layer.h"
#include "support/Stage.h"

namespace qel::ui {
struct CellsTest : Stage {
  // Counts the presses that reach the screen, to tell whether a cell kept a tap for itself.
  struct Listening : Layer {
    int presses = 0;
    void OnBtnClick(Button&) override { presses++; }
  };
};

TEST_F(CellsTest, AHeroShowsHisLooksAndStars) {
  const auto cell = bound::as<HeroCell>(*scene().add(layouts::make("parts/heroCell")));
  // Takes whichever hero the table lists first, so the test needs no particular one.
  const Row kind = *Tools->requireConfig("config/Data/hero/SysHero").begin();
  data::CHeroInfo hero;
  hero.sysHeroId = kind.num("entId");
  hero.star = 6;
  hero.bInFormation = true;
  showHero(cell, hero);
  EXPECT_EQ(cell.name->text(), kind.text("name"));
  EXPECT_TRUE(cell.isfighting->visible());
  EXPECT_TRUE(cell.frame.starPanel->visible());
  // Given just an id, the same cell must drop the stars and the formation mark of the hero shown
  // before.
  showHero(cell, hero.sysHeroId);
  EXPECT_FALSE(cell.frame.starPanel->visible());
  EXPECT_FALSE(cell.isfighting->visible());
}

TEST_F(CellsTest, AnItemWithoutTipsCanBePressed) {
  joinWidgets();
  const auto screen = open(make<Listening>());
  const auto cell = screen->add(make<Button>());
  cell->setSize({80, 80});
  cell->setPosition({500, 300});
  Tools->loadItem(*cell, 30010001, 3);
  tap(cell);
  EXPECT_EQ(screen->presses, 1);
  // With tips the cell uses the tap itself, so the screen's count stays at 1.
  Tools->loadItemAndTips(*cell, 30010001, 3);
  tap(cell);
  EXPECT_EQ(screen->presses, 1);
}

TEST_F(CellsTest, AnAwardRowFitsItsState) {
  const auto row = bound::as<config::parts::awardRow>(*scene().add(layouts::make("parts/awardRow")));
  const auto shown = [&](AwardState state, bool goes) {
    showAward(row, "累计充值", {{30010001, 2}, {"money", 500}}, state, goes);
    // Sums up the row in one word: get or grey for its button, go for the way there, got for the
    // mark, and + for the fire effect around an award.
    return std::string(row.get_btn->visible() ? row.get_btn->enabled() ? "get" : "grey" : "") + (row.goto_btn->visible() ? "go" : "") +
           (row.got_mark->visible() ? "got" : "") + (row.btn2->child("effect:fire") ? "+" : "");
  };
  // The way there is offered only while the award is not yet earned, even if there is one.
  EXPECT_EQ(shown(AwardState::Ready, true), "get+");
  EXPECT_EQ(shown(AwardState::Taken, true), "got");
  EXPECT_EQ(shown(AwardState::NotYet, true), "go");
  EXPECT_EQ(shown(AwardState::NotYet, false), "grey");
  EXPECT_EQ(row.btn1.num->text(), "2");
  // Two awards fill two cells, and the third is hidden.
  EXPECT_FALSE(row.btn3->visible());
}

TEST_F(CellsTest, AGiftListLeavesItsButtonToTheOpener) {
  const auto list = open(make<GiftList>(awardsOf(Value::list({Value{{"itemId", 30010001}, {"itemNum", 5}}}))));
  int taken = 0;
  list->offer("领取", [&](Button&) { taken++; });
  settle();
  tap(*list, "get_item");
  EXPECT_EQ(taken, 1);
  // Without a callback the button closes the list; with one, the list stays open and leaves that
  // to the opener.
  list->offer("关闭");
  tap(*list, "get_item");
  EXPECT_FALSE(list);
}

TEST_F(CellsTest, TheCountryFilterHandsOverTheCountry) {
  int64_t chosen = -1;
  const auto filter = open(make<CCountrySelectLayer>([&](int64_t id) { chosen = id; }, false));
  tap(*filter, "ALL_btn");
  // Made with false, the filter gives no answer to the ALL button: chosen keeps its -1 and the
  // filter stays open.
  EXPECT_EQ(chosen, -1);
  tap(*filter, "shu_btn");
  EXPECT_EQ(chosen, 3);
  EXPECT_FALSE(filter);
}

TEST_F(CellsTest, HeartsOfACity) {
  const auto hearts = bound::as<config::parts::hearts>(*scene().add(layouts::make("parts/hearts")));
  const auto shown = [&](int64_t defense, int64_t most = 250) {
    showHearts(hearts, defense, most);
    std::string seen;
    for (const char* name : {"heart_1", "heart_2", "heart_3"}) {
      Node* heart = hearts->child(name);
      // A full heart is written as *, a half one as + and an empty one as -.
      seen += heart->child("heart_red")->visible() ? '*' : heart->child("heart_half")->visible() ? '+' : '-';
    }
    return seen;
  };
  EXPECT_EQ(shown(0), "---");
  EXPECT_EQ(shown(83), "+--");
  // Each heart stands for a third of the most, here 83.3. So 83 does not quite fill the first,
  // while 84 fills it and begins the second, which shows as half. Likewise 50 of 100 makes one and
  // a half.
  EXPECT_EQ(shown(84), "*+-");
  EXPECT_EQ(shown(250), "***");
  EXPECT_EQ(shown(400), "***");
  EXPECT_EQ(shown(50, 100), "*+-");
  // With a most of 0 there is no share to work out, and all hearts stay empty.
  EXPECT_EQ(shown(10, 0), "---");
}
}  // namespace qel::ui
