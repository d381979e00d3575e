#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Value.h"
#include "game/Tools/Callback.h"

/// What hears an event: a function (name, data) that may leave out the name or both. Keep a copy to take it off again.
using Listener = Callback<const std::string&, const Value&>;

/// The event bus: delivers named events with one value to listeners in the order in which they came.
class UserEventManager {
 public:
  /// Adds the listener at the end of the event's list unless it is in it. Gives it back; nothing if an argument is missing.
  Listener listen(const std::string& name, const Listener& listener);
  /// Takes the listener off that event, at once.
  void ignore(const std::string& name, const Listener& listener);
  /// Calls the listeners of the event, those included that are added meanwhile.
  void sendEvent(const std::string& name, const Value& data = {});

 private:
  struct Event {
    std::vector<Listener> listeners;                 // an empty one was removed while the event was being sent
    std::unordered_map<const void*, size_t> places;  // listener to its place in the list
    size_t removed = 0;
    int sends = 0;
    void clean();
  };
  std::unordered_map<std::string, std::shared_ptr<Event>> listeners_;
};

namespace qel {
inline std::shared_ptr<UserEventManager> eventManager;
}
