/*
 * Reads a table whose first row names descriptor files and whose other rows pair a number with a
 * message name, then feeds the files to the protocol in repeated passes.
 */
#include "game/Net/ProtocolFiles.h"

#include "engine/Log.h"
#include "game/Tools/Helper.h"

void registerProtocols(Protocol& protocol) {
  const auto rows = CHelper::parseFromCsvFile("protodefine.csv");
  if (rows.empty()) return cclog("protodefine file not found");
  for (size_t i = 1; i < rows.size(); ++i)
    if (auto number = Value(rows[i][0]).num(); number && rows[i].size() > 1) protocol.setNumber(number, rows[i][1]);

  // A file that needs another fails until that one is known.
  auto pending = rows[0];
  // If a needs b and b needs c, listed in that order, the passes learn c, then b, then a: as many
  // passes as files are enough, up to 20.
  for (auto passes = std::min<size_t>(pending.size(), 20); passes && !pending.empty(); --passes) {
    std::vector<std::string> failed;
    for (auto& name : pending) {
      const auto file = CHelper::dataFromFile(name + ".pb");
      const auto error = file ? protocol.learn(*file) : "nil";
      cclog(name + ".pb " + (error.empty() ? "registered" : "failed: " + error));
      if (!error.empty()) failed.push_back(name);
    }
    pending = std::move(failed);
  }
}
