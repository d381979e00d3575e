/*
 * Parses tab-separated text into one flat array of cells and finds rows by their key column. The
 * header line fixes the names, types and key; then each line either adds exactly one cell a column
 * or is reported and leaves none behind. A lookup that fails still gives a Row, whose cells read
 * as a shared empty value, so callers can chain calls without checking.
 */
#include "game/Tools/Table.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/Log.h"

namespace {
// Cells are handed out by reference, so a missing one needs a value that outlives the call.
const Value kNothing;
const Value kNoText{""};

/// Cuts the text up to the next separator off `rest`; false once nothing is left.
bool next(std::string_view& rest, char separator, std::string_view& piece) {
  // A null view marks the end, while an empty one is still a last piece: "a," gives "a" and then
  // "".
  if (!rest.data()) return false;
  auto end = rest.find(separator);
  piece = rest.substr(0, end);
  rest = end == rest.npos ? std::string_view() : rest.substr(end + 1);
  return true;
}

// The whole text must be the number: "12x" and "" fail.
template <class T> bool parse(std::string_view text, T& number) {
  auto end = text.data() + text.size();
  auto result = std::from_chars(text.data(), end, number);
  return result.ec == std::errc() && result.ptr == end;
}

// Tabs and line ends separate cells, so within a cell they are written as \t and \n. Each escape
// shrinks two characters to one, so the write position never overtakes the read position; a
// backslash at the very end stays.
Value unescaped(std::string_view cell) {
  if (cell.empty()) return kNoText;
  std::string text(cell);
  if (cell.find('\\') == cell.npos) return text;
  size_t length = 0;
  for (size_t i = 0; i < cell.size(); ++i) {
    char c = cell[i];
    if (c == '\\' && i + 1 < cell.size()) {
      c = cell[++i];
      c = c == 'n' ? '\n' : c == 't' ? '\t' : c;
    }
    text[length++] = c;
  }
  text.resize(length);
  return text;
}
}  // namespace

void (*Table::onUnknownColumn)(const std::string&, std::string_view) = [](const std::string& table, std::string_view column) {
  reportError("table " + table, "no column " + std::string(column));
};

const Value& Row::operator[](ColumnName column) const {
  if (!table_) return kNothing;
  int place = table_->column(column);
  // An unknown column is reported even if the row is missing; a missing row alone is silent.
  if (place < 0) Table::onUnknownColumn(table_->name(), column);
  return place < 0 || !cells_ ? kNothing : cells_[place];
}

const std::string& Row::text(ColumnName column) const {
  auto& cell = (*this)[column];
  if (!cell.isNumber()) return cell.text();
  static std::unordered_map<std::string, std::string> written;  // numbers as texts live as long as the rows
  auto text = cell.toText();
  // References into an unordered_map survive later inserts, so texts given out earlier stay valid.
  return written.try_emplace(text, text).first->second;
}

std::vector<int64_t> Row::ids(ColumnName column) const {
  auto& cell = (*this)[column];
  // An empty cell of an int column was stored as 0 and gives {0}, while an empty text gives no
  // ids.
  if (cell.isNumber()) return {cell.num()};
  std::vector<int64_t> ids;
  std::string_view rest = cell.text(), piece;
  // A piece is added as 0 before it is parsed, so "7,,9" gives 7, 0, 9 and the positions hold.
  if (!rest.empty())
    while (next(rest, ',', piece)) parse(piece, ids.emplace_back());
  return ids;
}

// Empty groups are dropped: "1,2;;3" gives {1,2} and {3}.
std::vector<Value::List> Row::groups(ColumnName column) const {
  std::vector<Value::List> groups;
  std::string_view rest = text(column), group, piece;
  while (!rest.empty() && next(rest, ';', group))
    if (!group.empty())
      for (groups.emplace_back(); next(group, ',', piece);) groups.back().push_back(piece);
  return groups;
}

