/*
 * Puts a sparring request on screen and sends the player's answer to it. The game logic reaches it
 * through two hooks set at start, one opening the window and one closing it. open holds the
 * current window, so a new request replaces the old one. The window counts down by itself and goes
 * away at zero.
 */
#include "game/Ui/Social/CFightApply.h"

#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/UiBase/Over.h"
#include "layouts/layers/fight_cancle.h"
#include "layouts/layers/fight_request.h"

namespace qel::ui {
namespace {
Ref<Layer> open;  // the one on screen

const AtStart joined([] {
  hooks::askToSpar = [](int64_t userId, const std::string& userName) { CFightApply::create(userId, userName, CFightApply::Request); };
  hooks::endSparringRequest = [] { open.get() ? open->remove() : void(); };
});

// One class serves two layouts, which must therefore share the names used here. As the base
// depends on Layout, its members need this-> or the using line below.
template <class Layout> class Window : public Screen<PopWndTouchRemove, Layout> {
 public:
  Window(int64_t userId, const std::string& userName, CFightApply::Kind kind) : userId_(userId), kind_(kind) {
    ui.bkgPanel.tipsinfo->setText(
        kind == CFightApply::Waiting ? "您正在向" + userName + "发送切磋请求，等待对方确认中..." : userName + "向你发出了切磋邀请，是否接受？");
    this->continue_([this] { count(); }, 9);
    // Called once directly so that the number is there before the first repeat.
    count();
  }
  void OnBtnClick(Button& sender) override {
    const Value who{{"targetUserId", userId_}};
    if (ui.bkgPanel.yesbtn == &sender) this->pay(sender, "RefuseFight", {}, [this] { this->remove(); });  // named the other way round
    else if (kind_ == CFightApply::Waiting) this->pay(sender, "CancelFight", who);
    else
      this->pay(sender, "AcceptFight", who, [this](const CSockMessage& reply) {
        Logic->doCombatEvent(reply.body);
        this->remove();
      });
  }

 private:
  using Screen<PopWndTouchRemove, Layout>::ui;
  // Whole seconds, rounded down: 9500 ms left shows "09秒", and anything under 1000 ms gives 0 and
  // closes the window.
  void count() {
    const int64_t left = (end_ - Tools->getTime()) / 1000;
    if (left <= 0) return this->remove();
    ui.bkgPanel.countdown_bkg.count_down->setText((left < 10 ? "0" : "") + std::to_string(left) + "秒");
  }
  // The end is fixed when the window is made, so late or skipped repeats don't lengthen the wait.
  const int64_t userId_, end_ = Tools->getTime() + 30000;
  const CFightApply::Kind kind_;
};
}  // namespace

Ref<Layer> CFightApply::create(int64_t userId, const std::string& userName, Kind kind) {
  if (open) open->remove();
  if (kind == Waiting) open = putOver(::make<Window<config::layers::fight_cancle>>(userId, userName, kind), Level::Question);
  else open = putOver(::make<Window<config::layers::fight_request>>(userId, userName, kind), Level::Question);
  return open;
}
}  // namespace qel::ui
