// Writes a C++ header for each layout file, with its named nodes as typed fields: structs CONFIG OUT
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>

#include "engine/layout/LayoutFile.h"

namespace fs = std::filesystem;

namespace {
// An empty optional means the file could not be opened, while an empty file gives an empty string,
// so callers can tell the two apart.
std::optional<std::string> readFile(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return {};
  std::ostringstream text;
  text << file.rdbuf();
  return text.str();
}

/// A name as C++ takes it.
std::string field(const std::string& name) {
  static const std::set<std::string> reserved{
      "and",    "asm",      "auto",     "bool",     "break",    "case",      "catch",  "char",    "class",    "const",    "continue", "default", "delete",
      "do",     "double",   "else",     "enum",     "explicit", "export",    "extern", "false",   "final",    "float",    "for",      "friend",  "goto",
      "if",     "inline",   "int",      "long",     "mutable",  "namespace", "new",    "not",     "operator", "or",       "override", "private", "protected",
      "public", "register", "requires", "return",   "short",    "signed",    "sizeof", "static",  "struct",   "switch",   "template", "this",    "throw",
      "true",   "try",      "typedef",  "typename", "union",    "unsigned",  "using",  "virtual", "void",     "volatile", "while",    "xor"};
  // Only the C++ identifier gets the underscore: a node named "class" becomes the field class_,
  // while the generated bind still looks it up as "class".
  return reserved.count(name) ? name + "_" : name;
}

/// The named nodes that can be reached from here without passing another named one.
std::vector<const LayoutNode*> named(const std::vector<LayoutNode>& nodes) {
  // The pointers lead into the caller's nodes, so the layout must outlive the list. Nodes stay in
  // document order, with the finds below an unnamed node put in its place; series() relies on this
  // to find neighbours.
  std::vector<const LayoutNode*> list;
  for (auto& node : nodes) {
    if (!node.name.empty()) {
      list.push_back(&node);
      continue;
    }
    const auto below = named(node.children);
    list.insert(list.end(), below.begin(), below.end());
  }
  return list;
}

// Builds the whole header text in its constructor. fields() and typeOf() call each other down the
// tree of named nodes, writing nested structs to out_ and collecting the includes they need on the
// way.
class Header {
 public:
  Header(const std::string& name, const LayoutFile& file) {
    const fs::path path(name);
    const std::string type = field(path.filename().string());
    out_ << "/// Made from config/" << name << ".layout.\nstruct " << type << " : Ref<" << (file.isOneNode() ? kindOf(file.nodes[0]) : use("Panel")) << "> {\n";
    out_ << "  static constexpr const char* kLayout = \"" << name << "\";\n";
    // With a single root node the struct stands for that node itself, so its fields start at the
    // children. Otherwise the struct is a Panel and the top nodes are its fields.
    fields(named(file.isOneNode() ? file.nodes[0].children : file.nodes), "  ", "bound::self(*this, node);");
    out_ << "};\n";
    // The body has to be finished before the head is put together, because includes_ is filled
    // while the fields are written.
    body_ = out_.str();
    std::string space = "qel::config";
    // A layout "menus/start" lands in qel::config::menus as struct start.
    for (auto& folder : path.parent_path()) space += "::" + field(folder.string());
    head_ << "#pragma once\n#include \"engine/layout/Bound.h\"\n";
    for (auto& include : includes_) head_ << "#include \"" << include << "\"\n";
    head_ << "\nnamespace " << space << " {\n" << body_ << "}\n";
  }
  std::string text() const { return head_.str(); }

 private:
  std::string use(const std::string& type) {
    includes_.insert("engine/widgets/" + type + ".h");
    return "::" + type;  // a field may have that name, too
  }
  std::string kindOf(const LayoutNode& node) { return use(std::string(layoutKind(node.kind)->type)); }

  /// The type of a node's field, written out before it where it has fields of its own.
  std::string typeOf(const LayoutNode& node, const std::string& indent) {
    auto below = named(node.children);
    std::string base = "Ref<" + kindOf(node) + ">", start = "bound::self(*this, node);";
    if (!node.part.empty()) {
      includes_.insert("layouts/parts/" + node.part + ".h");
      base = "::qel::config::parts::" + field(node.part);
      // The struct's own bind hides the one it inherits, so the part's bind has to be called by
      // its qualified name.
      start = base + "::bind(node);";
      // Only nodes marked as added get fields here. If none remain, the part's type is used as it
      // is, without a struct around it.
      std::erase_if(below, [&](auto* child) { return !child->added; });
    }
    if (below.empty()) return base;
    std::string type = node.name + "_t";
    while (std::find(around_.begin(), around_.end(), type) != around_.end()) type += "t";  // a class can't hold one of its own name
    // Must be in place before fields() runs, so that nested nodes see it: a "list" inside a "list"
    // gets the type list_tt within list_t.
    around_.push_back(type);
    out_ << indent << "struct " << type << " : " << base << " {\n";
    fields(below, indent + "  ", start);
    out_ << indent << "};\n";
    around_.pop_back();
    return type;
  }

