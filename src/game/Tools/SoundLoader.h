#pragma once
#include <vector>

#include "engine/Audio.h"
#include "game/Tools/SoundService.h"

/// The sound service on one music channel and effects that are only started. Voice clips take the music channel, so the
/// music begins anew after them; nothing tells of a sound's end.
class CSoundLoader : public SoundService {
 public:
  CSoundLoader() { preload(); }
  static std::shared_ptr<CSoundLoader> instance();

  Sound playMusic(const std::string& file, bool loop = false, Finished = {}) override;
  /// Plays nothing while effects are muted.
  Sound playEffect(const std::string& file, bool loop = false, Finished = {}) override;
  Sound playOther(const std::string& file, bool loop = false, Finished = {}) override;
  Sound playSound(const std::string& file, Types, bool loop = false, Finished = {}) override { return playEffect(file, loop); }
  void stopMusic() override;
  void pauseMusic() override { Audio::pause(channel_); }
  void resumeMusic() override;
  void stopAllEffects() override;
  int getMaxAudioInstance() const override { return 4; }

 private:
  void applyVolume(Types type, bool all) override;
  void applyMute() override;

  std::string music_, voice_;  // files; the music is remembered while a voice clip plays
  int channel_ = Audio::kNone;
  float channelVolume_ = 1, effectsVolume_ = 1;
  std::vector<int> effects_;
};
