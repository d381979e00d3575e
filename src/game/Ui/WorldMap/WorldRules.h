#pragma once
#include <string>

#include "game/Data/CGlobalCityData.h"
#include "game/Tools/Table.h"

/// What all screens of the world map ask of its cities.
namespace qel::world {
constexpr int kSlots = 21;         // places for cities on the map; not all have one
constexpr int kPlayerCountry = 5;  // higher ids are powers that no player belongs to

/// The node of a city's place in the map's layouts.
inline std::string slot(int64_t cityId) { return "Panel_" + std::to_string(cityId); }
/// The row of a war city; nothing for a slot without one.
Row city(int64_t cityId);
std::string cityName(int64_t cityId);
/// "太守封地"; a plain one is just "封地".
std::string fiefName(int64_t fiefId);
/// What is known of a city: who holds it, its defence. Nobody holds one that the server doesn't name.
const data::CGlobalCityInfo& state(int64_t cityId);
/// Whole days since the server opened.
int64_t daysOpen();
/// Days until a city stands open; 0 once it does.
int64_t daysLeft(int64_t cityId);
/// True for the cities that the player's country holds.
bool isOurs(int64_t cityId);
/// True for the city in which the player's fief lies.
bool isMine(int64_t cityId);
/// Whether the player may see the fiefs of a city; a toast says why not.
bool mayEnterFiefs(int64_t cityId);
/// During a country war nothing can be done with fiefs.
bool isWartime();
}  // namespace qel::world
