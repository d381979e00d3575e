/*
 * Follows texts that move over the screen: comments flying in lanes and banners for a hero's
 * gains. Positions are read from the world boxes of the nodes, and time is advanced in ticks or in
 * exact seconds. Comments are entered in a feed by hand, which must be empty again when they have
 * left.
 */
#include "engine/widgets/Text.h"
#include "game/Data/CHeroInfo.h"
#include "game/Ui/Comm/CAbilityChanged.h"
#include "game/Ui/Comm/textBarrage.h"
#include "support/Stage.h"

namespace qel::ui {
using FlyingTextsTest = Stage;

TEST_F(FlyingTextsTest, CommentsOfALaneFlyBehindEachOther) {
  BarrageFeed feed;
  std::map<float, float> ends;  // by lane
  const float edge = scene().size().w;
  for (int i = 0; i < 12; i++) {
    const auto comment = textBarrage::create(feed, {.parent = &scene(), .content = "赵子龙威武！", .id = i});
    feed.baCached(i, comment);
    const Rect box = comment->childList()[0]->worldBox();
    const float lane = comment->position().y;
    EXPECT_TRUE(lane == 300 || lane == 400 || lane == 500);
    // No frame runs in this loop, so the boxes are compared at their starting places. The 0.01
    // absorbs float rounding.
    EXPECT_GE(box.x, std::max(edge + 70, ends[lane]) - 0.01f);
    // A lane not used yet reads as 0 from the map.
    if (!ends[lane]) EXPECT_LE(box.x, edge + 150);
    ends[lane] = box.x + box.w;
  }
}

TEST_F(FlyingTextsTest, ACommentEndsBeyondTheLeftEdge) {
  BarrageFeed feed;
  const auto comment = textBarrage::create(feed, {.parent = &scene(), .content = "冲啊", .id = 1});
  feed.baCached(1, comment);
  const float way = comment->childList()[0]->worldBox().x + comment->childList()[0]->size().w;
  // Comments fly 100 units a second, so 0.1 s before the end the right edge stands at 10, and 0.2
  // s later at -10.
  Director::get().frame(way / 100 - 0.1f);
  EXPECT_TRUE(comment);
  EXPECT_NEAR(comment->childList()[0]->worldBox().x + comment->childList()[0]->size().w, 10, 1);
  Director::get().frame(0.2f);
  EXPECT_FALSE(comment);
  EXPECT_TRUE(feed.beNoBarrage());
}

TEST_F(FlyingTextsTest, BannersForWhatAHeroGained) {
  data::CHeroInfo hero;
  hero.viewPower = 120;
  hero.viewSkill = 80;
  hero.viewLead = 60;
  const auto layer = scene().add(make<Node>());
  layer->setSize(scene().size());
  CAbilityChanged::create(layer.get(), 480, 320, hero);
  EXPECT_TRUE(layer->children().empty());  // his first fill

  // Against these values attack rises by 20, lead by 5, and the skill falls from 90 to 80, which
  // gets no banner.
  hero.lastAbility.viewPower = 100;
  hero.lastAbility.viewSkill = 90;
  hero.lastAbility.viewLead = 55;
  CAbilityChanged::create(layer.get(), 480, 320, hero);
  const auto shown = [&] {
    std::string all;
    for (Node* banner : layer->childList()[0]->childList())
      all += dynamic_cast<Text&>(named(*banner, "title")).text() + dynamic_cast<Text&>(named(*banner, "num")).text();
    return all;
  };
  EXPECT_EQ(shown(), "攻击+20");
  tick(30);
  EXPECT_EQ(shown(), "攻击+20统率+5");
  tick(35);
  EXPECT_EQ(shown(), "统率+5");
  tick(30);
  EXPECT_TRUE(layer->children().empty());
}
}  // namespace qel::ui
