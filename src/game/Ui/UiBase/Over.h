#pragma once
#include "engine/Node.h"
#include "game/Tools/Levels.h"

namespace qel {
/// The scene on which whoever asks stands; the running one for nobody, and for those that aren't on a scene yet.
Node& sceneOfAsker(Node* asker);
/// Ends the window with whoever asked for it.
void endWith(Node& asker, Node& window);

/// Puts a dialog, keypad, purchase or overlay over all that is open where its asker stands. It ends with him.
template <class T> Ref<T> putOver(Node* asker, std::unique_ptr<T> window, int level = Level::Window) {
  const Ref<T> opened = sceneOfAsker(asker).add(std::move(window), level);
  if (asker && opened) endWith(*asker, *opened);
  return opened;
}
/// The same where nobody has to go first: it stays until it is closed.
template <class T> Ref<T> putOver(std::unique_ptr<T> window, int level = Level::Window) { return putOver(nullptr, std::move(window), level); }
}  // namespace qel
