#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/Tools/Table.h"

/// Access to the static tables. A table is read on its first use and kept until the program ends, so rows may be kept too.
/// "config/Data/main/Building", "config.Data.main.Building" and either with an extension are one table.
class Tables {
 public:
  /// The tables that the loading scene reads ahead of the main city and the world map.
  static const std::vector<std::string> configLife;

  /// The table at that path, or null if there is none. A file that can't be read gives way to that of the next search path.
  const Table* findConfig(std::string_view path);
  /// The table at that path; throws if there is none.
  const Table& requireConfig(TableName path);

  const Table& takeConfig(TableName path) { return requireConfig(path); }
  /// The row of that key, or an empty one.
  Row takeConfig(TableName path, const Key& key) { return requireConfig(path)[key]; }
  /// The rows of those keys in that order, without the keys that have none.
  std::vector<Row> takeConfig(TableName path, const std::vector<int64_t>& keys);
  Row getConfigItem(const Table& table, const Key& key) { return table[key]; }
  /// Every row with that value in that column, in file order.
  std::vector<Row> takeConfigByProperty(TableName path, ColumnName column, const Value& value);
  /// As `takeConfig`, for debugging: writes what it finds to the log.
  std::vector<Row> takeConfigByKey(TableName path, const Key& key);

  Row getItemConfig(int64_t itemId) { return takeConfig("config/Data/goods/Item", itemId); }
  /// A general parameter as it stands in the table, number or text; throws if there is none of that name.
  const Value& getSysParaValue(std::string_view name);
  /// The kind of an entity, such as "ITEM" or "BUILDING"; "" for an id that names none.
  const std::string& takeEntityType(int64_t entityId);
  /// The row that describes an entity, whatever its kind, and its kind.
  std::pair<Row, std::string> takeEntityConfig(int64_t entityId);
  /// The rows of a table that its index (the table of that name with an F) lists under a key: the costs of "10201001_1".
  std::vector<Row> takeIndexed(TableName path, const Key& key);
  /// What reaching a level of an entity costs ({needEntId, needEntNum}).
  std::vector<Row> takeCosts(int64_t entityId, int64_t level);
  /// What an entity yields at a level, in `para1` to `para3`: `takeEffect(10201001, 1, "MONEY_CAPACITY")`.
  Row takeEffect(int64_t entityId, int64_t level, std::string_view type);

  /// What a drop pack may hold, in the order of the entries' ids.
  std::vector<Row> takeDrokPack(int64_t packId);
  std::vector<std::vector<Row>> takeDrokPack(const std::vector<int64_t>& packIds);
  /// True for the fragments of heroes and equipment.
  bool isItemPieces(int64_t itemId);
  /// What using that many of an item yields; nothing for an unknown item.
  Value getResGain(int64_t itemId, int64_t count);
};
