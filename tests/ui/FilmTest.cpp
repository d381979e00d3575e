/*
 * Opens the start animation, takes the film from its panel and checks that it stops playing once
 * the app enters the background.
 */
#include "engine/widgets/Video.h"
#include "game/Ui/Start/CStartAnimationLayer.h"
#include "support/Stage.h"

namespace qel::ui {
using FilmTest = Stage;

TEST_F(FilmTest, StandsStillInTheBackground) {
  const auto layer = open(make<CStartAnimationLayer>());
  const auto film = Ref<Node>(named(*layer, "filmPanel").children().at(0).get()).as<Video>();
  ASSERT_TRUE(film && film->playing());
  eventManager->sendEvent("DidEnterBackground");
  tick(5);
  EXPECT_FALSE(film->playing());
}
}  // namespace qel::ui
