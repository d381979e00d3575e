// Looks at every layout as a player would, since nobody looks at 400 windows one by one.
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Frames.h"
#include "engine/LayoutBox.h"
#include "engine/Skin.h"
#include "engine/Words.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Layouts.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"

namespace fs = std::filesystem;

namespace {
std::string pathOf(const Node& node) {
  const std::string above = node.parent() ? pathOf(*node.parent()) : "";
  return node.name().empty() ? above : above.empty() ? node.name() : above + "." + node.name();
}

std::vector<Node*> allBelow(Node& top) {
  std::vector<Node*> list{&top};
  for (size_t i = 0; i < list.size(); i++)
    for (auto& child : list[i]->children()) list.push_back(child.get());
  return list;
}

float area(const Rect& r) { return r.w * r.h; }

/// Shown in turn at about the same place, as the pages of a window are.
bool alternatives(const Node& a, const Node& b) {
  const float common = area(a.worldBox().cut(b.worldBox()));
  return common > area(a.worldBox()) / 2 && common > area(b.worldBox()) / 2;
}

/// The list that shows copies of a row template: the one whose name it begins with, else the next one beside or above it.
ListView* listOf(const Node& cell, const Node& window) {
  for (const Node* above = cell.parent(); above; above = above == &window ? nullptr : above->parent()) {
    ListView* found = nullptr;
    for (Node* node : allBelow(const_cast<Node&>(*above))) {
      auto* list = dynamic_cast<ListView*>(node);
      if (list && (!found || cell.name().starts_with(list->name()))) found = list;
    }
    if (found) return found;
  }
  return nullptr;
}

/// Larger than the screen: fingers move it about, and code places what stands on it.
bool isMap(const Node& node) {
  const Size screen = Director::get().visibleSize();
  return node.size().w > screen.w + 1 && node.size().h > screen.h + 1;
}

struct Look {
  std::string file, screen;
  Node* window;

  void complain(const Node& node, const std::string& what) const { ADD_FAILURE() << file << " at " << screen << ": " << pathOf(node) << " " << what; }

  /// Presses a button as it is when its turn has come: visible, without what else may stand there.
  void checkButton(Node& button) const {
    std::vector<std::pair<Node*, bool>> before;
    const auto setVisible = [&](Node& node, bool on) {
      before.push_back({&node, node.visible()});
      node.setVisible(on);
    };
    for (Node* part = &button; part != window; part = part->parent()) {
      for (auto& other : part->parent()->children())
        if (other.get() != part && other->visible() && alternatives(*other, *part)) setVisible(*other, false);
      setVisible(*part, true);
    }
    Director::get().frame(0);
    const auto taker = Director::get().touches().tap(button);
    if (!(taker == &button))
      complain(button, "can't be hit" + (taker ? ", " + pathOf(*taker) + " takes the touch" : std::string(": it has no place on the screen")));
    while (!before.empty()) {
      before.back().first->setVisible(before.back().second);
      before.pop_back();
    }
  }

  /// Presses each named button; those of a row template in a row.
  void checkButtons(Node& node) const {
    if (isMap(node)) return;
    ListView* list = node.boxIfAny() && node.box().cell ? listOf(node, *window) : nullptr;
    if (list) {
      const Ref<Node> row = list->append(Ref<Node>(&node));
      checkButtons(*row);
      row->remove();
      return;
    }
    if (dynamic_cast<Button*>(&node) && node.touch().on && !node.name().empty()) checkButton(node);  // touch=0 makes it a mere display
    for (Node* child : node.childList()) checkButtons(*child);
  }

  /// Smaller letters can't be read on a phone.
  void checkLetters() const {
    constexpr float kSmallest = 15;
    for (Node* node : allBelow(*window)) {
      const auto* text = dynamic_cast<Text*>(node);
      const Affine shown = node->toWorld();
      const float size = text ? text->look().size * std::hypot(shown.c, shown.d) : kSmallest;
      if (size < kSmallest - 0.01f) complain(*node, "has letters of " + std::to_string(size) + ": \"" + text->text() + "\"");
    }
  }