  void fields(const std::vector<const LayoutNode*>& nodes, const std::string& indent, const std::string& start) {
    std::string binds = start, type;
    for (size_t i = 0; i < nodes.size(); i++) {
      const LayoutNode& node = *nodes[i];
      // Neighbours of one series from the same line share the struct written for the first. The
      // accessor from series() needs this, as its std::array holds pointers of a single type.
      const bool again = i > 0 && !node.series.empty() && node.series == nodes[i - 1]->series && node.line == nodes[i - 1]->line;
      if (!again) type = typeOf(node, indent);
      out_ << indent << type << " " << field(node.name) << ";\n";
      // Inside the generated bind, the parameter node would hide a field of that name, hence
      // this->.
      const std::string name = "\"" + node.name + "\"", own = (node.name == "node" ? "this->" : "") + field(node.name);
      // A plain Ref is set by bound::child directly; a generated struct or a part has a bind of
      // its own that goes on to its fields.
      binds += type.starts_with("Ref<") ? " bound::child(" + own + ", node, " + name + ");" : " " + own + ".bind(bound::child(node, " + name + "));";
    }
    series(nodes, indent);
    out_ << indent << "void bind(Node& node) { " << binds << " }\n";
  }

  /// "item{1..4}" can also be reached by number: item(2).
  void series(const std::vector<const LayoutNode*>& nodes, const std::string& indent) {
    std::set<std::string> taken;
    for (auto* node : nodes) taken.insert(node->name);
    for (size_t i = 0; i < nodes.size();) {
      size_t end = i + 1;
      while (end < nodes.size() && nodes[end]->series == nodes[i]->series && nodes[end]->line == nodes[i]->line) end++;
      const std::string& series = nodes[i]->series;
      const size_t brace = series.find("{}");
      if (brace != std::string::npos) {
        // Cuts out what stands in place of the braces. For series "item{}" and name "item12",
        // brace is 4 and the length is 6 + 2 - 6 = 2, which gives "12".
        const auto word = [&](size_t k) { return nodes[k]->name.substr(brace, nodes[k]->name.size() + 2 - series.size()); };
        const std::string name = series.substr(0, brace) + series.substr(brace + 2);
        // No accessor is written where the word is not a number, or where its name is empty or
        // already that of a sibling node.
        if (word(i).find_first_not_of("0123456789") == std::string::npos && !taken.count(name) && !name.empty()) {
          std::map<int, std::string> byNumber;  // "item{3,2,1}" counts down
          for (size_t k = i; k < end; k++) byNumber[std::stoi(word(k))] = field(nodes[k]->name);
          out_ << indent << "auto& " << field(name) << "(int number) { return *std::array{";
          for (auto& [number, member] : byNumber) out_ << (number > byNumber.begin()->first ? ", " : "") << "&" << member;
          // Numbers count from the lowest one, so with item{3..5} the call item(3) takes index 0.
          // A number outside the array makes at() throw, also one below the lowest, since the
          // negative difference wraps to a huge size_t.
          out_ << "}.at(size_t(number - " << byNumber.begin()->first << ")); }\n";
        }
      }
      i = end;
    }
  }

  std::set<std::string> includes_;
  std::vector<std::string> around_;  // the types in which the present one stands
  std::ostringstream head_, out_;
  std::string body_;
};
}  // namespace

/// Reads all layouts below the first folder and writes their headers into the second, if there is one.
int main(int argc, char** argv) {
  if (argc < 2) return 2;
  const fs::path config = argv[1], out = argc > 2 ? argv[2] : "";
  const auto reader = [&](const std::string& file) { return readFile(config / file); };
  bool good = true;
  std::set<fs::path> headers;
  for (auto& entry : fs::recursive_directory_iterator(config)) {
    if (entry.path().extension() != ".layout") continue;
    // Forward slashes on every platform, as the name goes into the generated text as well as the
    // header's path.
    const std::string name = fs::relative(entry.path(), config).replace_extension().generic_string();
    try {
      const std::string text = Header(name, LayoutFile::read(name, reader)).text();
      // Without an output folder the run only checks that each layout can be read and turned into
      // a header.
      if (out.empty()) continue;
      const fs::path header = out / (name + ".h");
      // Noted before the comparison, so that unchanged headers also count as current in the
      // cleanup below.
      headers.insert(header);
      if (readFile(header) == text) continue;  // untouched headers rebuild nothing
      fs::create_directories(header.parent_path());
      std::ofstream(header, std::ios::binary) << text;
    } catch (const std::exception& error) {
      std::cerr << (config / "").generic_string() << error.what() << "\n";
      good = false;
    }
  }
  // After an error nothing is deleted: the failed layout is missing from headers, and its earlier
  // header would pass for an old one. The exit code is then 1.
  if (!good || out.empty()) return !good;
  // Collected first and removed afterwards, so the folder does not change while it is being
  // walked.
  std::vector<fs::path> old;  // of layouts that are gone
  for (auto& entry : fs::recursive_directory_iterator(out))
    if (entry.path().extension() == ".h" && !headers.count(entry.path())) old.push_back(entry.path());
  for (auto& header : old) fs::remove(header);
}
