#pragma once
#include "game/Data/CCountryCityData.h"
#include "game/Tools/Table.h"

/// Who may fight in a war for a city, on which side, and where he is needed most. No screen decides this by itself.
namespace qel::signup {
constexpr int kAttack = 1, kDefence = 2;
/// The periods of the war day.
enum Period { Bid = 1, SignUp = 2, Battle = 3, Settling = 4, Truce = 5, Rewards = 6 };
/// The pass, where a war runs every twenty minutes.
constexpr int64_t kPass = 22;
/// What refuses a player who wants into a war whose battle is yet to come: he may wait in front of it.
constexpr int kNotBegun = 1266;
/// The activity that lets everybody fight everywhere, as its bit in the activity status.
constexpr int kOpenToAll = 4;

/// One side of a war; `there` tells whether anybody holds it.
struct Side {
  bool there = false;
  int64_t countryId = 0, players = 0, power = 0;
  std::string guildName;
};
struct War {
  int64_t cityId = 0;
  Side atk, def;
  const Side& side(int group) const { return group == kAttack ? atk : def; }
};
War warOf(const data::CCountryCityData& city);
/// From an entry {cityId, userApply} of the list of wars.
War warOf(const Value& entry);

struct Player {
  int64_t countryId = 0;
  std::string guildName;  // "" without a guild
};
/// The player himself.
Player himself();
/// Whether he may act for his guild in wars: its leader, deputies and officials.
bool isOfficer();

/// What a player is to a war: of the guild that leads a side, of another guild of its country, or of a third country.
enum class Role { None, Member, OwnHelper, ThirdHelper };
struct Place {
  Role role = Role::None;
  int group = 0;  // his side; 0 if he chooses it himself
  explicit operator bool() const { return role != Role::None; }
  bool operator==(const Place&) const = default;
};
Role roleOn(const Side& side, const Player& player);
/// Where he may fight. `borders` tells whether his country holds a neighbour of the city, `open` whether that no longer matters.
Place placeIn(const War& war, const Player& player, bool borders, bool open);
/// Whether the city lies beside one of those held; `neighbours` is the table WarCityRela.
bool borders(int64_t cityId, const std::vector<int64_t>& held, const Table& neighbours);

/// How many players a side takes.
int64_t capacity(int64_t cityId, int group);
/// The side of a war that belongs to a country's list; the other one is its enemy. 0 if it has none.
int sideFor(const War& war, int64_t countryId);
/// The order of a country's list: where more than ten have signed up, then by the city's rank, then attacks.
bool comesBefore(const War& a, const War& b, int64_t countryId);

/// The war that a player is sent to who leaves the choice to us.
struct Rapid {
  bool anyAllowed = false;
  int64_t cityId = 0;  // 0: all are full
  int group = 0;
};
/// `places` has his place in each of the wars.
Rapid rapidChoice(const std::vector<War>& wars, const std::vector<Place>& places, int64_t countryId);
}  // namespace qel::signup
