#include "engine/layout/LayoutFile.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

#include "engine/Words.h"

namespace {
constexpr LayoutKind kKinds[] = {
    {"panel", "Panel", true},     {"row", "Panel", true},          {"col", "Panel", true},     {"grid", "Panel", true},
    {"text", "Text", false},      {"digits", "DigitLabel", false}, {"image", "Image", false},  {"button", "Button", false},
    {"check", "CheckBox", false}, {"input", "Input", true},        {"bar", "Bar", true},       {"radial", "RadialBar", false},
    {"list", "ListView", true},   {"scroll", "ScrollView", true},  {"page", "PageView", true},
};

enum class Form { Flag, Number, Numbers, Length, Corner, Spot, Way, Word };
struct Attribute {
  std::string_view name;
  Form form;
  std::string_view kinds;  // that have it; "" for all
};
constexpr Attribute kAttributes[] = {
    // Its place
    {"w", Form::Length, ""},        // width: a number, or "50%" of what it stands in
    {"h", Form::Length, ""},        // height
    {"at", Form::Spot, ""},         // "tr,-24,-16" from a corner, "50%,76%", or "100,200" from the lower left
    {"full", Form::Flag, ""},       // all over a row or column, outside of its order
    {"grow", Form::Number, ""},     // its portion of what the others in the row or column leave
    {"align", Form::Corner, ""},    // "l": where children gather and texts stand, through rows and columns inside
    {"pad", Form::Numbers, " row col grid list scroll "},  // room along the edges: "8", "8,16", or each from the top clockwise
    {"gap", Form::Numbers, " row col grid list scroll "},  // room between children
    {"cols", Form::Number, " grid list "},                 // columns; a grid without takes as many as fit
    {"z", Form::Number, ""},        // higher ones lie in front
    // How it looks
    {"skin", Form::Word, " panel row col grid text digits button check input bar list scroll page "},  // a look of the skin
    {"pic", Form::Word, " image button check bar radial "},  // a picture; for buttons also "normal,pressed,disabled"
    {"cover", Form::Flag, " image "},  // covers all it stands in, keeps the picture's shape and cuts off the rest
    {"hidden", Form::Flag, ""},
    {"tint", Form::Word, ""},       // a colour of the skin or "#rrggbb"
    {"opacity", Form::Number, ""},  // 0 to 255
    {"scale", Form::Numbers, ""},   // "-1,1" mirrors
    {"rotate", Form::Number, ""},   // degrees, clockwise
    {"anchor", Form::Numbers, ""},  // the point it turns and grows around, "0.5,0.5" unless set
    {"clip", Form::Flag, ""},       // cuts off what lies outside
    // What it does
    {"cell", Form::Flag, ""},       // a template of rows, shown only in copies
    {"tag", Form::Number, ""},
    {"touch", Form::Flag, ""},      // whether it takes touches
    {"rapid", Form::Flag, " button "},     // tapped again and again on purpose: takes each of quick taps
    {"zoom", Form::Number, " button "},    // how much it grows while pressed, -0.06 unless set
    {"exact", Form::Flag, " button "},     // answers only where its picture has something to see
    {"on", Form::Flag, " check "},
    {"size", Form::Number, " text digits input "},  // of the letters, in place of the look's
    {"color", Form::Word, " text digits input "},   // of the letters
    {"wrap", Form::Number, " text input "},         // 1: breaks lines at the width there is; else at that width
    {"max", Form::Number, " input "},               // the most characters
    {"password", Form::Flag, " input "},
    {"percent", Form::Number, " bar radial "},
    {"dir", Form::Way, " list scroll page bar "},   // lists scroll "y" or "x", a scroll also "both"; a bar fills "right", "left", "up" or "down"
    {"bounce", Form::Flag, " list scroll page "},
    {"of", Form::Word, " include "},                // the part, where it isn't called like the node
};
constexpr std::string_view kCorners = " tl t tr l c r bl b br ";
constexpr std::string_view kWays = " x y both left right up down ";
constexpr std::string_view kProperties = " x y scale scaleX scaleY rotate opacity visible pic ";
constexpr std::string_view kEases = " line in out inout step ";

bool listed(std::string_view list, std::string_view word) { return !word.empty() && list.find(" " + std::string(word) + " ") != std::string_view::npos; }

bool isNumber(std::string_view text) {
  float number;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() && std::abs(number) < 1e6f;
}
bool isLength(std::string_view text) { return isNumber(text.substr(0, text.size() - text.ends_with('%'))); }

bool fits(Form form, const std::string& value) {
  const auto parts = split(value, ',');
  switch (form) {
    case Form::Flag: return value == "0" || value == "1";
    case Form::Number: return isNumber(value);
    case Form::Numbers: return parts.size() <= 4 && std::all_of(parts.begin(), parts.end(), isNumber);
    case Form::Length: return isLength(value);
    case Form::Corner: return listed(kCorners, value);
    case Form::Spot:
      if (parts.size() == 2) return isLength(parts[0]) && isLength(parts[1]);
      return listed(kCorners, parts[0]) && (parts.size() == 1 || (parts.size() == 3 && isNumber(parts[1]) && isNumber(parts[2])));
    case Form::Way: return listed(kWays, value);
    case Form::Word: return !value.empty();
  }
  return false;
}

bool isName(std::string_view text) {
  const auto letter = [](char c) { return std::isalpha(static_cast<unsigned char>(c)) || c == '_'; };
  return !text.empty() && letter(text[0]) &&
         std::all_of(text.begin(), text.end(), [&](char c) { return letter(c) || std::isdigit(static_cast<unsigned char>(c)); });
}

void replaceAll(std::string& text, const std::string& word) {
  for (size_t at = 0; (at = text.find("{}", at)) != std::string::npos; at += word.size()) text.replace(at, 2, word);
}

/// Puts a member of a series where "{}" stands in a node and below it.
void fillIn(LayoutNode& node, const std::string& word) {
  replaceAll(node.name, word);
  replaceAll(node.text, word);
  for (auto& value : node.values) replaceAll(value.second, word);
  for (auto& child : node.children) fillIn(child, word);
}

void markAdded(LayoutNode& node) {
  node.added = true;
  for (auto& child : node.children) markAdded(child);
}

/// "1..4" or "wei,shu,wu", written out.
std::vector<std::string> members(std::string_view series) {
  const size_t dots = series.find("..");
  if (dots == std::string_view::npos) return split(series, ',');
  int from = 0, to = -1;
  std::from_chars(series.data(), series.data() + dots, from);
  std::from_chars(series.data() + dots + 2, series.data() + series.size(), to);
  std::vector<std::string> numbers;
  for (int i = from; i <= to && numbers.size() < 1000; i++) numbers.push_back(std::to_string(i));
  return numbers;
}

class Parser {
 public:
  Parser(const std::string& name, const LayoutFile::Reader& reader, int depth) : file_(name + ".layout"), reader_(reader), depth_(depth) {}

