/*
 * Joins the config rows of the tasks with the progress that the server reports. The list is sorted
 * again after each load, finish and take, and only then is the caller's function run, so callers
 * can treat the front as the next thing to do.
 */
#include "game/Ui/GoldMine/GoldTasks.h"

#include <tuple>

#include "game/Data/CGoldWarData.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
std::string GoldTasks::Task::caption() const {
  constexpr const char* captions[] = {
      "", "累计采集金矿数量", "累计协防次数", "累计讨伐敌人次数", "获得buff次数", "讨伐胜利次数", "累积迁城次数", "城池攻陷次数"};
  const int64_t kind = row.num("itemShopType");
  // A kind outside 1 to 7 gets the empty caption.
  return captions[kind >= 1 && kind <= 7 ? kind : 0];
}

void GoldTasks::load(Layer& screen, std::function<void()> then) {
  screen.sendProtocol("GetGoldShop", {{"goldMineId", GoldMineWarData->goldMineId.value()}}, [this, then](const CSockMessage& reply) {
    // Without items the old list and endTime stay, and then is not called.
    if (!reply.body.has("items")) return;
    list.clear();
    // Starts from all rows, so a task that the reply leaves out stands at 0 and not taken.
    for (const Row row : Tools->takeConfig("config/Data/main/GoldItemShop")) list.push_back({row});
    for (auto& item : reply.body["items"].items())
      for (auto& task : list)
        if (task.id() == item["id"].num()) task.curNum = item["curNum"].num(), task.taken = item["rwd"].truthy();
    endTime = reply.body["endTime"].num();
    sort();
    then();
  });
}

void GoldTasks::finish(const Value& body) {
  // One num holds for all ids of the push.
  for (auto& id : body["ids"].items())
    for (auto& task : list)
      if (task.id() == id.num()) task.curNum = body["num"].num(), task.taken = false;
  sort();
}

void GoldTasks::take(Layer& screen, Button& button, int64_t id, const Value& chosen, std::function<void()> then) {
  Value body{{"id", id}, {"goldMineId", GoldMineWarData->goldMineId.value()}};
  if (!chosen.isNothing()) body.set("entId", chosen);
  screen.pay(button, "GainGoldItem", body, [this, id, then](const CSockMessage&) {
    // Marked here, so no new load is needed after an award.
    for (auto& task : list)
      if (task.id() == id) task.taken = true;
    sort();
    then();
  });
}

int64_t GoldTasks::ready() const {
  return std::count_if(list.begin(), list.end(), [](auto& task) { return task.state() == AwardState::Ready; });
}

void GoldTasks::sort() {
  // false sorts before true: ready tasks come first, then unfinished, then taken ones. Of two
  // unfinished tasks of one kind, 5 left comes before 20 left, and the id settles ties.
  const auto order = [](const Task& task) { return std::tuple(task.taken, task.left() > 0, task.row.num("itemShopType"), task.left(), task.id()); };
  std::sort(list.begin(), list.end(), [&](auto& a, auto& b) { return order(a) < order(b); });
}
}  // namespace qel::ui
