/*
 * Carries a screen from load to cleanup and undoes what it registered on the way. A subclass calls
 * load, then start; after that node events drive it. Registrations are kept in held_ as closures
 * that end them, marked by whether enter was running when they were made, and release runs either
 * those of enter or the whole lot. Two lists are shared by all screens: masks decides which window
 * darkens the view, hudHiders whether the head-up display goes away.
 */
#include "game/Ui/UiBase/Layer.h"

#include <algorithm>

#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/widgets/Panel.h"
#include "game/Data/CDataCenter.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/Cross.h"
#include "game/Ui/UiBase/Over.h"

namespace qel {
namespace {
// Plain pointers, so a screen must leave before it dies. It stays in from its first enter to its
// cleanup, even while another scene covers its own.
std::vector<Layer*> hudHiders;  // the open screens that want the head-up display away
std::vector<Ref<Node>> masks;   // of the windows in view, in the order in which they came

/// Windows over each other darken what is below them once.
void showTopMask() {
  std::erase_if(masks, [](auto& mask) { return !mask; });
  // Goes from the newest to the oldest. With masks A, B and C, of which C is hidden, B is the
  // first one shown, so A isn't drawn.
  bool seen = false;
  for (size_t i = masks.size(); i-- > 0;) {
    masks[i]->setDrawn(!seen);
    seen = seen || masks[i]->shown();
  }
}
}  // namespace

Layer::Layer(Kind kind) : kind_(kind) {
  box().full = true;
  setSize(Director::get().visibleSize());
  setTouchEnabled(kind.topBar || kind.hidesHud);  // what covers the screen keeps touches from what lies behind it
}

Layer::~Layer() {
  // Does nothing for a screen that had its cleanup, as release empties both lists; it is for one
  // that ends without.
  release(false);
  std::erase(hudHiders, this);
}

Node& Layer::load(const char* layout) {
  root_ = add(layouts::make(layout));
  arrange(*this);
  mask_ = root_->child("maskPanel");
  return *root_;
}

void Layer::start() {
  if (kind_.topBar && makeTopBar) {
    topBar_ = add(makeTopBar(*this), Level::Bar, "topBar");
    if (!kind_.barMenu) topBar_->hideMenu();
    if (kind_.pops) topBar_->setVisible(false);
    else topBar_->showAni();
  }
  if (mask_ && kind_.maskCloses) {
    Director::get().touches().rest(*mask_);  // the second of two quick taps was for the button that opened this
    mask_->setTouchHandler([this](TouchPhase phase, const Touch& touch) {
      if (phase != TouchPhase::Ended || touch.endedTyping || !paying_.empty()) return true;  // what was paid for is waited for
      onTouchRemove();
      remove();
      return true;
    });
  }
  if (mask_ && kind_.maskCloses && !kind_.topBar) addCross(*root_, mask_);
  // A window that sends the head-up display away pops from openOverHud instead, when the display
  // is out of the way.
  if (kind_.pops && !kind_.hidesHud) pop();
}

void Layer::pop() {
  if (noPopAction_) return;
  setScale(0.8f);
  // 0.8 times 1.25 is 1: the mask is a child of what shrinks and would shrink with it.
  if (mask_) mask_->setScale(1.25f);  // it still covers the screen
  run(act::sequence({act::scaleTo(0.15f, 1), act::call([this] {
    if (topBar_) {
      topBar_->setVisible(true);
      topBar_->showAni();
    }
    popActionCallBack();
  })}));
}

void askHud() {
  const Hud hud = cityHud();
  const Node* city = Director::get().running();
  // Only screens on the running scene count; one that waits on a covered scene has no say here.
  const bool away = std::any_of(hudHiders.begin(), hudHiders.end(), [&](Layer* screen) { return &sceneOfAsker(screen) == city; });
  if (away && hud == Hud::There) eventManager->sendEvent("HideTop");
  if (!away && (hud == Hud::Leaving || hud == Hud::Away)) eventManager->sendEvent("ShowTop");
}

/// Waits out of sight until the head-up display is away; a slide that says nothing doesn't hold it longer than a second.
void Layer::openOverHud() {
  // Has to be in the list before askHud looks at it, or the display wouldn't be sent away for this
  // screen.
  hudHiders.push_back(this);
  askHud();
  const auto show = [this] {
    // Both the event and the timer call this. The first one clears waiting_, so the window can't
    // pop twice.
    if (!std::exchange(waiting_, false)) return;
    setVisible(true);
    if (kind_.pops) pop();
  };
  waiting_ = true;
  if (cityHud() != Hud::Leaving) return show();
  setVisible(false);
  listen("HideTopEnd", show);
  // As many ticks as there are in a second. This runs before entering_ is set, so a later enter
  // doesn't end the timer or the listener.
  once(show, CUpdater::framePerSec());
}

// Hiding a window hands the darkening to the next mask below, and showing it takes it back.
void Layer::setVisible(bool visible) {
  Node::setVisible(visible);
  if (mask_) showTopMask();
}

void Layer::onPress(Button& sender, TouchPhase phase) {
  if (phase == TouchPhase::Ended) OnBtnClick(sender);
}

void Layer::onNodeEvent(NodeEvent event) {
  Node::onNodeEvent(event);
  switch (event) {
    case NodeEvent::Enter:
      if (std::exchange(entered_, true)) {
        // The last enter's registrations end here, because enter is about to make them again and
        // each would be heard twice.
        release(true);
        sigPairs.resume();
      } else {
        sigPairs.keep();
        if (kind_.hidesHud) openOverHud();
      }
      if (const auto ground = mask_.as<Panel>(); ground && ground->look() == "mask") masks.push_back(mask_), showTopMask();
      entering_ = true;
      guarded("enter", [this] { enter(); });
      entering_ = false;
      break;
    case NodeEvent::EnterTransitionFinish: enterTransitionFinish(); break;
    case NodeEvent::Exit:
      if (std::erase(masks, mask_)) showTopMask();
      sigPairs.pause();
      exit();
      break;
    case NodeEvent::Cleanup:
      release(false);
      onCleanup();
      // Leaves the list first, so that askHud calls the display back if no other screen of the
      // scene wants it away.
      if (std::erase(hudHiders, this) && eventManager) askHud();
      break;
  }
}

Listener Layer::listen(const std::string& event, const Listener& listener) {
  hold([event, listener] { eventManager->ignore(event, listener); });
  return eventManager->listen(event, listener);
}

void Layer::listenCache(const std::string& key, const DataCache::Listener& listener) {
  hold([key, listener] {
    // The screen may outlive the data center, and then there is nothing left to unlisten from.
    if (dataCenter) dataCenter->cache().unlisten(key, listener);
  });
  dataCenter->cache().listen(key, listener);
}

void Layer::ignore(const std::string& event, const Listener& listener) { eventManager->ignore(event, listener); }

uint32_t Layer::sendProtocol(const MessageKey& key, Value body, std::vector<MessageHandler> handlers) {
  // Looked up before the handlers are moved away. Without handlers there is nothing to cancel
  // later, so the sign isn't kept.
  const bool heard = !handlers.empty();
  const auto sign = messageManager->send(key, std::move(body), std::move(handlers));
  if (heard) protocols_.push_back(sign);
  return sign;
}

constexpr int kPatience = 12;  // seconds after which an answer isn't waited for any more

uint32_t Layer::pay(const std::vector<Ref<Button>>& buttons, const MessageKey& key, Value body, const MessageHandler& handler) {
  // One listener serves all calls of pay. The event doesn't say which request was lost, so it
  // frees every button that waits.
  if (!std::exchange(hearsTimeouts_, true))
    listen("NET_MSG_TIMEOUT", [this] {
      for (auto& button : std::exchange(paying_, {}))
        if (button) button->setBusy(false);
    });
  for (auto& button : buttons) {
    button->setBusy(true);
    if (!button->touch().rapid) Director::get().touches().rest(*button, CUpdater::framePerSec() / 2);  // an answer may come between two quick taps
    paying_.push_back(button);
  }
  // The timer and the answer share one flag through the pointer, and the first to come uses it up.
  // If the answer comes after 1 second and the button is pressed again after 5, the first
  // request's timer finds the flag cleared at 12 and leaves the second request alone.
  const auto free = [this, buttons, waits = std::make_shared<bool>(true)] {
    if (!std::exchange(*waits, false)) return;
    // Buttons that a time-out has already taken out of paying_ are left as they are.
    for (auto& button : buttons)
      if (std::erase(paying_, button) && button) button->setBusy(false);
  };
  once(free, kPatience * CUpdater::framePerSec());  // other messages may come all the while
  return sendProtocol(key, std::move(body), MessageHandler(free, free), handler);
}

MessageHandler Layer::registerCmd(const MessageKey& key, const MessageHandler& handler) {
  hold([key, handler] { messageManager->unregisterCmd(key, handler); });
  return messageManager->registerCmd(key, handler);
}

void Layer::unregisterCmd(const MessageKey& key, const MessageHandler& handler) { messageManager->unregisterCmd(key, handler); }

Ticker Layer::held(const Ticker& ticker) {
  hold([ticker] { updater->remove(ticker); });
  return ticker;
}

Ticker Layer::always(const Ticker& ticker) { return held(updater->always(ticker)); }
Ticker Layer::continue_(const Ticker& ticker, double n) { return held(updater->continue_(ticker, n)); }
Ticker Layer::counter(const Ticker& ticker, double n, std::optional<double> times) { return held(updater->counter(ticker, n, times)); }
Ticker Layer::once(const Ticker& ticker, double n) { return held(updater->once(ticker, n)); }
void Layer::eachDay(std::function<void()> begun) {
  continue_([this, begun, day = GameTime().day]() mutable {
    const auto today = GameTime().day;
    // While the screen is out of view the day isn't updated, so a change isn't lost: if day 4
    // turns to 5 behind another scene, the first check after coming back calls begun.
    if (running() && std::exchange(day, today) != today) begun();
  }, CUpdater::framePerSec());
}
void Layer::removeUpdater(const Ticker& ticker) { updater->remove(ticker); }

void Layer::release(bool onlyOfEnter) {
  std::vector<Held> kept;
  // The list is taken out before anything ends, so a closure that leads back here can't run the
  // others a second time.
  for (auto& held : std::exchange(held_, {}))
    if (onlyOfEnter && !held.inEnter) kept.push_back(std::move(held));
    else held.end();
  held_ = std::move(kept);
  if (onlyOfEnter) return;
  // Requests aren't cancelled when the screen merely enters again, so answers to those sent
  // earlier still arrive.
  for (const auto sign : std::exchange(protocols_, {})) messageManager->cancelHandler(sign);
}
}  // namespace qel
