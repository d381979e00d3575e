#pragma once
#include <map>
#include <string>

#include "engine/Value.h"

/// The answers to one player's requests: a file a request, read when it is first asked for, changed as the game goes on.
/// What may stand in such a file: docs/standin.md.
class Answers {
 public:
  /// `values` are what texts like "$role.userId" stand for.
  explicit Answers(std::string folder = "", Value values = {}) : folder_(std::move(folder)), values_(std::move(values)) {}

  /// The answer to a request as its file has it; nothing if it has no file.
  const Value& of(const std::string& request);
  /// Puts an answer in the place of the file's.
  void put(const std::string& request, Value answer) { answers_[request] = std::move(answer); }
  /// Sets what "$name" stands for.
  void let(const std::string& name, Value value) { values_.set(name, std::move(value)); }

  /// A part of an answer with everything filled in. Throws `std::runtime_error` for a name that stands for nothing.
  Value fill(const Value& part);
  /// Changes answers: `changes` has the fields to set by the path of what has them.
  void change(const Value& changes);

 private:
  Value find(std::string path);
  Value changed(Value whole, std::string_view path, const Value& change);
  std::string folder_;
  Value values_;
  std::map<std::string, Value> answers_;
};
