#pragma once
#include <exception>
#include <string>

/// Writes "==" and the text to the console and the text to the log file; does nothing unless logging is on.
/// Passwords and tokens never go through here.
void cclog(const std::string& text);
/// The same with a printf format.
void cclog(const char* format, ...) __attribute__((format(printf, 1, 2)));

/// Switches the debug log on or off and names its file, which is emptied at the first line of a run.
void setLogging(bool on, const std::string& file = "");

/// True if lines are written: asked before a costly one is put together.
bool isLogging();

/// Logs an error that ended one callback while the program goes on.
void reportError(const std::string& where, const std::string& what);

/// Runs one callback; an exception ends it alone and is reported.
template <class F> void guarded(const char* where, F&& f) {
  try {
    f();
  } catch (const std::exception& error) { reportError(where, error.what()); }
}
