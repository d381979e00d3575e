/*
 * Turns Value trees into protobuf bytes and back, following message layouts learned at run time.
 * learn builds descriptors and flattens each message into a Type; encode and decode look one up by
 * name and walk tree or bytes with it, field by field. A carrier message that stands in a field is
 * swapped for the message it carries on reading, and wrapped again on writing, by the numbers
 * given to setNumber. So descriptors and numbers have to be there before the messages that need
 * them. Broken bytes and unfitting values end the walk with a runtime_error.
 */
#include "engine/Protocol.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/descriptor.pb.h>

#include <bit>
#include <deque>
#include <stdexcept>
#include <unordered_map>

#include "engine/Log.h"

namespace pb = google::protobuf;

namespace {
using Kind = pb::FieldDescriptor::Type;
// Stands in the low three bits of a tag, with the field number above: field 2 as Bytes is 2 << 3 |
// 2 = 18.
enum Wire { Varint = 0, Fixed64 = 1, Bytes = 2, GroupStart = 3, GroupEnd = 4, Fixed32 = 5 };

struct Type;
struct Field {
  Value::Name name;
  uint32_t number = 0;
  Kind kind = Kind::TYPE_INT64;
  Wire wire = Varint;
  bool repeated = false;
  const Type* type = nullptr;  // of a nested message
};

/// The layout of a message as the loops below want it.
struct Type {
  std::string name;
  std::vector<Field> fields;  // by number
  bool carrier = false;
  mutable size_t usualSize = 0;  // fields in the last table of this type: the next one probably has as many

  const Field* find(uint32_t number) const {
    // Numbers that run from 1 without gaps are found by place. With fields 1, 2 and 5, number 5
    // lies past the end and goes to the binary search; number 0 wraps to the highest value and
    // fails the size check.
    if (number - 1 < fields.size() && fields[number - 1].number == number) return &fields[number - 1];
    auto field = std::lower_bound(fields.begin(), fields.end(), number, [](auto& f, uint32_t n) { return f.number < n; });
    return field != fields.end() && field->number == number ? &*field : nullptr;
  }
  const Field* find(std::string_view name) const {
    for (auto& field : fields)
      if (field.name == name) return &field;
    return nullptr;
  }
};

// Lets the maps be searched with a string_view without building a string first.
struct TextHash : std::hash<std::string_view> {
  using is_transparent = void;
};
template <class T> using ByName = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

// Gives a pointer to the value inside the map, or null. Where the values are pointers themselves,
// callers have to follow it twice.
template <class Map, class Key> auto get(const Map& map, const Key& key) {
  auto found = map.find(key);
  return found != map.end() ? &found->second : nullptr;
}

[[noreturn]] void refuse(const std::string& why) { throw std::runtime_error(why); }

Wire wireOf(Kind kind) {
  switch (kind) {
    case Kind::TYPE_DOUBLE:
    case Kind::TYPE_FIXED64:
    case Kind::TYPE_SFIXED64: return Fixed64;
    case Kind::TYPE_FLOAT:
    case Kind::TYPE_FIXED32:
    case Kind::TYPE_SFIXED32: return Fixed32;
    case Kind::TYPE_STRING:
    case Kind::TYPE_BYTES:
    case Kind::TYPE_MESSAGE: return Bytes;
    case Kind::TYPE_GROUP: return GroupStart;
    default: return Varint;
  }
}

/// The place in a message's bytes.
class Reader {
 public:
  explicit Reader(std::string_view bytes) : at_(bytes.data()), end_(at_ + bytes.size()) {}
  bool done() const { return at_ == end_; }

  uint64_t varint() {
    uint64_t value = 0;
    // Seven bits a byte, lowest first, ten bytes at most. AC 02 gives 0x2C + (2 << 7) = 300.
    for (int shift = 0; shift < 70; shift += 7) {
      if (at_ == end_) refuse("bytes end within a number");
      uint8_t byte = uint8_t(*at_++);
      value |= uint64_t(byte & 0x7f) << (shift & 63);
      if (byte < 0x80) return value;
    }
    refuse("number too long");
  }
  template <class T> T fixed() {
    if (size_t(end_ - at_) < sizeof(T)) refuse("bytes end within a number");
    T value = 0;
    // Lowest byte first, whatever the order of the machine.
    for (size_t i = 0; i < sizeof(T); ++i) value |= T(uint8_t(*at_++)) << (8 * i);
    return value;
  }
  std::string_view bytes() {
    auto size = varint();
    // Compared with what is left before the place moves, so a huge length can't carry it past the
    // end. The view points into the message's own bytes.
    if (size > size_t(end_ - at_)) refuse("bytes end within a field");
    at_ += size;
    return {at_ - size, size_t(size)};
  }
  // Steps over the value of a field that isn't wanted, so that reading goes on at the next tag. A
  // group has no length and must be walked until its end tag, which has to bear the same number.
  void skip(uint32_t tag, int depth) {
    if (depth > Protocol::maxDepth) refuse("nested too deep");
    switch (tag & 7) {
      case Varint: varint(); return;
      case Fixed64: fixed<uint64_t>(); return;
      case Bytes: bytes(); return;
      case Fixed32: fixed<uint32_t>(); return;
      case GroupStart:
        while (true) {
          auto inner = uint32_t(varint());
          if ((inner & 7) == GroupEnd) return inner >> 3 == tag >> 3 ? void() : refuse("group not closed");
          skip(inner, depth + 1);
        }
      default: refuse("unknown wire type");
    }
  }

