#pragma once
#include <functional>
#include <string>

#include "engine/widgets/Text.h"

namespace qel::ui {
/// Ways to write the seconds that are left.
namespace timeLeft {
std::string hms(double seconds);    // "25:01:05"
std::string dhms(double seconds);   // "1天01:02:05"
std::string words(double seconds);  // "6天5时3分9秒"
std::string hoursMinutes(double seconds);  // "12小时30分钟", without what is 0
}  // namespace timeLeft

/// Has a label count down to a server time in milliseconds, and calls once when it has come. The count stops with the label
/// and when another one begins on it. While another scene covers the screen it waits; an end that passed then is told on the
/// way back.
void countDown(Text& label, int64_t endMs, std::function<void()> ended = {}, std::function<std::string(double seconds)> form = timeLeft::hms);
/// Shows a label with its count while the end lies ahead, and hides it otherwise; whether it counts.
bool showCountDown(Text& label, int64_t endMs, std::function<void()> ended = {}, std::function<std::string(double seconds)> form = timeLeft::hms);
/// Leaves the label as it is.
void stopCountDown(Text& label);
}  // namespace qel::ui
