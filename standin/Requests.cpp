/*
 * Collects the handlers and hooks that areas register and runs each kind of hook in the order of
 * its registration. The lists are static inside functions because areas register from top-level
 * objects, whose order between files isn't fixed: a list is built when it is first asked for.
 * Midnight is itself such a hook, driven by a time in each player's Calendar.
 */
#include "Requests.h"

#include "engine/Clock.h"
#include "engine/Log.h"

std::map<std::string, Handler>& handlers() {
  static std::map<std::string, Handler> all;
  return all;
}

// emplace keeps the first handler and reports the second. Thrown while top-level objects are
// built, the error ends the program at its start.
void addHandler(const std::string& request, Handler handler) {
  if (!handlers().emplace(request, std::move(handler)).second) throw std::logic_error("two answers to " + request);
}

namespace {
using Actions = std::vector<std::function<void(Player&)>>;
Actions& beginnings() {
  static Actions all;
  return all;
}
Actions& midnights() {
  static Actions all;
  return all;
}
Actions& logins() {
  static Actions all;
  return all;
}
Actions& changes() {
  static Actions all;
  return all;
}
std::vector<std::function<void(Player&, int64_t)>>& spendings() {
  static std::vector<std::function<void(Player&, int64_t)>> all;
  return all;
}

/// When a player's next day begins.
struct Calendar {
  int64_t midnight = next();
  KEPT(midnight)
  static int64_t next() {
    constexpr int64_t kDay = 86400000, kZone = 8 * 3600000;
    // Midnight at UTC+8, strictly after now: time 0 gives 57600000, and 57600000 itself gives
    // 144000000.
    return (deviceTime() + kZone) / kDay * kDay + kDay - kZone;
  }
};

const Area calendar([] {
  atLogin([](Player& me) { me.of<Calendar>(); });
  atTime(&Calendar::midnight, [](Player& me) {
    // atTime has just cleared the field, and 0 means that nothing is due; without a new time no
    // further midnight would come.
    me.of<Calendar>().midnight = Calendar::next();
    for (auto& action : midnights()) action(me);
  });
});
}  // namespace

std::vector<Due>& dues() {
  static std::vector<Due> all;
  return all;
}
void atMidnight(std::function<void(Player&)> action) { midnights().push_back(std::move(action)); }
void atBegin(std::function<void(Player&)> action) { beginnings().push_back(std::move(action)); }
void atLogin(std::function<void(Player&)> action) { logins().push_back(std::move(action)); }
void atSpending(std::function<void(Player&, int64_t)> action) { spendings().push_back(std::move(action)); }
void atChange(std::function<void(Player&)> action) { changes().push_back(std::move(action)); }
void callAtBegin(Player& me) {
  for (auto& action : beginnings()) action(me);
}
void callAtLogin(Player& me) {
  cclog(me.user["userName"].text() + " has come");
  for (auto& action : logins()) action(me);
}
void callAtSpending(Player& me, int64_t ingots) {
  for (auto& action : spendings()) action(me, ingots);
}

void callAtChange(Player& me) {
  if (me.user["userId"].num() <= 0) return;
  for (auto& action : changes()) action(me);
}

// Page 3 of 25 rows by ten holds rows 21 to 25, page 4 is empty. A number below `first` gives the
// first page.
Value page(const Value& list, const Value& number, size_t rows, int64_t first) {
  auto& all = list.items();
  const auto from = std::min(size_t(std::max<int64_t>(0, number.num() - first)) * rows, all.size());
  return Value::list({all.begin() + long(from), all.begin() + long(std::min(from + rows, all.size()))});
}
