#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// The tasks of the collection contest with the player's progress. What can be taken comes first, what is taken last.
class GoldTasks {
 public:
  struct Task {
    Row row;
    int64_t curNum = 0;
    bool taken = false;
    int64_t id() const { return row.num("id"); }
    int64_t left() const { return row.num("num1") - curNum; }
    AwardState state() const { return taken ? AwardState::Taken : left() <= 0 ? AwardState::Ready : AwardState::NotYet; }
    std::string caption() const;
  };
  std::vector<Task> list;  // empty until the server has told
  int64_t endTime = 0;     // of the running contest

  /// Asks for them, then calls.
  void load(Layer& screen, std::function<void()> then);
  /// The server says that some are done.
  void finish(const Value& body);
  /// Takes a task's award, the chosen thing where it is one of several, then calls.
  void take(Layer& screen, Button& button, int64_t id, const Value& chosen, std::function<void()> then);
  /// How many awards can be taken.
  int64_t ready() const;

 private:
  void sort();
};
}  // namespace qel::ui
