/*
 * Looks up, fills in and changes answers that are kept as tables with "$" references. A reference
 * goes through find, which walks its path with next and hands what it finds back to fill, so
 * references may lead to further ones. change walks the same kind of path through changed, which
 * rebuilds the answer from the inside out and puts it in place of the old one.
 */
#include "Answers.h"

#include <stdexcept>

#include "engine/Files.h"
#include "engine/Json.h"

namespace {
/// Cuts the first name off a path like "buiList[casBuiId].level"; `key` gets what stands in the brackets.
std::string next(std::string_view& path, std::string& key) {
  auto part = path.substr(0, path.find('.'));
  // The last part has no dot after it, so the cut is held to what is left.
  path.remove_prefix(std::min(path.size(), part.size() + 1));
  auto bracket = part.find('[');
  // For "buiList[casBuiId]" the part has 17 characters and the bracket is at 7, so 8 characters
  // are taken from position 8.
  key = bracket == part.npos ? "" : std::string(part.substr(bracket + 1, part.size() - bracket - 2));
  return std::string(part.substr(0, bracket));
}

/// "+5", "-$req.num": a number to add to the old one.
bool isStep(const std::string& text) { return text.size() > 1 && (text[0] == '+' || text[0] == '-') && (isdigit(text[1]) || text[1] == '$'); }
}  // namespace

const Value& Answers::of(const std::string& request) {
  auto known = answers_.find(request);
  if (known == answers_.end()) {
    auto file = Files::read(folder_ + "/" + request + ".json");
    // A request without a file is remembered as nothing, so the file is looked for once.
    known = answers_.emplace(request, file ? fromJson(*file, request + ".json") : Value()).first;
  }
  return known->second;
}

Value Answers::find(std::string text) {
  int64_t more = 0;
  // "req.num+5" splits into the path "req.num" and 5; a sign without a digit or "$" behind it
  // stays part of the name.
  if (auto sign = text.find_last_of("+-"); sign != text.npos && isStep(text.substr(sign))) {
    more = std::stoll(text.substr(sign));
    text.resize(sign);
  }
  std::string_view path = text;
  std::string key, name = next(path, key);
  Value found = values_.has(name) ? values_[name] : of(name);
  if (found.isNothing()) throw std::runtime_error("nothing is known of $" + name);
  while (!path.empty()) {
    found = found[next(path, key)];
    if (key.empty()) continue;
    Value entry;
    // Should several entries have the request's key, the last one counts.
    for (auto& item : found.items())
      if (item[key] == values_["req"][key]) entry = item;
    found = entry;
  }
  return more ? Value(fill(found).num() + more) : fill(found);
}

Value Answers::fill(const Value& part) {
  if (part.isText() && part.text().starts_with('$')) return find(part.text().substr(1));
  if (part.isList()) {
    Value list = Value::list();
    for (auto& item : part.items()) list.push(fill(item));
    return list;
  }
  if (!part.isTable()) return part;
  Value table = Value::table();
  // Fields whose name begins with "$" are left out, and so are those that come to nothing; a list
  // keeps its empty entries.
  for (auto& [name, value] : part.fields())
    if (Value filled; !name.text().starts_with('$') && !(filled = fill(value)).isNothing()) table.set(name.text(), filled);
  return table;
}

void Answers::change(const Value& changes) {
  for (auto& [where, change] : changes.fields()) {
    std::string_view path = where.text();
    std::string key, request = next(path, key);
    put(request, changed(of(request), path, change));
  }
}

/// The whole with the change at that path. A list gets a new entry if none has the request's key, and loses one changed to null.
Value Answers::changed(Value whole, std::string_view path, const Value& change) {
  if (path.empty()) {
    // An old 10 changed by "-$req.num" becomes 7 if the request's num is 3.
    if (isStep(change.text())) return fill(whole).num() + fill(change.text().substr(1)).num() * (change.text()[0] == '-' ? -1 : 1);
    if (!change.isTable()) return fill(change);
    for (auto& [name, value] : change.fields()) {
      // A field changed to null comes back as nothing and is removed.
      auto now = changed(whole[name.text()], "", value);
      now.isNothing() ? whole.remove(name.text()) : void(whole.set(name.text(), now));
    }
    return whole;
  }
  std::string key;
  const auto name = next(path, key);
  if (key.empty()) {
    whole.set(name, changed(whole[name], path, change));
    return whole;
  }
  const auto& wanted = values_["req"][key];
  Value list = Value::list();
  bool known = false;
  for (auto& item : whole[name].items()) {
    const bool meant = item[key] == wanted;
    known |= meant;
    if (auto now = meant ? changed(item, path, change) : item; !now.isNothing()) list.push(now);
  }
  // The new entry starts with just the key, so the next request for it finds it.
  if (!known && !change.isNothing()) list.push(changed({{key.c_str(), wanted}}, path, change));
  whole.set(name, list);
  return whole;
}
