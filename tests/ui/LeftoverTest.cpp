/*
 * Looks for what closed windows leave behind. One test measures allocated bytes around many
 * openings, the other checks that a removed screen gets no reply, event, tick or action any more.
 */
#include <sanitizer/allocator_interface.h>

#include "game/Ui/Comm/CFastBuyLayer.h"
#include "support/Stage.h"

namespace qel::ui {
using LeftoverTest = Stage;

TEST_F(LeftoverTest, AThousandOpensAndClosesLeaveMemoryWhereItWas) {
  constexpr int64_t kRenameCard = 30010081;
  const auto openAndClose = [&](int times) {
    for (; times > 0; times--) {
      const auto window = CFastBuyLayer::create(kRenameCard);
      ASSERT_TRUE(window);
      tick(2);  // it is still springing open
      window->remove();
      tick();
    }
  };
  // These rounds let one-time allocations happen before the measurement.
  openAndClose(20);
  const size_t before = __sanitizer_get_current_allocated_bytes();
  openAndClose(1000);
  // A leak of ten bytes a round would already reach this bound.
  EXPECT_LT(__sanitizer_get_current_allocated_bytes(), before + 10'000);
}

TEST_F(LeftoverTest, AClosedScreenHearsNothingMore) {
  struct Busy : Layer {
    // The list belongs to the test, so a late callback would write to it and be noticed even after
    // the screen has gone.
    std::vector<std::string>& heard;
    explicit Busy(std::vector<std::string>& heard) : heard(heard) {
      const auto hear = [&heard](const char* what) { return [&heard, what] { heard.push_back(what); }; };
      sendProtocol("GetTechList", {}, hear("reply"));
      listen("BagDataUpdate", hear("event"));
      always(hear("tick"));
      run(act::sequence({act::delay(0.5f), act::call(hear("action"))}));
    }
  };
  std::vector<std::string> heard;
  const auto screen = scene().add(make<Busy>(heard));
  tick();
  EXPECT_EQ(heard, std::vector<std::string>{"tick"});
  screen->remove();
  reply("GetTechList");
  eventManager->sendEvent("BagDataUpdate");
  // Runs past the action's delay of 0.5 s.
  tick(60);
  EXPECT_EQ(heard, std::vector<std::string>{"tick"});
}
}  // namespace qel::ui
