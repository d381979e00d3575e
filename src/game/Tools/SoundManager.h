#pragma once
#include "engine/Audio.h"
#include "engine/Life.h"
#include "game/Tools/SoundService.h"

/// One sound of CSoundManager. While it isn't playing, all but `play` do nothing.
class OneSound {
 public:
  OneSound(const SoundService& manager, std::string fileName, SoundService::Types type);

  /// Plays it from its beginning; gives the id of this play.
  int play(bool loop = false, SoundService::Finished callback = {});
  bool stop();
  void pause() { Audio::pause(audioID_); }
  void resume() { Audio::resume(audioID_); }
  void setVolume(float volume) { Audio::setVolume(audioID_, volume); }
  float getVolume() const { return Audio::volume(audioID_); }
  Audio::State getState() const { return Audio::state(audioID_); }
  double getDuration() const { return Audio::duration(audioID_); }
  void setCurrentTime(double position) { Audio::setPosition(audioID_, position); }
  double getCurrentTime() const { return Audio::position(audioID_); }

 private:
  const SoundService& manager_;
  std::string fileName_;
  SoundService::Types type_;
  int audioID_ = Audio::kNone;
};

/// The sound service on independent sounds, each with its volume, state and end.
class CSoundManager : public SoundService {
 public:
  CSoundManager() { preload(); }
  static std::shared_ptr<CSoundManager> instance();

  Sound playMusic(const std::string& file, bool loop = false, Finished callback = {}) override;
  Sound playEffect(const std::string& file, bool loop = false, Finished callback = {}) override;
  Sound playOther(const std::string& file, bool loop = false, Finished callback = {}) override;
  /// One entry a file: a second play of it takes the place of the first, which plays on by itself.
  Sound playSound(const std::string& file, Types type, bool loop = false, Finished callback = {}) override;
  void stopMusic() override;
  void pauseMusic() override;
  void resumeMusic() override;
  void stopAllEffects() override;
  int getMaxAudioInstance() const override { return Audio::maxInstances(); }

 private:
  void applyVolume(Types type, bool all) override;
  void applyMute() override;

  Sound music_;
  std::map<std::string, Sound> soundMap_;
  Life life_;
};
