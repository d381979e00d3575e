#pragma once
#include <functional>
#include <string>

/// Sounds, each play with an id, and one music channel, whose play has an id too. Short sounds are held in memory, music is
/// read as it plays. Without a sound device everything goes its way in silence.
class Audio {
 public:
  enum State { Ended = -1, Playing = 1, Paused = 2 };
  static constexpr int kNone = -1;  // no id

  /// Plays a file; gives the id of the play, kNone if the file can't be played or too many sounds are playing.
  static int play(const std::string& file, bool loop = false, float volume = 1);
  /// The same on the music channel; the music before it stops.
  static int playMusic(const std::string& file, bool loop = false, float volume = 1);
  /// The id on the music channel, kNone if it's free.
  static int playing();
  /// Sounds that may play at once.
  static int maxInstances();
  /// Reads a short sound ahead and keeps it.
  static void preload(const std::string& file);
  /// Reads an MP3 file that somebody else has sent, beside the frames, and tells its seconds: 0 if it is none. Until the next one is
  /// read it can then be played by its name at once. Of a long one only the first minutes are kept.
  static void readClip(const std::string& file, std::function<void(double seconds)> done);

  // All of these do nothing and give Ended, 0 or false for a play that has ended or was never there.
  static bool stop(int id);
  static void pause(int id);
  static void resume(int id);
  static State state(int id);
  /// Seconds.
  static double duration(int id);
  static double position(int id);
  static void setPosition(int id, double seconds);
  /// 0 to 1.
  static float volume(int id);
  static void setVolume(int id, float volume);
  /// Called between frames when the play comes to its end by itself.
  static void onFinished(int id, std::function<void(int id, const std::string& file)> callback);
};
