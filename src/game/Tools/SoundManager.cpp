/*
 * Gives each sound an object that holds the id of its current play. The manager keeps one object
 * for the music and one a file for effects and voice clips. Music is let go when its end is
 * reported, the others are swept out when a later one starts. Volume and mute flag are read from
 * the manager as a play begins.
 */
#include "game/Tools/SoundManager.h"

OneSound::OneSound(const SoundService& manager, std::string fileName, SoundService::Types type)
    : manager_(manager), fileName_(std::move(fileName)), type_(type) {}

int OneSound::play(bool loop, SoundService::Finished callback) {
  stop();
  // A muted sound is started at volume 0 rather than left out, so it has an id and can report its
  // end.
  const float volume = manager_.isMute(type_) ? 0 : manager_.getVolume(type_);
  audioID_ = type_ == SoundService::background ? Audio::playMusic(fileName_, loop, volume) : Audio::play(fileName_, loop, volume);
  if (callback) Audio::onFinished(audioID_, std::move(callback));
  return audioID_;
}

// The id is forgotten at once, so a second stop finds `kNone`.
bool OneSound::stop() { return Audio::stop(std::exchange(audioID_, Audio::kNone)); }

std::shared_ptr<CSoundManager> CSoundManager::instance() {
  static const auto only = std::make_shared<CSoundManager>();
  return only;
}

SoundService::Sound CSoundManager::playMusic(const std::string& file, bool loop, Finished callback) {
  stopMusic();
  music_ = std::make_shared<OneSound>(*this, file, background);
  music_->play(loop, life_.guard([this, callback](int id, const std::string& name) {
    // Cleared before the caller's function runs: that function may start new music, which would
    // otherwise be dropped here.
    music_ = nullptr;
    if (callback) callback(id, name);
  }));
  return music_;
}

SoundService::Sound CSoundManager::playEffect(const std::string& file, bool loop, Finished callback) {
  return playSound(file, effect, loop, std::move(callback));
}

SoundService::Sound CSoundManager::playOther(const std::string& file, bool loop, Finished callback) {
  return playSound(file, other, loop, std::move(callback));
}

SoundService::Sound CSoundManager::playSound(const std::string& file, Types type, bool loop, Finished callback) {
  std::erase_if(soundMap_, [](auto& entry) { return entry.second->getState() == Audio::Ended; });
  const auto sound = soundMap_[file] = std::make_shared<OneSound>(*this, file, type);
  sound->play(loop, std::move(callback));
  return sound;
}

void CSoundManager::stopMusic() {
  if (music_) music_->stop();
  music_ = nullptr;
}

void CSoundManager::pauseMusic() {
  if (music_) music_->pause();
}

void CSoundManager::resumeMusic() {
  if (music_) music_->resume();
}

void CSoundManager::stopAllEffects() {
  // Voice clips lie in the same map, so they stop too.
  for (auto& [file, sound] : soundMap_) sound->stop();
  soundMap_.clear();
}

void CSoundManager::applyVolume(Types type, bool all) {
  // While muted, the new volume is only stored; `applyMute` reads it when the sound comes back.
  if ((all || type == background) && music_ && !isMute()) music_->setVolume(getVolume());
}

void CSoundManager::applyMute() {
  if (music_) music_->setVolume(isMute() ? 0 : getVolume());
}