  LayoutFile parse(const std::string& text) {
    for (auto& line : split(text, '\n')) {
      number_++;
      if (line.ends_with('\r')) line.pop_back();
      const size_t indent = std::min(line.find_first_not_of(' '), line.size());
      if (indent == line.size() || line[indent] == '#') continue;
      if (line[indent] == '\t') fail("indent by two spaces a level, not by tabs");
      readLine(std::string_view(line).substr(indent), indent);
    }
    while (!open_.empty()) close();
    checkNames(result_.nodes);
    if (depth_ == 0) checkFilled(result_.nodes);
    if (result_.timeline)
      for (auto& track : result_.timeline->tracks) {
        number_ = track.line;
        if (!track.node.empty() && !finds(result_.nodes, track.node)) fail("no node " + track.node + " stands above");
      }
    return std::move(result_);
  }

 private:
  [[noreturn]] void fail(const std::string& what) const { throw std::runtime_error(file_ + ":" + std::to_string(number_) + ": " + what); }

  /// The words of a line up to a remark; a text in quotes is one and begins with its quote.
  std::vector<std::string> words(std::string_view line) const {
    std::vector<std::string> list;
    for (size_t i = 0; i < line.size();) {
      if (line[i] == '#') break;
      if (line[i] == ' ') {
        i++;
      } else if (line[i] != '"') {
        const size_t end = std::min(line.find(' ', i), line.size());
        list.emplace_back(line.substr(i, end - i));
        i = end;
      } else {
        std::string text = "\"";
        for (i++; i < line.size() && line[i] != '"'; i++) {
          if (line[i] == '\\' && i + 1 < line.size()) text += line[++i] == 'n' ? '\n' : line[i];
          else text += line[i];
        }
        if (i >= line.size()) fail("the text has no closing quote");
        i++;
        list.push_back(text);
      }
    }
    return list;
  }

  void readLine(std::string_view line, size_t indent) {
    const auto list = words(line);
    if (indent == 0 && line == "timeline") {
      while (!open_.empty()) close();
      result_.timeline.emplace();
      return;
    }
    if (result_.timeline) return readTimeline(list);
    const size_t level = indent / 2;
    if (indent % 2 || level > open_.size()) fail("indent by two spaces a level");
    while (open_.size() > level) close();
    open_.push_back(readNode(list));
  }

