/*
 * Keeps for each event name a list of listeners and a map from a listener's id to its place, so
 * that neither a repeated listen nor an ignore has to search. Removing blanks the place instead of
 * closing the gap, so the indexes of running sends, nested ones too, stay right. The gaps are
 * closed later, when no send of that event runs.
 */
#include "game/Tools/UserEventManager.h"

#include "engine/Log.h"

/// Deletes the removed marks, once they are worth the walk and no send counts on the places.
void UserEventManager::Event::clean() {
  // Of 5 places, 2 blank ones are left alone (4 <= 5), while 3 are cleared out (6 > 5).
  if (sends > 0 || removed * 2 <= listeners.size()) return;
  std::erase(listeners, Listener());
  removed = 0;
  for (size_t i = 0; i < listeners.size(); ++i) places[listeners[i].id()] = i;
}

Listener UserEventManager::listen(const std::string& name, const Listener& listener) {
  if (name.empty() || !listener) return {};
  auto& event = listeners_[name];
  if (!event) event = std::make_shared<Event>();
  // A listener that is already in keeps its old place, since try_emplace then changes nothing.
  if (event->places.try_emplace(listener.id(), event->listeners.size()).second) event->listeners.push_back(listener);
  return listener;
}

void UserEventManager::ignore(const std::string& name, const Listener& listener) {
  const auto event = listeners_.find(name);
  if (event == listeners_.end()) return;
  const auto place = event->second->places.find(listener.id());
  if (place == event->second->places.end()) return;
  event->second->listeners[place->second] = {};
  event->second->places.erase(place);
  ++event->second->removed;
  event->second->clean();
}

void UserEventManager::sendEvent(const std::string& name, const Value& data) {
  const auto found = listeners_.find(name);
  if (found == listeners_.end()) return;
  struct Sending {
    std::shared_ptr<Event> event;  // outlives a bus that goes while it sends
    explicit Sending(std::shared_ptr<Event> e) : event(std::move(e)) { ++event->sends; }
    ~Sending() {
      --event->sends;
      event->clean();
    }
  } sending(found->second);
  auto& listeners = sending.event->listeners;
  // The size is read anew at each turn, and the list is indexed because a listener may make it
  // grow.
  for (size_t i = 0; i < listeners.size(); ++i)
    if (const Listener listener = listeners[i]) guarded("a listener", [&] { listener(name, data); });  // a copy: it may remove itself
}
