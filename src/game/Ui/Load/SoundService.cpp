/*
 * Plays sounds by key and keeps volume and mute for each type. The key is used twice: kPathMap
 * gives the file, and its prefix gives the type, which decides how the file is played.
 */
#include "game/Ui/Load/SoundService.h"

#include "engine/Audio.h"

namespace {
const std::map<std::string, std::string> kPathMap = {
    {"bg_battle", "res/sound/bg_battle.mp3"},
    {"bg_country_crash", "res/sound/bg_country_crash.mp3"},
    {"bg_createUser", "res/sound/bg_createUser.mp3"},
    {"bg_maincity", "res/sound/bg_maincity.mp3"},
    {"effect_clickCountry", "res/sound/effect_clickCountry.mp3"},
};
}  // namespace

SoundService::Sound SoundService::playByKey(const std::string& key, bool loop, Finished callback) {
  const auto file = path(key);
  // An unknown key plays nothing, and its callback is dropped without being called.
  if (file.empty()) return nullptr;
  switch (type(key)) {
    case background: return playMusic(file, loop, std::move(callback));
    case effect: return playEffect(file, loop, std::move(callback));
    default: return playOther(file, loop, std::move(callback));
  }
}

void SoundService::setVolume(Types type, float volume) {
  volume_[type] = volume;
  applyVolume(type, false);
}

void SoundService::setVolume(float volume) {
  // Changes just the types that already have an entry; it adds none.
  for (auto& [type, value] : volume_) value = volume;
  applyVolume(other, true);
}

void SoundService::mute(Types type, bool flag) {
  ifMute_[type] = flag;
  // For the other types only the flag is stored here.
  if (type == background) applyMute();
}

void SoundService::mute(bool flag) {
  for (auto& [type, value] : ifMute_) value = flag;
  applyMute();
}

SoundService::Types SoundService::type(const std::string& key) {
  return key.starts_with("bg_") ? background : key.starts_with("effect_") ? effect : other;
}

std::string SoundService::path(const std::string& key) {
  const auto found = kPathMap.find(key);
  return found == kPathMap.end() ? "" : found->second;
}

void SoundService::preload() {
  // Background music is left out and is first touched when played.
  for (auto& [key, file] : kPathMap)
    if (type(key) != background) Audio::preload(file);
}