 private:
  const char *at_, *end_;
};

Value readNumber(Reader& in, Kind kind) {
  switch (kind) {
    case Kind::TYPE_DOUBLE: return std::bit_cast<double>(in.fixed<uint64_t>());
    case Kind::TYPE_FLOAT: return double(std::bit_cast<float>(in.fixed<uint32_t>()));
    case Kind::TYPE_FIXED64:
    case Kind::TYPE_SFIXED64: return int64_t(in.fixed<uint64_t>());
    // Unsigned ones must not take on a sign: FF FF FF FF is 4294967295 here and -1 in the signed
    // case below.
    case Kind::TYPE_FIXED32: return int64_t(in.fixed<uint32_t>());
    case Kind::TYPE_SFIXED32: return int64_t(int32_t(in.fixed<uint32_t>()));
    case Kind::TYPE_INT32:
    // A negative int32 arrives stretched to 64 bits; its low 32 are enough to restore it.
    case Kind::TYPE_ENUM: return int64_t(int32_t(in.varint()));
    case Kind::TYPE_UINT32: return int64_t(uint32_t(in.varint()));
    case Kind::TYPE_BOOL: return int64_t(in.varint() != 0);
    case Kind::TYPE_SINT32:
    case Kind::TYPE_SINT64: {
      auto n = in.varint();
      // Undoes the zigzag, where the lowest bit holds the sign: 3 becomes 1 with all bits flipped,
      // which is -2; 4 becomes 2.
      return int64_t((n >> 1) ^ (~(n & 1) + 1));
    }
    default: return int64_t(in.varint());
  }
}

void writeVarint(std::string& out, uint64_t value) {
  // The cast keeps the low eight bits, of which the top one says that more follow: 300 gives AC
  // 02.
  for (; value >= 0x80; value >>= 7) out += char(value | 0x80);
  out += char(value);
}
template <class T> void writeFixed(std::string& out, T value) {
  for (size_t i = 0; i < sizeof(T); ++i) out += char(value >> (8 * i));
}
void writeNumber(std::string& out, Kind kind, const Value& value) {
  switch (kind) {
    case Kind::TYPE_DOUBLE: return writeFixed(out, std::bit_cast<uint64_t>(value.real()));
    case Kind::TYPE_FLOAT: return writeFixed(out, std::bit_cast<uint32_t>(float(value.real())));
    case Kind::TYPE_FIXED64:
    case Kind::TYPE_SFIXED64: return writeFixed(out, uint64_t(value.num()));
    case Kind::TYPE_FIXED32:
    case Kind::TYPE_SFIXED32: return writeFixed(out, uint32_t(value.num()));
    case Kind::TYPE_BOOL: return writeVarint(out, value.truthy());
    case Kind::TYPE_UINT32: return writeVarint(out, uint32_t(value.num()));
    case Kind::TYPE_SINT32:
    // The zigzag keeps small negative numbers short: -2 becomes 3, and 1 becomes 2.
    case Kind::TYPE_SINT64: return writeVarint(out, (uint64_t(value.num()) << 1) ^ uint64_t(value.num() >> 63));
    // A negative number takes ten bytes here, for int32 as well.
    default: return writeVarint(out, uint64_t(value.num()));
  }
}
}  // namespace

// Everything learned. It is shared, because decoded values may hold on to it after the Protocol
// has gone.
struct Protocol::Types : std::enable_shared_from_this<Types> {
  struct Errors : pb::DescriptorPool::ErrorCollector {
    // Only the first error is kept.
    void AddError(const std::string& file, const std::string& element, const pb::Message*, ErrorLocation, const std::string& message) override {
      if (text.empty()) text = file + ", " + element + ": " + message;
    }
    std::string text;
  };

