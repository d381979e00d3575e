#pragma once
#include "game/Data/CCountryCityData.h"
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// The name of a war city, "" for one without a row.
std::string warCityName(int64_t cityId);
/// The name of a troop type, "陷阵营".
std::string troopName(int64_t troopType);
/// What is known of a side of a city's war, or nothing.
data::CWarGuildApplyMsg* warSide(int64_t cityId, int64_t group);
/// Sends a sign-up {cityId, group, troopType?}. Once the server has taken it, the records know of it and `done` is called.
void sendSignUp(Layer& asker, Button& button, const Value& body, std::function<void(int64_t cityId)> done);
/// Asks the player first; who has signed up elsewhere is asked whether he wants to change.
void askToSignUp(Layer& asker, Button& button, int64_t cityId, int group, std::function<void(int64_t cityId)> done);
/// Takes the player's name off the list of a war; the asker closes with it.
void cancelSignUp(Layer& asker, Button& button, int64_t cityId);
/// Tells whoever has signed up for another city where that is; false if he hasn't.
bool isBusyElsewhere();
/// "21:00准时开战" for a sign-up that ends then, a server time.
std::string battleHour(int64_t signUpEnd);
/// Opens the world map with the window of a city in front.
void openOnMap(int64_t cityId);
/// Asks how a war ended and opens its result over the asker; nothing opens while it runs.
void askWarResult(Layer& asker, Button& button, int64_t cityId);
/// The same for an answer that has come, a body of "WarEnterRes".
void showWarResult(Layer& over, const Value& body, int64_t cityId);
}  // namespace qel::ui