  void checkPlaces() const {
    const Size screen = Director::get().visibleSize();
    for (Node* node : allBelow(*window)) {
      if (!node->shown() || node->size() == Size{}) continue;
      bool scrolls = isMap(*node);
      for (Node* above = node->parent(); above && above != window; above = above->parent()) scrolls = scrolls || above->clipping() || isMap(*above);
      if (scrolls) continue;
      const Rect place = node->worldBox(), around = node->parent()->worldBox();
      if (place.x < -1 || place.y < -1 || place.x + place.w > screen.w + 1 || place.y + place.h > screen.h + 1) complain(*node, "lies off the screen");
      const bool flows = node->parent()->boxIfAny() && node->parent()->box().flow != LayoutBox::Flow::Free && !node->box().at;
      if (!flows && !dynamic_cast<Text*>(node)) continue;
      if (place.w > around.w + 1 || (flows && (place.x < around.x - 1 || place.x + place.w > around.x + around.w + 1)))
        complain(*node, "is wider than its place");
      if (flows && (place.y < around.y - 1 || place.y + place.h > around.y + around.h + 1)) complain(*node, "is higher than its place");
    }
  }
};

/// Complains of each look and picture that a layout names and nobody has.
void checkNames(const std::string& file, const LayoutNode& node, std::string path) {
  path += (path.empty() || node.name.empty() ? "" : ".") + node.name;
  const auto complain = [&](const std::string& what, const std::string& name) {
    ADD_FAILURE() << file << ": " << path << " wants the " << what << " \"" << name << "\", which isn't there";
  };
  const bool text = node.kind == "text" || node.kind == "digits";
  if (auto* name = node.value("skin"); name && !(text ? skin::hasText(*name) : skin::hasBox(*name))) complain("look", *name);
  if (auto* names = node.value("pic"))
    for (auto& name : split(*names, ','))
      if (!name.empty() && !Files::exists(name) && !frames::find(name)) complain("picture", name);
  for (auto& child : node.children) checkNames(file, child, path);
}

void look(const std::string& file, Size screen) {
  Director& director = Director::get();
  director.reset();
  director.setWindow(int(screen.w), int(screen.h));
  director.push(make<Scene>());
  director.frame(0);
  auto window = director.running()->add(layouts::make(file));
  if (!window->box().full) window->setPosition(Vec2{screen.w, screen.h} * 0.5f);
  director.frame(0);
  const Look look{file, std::to_string(int(screen.w)) + " x " + std::to_string(int(screen.h)), window.get()};
  look.checkLetters();
  if (file.starts_with("parts/")) return;  // what else they need is looked at in the windows that include them
  look.checkPlaces();
  look.checkButtons(*look.window);
}

/// The names below a folder of all files with that ending, without it.
std::vector<std::string> named(const fs::path& folder, const std::string& ending) {
  std::vector<std::string> names;
  for (auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.path().extension() == ending) names.push_back(fs::relative(entry.path(), folder).replace_extension().generic_string());
  return names;
}

struct AllLayoutsTest : testing::Test {
  std::vector<std::string> files;
  AllLayoutsTest() {
    Files::addSearchPath("src/game");
    EXPECT_TRUE(skin::load("config/game.skin"));
    files = named("src/game/config", ".layout");
    EXPECT_FALSE(files.empty());
  }
  ~AllLayoutsTest() override {
    Director::get().reset();
    layouts::clear();
    Files::clearSearchPaths();
  }
};
}  // namespace

TEST_F(AllLayoutsTest, EveryLookAndPictureIsThere) {
  Files::addSearchPath("res");
  for (auto& sheet : named("res", ".frames")) frames::load(sheet);
  for (auto& file : files)
    for (auto& node : LayoutFile::read(file, [](auto& path) { return Files::read("config/" + path); }).nodes) checkNames(file, node, "");
}

TEST_F(AllLayoutsTest, EveryButtonCanBeHitAndEverythingHasItsPlace) {
  for (auto& name : files) {
    for (const Size screen : {Size{960, 640}, Size{1560, 640}, Size{960, 720}}) {
      try {
        look(name, screen);
      } catch (const std::exception& error) {
        ADD_FAILURE() << error.what();
        break;
      }
    }
  }
}
