#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "game/Logic/ParameterBoard.h"
#include "game/Tools/Hook.h"
#include "game/Ui/UiBase/Windows.h"

namespace qel::ui {
/// A screen that a button of the city, of its head-up display or of the header bar leads to.
struct CityScreen {
  enum Mode { One, Many, Renewed };  // while it is open, a further call does nothing, opens another one, or opens it anew
  using Keep = void (ParameterBoard::*)(const Ref<Node>&);

  std::string_view name;
  const char* child = "";  // its name on the city
  Mode mode = One;
  Keep keep = nullptr;                                         // where others look for it
  std::function<Created<Layer>(const Value& args)> make = {};  // nothing until somebody builds it
};

/// The table of them, one row a screen.
const std::vector<CityScreen>& cityScreens();
const CityScreen& cityScreen(std::string_view name);
/// Says how a screen is made. Its own file does so, and a name that the table doesn't have gets a row:
/// `const AtStart built([] { addScreen("Bag", plain<CBag>); });`
void addScreen(std::string_view name, std::function<Created<Layer>(const Value& args)> make);
/// For a screen whose constructor takes what its opener says, or nothing.
template <class T> Created<Layer> plain(const Value& args) {
  if constexpr (std::is_constructible_v<T, const Value&>) return Created<Layer>(std::unique_ptr<Layer>(::make<T>(args)));
  else return Created<Layer>(std::unique_ptr<Layer>(::make<T>()));
}

/// Makes a screen of the table; one that isn't built yet says so by a toast.
Created<Layer> makeCityScreen(const CityScreen& screen, const Value& args = {});
/// Opens a screen of the table over all that is open; nothing if it can't be opened.
Ref<Layer> showCityScreen(std::string_view name, const Value& args = {});
/// Puts a screen of the table where others look for it.
Ref<Layer> placeCityScreen(const CityScreen& screen, Node& parent, int level, std::unique_ptr<Layer> made);
/// Leads on from an open screen to another one of the table, which takes its place; only then the old one goes. It stays if the
/// other can't be opened.
Ref<Layer> goOnTo(Layer& from, std::string_view screen, const Value& args = {});
/// The same for another face of the same row, such as the screens with and without a guild.
Ref<Layer> goOnTo(Layer& from, std::unique_ptr<Layer> next);
}  // namespace qel::ui
