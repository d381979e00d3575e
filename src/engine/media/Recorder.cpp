/*
 * Lets SDL queue the microphone's sound and encodes it whenever update is called. A set file_
 * marks a running recording: start makes it once the device is open, and finish and cancel end it
 * through close, which gives back both.
 */
#include "engine/media/Recorder.h"

#include <SDL.h>

#include <cmath>
#include <cstdio>
#include <stdexcept>
#include <utility>

#include "engine/Log.h"

bool Recorder::start(const std::string& path) {
  cancel();
  try {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) throw std::runtime_error(SDL_GetError());
    SDL_AudioSpec wanted{};
    wanted.freq = kRate;
    wanted.format = AUDIO_S16SYS;
    wanted.channels = 1;
    wanted.samples = 512;
    microphone_ = SDL_OpenAudioDevice(nullptr, 1, &wanted, nullptr, 0);
    if (!microphone_) {
      // Done here because close does it just for an open device.
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
      throw std::runtime_error(SDL_GetError());
    }
    file_ = std::make_unique<Mp3File>(path, kRate);
  } catch (const std::runtime_error& error) {
    cclog(std::string("no recording: ") + error.what());
    close();
    return false;
  }
  path_ = path;
  SDL_PauseAudioDevice(microphone_, false);
  return true;
}

int Recorder::update() {
  if (!file_) return -1;
  std::vector<int16_t> samples(SDL_GetQueuedAudioSize(microphone_) / 2);
  if (samples.empty()) return -1;
  // SDL counts in bytes, two for each sample.
  samples.resize(SDL_DequeueAudio(microphone_, samples.data(), uint32_t(samples.size() * 2)) / 2);
  file_->add(samples);
  double sum = 0;
  for (const double sample : samples) sum += sample * sample;
  // The root of the mean square: samples of 300 and -400 give 353.
  return int(std::sqrt(sum / double(std::max<size_t>(samples.size(), 1))));
}

bool Recorder::finish() {
  if (!file_) return false;
  SDL_PauseAudioDevice(microphone_, true);
  // Fetches what was queued before the pause.
  update();
  const bool whole = file_->finish();
  close();
  if (!whole) std::remove(path_.c_str());
  return whole;
}

void Recorder::cancel() {
  if (!file_) return;
  close();
  std::remove(path_.c_str());
}

void Recorder::close() {
  file_ = nullptr;
  if (!microphone_) return;
  // The 0 keeps a second close from quitting the audio subsystem once too often.
  SDL_CloseAudioDevice(std::exchange(microphone_, 0));
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
