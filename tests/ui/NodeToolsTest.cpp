#include "engine/Files.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Text.h"
#include "game/Tools/EffectLoader.h"
#include "game/Tools/ItemTips.h"
#include "game/Tools/ResHelper.h"
#include "game/config/EntityName.h"
#include "support/Stage.h"

struct NodeToolsTest : Stage {};

TEST_F(NodeToolsTest, AShieldTakesAllTouchesAndIsThereOnce) {
  const auto button = scene().add(make<Button>());
  button->setPosition({480, 320});
  CTools::addLayerShield();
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
  std::vector<TouchPhase> phases;
  CTools::addTouchEventListener(*node, [&](Node&, TouchPhase phase) { phases.push_back(phase); });
  tick();
  auto& touches = Director::get().touches();
  touches.began(1, {480, 320});
  EXPECT_FLOAT_EQ(node->scaleX(), 0.9f);
  touches.ended(1, {480, 320});
  EXPECT_FLOAT_EQ(node->scaleX(), 1);
  EXPECT_THAT(phases, testing::ElementsAre(TouchPhase::Ended));
}

TEST_F(NodeToolsTest, EffectsOfTheCatalogue) {
  EffectLoader loader;
  for (auto& [name, effect] : loader.effects) {
    const std::string file = effect.file.substr(effect.file.find('/') + 1);
    if (effect.type == Effect::Skeleton) EXPECT_TRUE(Skeleton(file).has(effect.ani)) << name;
  }
  const auto parent = scene().add(make<Node>());
  parent->setSize({100, 40});
  auto fire = loader.createEffect("WW_CityWallUpgrade", parent.get());
  EXPECT_EQ(fire.node->position(), (Vec2{50, 120}));
  EXPECT_FALSE(fire.node->visible());
  EXPECT_EQ(fire.start().node.as<Skeleton>()->playing(), "fire");
  fire.remove();
  EXPECT_FALSE(fire.node);
  EXPECT_THROW(loader.createEffect("none", parent.get()), std::invalid_argument);

  auto both = loader.createEffect(Effect{.type = Effect::Group, .list = {"TOWER_TiaoZhan", "FirstRechargeAni"}}, parent.get());
  EXPECT_EQ(both.start().members.size(), 2u);
  EXPECT_TRUE(both.members[1].node->visible());
}
