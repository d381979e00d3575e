#pragma once
#include <cstdint>
#include <optional>
#include <string>

/// A moment in the game's own calendar, UTC+8 wherever the player is. Days begin at midnight there.
struct GameTime {
  /// Now by the server's clock, or at a server time in milliseconds.
  explicit GameTime(std::optional<int64_t> ms = {});

  int64_t day;       // counted from 1970
  int weekday;       // 1 Monday to 7 Sunday
  int hour, minute;
  /// When the next day begins, as a server time in milliseconds.
  int64_t midnight() const;
  /// "2016/05/03"
  std::string date() const;
  /// Whether it is an hour at which the player can get stamina: at noon or in the evening.
  bool isNoon() const { return hour == 12 || hour == 13; }
  bool isEvening() const { return hour == 18 || hour == 19; }
  bool isMeal() const { return isNoon() || isEvening(); }
};
