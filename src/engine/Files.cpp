/*
 * Finds readable files through an ordered list of folders and looks after the one folder that the
 * program writes to. Reading and listing go through `fullPath`, while writing, exchanging and
 * removing take their paths as given. The writable folder is settled at the first call of
 * `writableDir`, unless it was set before. The search paths, the remembered names and the folder
 * are static and unguarded, so calls that use them mustn't overlap on several threads.
 */
#include "engine/Files.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <unordered_map>

namespace fs = std::filesystem;

namespace {
std::vector<std::string> searchPaths;
// Holds only hits in the search paths, never misses, so a file that appears later is still found.
// Entries aren't checked again, which is why new paths and `removeDir` empty the map.
std::unordered_map<std::string, std::string> found;  // names asked for before
std::string writable, homeName = "client";

std::string withSlash(std::string folder) {
  // An empty folder stays empty: a lone slash would mean the root, while "" looks from the working
  // directory.
  if (!folder.empty() && !folder.ends_with('/')) folder += '/';
  return folder;
}

bool present(const std::string& path) { return access(path.c_str(), R_OK) == 0; }

/// Makes sure that what was written or renamed survives a power cut.
bool sync(const std::string& path) {
  // Opening for reading is enough for fsync, and works for folders as well as files.
  const int file = open(path.c_str(), O_RDONLY);
  const bool done = file >= 0 && fsync(file) == 0;
  if (file >= 0) close(file);
  return done;
}

/// Where a folder waits while another one takes its place.
fs::path asideOf(const std::string& folder) { return (fs::path(folder) / "").parent_path() += ".old"; }

/// The system's folder of that name; "" if it can't be made.
std::string systemDir(const std::string& name) {
  if (const char* place = std::getenv("XDG_DATA_HOME"); place && !*place) unsetenv("XDG_DATA_HOME");  // means the same; SDL would go to the root folder
  const std::unique_ptr<char, void (*)(void*)> folder(SDL_GetPrefPath("", name.c_str()), SDL_free);
  return folder ? folder.get() : "";
}

enum class Claim { Ours, Taken, Unwritable };
/// Takes a folder for this run alone; the system gives it back when the program ends, however it does.
Claim claim(const std::string& folder) {
  // The lock lives as long as this descriptor, so it stays open on success. O_CLOEXEC keeps a
  // program started from here from holding the folder on.
  const int lock = open((folder + "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (lock < 0) return Claim::Unwritable;
  if (flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return Claim::Ours;  // some file systems know no locks
  close(lock);
  return Claim::Taken;
}
}  // namespace

void Files::addSearchPath(const std::string& folder, bool inFront) {
  searchPaths.insert(inFront ? searchPaths.begin() : searchPaths.end(), withSlash(folder));
  found.clear();
}

void Files::clearSearchPaths() {
  searchPaths.clear();
  found.clear();
}

std::string Files::fullPath(const std::string& name) {
  if (name.empty()) return "";
  if (auto known = found.find(name); known != found.end()) return known->second;
  if (name[0] != '/')
    for (auto& folder : searchPaths)
      if (present(folder + name)) return found[name] = folder + name;
  return present(name) ? name : "";
}

std::vector<std::string> Files::fullPaths(const std::string& name) {
  std::vector<std::string> paths;
  // A name that begins with "/" skips the search paths and can only give itself.
  if (!name.empty() && name[0] != '/')
    for (auto& folder : searchPaths)
      if (present(folder + name)) paths.push_back(fs::absolute(folder + name));
  if (!name.empty() && present(name)) paths.push_back(fs::absolute(name));
  return paths;
}

std::optional<std::string> Files::read(const std::string& name) {
  const std::string path = fullPath(name);
  std::ifstream file(path, std::ios::binary);
  // A folder can be opened as a stream too, so it is ruled out here. An empty file gives an empty
  // text, not nothing.
  if (path.empty() || !file || fs::is_directory(path)) return {};
  return (std::ostringstream() << file.rdbuf()).str();
}

std::vector<std::string> Files::list(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (auto& entry : fs::directory_iterator(fullPath(folder), error)) names.push_back(entry.path().filename());
  std::sort(names.begin(), names.end());
  return names;
}

const std::string& Files::writableDir() {
  const std::string name = homeName;
  // Ends once `writable` is set. If "client" is taken, the second round tries "client-2"; a folder
  // that can't be written leads to the temporary one at once.
  for (int run = 1; writable.empty(); run++) {
    homeName = run == 1 ? name : name + "-" + std::to_string(run);
    const std::string folder = systemDir(homeName);
    const auto claimed = folder.empty() ? Claim::Unwritable : claim(folder);
    if (claimed == Claim::Ours) setWritableDir(folder);
    if (claimed == Claim::Unwritable) useTemporaryDir();
  }
  return writable;
}

void Files::useTemporaryDir() {
  std::error_code error;
  std::string folder = (fs::temp_directory_path(error) / "client-XXXXXX").string();
  // Replaces the X's in `folder` itself with a free name and makes the folder.
  if (!mkdtemp(folder.data())) throw std::runtime_error("there is no folder that the game can write to");
  // The static's destructor removes the folder at an orderly end of the program.
  static struct Passing {
    std::string folder;
    ~Passing() { removeDir(folder); }
  } passing;
  passing.folder = folder;
  setWritableDir(folder);
}

const std::string& Files::home() {
  writableDir();
  return homeName;
}

void Files::setHome(const std::string& name) { homeName = name; }

void Files::setWritableDir(const std::string& folder) {
  std::error_code error;
  fs::create_directories(folder, error);
  writable = withSlash(folder);
}

bool Files::write(const std::string& path, std::string_view content) {
  // The content goes to a neighbour first and is synced before the rename, which swaps it in as
  // one step. In the other order a power cut could leave the new name with unfinished content.
  const std::string fresh = path + ".new";
  std::ofstream file(fresh, std::ios::binary | std::ios::trunc);
  file.write(content.data(), std::streamsize(content.size()));
  file.close();
  if (!file || !sync(fresh) || std::rename(fresh.c_str(), path.c_str()) != 0) return false;
  sync(fs::path(path).parent_path().empty() ? "." : fs::path(path).parent_path().string());
  return true;
}

bool Files::exchange(const std::string& one, const std::string& other) {
  // Any descriptor on a file system serves syncfs, which flushes all of it, so the files needn't
  // be synced singly.
  const int folder = open(one.c_str(), O_RDONLY | O_DIRECTORY);
  const bool written = folder >= 0 && syncfs(folder) == 0;
  if (folder >= 0) close(folder);
  if (!written) return false;
  if (renameat2(AT_FDCWD, one.c_str(), AT_FDCWD, other.c_str(), RENAME_EXCHANGE) == 0) return true;
  // Clears what an earlier exchange left behind, so that the name for setting aside is free.
  endExchange(other);
  const auto aside = asideOf(other);
  if (std::rename(other.c_str(), aside.c_str()) != 0) return false;
  const bool done = std::rename(one.c_str(), other.c_str()) == 0;
  // The last rename may change errno, but the caller should learn why the second one failed.
  const int why = errno;
  std::rename(aside.c_str(), (done ? one : other).c_str());
  errno = why;
  return done;
}

void Files::endExchange(const std::string& other) {
  std::error_code error;
  // If `other` is there, the folder set aside is a leftover and goes; if not, it is the only copy
  // and moves back.
  if (fs::exists(other, error)) fs::remove_all(asideOf(other), error);
  else fs::rename(asideOf(other), other, error);
}

bool Files::removeDir(const std::string& path) {
  std::error_code error;
  fs::remove_all(path, error);
  found.clear();
  // Looks at the path itself, not at where it leads, so a dangling link counts as still there.
  return !fs::exists(fs::symlink_status(path, error));
}
