#pragma once
#include <string>

#include "engine/Value.h"

/// A duration in parts and as the text that screens show.
struct Duration {
  int64_t days = 0, hours = 0, minutes = 0;
  double seconds = 0;
  std::string text;
};

/// Turns durations (in seconds) and dates (in epoch seconds, shown in the device's time zone) into texts.
class TimeTexts {
 public:
  /// "25:01:05"; hours go on past 24. "0:0:0" for a negative duration.
  static Duration toTimeHMS(double seconds);
  /// "02:05" of the minutes within the hour; "0:0:0" for a negative duration.
  static Duration toTimeMS(double seconds);
  /// "25:01" of hours and minutes, the seconds unrounded; "0:0" for a negative duration.
  static Duration toTimeHM(double seconds);
  /// "01:02:05", "2天" or "1天01:02:05"; "" for a negative duration.
  static Duration toTimeDHMS(double seconds);
  /// "01:02" or "3天00:00"; "" for a negative duration.
  static Duration toTimeDHM(double seconds);

  // "" for what is no number.
  /// "2016/05/03 08:07:09"
  static std::string toDateString(const Value& seconds);
  /// "2016/05/03 08:07"
  static std::string toDateString2(const Value& seconds);
  static std::string toDateStringMs(const Value& ms);
  static std::string toDateStringMs2(const Value& ms);
  /// "05-03"; "0-0" for a negative date.
  static std::string toDateDMTimes(double seconds);
  /// "08:07:09"; "0:0:0" for a negative date.
  static std::string toDateHSMString(double seconds);
  /// "08:07"; "0:0" for a negative date.
  static std::string toDateHMString(double seconds);

  /// A date as strftime writes it.
  static std::string date(const char* pattern, double seconds);
};
