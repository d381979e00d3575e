/*
 * Plays the academy and the skill window against a server whose replies the test writes itself. A
 * tap leads to a request, which sent() looks up; reply(), refuse() or push() then bring the
 * answer, and settle() lets the windows take it in. Tests of the academy begin with enter(), which
 * leaves a chosen technology to study.
 */
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/MainCity/Academy/CSchool.h"
#include "game/Ui/MainCity/Hero/CSkillUp.h"
#include "heroes/Heroes.h"
#include "walk/Shown.h"

namespace qel::ui {
using walk::shown;

struct AcademyTest : HeroesTest {
  static constexpr int kAttack = 10901016, kTriangle = 10901083;

  /// The academy at level 15; the others of its technologies are at their end.
  Ref<CSchool> enter(int64_t open, Value told = {}) {
    KingData->BuildingsData->parse({{"buiList", Value::list({Value{{"casBuiId", 1}, {"buiEntId", int(ent::shuyuan)}, {"level", 15}}})}});
    // The parameter open hides the inherited function, hence the full name.
    const auto school = HeroesTest::open(::make<CSchool>());
    Value list = Value::list();
    for (auto& row : dataCenter->takeSchoolTechList())
      if (row.num("entId") != open) list.push({{"entId", row["entId"]}, {"level", row["maxLevel"]}});
    // A test can add a row of its own, for instance to give the chosen technology a level.
    if (!told.isNothing()) list.push(told);
    reply("GetTechList", {{"utList", list}});
    settle();
    return school;
  }
  void answer(bool yes) {
    // Needs an open dialog, so the tap that asks the question must have settled before.
    tap(*shown<CConfirmDialog>()->find(yes ? "YESbtn" : "NObtn"));
    settle();
  }
};

TEST_F(AcademyTest, AStudyIsPaidForSpedUpAndEndsByItself) {
  const auto school = enter(kAttack);
  tap(*school, "study_cost_Panel", "btn");
  settle();
  answer(true);
  EXPECT_EQ(sent("LvTech")["entId"].num(), kAttack);
  // Level 0 with an end two minutes ahead means that the study is running, so the panel with the
  // costs gives way to the one with the progress.
  reply("LvTech", {{"tech", {{"entId", kAttack}, {"level", 0}, {"finishTime", now + 120000}}}});
  settle();
  EXPECT_TRUE(named(*school, "study_upgrade_Panel").visible());
  EXPECT_FALSE(named(*school, "study_cost_Panel").visible());

  push("ResourceEvent", {{"cash", 0}});
  tap(*school, "fast_btn");
  settle();
  EXPECT_TRUE(shown<CConfirmDialog>());  // no ingots: whether he wants to recharge
  answer(false);
  push("ResourceEvent", {{"cash", 100}});
  tap(*school, "fast_btn");
  settle();
  answer(true);
  EXPECT_EQ(sent("FastLvTech")["entId"].num(), kAttack);
  // A refused speed-up leaves the study running, so it can still be cancelled below.
  refuse("FastLvTech", 1000);
  settle();
  tap(*school, "cancel_btn");
  settle();
  // The study ends while the question about cancelling is still open. The yes that follows comes
  // too late and must not reach the server.
  push("UserTech", {{"entId", kAttack}, {"level", 1}});
  settle();
  EXPECT_TRUE(named(*school, "study_cost_Panel").visible());
  answer(true);
  EXPECT_FALSE(hasSent("CancelLvTech")) << "it has ended by itself";
}

TEST_F(AcademyTest, TheWheelFollowsTheFingerAndComesToRest) {
  const auto school = enter(0);
  EXPECT_TRUE(named(*school, "emptyText").visible());
  KingData->BuildingsData->parse({{"buiList", Value::list({Value{{"casBuiId", 1}, {"buiEntId", int(ent::shuyuan)}, {"level", 15}}})}});
  // Makes the window ask for the list again. The empty reply then leaves all technologies open to
  // study.
  eventManager->sendEvent("BuildingRefresh", int(ent::shuyuan));
  reply("GetTechList");
  settle();
  auto& wheel = named(*school, "listPanel");
  const auto middle = wheel.worldFromNode({wheel.size().w / 2, wheel.size().h / 2});
  EXPECT_FALSE(named(*school, "emptyText").visible());
  // The name of the item within one unit of the wheel's middle, or nothing while the wheel stands
  // between two.
  const auto inMiddle = [&] {
    for (auto& item : wheel.children())
      if (item->visible() && std::abs(item->position().y - wheel.size().h / 2) < 1) return text(Ref<Node>(item.get()), {"name"});
    return std::string();
  };
  const auto first = inMiddle();
  auto& touches = Director::get().touches();
  touches.began(1, middle);
  touches.moved(1, {middle.x, middle.y - 50});
  EXPECT_EQ(inMiddle(), "");  // on its way
  touches.ended(1, {middle.x, middle.y - 50});
  // Gives the wheel time to roll on to the nearest item after the finger is lifted.
  tick(20);
  const auto turned = inMiddle();
  EXPECT_NE(turned, "");
  EXPECT_NE(turned, first);

  // It stays with what stands there, whatever place that gets, and goes on to a neighbour once there is nothing left to study.
  const Row tech = Tools->takeConfigByProperty("config/Data/main/Technology", "techName", turned).at(0);
  push("UserTech", {{"entId", tech["entId"]}, {"level", 5}});
  settle();
  EXPECT_EQ(inMiddle(), turned);
  // At its highest level the technology leaves the wheel, and the middle must not stay empty.
  push("UserTech", {{"entId", tech["entId"]}, {"level", tech["maxLevel"]}});
  settle();
  EXPECT_NE(inMiddle(), "");
}

TEST_F(AcademyTest, WhatIsShortIsShown) {
  // Has to come before the tap, as the costs are compared with what he owns at that moment.
  push("ResourceEvent", {{"moneyNum", 10}, {"cash", 0}});
  const auto school = enter(kAttack);
  tap(*school, "study_cost_Panel", "btn");
  settle();
  EXPECT_TRUE(shown<CItemFromDialog>());
  EXPECT_FALSE(hasSent("LvTech"));
}

TEST_F(AcademyTest, ASkillCostsJadeAndHasACap) {
  change(1, {{"skillIds", Value::list({10040001})}});
  give(ent::duanyu, 500);
  auto window = open(::make<CSkillUp>(*KingData->heroSets->getHeroDataByHeroId(1)));
  // Skill 10040001 is at level 1, and the hero as he is may reach 3.
  EXPECT_EQ(text(window, {"level"}), "1/3");
  tap(*window, "levelup_btn");
  EXPECT_EQ(sent("LevelHeroSkill")["heroskillId"].num(), 10040001);
  reply("LevelHeroSkill");
  EXPECT_EQ(toast(), "技能升级成功");

  // The window is made anew after each change to the hero. This skill stands at his cap of 3, so
  // he has to be trained first.
  change(1, {{"skillIds", Value::list({10040003})}});
  window = open(::make<CSkillUp>(*KingData->heroSets->getHeroDataByHeroId(1)));
  tap(*window, "levelup_btn");
  EXPECT_EQ(toast(), "已达技能升级上限，请培养武将后再试");

  // With 14 stars the hero's cap is no longer what stops him; the skill itself has no further
  // level.
  change(1, {{"star", 14}, {"skillIds", Value::list({10040016})}});
  window = open(::make<CSkillUp>(*KingData->heroSets->getHeroDataByHeroId(1)));
  EXPECT_FALSE(named(*window, "next").visible()) << "none will come";
  tap(*window, "levelup_btn");
  EXPECT_EQ(toast(), "技能已达到最高等级");

  change(1, {{"skillIds", Value::list({10040002})}});
  // One piece of jade is too little for a skill below its cap, so the window shows where to get
  // more.
  give(ent::duanyu, 1);
  window = open(::make<CSkillUp>(*KingData->heroSets->getHeroDataByHeroId(1)));
  tap(*window, "levelup_btn");
  settle();
  EXPECT_TRUE(shown<CItemFromDialog>());
  // Speaks for the last tap, since the request of the first one was already taken by sent().
  EXPECT_FALSE(hasSent("LevelHeroSkill"));
}
}  // namespace qel::ui