  LayoutNode readNode(const std::vector<std::string>& list) const {
    LayoutNode node;
    node.line = number_;
    node.kind = list[0];
    if (node.kind != "include" && !layoutKind(node.kind)) fail("\"" + node.kind + "\" is no kind of node");
    for (size_t i = 1; i < list.size(); i++) {
      const auto& word = list[i];
      const size_t equals = word.find('=');
      if (word[0] == '"') {
        if (!node.text.empty()) fail("a node has one text");
        node.text = word.substr(1);
      } else if (equals != std::string::npos) {
        node.values.push_back({word.substr(0, equals), word.substr(equals + 1)});
      } else if (i == 1) {
        node.name = word;
      } else {
        fail("\"" + word + "\" is no \"name=value\"");
      }
    }
    return node;
  }

  /// Checks a node whose children are complete, writes out its series and hands the result to its parent.
  void close() {
    LayoutNode node = std::move(open_.back());
    open_.pop_back();
    auto& target = open_.empty() ? result_.nodes : open_.back().children;
    const int line = std::exchange(number_, node.line);
    const size_t brace = node.name.find('{'), end = node.name.find('}');
    if (brace == std::string::npos || end < brace + 2) {
      finish(std::move(node), target);
    } else {
      const auto series = members(std::string_view(node.name).substr(brace + 1, end - brace - 1));
      if (series.empty()) fail("\"" + node.name + "\" is an empty series");
      node.name.replace(brace + 1, end - brace - 1, "");
      node.series = node.name;
      for (auto& word : series) {
        LayoutNode member = node;
        fillIn(member, word);
        finish(std::move(member), target);
      }
    }
    number_ = line;
  }

  void finish(LayoutNode node, std::vector<LayoutNode>& target) {
    // Inside of a series "{}" stands until the series is written out.
    std::string name = node.name;
    replaceAll(name, "0");
    if (!name.empty() && !isName(name)) fail("\"" + node.name + "\" is no name");
    if (node.kind == "include") {
      const std::string* of = node.value("of");
      std::string part = of ? *of : node.series.empty() ? node.name : node.series.substr(0, node.series.find('{'));
      if (part.empty()) fail("say which part: of=NAME");
      if (depth_ == 8) fail("parts include each other in a circle");
      const std::string name = "parts/" + part;
      const auto text = reader_(name + ".layout");
      if (!text) fail(name + ".layout is not found");
      LayoutFile included = Parser(name, reader_, depth_ + 1).parse(*text);
      if (node.name.empty()) {
        if (node.values.size() > 1 || !node.children.empty()) fail("an include without a name has nothing but of=");
        std::move(included.nodes.begin(), included.nodes.end(), std::back_inserter(target));
        return;
      }
      if (included.nodes.size() != 1) fail("a part with a name has one node on top");
      LayoutNode made = std::move(included.nodes[0]);
      made.part = part;
      made.name = node.name;
      made.series = node.series;
      made.line = node.line;
      if (!node.text.empty()) made.text = node.text;
      for (auto& [key, value] : node.values) {
        if (key == "of") continue;
        std::erase_if(made.values, [&, key = key](auto& old) { return old.first == key; });
        made.values.push_back({key, value});
      }
      for (auto& child : node.children) {
        markAdded(child);
        made.children.push_back(std::move(child));
      }
      node = std::move(made);
    }
    for (auto& [key, value] : node.values) {
      const auto known = std::find_if(std::begin(kAttributes), std::end(kAttributes), [&, key = key](auto& attribute) { return attribute.name == key; });
      if (known == std::end(kAttributes) || !(known->kinds.empty() || listed(known->kinds, node.kind))) fail(node.kind + " has no \"" + key + "\"");
      std::string sample = value;
      replaceAll(sample, "0");
      if (!fits(known->form, sample)) fail("\"" + value + "\" is no value for " + key);
    }
    if (node.kind != "text" && node.kind != "digits" && node.kind != "input") addTitle(node);
    target.push_back(std::move(node));
  }

  /// The text of a button or a panel is that of a text named "title" in it.
  static void addTitle(LayoutNode& node) {
    if (node.text.empty()) return;
    const std::string text = std::exchange(node.text, "");
    for (auto& child : node.children) {
      if (child.name != "title" || child.kind != "text") continue;
      child.text = text;
      return;
    }
    node.children.push_back({.kind = "text", .name = "title", .text = text, .added = !node.part.empty(), .line = node.line});
  }

