#pragma once
#include <set>

#include "engine/widgets/Button.h"
#include "game/Tools/Levels.h"
#include "support/Stage.h"

/// Each request is refused; after that everything can be pressed again.
template <class Area> struct Refusals : Area {
  using Area::open, Area::refuse, Area::settle, Area::scene, Area::tick;
  std::vector<std::string> asked;
  std::set<std::string> refused;
  Refusals() {
    qel::eventManager->listen("SendMessage", [this](const Value& message) { asked.push_back(message["name"].text()); });
  }
  ~Refusals() override { Director::get().reset(); }

  /// The last button that can be seen and wasn't pressed, so that tabs come after what they show; not those that lead away.
  static Ref<Button> next(Node& below, std::set<std::string>& pressed) {
    const auto nodes = below.childList();
    for (auto node = nodes.rbegin(); node != nodes.rend(); ++node) {
      if (!(*node)->visible()) continue;
      if (const auto deeper = next(**node, pressed)) return deeper;
      auto* button = dynamic_cast<Button*>(*node);
      const std::string place = (*node)->parent()->name() + "." + (*node)->name();
      for (const char* away : {"back", "return", "close", "cancel"})
        if ((*node)->name().starts_with(away)) button = nullptr;
      if (button && button->touch().on && pressed.insert(place).second) return button;
    }
    return nullptr;
  }
  void refuseAll() {
    for (auto& name : std::exchange(asked, {})) {
      refused.insert(name);
      refuse(name, 1000);
    }
    settle();
  }
  /// Presses all that can be pressed; `answer` gives the screen its first data.
  template <class T> void press(std::unique_ptr<T> made, const std::function<void()>& answer = {}) {
    const auto screen = open(std::move(made));
    if (answer) answer(), asked.clear(), settle();
    else refuseAll();
    std::set<std::string> pressed;
    for (auto button = next(*screen, pressed); button; button = next(*screen, pressed)) {
      const std::string name = button->name();
      Director::get().touches().tap(*button);
      tick();
      refuseAll();
      if (button) EXPECT_TRUE(button->enabled()) << name << " is stuck";
      if (!screen) return;
      while (scene().childList().size() > 1 && !(scene().childList().back() == screen.get())) scene().childList().back()->remove();
      for (Node* child : screen->childList())
        if (child->z() >= qel::Level::Window) child->remove();  // what it has opened over itself
    }
    screen->remove();
    tick();
  }
};
