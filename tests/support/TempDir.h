#pragma once
#include <stdlib.h>

#include <filesystem>
#include <string>

/// An empty folder that goes with the test.
struct TempDir {
  std::string path = (std::filesystem::temp_directory_path() / "client-test-XXXXXX").string();
  TempDir() { path = std::string(mkdtemp(path.data())) + "/"; }
  TempDir(const TempDir&) = delete;
  ~TempDir() {
    std::error_code error;
    std::filesystem::remove_all(path, error);
  }
};
