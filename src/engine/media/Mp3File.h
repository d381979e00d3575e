#pragma once
#include <cstdint>
#include <cstdio>
#include <memory>
#include <string>
#include <vector>

struct lame_global_struct;

/// Writes 16-bit mono sound into an MP3 file, small enough for a voice message.
class Mp3File {
 public:
  /// Throws a runtime_error if the file can't be made.
  Mp3File(const std::string& path, int rate);
  void add(const std::vector<int16_t>& samples);
  /// Writes what is left; the file is whole afterwards. False if something couldn't be written.
  bool finish();

 private:
  void write(int bytes);
  std::unique_ptr<lame_global_struct, int (*)(lame_global_struct*)> encoder_;
  std::unique_ptr<FILE, int (*)(FILE*)> file_;
  std::vector<uint8_t> buffer_;
  bool good_ = true;
};