bool Row::has(ColumnName column) const { return cells_ && table_->column(column) >= 0; }

Table::Table(std::string name, std::string_view text) : name_(std::move(name)) {
  std::string_view line;
  // Otherwise the final line end would count as one more, empty row.
  if (text.ends_with('\n')) text.remove_suffix(1);
  if (!next(text, '\n', line) || !readHeader(line)) {
    reportError("table " + name_, "its first line isn't \"id*:int\", tab, \"name:text\" and so on, with one key");
    places_.clear();  // its names are those of the columns
    columns_ = {""};
    return;
  }
  cells_.reserve((std::count(text.begin(), text.end(), '\n') + 1) * columns_.size());
  for (int number = 2; next(text, '\n', line); ++number)
    if (auto fault = readRow(line)) reportError("table " + name_, "line " + std::to_string(number) + ": " + fault);
}

bool Table::readHeader(std::string_view line) {
  int keys = 0;
  for (std::string_view column; next(line, '\t', column);) {
    // The last colon splits, so a name may hold colons itself.
    auto colon = column.rfind(':');
    if (colon == column.npos) return false;
    auto type = column.substr(colon + 1);
    column = column.substr(0, colon);
    if (type != "int" && type != "real" && type != "text" && type != "any") return false;
    types_.push_back(type == "int" ? Type::Int : type == "real" ? Type::Real : type == "text" ? Type::Text : Type::Any);
    if (column.ends_with('*')) {
      column.remove_suffix(1);
      // Taken before the column is added, so it is this column's own index.
      key_ = columns_.size();
      ++keys;
    }
    columns_.emplace_back(column);
  }
  for (size_t i = 0; i < columns_.size(); ++i)
    if (!places_.emplace(columns_[i], int(i)).second) return false;
  return keys == 1;
}

const char* Table::readRow(std::string_view line) {
  auto start = cells_.size();
  // Cuts off the cells that the row has added so far, then returns the reason.
  auto refuse = [&](const char* why) { return cells_.resize(start), why; };
  for (std::string_view cell; next(line, '\t', cell);) {
    auto column = cells_.size() - start;
    if (column == columns_.size()) return refuse("too many cells");
    int64_t whole = 0;
    double real = 0;
    auto type = types_[column];
    // The order decides: "3" becomes a whole number even in a real or any column, "2.5" a real
    // there but a refusal in an int column. "nan" parses but isn't finite, so an any column keeps
    // it as text.
    if (type != Type::Text && parse(cell, whole)) cells_.emplace_back(whole);
    else if ((type == Type::Real || type == Type::Any) && parse(cell, real) && std::isfinite(real)) cells_.emplace_back(real);
    else if (type == Type::Text || type == Type::Any) cells_.push_back(unescaped(cell));
    else if (cell.empty()) cells_.emplace_back(0);
    else return refuse("a text in a number column");
  }
  if (cells_.size() - start < columns_.size()) return refuse("too few cells");
  auto& key = cells_[start + key_];
  // Text and number keys have separate indexes. A duplicate leaves the index as it was, so the
  // first row stays and only the new cells must go.
  bool added = key.isText() ? byText_.emplace(key.text(), rows_).second : byNumber_.emplace(key.num(), rows_).second;
  if (!added) return refuse("its key stands above already");
  ++rows_;
  return nullptr;
}

Row Table::operator[](const Key& key) const {
  int64_t number = key.num;
  if (key.isText) {
    // A text key is tried as text first, then as a number: "12" also finds the row with the number
    // 12.
    if (auto found = byText_.find(key.text); found != byText_.end()) return at(found->second);
    if (!parse(key.text, number)) return {this, nullptr};
  }
  auto found = byNumber_.find(number);
  return found == byNumber_.end() ? Row(this, nullptr) : at(found->second);
}

int Table::column(std::string_view name) const {
  auto found = places_.find(name);
  return found == places_.end() ? -1 : found->second;
}
