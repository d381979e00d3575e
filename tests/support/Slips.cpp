#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/Protocol.h"
#include "game/Tools/Table.h"

// A column that no table has, or a field that its message lacks, is a slip of the code that asks: every test fails by it.
static const bool kWatched = [] {
  if (!std::filesystem::exists("src/game/config")) {
    std::fputs("Tests run in the repository's root: build/test_city\n", stderr);
    std::exit(2);
  }
  Table::onUnknownColumn = [](const std::string& table, std::string_view column) { ADD_FAILURE() << table << " has no column " << column; };
  Protocol::onUnknownRead = [](const std::string& what) { ADD_FAILURE() << what; };
  return true;
}();
