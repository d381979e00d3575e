/*
 * Turns layout files into trees of nodes. layouts::make() reads a file once, keeps what was read
 * under the name it was asked for, and builds a new tree from it on each call. Maker works from
 * the top down: it creates a node, sets it up, places it and then makes its children, handing them
 * flow, text look and alignment through Around. Values are converted without checks of their own,
 * because LayoutFile::read has already refused those that don't fit their attribute.
 */
#include "engine/layout/Layouts.h"

#include <unordered_map>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Words.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/widgets/Bar.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/Cover.h"
#include "engine/widgets/DigitLabel.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/PageView.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/RadialBar.h"

namespace {
using Flow = LayoutBox::Flow;

// Callers take the first and the last number, so "8" serves for both directions and "8,16" gives 8
// and 16.
std::vector<float> numbers(const std::string& text) {
  std::vector<float> list;
  for (auto& part : split(text, ',')) list.push_back(std::stof(part));
  return list;
}

/// "tl" is (0, 1), "r" is (1, 0.5).
Vec2 corner(const std::string& name) {
  const auto has = [&](char c) { return name.find(c) != std::string::npos; };
  // A direction without a letter stays in the middle, so "c" is (0.5, 0.5) and "b" is (0.5, 0).
  return {has('l') ? 0 : has('r') ? 1 : 0.5f, has('b') ? 0 : has('t') ? 1 : 0.5f};
}

Flow flowOf(const std::string& kind) { return kind == "row" ? Flow::Row : kind == "col" ? Flow::Column : kind == "grid" ? Flow::Grid : Flow::Free; }

// Without a word it is vertical; pages choose their own default in create().
ScrollView::Direction direction(const std::string& word) {
  return word == "both" ? ScrollView::Direction::Both : word == "x" ? ScrollView::Direction::Horizontal : ScrollView::Direction::Vertical;
}

/// What a node has from those around it.
struct Around {
  Flow flow = Flow::Free;
  std::string look = "text";  // of texts without one of their own
  std::string align = "c";    // holds through rows, columns and grids
};

/// Makes the node that a line of a layout describes.
class Maker {
 public:
  Maker(const LayoutNode& written, const Around& around) : written_(written), around_(around.flow), look_(around.look), align_(word("align", around.align)) {
    // A box whose skin has a text look hands it to the texts inside; any other passes on the look
    // from around. A button without a skin counts as "button" here.
    const std::string box = word("skin", written.kind == "button" ? "button" : "");
    if (skin::hasText(box)) look_ = box;
  }

  std::unique_ptr<Node> make() {
    auto node = create();
    node->setName(written_.name);
    common(*node);
    place(*node);
    Node* content = node.get();
    Flow flow = flowOf(written_.kind);
    // Children of a scrolling view stand in inner(), so pad and gap belong there as well. Its flow
    // is the view's own and is only read, not set.
    if (auto* scroll = dynamic_cast<ScrollView*>(content)) {
      content = &scroll->inner();
      flow = content->box().flow;
    }
    LayoutBox& box = content->box();
    if (content == node.get()) box.flow = flow;
    if (auto* text = value("pad")) {
      const auto pad = numbers(*text);  // all, or vertical and horizontal, or each from the top clockwise
      // "8,16" becomes 8 above, 16 right, 8 below and 16 left.
      box.pad = pad.size() > 3 ? Edges{pad[0], pad[1], pad[2], pad[3]} : Edges{pad[0], pad.back(), pad[0], pad.back()};
    }
    if (auto* text = value("gap")) box.gap = {numbers(*text)[0], numbers(*text).back()};
    if (flow != Flow::Free && content == node.get()) box.align = corner(align_);
    // Alignment passes through rows, columns and grids but starts again at "c" in a free node: a
    // text in a row with align=l stands left, one in a panel in that row stands in the middle.
    const Around inside{flow, look_, flow == Flow::Free ? "c" : align_};
    for (auto& child : written_.children) content->add(Maker(child, inside).make(), int(number(child, "z")));
    return node;
  }

