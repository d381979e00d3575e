/*
 * Fills records from message bodies by field name. parse runs init, then fill, which hands each
 * value to its field through the schema and ends in onParsed; the signal fires last, so slots see
 * a finished record. A field answers whether it took the value, and a refused table is merged into
 * the record itself.
 */
#include "game/Data/CData.h"

#include "engine/Faults.h"
#include "engine/Log.h"

namespace data {
namespace {
constexpr int kDeepest = 100;
int depth = 0;
}  // namespace

const Schema::Field* Schema::find(std::string_view name) const {
  // The derived class comes first, so its field hides one of the same name in a base.
  for (auto schema = this; schema; schema = schema->base)
    if (auto place = schema->fields.find(name); place != schema->fields.end()) return &place->second;
  return nullptr;
}

void CData::parse(const Value& body, int msgId) {
  init();
  fill(body, msgId);
  if (msgId && signals_.count(msgId)) {
    cclog("cData parse trigger msgid = %d", msgId);
    trigger(msgId, body);
  }
}

void CData::trigger(int msgId, Value body) {
  auto signal = signals_.find(msgId);
  if (signal == signals_.end()) return;
  body.set("MSGID", msgId);
  signal->second.trigger(body);
}

void CData::connect(int msgId, const Slot& slot, SigPairs* owner) {
  if (auto signal = signals_.find(msgId); signal != signals_.end()) signal->second.connect(slot, owner);
  else tellFault("signal connect error..... msgId = " + std::to_string(msgId));
}

void CData::announces(std::initializer_list<int> msgIds) {
  // Indexing creates the empty signal; connect and trigger only look numbers up.
  for (int msgId : msgIds) signals_[msgId];
}

void CData::forget(std::initializer_list<const void*> except) {
  for (const Schema* schema = schema_; schema; schema = schema->base)
    for (auto& [name, field] : schema->fields) {
      void* place = reinterpret_cast<char*>(this) + field.offset;
      if (std::find(except.begin(), except.end(), place) == except.end()) field.reset(place);
    }
}

void CData::fill(const Value& body, int msgId) {
  if (!body.isTable()) return;
  // Drops just this branch; the callers go on with their remaining fields.
  if (depth >= kDeepest) {
    cclog("Data parse error, nested too deep");
    return;
  }
  struct Deeper {
    Deeper() { ++depth; }
    ~Deeper() { --depth; }
  } deeper;
  // Closes the field tables: records made from now on, even by the loop below, no longer write to
  // them.
  for (auto schema = schema_; schema; schema = const_cast<Schema*>(schema->base)) schema->done = true;
  for (auto& [name, value] : body.fields()) {
    auto field = schema_ ? schema_->find(name.text()) : nullptr;
    const bool taken = field && field->fill(reinterpret_cast<char*>(this) + field->offset, value, msgId);
    // With an Int level, {level: {level: 3}} ends up as 3: the Int refuses the table, which is
    // then filled into this same record, so onParsed runs twice.
    if (!taken && value.isTable()) fill(value, msgId);  // a nested message without a place of its own
  }
  onParsed(msgId);
  parsed = true;
}

bool Int::fill(const Value& value, int) {
  // Any other plain value counts as taken but leaves the old number.
  if (value.isNumber() || value.isText()) *this = value.num();
  return !value.isTable();
}

bool Real::fill(const Value& value, int) {
  if (value.isNumber() || value.isText()) *this = value.real();
  return !value.isTable();
}

bool Str::fill(const Value& value, int) {
  if (value.isNumber() || value.isText()) *this = value.toText();
  return !value.isTable();
}

bool Ids::fill(const Value& value, int) {
  if (!value.isList()) return !value.isTable();
  clear();
  for (auto& id : value.items()) push_back(id.num());
  return true;
}

bool Plain::fill(const Value& value, int) {
  value_ = value;
  return true;
}
}  // namespace data
