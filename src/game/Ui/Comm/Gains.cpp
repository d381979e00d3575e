#include "game/Ui/Comm/Gains.h"

#include "engine/Director.h"
#include "game/Logic/Scenes.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CGetItemTips.h"

namespace qel::ui {
namespace {
constexpr int kLook = 5;  // frames between looks whether the lines can be shown
std::vector<Ref<Node>> tellers;
std::vector<std::pair<std::string, Value>> waiting;
Ticker look;

bool isInView(const Node* node) {
  const bool running = node && node->running();
  for (; node; node = node->parent())
    if (!node->visible()) return false;
  return running;
}

/// Whoever watches a fight isn't told before its end what it has brought.
bool isFighting() {
  const Scene* scene = Director::get().running();
  return scene && (scene->tag == SceneId::Loading || scene->tag == SceneId::Combat);
}

void showWaiting() {
  if (isAsking() || isFighting() || std::any_of(tellers.begin(), tellers.end(), [](auto& screen) { return isInView(screen.get()); })) return;
  updater->remove(std::exchange(look, {}));
  for (auto& [type, list] : std::exchange(waiting, {})) type == "Army" ? CGetItemTips::createWithArmpiece(list) : CGetItemTips::createWithTreasury(list);
}
}  // namespace

void tellsGains(Node& shown) {
  Node* screen = &shown;
  while (screen->parent() && !dynamic_cast<Layer*>(screen)) screen = screen->parent();
  std::erase_if(tellers, [&](auto& known) { return !known || known == screen; });
  tellers.push_back(screen);
  waiting.clear();
  for (auto& line : std::vector(CGetItemTips::tips()))
    if (line) line->remove();
}

void showGains(const std::string& tipsType, const Value& list) {
  waiting.emplace_back(tipsType, list);
  updater->remove(look);
  look = updater->counter([] { showWaiting(); }, kLook);
}

bool isAsking() { return Director::get().running() && opened<CConfirmDialog>(*Director::get().running()); }
}  // namespace qel::ui