 private:
  const std::string* value(std::string_view name) const { return written_.value(name); }
  static float number(const LayoutNode& node, std::string_view name, float otherwise = 0) {
    auto* text = node.value(name);
    return text ? std::stof(*text) : otherwise;
  }
  float number(std::string_view name, float otherwise = 0) const { return number(written_, name, otherwise); }
  std::string word(std::string_view name, const std::string& otherwise = "") const { return value(name) ? *value(name) : otherwise; }

  std::unique_ptr<Node> create() const {
    const std::string& kind = written_.kind;
    if (kind == "text" || kind == "digits") return text();
    if (kind == "image") {
      auto image = written_.flag("cover") ? ::make<Cover>(word("pic")) : ::make<Image>(word("pic"));
      // Both sides have to be settled, by cover or by w and h together; one alone isn't enough.
      image->setKeepSize(written_.flag("cover") || (value("w") && value("h")));
      return image;
    }
    if (kind == "button" || kind == "check") {
      // The "button" skin is the default only without a picture; a check falls back to "check"
      // either way.
      auto button = kind == "button" ? ::make<Button>(word("skin", value("pic") ? "" : "button")) : ::make<CheckBox>(word("skin", "check"));
      if (auto* check = dynamic_cast<CheckBox*>(button.get())) check->setOn(written_.flag("on"));
      if (value("pic")) {
        auto pictures = split(*value("pic"), ',');
        // Missing states become empty names, so the three indexes below always exist: "a,b" gives
        // a, b and an empty one.
        pictures.resize(3);
        button->setPictures(pictures[0], pictures[1], pictures[2]);
      }
      button->setKeepSize(value("w") && value("h"));
      if (value("zoom")) button->setZoom(number("zoom"));
      button->setExact(written_.flag("exact"));
      // common() runs later, so a written touch= has the last word.
      button->setTouch({.on = true, .rapid = written_.flag("rapid")});
      return button;
    }
    if (kind == "input") {
      auto input = ::make<Input>(written_.text, word("skin", "input"));
      // Negative numbers are raised to 0 first, since converting a negative float to an unsigned
      // type is undefined.
      input->setMaxLength(size_t(std::max(0.f, number("max"))));
      input->setPassword(written_.flag("password"));
      input->setWrap(number("wrap") > 0);
      if (value("size")) input->setFontSize(number("size"));
      if (value("color")) input->setTextColor(skin::color(*value("color")));
      // Unlike texts, an input ignores the alignment from around and stands left unless it has its
      // own.
      input->setAlign(value("align") ? lines() : Align::Left);
      return input;
    }
    if (kind == "bar") {
      auto bar = ::make<Bar>(word("skin", "bar"));
      if (value("pic")) bar->setPicture(*value("pic"));
      bar->setPercent(number("percent", 100));
      // dir says where the bar grows to and From where it starts, so the two are opposites: "left"
      // starts at the right.
      bar->setFrom(word("dir") == "left"   ? Bar::From::Right
                   : word("dir") == "up"   ? Bar::From::Bottom
                   : word("dir") == "down" ? Bar::From::Top
                                           : Bar::From::Left);
      return bar;
    }
    if (kind == "radial") {
      auto radial = ::make<RadialBar>(word("pic"));
      radial->setPercent(number("percent", 100));
      return radial;
    }
    if (kind == "list") {
      auto list = ::make<ListView>(direction(word("dir")));
      if (value("cols")) list->setColumns(int(number("cols")));
      return scrolling(std::move(list));
    }
    if (kind == "scroll") return scrolling(::make<ScrollView>(direction(word("dir"))));
    if (kind == "page") return scrolling(::make<PageView>(word("dir") == "y" ? ScrollView::Direction::Vertical : ScrollView::Direction::Horizontal));
    // What remains is panel, row, col and grid. All are Panels and differ by the flow that make()
    // sets; includes were already replaced by their parts when the file was read.
    return ::make<Panel>(word("skin"));
  }

