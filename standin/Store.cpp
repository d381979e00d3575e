/*
 * Keeps named records as JSON texts in one SQLite table, with a copy in memory that tells which of
 * them have changed. The constructor tries one file name after another until a file can be locked,
 * checked and read whole. Errors of SQLite travel as Failure, whose code decides whether the next
 * name is tried, the file is renamed or the constructor gives up. write() catches them itself, so
 * that a failed write leaves the copy in memory as it was.
 */
#include "Store.h"

#include <sqlite3.h>

#include <filesystem>
#include <set>
#include <stdexcept>

#include "engine/Json.h"
#include "engine/Log.h"

namespace fs = std::filesystem;

namespace {
constexpr int kPatience = 2000;  // milliseconds for the last stand-in to end

struct Failure : std::runtime_error {
  // The low byte is the primary code, so that extended ones compare equal: 261 & 0xff is 5,
  // SQLITE_BUSY. The message is copied here, while the connection that owns it is still open.
  Failure(sqlite3* file, int code) : std::runtime_error(file ? sqlite3_errmsg(file) : sqlite3_errstr(code)), code(code & 0xff) {}
  int code;
};

/// A command with places for texts.
class Statement {
 public:
  Statement(sqlite3* file, const char* sql) : file_(file) { check(sqlite3_prepare_v2(file, sql, -1, &statement_, nullptr)); }
  ~Statement() { sqlite3_finalize(statement_); }
  Statement(const Statement&) = delete;

  void run(const std::string& name, const std::string& record) {
    for (int place = 1; auto* text : {&name, &record}) check(sqlite3_bind_text(statement_, place++, text->data(), int(text->size()), SQLITE_TRANSIENT));
    check(sqlite3_step(statement_));
    check(sqlite3_reset(statement_));
  }
  bool next() { return check(sqlite3_step(statement_)) == SQLITE_ROW; }
  std::string text(int column) const {
    const auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
    // The bytes are counted after the text was asked for, so the length is that of the UTF-8 form.
    // A NULL column gives an empty text.
    return {bytes ? bytes : "", size_t(sqlite3_column_bytes(statement_, column))};
  }

 private:
  int check(int code) const {
    if (code != SQLITE_OK && code != SQLITE_ROW && code != SQLITE_DONE) throw Failure(file_, code);
    return code;
  }
  sqlite3* file_;
  sqlite3_stmt* statement_ = nullptr;
};

/// The path with a number that isn't taken yet.
std::string free(const std::string& path) {
  for (int n = 1;; ++n)
    if (const auto other = path + std::to_string(n); !fs::exists(other)) return other;
}
}  // namespace

void Store::Close::operator()(sqlite3* file) const { sqlite3_close(file); }

Store::Store(const std::string& path) {
  if (const auto folder = fs::path(path).parent_path(); !folder.empty()) fs::create_directories(folder);
  const std::set<int> unreadable{SQLITE_NOTADB, SQLITE_CORRUPT, SQLITE_ERROR, SQLITE_MISMATCH, SQLITE_FORMAT};
  // The number grows only past a file in use: "game", "game-2", "game-3". After a file was put
  // aside the same name is tried again, and begins a new file.
  for (int number = 1; !file_;) {
    const auto name = number == 1 ? path : path + "-" + std::to_string(number);
    try {
      open(name);
    } catch (const Failure& failure) {
      // open() fills both before it has finished. The loop would take a file left here for a good
      // one, and it must be closed before it is renamed.
      file_.reset();
      records_.clear();
      if (failure.code == SQLITE_BUSY) {
        cclog("%s is in use", name.c_str());
        ++number;
      } else if (unreadable.contains(failure.code)) {
        const auto aside = free(name + ".unreadable");
        cclog("%s can't be read (%s), it is %s now", name.c_str(), failure.what(), aside.c_str());
        fs::rename(name, aside);
        putAside_ = true;
        // SQLite would otherwise apply the old journal to the new file of that name.
        if (fs::exists(name + "-journal")) fs::rename(name + "-journal", aside + "-journal");
      } else {
        throw std::runtime_error(name + ": " + failure.what());
      }
    }
  }
}

void Store::open(const std::string& path) {
  sqlite3* file = nullptr;
  const int code = sqlite3_open(path.c_str(), &file);
  // Taken over before the code is looked at, since a failed open can also leave a handle that must
  // be closed.
  file_.reset(file);
  if (code != SQLITE_OK) throw Failure(file, code);
  sqlite3_busy_timeout(file, kPatience);
  run("PRAGMA locking_mode = EXCLUSIVE");  // from the first transaction until the end
  // Takes the lock at once; with the exclusive mode it outlasts the COMMIT. Another holder makes
  // this fail with SQLITE_BUSY after kPatience.
  run("BEGIN EXCLUSIVE");
  run("CREATE TABLE IF NOT EXISTS kept (name TEXT PRIMARY KEY, record TEXT) WITHOUT ROWID");
  run("COMMIT");
  Statement check(file, "PRAGMA quick_check"), all(file, "SELECT name, record FROM kept");
  if (check.next(); check.text(0) != "ok") throw Failure(nullptr, SQLITE_CORRUPT);
  while (all.next()) {
    Value record = fromJson(all.text(1), all.text(0));
    // One record that can't be parsed makes the whole file count as unreadable.
    if (record.isNothing()) throw Failure(nullptr, SQLITE_CORRUPT);
    records_[all.text(0)] = std::move(record);
  }
  path_ = path;
}

void Store::run(const char* sql) {
  if (const int code = sqlite3_exec(file_.get(), sql, nullptr, nullptr, nullptr); code != SQLITE_OK) throw Failure(file_.get(), code);
}

bool Store::write(const Records& now) {
  Records changed;
  for (auto& [name, record] : now)
    if (const auto old = records_.find(name); old == records_.end() || !(old->second == record)) changed[name] = record;
  if (changed.empty()) return true;
  try {
    run("BEGIN");
    Statement put(file_.get(), "INSERT OR REPLACE INTO kept VALUES (?, ?)");
    for (auto& [name, record] : changed) put.run(name, toJson(record));
    run("COMMIT");
    // Only after the COMMIT: if anything fails before, the next call finds the same differences
    // again.
    for (auto& [name, record] : changed) records_[name] = std::move(record);
    return true;
  } catch (const Failure& failure) {
    cclog("the game can't be written down: %s", failure.what());
    sqlite3_exec(file_.get(), "ROLLBACK", nullptr, nullptr, nullptr);
    return false;
  }
}
