#pragma once
#include <vector>

#include "engine/Life.h"
#include "engine/Log.h"
#include "engine/layout/Layouts.h"
#include "engine/widgets/Button.h"
#include "game/Data/DataCache.h"
#include "game/Net/MessageHandler.h"
#include "game/Tools/Signal.h"
#include "game/Tools/Updater.h"
#include "game/Tools/UserEventManager.h"

namespace qel {
class TopBar;

/// Base of every screen, window, dialog and overlay. What it registers through its own operations ends with it.
/// Screens derive from one of the kinds in Windows.h through `Screen`, which gives them the nodes of their layout as `ui`.
class Layer : public Node, public PressTarget {
 public:
  /// How the kinds of screens differ.
  struct Kind {
    bool pops = false;      // a window: springs open and closes by a touch on its mask
    bool topBar = false;    // has the player header bar
    bool barMenu = true;    // the header bar has its menu
    bool hidesHud = false;  // sends the main city's head-up display away while it is open
    bool maskCloses = false;
  };

  ~Layer() override;

  // What a screen may define
  /// A button of the layout was pressed and let go.
  virtual void OnBtnClick(Button& /*sender*/) {}
  /// It comes into view: on opening, and again when a scene that covered it has gone.
  virtual void enter() {}
  virtual void enterTransitionFinish() {}
  /// It leaves the view; signals are disconnected already.
  virtual void exit() {}
  /// It ends; all registrations are gone already.
  virtual void onCleanup() {}
  /// The opening animation has ended; runs only where there is one.
  virtual void popActionCallBack() {}
  /// A touch on the mask is about to close the window.
  virtual void onTouchRemove() {}

  // Registrations that end with the screen. Those made in `enter` end before it runs again.
  Listener listen(const std::string& event, const Listener& listener);
  void ignore(const std::string& event, const Listener& listener);
  /// Hears of a key of the data cache, such as "ChatHistory".
  void listenCache(const std::string& key, const DataCache::Listener& listener);
  /// Sends a request; its handlers (reply, and perhaps error) are forgotten when the screen ends.
  template <class... Handlers> uint32_t sendProtocol(const MessageKey& key, Value body = {}, const Handlers&... handlers) {
    return sendProtocol(key, std::move(body), std::vector<MessageHandler>{MessageHandler(handlers)...});
  }
  uint32_t sendProtocol(const MessageKey& key, Value body, std::vector<MessageHandler> handlers);
  /// The same for what costs or makes something: the buttons can't be pressed again before the answer, or before it is given up.
  uint32_t pay(const std::vector<Ref<Button>>& buttons, const MessageKey& key, Value body, const MessageHandler& handler = {});
  uint32_t pay(Button& button, const MessageKey& key, Value body, const MessageHandler& handler = {}) {
    return pay(std::vector{Ref<Button>(&button)}, key, std::move(body), handler);
  }
  /// Whether the answer to such a request is still to come.
  bool isPaying() const { return !paying_.empty(); }
  MessageHandler registerCmd(const MessageKey& key, const MessageHandler& handler);
  void unregisterCmd(const MessageKey& key, const MessageHandler& handler);
  /// Calls it every tick; `continue_` from the first tick on every n, `counter` from the n-th on, `once` when n ticks have passed.
  Ticker always(const Ticker& ticker);
  Ticker continue_(const Ticker& ticker, double n);
  Ticker counter(const Ticker& ticker, double n, std::optional<double> times = {});
  Ticker once(const Ticker& ticker, double n);
  /// Calls it n + 1 ticks from now.
  Ticker doLater(double n, const Ticker& callback) { return once(callback, n); }
  void removeUpdater(const Ticker& ticker);
  /// Calls it on each new day of the game's calendar, once the screen is in view: what is counted by the day has to be asked for anew.
  void eachDay(std::function<void()> begun);

  /// Connections to signals of records, given to `connect`. They end when the screen leaves the view; those made before its
  /// first `enter` come back with it.
  SigPairs sigPairs;

  const Ref<TopBar>& topBar() const { return topBar_; }
  /// The mask if a touch on it closes the screen, else nothing.
  Ref<Node> closingMask() const { return kind_.maskCloses ? mask_ : nullptr; }
  /// The row of the city's table of screens that it was opened by, or "".
  std::string_view screen;

  void setVisible(bool visible) override;
  void onPress(Button& sender, TouchPhase phase) override;
  void onNodeEvent(NodeEvent event) override;

 protected:
  explicit Layer(Kind kind);
  Layer() : Layer(Kind()) {}
  /// Takes the nodes of the layout, lays them out over the screen and gives back what to bind.
  Node& load(const char* layout);
  /// Called once the layout is bound: header bar, mask and opening animation.
  void start();
  /// A window opens at full size at once, and `popActionCallBack` doesn't run. Only before `start`.
  void setNoPopAction(bool on) { noPopAction_ = on; }
  /// Whether a touch on the mask closes the screen. Only before `start`.
  void setTouchRemove(bool on) { kind_.maskCloses = on; }

 private:
  struct Held {
    std::function<void()> end;
    bool inEnter;
  };
  void hold(std::function<void()> end) { held_.push_back({std::move(end), entering_}); }
  Ticker held(const Ticker& ticker);
  void release(bool onlyOfEnter);
  void pop();
  void openOverHud();

  Kind kind_;
  Ref<Node> root_, mask_;
  Ref<TopBar> topBar_;
  std::vector<Held> held_;
  std::vector<uint32_t> protocols_;
  std::vector<Ref<Button>> paying_;  // wait for an answer
  bool hearsTimeouts_ = false, noPopAction_ = false, entering_ = false, entered_ = false, waiting_ = false;
};

/// The player header bar as screens know it; the main city provides it.
class TopBar : public Layer {
 public:
  /// Slides in.
  virtual void showAni() = 0;
  virtual void hideMenu() = 0;
};
/// Makes the header bar of a screen; nothing until there is one.
inline std::function<std::unique_ptr<TopBar>(Layer& owner)> makeTopBar;

/// Where the main city's head-up display is; `None` while another scene runs.
enum class Hud { None, There, Leaving, Away };
inline std::function<Hud()> cityHud = [] { return Hud::None; };
/// Sends the display away or calls it back: it is there when no open screen of its scene wants it away. Asked at each opening and
/// closing of one that does, and whenever the city comes back.
void askHud();
}  // namespace qel