  template <class T> std::unique_ptr<Node> scrolling(std::unique_ptr<T> view) const {
    view->setLook(word("skin"));
    // Passed on only if written, so that otherwise the view's own setting stays.
    if (value("bounce")) view->setBounce(written_.flag("bounce"));
    return view;
  }

  // Comparing floats exactly works here because corner() returns just 0, 0.5 or 1.
  Align lines() const { return corner(align_).x == 0 ? Align::Left : corner(align_).x == 1 ? Align::Right : Align::Middle; }

  std::unique_ptr<Node> text() const {
    auto text = written_.kind == "digits" ? ::make<DigitLabel>(written_.text) : ::make<Text>(written_.text, word("skin", look_));
    if (value("size")) text->setFontSize(number("size"));
    if (value("color")) text->setTextColor(skin::color(*value("color")));
    text->setAlign(lines());
    // wrap=300 is a width in itself, while wrap=1 leaves the width to the layout.
    if (number("wrap") > 1) text->setWrap(number("wrap"));
    text->box().wraps = number("wrap") == 1;
    text->box().solid = true;
    return text;
  }

  void common(Node& node) const {
    node.tag = int64_t(number("tag"));
    // Cells start hidden like hidden nodes; bound::copy() shows their copies. Most settings below
    // are applied only if written, to leave the defaults of each kind alone.
    node.setVisible(!written_.flag("hidden") && !written_.flag("cell"));
    if (value("touch")) node.setTouchEnabled(written_.flag("touch"));
    if (value("clip")) node.setClipping(written_.flag("clip"));
    if (value("anchor")) node.setAnchor({numbers(*value("anchor"))[0], numbers(*value("anchor")).back()});
    if (value("scale")) node.setScale(numbers(*value("scale"))[0], numbers(*value("scale")).back());
    if (value("rotate")) node.setRotation(number("rotate"));
    // Clamped before the cast, as a float outside of 0 to 255 has no defined uint8_t value; 300
    // becomes 255.
    if (value("opacity")) node.setOpacity(uint8_t(std::clamp(number("opacity"), 0.f, 255.f)));
    if (value("tint")) node.setColor(skin::color(*value("tint")));
    // Only an align of its own counts here, not one from around. Rows, columns and grids use the
    // word for their children instead, through box.align in make().
    if (value("align") && layoutKind(written_.kind)->type != "Panel") node.box().lean = corner(align_);
    if (value("cols")) node.box().columns = int(number("cols"));
  }

  /// Where it stands, and which sizes it has of its own.
  void place(Node& node) const {
    LayoutBox& box = node.box();
    // Buttons normally keep their own size, but fill their place in a grid or as a template.
    const bool takesRoom = layoutKind(written_.kind)->box || (written_.kind == "button" && (around_ == Flow::Grid || written_.flag("cell")));
    const bool empty = layoutKind(written_.kind)->type.ends_with("View") || written_.kind == "bar";  // has no content to fit
    const bool free = around_ == Flow::Free && !written_.flag("cell");
    // Settles one direction; `main` is true for the one along which the parent lines up its
    // children. A written "50%" becomes a part of 0.5, "200" a plain size. Without either, kinds
    // that take room fill a free parent or stretch.
    const auto axis = [&](LayoutBox::Axis& axis, std::string_view name, bool main) {
      if (auto* text = value(name)) {
        if (text->ends_with('%')) axis.part = std::stof(*text) / 100;
        else node.setSize(name == "w" ? Size{std::stof(*text), node.size().h} : Size{node.size().w, std::stof(*text)});
      } else if (takesRoom) {
        if (free && !value("at")) axis.part = 1;
        else if (main && empty && !value("grow")) box.grow = 1;
        axis.stretch = true;
        axis.fit = layoutKind(written_.kind)->type == "Panel";
      }
    };
    axis(box.x, "w", around_ == Flow::Row);
    axis(box.y, "h", around_ == Flow::Column);
    if (written_.flag("cover")) box.x.part = box.y.part = 1;
    if (value("grow")) box.grow = number("grow");
    box.full = written_.flag("full");
    box.cell = written_.flag("cell");
    // In a free parent a node gets a default spot, which "at" may replace below. In a row, column
    // or grid the spot stays unset and the flow places it.
    if (free && !box.full) box.at = LayoutBox::Spot();
    if (auto* text = value("at")) {
      const auto spot = split(*text, ',');
      if (spot.size() == 2 && spot[0].ends_with('%')) {
        node.setPositionFraction({std::stof(spot[0]) / 100, std::stof(spot[1]) / 100});
        box.at.reset();
      } else if (spot.size() == 2) {
        node.setPosition({std::stof(spot[0]), std::stof(spot[1])});
        box.at.reset();
      } else {
        // "tr,-24,-16" is the corner (1, 1) with an offset of (-24, -16); "tr" alone has no
        // offset.
        box.at = LayoutBox::Spot{corner(spot[0]), spot.size() == 3 ? Vec2{std::stof(spot[1]), std::stof(spot[2])} : Vec2{}};
      }
    }
  }

