#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Http.h"
#include "engine/Ref.h"
#include "engine/Value.h"
#include "game/Tools/NodeTools.h"

class Text;

/// A countdown that a label shows.
struct CountDown {
  Ref<Text> node;
  int action = 0;
  void stop();
};

/// Counts ticks down for its owner.
struct TickCounter {
  std::optional<int> ticks;
  void counting(int n) { ticks = n; }
  /// True once the count is used up or was never set; lowers it otherwise.
  bool countDown() { return !ticks || *ticks <= 0 || (--*ticks, false); }
};

/// The way to files, csv texts, JSON and plain web requests, with some small operations on numbers and texts.
class CHelper : public NodeTools {
 public:
  using Rows = std::vector<std::vector<std::string>>;

  /// A file found through the search paths, without a byte-order mark; nothing if it can't be read.
  static std::optional<std::string> dataFromFile(const std::string& name);
  /// The fields of comma-separated lines, blanks around a line left out; there is no quoting.
  static Rows parseFromCsv(std::string_view text);
  /// No rows if the file can't be read.
  static Rows parseFromCsvFile(const std::string& name);
  /// Nothing for a text that isn't JSON.
  static Value json2Table(const std::string& text);
  /// "" for nothing.
  static std::string table2Json(const Value& value);
  /// Asks an address for a text, by POST if there is a body. The callback gets true with statuses 200 to 206; a request that
  /// isn't completed within 8 seconds also shows a toast.
  static void doRequest(const std::string& url, const std::optional<std::string>& body, std::function<void(bool ok, const HttpReply& reply)> callback);

  /// Remainder and floored quotient; 0 and 0 unless both numbers are above 0.
  static std::pair<double, double> mod(double a, double b);
  /// -1 below 0, else 1.
  static int sign(double x) { return x < 0 ? -1 : 1; }
  /// The nearest whole number, halves upwards.
  static int64_t round(double x);
  static bool startWithPrefix(std::string_view text, std::string_view prefix) { return !prefix.empty() && text.starts_with(prefix); }
  static bool endWithSuffix(std::string_view text, std::string_view suffix) { return !suffix.empty() && text.ends_with(suffix); }
  /// A colour as the number r x 65536 + g x 256 + b, and back from a number or its text; black for what is neither.
  static int convertColor(Color color) { return color.r << 16 | color.g << 8 | color.b; }
  static Color convertColor(const Value& number);
  static TickCounter createCounter(int n) { return {n}; }
  /// Writes every field of the source into the target, tables into tables.
  static Value& deepCopy(Value& target, const Value& source);

  /// When something was posted: "08:07" today, "2天前" before.
  static std::string postWhen(int64_t seconds);
  /// Shows the time left on a label, now and every half second, until it is stopped, the label goes or `stopTest` says so.
  /// `onZero` is called at each step at which no time is left.
  static CountDown countDownAction(Ref<Text> label, std::function<int64_t()> leftMs, std::function<bool()> stopTest = {},
                                   std::function<void(CountDown&)> onZero = {});
};
