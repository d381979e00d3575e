/*
 * Writes log lines to the console and to a file that is opened at the first line needing it, and
 * passes errors on to the hooks `onFault` and `onMissing`. The hooks are called even while logging
 * is off.
 */
#include "engine/Log.h"

#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <memory>

#include "engine/Faults.h"

namespace {
bool logging = false;
std::string fileName;
std::unique_ptr<FILE, int (*)(FILE*)> file(nullptr, std::fclose);
}  // namespace

void setLogging(bool on, const std::string& name) {
  logging = on;
  // An empty name keeps the present file. A new one closes it, and the next line opens its
  // successor.
  if (!name.empty() && name != fileName) {
    fileName = name;
    file.reset();
  }
}

bool isLogging() { return logging; }

void cclog(const std::string& text) {
  if (!logging) return;
  std::fprintf(stderr, "==%s\n", text.c_str());
  if (!file && !fileName.empty()) file.reset(std::fopen(fileName.c_str(), "w"));
  if (!file) return;
  std::fprintf(file.get(), "%s\n", text.c_str());
  // Flushed at once, so that the line survives a crash.
  std::fflush(file.get());
}

void cclog(const char* format, ...) {
  if (!logging) return;
  va_list args, again;
  va_start(args, format);
  // Measuring uses up the first argument list, so the actual print needs a copy.
  va_copy(again, args);
  std::string text(size_t(std::max(0, std::vsnprintf(nullptr, 0, format, args))), '\0');
  std::vsnprintf(text.data(), text.size() + 1, format, again);
  va_end(args);
  va_end(again);
  // Goes to the string overload, which doesn't read a "%" in the finished text as a format.
  cclog(text);
}

void reportError(const std::string& where, const std::string& what) {
  const std::string line(40, '-');
  cclog(line);
  cclog("ERROR: " + what + "\n");
  cclog("in " + where);
  cclog(line);
  if (onFault) onFault(what + ", in " + where);
}

void tellFault(const std::string& what) {
  cclog(what);
  if (onFault) onFault(what);
}

void tellMissing(const std::string& kind, std::string_view name) {
  const std::string what = "error:" + kind + ":" + std::string(name) + " not found";
  cclog(what);
  if (onMissing) onMissing(what);
}
