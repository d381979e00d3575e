#pragma once
#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/Pixels.h"
#include "engine/media/SoundConverter.h"

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVPacket;
struct SwsContext;

/// Reads pictures and sound out of a film. Times in seconds from its start.
class FilmReader {
 public:
  static constexpr int kRate = SoundConverter::kRate;  // of the sound, which is 16-bit stereo

  /// Opens a film at a full path; throws a runtime_error if it has no picture that can be read.
  explicit FilmReader(const std::string& path);
  ~FilmReader();

  double duration() const;
  /// Decodes all up to `needed`, and a little on the way to `wanted`, so that no single frame waits long.
  void read(double needed, double wanted);
  /// Makes the picture of that time the present one; false once the film is over by then.
  bool show(double seconds);
  const Pixels& picture() const { return picture_; }
  /// The sound read since the last call.
  std::vector<int16_t> takeSound() { return std::exchange(sound_, {}); }
  /// The time at which the sound read so far ends.
  double soundEnd() const { return soundEnd_; }
  void seek(double seconds);

 private:
  template <class T> using Owned = std::unique_ptr<T, void (*)(T*)>;
  struct Track {
    int index = -1;
    double unit = 0;  // seconds of one tick of its times
    Owned<AVCodecContext> decoder;
  };
  struct Picture {
    double time;
    Owned<AVFrame> frame;
  };
  Track open(int kind);
  void decode(Track& track, const AVPacket* packet);
  void keepSound(const AVFrame& frame, double time);
  void convert(const AVFrame& frame);

  Owned<AVFormatContext> file_;
  Track film_, voice_;
  Owned<SwsContext> colors_;
  SoundConverter converter_;
  std::deque<Picture> ahead_;
  bool read_ = false;  // to its end
  double start_ = 0;   // the file's own time at the film's start
  double end_ = 0, from_ = 0, soundEnd_ = 0;
  Pixels picture_;
  std::vector<int16_t> sound_;
};
