#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Guide.h"
#include "game/Ui/Guide/CTutorialLayer.h"
#include "game/Ui/War/CCombat.h"
#include "road/Road.h"

namespace qel::ui {
/// Plays as the guide says, with the stand-in server at the other end: touches what is lit, and anything while somebody speaks.
struct ChaptersTest : Road {
  std::vector<int> steps;

  static CTutorialLayer* guide() {
    auto* layer = shown<CTutorialLayer>();
    return layer && layer->running() ? layer : nullptr;
  }
  void begin(const Value& choices) {
    game.begin(choices);
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough()) << toast();
  }
  void touch(Vec2 place) {
    auto& touches = Director::get().touches();
    touches.began(1, place);
    frame();
    touches.ended(1, place);
    frame();
  }
  /// Follows the guide until that step has come, or until it ends for 0.
  testing::AssertionResult follow(int last) {
    int step = 0, frames = 0;
    for (int waited = 0; waited < 40 * 45; waited++) {
      frame();
      auto* layer = guide();
      if (!layer) {
        if (shown<CCombat>()) skipFight();
        if (last == 0 && shown<CMainCityLayer>() && ++frames > 90) return testing::AssertionSuccess();
        continue;
      }
      frames = 0;
      if (layer->protectID() != step) {
        steps.push_back(step = layer->protectID());
        waited = 0;
      }
      if (step == last) return testing::AssertionSuccess();
      if (layer->speaks()) touch({30, 600});
      else if (layer->lit()) touch(layer->lit()->worldBox().middle());
    }
    return testing::AssertionFailure() << "nothing goes on after step " << step << "; toast: " << toast();
  }
  void skipFight() {}
};

TEST_F(ChaptersTest, ANewPlayerIsLedToTheFirstStage) {
  begin({{"as", "newcomer"}});
  ASSERT_TRUE(follow(130)) << testing::PrintToString(steps);
}
}  // namespace qel::ui
