/*
 * Writes durations and dates as text. Durations are cut into parts by `split`, and the forms with
 * days take whole days off first and pass the rest to toTimeHMS or toTimeHM. Negative durations
 * are answered before any splitting. The dates all end in `date`, which uses the device's local
 * time.
 */
#include "game/Tools/TimeTexts.h"

#include <cmath>
#include <ctime>

#include "engine/Format.h"

namespace {
// 3725.5 gives 1 hour, 2 minutes and 5.5 seconds; the fraction stays in `seconds` for the caller
// to drop or keep.
Duration split(double seconds) {
  Duration d;
  d.hours = int64_t(seconds / 3600);
  const double rest = seconds - double(d.hours) * 3600;
  d.minutes = int64_t(rest / 60);
  d.seconds = rest - double(d.minutes) * 60;
  return d;
}

// The casts match %lld where int64_t is a plain long. Two digits are the least, so 100 hours print
// as "100".
std::string two(int64_t a, int64_t b) { return format("%02lld:%02lld", (long long)a, (long long)b); }

/// Takes the days off and has the rest written by `rest`.
Duration withDays(double seconds, Duration (*rest)(double), bool bareDays) {
  if (seconds < 0) return {};
  const auto days = int64_t(seconds / 86400);
  const double left = seconds - double(days) * 86400;
  // `left` is below 86400, so the hours written by `rest` stay under 24.
  Duration d = rest(left);
  d.days = days;
  // With `bareDays` an exact 172800 is "2天"; half a second more makes it "2天00:00:00".
  if (days > 0) d.text = std::to_string(days) + "天" + (bareDays && left == 0 ? "" : d.text);
  return d;
}
}  // namespace

Duration TimeTexts::toTimeHMS(double seconds) {
  if (seconds < 0) return {.text = "0:0:0"};
  Duration d = split(seconds);
  d.seconds = std::floor(d.seconds);
  d.text = two(d.hours, d.minutes) + format(":%02d", int(d.seconds));
  return d;
}

Duration TimeTexts::toTimeMS(double seconds) {
  if (seconds < 0) return {.text = "0:0:0"};
  const Duration d = split(seconds);
  // Hours are dropped from the text and the fields: 3725 gives "02:05" with `hours` 0.
  return {.minutes = d.minutes, .seconds = std::floor(d.seconds), .text = two(d.minutes, int64_t(d.seconds))};
}

Duration TimeTexts::toTimeHM(double seconds) {
  if (seconds < 0) return {.text = "0:0"};
  Duration d = split(seconds);
  d.text = two(d.hours, d.minutes);
  return d;
}

Duration TimeTexts::toTimeDHMS(double seconds) { return withDays(seconds, toTimeHMS, true); }
Duration TimeTexts::toTimeDHM(double seconds) { return withDays(seconds, toTimeHM, false); }

std::string TimeTexts::date(const char* pattern, double seconds) {
  // Floor rather than a plain cast, which would round -0.5 up to 0 instead of down to -1.
  const auto instant = time_t(std::floor(seconds));
  tm parts{};
  localtime_r(&instant, &parts);
  char text[64];
  // strftime returns 0 when the result doesn't fit into the 64 bytes, which makes the text empty.
  return {text, std::strftime(text, sizeof text, pattern, &parts)};
}

std::string TimeTexts::toDateString(const Value& s) { return s.isNumber() ? date("%Y/%m/%d %H:%M:%S", s.real()) : ""; }
std::string TimeTexts::toDateString2(const Value& s) { return s.isNumber() ? date("%Y/%m/%d %H:%M", s.real()) : ""; }
std::string TimeTexts::toDateStringMs(const Value& ms) { return ms.isNumber() ? toDateString(ms.real() / 1000) : ""; }
std::string TimeTexts::toDateStringMs2(const Value& ms) { return ms.isNumber() ? toDateString2(ms.real() / 1000) : ""; }
std::string TimeTexts::toDateDMTimes(double s) { return s < 0 ? "0-0" : date("%m-%d", s); }
std::string TimeTexts::toDateHSMString(double s) { return s < 0 ? "0:0:0" : date("%H:%M:%S", s); }
std::string TimeTexts::toDateHMString(double s) { return s < 0 ? "0:0" : date("%H:%M", s); }
