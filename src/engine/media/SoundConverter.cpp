/*
 * Runs each frame through a resampler kept between calls and appends interleaved left and right
 * values to the caller's vector; a frame with another channel count, rate or format gets a new
 * resampler first.
 */
#include "engine/media/SoundConverter.h"

#include <algorithm>

extern "C" {
#include <libavutil/channel_layout.h>
#include <libavutil/frame.h>
#include <libswresample/swresample.h>
}

void SoundConverter::free(SwrContext* rate) { swr_free(&rate); }

bool SoundConverter::add(const AVFrame& piece, std::vector<int16_t>& samples) {
  const std::array kind{piece.ch_layout.nb_channels, piece.sample_rate, piece.format};
  if (!rate_ || kind != kind_) {
    kind_ = kind;
    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO, own = piece.ch_layout;
    SwrContext* rate = nullptr;
    swr_alloc_set_opts2(&rate, &stereo, AV_SAMPLE_FMT_S16, kRate, &own, AVSampleFormat(piece.format), piece.sample_rate, 0, nullptr);
    rate_.reset(rate);
    if (!rate || swr_init(rate) < 0) return false;
  }
  const size_t before = samples.size();
  // An upper bound in samples per channel, counting those still held from earlier pieces. The
  // vector grows by two values for each and is then cut to what really came.
  const int room = swr_get_out_samples(rate_.get(), piece.nb_samples);
  if (room <= 0) return true;
  samples.resize(before + size_t(room) * 2);
  auto* to = reinterpret_cast<uint8_t*>(samples.data() + before);
  const int got = swr_convert(rate_.get(), &to, room, const_cast<const uint8_t**>(piece.extended_data), piece.nb_samples);
  samples.resize(before + size_t(std::max(got, 0)) * 2);
  return true;
}
