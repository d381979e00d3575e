#include <benchmark/benchmark.h>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Skin.h"
#include "engine/Window.h"
#include "engine/gl/GlCanvas.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/Unseen.h"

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

/// The gold mine: 450 plates of 12 nodes and 300 armies on the march, on a map of which a ninth is seen.
void Mine(benchmark::State& state) {
  Crowd crowd(state);
  for (int i = 0; i < 450; i++) crowd.plate(crowd.somewhere(2880, 1920), 12);
  for (int i = 0; i < 300; i++) {
    const auto army = crowd.figure(*crowd.map, "gvgskeleton/BigMapMarchFief");
    army->setPosition(crowd.somewhere(2880, 1920));
    army->run(act::forever(act::sequence({act::moveBy(20, {300, 0}), act::moveBy(20, {-300, 0})})));
  }
  crowd.run(state);
}
}  // namespace

BENCHMARK(War)->Unit(benchmark::kMillisecond);
BENCHMARK(Mine)->Unit(benchmark::kMillisecond);
