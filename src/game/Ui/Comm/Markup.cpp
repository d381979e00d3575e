/*
 * Cuts a text with markup into pieces. `split` goes through the kinds in order, break, link,
 * coloured words, and hands what lies between the finds of one kind to the next; what is left
 * after the last kind is plain. Each taker moves the front of its text past the piece only when
 * the whole form fits.
 */
#include "game/Ui/Comm/Markup.h"

#include "engine/Utf8.h"
#include "engine/Words.h"
#include "game/Tools/TextTools.h"

namespace qel::ui {
namespace {
constexpr std::string_view kColourCodes = "^#&*~@%";

/// Takes the words off the front of a text.
bool take(std::string_view& text, std::string_view words) {
  if (!text.starts_with(words)) return false;
  text.remove_prefix(words.size());
  return true;
}

/// Takes a sign with at most one space on either side.
bool takeSign(std::string_view& text, std::string_view sign) {
  // This space is gone even if the sign then fails to match, so callers try it on a copy.
  take(text, " ");
  if (!take(text, sign)) return false;
  take(text, " ");
  // A second space spoils the form: "= a" passes, "=  a" doesn't.
  return !text.starts_with(' ');
}

bool takeLink(std::string_view& text, Markup& link) {
  link.kind = Markup::Link;
  // Works on a copy, so a form that breaks off halfway leaves `text` where it was.
  std::string_view rest = text;
  if (!take(rest, "[href") || !takeSign(rest, "=")) return false;
  size_t length = 0;
  while (length < rest.size() && isalnum(static_cast<unsigned char>(rest[length]))) length++;
  link.link = rest.substr(0, length);
  rest.remove_prefix(length);
  if (!takeSign(rest, ",") || !take(rest, "title") || !takeSign(rest, "=")) return false;
  const size_t comma = rest.find(',');
  if (comma == std::string_view::npos) return false;
  // One space before the comma belongs to the comma: "Go ,param" gives the title "Go". With two
  // spaces the title would still end in one, and the check below refuses the link.
  const size_t end = comma > 0 && rest[comma - 1] == ' ' ? comma - 1 : comma;
  link.text = rest.substr(0, end);
  rest.remove_prefix(end);
  if (link.text.ends_with(' ') || !takeSign(rest, ",") || !take(rest, "param") || !takeSign(rest, "=")) return false;
  const size_t close = rest.find(']');
  if (close == std::string_view::npos) return false;
  link.params = TextTools::split(rest.substr(0, close), ",");
  text = rest.substr(close + 1);
  return true;
}

bool takeColoured(std::string_view& text, Markup& words) {
  if (text.size() < 4 || text[0] != '[' || kColourCodes.find(text[1]) == std::string_view::npos) return false;
  const size_t close = text.find(']');
  // A bracket at 2 means there are no words, as in "[@]"; such text stays plain.
  if (close == std::string_view::npos || close == 2) return false;
  words.kind = Markup::Coloured;
  words.code = text[1];
  words.text = text.substr(2, close - 2);
  text.remove_prefix(close + 1);
  return true;
}

bool takeBreak(std::string_view& text, Markup& end) {
  end.kind = Markup::Break;
  return take(text, "\n");
}

/// Adds the pieces of one kind, and between them those of the kinds after it.
void split(std::string_view text, int kind, std::vector<Markup>& pieces) {
  // The order decides what cuts what: breaks come first, so a link with a line break inside is
  // never recognised as one.
  static constexpr struct {
    char first;
    bool (*take)(std::string_view&, Markup&);
  } kKinds[] = {{'\n', takeBreak}, {'[', takeLink}, {'[', takeColoured}};
  if (text.empty()) return;
  if (kind == std::size(kKinds)) {
    pieces.push_back({Markup::Plain, std::string(text)});
    return;
  }
  size_t from = 0;
  for (size_t at = 0; (at = text.find(kKinds[kind].first, at)) != std::string_view::npos;) {
    std::string_view rest = text.substr(at);
    Markup piece{};
    if (!kKinds[kind].take(rest, piece)) {
      // No piece starts here; the sign stays part of the text before the next find.
      at++;
      continue;
    }
    split(text.substr(from, at - from), kind + 1, pieces);
    pieces.push_back(std::move(piece));
    // `rest` is the tail of `text`, so the difference is the place after the piece: in "a[@b]c"
    // the find is at 1, one character is left of 6, and the search goes on at 5.
    from = at = text.size() - rest.size();
  }
  split(text.substr(from), kind + 1, pieces);
}
}  // namespace

std::vector<Markup> parseMarkup(std::string_view text) {
  std::vector<Markup> pieces;
  // The text is shortened first, which may cut a form in two and leave it plain. A backslash
  // followed by n, written as two characters, counts as a line break too.
  split(replaced(beginning(text, TextTools::kLongest), "\\n", "\n"), 0, pieces);
  return pieces;
}

std::string plainWords(std::string_view text) {
  std::string words;
  for (auto& piece : parseMarkup(text)) words += piece.kind == Markup::Break ? " " : piece.text;
  return words;
}
}  // namespace qel::ui
