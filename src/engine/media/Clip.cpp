/*
 * Decodes an MP3 file into samples in memory: packets go to the decoder one by one, and the frames
 * it gives go through the converter, until there is enough, the file ends or the converter
 * refuses. Each FFmpeg object gets an owner as soon as it is made, so the early returns free them
 * too.
 */
#include "engine/media/Clip.h"

#include <memory>

#include "engine/media/SoundConverter.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace {
template <class T> using Owned = std::unique_ptr<T, void (*)(T*)>;
}  // namespace

std::vector<int16_t> readClip(const std::string& path, double most) {
  AVFormatContext* opened = nullptr;
  if (avformat_open_input(&opened, path.c_str(), av_find_input_format("mp3"), nullptr) < 0) return {};
  const Owned<AVFormatContext> file(opened, [](AVFormatContext* f) { avformat_close_input(&f); });
  const Owned<AVCodecContext> decoder(avcodec_alloc_context3(avcodec_find_decoder(AV_CODEC_ID_MP3)), [](AVCodecContext* d) { avcodec_free_context(&d); });
  const Owned<AVPacket> packet(av_packet_alloc(), [](AVPacket* p) { av_packet_free(&p); });
  const Owned<AVFrame> piece(av_frame_alloc(), [](AVFrame* f) { av_frame_free(&f); });
  if (file->nb_streams) decoder->pkt_timebase = file->streams[0]->time_base;  // else it complains of what is cut off at the start
  if (avcodec_open2(decoder.get(), nullptr, nullptr) < 0) return {};

  std::vector<int16_t> samples;
  SoundConverter converter;
  // Two numbers for each moment, left and right. It is checked between packets, so the result may
  // run a little over.
  const size_t room = size_t(most * SoundConverter::kRate) * 2;
  while (samples.size() < room && av_read_frame(file.get(), packet.get()) >= 0) {
    const bool sent = packet->stream_index == 0 && avcodec_send_packet(decoder.get(), packet.get()) == 0;
    av_packet_unref(packet.get());
    // One packet may give no frame or several.
    while (sent && avcodec_receive_frame(decoder.get(), piece.get()) == 0)
      if (!converter.add(*piece, samples)) return samples;
  }
  return samples;
}
