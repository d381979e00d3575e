// What battles, maps and screens ask of the skeletons that come with the game.
#include <gmock/gmock.h>

#include "engine/Files.h"
#include "engine/skeleton/SkeletonData.h"
#include "game/Tools/Tables.h"

namespace {
std::vector<std::string> skeletonsIn(const std::string& folder) {
  std::vector<std::string> names;
  // Only names ending in ".skel" count. The five characters of that ending are cut off, so
  // "a.skel" in "skeleton" becomes "skeleton/a", the form that skeletons::load is given below.
  for (auto& file : Files::list(Files::fullPath(folder)))
    if (file.ends_with(".skel")) names.push_back(folder + "/" + file.substr(0, file.size() - 5));
  return names;
}
}  // namespace

TEST(Figure, HeroesKnowEveryMoveAndLandEachBlowOnce) {
  const auto heroes = skeletonsIn("skeleton");
  // An empty or wrong folder would leave the loops nothing to check and the test would pass, so a
  // least number is asked for first.
  ASSERT_GE(heroes.size(), 11u);
  for (auto& name : heroes)
    for (const std::string move : {"stand", "walk", "attack", "skill", "beattack", "beskillattack", "die"})
      for (const std::string side : {"01", "02"}) {
        // Move and side make up the name, as in "attack01". The assertion below must come before
        // the events are read through the pointer.
        const auto animation = skeletons::load(name)->animation(move + side);
        ASSERT_TRUE(animation) << name << " " << move << side;
        // Expected stays empty for moves other than attack and skill, so a stray event in "walk01"
        // fails just as a second hit in "attack02" does.
        std::vector<std::string> events, expected;
        for (auto& event : animation->events) events.push_back(event.name);
        if (move == "attack") expected = {"hit"};
        if (move == "skill") expected = {"skillHit"};
        EXPECT_EQ(events, expected) << name << " " << move << side;
      }
}

TEST(Figure, ArmiesMarchToAllSides) {
  const auto armies = skeletonsIn("gvgskeleton");
  ASSERT_GE(armies.size(), 4u);
  for (auto& name : armies)
    for (char side = '1'; side <= '8'; side++) {
      EXPECT_TRUE(skeletons::load(name)->animation(std::string("walk0") + side)) << name << side;
      // Walking is asked of all armies, attacking only of those with GVGSoldier in their name.
      if (name.find("GVGSoldier") != name.npos) { EXPECT_TRUE(skeletons::load(name)->animation(std::string("attack0") + side)) << name << side; }
    }
}

TEST(Figure, EveryEffectCanBeReadAndMoves) {
  const auto effects = skeletonsIn("effect_plist");
  ASSERT_GE(effects.size(), 80u);
  for (auto& name : effects) EXPECT_FALSE(skeletons::load(name)->animations.empty()) << name;
}

TEST(Figure, BattleEffectsHaveTheAnimationsThatAreAskedOfThem) {
  Tables tables;
  const auto check = [](const std::string& file, const std::vector<std::string>& animations) {
    // Rows with "0" or nothing in skeletonFile name no skeleton to load and are passed over.
    if (file == "0" || file.empty()) return;
    for (auto& one : animations) EXPECT_TRUE(skeletons::load("effect_plist/" + file)->animation(one)) << file << " " << one;
  };
  for (auto row : tables.requireConfig("config/Data/hero/SysHero")) check(row.text("skeletonFile"), {"hit", "beHit"});
  for (auto row : tables.requireConfig("config/Data/hero/HeroSkill")) check(row.text("skeletonFile"), {"hit", "beHit"});
  // A row without an animiName is held to "fire".
  for (auto row : tables.requireConfig("config/Data/hero/HeroSkillEffect"))
    check(row.text("skeletonFile"), {row.text("animiName").empty() ? "fire" : row.text("animiName")});
}
