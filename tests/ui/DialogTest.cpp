/*
 * Covers what lies over a screen: confirm dialogs, toasts and the dark mask behind windows. The
 * fixture's ask() opens a question and gathers the answers in one list, which the tests compare
 * after tapping or removing things. Stacking is read from the order of the scene's children.
 */
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/GiftList.h"
#include "game/Ui/UiBase/Over.h"
#include "support/Stage.h"

namespace qel::ui {
struct DialogTest : Stage {
  std::vector<bool> answers;
  // Overwrites text and callback whatever the caller gave; the other fields are kept. The callback
  // also checks that the dialog has left the scene before the answer arrives.
  Ref<CConfirmDialog> ask(CConfirmDialog::Question question = {}) {
    question.text = "确定花费100元宝？";
    question.callback = [this](bool yes) {
      answers.push_back(yes);
      EXPECT_FALSE(opened<CConfirmDialog>(scene()));
    };
    const auto dialog = CConfirmDialog::create(question);
    settle();
    return dialog;
  }
  using Layout = config::ui::common::bombTips;
  Ref<Node> button(const Ref<CConfirmDialog>& dialog, const char* name) { return dialog->find(name); }
};

TEST_F(DialogTest, AnswersOnceItIsGone) {
  tap(button(ask(), "YESbtn"));
  tap(button(ask(), "NObtn"));
  EXPECT_THAT(answers, testing::ElementsAre(true, false));
}

TEST_F(DialogTest, AButtonAloneStandsInTheMiddle) {
  const auto dialog = ask({.hideCancel = true, .okName = "重试"});
  const auto yes = button(dialog, "YESbtn");
  EXPECT_NEAR(yes->worldBox().middle().x, 480, 1);
  EXPECT_EQ(yes->child("title")->worldBox().middle(), yes->worldBox().middle());
  EXPECT_FALSE(button(dialog, "NObtn")->shown());
}

TEST_F(DialogTest, GoesWithItsParentWithoutAnAnswer) {
  const auto parent = scene().add(make<Node>());
  const auto dialog = ask({.parent = parent.get()});
  parent->remove();
  EXPECT_FALSE(dialog);
  EXPECT_TRUE(answers.empty());
}

TEST_F(DialogTest, EachLiesOverWhoeverAskedForIt) {
  const auto screen = scene().add(make<Node>(), Level::Window);
  const auto first = putOver(screen.get(), make<Node>());
  putOver(first.get(), make<Node>(), Level::Busy);
  const auto question = ask({.parent = first.get()});
  // The question must come last even after a node at Level::Busy that was put over the same asker.
  EXPECT_EQ(scene().children().back().get(), question.get());
  first->remove();
  EXPECT_EQ(scene().children().size(), 1u) << "all that the first asked for went with it";
}

TEST_F(DialogTest, TheNewestToastWins) {
  CSystemTips::create("铜钱不足");
  tick(50);
  const auto second = CSystemTips::create("体力不足");
  EXPECT_EQ(toast(), "体力不足");
  // The second toast stands after 100 ticks and is gone after 112, counted from its own start.
  tick(100);
  EXPECT_TRUE(second);
  tick(12);
  EXPECT_FALSE(second);
  EXPECT_EQ(toast(), "");
  // If the toast followed this speed, 100 ticks would use up 300 ticks' worth of its time.
  Director::get().speed = 3;
  CSystemTips::create("体力不足");
  tick(100);
  EXPECT_EQ(toast(), "体力不足") << "nobody reads faster in a fast fight";
  Director::get().speed = 1;
}

TEST_F(DialogTest, OnlyTheWindowInFrontDarkensWhatIsBelow) {
  const auto first = open(make<GiftList>()), second = open(make<GiftList>());
  const auto dark = [](const Ref<GiftList>& window) { return named(*window, "maskPanel").drawn(); };
  EXPECT_TRUE(!dark(first) && dark(second));
  // A hidden window gives the mask back to the one below it.
  second->setVisible(false);
  EXPECT_TRUE(dark(first));
  second->setVisible(true);
  EXPECT_TRUE(!dark(first) && dark(second));
}
}  // namespace qel::ui
