/*
 * Writes remaining times as text and keeps a label counting down to a server time. The count is a
 * repeating action under the tag kAction, by which stopCountDown() finds it again, so a label has
 * one count at a time.
 */
#include "game/Ui/Comm/Countdown.h"

#include <cmath>

#include "engine/Format.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
namespace {
constexpr int kAction = 0xC0DE;
}

std::string timeLeft::hms(double seconds) { return Tools->toTimeHMS(seconds).text; }
std::string timeLeft::dhms(double seconds) { return Tools->toTimeDHMS(seconds).text; }
std::string timeLeft::words(double seconds) {
  const Duration left = Tools->toTimeDHMS(std::max(seconds, 0.0));
  return format("%d天%d时%d分%d秒", int(left.days), int(left.hours), int(left.minutes), int(left.seconds));
}
std::string timeLeft::hoursMinutes(double seconds) {
  const int hours = int(seconds / 3600), minutes = int(seconds / 60) % 60;
  // 45000 seconds give "12小时30分钟"; less than a minute gives an empty text.
  return (hours ? std::to_string(hours) + "小时" : "") + (minutes ? std::to_string(minutes) + "分钟" : "");
}

void countDown(Text& label, int64_t endMs, std::function<void()> ended, std::function<std::string(double)> form) {
  stopCountDown(label);
  const auto show = [&label, endMs, form = std::move(form)] {
    const int64_t left = std::max<int64_t>(Tools->getDuringTime(endMs), 0);
    // Rounds up, so 1 ms still shows as a second and 0 appears only when the end has come.
    label.setText(form(std::ceil(double(left) / 1000)));
    return left > 0;
  };
  show();
  const auto step = [&label, show, ended = std::move(ended)] {
    if (show()) return;
    // Stops first, because ended may start a new count on this same label.
    stopCountDown(label);
    if (ended) ended();
  };
  label.run(act::forever(act::sequence({act::delay(0.2f), act::call(step)})), kAction);
}

void stopCountDown(Text& label) { label.stopAction(kAction); }

bool showCountDown(Text& label, int64_t endMs, std::function<void()> ended, std::function<std::string(double)> form) {
  const bool ahead = endMs > Tools->getTime();
  label.setVisible(ahead);
  if (ahead) countDown(label, endMs, std::move(ended), std::move(form));
  else stopCountDown(label);
  return ahead;
}
}  // namespace qel::ui
