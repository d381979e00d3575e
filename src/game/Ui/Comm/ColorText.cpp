/*
 * Turns a marked-up string into coloured words and link buttons, laid out in lines. set() parses
 * the string and makes a child node for each link; flow() then measures letters, breaks lines and
 * fills runs_, which draw() paints, while the links draw themselves as children. links_ runs
 * parallel to pieces_, with null for whatever isn't a link, and flow() relies on that. A new width
 * needs only flow(), a new string needs both steps.
 */
#include "game/Ui/Comm/ColorText.h"

#include "engine/Canvas.h"
#include "engine/Format.h"
#include "engine/LineBreak.h"
#include "engine/Utf8.h"
#include "engine/layout/Layouts.h"
#include "game/Net/MessageManager.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Openers.h"
#include "game/Ui/Comm/Paper.h"
#include "layouts/layers/btn_Node.h"

namespace qel::ui {
namespace {
constexpr char32_t kLinkLetter = U'一';  // lines break around a link as around a Chinese character
constexpr float kLinkMargin = 20, kLinkGap = 4;

Color colourOf(char code) {
  switch (code) {
    case '^': return {255, 162, 0};
    case '#': return {250, 141, 81};
    case '&': return {161, 74, 251};
    case '*': return {29, 151, 255};
    case '~': return {70, 230, 27};
    case '@': return {255, 192, 0};
    default: return {255, 17, 34};  // '%'
  }
}
Color half(Color c) { return {uint8_t(c.r / 2), uint8_t(c.g / 2), uint8_t(c.b / 2)}; }

/// The n-th parameter as a number; nothing if it is missing or none.
Value number(const Markup& link, size_t n) {
  char* end = nullptr;
  const char* text = n < link.params.size() ? link.params[n].c_str() : "";
  const long long value = std::strtoll(text, &end, 10);
  // The whole parameter has to be a number: "12" gives 12, but "12a" stops at the letter and ""
  // reads no digit, so both give an empty value.
  return end == text || *end ? Value() : Value(int64_t(value));
}

/// Sends what a link asks for. The request outlives the text.
void follow(const Markup& link) {
  // Links from formatUserHref carry no parameter, so the userId is then empty and the title, which
  // is the name, has to identify the player.
  if (link.link == "User")
    messageManager->sendProtocol(
        "GetCommonUser", {{"userId", number(link, 0)}, {"userName", link.text}}, [](const CSockMessage& reply) { openers::userPanel(reply.body); });
  if (link.link == "JoinGuild") messageManager->sendProtocol("ApplyJoinGuild", {{"guildId", number(link, 0)}}, [] { CSystemTips::create("已申请加入公会!"); });
  if (link.link != "JoinCityWar") return;
  if (link.params.size() < 2) CSystemTips::create("链接错误!");
  else messageManager->sendProtocol("DoUserApply", {{"cityId", number(link, 0)}, {"group", number(link, 1)}}, [] { CSystemTips::create("已报名!"); });
}

Ref<Node> addLink(Node& text, const Markup& link) {
  const auto place = text.add(make<Node>());
  const auto ui = layouts::add<config::layers::btn_Node>(*place);
  ui.Panel.Button.Text->setText(link.text);
  // The button grows with its title: a title 100 wide gives a button of 120, and flow() reserves
  // 124 in the line for it.
  const Size fit{ui.Panel.Button.Text->size().w + kLinkMargin, ui.Panel->size().h};
  place->setSize(fit);
  ui.Panel->setSize(fit);
  ui.Panel.Button->setSize(fit);
  // The handler holds its own copy of the link, since set() replaces pieces_ before it removes the
  // old buttons.
  ui.Panel.Button->onClick([link] { follow(link); });
  return place;
}
}  // namespace

Ref<ColorText> ColorText::create(Text& text, Node* parent) {
  const std::string name = text.name();
  auto made = make<ColorText>(text);
  if (text.boxIfAny()) made->box() = *text.boxIfAny();
  Node& home = parent ? *parent : *text.parent();
  size_t place = 0;
  // Counts the siblings before the text that share its z, as the new node is to take the same
  // place among them. With z values 0, 1 and then the text at 0, the place is 1.
  for (auto& sibling : text.parent()->children()) {
    if (sibling.get() == &text) break;
    place += sibling->z() == text.z();
  }
  // The old text gives up its name, so that a search for that name finds the new node instead.
  text.setName("__" + name);
  text.setVisible(false);
  const auto added = home.add(std::move(made), text.z(), name);
  if (&home == text.parent()) added->setIndex(place);
  return added;
}

ColorText::ColorText(const Text& text) : look_(text.look()), size_(text.size()), wrap_(text.wrap()) {
  tag = text.tag;
  setAnchor(text.anchor());
  setPosition(text.position());
  setOpacity(text.opacity());
  setSize(size_);
}

void ColorText::setString(const std::string& text) { set(text, false); }
void ColorText::setStringDontSetSize(const std::string& text) { set(text, true); }

void ColorText::set(const std::string& text, bool keepSize) {
  str_ = text;
  keepSize_ = keepSize;
  pieces_ = parseMarkup(text);
  removeChildren();
  links_.clear();
  for (auto& piece : pieces_) links_.push_back(piece.kind == Markup::Link ? addLink(*this, piece) : nullptr);
  flow();
}

void ColorText::setRoom(float width) {
  // The pieces and link buttons don't depend on the width, so they stay, and an unchanged width
  // needs no new layout.
  if (width == wrap_) return;
  wrap_ = width;
  flow();
}

TextLook ColorText::lookOf(const Markup& piece) const {
  TextLook look = look_;
  constexpr int kDark = 128;  // letters like these stand on paper
  // Dark base text keeps its outline and shadow and takes only a colour adapted to paper. On
  // lighter text the coloured words get an outline of half their own brightness, such as 127, 81,
  // 0 for '^', and no shadow.
  if (piece.kind == Markup::Coloured && brightness(look_.color) < kDark) {
    look.color = onPaper(colourOf(piece.code));
  } else if (piece.kind == Markup::Coloured) {
    look.color = colourOf(piece.code);
    look.outline = half(look.color);
    look.outlineWidth = 1;
    look.shadow.a = 0;
  }
  return look;
}

void ColorText::flow() {
  struct Source {
    size_t piece, from, to;  // bytes
  };
  // letters and sources grow together, one entry each per character, break or link, so that an
  // index from the line breaker leads back to the piece and its bytes.
  std::vector<Letter> letters;
  std::vector<Source> sources;
  const Font& font = Font::get(look_.font);
  for (size_t i = 0; i < pieces_.size(); i++) {
    const Markup& piece = pieces_[i];
    if (piece.kind == Markup::Break) letters.push_back({'\n', 0, 0});
    if (piece.kind == Markup::Link) letters.push_back({kLinkLetter, 0, links_[i]->size().w + kLinkGap});
    if (piece.kind == Markup::Break || piece.kind == Markup::Link) {
      sources.push_back({i, 0, 0});
      continue;
    }
    std::string_view rest = piece.text;
    while (!rest.empty()) {
      // Offsets count bytes, not characters: in "a中" the first letter spans 0 to 1 and the second
      // 1 to 4.
      const size_t from = piece.text.size() - rest.size();
      const char32_t c = takeCharacter(rest);
      letters.push_back({c, 0, c < ' ' ? 0 : font.advance(font.glyph(c)) * look_.size});
      sources.push_back({i, from, piece.text.size() - rest.size()});
    }
  }

  runs_.clear();
  std::vector<std::pair<Ref<Node>, Vec2>> places;  // of the links, y down
  Size whole;
  auto starts = lineStarts(letters, wrap_);
  // The end is added as a last start, so line n always reaches from starts[n] to starts[n + 1].
  starts.push_back(letters.size());
  for (size_t line = 0; !letters.empty() && line + 1 < starts.size(); line++) {
    float height = TextLines::kLineHeight * look_.size;
    const float words = height;
    // A link can be taller than the words, and the line grows to hold it. With words 20 high and a
    // line of 40, the words start 10 below its top.
    for (size_t i = starts[line]; i < starts[line + 1]; i++)
      if (const auto& link = links_[sources[i].piece]) height = std::max(height, link->size().h + kLinkGap);
    float x = 0;
    for (size_t i = starts[line], next; i < starts[line + 1]; i = next) {
      const size_t piece = sources[i].piece;
      const float from = x;
      // Gathers neighbouring letters of one piece into one run; a piece that wraps therefore
      // yields one run on each of its lines.
      for (next = i; next < starts[line + 1] && sources[next].piece == piece; next++) x += letters[next].advance;
      if (links_[piece]) places.push_back({links_[piece], {(from + x) / 2, whole.h + height / 2}});
      else if (pieces_[piece].kind != Markup::Break)
        runs_.push_back(
            {TextLines(std::string_view(pieces_[piece].text).substr(sources[i].from, sources[next - 1].to - sources[i].from), lookOf(pieces_[piece])),
             {from, whole.h + (height - words) / 2}});
      whole.w = std::max(whole.w, x);
    }
    whole.h += height;
  }
  setSize(keepSize_ ? size_ : whole);
  // Positions were gathered from the top down, but nodes count from the bottom up. The flip needs
  // the final height, so it comes after setSize: in a height of 100, a middle at 30 goes to 70.
  for (auto& [link, middle] : places) link->setPosition({middle.x, size().h - middle.y});
}

void ColorText::draw(Canvas& canvas) {
  for (auto& run : runs_) {
    const Size size = run.words.size();
    // The canvas wants the lower edge: in a node 60 high, words 20 high that start 10 from the top
    // are drawn at 30.
    canvas.text(run.words, {run.at.x, this->size().h - run.at.y - size.h, size.w, size.h});
  }
}

bool ColorText::hasColorParts(const std::string& text) {
  const auto pieces = parseMarkup(text);
  return std::any_of(pieces.begin(), pieces.end(), [](auto& piece) { return piece.kind == Markup::Coloured || piece.kind == Markup::Link; });
}

std::string ColorText::formatHref(const std::string& kind, const std::string& title, const std::vector<std::string>& params) {
  std::string list;
  for (auto& param : params) list += (list.empty() ? "" : ",") + param;
  // City 3 and group 2 give "[href=JoinCityWar,title=点击加入,param=3,2]"; the parameters' order is
  // the one follow() reads.
  return "[href=" + kind + ",title=" + title + ",param=" + list + "]";
}

std::string ColorText::formatJoinGuildHref(int64_t guildId) { return formatHref("JoinGuild", "点击加入", {std::to_string(guildId)}); }
std::string ColorText::formatJoinCityWarHref(int64_t cityId, int64_t group) {
  return formatHref("JoinCityWar", "点击加入", {std::to_string(cityId), std::to_string(group)});
}
}  // namespace qel::ui
