/*
 * Mixes short sounds into the device's output itself and plays one piece of music through
 * SDL_mixer's own channel. A play starts as an entry in `plays`, which the sound thread moves on
 * in `mix`; when it runs out, the entry goes and a call posted to the main thread runs the
 * callback kept in `finished`. Music ends by a posted call too. Both kinds take their ids from one
 * counter, so the public calls can try the music and then `plays` without mixing them up. Both
 * threads reach `plays`, so each use of it needs the lock.
 */
#include "engine/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <map>
#include <memory>
#include <mutex>
#include <unordered_map>
#include <utility>

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/media/Clip.h"
#include "engine/media/SoundConverter.h"

namespace {
constexpr int kMaxInstances = 32;
constexpr double kLongestClip = 180;  // seconds

using Chunk = std::shared_ptr<Mix_Chunk>;
using Music = std::unique_ptr<Mix_Music, void (*)(Mix_Music*)>;
using Finished = std::function<void(int, const std::string&)>;

/// One play of a short sound, read by the sound thread.
struct Play {
  Chunk chunk;
  size_t at = 0;  // bytes played
  bool loop = false, paused = false;
  float volume = 1;
};

/// The device and all that plays on it.
class Mixer {
 public:
  static Mixer& shared() {
    static auto& mixer = *new Mixer;  // never freed: the sound thread may run till the very end
    return mixer;
  }

  std::mutex lock;  // for `plays`
  std::map<int, Play> plays;
  // Counted up before use, so the first id is 1 and doesn't meet kNone; music and sounds share it.
  int lastId = 0;
  std::unordered_map<int, std::pair<std::string, Finished>> finished;
  std::unordered_map<std::string, Chunk> kept;
  std::pair<std::string, Chunk> clip;  // the last one read, by its file
  // They stay 1 if no device opens, so that dividing by them still works.
  size_t bytesASecond = 1, frame = 1;
  Uint16 format = 0;

  Music music{nullptr, Mix_FreeMusic};
  int musicId = Audio::kNone;
  float musicVolume = 1;

  // Tries the preloaded sounds, then the last clip, then the file. What it reads isn't stored
  // here, so the next play reads it again.
  Chunk chunk(const std::string& file) {
    if (auto known = kept.find(file); known != kept.end()) return known->second;
    if (file == clip.first) return clip.second;
    const std::string path = Files::fullPath(file);
    SDL_RWops* source = path.empty() ? nullptr : SDL_RWFromFile(path.c_str(), "rb");
    Mix_Chunk* chunk = source ? Mix_LoadWAV_RW(source, 0) : nullptr;
    if (source) SDL_RWclose(source);
    if (!chunk) cclog("the sound " + file + " can't be played");
    return {chunk, [](Mix_Chunk* c) {
      if (c) Mix_FreeChunk(c);
    }};
  }

  /// Calls a play's callback once it has come to its end.
  void end(int id) {
    // Taken out of the map before the call, so the callback runs once at most and may itself start
    // or stop plays.
    const auto found = finished.extract(id);
    if (found && found.mapped().second) found.mapped().second(id, found.mapped().first);
  }

  void endMusic() {
    // Newer music may have started before this posted call runs; its id must then stay. The id is
    // cleared before the callback, which so finds the channel free.
    if (!Mix_PlayingMusic()) end(std::exchange(musicId, Audio::kNone));
  }