  pb::DescriptorPool pool;
  // A deque, since it leaves its elements in place as it grows: the maps and the fields of other
  // types point at them.
  std::deque<Type> all;
  ByName<const Type*> byName;
  std::unordered_map<const pb::Descriptor*, const Type*> byDescriptor;
  ByName<int64_t> numbers;
  std::unordered_map<int64_t, std::string> names;

  const Type* add(const pb::Descriptor& message) {
    // Also ends the recursion for messages that contain each other.
    if (auto known = get(byDescriptor, &message)) return *known;
    auto& type = all.emplace_back();
    type.name = message.full_name();
    type.carrier = message.name() == "DynamicMessage";
    byDescriptor[&message] = byName[type.name] = &type;  // before its fields: a message may hold its like
    for (int i = 0; i < message.field_count(); ++i) {
      auto& field = *message.field(i);
      type.fields.push_back({field.name(), uint32_t(field.number()), field.type(), wireOf(field.type()), field.is_repeated(),
                             field.type() == Kind::TYPE_MESSAGE ? add(*field.message_type()) : nullptr});
    }
    // The search by number needs this order, while descriptors list fields as declared.
    std::sort(type.fields.begin(), type.fields.end(), [](auto& a, auto& b) { return a.number < b.number; });
    // Catches nested messages that no field here mentions.
    for (int i = 0; i < message.nested_type_count(); ++i) add(*message.nested_type(i));
    return &type;
  }

  const Type& type(std::string_view name) const {
    if (auto known = get(byName, name)) return **known;
    refuse("message " + std::string(name) + " is not registered");
  }

  void read(const Type& type, std::string_view bytes, Value::Table& table, int depth) const {
    if (depth > maxDepth) refuse("nested too deep");
    // A table that already holds fields has to be searched from the start, as any of them may come
    // again.
    uint32_t last = table.empty() ? 0 : UINT32_MAX;  // the highest number so far: a higher one needs no search
    for (Reader in(bytes); !in.done();) {
      auto tag = uint32_t(in.varint());
      auto wire = Wire(tag & 7);
      if (tag >> 3 == 0) refuse("field without number");
      auto field = type.find(tag >> 3);
      // Repeated numbers may come packed into one run of bytes or one by one with a tag each; both
      // end in the same list.
      bool packed = field && field->repeated && wire == Bytes && field->wire != Bytes && field->wire != GroupStart;
      // A field that is unknown, a group or of another wire type than learned is passed over, and
      // the rest is still read.
      if (!field || field->wire == GroupStart || (wire != field->wire && !packed)) {
        in.skip(tag, depth);
        continue;
      }
      const auto numbers = packed ? in.bytes() : std::string_view();
      if (packed && numbers.empty()) continue;
      // Found anew for each field, because adding to the table may move its entries.
      Value* place = nullptr;
      if (field->number <= last)
        for (auto& known : table)
          if (known.name == field->name) place = &known.value;
      if (!place) place = &table.emplace_back(Value::Field{field->name, {}}).value;
      last = std::max(last, field->number);

      if (packed) {
        for (Reader inner(numbers); !inner.done();) place->push(readNumber(inner, field->kind));
        continue;
      }
      // Each occurrence gets a new place at the end of the list, while a single field that comes
      // again is overwritten or, for a message, merged.
      if (field->repeated) place = &place->push({});
      if (field->type) readNested(*field->type, in.bytes(), *place, depth + 1);
      else if (wire == Bytes) *place = in.bytes();
      else *place = readNumber(in, field->kind);
    }
  }

  Value made(const Type& type, Value::Table table) const {
    if (!onUnknownRead) return Value::table(std::move(table));
    // The function refers to `type`, which lives inside the types, so it takes a share in them.
    return Value::table(std::move(table), [types = shared_from_this(), &type](std::string_view name) {
      if (onUnknownRead && !type.find(name)) onUnknownRead("message " + type.name + " has no field " + std::string(name));
    });
  }

  void readNested(const Type& type, std::string_view bytes, Value& place, int depth) const {
    auto table = std::move(place).fields();  // a message sent in pieces is merged
    table.reserve(type.usualSize);
    read(type, bytes, table, depth);
    // Merely the size to reserve next time; a wrong guess changes no result.
    type.usualSize = table.size();
    place = made(type, std::move(table));
    if (type.carrier) unpack(place, depth);
  }

