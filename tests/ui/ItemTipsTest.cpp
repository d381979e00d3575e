/*
 * Checks the lines that announce gained items and the tooltips that explain them. Gains come in
 * either directly or through hooks::showGained, and the tests watch where lines stand and when an
 * open window holds them back. Tooltips are created at a point or by resting a finger on a cell.
 * Tests that go through the hooks or tips::onEntity call joinWidgets() first.
 */
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Scenes.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CGetItemTips.h"
#include "game/Ui/Comm/CGoeItemInfoTips.h"
#include "game/Ui/Comm/CItemInfoTips.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Comm/DisplayHero.h"
#include "game/Ui/Comm/GiftList.h"
#include "game/Ui/Comm/JoinWidgets.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "support/Stage.h"

namespace qel::ui {
constexpr int64_t kPotion = 30010001, kPiece = 35101001;

struct ItemTipsTest : Stage {
  void gain(int lines) { CGetItemTips::createTips(std::vector<CGetItemTips::Gain>(size_t(lines), {.name = "铜币"})); }
  std::vector<int> positions() {
    std::vector<int> all;
    for (auto& line : CGetItemTips::tips()) all.push_back(line->pos());
    return all;
  }
  static const std::string& text(Node& screen, const char* name) { return dynamic_cast<Text&>(named(screen, name)).text(); }
};

TEST_F(ItemTipsTest, LinesStackAndMakeRoom) {
  using testing::ElementsAre;
  gain(3);
  EXPECT_THAT(positions(), ElementsAre(0, 1, 2));
  gain(8);
  // Eleven lines would end at 10, so all move up by one and the oldest goes to -1.
  EXPECT_THAT(positions(), ElementsAre(-1, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9));
  tick(45 * 4);
  EXPECT_TRUE(scene().children().empty());
  gain(12);
  // On an empty screen a batch of twelve keeps counting and isn't moved up.
  EXPECT_EQ(positions().back(), 11);
  gain(12);
  EXPECT_EQ(positions()[12 + 8], 9);
}

TEST_F(ItemTipsTest, ALineRestsInTheMiddleOfTheScreen) {
  joinWidgets();
  // The name comes from the item's configuration, from the entry's own name if it has one, or is a
  // general word when the id is unknown.
  hooks::showGained("item", Value::list({Value{{"entId", kPotion}, {"itemCount", 5}}, Value{{"entId", kPotion}, {"name", "军令"}}, Value{{"entId", 1}}}));
  tick(30);
  const auto& lines = CGetItemTips::tips();
  ASSERT_EQ(lines.size(), 3u);
  const char* names[] = {"小体力药", "军令", "道具"};
  for (size_t i = 0; i < 3; i++) EXPECT_EQ(dynamic_cast<ColorText&>(named(*lines[i], "Itemname")).str(), names[i]);
  EXPECT_NEAR(named(*lines[0], "bkgPanel").worldBox().middle().x, 480, 1);
}

TEST_F(ItemTipsTest, NoLineTellsWhatAWindowLists) {
  joinWidgets();
  // Waits ten ticks before counting, so lines that were held back have time to appear.
  const auto lines = [&] {
    tick(10);
    return CGetItemTips::tips().size();
  };
  const auto gainPotion = [] { hooks::showGained("item", Value::list({Value{{"entId", kPotion}, {"itemCount", 5}}})); };
  gainPotion();
  EXPECT_EQ(lines(), 1u);
  const auto won = open(make<DisplayHero>(80001002, 5));
  EXPECT_EQ(lines(), 0u);
  gainPotion();
  EXPECT_EQ(lines(), 0u) << "it can be read";
  const auto over = open(make<CKingLvUpLayer>(1, 2));
  EXPECT_EQ(lines(), 0u);
  over->remove();
  won->remove();
  // The gain made under the window was held back, not lost.
  EXPECT_EQ(lines(), 1u);
  // Lets the line run out, so that the counts below start from none.
  tick(150);

  const auto gifts = open(make<GiftList>(Awards{{kPotion, 5}}));
  gifts->offer("领取", [&](Button& button) { gifts->pay(button, "GetOnlineGift", {}); });
  tap(*gifts, "get_item");
  // The request is still unanswered here, so this gain is taken for the listed gift.
  gainPotion();
  EXPECT_EQ(lines(), 0u) << "he takes what it lists";
  reply("GetOnlineGift");
  gainPotion();
  EXPECT_EQ(lines(), 1u) << "this comes from elsewhere";
  gifts->remove();

  const auto question = CConfirmDialog::create({.text = "是否继续？"});
  gainPotion();
  // The line from before stays in view; the new one waits for the answer to the question.
  EXPECT_EQ(lines(), 1u);
  question->remove();
  EXPECT_EQ(lines(), 2u);

  auto& scene = *Director::get().running();
  const auto tag = std::exchange(scene.tag, int(SceneId::Combat));
  gainPotion();
  EXPECT_EQ(lines(), 2u);  // the fight is still to be watched
  scene.tag = tag;
  // The three lines are seen together because the lines() calls since the first of them add up to
  // just 50 ticks.
  EXPECT_EQ(lines(), 3u);
}

TEST_F(ItemTipsTest, AppearsWhereThereIsRoom) {
  const auto box = [&](Vec2 at) {
    const auto tooltip = CItemInfoTips::createByEnt(nullptr, at, kPotion, 12);
    settle();
    const Rect place = named(*tooltip, "bkgPanel").worldBox();
    tooltip->dismiss();
    return place;
  };
  // Near the upper right corner the tooltip has its own upper right corner at the point; near the
  // lower left, its lower left corner.
  const Rect left = box({900, 600}), right = box({50, 50});
  EXPECT_NEAR(left.x + left.w, 900, 1);
  EXPECT_NEAR(left.y + left.h, 600, 1);
  EXPECT_NEAR(right.x, 50, 1);
  EXPECT_NEAR(right.y, 50, 1);
  EXPECT_FALSE(CItemInfoTips::createByEnt(nullptr, {}, 1, {}));
}

TEST_F(ItemTipsTest, StaysWhileTheFingerRestsOnACell) {
  // Any click that reached this screen would remove it, so its survival shows that lifting the
  // finger didn't press the cell.
  struct Closing : Layer {
    void OnBtnClick(Button&) override { remove(); }
  };
  joinWidgets();
  const auto screen = open(make<Closing>());
  const auto cell = screen->add(make<Button>());
  cell->setSize({80, 80});
  cell->setPosition({500, 300});
  tips::onEntity(*cell, kPotion, 12);
  auto& touches = Director::get().touches();
  touches.began(1, {500, 300});
  settle();
  const auto tooltip = opened<CItemInfoTips>(scene());
  ASSERT_TRUE(tooltip);
  EXPECT_EQ(text(*tooltip, "num"), "数量:12");
  EXPECT_EQ(dynamic_cast<ColorText&>(named(*tooltip, "itemname")).str(), "[~小体力药]");
  // The tooltip lies over the cell and takes the touch, though the finger went down on the cell.
  EXPECT_EQ(touches.tap(*cell), tooltip.get());
  touches.ended(1, {500, 300});
  settle();
  EXPECT_FALSE(tooltip);
  EXPECT_TRUE(screen);
}

TEST_F(ItemTipsTest, GoesAlsoWhenItsCellWasFilledAnewMeanwhile) {
  joinWidgets();
  const auto cell = scene().add(make<Button>());
  cell->setPosition({500, 300});
  tips::onEntity(*cell, kPotion, 12);
  auto& touches = Director::get().touches();
  touches.began(1, {500, 300});
  // Refills the cell while the finger is still down. The tooltip of the first filling must still
  // go on release, and the later tap must not leave one either.
  tips::onEntity(*cell, kPotion, 11);
  touches.ended(1, {500, 300});
  settle();
  touches.tap(*cell);
  settle();
  EXPECT_FALSE(opened<CItemInfoTips>(scene()));
}

TEST_F(ItemTipsTest, APieceTellsItsStarsAndAttributes) {
  // The last argument chooses the form: false gives stars and attributes, true the short one.
  const auto details = CGoeItemInfoTips::createByEnt(nullptr, {400, 300}, kPiece, {}, false);
  EXPECT_TRUE(named(*details, "star_1").shown());
  EXPECT_FALSE(named(*details, "star_2").shown());
  EXPECT_EQ(text(named(*details, "Attr_2"), "node"), "统率");
  EXPECT_FALSE(named(*details, "Attr_3").shown());
  const auto simple = CGoeItemInfoTips::createByEnt(nullptr, {400, 300}, kPiece, {}, true);
  EXPECT_EQ(text(*simple, "itemname"), "破军");
  EXPECT_FALSE(CGoeItemInfoTips::createByEnt(nullptr, {}, 1, {}, true));
}
}  // namespace qel::ui
