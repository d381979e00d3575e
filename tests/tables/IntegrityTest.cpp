// Walks every reference between the tables. The lists it works by stand beside it:
//   tables.tsv      the tables that the game can't do without
//   references.tsv  table, column, form, target: one line for each rule that a column keeps
//
// "main/Building" names a table, "heroId#" every column of that name with a number. Forms:
//   id        the cell is a key of the target
//   id?       the same, or 0 or "" for none
//   id...     a comma list of keys; `id?...` may hold zeros or be empty
//   id,_      values joined by commas, the first a key, the others anything
//   id,_;     groups of those, joined by ";"
//   list      a comma list; target: how many values it has
//   series    numbers without a gap; target: the first; "1/chapter" counts anew for each value of the column `chapter`
//   picture   the cell names a picture (or none, "" or 0); target: its full name, such as "{}.png"; tools/pictures draws them
//   skeleton  the cell names a skeleton (or none, "" or 0); target: its name, such as "skeleton/{}"
// A key may be made of several parts: "goods/DropPackF:{}_1" looks for the cell's value with "_1", "{level}" is another column's.
// "hero/SysHero|goods/Item" is any of both.
#include <gtest/gtest.h>

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>

#include "engine/Files.h"
#include "engine/Log.h"
#include "game/Tools/Tables.h"

namespace {
const std::string kData = "config/Data/";
Tables tables;

std::vector<std::string> split(const std::string& text, char separator) {
  std::vector<std::string> pieces;
  std::istringstream in(text);
  for (std::string piece; std::getline(in, piece, separator);) pieces.push_back(piece);
  if (text.ends_with(separator)) pieces.emplace_back();
  return pieces;
}

std::vector<std::string> lines(const std::string& file) {
  std::ifstream in("tests/tables/" + file);
  EXPECT_TRUE(in) << file;
  std::vector<std::string> lines;
  for (std::string line; std::getline(in, line);) lines.push_back(line);
  return lines;
}

/// "{}" becomes the value, "{column}" another cell of the row.
std::string filled(std::string pattern, const std::string& value, Row row) {
  for (size_t from; (from = pattern.find('{')) != pattern.npos;) {
    auto column = pattern.substr(from + 1, pattern.find('}', from) - from - 1);
    pattern.replace(from, column.size() + 2, column.empty() ? value : row.text(column));
  }
  return pattern;
}

bool hasKey(const Table& table, const std::string& key) {
  int64_t number = 0;
  auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), number);
  return table[key] || (error == std::errc() && end == key.data() + key.size() && table[number]);
}

struct Rule {
  std::string table, column, form, target;

  bool namesTables() const {
    auto targets = form.starts_with("id") || form.starts_with('_') ? split(target, '|') : std::vector<std::string>{};
    return !target.empty() && tables.findConfig(kData + table) &&
           std::all_of(targets.begin(), targets.end(), [](auto& one) { return tables.findConfig(kData + one.substr(0, one.find(':'))); });
  }

  /// What is wrong with a cell; nothing if it keeps the rule.
  std::string fault(Row row, const std::string& cell) const {
    if (form == "list") {
      auto count = split(cell, ',').size();
      return std::to_string(count) == target ? "" : std::to_string(count) + " values in place of " + target;
    }
    if (form == "skeleton") {
      auto file = filled(target, cell, row) + ".skel";
      return cell.empty() || cell == "0" || Files::exists(file) ? "" : "no " + file;
    }
    auto pattern = form;
    bool groups = pattern.ends_with(';');
    if (groups) pattern.pop_back();
    bool any = pattern.ends_with("...");
    if (any) pattern.resize(pattern.size() - 3);
    auto parts = split(pattern, ',');
    if (cell.empty() && parts[0] == "id?") return "";
    for (auto& group : groups ? split(cell, ';') : std::vector{cell}) {
      auto values = split(group, ',');
      if (values.size() < parts.size() || (!any && values.size() > parts.size())) return "\"" + cell + "\" is not of the form " + form;
      for (size_t i = 0; i < values.size(); ++i) {
        auto& part = parts[std::min(i, parts.size() - 1)];
        if (part == "_" || (part == "id?" && values[i] == "0")) continue;
        if (!found(row, values[i])) return "no " + values[i] + " in " + target;
      }
    }
    return cell.empty() ? "empty" : "";
  }

