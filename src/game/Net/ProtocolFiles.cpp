#include "game/Net/ProtocolFiles.h"

#include <sstream>

#include "engine/Files.h"
#include "engine/Log.h"

namespace {
/// The fields of a line, without the blanks around the line.
std::vector<std::string> fields(std::string line) {
  line.erase(0, line.find_first_not_of(" \t\r"));
  line.erase(line.find_last_not_of(" \t\r") + 1);
  std::vector<std::string> list;
  std::istringstream in(line);
  for (std::string field; std::getline(in, field, ',');) list.push_back(field);
  return list;
}
}  // namespace

void registerProtocols(Protocol& protocol) {
  std::istringstream table(Files::read("protodefine.csv").value_or(""));
  std::string line;
  if (!std::getline(table, line)) return cclog("protodefine file not found");
  if (line.starts_with("\xEF\xBB\xBF")) line.erase(0, 3);
  auto pending = fields(line);
  while (std::getline(table, line))
    if (auto row = fields(line); row.size() > 1)
      if (auto number = Value(row[0]).num()) protocol.setNumber(number, row[1]);

  // A file that needs another fails until that one is known.
  for (auto passes = std::min<size_t>(pending.size(), 20); passes && !pending.empty(); --passes) {
    std::vector<std::string> failed;
    for (auto& name : pending) {
      const auto file = Files::read(name + ".pb");
      const auto error = file ? protocol.learn(*file) : "nil";
      cclog(name + ".pb " + (error.empty() ? "registered" : "failed: " + error));
      if (!error.empty()) failed.push_back(name);
    }
    pending = std::move(failed);
  }
}
