/*
 * Follows the strip that carries broadcast lines across the screen, from the first message to its
 * own disappearance. tryJoin either adds a line to the strip of the running scene or makes a new
 * strip, which inst() then returns. The tests advance the director in small frames and measure
 * where the lines stand relative to the strip's window. Plain notices scroll at once, whereas
 * posts first unroll a panel and later set off fireworks.
 */
#include "game/Ui/Comm/CScrollFloatBar.h"
#include "game/Ui/Comm/ColorText.h"
#include "support/Stage.h"

namespace qel::ui {
struct BroadcastTest : Stage {
  static Value notice(const char* words) { return {{"type", "normal"}, {"words", words}}; }
  static Value post(const char* words) { return {{"type", "post"}, {"words", words}}; }
  // Runs 40 frames to the second. Adding 0.5 rounds the count, so that 0.45 s, or 18 frames, does
  // not become 17 through float error.
  static void seconds(float time) {
    for (int i = 0; i < int(time * 40 + 0.5f); i++) Director::get().frame(0.025f);
  }
  /// The lines still there, from the first on.
  static std::vector<Ref<ColorText>> lines(Node* below = CScrollFloatBar::inst().get()) {
    std::vector<Ref<ColorText>> found;
    for (Node* node : below->childList()) {
      if (auto* line = dynamic_cast<ColorText*>(node)) found.push_back(line);
      // Goes down into each child, so that lines nested in the list are found in tree order.
      for (auto& line : lines(node)) found.push_back(line);
    }
    return found;
  }
  static float left(const Ref<ColorText>& line) { return line->worldBox().x - window().x; }
  static Rect window() { return named(*CScrollFloatBar::inst(), "ListView_1").worldBox(); }
};

TEST_F(BroadcastTest, LinesFollowEachOtherThroughTheStripAndEndIt) {
  CScrollFloatBar::tryJoin(notice("[@【系统公告】]今晚国战"));
  const float width = window().w;
  // The first line starts 45 beyond the right edge and then moves 60 a second.
  EXPECT_NEAR(left(lines()[0]), width + 45, 1);
  seconds(1);
  EXPECT_NEAR(left(lines()[0]), width + 45 - 60, 1);
  CScrollFloatBar::tryJoin(notice("紧随其后"));
  // A line that joins while another is near the edge queues up behind its end, at a distance of
  // 245.
  EXPECT_NEAR(left(lines()[1]) - left(lines()[0]) - lines()[0]->size().w, 45 + 200, 1);

  // 14 s at 60 a second move the lines by 840, so the last is well inside and a new one can start
  // right at the edge, without the gap.
  seconds(14);
  const float last = left(lines().back());
  ASSERT_LT(last, width - 400);
  CScrollFloatBar::tryJoin(notice("久别之后"));
  EXPECT_NEAR(left(lines().back()), width, 1);
  seconds(8);
  EXPECT_EQ(lines().size(), 1u);  // those gone by are no more
  seconds(10);
  // With its last line gone, the strip removes itself.
  EXPECT_FALSE(CScrollFloatBar::inst());
}

TEST_F(BroadcastTest, EachSceneHasItsOwn) {
  CScrollFloatBar::tryJoin(notice("一"));
  const auto first = CScrollFloatBar::inst();
  Director::get().push(make<Scene>());
  tick();
  CScrollFloatBar::tryJoin(notice("二"));
  // The new scene's message ends the old strip, and going back does not revive it.
  EXPECT_FALSE(first);
  EXPECT_EQ(CScrollFloatBar::inst()->parent(), &scene());
  Director::get().pop();
  tick();
  EXPECT_FALSE(CScrollFloatBar::inst());
}

TEST_F(BroadcastTest, AnAnnouncementOpensAScrollWithFireworks) {
  CScrollFloatBar::tryJoin(post("[*【赵云】]谁来一战"));
  const auto strip = CScrollFloatBar::inst();
  const auto opening = strip->find("ListView_2cell");
  const float start = left(lines()[0]);
  // The scroll starts at a 23rd of the panel's width and unrolls to the full width.
  EXPECT_NEAR(opening->size().w, named(*strip, "infoPanel").size().w / 23, 1);
  EXPECT_FALSE(named(*strip, "bkg").visible());
  seconds(0.45f);
  // The words wait while the scroll opens: they have not moved after 0.45 s, but have after one
  // second.
  EXPECT_EQ(left(lines()[0]), start);
  seconds(0.55f);
  EXPECT_LT(left(lines()[0]), start);
  EXPECT_EQ(opening->size().w, named(*strip, "infoPanel").size().w);
  seconds(3);
  // Four seconds in there is no firework yet; 0.2 s later there is.
  EXPECT_FALSE(strip->find("firework"));
  seconds(0.2f);
  EXPECT_TRUE(strip->find("firework"));
  strip->remove();
  // Frames go on after the removal, so that whatever the strip had still planned has to cope
  // without it.
  seconds(2);
}
}  // namespace qel::ui
