/*
 * Plays music and voice clips on one shared channel and keeps the bare ids of effects, to stop
 * them or change their volume later. The remembered file names tell `resumeMusic` whether the
 * channel still holds the music or a clip has taken it.
 */
#include "game/Tools/SoundLoader.h"

std::shared_ptr<CSoundLoader> CSoundLoader::instance() {
  static const auto only = std::make_shared<CSoundLoader>();
  return only;
}

SoundService::Sound CSoundLoader::playMusic(const std::string& file, bool loop, Finished) {
  stopMusic();
  channel_ = Audio::playMusic(file, loop, channelVolume_);
  music_ = file;
  voice_.clear();
  return nullptr;
}

SoundService::Sound CSoundLoader::playEffect(const std::string& file, bool loop, Finished) {
  // Ids of ended effects are dropped here, so the list doesn't grow with each click.
  std::erase_if(effects_, [](int id) { return Audio::state(id) == Audio::Ended; });
  if (!isMute(effect)) effects_.push_back(Audio::play(file, loop, effectsVolume_));
  return nullptr;
}

SoundService::Sound CSoundLoader::playOther(const std::string& file, bool, Finished) {
  channel_ = Audio::playMusic(file, false, isMute(other) ? 0 : getVolume(other));  // heard also while the music is off
  voice_ = file;
  return nullptr;
}

void CSoundLoader::stopMusic() {
  Audio::stop(channel_);
  music_.clear();
}

// The music's name is copied because `playMusic` takes a reference and clears `music_` before it
// reads the file name.
void CSoundLoader::resumeMusic() {
  if (voice_.empty()) Audio::resume(channel_);
  else if (!music_.empty()) playMusic(std::string(music_), true);
}

void CSoundLoader::stopAllEffects() {
  for (int id : effects_) Audio::stop(id);
  effects_.clear();
}

void CSoundLoader::applyVolume(Types type, bool all) {
  if (type == background && !all) return Audio::setVolume(channel_, channelVolume_ = getVolume());
  effectsVolume_ = getVolume(type);
  for (int id : effects_) Audio::setVolume(id, effectsVolume_);
}

void CSoundLoader::applyMute() { Audio::setVolume(channel_, channelVolume_ = isMute() ? 0 : getVolume()); }
