#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "game/Ui/MainCity/CMainCityLayer.h"
#include "walk/Shown.h"

/// The walk through the game is made of areas, a file src/walk/<area>.cpp each; it needs no line elsewhere:
///
///   static const Area heroes("heroes", {
///       {"hub", onCity("HeroInfo"), isShown<CHeroInfo>},
///       {"equip", taps<CHeroInfo>("btn_equip"), isShown<CHeroEquip>},
///   });
///
/// Each area begins on a new city, and the walk clears away what it leaves open.
namespace walk {
/// Sets out for a stop. One that tells false waits for something, and is asked again.
class Go {
 public:
  Go() = default;
  Go(std::nullptr_t) {}
  template <class F> Go(F go)
      : go_([go]() mutable {
          if constexpr (std::is_void_v<decltype(go())>) return go(), true;
          else return go();
        }) {}
  bool operator()() const { return !go_ || go_(); }

 private:
  std::function<bool()> go_;
};

/// A picture on the way.
struct Stop {
  enum Kind {
    Still,    // taken when what opens has come to rest
    Passing,  // taken at once: what is shown goes on by itself
    Strip     // twelve frames as one picture, one each third frame from the first on: what moves
  };
  const char* picture;
  Go go;                          // from the stop before, or from the city; may be missing
  std::function<bool()> reached;  // asked each frame; without it, as soon as it set out
  Kind kind = Still;
  double patience = 15;  // seconds until it counts as out of reach
};

class Area {
 public:
  Area(const char* name, std::vector<Stop> stops) { all()[name] = std::move(stops); }
  /// The stops of all areas, by name.
  static std::map<std::string, std::vector<Stop>>& all() {
    static std::map<std::string, std::vector<Stop>> areas;
    return areas;
  }
};

// Ways to set out
/// Opens a screen of the city by its name in the table of screens.
inline std::function<bool()> onCity(std::string screen, Value args = {}) {
  return [=] {
    auto* city = shown<qel::ui::CMainCityLayer>();
    if (city) city->show(screen, args);
    return city != nullptr;
  };
}
/// Taps a node of the open screen of that class, as soon as it is there: an answer may have to bring it.
template <class T> std::function<bool()> taps(const char* name) {
  return [=] {
    const Node* node = shown<T>() ? shown<T>()->find(name) : nullptr;
    return node && node->shown() && (tap<T>(name), true);
  };
}
/// Ends the open screen of that class.
template <class T> void close() {
  if (auto* screen = shown<T>()) screen->remove();
}
}  // namespace walk