 private:
  bool found(Row row, const std::string& value) const {
    for (auto& one : split(target, '|')) {
      auto colon = one.find(':');
      auto table = tables.findConfig(kData + one.substr(0, colon));
      if (table && hasKey(*table, colon == one.npos ? value : filled(one.substr(colon + 1), value, row))) return true;
    }
    return false;
  }
};

/// The names of all pictures in the lists of res/.
std::set<std::string> pictures() {
  std::set<std::string> names;
  for (auto& entry : std::filesystem::recursive_directory_iterator("res")) {
    if (entry.path().extension() != ".frames") continue;
    std::ifstream in(entry.path());
    for (std::string line, kind, name; std::getline(in, line);)
      if (std::istringstream(line) >> kind >> name) names.insert(name);
  }
  return names;
}

std::vector<std::string> columns(const Table& table, const std::string& name) {
  if (!name.ends_with('#')) return {name};
  std::vector<std::string> found;
  for (auto& column : table.columns())
    if (column.starts_with(name.substr(0, name.size() - 1)) && column.find_first_not_of("0123456789", name.size() - 1) == column.npos &&
        column.size() >= name.size())
      found.push_back(column);
  return found;
}

std::string seriesFault(const Table& table, const std::string& column, const std::string& target) {
  auto parts = split(target, '/');
  std::map<std::string, std::set<int64_t>> series;
  for (auto row : table) series[parts.size() > 1 ? row.text(parts[1]) : ""].insert(row.num(column));
  for (auto& [name, numbers] : series) {
    auto next = std::stoll(parts[0]);
    for (auto number : numbers)
      if (number != next++) return name + ": " + std::to_string(number) + " stands where " + std::to_string(next - 1) + " is due";
  }
  return "";
}
}  // namespace

TEST(Integrity, EveryTableIsHere) {
  for (auto& name : lines("tables.tsv")) EXPECT_TRUE(tables.findConfig(kData + name)) << name << ".tsv isn't there";
}

TEST(Integrity, EveryLineIsRead) {
  const std::string folder = "src/game/" + kData;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".tsv") continue;
    auto name = entry.path().string().substr(folder.size());
    name.resize(name.size() - 4);
    std::ifstream file(entry.path());
    std::string text(std::istreambuf_iterator<char>(file), {});
    if (!text.ends_with('\n')) text += '\n';
    if (tables.requireConfig(kData + name).size() + 1 == size_t(std::count(text.begin(), text.end(), '\n'))) continue;
    setLogging(true);
    Table(name, text);
    setLogging(false);
    ADD_FAILURE() << name << ": see the errors above";
  }
}

TEST(Integrity, EachLevelOfASkillBringsSomething) {
  const auto& skills = tables.requireConfig(kData + "hero/HeroSkill");
  for (const Row skill : skills)
    if (const Row next = skills[skill["nextSkillId"]]) EXPECT_NE(skill.text("skillDesc"), next.text("skillDesc")) << skill.num("entId");
}

TEST(Integrity, EveryReferenceHolds) {
  const auto drawn = pictures();
  for (auto& line : lines("references.tsv")) {
    Rule rule;
    std::istringstream(line) >> rule.table >> rule.column >> rule.form >> rule.target;
    if (!rule.namesTables()) {
      ADD_FAILURE() << "references.tsv: " << line;
      continue;
    }
    const auto table = tables.findConfig(kData + rule.table);
    auto found = columns(*table, rule.column);
    EXPECT_FALSE(found.empty()) << "references.tsv: " << line;
    for (auto& column : found) {
      if (rule.form == "series") {
        EXPECT_EQ(seriesFault(*table, column, rule.target), "") << rule.table << " " << column;
        continue;
      }
      int faults = 0;
      for (auto row : *table) {
        auto& cell = row.text(column);
        if (rule.form == "picture") {
          const auto name = filled(rule.target, cell, row);
          if (!cell.empty() && cell != "0" && !drawn.count(name) && !Files::exists(name) && ++faults <= 5)
            ADD_FAILURE() << rule.table << ".tsv, row " << row.text(table->key()) << ": " << name << " isn't drawn; see tools/pictures/sheets.py";
        } else if (auto fault = rule.fault(row, cell); !fault.empty() && ++faults <= 5) {
          ADD_FAILURE() << rule.table << ".tsv, row " << row.text(table->key()) << ", " << column << ": " << fault;
        }
      }
      if (faults > 5) ADD_FAILURE() << rule.table << " " << column << ": " << faults << " such rows";
    }
  }
}
