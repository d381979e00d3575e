/*
 * Finds static tables by path, reads each on first use and answers lookups in them. The lookups
 * all reach findConfig, mostly by way of requireConfig, which turns a missing table into an
 * exception. A missing row is no error: it is an empty Row that reads as 0 or "", so chained
 * lookups pass it on unchecked. The cache lives in function statics, so all Tables objects share
 * it.
 */
#include "game/Tools/Tables.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <unordered_map>

#include "engine/Files.h"
#include "engine/Log.h"

namespace {
// With std::equal_to<> this lets find take a string_view without building a std::string first.
struct TextHash : std::hash<std::string_view> {
  using is_transparent = void;
};
template <class T> using ByPath = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

/// "config.Data.Type", "config/Data/Type.tsv" -> "config/Data/Type"; empty for a path that leads out of the tables.
std::string plainPath(std::string path) {
  if (path.empty() || path[0] == '/' || path.find("..") != path.npos) return "";
  // Goes first because without a slash the dots become folders: "config.Data.Type.tsv" would
  // otherwise end in "/tsv".
  if (path.ends_with(".tsv")) path.resize(path.size() - 4);
  auto slash = path.rfind('/');
  if (slash == path.npos) std::replace(path.begin(), path.end(), '.', '/');
  else path.resize(std::min(path.size(), path.find('.', slash)));
  // With a slash, the name is cut at its first dot after the last slash; if there is none,
  // std::min turns npos into the full length.
  return path;
}
}  // namespace

// Built during static initialisation, so initialisers in other source files can't count on it
// being filled. It holds paths only; no table is read here.
const std::vector<std::string> Tables::configLife = [] {
  std::vector<std::string> paths;
  auto add = [&](std::string folder, std::initializer_list<const char*> names) {
    for (auto name : names) paths.push_back("config/Data/" + folder + "/" + name);
  };
  add("battle", {"Army", "NPCDefine", "NPCHero", "RelifeGrowingLimit", "RelifeLimit"});
  add("goods", {"DropPack", "DropPackF", "EquipDestroy", "EquipLevelUp", "Item"});
  add("hero", {"HeroExp", "HeroFate", "HeroSkill", "SysHero"});
  add("main",
      {"EffectDefine", "Entity", "EntityConsume", "EntityConsumeF", "EntityEffect", "EntityLimit", "EntityLimitF", "SysPara", "icontemplate", "riskscene"});
  return paths;
}();

const Table* Tables::findConfig(std::string_view path) {
  // Never freed: rows are kept by records that may outlive every service.
  static auto& loaded = *new ByPath<std::unique_ptr<Table>>;
  // One entry for each spelling that has succeeded, so a repeated call skips plainPath. Several
  // spellings may point to one table in `loaded`, which owns it.
  static auto& asWritten = *new ByPath<const Table*>;
  auto known = asWritten.find(path);
  if (known != asWritten.end()) return known->second;

  auto plain = plainPath(std::string(path));
  // Leaves a null entry when nothing is found. Such a path isn't put into `asWritten` either, so
  // the next call searches the files again.
  auto& table = loaded[plain];
  if (!table && !plain.empty())
    for (auto& file : Files::fullPaths(plain + ".tsv")) {
      // An unreadable table is replaced by the file of a later search path, before any pointer to
      // it has been handed out. If no later file can be read it stays, so the result may be a
      // table without rows.
      if (table && table->readable()) break;
      if (const auto text = Files::read(file)) table = std::make_unique<Table>(plain, *text);
    }
  if (table) asWritten.emplace(path, table.get());
  return table.get();
}

const Table& Tables::requireConfig(TableName path) {
  if (auto table = findConfig(path)) return *table;
  throw std::out_of_range("no table " + std::string(path));
}

// A key given twice yields its row twice.
std::vector<Row> Tables::takeConfig(TableName path, const std::vector<int64_t>& keys) {
  auto& table = requireConfig(path);
  std::vector<Row> rows;
  for (auto key : keys)
    if (auto row = table[key]) rows.push_back(row);
  return rows;
}

