#include "game/Ui/Comm/Gains.h"

#include "engine/Director.h"
#include "game/Logic/Scenes.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CGetItemTips.h"

namespace qel::ui {
namespace {
constexpr int kLook = 5;  // frames between looks whether the lines can be shown
std::vector<Ref<Layer>> news, offers;  // the windows on which no line lies, and the lists of what can be taken
std::vector<std::pair<std::string, Value>> waiting;
Ticker look;

/// Adds the screen in which that part stands.
void note(std::vector<Ref<Layer>>& screens, Node& part) {
  Node* node = &part;
  while (node && !dynamic_cast<Layer*>(node)) node = node->parent();
  std::erase_if(screens, [&](auto& known) { return !known || known.get() == node; });
  if (node) screens.push_back(dynamic_cast<Layer*>(node));
}

bool isOnTop(const Ref<Layer>& window) { return window && Touches::reaches(window->worldBox().middle(), *window); }

/// Whoever watches a fight isn't told before its end what it has brought.
bool isFighting() {
  const Scene* scene = Director::get().running();
  return scene && (scene->tag == SceneId::Loading || scene->tag == SceneId::Combat);
}

void showWaiting() {
  if (isAsking() || isFighting() || std::any_of(news.begin(), news.end(), isOnTop)) return;
  updater->remove(std::exchange(look, {}));
  for (auto& [type, list] : std::exchange(waiting, {})) type == "Army" ? CGetItemTips::createWithArmpiece(list) : CGetItemTips::createWithTreasury(list);
}
}  // namespace

void tellsGains(Node& shown) {
  note(news, shown);
  waiting.clear();
  for (auto& line : std::vector(CGetItemTips::tips()))
    if (line) line->remove();
}

void delaysGains(Node& shown) { note(news, shown); }
void offersGains(Node& shown) { note(offers, shown); }

void showGains(const std::string& tipsType, const Value& list) {
  if (std::any_of(offers.begin(), offers.end(), [](auto& screen) { return screen && screen->isPaying(); })) return;
  waiting.emplace_back(tipsType, list);
  updater->remove(look);
  look = updater->counter([] { showWaiting(); }, kLook);
}

bool isAsking() { return Director::get().running() && opened<CConfirmDialog>(*Director::get().running()); }
}  // namespace qel::ui
