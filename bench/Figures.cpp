#include <benchmark/benchmark.h>

#include <cmath>

#include "bench/ToCity.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Skin.h"
#include "engine/Window.h"
#include "engine/gl/GlCanvas.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Unseen.h"
#include "game/Logic/Logic.h"
#include "game/Ui/GoldMine/CGoldLoadLayer.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"

namespace {
/// A crowded map: figures at work, and plates that say whose they are. Times what a frame costs the processor; what a GPU does
/// is left out, since most machines that measure have none. A frame of 45 a second has 22 ms.
struct Crowd {
  std::unique_ptr<Window> window;
  Ref<Node> map;
  explicit Crowd(benchmark::State& state) {
    for (const char* folder : {"res", "src/game/config"}) Files::addSearchPath(folder);
    skin::load("game.skin");
    try {
      window = std::make_unique<Window>("bench", Size{960, 640}, true);
    } catch (const std::exception& error) {
      state.SkipWithError(error.what());
    }
    Director::get().push(make<Scene>());
    Director::get().frame(0);
    map = Director::get().running()->add(make<Node>());
    Unseen::leaveOut(*map, 100);
    srand(1);
  }
  ~Crowd() { Director::get().reset(); }

  Vec2 somewhere(float width, float height) { return {float(rand()) / float(RAND_MAX) * width, float(rand()) / float(RAND_MAX) * height}; }

  /// A node with a look, a text and further nodes below it.
  Ref<Node> plate(Vec2 at, int nodes) {
    const auto plate = map->add(make<Node>());
    plate->setPosition(at);
    for (int i = 1; i < nodes; i++) {
      Ref<Node> part = i == 1 ? plate->add(make<Text>("关羽")) : i < 5 ? plate->add(make<Panel>("plain")).as<Node>() : plate->add(make<Node>());
      part->setSize({60, 12});
      part->setPosition({0, float(i * 3)});
    }
    return plate;
  }

  Ref<Skeleton> figure(Node& parent, const char* name) {
    const auto figure = parent.add(make<Skeleton>(name));
    figure->setCrowd(true);
    figure->play("walk03", true);
    return figure;
  }

  void run(benchmark::State& state) {
    auto& director = Director::get();
    for (auto _ : state) {
      director.frame(0.022f);
      window->canvas().begin(960, 640, director.visibleSize());
      director.draw(window->canvas());
      state.PauseTiming();
      window->canvas().end();
      state.ResumeTiming();
    }
  }
};

/// The country war: 260 soldiers of 10 nodes, 180 of them with a marching figure.
void War(benchmark::State& state) {
  Crowd crowd(state);
  for (int i = 0; i < 260; i++) {
    const auto plate = crowd.plate(crowd.somewhere(960, 640), i < 180 ? 9 : 10);
    if (i < 180) crowd.figure(*plate, "gvgskeleton/GVGSoldierQiBing");
  }
  crowd.run(state);
}

/// The gold mine with 450 bases and 300 armies on the march, while the map is dragged across. Times what a frame costs the processor;
/// what a GPU does is left out, since most machines that measure have none. A frame of 45 a second has 22 ms.
void Mine(benchmark::State& state) {
  using namespace qel;
  Window window("bench", Director::kDesign, true);
  ToCity road({{"mineCrowd", 450}, {"quiet", 1}});
  road.chooseServer();
  road.enter();
  Logic->enterGoldWar({{"goldMineId", 3}});
  double slowest = 0;
  const auto frame = [&] {
    road.frame();
    if (walk::isShown<ui::CGoldMineLayer>()) slowest = std::max(slowest, road.lastMs);
  };
  while (!walk::isShown<ui::CGoldMineLayer>() || walk::shown<ui::CGoldLoadLayer>()) frame();
  for (int i = 0; i < 150; i++) frame();
  auto& mine = *walk::shown<ui::CGoldMineLayer>();
  auto& canvas = window.canvas();
  const auto draw = [&] {
    canvas.begin(960, 640, Director::get().visibleSize());
    Director::get().draw(canvas);
  };
  int step = 0, draws = 0;
  const auto pan = [&] {
    const float turn = float(++step) / 200;
    mine.jumpToPos({4800 + 2000 * std::cos(turn), 2400 + 1000 * std::sin(turn)});
  };
  for (int i = 0; i < 40; i++) step += 32, pan(), window.draw();  // pictures are read and figures drawn when first seen
  for (auto _ : state) {
    pan();
    Director::get().frame(1 / 45.f);
    draw();
    state.PauseTiming();
    canvas.end();
    draws = std::max(draws, canvas.draws());
    state.ResumeTiming();
  }
  state.counters["draws"] = draws;
  state.counters["slowest entry frame ms"] = slowest;
}
}  // namespace

BENCHMARK(War)->Unit(benchmark::kMillisecond);
BENCHMARK(Mine)->Unit(benchmark::kMillisecond);
