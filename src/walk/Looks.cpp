/*
 * Builds a still scene that lays out samples of the skin's looks as a server window, a dialog, a
 * row of item cells and loose pieces around them. Each piece is a panel with a look, often with a
 * text on it, hung into its parent at fixed places. States such as pressed or disabled are chosen
 * by the look's name, so nobody has to touch anything to see them. The caller owns the finished
 * scene.
 */
#include "walk/Looks.h"

#include "engine/Director.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Text.h"

namespace {
// The place is in the parent's own coordinates, so moving a window moves all that was put in it.
Ref<Panel> box(Node& parent, const std::string& look, Rect place) {
  auto panel = parent.add(make<Panel>(look));
  panel->setSize({place.w, place.h});
  // The node is positioned by its middle, so the corner and size in the rectangle are turned into
  // that point first.
  panel->setPosition(place.middle());
  return panel;
}

Ref<Text> text(Node& parent, const std::string& words, const std::string& look, Vec2 middle) {
  auto node = parent.add(make<Text>(words, look));
  node->setPosition(middle);
  return node;
}

/// A box with its text in the middle.
Ref<Panel> labelled(Node& parent, const std::string& look, Rect place, const std::string& words, const std::string& textLook) {
  auto panel = box(parent, look, place);
  // Measured from the panel's own corner, not the parent's: a button of 190 by 54 gets its text at
  // 95, 27.
  text(*panel, words, textLook, {place.w / 2, place.h / 2});
  return panel;
}
}  // namespace

std::unique_ptr<Scene> looksSheet() {
  auto scene = make<Scene>();
  scene->setSize(Director::get().visibleSize());
  Node& sheet = *scene;
  // Goes in first so that it lies behind the rest. The places are made for 960 by 640 and don't
  // stretch with the visible size.
  box(sheet, "night", {0, 0, 960, 640});

  auto window = box(sheet, "window", {30, 150, 560, 440});
  labelled(*window, "plaque", {160, 404, 240, 52}, "选择服务器", "plaque");
  auto well = box(*window, "well", {36, 96, 150, 290});
  const char* tabs[] = {"推荐", "最近登录", "1-10区", "11-20区"};
  // Each tab lies 54 below the last, from 236 down to 74, and the second one shows the pressed
  // look.
  for (int i = 0; i < 4; i++) labelled(*well, i == 1 ? "tab:pressed" : "tab", {10, 236 - float(i) * 54, 130, 46}, tabs[i], "tab");
  const char* rows[] = {"桃园结义", "温酒斩华雄", "三英战吕布", "官渡之战"};
  for (int i = 0; i < 4; i++) {
    auto row = box(*window, i == 1 ? "row:pressed" : "row", {200, 322 - float(i) * 74, 324, 64});
    auto name = text(*row, rows[i], "strong", {0, 42});
    // Anchored at its left edge, so names of different length all begin at 20; the position given
    // at its making is replaced.
    name->setAnchor({0, 0.5f});
    name->setPosition({20, 42});
    auto note = text(*row, "双线" + std::to_string(i + 1) + "区  等级 25", "note", {0, 20});
    note->setAnchor({0, 0.5f});
    note->setPosition({20, 18});
    labelled(*row, i == 1 ? "tag:red" : "tag", {240, 18, 66, 28}, i == 1 ? "爆满" : "流畅", "tag");
  }
  labelled(*window, "primary", {300, 28, 190, 54}, "进入游戏", "primary");
  labelled(*window, "button", {80, 28, 160, 54}, "返回", "button");
  labelled(*window, "close", {520, 396, 46, 46}, "", "close");

  auto dialog = box(sheet, "dialog", {620, 390, 310, 200});
  labelled(*dialog, "heading", {20, 146, 270, 40}, "提示", "heading");
  auto question = text(*dialog, "是否花费 50 元宝立即完成官府的升级？", "text", {155, 106});
  question->setWrap(250);
  question->setAlign(Align::Middle);
  labelled(*dialog, "danger", {28, 24, 120, 46}, "取消", "danger");
  labelled(*dialog, "primary", {162, 24, 120, 46}, "确定", "primary");

  const char* things[] = {"剑", "甲", "马", "玉", "印", "书"};
  for (int i = 0; i < 6; i++) {
    // Four cells to a line, with looks quality2 to quality7. For i = 5 the column is 1 and the
    // line is 1, which gives 699, 221.
    auto cell = box(sheet, "quality" + std::to_string(i + 2), {620 + float(i % 4) * 79, 300 - float(i / 4) * 79, 72, 72});
    text(*cell, things[i], "tile", {36, 38});
    auto count = text(*cell, std::to_string(i * 7 + 1), "count", {0, 0});
    // Anchored at the lower right, so a longer number grows to the left and stays inside the cell.
    count->setAnchor({1, 0});
    count->setPosition({66, 4});
    if (i == 3) box(*cell, "glow", {0, 0, 72, 72});
    if (i == 0) box(*cell, "point", {58, 58, 16, 16});
  }
  // This and the next piece fill the two places that six cells leave free in the second line of
  // four.
  labelled(sheet, "seal", {782, 225, 64, 64}, "汉", "tile");
  labelled(sheet, "cell", {857, 221, 72, 72}, "空", "light");
  labelled(sheet, "button:pressed", {620, 150, 96, 46}, "按下", "button");
  labelled(sheet, "button:disabled", {724, 150, 96, 46}, "不可用", "button:disabled");
  labelled(sheet, "round", {832, 146, 54, 54}, "信", "round");

  labelled(sheet, "toast", {300, 90, 360, 44}, "铜币不足，请先征收税款", "toast");
  auto tip = box(sheet, "tip", {30, 24, 250, 96});
  text(*tip, "青龙偃月刀", "tip", {125, 66})->setTextColor(skin::color("orange"));
  text(*tip, "攻击 +120  等级 30", "lightSmall", {125, 34});
  labelled(sheet, "bubble", {700, 70, 220, 56}, "主公，敌军来袭！", "text");
  auto bar = box(sheet, "track", {300, 50, 300, 20});
  // The fill is 190 of the 294 between margins of 3, about the 65 percent that the text names.
  box(*bar, "bar", {3, 3, 190, 14});
  text(*bar, "6,500/10,000", "count", {150, 10});
  labelled(sheet, "input", {300, 8, 260, 36}, "请输入名字", "note");
  box(sheet, "check", {580, 10, 32, 32});
  box(sheet, "check:pressed", {620, 10, 32, 32});
  return scene;
}
