// Awards that wait for everybody, as after a maintenance: two of them.
#include "standin/Activities.h"
#include "standin/Requests.h"

namespace {
// Keeps two awards for each player until he takes them: the views tell which rows are left, and
// GainActivityAward hands one out and deletes its row, so that it is not offered again.
struct Waiting {
  Rows awards{"actId", Value::list({{{"actId", 1}, {"actName", "维护补偿"}, {"type", 1}, {"itemList", awardItems(40050003)}},
                                    {{"actId", 2}, {"actName", "开服大礼"}, {"type", 1}, {"itemList", awardItems(40050005)}}})};
  KEPT(awards)
};

const Area awardActivities([] {
  on("GetAwardActivityStatus", [](Player& me, const Value&) { return Value{{"status", me.of<Waiting>().awards.size() > 0}}; });
  on("GetAllAwardActivity", [](Player& me, const Value&) {
    const auto& awards = me.of<Waiting>().awards;
    return awards.size() ? Value{{"activityList", awards.list()}} : Value();
  });
  on("GainActivityAward", [](Player& me, const Value& ask) {
    auto& awards = me.of<Waiting>().awards;
    // The items are read out of the row, so it may be removed only after they are given.
    gainAll(me, awards[ask["actId"]]["itemList"]);
    awards.remove(ask["actId"]);
    return Value{{"status", awards.size() > 0}};
  });
});
}  // namespace
