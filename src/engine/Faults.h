#pragma once
#include <string>

// Faults of the program that it gets over. They are logged; tests and the walk listen, and fail by them.

/// A message that nobody knows was to be sent or heard.
void tellFault(const std::string& what);
/// Hears of these, and of each exception that ended a callback.
inline void (*onFault)(const std::string& what) = nullptr;

/// A picture ("texture") or a look isn't there.
void tellMissing(const std::string& kind, std::string_view name);
/// Hears of these. Only the walk listens: tests run without pictures and skin.
inline void (*onMissing)(const std::string& what) = nullptr;
