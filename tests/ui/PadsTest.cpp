/*
 * Opens the help text, the input pad and the two touch effects, and checks what they show and when
 * they go. For the pads and the touch mark this is read from the `Ref`, which turns false once its
 * node is gone; the sparks are counted among the scene's children.
 */
#include "engine/widgets/Text.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CInputPad.h"
#include "game/Ui/Comm/CTouchAniLayer.h"
#include "game/Ui/Comm/CTouchFrameAni.h"
#include "support/Stage.h"

namespace qel::ui {
struct PadsTest : Stage {};

TEST_F(PadsTest, ARuleTextScrollsIfItIsLongAndClosesEitherWay) {
  auto help = open(make<CHelp>("rule_sysbuilder", "建筑工匠"));
  const auto list = Ref<Node>(help->find("infoPanel")).as<ListView>();
  ASSERT_EQ(list->count(), 1u);
  EXPECT_GT(list->row(0)->size().h, 200);
  EXPECT_EQ(dynamic_cast<Text&>(named(*help, "titlePanel", "title")).text(), "建筑工匠");
  tap(*help, "ok_btn");
  EXPECT_FALSE(help);
  // An unknown rule still opens a layer, and a touch near the stage's corner closes it without the
  // button.
  help = open(make<CHelp>("no such rule"));
  auto& touches = Director::get().touches();
  touches.began(1, {5, 5});
  touches.ended(1, {5, 5});
  EXPECT_FALSE(help);
}

TEST_F(PadsTest, AnInputPadGivesItsText) {
  std::vector<std::optional<std::string>> given;
  const auto press = [&](const char* button, const char* typed) {
    const auto pad = CInputPad::create([&](Input&, auto& text) { given.push_back(text); });
    settle();
    dynamic_cast<Input&>(named(*pad, "TextField_1")).setText(typed);
    tap(*pad, button);
    EXPECT_FALSE(pad);
  };
  press("btn_ok", "恭喜");
  // Confirming an empty field gives an empty string while cancelling gives `nullopt`, so the
  // receiver can tell the two apart.
  press("btn_ok", "");
  press("btn_cancel", "恭喜");
  EXPECT_THAT(given, testing::ElementsAre("恭喜", "", std::nullopt));
}

TEST_F(PadsTest, EachTouchHasItsOwnSpark) {
  CTouchFrameAni sparks(scene());
  sparks.show({100, 100});
  tick(5);
  sparks.show({200, 100});
  EXPECT_EQ(scene().children().size(), 2u);
  // Now the first spark is 15 ticks old and gone, while the second, 10 ticks old, is still there.
  tick(10);
  EXPECT_EQ(scene().children().size(), 1u);
  tick(10);
  EXPECT_TRUE(scene().children().empty());
}

TEST_F(PadsTest, ATouchMarkShrinksAway) {
  const auto mark = CTouchAniLayer::create(scene(), {100, 100});
  // After 20 ticks the mark still exists, centred on the touch although it shrinks; five more end
  // it.
  tick(20);
  EXPECT_NEAR(named(*mark, "bkgPanel").worldBox().middle().x, 100, 1);
  tick(5);
  EXPECT_FALSE(mark);
}
}  // namespace qel::ui
