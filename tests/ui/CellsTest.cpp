#include "engine/layout/Layouts.h"
#include "game/Data/CHeroInfo.h"
#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/Comm/JoinWidgets.h"
#include "game/Ui/UiBase/Layer.h"
#include "support/Stage.h"

namespace qel::ui {
struct CellsTest : Stage {
  struct Listening : Layer {
    int presses = 0;
    void OnBtnClick(Button&) override { presses++; }
  };
};

TEST_F(CellsTest, AHeroShowsHisLooksAndStars) {
  const auto cell = bound::as<HeroCell>(*scene().add(layouts::make("parts/heroCell")));
  const Row kind = *Tools->requireConfig("config/Data/hero/SysHero").begin();
  data::CHeroInfo hero;
  hero.sysHeroId = kind.num("entId");
  hero.star = 6;
  hero.bInFormation = true;
  showHero(cell, hero);
  EXPECT_EQ(cell.name->text(), kind.text("name"));
  EXPECT_TRUE(cell.isfighting->visible());
  EXPECT_TRUE(cell.frame.starPanel->visible());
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
  Tools->loadItemAndTips(*cell, 30010001, 3);
  tap(cell);
  EXPECT_EQ(screen->presses, 1);
}
}  // namespace qel::ui
