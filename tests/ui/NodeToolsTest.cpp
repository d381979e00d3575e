/*
 * Checks the helpers that dress and animate nodes by running them on nodes put on the stage: star
 * rows, item cells with their tips, a texture swap, the touch shield, the touch listener and the
 * effect loader. The fixture loads four picture sheets before each case. The tip hook and the
 * shield are reached without an object and so are shared, which is why the cases that change them
 * put them back before they end.
 */
#include "engine/Files.h"
#include "engine/layout/Layouts.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "game/Tools/EffectLoader.h"
#include "game/Tools/ItemTips.h"
#include "game/Tools/ResHelper.h"
#include "game/config/EntityName.h"
#include "support/Stage.h"

/// Nodes on the stage, with the common sheets loaded.
struct NodeToolsTest : Stage {
  NodeToolsTest() {
    for (auto sheet : {"comm", "comm_1", "item_icon_pvr", "hero_head_pvr"}) CTools::loadTextureAndFrame(sheet + std::string(".png"));
  }
  /// What stands on the stars 1 to 5: "*" special, "+" lit, "-" unlit; hidden ones are left out.
  std::string stars(int64_t star, int shown = 5) {
    // Each call builds a fresh panel, so the pictures set for one star value can't show up in the
    // string of the next.
    const auto panel = scene().add(make<Node>());
    for (int i = 1; i <= 5; i++) panel->add(make<Image>(), 0, "star_" + std::to_string(i));
    CTools::refreshStar(star, shown, *panel);
    std::string seen;
    for (auto& node : panel->children()) {
      const auto picture = Ref<Node>(node.get()).as<Image>()->picture();
      if (node->visible()) seen += picture == "comm_wujiang_xing2_0.png" ? '*' : picture == "comm_wujiang_xing2.png" ? '+' : '-';
    }
    return seen;
  }
  struct Cell {
    Ref<Button> cell;
    Ref<Image> icon, mark;
    Ref<Text> num;
  };
  Cell cell() {
    const auto node = scene().add(make<Button>());
    return {node, node->add(make<Image>(), 0, "icon"), node->add(make<Image>(), 0, "piece_mark"), node->add(make<Text>(), 0, "num")};
  }
};

TEST_F(NodeToolsTest, StarsAreUnlitLitAndSpecial) {
  // The values fit two steps of five: up to 9, star - 4 are lit (7 gives three), and beyond that
  // star - 9 are special while the rest stay lit (12 gives three special and two lit). With 3
  // nothing is lit.
  const std::pair<int, const char*> cases[] = {{3, "-----"}, {7, "+++--"}, {9, "+++++"}, {12, "***++"}, {14, "*****"}};
  for (auto& [star, seen] : cases) EXPECT_EQ(stars(star), seen) << star;
  // With four shown the fifth node is hidden and `stars` skips it, so the string is four long.
  EXPECT_EQ(stars(7, 4), "+++-");
}

TEST_F(NodeToolsTest, ACellShowsWhateverThePlayerCanGet) {
  const auto item = cell();
  // Taken before the icon goes in, because filling the cell must not resize it.
  const Size size = item.cell->size();
  CTools::loadItemAndTips(*item.cell, 30010002, 5);
  EXPECT_EQ(item.icon->picture(), "item_icon_id30010002.png");
  EXPECT_EQ(item.num->text(), "5");
  EXPECT_EQ(item.cell->size(), size);
  EXPECT_FALSE(item.mark->visible());

  tips::Item told;
  // The hook holds a reference to the local `told`, so it must be replaced before this case
  // returns; the last line does that.
  tips::onItem = [&](Node&, const tips::Item& tip) { told = tip; };
  const auto fragment = cell();
  const Row piece = qel::Tools->takeConfigByProperty("config/Data/goods/Item", "type", qel::config::EntityName::fragmentType).at(0);
  // No count is passed here, so the number stays hidden. The tip arrives during this very call:
  // `told` is read below without a tap.
  CTools::loadItemAndTips(*fragment.cell, piece.num("entId"));
  EXPECT_TRUE(fragment.mark->visible());
  EXPECT_FALSE(fragment.num->visible());
  EXPECT_EQ(fragment.icon->picture(), qel::resHelper->getHeroListHeadIcon(piece.num("instCur")));
  EXPECT_EQ(told.name, piece.text("itemName"));

  const auto copper = cell();
  CTools::loadItemAndTips(*copper.cell, "money");
  EXPECT_EQ(told.frame, "comm_juese_jd_off.png");
  EXPECT_EQ(told.icon, "Dailyactivity1.png");
  tips::onItem = [](auto&&...) {};
}

