#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// One node as a layout file writes it, with series and includes written out.
struct LayoutNode {
  std::string kind, name, text;
  std::string part;    // the part it is made of, if any
  std::string series;  // the name as it was written, "item{}", if it is one of a series
  std::vector<std::pair<std::string, std::string>> values;
  std::vector<LayoutNode> children;
  bool added = false;  // stands below an include, beside what the part brings
  int line = 0;
  /// What is written behind "name=", or nothing.
  const std::string* value(std::string_view name) const;
  bool flag(std::string_view name) const;
};

/// The timeline of a layout: what changes at which frame.
struct LayoutTimeline {
  struct Track {
    std::string node, property, ease;  // the node's path, "a.b"; "" is the layout itself
    std::vector<std::pair<int, std::string>> keys;
    int line = 0;
  };
  struct Clip {
    std::string name;
    int from = 0, to = 0;
  };
  struct Event {
    std::string name;
    int frame = 0;
  };
  std::vector<Track> tracks;
  std::vector<Clip> clips;
  std::vector<Event> events;
};

/// A layout file as it is written. Needs nothing of the engine: the build's generator reads the files with it, too.
struct LayoutFile {
  std::vector<LayoutNode> nodes;
  std::optional<LayoutTimeline> timeline;
  /// A file with one nameless node on top describes that node, not a window.
  bool isOneNode() const { return nodes.size() == 1 && nodes[0].name.empty(); }

  /// Gives the text of the file of that name, or nothing.
  using Reader = std::function<std::optional<std::string>(const std::string& file)>;
  /// Reads "NAME.layout" and the parts it includes; throws with file, line and reason.
  static LayoutFile read(const std::string& name, const Reader& reader);
};

/// A kind of node that layouts know.
struct LayoutKind {
  std::string_view name, type;  // in layouts and in C++
  bool box;                     // takes the room there is, unless it has a size
};
/// The kind of that name, or nothing.
const LayoutKind* layoutKind(std::string_view name);
