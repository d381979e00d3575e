#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <vector>

struct AVFrame;
struct SwrContext;

/// Makes decoded sound of any kind into what the mixer plays: 16-bit stereo at one rate.
class SoundConverter {
 public:
  static constexpr int kRate = 44100;

  /// Adds a piece of sound to the samples; false if its kind can't be converted. Each piece may be of another kind than the last one.
  bool add(const AVFrame& piece, std::vector<int16_t>& samples);

 private:
  std::unique_ptr<SwrContext, void (*)(SwrContext*)> rate_{nullptr, [](SwrContext* rate) { free(rate); }};
  std::array<int, 3> kind_{};  // that it was made for: channels, rate and format
  static void free(SwrContext* rate);
};
