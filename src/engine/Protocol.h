#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Log.h"
#include "engine/Value.h"

/// The messages of a protocol, learnt at run time: their layouts from descriptor files, their numbers from a table.
/// Turns `Value` trees into protocol-buffer bytes and back. A field that wasn't sent is absent from the tree.
///
/// A nested message of the type "DynamicMessage" carries another in `cmd` (its number) and `context` (its bytes). In a tree
/// the carried message stands in its place, with its name in the field `action`.
class Protocol {
 public:
  /// Trees and bytes nested deeper than this are refused.
  static constexpr int maxDepth = 100;

  /// Hears of each field that is left out, since its message lacks it: logged, and an error in tests.
  static inline void (*onUnknownField)(const std::string& what) = cclog;
  /// Hears of each field that is read from a decoded message though no such message has it. Only tests listen, and fail by it.
  static inline void (*onUnknownRead)(const std::string& what) = nullptr;

  Protocol();
  ~Protocol();

  /// Learns the layouts of one descriptor file. Returns what is wrong with it, or "": it may need another that comes later.
  std::string learn(std::string_view descriptorFile);
  /// Tells the number of a message; the last word on a number or a name counts.
  void setNumber(int64_t number, const std::string& name);

  /// The name of that number, or null.
  const std::string* name(int64_t number) const;
  std::optional<int64_t> number(std::string_view name) const;
  /// True if the layout of that message is known.
  bool knows(std::string_view name) const;

  /// The bytes of a body. Throws `std::runtime_error` if the message is unknown or the tree doesn't fit its layout;
  /// fields that the message lacks are logged and left out.
  std::string encode(std::string_view name, const Value& body) const;
  /// The tree of a body. Throws `std::runtime_error` if the message is unknown or the bytes are broken.
  Value decode(std::string_view name, std::string_view bytes) const;

 private:
  struct Types;
  std::shared_ptr<Types> types_;
};
