#pragma once
#include "Player.h"

/// What follows a request: the body of its reply, another message in the reply's place, or nothing.
struct Answer {
  Answer(Value body = {}) : body(std::move(body)) {}
  Answer(std::string name, Value body) : body(std::move(body)), name(std::move(name)) {}
  static Answer none() {
    Answer silence;
    silence.given = false;
    return silence;
  }

  Value body;
  std::string name;  // of the other message
  bool given = true;
};

using Handler = std::function<Answer(Player& me, const Value& ask)>;

/// All requests that are answered by code, by name.
std::map<std::string, Handler>& handlers();
void addHandler(const std::string& request, Handler handler);

/// Has a request answered by a function of (Player& me, const Value& ask) that returns the reply's body, an `Answer` or nothing.
template <class F> void on(const std::string& request, F answer) {
  if constexpr (std::is_void_v<std::invoke_result_t<F, Player&, const Value&>>)
    addHandler(request, [=](Player& me, const Value& ask) { return answer(me, ask), Answer(); });
  else addHandler(request, answer);
}

/// Has something done when a player begins, before his first request, or each time he has logged in.
void atBegin(std::function<void(Player& me)> action);
void atLogin(std::function<void(Player& me)> action);
/// The same for whoever has spent ingots.
void atSpending(std::function<void(Player& me, int64_t ingots)> action);
/// The same after each of his requests, and after each step that he waited for.
void atChange(std::function<void(Player& me)> action);
void callAtBegin(Player& me);
void callAtLogin(Player& me);
void callAtSpending(Player& me, int64_t ingots);
void callAtChange(Player& me);

/// What is to happen to a player at a time that his records have.
struct Due {
  std::function<int64_t(Player& me)> time;  // of the next one, or 0
  std::function<void(Player& me)> happen;
};
std::vector<Due>& dues();

/// Has something done when a time comes that a player's records have: a field of a struct that is kept for him, `atTime(&Sale::end, [](Player&
/// me) {...})`, or of a record or rows there or in himself, `atTime(&Player::techs, "finishTime", [](Player& me, Value& tech) {...})`.
/// Whoever wants it sets that field; it is cleared when the time comes. All happens at its own time and in order, also what was due while
/// no server ran.
template <class T, class F> void atTime(int64_t T::* time, F then) {
  dues().push_back({[=](Player& me) { return me.find<T>() ? me.find<T>()->*time : 0; }, [=](Player& me) { me.find<T>()->*time = 0, then(me); }});
}
template <class T, class R, class F> void atTime(R T::* rows, const char* field, F then) {
  const auto first = [=](Player& me) -> Value* {
    auto* mine = me.find<T>();
    if (!mine) return nullptr;
    if constexpr (std::is_same_v<R, Rows>) return (mine->*rows).first(field);
    else return (mine->*rows)[field].num() ? &(mine->*rows) : nullptr;
  };
  dues().push_back({[=](Player& me) { return first(me) ? (*first(me))[field].num() : 0; }, [=](Player& me) {
    auto& row = *first(me);
    row.remove(field), then(me, row);
  }});
}
/// The same where a time must stay or lies deeper: the one function finds the next, 0 if there is none, the other sees to it that it isn't
/// found again.
inline void atTime(std::function<int64_t(Player& me)> time, std::function<void(Player& me)> then) { dues().push_back({std::move(time), std::move(then)}); }
/// Has something done for each player at midnight in the game's calendar, also for those that he was away for. `atMidnight(&Tower::renew)`
/// calls that for whoever has one, with him if it takes him.
void atMidnight(std::function<void(Player& me)> action);
template <class T, class... Me> void atMidnight(void (T::*renew)(Me&...)) {
  atMidnight([=](Player& me) {
    if (auto* mine = me.find<T>()) {
      if constexpr (sizeof...(Me)) (mine->*renew)(me);
      else (mine->*renew)();
    }
  });
}

/// The requests of one area: `const Area bag([] { on(...); on(...); });` at the top level of a file in standin/areas.
struct Area {
  explicit Area(void (*requests)()) { requests(); }
};

/// A page of a list, counted from `first`: by default from 1, and ten rows long.
Value page(const Value& list, const Value& number, size_t rows = 10, int64_t first = 1);
/// A body of one list; an empty one isn't in it.
inline Value answerWith(const char* field, const Value& list) { return list.size() ? Value{{field, list}} : Value::table(); }
