/*
 * Plays a film by keeping a clock and asking the reader for what belongs to it. Each tick while
 * playing moves the clock on, reads ahead, queues sound, lets the sound device correct the clock
 * and then shows the picture; when `show` returns false, the film ends. `play` opens the device
 * and `stop` gives it back, while the reader stays, so the last picture can still be drawn.
 */
#include "engine/widgets/Video.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/Canvas.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/media/FilmReader.h"

namespace {
constexpr double kAhead = 0.5;  // seconds read ahead, more than sound and pictures lie apart in a film
// Two channels of 16 bits, as `play` asks of the device, make 4 bytes for each moment of sound.
constexpr double kSoundSecond = FilmReader::kRate * 4;  // bytes
}  // namespace

Video::Video() { setTicking(true); }

Video::~Video() { stop(); }

bool Video::open(const std::string& file) {
  stop();
  time_ = 0;
  try {
    reader_ = std::make_unique<FilmReader>(Files::fullPath(file));
    return true;
  } catch (const std::runtime_error& error) {
    reader_ = nullptr;
    reportError(file, error.what());
    return false;
  }
}

double Video::duration() const { return reader_ ? reader_->duration() : 0; }

void Video::play() {
  if (!reader_) return;
  if (!sound_ && SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    SDL_AudioSpec wanted{};
    wanted.freq = FilmReader::kRate;
    wanted.format = AUDIO_S16SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    // With no callback the device plays what is queued, which `followSound` relies on.
    sound_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    // Given back at once, since `stop` does so only for a device that was opened.
    if (!sound_) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  playing_ = true;
  // SDL opens a device paused. If the node isn't running, it stays so until the Enter event.
  SDL_PauseAudioDevice(sound_, !running());
}

void Video::pause() {
  if (!playing_) return;
  playing_ = false;
  SDL_PauseAudioDevice(sound_, true);
  tell(Paused);
}

void Video::stop() {
  playing_ = false;
  if (!sound_) return;
  SDL_CloseAudioDevice(std::exchange(sound_, 0));
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Video::seek(double seconds) {
  if (!reader_) return;
  reader_->seek(seconds);
  // Sound from before the jump would still be heard and would be counted in `followSound`.
  SDL_ClearQueuedAudio(sound_);
  time_ = std::max(seconds, 0.0);
}

void Video::tell(Event event) {
  const auto listener = listener_;  // it may replace itself
  if (listener) guarded("video", [&] { listener(event); });
}

void Video::tick(float seconds) {
  if (!playing_) return;
  // Takes the game's speed out again: at speed 2, a frame of 0.016 seconds arrives as 0.032.
  time_ += seconds / Director::get().speed;
  reader_->read(time_, time_ + kAhead);
  followSound();
  if (reader_->show(time_)) return;
  // Before the listener is told, so that a film it starts isn't stopped again.
  stop();
  tell(Completed);
}

/// Hands on the sound; where the device's clock and ours part, its own counts, since ears are the finer judges.
void Video::followSound() {
  const auto more = reader_->takeSound();
  if (!sound_ || more.empty()) return;
  SDL_QueueAudio(sound_, more.data(), uint32_t(more.size() * sizeof more[0]));
  // What was handed over less what still waits: sound up to 10 seconds with half a second queued
  // means 9.5 is heard. A clock at 9.7 is set back to that; one at 9.55 is left alone.
  const double heard = reader_->soundEnd() - SDL_GetQueuedAudioSize(sound_) / kSoundSecond;
  if (std::abs(heard - time_) > 0.1 && heard > 0) time_ = heard;
}

void Video::draw(Canvas& canvas) {
  if (!reader_ || reader_->picture().rgba.empty()) return;
  const auto& [width, height, rgba] = reader_->picture();
  // The larger scale covers the node: 1280 by 720 in 640 by 480 is drawn about 853 by 480, with
  // some 107 outside on either side.
  const float scale = std::max(size().w / float(width), size().h / float(height));
  const float w = float(width) * scale, h = float(height) * scale;
  canvas.pixels(rgba.data(), width, height, {(size().w - w) / 2, (size().h - h) / 2, w, h});
}

void Video::onNodeEvent(NodeEvent event) {
  Node::onNodeEvent(event);
  if (event == NodeEvent::Enter && playing_) SDL_PauseAudioDevice(sound_, false);
  if (event == NodeEvent::Exit) SDL_PauseAudioDevice(sound_, true);
}
