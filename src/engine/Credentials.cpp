#include "engine/Credentials.h"

#include <libsecret/secret.h>

#include <memory>
#include <vector>

#include "engine/Files.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/MainThread.h"

namespace {
/// All secrets are one item of the keyring, a JSON table.
const SecretSchema kSchema{"client.credentials", SECRET_SCHEMA_DONT_MATCH_NAME, {{"of", SECRET_SCHEMA_ATTRIBUTE_STRING}}};

/// Which item belongs to this run.
std::string item() { return Files::home() == "client" ? "game" : Files::home(); }

enum class Keyring { Unknown, Open, None } keyring = Keyring::Unknown;
Value secrets = Value::table();
std::vector<std::function<void()>> waiting;  // for the keyring
int calls = 0;        // under way
bool unsaved = false;

/// Lets the keyring's answers in while one is awaited.
void listen() {
  while (g_main_context_iteration(nullptr, false)) {}
  if (calls > 0) MainThread::post(listen);
}

void began() {
  if (calls++ == 0) MainThread::post(listen);
}

/// Notes the end of a call; false and a log line if it failed.
bool ended(GError* error) {
  --calls;
  const std::unique_ptr<GError, void (*)(GError*)> owner(error, g_error_free);
  if (error) cclog("no keyring, secrets stay in memory: %s", error->domain == G_SPAWN_ERROR ? "the desktop has none" : error->message);
  return !error;
}

void save() {
  if (keyring != Keyring::Open || calls > 0 || !std::exchange(unsaved, false)) return;
  began();
  const auto stored = [](GObject*, GAsyncResult* result, void*) {
    GError* error = nullptr;
    secret_password_store_finish(result, &error);
    if (ended(error)) save();
  };
  secret_password_store(&kSchema, SECRET_COLLECTION_DEFAULT, "Game accounts", toJson(secrets).c_str(), nullptr, stored, nullptr, "of", item().c_str(), nullptr);
}

void loaded(GObject*, GAsyncResult* result, void*) {
  GError* error = nullptr;
  const std::unique_ptr<char, void (*)(char*)> text(secret_password_lookup_finish(result, &error), secret_password_free);
  keyring = ended(error) ? Keyring::Open : Keyring::None;
  if (!text && keyring == Keyring::Open) {
    GList* locked = secret_password_search_sync(&kSchema, SECRET_SEARCH_NONE, nullptr, nullptr, "of", item().c_str(), nullptr);
    if (locked) keyring = Keyring::None;  // nobody unlocked it: what it holds must not be replaced
    g_list_free_full(locked, g_object_unref);
  }
  if (text)
    for (auto& field : fromJson(text.get(), "the keyring's item").fields())
      if (!secrets.has(field.name.text())) secrets.set(field.name.text(), field.value);
  save();
  for (auto& callback : std::exchange(waiting, {})) callback();
}
}  // namespace

void Credentials::load() {
  began();
  secret_password_lookup(&kSchema, nullptr, loaded, nullptr, "of", item().c_str(), nullptr);
}

void Credentials::whenRead(std::function<void()> callback) {
  if (keyring == Keyring::Unknown) waiting.push_back(std::move(callback));
}

std::string Credentials::get(const std::string& name) { return secrets[name].text(); }

void Credentials::set(const std::string& name, const std::string& secret) {
  if (get(name) == secret) return;
  secrets.set(name, secret);  // an emptied one stays, so that what is loaded later doesn't bring it back
  unsaved = true;
  if (keyring == Keyring::Open && calls == 0) load();  // a keyring that was still locked may hold others
}
