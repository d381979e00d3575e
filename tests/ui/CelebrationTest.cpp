/*
 * Checks three shows: the banner that rolls a power value from old to new, the ingots flying to
 * their counter, and the hero model's animations. The banner is shared through inst(), so another
 * rise replaces the one on screen and may take over its starting value. The tests step frame by
 * frame, read what is visible in the scene, and expect the effects to clean up after themselves.
 */
#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/Image.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Levels.h"
#include "game/Ui/Comm/CGainItemsEffect.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/CPowerUpEffect.h"
#include "support/Stage.h"

namespace qel::ui {
struct CelebrationTest : Stage {
  /// What the banner's window shows of its columns.
  std::string shownNumber() {
    // Each visible column is a text of single digits, one to a line, so n digits take 2n - 1
    // characters. With the column at y 0 the window shows its last digit; each line it has moved
    // down shows the one before, two characters earlier. In a column of three, 5 characters long,
    // one line down means index 5 - 1 - 2 = 2.
    Node& panel = named(*CPowerUpEffect::inst(), "numPanel");
    std::string number;
    for (auto& child : panel.children()) {
      if (!child->visible()) continue;
      const std::string column = dynamic_cast<Text&>(*child).text();
      const float line = child->size().h / float((column.size() + 1) / 2);
      const auto below = size_t(std::lround(-child->position().y / line));
      number += column.at(column.size() - 1 - 2 * below);
    }
    return number;
  }
};

TEST_F(CelebrationTest, ThePowerCountsFromTheOldToTheNewValue) {
  // Covers a carry into a new digit, a value that does not change, and a number that grows by
  // eight digits.
  const std::pair<int64_t, int64_t> cases[] = {{1234, 1260}, {999, 1002}, {77, 77}, {9, 123456789}};
  for (auto [from, to] : cases) {
    const auto banner = CPowerUpEffect::createTips(from, to);
    tick();
    const auto old = std::to_string(from), now = std::to_string(to);
    // The old value is filled up with zeros to the length of the new: 999 before 1002 shows as
    // 0999.
    EXPECT_EQ(shownNumber(), std::string(now.size() - old.size(), '0') + old);
    // Children in numPanelEffct mark the end of the count; the bound of 400 keeps a banner that
    // never finishes from hanging the test.
    for (int i = 0; i < 400 && !named(*banner, "numPanelEffct").children().size(); i++) tick();
    EXPECT_EQ(shownNumber(), now);
    tick(30 + 20);
    EXPECT_FALSE(banner);
    EXPECT_FALSE(CPowerUpEffect::inst());
  }
}

TEST_F(CelebrationTest, RisesInARowCountFromTheFirst) {
  CPowerUpEffect::createTips(100, 200);
  tick(2);
  CPowerUpEffect::createTips(200, 300);
  EXPECT_EQ(scene().children().size(), 1u);
  // The second rise came two frames after the first, so it replaces that banner and still counts
  // from 100.
  EXPECT_EQ(shownNumber(), "100");
  tick(10);
  CPowerUpEffect::createTips(300, 400);
  // Ten frames later the row is over, and the third rise starts from its own 300.
  EXPECT_EQ(shownNumber(), "300");
}

TEST_F(CelebrationTest, ThePowerStandsBelowAnOpenWindow) {
  const auto banner = CPowerUpEffect::createTips(100, 200);
  const auto height = [&] {
    // Lets the banner move to its place before it is measured.
    tick(2);
    return named(*banner, "infoPanel").worldBox().middle().y;
  };
  EXPECT_GT(height(), 320);
  scene().add(make<Node>(), Level::Window)->add(make<Node>());
  EXPECT_LT(height(), 100);
}

TEST_F(CelebrationTest, IngotsFlyUprightToTheirCounter) {
  struct Bar : TopBar {
    void showAni() override {}
    void hideMenu() override {}
  };
  CGainItemsEffect::createSysEffect(scene(), {480, 100}, CGainItemsEffect::Ingots);
  // Without a bar there is nowhere to fly, so no pictures are made.
  EXPECT_TRUE(scene().children().empty());

  const auto counter = scene().add(make<Bar>())->add(make<Node>(), 0, "money_btn");
  counter->add(make<Node>(), 0, "pic");
  counter->setPosition({800, 600});
  tick();
  CGainItemsEffect::createSysEffect(scene(), {480, 100}, CGainItemsEffect::Ingots);
  // The bar and seven pictures.
  ASSERT_EQ(scene().children().size(), 8u);
  tick(60);
  const auto& picture = scene().children().back();
  EXPECT_NEAR(picture->position().x, 800, 5);
  EXPECT_NEAR(picture->position().y, 600, 5);
  // Whatever turn it made on the way, the picture is upright again on arrival.
  EXPECT_NEAR(picture->rotation(), 0, 0.1);
  tick(10);
  // The pictures have removed themselves, and only the bar is left.
  EXPECT_EQ(scene().children().size(), 1u);
}

TEST_F(CelebrationTest, AHeroStandsAndWalks) {
  const auto hero = scene().add(CHeroModelNode::create(1));  // not his: a common one in his place
  EXPECT_EQ(hero->skeleton()->playing(), "stand01");
  hero->walk();
  tick();
  EXPECT_EQ(hero->skeleton()->playing(), "walk01");
  EXPECT_EQ(CHeroModelNode::createWithEntId(80001002, 1, 2)->skeleton()->playing(), "stand02");
  EXPECT_EQ(CHeroModelNode::createWithRandom(1, 3)->skeleton()->playing(), "stand01");
}
}  // namespace qel::ui