 private:
  Mixer() {
    const auto open = [] { return Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0; };
    if (!open()) {
      cclog("no sound device: %s", SDL_GetError());
      // The audio subsystem has to close before SDL picks a driver anew; the dummy one takes the
      // sound and plays nothing.
      SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
      SDL_QuitSubSystem(SDL_INIT_AUDIO);
      if (!open()) return;
    }
    Mix_Init(MIX_INIT_MP3 | MIX_INIT_OGG);
    int rate = 1, channels = 1;
    // The device may have settled on another format than the one asked for. With 2 channels of 16
    // bits a frame is 4 bytes, and 44100 of them make 176400 bytes a second. `mix` needs the
    // format, so it is hooked in afterwards.
    Mix_QuerySpec(&rate, &format, &channels);
    frame = size_t(channels) * SDL_AUDIO_BITSIZE(format) / 8;
    bytesASecond = size_t(rate) * frame;
    Mix_SetPostMix([](void* self, Uint8* stream, int size) { static_cast<Mixer*>(self)->mix(stream, size_t(size)); }, this);
    Mix_HookMusicFinished([] { MainThread::post([] { shared().endMusic(); }); });
  }

  /// Adds the sounds to what goes to the device; runs on the sound thread.
  void mix(Uint8* stream, size_t size) {
    std::lock_guard held(lock);
    for (auto it = plays.begin(); it != plays.end();) {
      auto& [id, play] = *it;
      // A short loop can go round within one buffer: with 4096 bytes to fill and a chunk of 3000,
      // it adds 3000, goes back to 0 and adds 1096. A paused play adds nothing and keeps its
      // place.
      for (size_t done = 0; done < size && !play.paused && play.at < play.chunk->alen;) {
        const size_t part = std::min(size - done, play.chunk->alen - play.at);
        SDL_MixAudioFormat(stream + done, play.chunk->abuf + play.at, format, Uint32(part), int(play.volume * MIX_MAX_VOLUME));
        done += part;
        play.at += part;
        if (play.loop && play.at >= play.chunk->alen) play.at = 0;
      }
      if (play.at < play.chunk->alen) {
        ++it;
        continue;
      }
      MainThread::post([id = id, chunk = std::move(play.chunk)] { shared().end(id); });  // freed there, not here
      it = plays.erase(it);
    }
  }
};

/// Does something with a short sound that is playing; nothing if it isn't.
template <class F> void with(int id, F f) {
  // `f` runs under the lock, so it must not call anything that takes the lock again.
  auto& mixer = Mixer::shared();
  std::lock_guard held(mixer.lock);
  if (auto play = mixer.plays.find(id); play != mixer.plays.end()) f(play->second);
}

bool isMusic(int id) { return id != Audio::kNone && id == Mixer::shared().musicId; }
}  // namespace

int Audio::play(const std::string& file, bool loop, float volume) {
  auto& mixer = Mixer::shared();
  // Read before locking, so that a slow file doesn't hold up the sound thread.
  const auto chunk = mixer.chunk(file);
  std::lock_guard held(mixer.lock);
  if (!chunk || chunk->alen == 0 || mixer.plays.size() >= kMaxInstances) return kNone;
  mixer.plays[++mixer.lastId] = {chunk, 0, loop, false, volume};
  mixer.finished[mixer.lastId].first = file;
  return mixer.lastId;
}

int Audio::playMusic(const std::string& file, bool loop, float volume) {
  auto& mixer = Mixer::shared();
  stop(mixer.musicId);
  const std::string path = Files::fullPath(file);
  mixer.music.reset(path.empty() ? nullptr : Mix_LoadMUS(path.c_str()));
  if (!mixer.music || Mix_PlayMusic(mixer.music.get(), loop ? -1 : 1) != 0) {
    cclog("the music " + file + " can't be played");
    return kNone;
  }
  mixer.musicId = ++mixer.lastId;
  mixer.finished[mixer.musicId].first = file;
  setVolume(mixer.musicId, volume);
  return mixer.musicId;
}

int Audio::playing() { return Mixer::shared().musicId; }

int Audio::maxInstances() { return kMaxInstances; }

void Audio::preload(const std::string& file) {
  if (auto chunk = Mixer::shared().chunk(file)) Mixer::shared().kept[file] = chunk;
}

