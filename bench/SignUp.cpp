/*
 * Times the member list of a war, once when its rows first appear and once while it scrolls.
 * Neither goes through the city: makeClient makes the services and loads the sheets, openList puts
 * an empty list into a new scene, and DoData fills it with sixty members. Only the scrolling needs
 * a window, as only there draws are collected.
 */
#include <benchmark/benchmark.h>

#include "bench/ToCity.h"
#include "engine/Director.h"
#include "engine/Frames.h"
#include "engine/Skin.h"
#include "engine/Window.h"
#include "engine/gl/GlCanvas.h"
#include "game/Ui/SignUp/CMember.h"

namespace {
/// A side of a war with sixty members, all of one troop.
Value fullSide() {
  Value::List users;
  for (int64_t id = 1; id <= 60; id++)
    users.push_back({{"userId", id},
                     {"userName", "诸葛" + std::to_string(id)},
                     {"power", id * 12345},
                     {"troopType", 1},
                     {"countryId", 1 + id % 3},
                     {"guildName", "桃园结义"}});
  return {{"users", Value::list(users)}, {"groupId", 2}, {"guildId", 9}};
}
void makeClient() {
  qel::makeFirstServices();
  qel::makeServices();
  for (const char* sheet : {"comm", "comm_1", "comm_2", "comm_3", "comm_4"}) frames::load(sheet);
}
// The reference is good only while its scene lives; the next call resets the director, so an older
// list must not be used after it.
qel::ui::CMember& openList(Director& director) {
  director.reset();
  director.push(make<Scene>());
  director.frame(0);
  return *director.running()->add(make<qel::ui::CMember>(qel::ui::CMember::Setting{.cityId = 3}));
}
}  // namespace

/// The member list shows its sixty rows for the first time.
static void OpenMemberList(benchmark::State& state) {
  auto& director = Director::get();
  makeClient();
  const Value side = fullSide();
  for (auto _ : state) {
    // Each pass needs a list that has no rows yet. Replacing the last one isn't counted.
    state.PauseTiming();
    auto& list = openList(director);
    state.ResumeTiming();
    list.DoData(side);
    director.frame(0);
  }
  ToCity::end();
}
BENCHMARK(OpenMemberList)->Unit(benchmark::kMillisecond);

/// A frame in which it is dragged; what a GPU does is left out.
static void ScrollMemberList(benchmark::State& state) {
  auto& director = Director::get();
  skin::load("game.skin");
  Window window("bench", Size{960, 640}, true);
  makeClient();
  auto& list = openList(director);
  list.DoData(fullSide());
  director.frame(0);
  auto& rows = dynamic_cast<ListView&>(*list.find("ListView"));
  float percent = 0;
  for (auto _ : state) {
    // Goes from 1 to 100 in steps of one, then jumps back to 0.
    percent = percent >= 100 ? 0 : percent + 1;
    rows.jumpTo(percent);
    director.frame(1 / 45.f);
    window.canvas().begin(960, 640, director.visibleSize());
    director.draw(window.canvas());
    // Stops the timer before end, so that handing over the draws isn't measured.
    state.PauseTiming();
    window.canvas().end();
    state.ResumeTiming();
  }
  ToCity::end();
}
BENCHMARK(ScrollMemberList)->Unit(benchmark::kMillisecond);
