#pragma once
#include <cstdint>
#include <optional>

/// A moment in the game's own calendar, UTC+8 wherever the player is. Days begin at midnight there.
struct GameTime {
  /// Now by the server's clock, or at a server time in milliseconds.
  explicit GameTime(std::optional<int64_t> ms = {});

  int64_t day;       // counted from 1970
  int weekday;       // 1 Monday to 7 Sunday
  int hour, minute;
  /// When the next day begins, as a server time in milliseconds.
  int64_t midnight() const;
};
