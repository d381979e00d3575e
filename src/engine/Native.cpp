/*
 * Joins the program and the phone in both directions. Calls out run at once through the one
 * installed shell, on the caller's thread. Calls in are posted to the main thread first and looked
 * up by name there.
 */
#include "engine/Native.h"

#include <unordered_map>

#include "engine/Log.h"
#include "engine/MainThread.h"

namespace {
Native::Shell shell;
std::unordered_map<std::string, std::function<void(const Native::Args&)>> callbacks;
}  // namespace

std::optional<std::string> Native::call(const std::string& target, const std::string& method, const Args& args) {
  return shell ? shell(target, method, args) : std::nullopt;
}

void Native::setShell(Shell s) { shell = std::move(s); }

void Native::on(const std::string& name, std::function<void(const Args&)> callback) { callbacks[name] = std::move(callback); }

void Native::onText(const std::string& name, std::function<void(const std::string&)> callback) {
  on(name, [callback = std::move(callback)](const Args& args) { callback(args.empty() ? "" : args[0]); });
}

void Native::notify(const std::string& name, const Args& args) {
  // Captures by copy, since the caller's texts may be gone by then. A name registered before this
  // runs is still found.
  MainThread::post([=] {
    const auto found = callbacks.find(name);
    if (found == callbacks.end()) return cclog("the native side called " + name + ", which nobody offers");
    const auto callback = found->second;  // a copy: it may be replaced meanwhile
    callback(args);
  });
}
