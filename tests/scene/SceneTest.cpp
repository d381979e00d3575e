#include <gmock/gmock.h>

#include "engine/Director.h"
#include "support/CornerCanvas.h"

using testing::ElementsAre;

namespace {
/// Writes down what happens to it.
struct Witness : Node {
  std::vector<std::string>& log;
  std::string who;
  std::function<void(NodeEvent)> then;
  Witness(std::vector<std::string>& log, std::string who) : log(log), who(std::move(who)) {}
  void onNodeEvent(NodeEvent event) override {
    static const char* const names[] = {" enter", " settled", " exit", " cleanup"};
    log.push_back(who + names[int(event)] + (event == NodeEvent::Cleanup && !parent() ? " alone" : ""));
    if (then) then(event);
  }
};

struct SceneTest : testing::Test {
  Director& director = Director::get();
  std::vector<std::string> log;
  SceneTest() { director.reset(); }
  ~SceneTest() override { director.reset(); }
  Ref<Witness> witness(Node& parent, const char* who) { return parent.add(make<Witness>(log, who)); }
  std::unique_ptr<Scene> scene(const char* who) {
    auto scene = make<Scene>();
    witness(*scene, who);
    return scene;
  }
  Scene& start() {
    director.push(make<Scene>());
    director.frame(0);
    return *director.running();
  }
};
}  // namespace

TEST_F(SceneTest, ANodeThatCannotBeDrawnLeavesTheOthersTheirPicture) {
  struct Drawn : Node {
    bool fails;
    explicit Drawn(bool fails) : fails(fails) {}
    void draw(Canvas& canvas) override {
      if (fails) throw std::runtime_error("it fails");
      canvas.quads({{}, {}, {}, {}});
    }
  };
  struct Depth : CornerCanvas {
    int depth = 0;
    void enter(const Affine&, Color) override { depth++; }
    void leave() override { depth--; }
  } canvas;
  auto& scene = start();
  scene.add(make<Drawn>(true))->add(make<Drawn>(false));
  scene.add(make<Drawn>(false));
  director.draw(canvas);
  EXPECT_EQ(canvas.corners.size(), 8u);
  EXPECT_EQ(canvas.depth, 0);
}

TEST_F(SceneTest, CoveredScenesLiveOnAndDroppedOnesEnd) {
  director.push(scene("city"));
  EXPECT_EQ(director.running(), nullptr) << "the change waits for the end of the frame";
  director.frame(0);
  director.push(scene("war"));
  director.frame(0);
  director.pop();
  director.frame(0);
  EXPECT_THAT(log, ElementsAre("city enter", "city settled", "city exit", "war enter", "war settled", "war exit", "war cleanup", "city enter", "city settled"));
  log.clear();
  director.push(scene("one"));
  director.push(scene("two"));
  director.popToRoot();
  director.push(scene("three"));
  director.frame(0);
  EXPECT_THAT(log, ElementsAre("city exit", "two cleanup", "one cleanup", "three enter", "three settled"));
  EXPECT_EQ(director.scenes().size(), 2u);
}

TEST_F(SceneTest, ActionsOfACoveredSceneStandStill) {
  Scene& city = start();
  auto node = city.add(make<Node>());
  node->run(act::moveBy(1, {10, 0}));
  director.frame(0.5f);
  director.push(make<Scene>());
  director.frame(0);
  director.frame(0.5f);
  EXPECT_FLOAT_EQ(node->position().x, 5);
  director.pop();
  director.frame(0);
  director.frame(0.5f);
  EXPECT_FLOAT_EQ(node->position().x, 10);
}

TEST_F(SceneTest, AHandleTestsEmptyAtOnceWorksThisFrameAndThrowsLater) {
  auto node = witness(start(), "a");
  auto below = node->add(make<Node>(), 0, "below");
  node->then = [&](NodeEvent event) {
    if (event == NodeEvent::Exit) node->remove();  // it may remove itself inside its own end
  };
  node->remove();
  EXPECT_FALSE(node);
  EXPECT_FALSE(below);
  EXPECT_EQ(below->name(), "below");
  EXPECT_THAT(log, ElementsAre("a enter", "a settled", "a exit", "a cleanup"));
  director.frame(0);
  EXPECT_THROW(below->name(), std::logic_error);
}

TEST_F(SceneTest, AnErrorInAHandlerEndsThatCallbackOnly) {
  auto node = witness(start(), "a");
  node->then = [](NodeEvent) { throw std::runtime_error("a fault"); };
  auto second = witness(*node, "b");
  node->remove();
  EXPECT_FALSE(second);
}

TEST_F(SceneTest, DrawingOrderAndLookUpThroughNamelessNodes) {
  Scene& scene = start();
  auto back = scene.add(make<Node>(), 0, "back");
  auto top = scene.add(make<Node>(), 5, "top");
  auto mid = scene.add(make<Node>(), 0, "mid");
  back->setZ(0);
  EXPECT_THAT(scene.childList(), ElementsAre(mid.get(), back.get(), top.get()));
  auto row = scene.add(make<Node>());
  auto deep = row->add(make<Node>(), 0, "deep");
  EXPECT_EQ(scene.child("deep"), deep.get());
  EXPECT_EQ(mid->child("deep"), nullptr);
}

TEST_F(SceneTest, CoordinatesFollowAnchorScaleAndClockwiseTurns) {
  Scene& scene = start();
  auto node = scene.add(make<Node>());
  node->setSize({100, 40});
  node->setPosition({200, 200});
  node->setScale(2, -1);
  node->setRotation(90);
  const Vec2 corner = node->worldFromNode({100, 40});
  EXPECT_NEAR(corner.x, 180, 0.01);
  EXPECT_NEAR(corner.y, 100, 0.01);
  const Vec2 back = node->nodeFromWorld(corner);
  EXPECT_NEAR(back.x, 100, 0.01);
  node->setPositionFraction({0.5f, 1});
  EXPECT_EQ(node->position(), (Vec2{480, 640}));
  director.setWindow(1920, 1080);
  EXPECT_NEAR(scene.size().w, 1137.8, 0.1);
  EXPECT_NEAR(node->position().x, 568.9, 0.1);
  EXPECT_NEAR(director.worldFromPixel(0, 1080).y, 0, 0.01);
}
