/*
 * Turns sound keys into a type and a file, and keeps volume and mute flag by type. Playing is left
 * to the derived class: `playByKey` picks one of its functions, and the setters store a value
 * first and then call its hooks, which read the stored value back.
 */
#include "game/Tools/SoundService.h"

#include <set>

#include "engine/Audio.h"

namespace {
/// Each is the file of its name in res/sound, made by tools/sounds/sounds.py.
const std::set<std::string> kKeys = {"bg_battle",   "bg_country_crash", "bg_createUser", "bg_goldmine",         "bg_lose",      "bg_maincity", "bg_win",
                                     "bg_worldmap", "effect_blow",      "effect_click",  "effect_clickCountry", "effect_coins", "effect_drum", "effect_gong"};
}  // namespace

SoundService::Sound SoundService::playByKey(const std::string& key, bool loop, Finished callback) {
  const auto file = path(key);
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
  for (auto& [type, value] : volume_) value = volume;
  // All volumes are equal by now, so it doesn't matter which type the hook reads; `all` tells it
  // that the music is meant too.
  applyVolume(other, true);
}

void SoundService::mute(Types type, bool flag) {
  ifMute_[type] = flag;
  // The other types have no hook; their flag counts when the next sound starts.
  if (type == background) applyMute();
}

void SoundService::mute(bool flag) {
  for (auto& [type, value] : ifMute_) value = flag;
  applyMute();
}

SoundService::Types SoundService::type(const std::string& key) { return key.starts_with("bg_") ? background : key.starts_with("effect_") ? effect : other; }

std::string SoundService::path(const std::string& key) {
  // A second key for the same file; its type still comes from its own beginning.
  if (key == "bg_enter") return path("bg_createUser");
  return kKeys.contains(key) ? "res/sound/" + key + ".mp3" : "";
}

void SoundService::preload() {
  for (auto& key : kKeys)
    if (type(key) != background) Audio::preload(path(key));
}
