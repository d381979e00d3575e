/*
 * Turns files, csv texts and JSON into tables and does small sums on numbers and times. Two
 * methods go on working after they return: doRequest hands its reply to a callback, and
 * countDownAction leaves a repeating action on the label, which stop() finds again by its tag.
 */
#include "game/Tools/Helper.h"

#include <cmath>

#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/widgets/Text.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"

std::optional<std::string> CHelper::dataFromFile(const std::string& name) {
  auto data = Files::read(name);
  if (data && data->starts_with("\xEF\xBB\xBF")) data->erase(0, 3);
  return data;
}

CHelper::Rows CHelper::parseFromCsv(std::string_view text) {
  Rows rows;
  for (std::string_view line : TextTools::split(std::string(text) + "\n", "\n")) {
    const auto from = std::min(line.find_first_not_of(" \t\r\v\f"), line.size());
    // For a line of two blanks `from` is 2 and the length wraps round to a huge number, which
    // substr cuts down to an empty line.
    line = line.substr(from, line.find_last_not_of(" \t\r\v\f") + 1 - from);
    // An empty line stays a row with one empty field, so rows keep the positions of their lines.
    rows.push_back(line.empty() ? std::vector<std::string>{""} : TextTools::split(line, ","));
  }
  rows.pop_back();  // after the line end that was added
  return rows;
}

CHelper::Rows CHelper::parseFromCsvFile(const std::string& name) {
  const auto text = dataFromFile(name);
  return text ? parseFromCsv(*text) : Rows();
}

Value CHelper::json2Table(const std::string& text) { return fromJson(text); }
std::string CHelper::table2Json(const Value& value) { return value.isNothing() ? "" : toJson(value); }

void CHelper::doRequest(const std::string& url, const std::optional<std::string>& body, std::function<void(bool, const HttpReply&)> callback) {
  Http::send({.url = url, .post = body.has_value(), .body = body.value_or("")}, [callback](const HttpReply& reply) {
    cclog("request ended with status %d %s", reply.status, reply.error.c_str());
    if (!reply.completed()) showTips("网络连接不可用！");
    callback(reply.done(), reply);
  });
}

std::pair<double, double> CHelper::mod(double a, double b) { return CUpdater::mod(a, b); }

// 2.5 gives 2 + 1 = 3, and -2.5 gives -3 + 1 = -2.
int64_t CHelper::round(double x) { return int64_t(std::floor(x) + std::floor(2 * (x - std::floor(x)))); }

Color CHelper::convertColor(const Value& number) {
  const int64_t n = number.num();
  // A value that is no number also reads as 0, so the text tells a real black from a mistake.
  if (n == 0 && number.toText() != "0") cclog("CHelper:convertColor, color type error");
  return {uint8_t(n >> 16), uint8_t(n >> 8), uint8_t(n)};
}

Value& CHelper::deepCopy(Value& target, const Value& source) {
  for (auto& field : source.fields()) {
    Value value = field.value;
    if (value.isTable()) {
      // Tables are merged field by field, so what only the target has survives, and a table new to
      // the target is built afresh instead of shared with the source.
      value = target[field.name.text()].isTable() ? target[field.name.text()] : Value::table();
      deepCopy(value, field.value);
    }
    target.set(field.name.text(), std::move(value));
  }
  return target;
}

std::string CHelper::postWhen(int64_t seconds) {
  const int64_t since = seconds - qel::Tools->todayZeroSeconds();
  // A time 100000 seconds before today's midnight gives 1 + 1 = 2 days.
  return since >= 0 ? TimeTexts::toTimeHM(double(since)).text : std::to_string(-since / 86400 + 1) + "天前";
}

void CountDown::stop() {
  if (node) node->stopAction(action);
}

CountDown CHelper::countDownAction(Ref<Text> label, std::function<int64_t()> leftMs, std::function<bool()> stopTest, std::function<void(CountDown&)> onZero) {
  static int last = 1000000;  // each countdown has a tag of its own
  CountDown countDown{label, ++last};
  const auto refresh = [label, leftMs] {
    const int64_t left = std::max<int64_t>(leftMs(), 0);
    label->setText(TimeTexts::toTimeHMS(double(left) / 1000).text);
    return left;
  };
  refresh();
  const auto step = [=]() mutable {
    // Asked before the refresh, so `leftMs` isn't called once the countdown should end.
    if (stopTest && stopTest()) return countDown.stop();
    // An `onZero` that is to run once must call stop() on the countdown it gets; that is a copy,
    // but it has the same label and tag.
    if (refresh() == 0 && onZero) onZero(countDown);
  };
  label->run(act::forever(act::sequence({act::call(step), act::delay(0.5f)})), countDown.action);
  return countDown;
}
