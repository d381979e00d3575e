#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The program's files: those it reads, found by name through the search paths, and those it keeps.
class Files {
 public:
  /// Adds a folder to the end of the search paths, or before all others.
  static void addSearchPath(const std::string& folder, bool inFront = false);
  static void clearSearchPaths();

  /// Where the file or folder of that name is: in the first search path that has it, else as the name says; "" if nowhere.
  static std::string fullPath(const std::string& name);
  /// All files of that name, in the order of the search paths; with absolute paths, which aren't searched for again.
  static std::vector<std::string> fullPaths(const std::string& name);
  static bool exists(const std::string& name) { return !fullPath(name).empty(); }
  /// The whole file, or nothing if it can't be read.
  static std::optional<std::string> read(const std::string& name);
  /// The names of the files in a folder, sorted.
  static std::vector<std::string> list(const std::string& folder);

  /// The folder for what the program keeps, ending in "/". Unless set it is the system's place for it, or the next one beside that while
  /// another run of the program has it. Where none can be written it is a temporary one; throws a runtime_error if there is none either.
  static const std::string& writableDir();
  static void setWritableDir(const std::string& folder);
  /// Keeps things in a new folder that goes when the program ends.
  static void useTemporaryDir();
  /// The name of the folder at the system's place: "client", "client-2" for a second run beside the first, and so on.
  static const std::string& home();
  /// Another name for it, so that a run has things of its own. Only before the first use.
  static void setHome(const std::string& name);
  /// Writes a file at a full path. Whatever happens meanwhile, the old or the new content is there afterwards.
  static bool write(const std::string& path, std::string_view content);
  /// Lets two folders at full paths change places, once what was written to them is safe on the disk. Where the file system can't do that in
  /// one step, `other` is gone for a moment.
  static bool exchange(const std::string& one, const std::string& other);
  /// Puts `other` back if the program was ended in that moment.
  static void endExchange(const std::string& other);
  /// Removes a folder at a full path with all it holds; true if it's gone.
  static bool removeDir(const std::string& path);
};