  /// Two children of one node must not have one name; nodes without a name are looked through.
  void checkNames(const std::vector<LayoutNode>& nodes) {
    std::vector<std::string_view> seen;
    const std::function<void(const std::vector<LayoutNode>&)> collect = [&](auto& list) {
      for (auto& node : list) {
        number_ = node.line;
        if (node.name.empty()) {
          collect(node.children);
          continue;
        }
        if (std::find(seen.begin(), seen.end(), node.name) != seen.end()) fail("a second \"" + node.name + "\" beside the first");
        seen.push_back(node.name);
      }
    };
    collect(nodes);
    const std::function<void(const std::vector<LayoutNode>&)> below = [&](auto& list) {
      for (auto& node : list) node.name.empty() ? below(node.children) : checkNames(node.children);
    };
    below(nodes);
  }

  /// No "{}" is left when all series are written out.
  void checkFilled(const std::vector<LayoutNode>& nodes) {
    for (auto& node : nodes) {
      number_ = node.line;
      bool open = node.name.find("{}") != std::string::npos;
      for (auto& value : node.values) open = open || value.second.find("{}") != std::string::npos;
      if (open) fail("\"{}\" stands outside of a series");
      checkFilled(node.children);
    }
  }

  bool finds(const std::vector<LayoutNode>& nodes, std::string_view path) const {
    const size_t dot = std::min(path.find('.'), path.size());
    return std::any_of(nodes.begin(), nodes.end(), [&](auto& node) {
      if (node.name.empty()) return finds(node.children, path);
      return node.name == path.substr(0, dot) && (dot == path.size() || finds(node.children, path.substr(dot + 1)));
    });
  }

  int frame(const std::string& word) const {
    int number = -1;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    if (error != std::errc() || end != word.data() + word.size() || number < 0) fail("\"" + word + "\" is no frame");
    return number;
  }

  void readTimeline(const std::vector<std::string>& list) {
    auto& timeline = *result_.timeline;
    if (list[0] == "clip" && list.size() == 4) {
      timeline.clips.push_back({list[1], frame(list[2]), frame(list[3])});
      if (timeline.clips.back().to < timeline.clips.back().from) fail("the clip ends before it begins");
    } else if (list[0] == "event" && list.size() == 3) {
      timeline.events.push_back({list[1], frame(list[2])});
    } else if (list[0] == "track" && list.size() > 3) {
      LayoutTimeline::Track track{list[1] == "." ? "" : list[1], list[2], "line", {}, number_};
      if (!listed(kProperties, track.property)) fail("\"" + track.property + "\" can't be animated");
      for (size_t i = 3; i < list.size(); i++) {
        const size_t colon = std::min(list[i].find(':'), list[i].size());
        if (list[i].starts_with("ease=") && listed(kEases, list[i].substr(5))) {
          track.ease = list[i].substr(5);
          continue;
        }
        if (colon == list[i].size()) fail("\"" + list[i] + "\" is no \"frame:value\"");
        track.keys.push_back({frame(list[i].substr(0, colon)), list[i].substr(colon + 1)});
        if (track.property != "pic" && !isNumber(track.keys.back().second)) fail("\"" + track.keys.back().second + "\" is no number");
        if (track.keys.size() > 1 && track.keys[track.keys.size() - 2].first >= track.keys.back().first) fail("frames must rise");
      }
      if (track.keys.empty()) fail("the track has no keys");
      timeline.tracks.push_back(track);
    } else {
      fail("a timeline has lines \"clip NAME FROM TO\", \"event NAME FRAME\" and \"track NODE PROPERTY FRAME:VALUE...\"");
    }
  }

  std::string file_;
  const LayoutFile::Reader& reader_;
  int depth_, number_ = 0;
  std::vector<LayoutNode> open_;
  LayoutFile result_;
};
}  // namespace

const std::string* LayoutNode::value(std::string_view name) const {
  for (auto& [key, value] : values)
    if (key == name) return &value;
  return nullptr;
}

bool LayoutNode::flag(std::string_view name) const {
  const std::string* found = value(name);
  return found && *found == "1";
}

const LayoutKind* layoutKind(std::string_view name) {
  const auto found = std::find_if(std::begin(kKinds), std::end(kKinds), [&](auto& kind) { return kind.name == name; });
  return found == std::end(kKinds) ? nullptr : found;
}

LayoutFile LayoutFile::read(const std::string& name, const Reader& reader) {
  const auto text = reader(name + ".layout");
  if (!text) throw std::runtime_error(name + ".layout is not found");
  return Parser(name, reader, 0).parse(*text);
}
