#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/widgets/Polygons.h"
#include "engine/widgets/TileMap.h"
#include "support/CornerCanvas.h"

namespace {
struct Pictures : CornerCanvas {
  std::vector<Rect> places;
  void picture(const Frame&, Rect place, Color) override { places.push_back(place); }
};

std::string write(const std::string& text) {
  Files::write(Files::writableDir() + "map.tiles", text);
  return Files::writableDir() + "map.tmx";
}

const std::string kMap = "size 3 2\ntile 100 50\npicture 4 skeleton/none.png\nlayer ground\n4 4 4\n4 0 4\nlayer houses\n0 0 0\n0 0 0\n";
}  // namespace

TEST(TileMap, TilesStandInADiamond) {
  TileMap map(write(kMap));
  EXPECT_EQ(map.size(), (Size{250, 125}));
  const auto ground = map.layer("ground");
  EXPECT_EQ(ground->positionAt({0, 0}), (Vec2{100, 75}));
  EXPECT_EQ(ground->positionAt({2, 0}), (Vec2{200, 25})) << "columns run down to the right";
  EXPECT_EQ(ground->positionAt({0, 1}), (Vec2{50, 50})) << "rows down to the left";
  EXPECT_EQ(ground->id({1, 0}), 4);
  EXPECT_EQ(ground->id({3, 0}), 0);
  EXPECT_FALSE(map.layer("sky"));
}

TEST(TileMap, FlatTilesAreDrawnWhereSeenTallOnesCoverEachOther) {
  Files::addSearchPath(Files::writableDir(), true);
  Files::write(Files::writableDir() + "ground.frames", "tile ground.png 100 50 plain #ffffff\ntile house.png 100 90 plain #ffffff\n");
  ASSERT_TRUE(frames::load("ground"));
  auto& director = Director::get();
  director.reset();
  director.push(make<Scene>());
  director.frame(0);
  const auto map =
      director.running()->add(make<TileMap>(write("size 3 3\ntile 100 50\npicture 1 ground.png\npicture 2 house.png\nlayer a\n1 1 1\n1 2 1\n1 1 2\n")));
  map->setAnchor({0, 0});
  const auto layer = map->layer("a");

  const auto seen = [&] {
    Pictures canvas;
    layer->draw(canvas);
    return canvas.places.size();
  };
  EXPECT_EQ(seen(), 7u);
  map->setPosition({-140, 0});  // the left corner of the diamond is out of sight
  EXPECT_EQ(seen(), 6u);

  layer->set({1, 0}, 2);
  std::vector<Vec2> houses;
  for (auto& node : layer->children()) houses.push_back(node->position());
  EXPECT_THAT(houses, testing::ElementsAre(layer->positionAt({1, 0}), layer->positionAt({1, 1}), layer->positionAt({2, 2}))) << "back to front";
  director.reset();
  frames::unload("ground");
}

TEST(TileMap, WhatHangsOnATileGoesWithIt) {
  TileMap map(write(kMap));
  const auto houses = map.layer("houses");
  EXPECT_FALSE(houses->tile({1, 1}));
  houses->set({1, 1}, 4);
  const auto plate = houses->tile({1, 1})->add(make<Node>());
  houses->set({1, 1}, 5);
  EXPECT_TRUE(plate) << "another picture leaves it";
  houses->removeTile({1, 1});
  EXPECT_FALSE(plate);
  EXPECT_FALSE(houses->tile({1, 1}));
  houses->set({9, 9}, 4);  // outside: nothing happens
}

TEST(TileMap, ABrokenFileGivesAnEmptyMap) {
  for (const std::string text : {"", "size 0 0", "layer ground", "size 2 1\ntile 9 9\nlayer a\n1 1", "size 2 1\ntile 9 9\npicture 1 a.png\nlayer a\n1", "dance",
                                 "size 2 1\ntile 9 9\npicture 1 a.png\nlayer a\nsize 900 900\n1 1"}) {
    TileMap map(write(text));
    EXPECT_EQ(map.columns(), 0) << text;
    EXPECT_FALSE(map.layer("a")) << text;
  }
}

TEST(Polygons, HollowShapesAreFilledOnceAndNotBeyond) {
  Polygons arrows;
  const std::vector<Vec2> dart{{0, 0}, {-20, 8}, {-14, 0}, {-20, -8}};
  for (const bool turned : {false, true}) {
    arrows.clear();
    auto corners = dart;
    if (turned) std::reverse(corners.begin(), corners.end());
    arrows.add(corners, {10, 20, 30}, 0.5f, {1, 2, 3});
    CornerCanvas canvas;
    arrows.draw(canvas);
    float area = 0;  // of the fill: one part of two triangles
    for (size_t i : {1, 2}) {
      const Vec2 a = canvas.corners[0].at, b = canvas.corners[i].at - a, c = canvas.corners[i + 1].at - a;
      area += std::abs(b.x * c.y - b.y * c.x) / 2;
    }
    EXPECT_FLOAT_EQ(area, 112);
  }
}
