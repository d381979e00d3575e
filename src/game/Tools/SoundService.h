#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

class OneSound;

/// Music, effects and voice clips, each with a volume and a mute flag. Phones of one maker use CSoundLoader, all others
/// CSoundManager; callers go through `qel::soundLoader`.
class SoundService {
 public:
  enum Types { background = 1, effect = 2, other = 3 };
  /// Called between frames when a sound has come to its end; CSoundManager only.
  using Finished = std::function<void(int audioId, const std::string& file)>;
  using Sound = std::shared_ptr<OneSound>;

  virtual ~SoundService() = default;

  /// Plays the file of a sound key as what the key says it is; a key without a file plays nothing.
  Sound playByKey(const std::string& key, bool loop = false, Finished callback = {});
  /// Replaces the background music. What these four return is nothing on CSoundLoader.
  virtual Sound playMusic(const std::string& file, bool loop = false, Finished callback = {}) = 0;
  virtual Sound playEffect(const std::string& file, bool loop = false, Finished callback = {}) = 0;
  /// Plays a voice clip.
  virtual Sound playOther(const std::string& file, bool loop = false, Finished callback = {}) = 0;
  virtual Sound playSound(const std::string& file, Types type, bool loop = false, Finished callback = {}) = 0;

  virtual void stopMusic() = 0;
  virtual void pauseMusic() = 0;
  virtual void resumeMusic() = 0;
  virtual void stopAllEffects() = 0;

  float getVolume(Types type = background) const { return volume_.at(type); }
  /// From 0 to 1; without a type for all three.
  void setVolume(Types type, float volume);
  void setVolume(float volume);
  bool isMute(Types type = background) const { return ifMute_.at(type); }
  /// Without a type for all three.
  void mute(Types type, bool flag);
  void mute(bool flag);

  virtual int getMaxAudioInstance() const = 0;
  /// The type of a sound key, by its beginning.
  static Types type(const std::string& key);
  /// The file of a sound key; "" if it has none.
  static std::string path(const std::string& key);
  /// Reads the short sounds ahead; music is read as it plays.
  void preload();

 protected:
  /// Puts a stored volume or mute flag into effect. `all`: it was set for all types.
  virtual void applyVolume(Types type, bool all) = 0;
  virtual void applyMute() = 0;

  std::map<Types, float> volume_{{background, 1}, {effect, 1}, {other, 1}};
  std::map<Types, bool> ifMute_{{background, false}, {effect, false}, {other, false}};
};

namespace qel {
inline std::shared_ptr<SoundService> soundLoader;
}
