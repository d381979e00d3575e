/*
 * Installs a downloaded zip archive over the present package so that a failure on the way leaves
 * the package alone. `installPackage` builds the complete new folder aside, from hard links to the
 * present files plus the unpacked entries, and exchanges the folders as its last real step. Names,
 * file types and sizes are checked entry by entry, and whatever is wrong leaves as an exception.
 */
#include "game/Logic/PackageInstaller.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>

#include <filesystem>
#include <memory>
#include <system_error>

#include "engine/Files.h"

namespace fs = std::filesystem;

namespace {
constexpr std::string_view kRoot = "package/";
constexpr uint64_t kBlock = 4096;  // bytes that an empty file takes

using Archive = std::unique_ptr<zip_t, void (*)(zip_t*)>;
using Entry = std::unique_ptr<zip_file_t, int (*)(zip_file_t*)>;

[[noreturn]] void refuse(const std::string& what) { throw std::runtime_error("the package is refused: " + what); }
// Takes its reason from `errno`, so call it straight after the call that failed. A system_error is
// a runtime_error too: a caller that tells the two apart must catch it first.
[[noreturn]] void fail(const std::string& what) { throw std::system_error(errno, std::generic_category(), what); }

/// The path below the root that an entry's name stands for; refuses names that could lead elsewhere.
std::string pathOf(const std::string& name) {
  if (!name.starts_with(kRoot) || name.find('\\') != name.npos) refuse(name);
  const std::string path = name.substr(kRoot.size());
  // Looks at whole parts of the path, so "package/a..b" passes while "package/a/../b" is refused.
  for (auto& part : fs::path(path))
    if (part == ".." || part == ".") refuse(name);
  // "package//etc/x" leaves "/etc/x", and joining an absolute path to a folder with `/` would drop
  // the folder.
  if (path.starts_with('/')) refuse(name);
  return path;
}

// The high 16 bits hold the Unix mode: 0100644 is a file and passes, 0120777 is a symbolic link
// and doesn't. Type 0 comes from archives that record no mode.
bool isPlain(zip_t* archive, zip_uint64_t index) {
  zip_uint32_t attributes = 0;
  zip_file_get_external_attributes(archive, index, 0, nullptr, &attributes);
  const auto type = (attributes >> 16) & S_IFMT;
  return type == 0 || type == S_IFREG || type == S_IFDIR;
}

/// Writes one entry to a new file; gives the bytes written.
uint64_t unpack(zip_t* archive, zip_uint64_t index, const fs::path& to, uint64_t room) {
  const Entry entry(zip_fopen_index(archive, index, 0), zip_fclose);
  if (!entry) refuse(zip_strerror(archive));
  fs::create_directories(to.parent_path());
  fs::remove(to);  // it may share its content with the present file
  // With O_EXCL the file must be new, so nothing is ever written through a name that still exists.
  const int file = open(to.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_NOFOLLOW, 0644);
  if (file < 0) fail("can't make " + to.string());
  // Closes the file on each way out, exceptions included.
  const std::unique_ptr<const int, void (*)(const int*)> closing(&file, [](const int* f) { close(*f); });
  char buffer[65536];
  uint64_t written = 0;
  for (zip_int64_t got; (got = zip_fread(entry.get(), buffer, sizeof buffer)) != 0; written += uint64_t(got)) {
    if (got < 0) refuse("damaged " + to.filename().string());
    // Counts the bytes that really come out, before they are written, instead of believing the
    // size the archive states.
    if (written + uint64_t(got) > room) refuse("too large");
    for (ssize_t at = 0, done; at < got; at += done)  // a disk that fills up takes a part first, and only then says why
      if ((done = write(file, buffer + at, size_t(got - at))) <= 0) fail("can't write " + to.string());
  }
  return written;
}

// Hard links make the copy quick and take hardly any space, but a file must then be replaced,
// never written in place: `unpack` removes it first.
void copyFolder(const fs::path& from, const fs::path& to) {
  const auto all = fs::copy_options::recursive | fs::copy_options::skip_symlinks;
  std::error_code error;
  fs::copy(from, to, all | fs::copy_options::create_hard_links, error);
  if (!error) return;  // where files can't share their content, they are copied
  // The first try may have linked a part, and the plain copy would fail on files that are already
  // there.
  fs::remove_all(to);
  fs::copy(from, to, all);
}
}  // namespace

void installPackage(const std::string& archiveFile, const std::string& package, const std::string& aside, uint64_t room) {
  int error = 0;
  const Archive archive(zip_open(archiveFile.c_str(), ZIP_RDONLY, &error), zip_discard);
  const zip_int64_t count = archive ? zip_get_num_entries(archive.get(), 0) : 0;
  if (count <= 0) refuse("no archive");

  const fs::path fresh = fs::path(aside) / "new";
  // A run that was broken off may have left its folder here.
  fs::remove_all(fresh);
  fs::create_directories(package);
  fs::create_directories(aside);
  // The slash at the end makes the path mean the folder itself even if `package` is a symbolic
  // link, which the copy would otherwise skip.
  copyFolder(fs::path(package) / "", fresh);
  for (zip_int64_t i = 0; i < count; ++i) {
    const char* name = zip_get_name(archive.get(), zip_uint64_t(i), 0);
    if (!name) refuse("an entry without a name");
    const std::string path = pathOf(name);
    if (!isPlain(archive.get(), zip_uint64_t(i))) refuse(std::string(name) + " is a link");
    if (path.empty() || path.ends_with('/')) continue;  // folders come with their files
    // Keeps the unsigned `room` from wrapping round. With 10000 left, an empty file leaves 5904; a
    // file of 5000 bytes then has 1808 after its block and is refused.
    if (room < kBlock) refuse("too large");
    room -= kBlock;
    room -= unpack(archive.get(), zip_uint64_t(i), fresh / path, room);
  }
  if (!Files::exchange(fresh, package)) fail("the folders can't change places");
  // After the exchange this folder holds the old package.
  fs::remove_all(fresh);
}
