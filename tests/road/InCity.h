#pragma once
#include "engine/widgets/Input.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"
#include "road/Road.h"

namespace qel::ui {
/// A player who has come to the city, and what he does with its screens.
struct InCity : Road {
  void rest(int frames = 40) {
    while (frames-- > 0) frame();
  }
  /// Begins with these choices of the server, unless `quiet` is among them without news that come by themselves.
  void play(const Value& choices = Value::table()) {
    Value all = choices;
    if (!all.has("quiet")) all.set("quiet", 1);
    game.begin(all);
    comeToServerChoice();
    ASSERT_TRUE(playerGetsThrough());
    rest(100);
  }
  /// Lets that many seconds pass at once.
  void skip(int seconds) {
    now += seconds * 1000;
    rest();
  }
  template <class T> void show(const char* screen) {
    shown<CMainCityLayer>()->show(screen);
    ASSERT_TRUE(reach<T>()) << toast();
    rest();
  }
  template <class T> static Node& in(const char* panel, const char* name) { return named(shown<T>(), panel, name); }
  void tap(Node& node) {
    EXPECT_TRUE(Director::get().touches().tap(node) == &node) << node.name();
    rest();
  }
  template <class Screen, class... Names> void tap(const Screen& screen, std::string_view name, Names... below) { tap(named(screen, name, below...)); }
  static void write(Node& field, const std::string& text) { dynamic_cast<Input&>(field).setText(text); }
  static ListView& list(Node& node) { return dynamic_cast<ListView&>(node); }
  void answerYes() {
    ASSERT_TRUE(reach<CConfirmDialog>("YESbtn"));
    rest();
  }
};
}  // namespace qel::ui
