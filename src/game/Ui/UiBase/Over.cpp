#include "game/Ui/UiBase/Over.h"

#include "engine/Director.h"

namespace qel {
namespace {
/// One half of a pair, one on the asker and one on the window. Whichever goes first frees the other; the asker's takes the window along.
struct Tie : Node {
  Ref<Tie> twin;
  const bool asker;
  explicit Tie(bool asker) : asker(asker) {}
  void onNodeEvent(NodeEvent event) override {
    Node::onNodeEvent(event);
    if (event != NodeEvent::Cleanup || !twin) return;
    const auto other = std::exchange(twin, nullptr);
    other->twin = nullptr;
    (asker ? other->parent() : other.get())->remove();
  }
};
}  // namespace

Node& sceneOfAsker(Node* asker) {
  while (asker && asker->parent()) asker = asker->parent();
  return dynamic_cast<Scene*>(asker) ? *asker : *Director::get().running();
}

void endWith(Node& asker, Node& window) {
  const auto here = asker.add(make<Tie>(true)), there = window.add(make<Tie>(false));
  here->twin = there;
  there->twin = here;
}
}  // namespace qel
