#pragma once
#include <set>

#include "engine/widgets/Button.h"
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

  static void collect(Node& below, std::vector<Ref<Button>>& buttons) {
    for (auto& child : below.children()) {
      if (!child->visible()) continue;
      if (auto* button = dynamic_cast<Button*>(child.get()); button && button->touch().on) buttons.push_back(button);
      collect(*child, buttons);
    }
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
    std::vector<Ref<Button>> buttons;
    collect(*screen, buttons);
    for (auto& button : buttons) {
      if (!screen) return;
      if (!button || !button->shown()) continue;
      const std::string name = button->name();
      if (name.starts_with("back") || name.starts_with("return") || name.starts_with("close")) continue;
      Director::get().touches().tap(*button);
      tick();
      refuseAll();
      if (button) EXPECT_TRUE(button->enabled()) << name << " is stuck";
      while (scene().childList().size() > 1 && !(scene().childList().back() == screen.get())) scene().childList().back()->remove();
    }
    screen->remove();
    tick();
  }
};
