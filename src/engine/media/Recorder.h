#pragma once
#include <memory>
#include <string>

#include "engine/media/Mp3File.h"

/// Records the microphone into an MP3 file.
class Recorder {
 public:
  static constexpr int kRate = 16000;
  Recorder() = default;
  ~Recorder() { cancel(); }
  Recorder(const Recorder&) = delete;

  /// Starts a recording at a full path; false and a log line if there is no microphone or no file.
  bool start(const std::string& path);
  /// Takes what the microphone heard since the last call; to be called in every frame. Gives its loudness, 0 to 32767, or
  /// below 0 when there is nothing new.
  int update();
  /// Ends the recording; true if its file is there.
  bool finish();
  /// Ends it and leaves no file.
  void cancel();
  bool recording() const { return file_ != nullptr; }

 private:
  void close();
  unsigned microphone_ = 0;
  std::string path_;
  std::unique_ptr<Mp3File> file_;
};