std::vector<Row> Tables::takeConfigByProperty(TableName path, ColumnName column, const Value& value) {
  std::vector<Row> rows;
  for (auto row : requireConfig(path))
    if (row[column] == value) rows.push_back(row);
  return rows;
}

std::vector<Row> Tables::takeConfigByKey(TableName path, const Key& key) {
  auto rows = std::vector<Row>{};
  auto& table = requireConfig(path);
  if (auto row = table[key]) rows.push_back(row);
  std::string found = table.name() + ", " + std::to_string(table.size()) + " rows:";
  for (auto& row : rows)
    for (auto& column : table.columns()) found += " " + column + "=" + row.text(column);
  cclog(found);
  return rows;
}

// The reference is to a cell of the table, so it stays good as long as the table does.
const Value& Tables::getSysParaValue(std::string_view name) {
  auto row = takeConfig("config/Data/main/SysPara", name);
  if (!row) throw std::out_of_range("no parameter " + std::string(name));
  return row["paraValue"];
}

const std::string& Tables::takeEntityType(int64_t entityId) { return takeConfig("config/Data/main/Entity", entityId).text("entType"); }

// Goes from the id to its type, from the type to the path in `lujing`, and there looks up the same
// id. It uses findConfig so that a type without a table gives an empty row beside its type instead
// of throwing.
std::pair<Row, std::string> Tables::takeEntityConfig(int64_t entityId) {
  auto& type = takeEntityType(entityId);
  if (type.empty()) return {};
  auto table = findConfig("config/Data/" + takeConfig("config/Data/Type", type).text("lujing"));
  return {table ? (*table)[entityId] : Row(), type};
}

// An index row whose `needid` is "5,7" gives rows 5 and 7, in that order. An unknown key gives no
// ids and so no rows, but both tables must exist.
std::vector<Row> Tables::takeIndexed(TableName path, const Key& key) { return takeConfig(path, takeConfig(std::string(path) + "F", key).ids("needid")); }

std::vector<Row> Tables::takeCosts(int64_t entityId, int64_t level) {
  return takeIndexed("config/Data/main/EntityConsume", std::to_string(entityId) + "_" + std::to_string(level));
}

// The key is joined by commas, as in "10201001,1,MONEY_CAPACITY", unlike the underscore in
// takeCosts. The `effId` found there is the key of the effect's own row.
Row Tables::takeEffect(int64_t entityId, int64_t level, std::string_view type) {
  const auto key = std::to_string(entityId) + "," + std::to_string(level) + "," + std::string(type);
  const auto effect = takeConfig("config/Data/main/EntityEffect", key);
  return effect ? takeConfig("config/Data/main/EffectDefine", effect["effId"]) : Row();
}

std::vector<Row> Tables::takeDrokPack(int64_t packId) {
  auto &index = requireConfig("config/Data/goods/DropPackF"), &drops = requireConfig("config/Data/goods/DropPack");
  std::vector<Row> rows;
  // Entries are numbered from 1: "7_1", "7_2" and so on. The first number without a row ends the
  // walk, so numbering must have no gaps; an entry whose drop is missing is merely passed over.
  for (int n = 1; auto entry = index[std::to_string(packId) + "_" + std::to_string(n)]; ++n)
    if (auto drop = drops[entry["needId"]]) rows.push_back(drop);
  std::stable_sort(rows.begin(), rows.end(), [](Row a, Row b) { return a.num("Id") < b.num("Id"); });
  return rows;
}

// One list for each id at the same position, even if it is empty.
std::vector<std::vector<Row>> Tables::takeDrokPack(const std::vector<int64_t>& packIds) {
  std::vector<std::vector<Row>> packs;
  for (auto id : packIds) packs.push_back(takeDrokPack(id));
  return packs;
}

bool Tables::isItemPieces(int64_t itemId) {
  auto item = getItemConfig(itemId);
  return item.num("type") == 17 || (item.num("type") == 61 && item.num("childType") == 661);
}

// Nothing, rather than 0, marks an unknown item, and showGainTips relies on that.
Value Tables::getResGain(int64_t itemId, int64_t count) {
  auto item = getItemConfig(itemId);
  return item ? Value(count * item.num("instCur")) : Value();
}
