#include "game/Ui/UiBase/Layer.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "game/Data/CDataCenter.h"

namespace qel {
Layer::Layer(Kind kind) : hasAni(kind.hidesHud), kind_(kind) {
  box().full = true;
  setSize(Director::get().visibleSize());
}

Layer::~Layer() {
  release(false);
  if (hidesHud_) leaveHud();
}

Node& Layer::load(const char* layout) {
  root_ = add(layouts::make(layout));
  arrange(*this);
  mask_ = root_->child("maskPanel");
  return *root_;
}

void Layer::start() {
  if (kind_.topBar && makeTopBar) {
    topBar_ = add(makeTopBar(*this), 1);
    if (!kind_.barMenu) topBar_->hideMenu();
    if (kind_.pops) topBar_->setVisible(false);
    else topBar_->showAni();
  }
  if (mask_ && kind_.maskCloses)
    mask_->setTouchHandler([this](TouchPhase phase, const Touch&) {
      if (phase != TouchPhase::Ended) return true;
      onTouchRemove();
      remove();
      return true;
    });
  if (kind_.hidesHud) tryHideTop();
  else if (kind_.pops) pop();
}

void Layer::pop() {
  if (noPopAction_) return;
  setScale(0.8f);
  if (mask_) mask_->setScale(1.25f);  // it still covers the screen
  run(act::sequence({act::scaleTo(0.15f, 1), act::call([this] {
                       if (topBar_) {
                         topBar_->setVisible(true);
                         topBar_->showAni();
                       }
                       popActionCallBack();
                     })}));
}

namespace {
// The main city's head-up display: how many screens want it away, and whether it is.
int hudHiders = 0;
bool hudAway = false;
}  // namespace

/// Waits out of sight until the head-up display is away; a slide that says nothing doesn't hold it longer than a second.
void Layer::tryHideTop() {
  if (!hasAni) return;
  if (inMainCity()) {
    hidesHud_ = true;
    hudHiders++;
    if (!hudAway) {
      waiting_ = true;
      setVisible(false);
      const auto show = [this] {
        if (!std::exchange(waiting_, false)) return;
        hudAway = true;
        setVisible(true);
        if (kind_.pops) pop();
      };
      listen("HideTopEnd", show);
      once(show, CUpdater::framePerSec());
      if (hudHiders == 1) eventManager->sendEvent("HideTop");
      return;
    }
  }
  if (kind_.pops) pop();
}

/// Brings the head-up display back when nobody wants it away any more.
void Layer::leaveHud() {
  if (std::exchange(hidesHud_, false)) hudHiders--;
  if (!std::exchange(hasAni, false) || hudHiders > 0 || !eventManager) return;
  hudAway = false;
  eventManager->sendEvent("ShowTop");
}

void Layer::onPress(Button& sender, TouchPhase phase) {
  if (phase == TouchPhase::Ended) OnBtnClick(sender);
}

void Layer::onNodeEvent(NodeEvent event) {
  Node::onNodeEvent(event);
  switch (event) {
    case NodeEvent::Enter:
      if (std::exchange(entered_, true)) {
        release(true);
        sigPairs.resume();
      } else {
        sigPairs.keep();
      }
      entering_ = true;
      guarded("enter", [this] { enter(); });
      entering_ = false;
      break;
    case NodeEvent::EnterTransitionFinish: enterTransitionFinish(); break;
    case NodeEvent::Exit:
      sigPairs.pause();
      exit();
      break;
    case NodeEvent::Cleanup:
      release(false);
      onCleanup();
      leaveHud();
      break;
  }
}

Listener Layer::listen(const std::string& event, const Listener& listener) {
  hold([event, listener] { eventManager->ignore(event, listener); });
  return eventManager->listen(event, listener);
}

void Layer::listenCache(const std::string& key, const DataCache::Listener& listener) {
  hold([key, listener] {
    if (dataCenter) dataCenter->cache().unlisten(key, listener);
  });
  dataCenter->cache().listen(key, listener);
}

void Layer::ignore(const std::string& event, const Listener& listener) { eventManager->ignore(event, listener); }

uint32_t Layer::pay(Button& button, const MessageKey& key, Value body, const MessageHandler& handler) {
  button.setEnabled(false);
  const auto free = [button = Ref<Button>(&button)] {
    if (button) button->setEnabled(true);
  };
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
void Layer::removeUpdater(const Ticker& ticker) { updater->remove(ticker); }

void Layer::release(bool onlyOfEnter) {
  std::vector<Held> kept;
  for (auto& held : std::exchange(held_, {}))
    if (onlyOfEnter && !held.inEnter) kept.push_back(std::move(held));
    else held.end();
  held_ = std::move(kept);
  if (onlyOfEnter) return;
  for (const auto sign : std::exchange(protocols_, {})) messageManager->cancelHandler(sign);
}
}  // namespace qel
