#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace qel::ui {
/// A piece of a text with markup: "[@words]" is coloured, "[href=kind,title=words,param=1,2]" a link, and "\n" breaks the line.
struct Markup {
  enum Kind { Plain, Coloured, Link, Break } kind;
  std::string text;                 // a link's title
  char code = 0;                    // of the colour
  std::string link;                 // what kind of link
  std::vector<std::string> params;  // of the link
};

/// The pieces in reading order. Nothing nests: a break cuts everything, a link cuts coloured words. What fits no form is plain.
std::vector<Markup> parseMarkup(std::string_view text);
/// Only its words, on one line: for a preview.
std::string plainWords(std::string_view text);
}  // namespace qel::ui