  // Must stay declared before align_, whose initializer reads it through word(). The LayoutNode
  // has to outlive the Maker.
  const LayoutNode& written_;
  Flow around_;
  std::string look_, align_;
};

std::unique_ptr<Node> build(const LayoutFile& file) {
  std::unique_ptr<Node> root;
  if (file.isOneNode()) {
    // Made as if it stood in a row, so it gets no default spot and, without a size, stretches
    // instead of taking a part of 1.
    root = Maker(file.nodes[0], {Flow::Row}).make();
    LayoutBox& box = root->box();
    // Both directions stretch only if neither w nor h is written for a kind that takes room.
    box.full = box.full || (box.x.stretch && box.y.stretch);  // a page without a size covers its place
  } else {
    root = make<Panel>();
    root->box().full = true;
    root->setSize(Director::kDesign);
    for (auto& node : file.nodes) {
      auto child = Maker(node, {}).make();
      // The body of a window stops touches; a group that spans the screen lets them through.
      if (!node.value("touch") && layoutKind(node.kind)->type == "Panel" && (node.value("skin") || (node.value("w") && node.value("h"))))
        child->setTouchEnabled(true);
      root->add(std::move(child), node.value("z") ? std::stoi(*node.value("z")) : 0);
    }
  }
  // The root owns the timeline like any other child, so both go together.
  if (file.timeline) root->add(make<Timeline>(*file.timeline));
  return root;
}

std::unordered_map<std::string, LayoutFile> files;

/// "res/NAME.csb" as the name of the file that holds it.
std::string find(const std::string& name) {
  // "res/Shop.csb" becomes "Shop", looked for in layers, parts and then each group under ui; the
  // first hit wins. Other names are taken as paths already.
  if (!name.starts_with("res/") || !name.ends_with(".csb")) return name;
  const std::string file = name.substr(4, name.size() - 8);
  std::vector<std::string> folders{"layers", "parts"};
  for (auto& group : Files::list("config/ui")) folders.push_back("ui/" + group);
  for (auto& folder : folders)
    if (Files::exists("config/" + folder + "/" + file + ".layout")) return folder + "/" + file;
  // Found nowhere: the bare name goes on, so that the error of LayoutFile::read can name it.
  return file;
}
}  // namespace

std::unique_ptr<Node> layouts::make(const std::string& name) {
  auto known = files.find(name);
  // If reading throws, nothing has been stored yet, and the next call tries again.
  if (known == files.end())
    known = files.emplace(name, LayoutFile::read(find(name), [](const std::string& path) { return Files::read("config/" + path); })).first;
  return build(known->second);
}

// Changed layout files show only after this, when make() has to read them anew.
void layouts::clear() { files.clear(); }