  /// Puts the carried message in the place of its carrier; one of an unknown kind stays as it is.
  void unpack(Value& place, int depth) const {
    // Goes from the number in `cmd` to the name, then to the layout. If either is missing, the
    // carrier is left alone.
    auto name = get(names, place["cmd"].num());
    auto type = name ? get(byName, *name) : nullptr;
    if (!type) return;
    Value::Table table{{"action", *name}};
    // Broken contents don't spoil the message around them: the place then gets an empty table,
    // without even `action`.
    try {
      auto context = place["context"];
      read(**type, context.text(), table, depth + 1);
    } catch (const std::runtime_error&) { table.clear(); }
    place = made(**type, std::move(table));
  }

  void write(const Type& type, const Value& tree, std::string& out, int depth) const {
    if (depth > maxDepth) refuse("nested too deep");
    // Fields are written in the order of the tree; the reader takes them in any order.
    for (auto& [name, value] : tree.fields()) {
      auto field = type.find(name.text());
      if (value.isNothing()) continue;
      // A name the layout lacks is reported and left out, and the others are still written.
      if (!field || field->wire == GroupStart) {
        onUnknownField("message " + type.name + " has no field " + name.text());
        continue;
      }
      // An empty table passes for an empty list, as the two can't be told apart by their contents.
      // Items are written one by one with a tag each, numbers too.
      if (!field->repeated) writeField(*field, value, out, depth);
      else if (value.isList() || (value.isTable() && !value.size()))
        for (auto& item : value.items()) writeField(*field, item, out, depth);
      else refuse(type.name + "." + name.text() + " is a list");
    }
  }

  void writeField(const Field& field, const Value& value, std::string& out, int depth) const {
    // A message field takes a table or nothing, any other field neither table nor list.
    if (field.type ? !value.isTable() && !value.isNothing() : value.isTable() || value.isList()) refuse("odd value for " + field.name.text());
    writeVarint(out, field.number << 3 | field.wire);
    if (field.wire != Bytes) return writeNumber(out, field.kind, value);
    // Built apart first, because the length has to stand before the contents.
    std::string bytes;
    if (!field.type) bytes = value.toText();
    else write(*field.type, field.type->carrier ? pack(value, depth) : value, bytes, depth + 1);
    writeVarint(out, bytes.size());
    out += bytes;
  }

  /// The carrier of a message that names itself in `action`; anything else stays as it is.
  Value pack(const Value& carried, int depth) const {
    auto number = carried.has("action") ? get(numbers, carried["action"].text()) : nullptr;
    if (!number) return carried;
    auto body = carried;
    // `action` only names the message; left in, it would be looked up as one of its fields.
    body.remove("action");
    std::string context;
    // Two levels down, since the carrier takes one itself. Reading counts the same way, so both
    // sides meet the limit at the same depth.
    write(type(carried["action"].text()), body, context, depth + 2);
    return {{"cmd", *number}, {"context", context}};
  }
};

Protocol::Protocol() : types_(std::make_shared<Types>()) {}
Protocol::~Protocol() = default;

// Gives "" when all went well, otherwise what was wrong. Files must come after those they import,
// as the pool builds them one at a time; those built before a failure stay learned.
std::string Protocol::learn(std::string_view descriptorFile) {
  pb::FileDescriptorSet set;
  if (!set.ParseFromArray(descriptorFile.data(), int(descriptorFile.size())) || !set.file_size()) return "no descriptor file";
  for (auto& file : set.file()) {
    // Makes it harmless to learn the same file twice.
    if (types_->pool.FindFileByName(file.name())) continue;
    Types::Errors errors;
    auto built = types_->pool.BuildFileCollectingErrors(file, &errors);
    if (!built) return errors.text;
    for (int i = 0; i < built->message_type_count(); ++i) types_->add(*built->message_type(i));
  }
  return "";
}

void Protocol::setNumber(int64_t number, const std::string& name) {
  // Kept both ways: reading goes from number to name, writing from name to number.
  types_->names[number] = name;
  types_->numbers[name] = number;
}

const std::string* Protocol::name(int64_t number) const { return get(types_->names, number); }

std::optional<int64_t> Protocol::number(std::string_view name) const {
  auto known = get(types_->numbers, name);
  return known ? std::optional(*known) : std::nullopt;
}

bool Protocol::knows(std::string_view name) const { return get(types_->byName, name); }

std::string Protocol::encode(std::string_view name, const Value& body) const {
  std::string bytes;
  // The outermost message is written as it stands; only fields inside it are packed into carriers.
  // It counts as depth 1.
  types_->write(types_->type(name), body, bytes, 1);
  return bytes;
}

// Throws if the name isn't registered or the bytes are broken, so there is never half a result. A
// carrier decoded by its own name isn't unpacked.
Value Protocol::decode(std::string_view name, std::string_view bytes) const {
  auto& type = types_->type(name);
  Value::Table table;
  types_->read(type, bytes, table, 1);
  return types_->made(type, std::move(table));
}