TEST_F(NodeToolsTest, AMissingPictureChangesNothing) {
  Image image;
  // The extension is left off and added by the call; the unknown name after it must leave this
  // picture in place.
  CTools::tryLoadTexture(image, "item_icon_id30010001");
  CTools::tryLoadTexture(image, "no such picture");
  EXPECT_EQ(image.picture(), "item_icon_id30010001.png");
}

TEST_F(NodeToolsTest, AShieldTakesAllTouchesAndIsThereOnce) {
  const auto button = scene().add(make<Button>());
  button->setPosition({480, 320});
  CTools::addLayerShield();
  // The second call adds nothing that needs its own removal: one `removeLayerShield` below is
  // enough to let the button be tapped again.
  CTools::addLayerShield();
  tick();
  EXPECT_NE(Director::get().touches().tap(*button), button.get());
  CTools::removeLayerShield();
  tick();
  tap(button);
}

TEST_F(NodeToolsTest, ATouchedNodeShrinksAndTellsOfItsEnd) {
  const auto node = scene().add(make<Node>());
  node->setSize({100, 100});
  node->setPosition({480, 320});
  // A scale other than 1 shows that the shrinking is relative: 2 * 0.9 = 1.8 while touched, and
  // back to 2, not to 1, at the end.
  node->setScale(2);
  std::vector<TouchPhase> phases;
  CTools::addTouchEventListener(*node, [&](Node&, TouchPhase phase) { phases.push_back(phase); });
  tick();
  auto& touches = Director::get().touches();
  touches.began(1, {480, 320});
  EXPECT_FLOAT_EQ(node->scaleX(), 1.8f);
  touches.ended(1, {480, 320});
  EXPECT_FLOAT_EQ(node->scaleX(), 2);
  // The listener hears only of the end; the beginning shows in the scale alone.
  EXPECT_THAT(phases, testing::ElementsAre(TouchPhase::Ended));
}

TEST_F(NodeToolsTest, EffectsOfTheCatalogue) {
  EffectLoader loader;
  for (auto& [name, effect] : loader.effects) {
    if (effect.file == "res/MainCityLayer.csb") continue;  // plays on nodes of the city
    // Each kind is checked in its own way: a skeleton must know the animation, a layout must have
    // a timeline that can play it. The name is printed, so a bad catalogue entry can be found at
    // once.
    if (effect.type == Effect::Skeleton) EXPECT_TRUE(Skeleton(effect.file).has(effect.ani)) << name;
    else EXPECT_TRUE(Timeline::of(*layouts::make(effect.file))->play(effect.ani)) << name;
  }
  const auto flags = loader.createEffect("CountryFlag_3", &scene()).start();
  EXPECT_TRUE(flags.node->child("countryFlag_Sprite_3")->shown());
  EXPECT_FALSE(flags.node->child("countryFlag_Sprite_1")->shown());
  const auto parent = scene().add(make<Node>());
  parent->setSize({100, 40});
  auto fire = loader.createEffect("WW_CityWallUpgrade", parent.get());
  // Half the parent's width of 100 gives x = 50; y = 120 is 80 above its height of 40. The effect
  // stays hidden until `start`.
  EXPECT_EQ(fire.node->position(), (Vec2{50, 120}));
  EXPECT_FALSE(fire.node->visible());
  EXPECT_EQ(fire.start().node.as<Skeleton>()->playing(), "fire");
  fire.remove();
  EXPECT_FALSE(fire.node);
  EXPECT_THROW(loader.createEffect("none", parent.get()), std::invalid_argument);

  // A group names other effects of the catalogue and gets one member for each; starting the group
  // also makes its second member visible.
  auto both = loader.createEffect(Effect{.type = Effect::Group, .list = {"TOWER_TiaoZhan", "FirstRechargeAni"}}, parent.get());
  EXPECT_EQ(both.start().members.size(), 2u);
  EXPECT_TRUE(both.members[1].node->visible());
}