void Audio::readClip(const std::string& file, std::function<void(double seconds)> done) {
  MainThread::work([path = Files::fullPath(file)] { return ::readClip(path, kLongestClip); }, [file, done](std::vector<int16_t> samples) {
    const auto sound = std::make_shared<std::vector<int16_t>>(std::move(samples));
    const double seconds = double(sound->size()) / 2 / SoundConverter::kRate;
    auto* chunk = Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(sound->data()), Uint32(sound->size() * sizeof(int16_t)));
    // The chunk only points at the samples, so its deleter holds on to them until the last play
    // has let go of it. It is in place before `done`, which may play it at once.
    Mixer::shared().clip = {file, Chunk(chunk, [sound](Mix_Chunk* c) {
      if (c) Mix_FreeChunk(c);
    })};
    done(seconds);
  });
}

bool Audio::stop(int id) {
  auto& mixer = Mixer::shared();
  // Erased first, so that an end already posted finds no callback to call.
  mixer.finished.erase(id);
  if (isMusic(id)) {
    // Cleared before halting, because halting sets off the finished hook as well.
    mixer.musicId = kNone;
    Mix_HaltMusic();
    return true;
  }
  std::map<int, Play>::node_type play;  // freed after the lock: freeing waits for the sound thread
  std::lock_guard held(mixer.lock);
  play = mixer.plays.extract(id);
  return !play.empty();
}

void Audio::pause(int id) {
  if (isMusic(id)) Mix_PauseMusic();
  with(id, [](Play& play) { play.paused = true; });
}

void Audio::resume(int id) {
  if (isMusic(id)) Mix_ResumeMusic();
  with(id, [](Play& play) { play.paused = false; });
}

Audio::State Audio::state(int id) {
  // Music that has run out keeps its id until the posted `endMusic` runs, so the channel is asked
  // too.
  if (isMusic(id)) return !Mix_PlayingMusic() ? Ended : Mix_PausedMusic() ? Paused : Playing;
  State state = Ended;
  with(id, [&](Play& play) { state = play.paused ? Paused : Playing; });
  return state;
}

double Audio::duration(int id) {
  if (isMusic(id)) return std::max(0.0, Mix_MusicDuration(Mixer::shared().music.get()));
  double seconds = 0;
  with(id, [&](Play& play) { seconds = double(play.chunk->alen) / double(Mixer::shared().bytesASecond); });
  return seconds;
}

double Audio::position(int id) {
  if (isMusic(id)) return std::max(0.0, Mix_GetMusicPosition(Mixer::shared().music.get()));
  double seconds = 0;
  with(id, [&](Play& play) { seconds = double(play.at) / double(Mixer::shared().bytesASecond); });
  return seconds;
}

void Audio::setPosition(int id, double seconds) {
  if (isMusic(id)) Mix_SetMusicPosition(seconds);
  with(id, [&](Play& play) {
    const auto& mixer = Mixer::shared();
    const double at = std::clamp(seconds * double(mixer.bytesASecond), 0.0, double(play.chunk->alen));
    // Rounded down to a whole frame, or the channels would get out of step: with 4 bytes a frame,
    // 1003 becomes 1000.
    play.at = size_t(at) / mixer.frame * mixer.frame;
  });
}

float Audio::volume(int id) {
  if (isMusic(id)) return Mixer::shared().musicVolume;
  float volume = 0;
  with(id, [&](Play& play) { volume = play.volume; });
  return volume;
}

void Audio::setVolume(int id, float volume) {
  volume = std::clamp(volume, 0.f, 1.f);
  if (isMusic(id)) Mix_VolumeMusic(int((Mixer::shared().musicVolume = volume) * MIX_MAX_VOLUME));
  with(id, [&](Play& play) { play.volume = volume; });
}

void Audio::onFinished(int id, std::function<void(int, const std::string&)> callback) {
  if (auto found = Mixer::shared().finished.find(id); found != Mixer::shared().finished.end()) found->second.second = std::move(callback);
}
