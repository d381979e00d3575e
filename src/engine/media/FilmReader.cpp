/*
 * Decodes a film bit by bit, on demand. read fetches packets and decode sorts what comes out:
 * pictures wait in ahead_, sound is converted into sound_. show then takes the pictures that are
 * due from the front and turns the last of them into picture_. Decoded times have start_ taken
 * off, and seek adds it back; from_ is the place sought, and what lies before it is dropped on the
 * way there.
 */
#include "engine/media/FilmReader.h"

#include <stdexcept>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

FilmReader::FilmReader(const std::string& path)
    : file_(nullptr, [](AVFormatContext* file) { avformat_close_input(&file); }), film_{-1, 0, {nullptr, nullptr}}, voice_{-1, 0, {nullptr, nullptr}},
      colors_(nullptr, sws_freeContext) {
  AVFormatContext* file = nullptr;
  if (avformat_open_input(&file, path.c_str(), nullptr, nullptr) < 0) throw std::runtime_error("not a film");
  file_.reset(file);
  if (avformat_find_stream_info(file, nullptr) < 0) throw std::runtime_error("a broken film");
  if (file->start_time != AV_NOPTS_VALUE) start_ = double(file->start_time) / AV_TIME_BASE;
  film_ = open(AVMEDIA_TYPE_VIDEO);
  if (film_.index < 0) throw std::runtime_error("no pictures that can be read");
  voice_ = open(AVMEDIA_TYPE_AUDIO);
}

FilmReader::~FilmReader() = default;

FilmReader::Track FilmReader::open(int kind) {
  Track track{-1, 0, {nullptr, [](AVCodecContext* decoder) { avcodec_free_context(&decoder); }}};
  const AVCodec* codec = nullptr;
  const int index = av_find_best_stream(file_.get(), AVMediaType(kind), -1, -1, &codec, 0);
  if (index < 0 || !codec) return track;
  const AVStream& stream = *file_->streams[index];
  track.decoder.reset(avcodec_alloc_context3(codec));
  track.decoder->thread_count = 0;  // as many as there are cores
  if (avcodec_parameters_to_context(track.decoder.get(), stream.codecpar) < 0 || avcodec_open2(track.decoder.get(), codec, nullptr) < 0) return track;
  // Set last, so that an index of 0 or more means an open decoder.
  track.index = index;
  track.unit = av_q2d(stream.time_base);
  return track;
}

// If the file tells no length, this is the end of the pictures decoded so far and grows with
// reading.
double FilmReader::duration() const { return file_->duration > 0 ? double(file_->duration) / AV_TIME_BASE : end_; }

void FilmReader::read(double needed, double wanted) {
  const auto behind = [this](double time) { return ahead_.empty() || ahead_.back().time < time; };
  int more = 8;  // packets; a frame of the game uses up one or two
  Owned<AVPacket> packet(av_packet_alloc(), [](AVPacket* packet) { av_packet_free(&packet); });
  // Packets for needed are read without a limit; the 8 are counted once needed is reached.
  while (!read_ && (behind(needed) || (more-- > 0 && behind(wanted)))) {
    if (av_read_frame(file_.get(), packet.get()) < 0) {
      // Without a packet the decoders hand out what they still hold back.
      decode(film_, nullptr);
      if (voice_.index >= 0) decode(voice_, nullptr);
      read_ = true;
      break;
    }
    if (packet->stream_index == film_.index) decode(film_, packet.get());
    if (packet->stream_index == voice_.index) decode(voice_, packet.get());
    av_packet_unref(packet.get());
  }
}

/// What a decoder makes of a packet, or, without one, of what it still holds. Broken packets are passed over.
void FilmReader::decode(Track& track, const AVPacket* packet) {
  if (avcodec_send_packet(track.decoder.get(), packet) < 0) return;
  for (;;) {
    Owned<AVFrame> frame(av_frame_alloc(), [](AVFrame* frame) { av_frame_free(&frame); });
    if (avcodec_receive_frame(track.decoder.get(), frame.get()) < 0) return;
    const double time = double(frame->best_effort_timestamp) * track.unit - start_;
    if (track.index != film_.index) {
      keepSound(*frame, time);
      continue;
    }
    const AVRational rate = av_guess_frame_rate(file_.get(), file_->streams[track.index], frame.get());
    // At 25 pictures a second, one at 2 ends at 2.04.
    end_ = time + (rate.num ? av_q2d(av_inv_q(rate)) : 0.01);
    // After seeking 10, of pictures at 9.96, 10 and 10.04 the last two stay, so that show(10)
    // finds its picture.
    if (time <= from_) ahead_.clear();  // on the way to the place that was sought
    ahead_.push_back({time, std::move(frame)});
  }
}

void FilmReader::keepSound(const AVFrame& frame, double time) {
  const double end = time + double(frame.nb_samples) / frame.sample_rate;
  // A piece that reaches beyond the place sought is kept whole.
  if (end <= from_) return;
  // No packet has the index -1, so later sound is passed over.
  if (!converter_.add(frame, sound_)) voice_.index = -1;  // the film goes on without it
  soundEnd_ = end;
}

bool FilmReader::show(double seconds) {
  const AVFrame* found = nullptr;
  Picture last{0, {nullptr, nullptr}};
  // Late pictures are skipped and just the last one is converted; with none due, the present one
  // stays. The small addition makes up for rounding.
  while (!ahead_.empty() && ahead_.front().time <= seconds + 0.0001) {
    last = std::move(ahead_.front());
    ahead_.pop_front();
    found = last.frame.get();
  }
  if (found) convert(*found);
  return !read_ || !ahead_.empty() || seconds < end_;
}

void FilmReader::convert(const AVFrame& frame) {
  // The old context is handed over: sws_getCachedContext gives it back if it still fits, else
  // frees it and makes another.
  colors_.reset(sws_getCachedContext(colors_.release(), frame.width, frame.height, AVPixelFormat(frame.format), frame.width, frame.height, AV_PIX_FMT_RGBA,
                                     SWS_BILINEAR, nullptr, nullptr, nullptr));
  if (!colors_) return;
  picture_.width = frame.width;
  picture_.height = frame.height;
  picture_.rgba.resize(size_t(frame.width) * size_t(frame.height) * 4);
  uint8_t* to[] = {picture_.rgba.data()};
  const int line[] = {frame.width * 4};
  sws_scale(colors_.get(), frame.data, frame.linesize, 0, frame.height, to, line);
}

void FilmReader::seek(double seconds) {
  from_ = std::max(seconds, 0.0);
  if (av_seek_frame(file_.get(), -1, int64_t((from_ + start_) * AV_TIME_BASE), AVSEEK_FLAG_BACKWARD) < 0) return;
  // Drops what the decoders hold from the old place. Once drained at the film's end, they would
  // also take no more packets without this.
  avcodec_flush_buffers(film_.decoder.get());
  if (voice_.index >= 0) avcodec_flush_buffers(voice_.decoder.get());
  ahead_.clear();
  sound_.clear();
  read_ = false;
}
