/*
 * Keeps the settings as text in one map for the whole process, filled from files or by `set`, and
 * turns a value into a number only when `num` asks for it.
 */
#include "engine/Settings.h"

#include <map>
#include <sstream>

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Value.h"
#include "engine/Words.h"

namespace {
std::map<std::string, std::string> values;
}  // namespace

bool Settings::load(const std::string& file) {
  const auto content = Files::read(file);
  if (!content) return false;
  std::istringstream lines(*content);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    line = trimmed(line);
    const auto equals = line.find('=');
    if (line.empty() || line[0] == '#') continue;
    // The first "=" divides the line, so "a = b = c" gives "a" the text "b = c". A line without a
    // name is logged; one without a value sets an empty text.
    if (equals == line.npos || equals == 0) cclog("%s:%d: a setting has the form name = value", file.c_str(), number);
    else set(std::string(trimmed(line.substr(0, equals))), std::string(trimmed(line.substr(equals + 1))));
  }
  return true;
}

std::string Settings::text(const std::string& name, const std::string& fallback) {
  // An empty value counts as found and hides the fallback.
  const auto found = values.find(name);
  return found == values.end() ? fallback : found->second;
}

int64_t Settings::num(const std::string& name, int64_t fallback) {
  const auto found = values.find(name);
  return found == values.end() ? fallback : Value(found->second).num();
}

void Settings::set(const std::string& name, const std::string& value) { values[name] = value; }
