/*
 * Plays short generated files through two sound services and checks state, volume and length of
 * what is heard. CSoundManager lets music and effects sound side by side and returns a handle for
 * each, whereas CSoundLoader has one music channel on which a voice clip displaces the music until
 * resumeMusic(). The loader gives no handle for its music, so its tests look at the static Audio
 * functions instead.
 */
#include <gtest/gtest.h>

#include "StartUp.h"
#include "engine/Files.h"
#include "game/Tools/SoundLoader.h"
#include "game/Tools/SoundManager.h"
#include "support/Sounds.h"
#include "support/TempDir.h"
#include "support/Wait.h"

namespace {
// The directory comes first because the files are created in it while the later members are
// initialised. The lengths are in seconds: brief ends by itself during a test, while 6 and 8
// outlast it and tell clip and song apart.
struct SoundServiceTest : testing::Test {
  TempDir dir;
  std::string brief = silence(dir.path + "brief.mp3", 0.05), clip = silence(dir.path + "clip.mp3", 6), song = silence(dir.path + "song.mp3", 8);
  CSoundManager manager;
  CSoundLoader loader;
};
}  // namespace

TEST_F(SoundServiceTest, AKeyPicksWhatIsPlayed) {
  std::filesystem::create_directories(dir.path + "res/sound");
  silence(dir.path + "res/sound/bg_maincity.mp3", 5);
  silence(dir.path + "res/sound/effect_clickCountry.mp3", 5);
  Files::addSearchPath(dir.path, true);
  const auto music = manager.playByKey("bg_maincity", true);
  EXPECT_EQ(music->getState(), Audio::Playing);
  EXPECT_EQ(manager.playByKey("bg_loading", true), nullptr);  // a key without a file changes nothing
  EXPECT_EQ(music->getState(), Audio::Playing);
  const auto effect = manager.playByKey("effect_clickCountry");
  EXPECT_EQ(effect->getState(), Audio::Playing);
  manager.stopMusic();
  EXPECT_EQ(music->getState(), Audio::Ended);
  manager.stopAllEffects();
  EXPECT_EQ(effect->getState(), Audio::Ended);
  // The search paths are shared by the whole program and must not go on naming this test's
  // temporary directory.
  setSearchPaths(false);
}

TEST_F(SoundServiceTest, MutedMusicGoesOnSilently) {
  manager.setVolume(SoundService::background, 0.5f);
  const auto music = manager.playMusic(song);
  manager.mute(SoundService::background, true);
  EXPECT_FLOAT_EQ(music->getVolume(), 0);
  EXPECT_EQ(music->getState(), Audio::Playing);
  // A volume set while muted is remembered but not heard: it stays 0 here, and lifting the mute
  // brings 0.8 and not the earlier 0.5.
  manager.setVolume(0.8f);
  EXPECT_FLOAT_EQ(music->getVolume(), 0);
  manager.mute(SoundService::background, false);
  EXPECT_FLOAT_EQ(music->getVolume(), 0.8f);
  manager.mute(SoundService::effect, true);
  EXPECT_FLOAT_EQ(manager.playEffect(clip)->getVolume(), 0);
  EXPECT_FLOAT_EQ(manager.playOther(clip)->getVolume(), 0.8f);  // voice clips ignore the switch of the effects
  manager.stopMusic();
  manager.stopAllEffects();
}

TEST_F(SoundServiceTest, ClipsFollowOneAnotherByTheirEnds) {
  std::string ended;
  const auto first = manager.playEffect(clip), second = manager.playEffect(clip);
  manager.playOther(brief, false, [&](int, const std::string& file) {
    ended += file;
    // Starts the next sound from within the end callback of the last one, which the service has to
    // bear.
    manager.playMusic(brief, false, [&](int, const std::string&) { ended += "!"; });
  });
  // Waiting for both ends also matters for the callbacks, which hold ended by reference.
  EXPECT_TRUE(waitUntil([&] { return ended == brief + "!"; }));
  manager.stopAllEffects();
  EXPECT_EQ(first->getState(), Audio::Playing);  // the second play of a file took its entry
  EXPECT_EQ(second->getState(), Audio::Ended);
  // The manager no longer knows the first play, so it has to be stopped through its own handle.
  first->stop();
  EXPECT_EQ(first->getDuration(), 0);
}

TEST_F(SoundServiceTest, OnOneMusicChannelAClipInterruptsTheMusic) {
  EXPECT_EQ(loader.playMusic(song, true), nullptr);
  const int music = Audio::playing();
  loader.playOther(clip);
  const int voice = Audio::playing();
  EXPECT_NE(voice, music);
  loader.stopAllEffects();
  // The voice runs on the music channel, so stopping the effects leaves it alone.
  EXPECT_EQ(Audio::state(voice), Audio::Playing);
  loader.resumeMusic();
  // A length of 8 shows that the song is back in place of the clip of 6.
  EXPECT_NEAR(Audio::duration(Audio::playing()), 8, 0.5);
  EXPECT_LT(Audio::position(Audio::playing()), 5);
  loader.pauseMusic();
  EXPECT_EQ(Audio::state(Audio::playing()), Audio::Paused);
  loader.stopMusic();
  loader.playOther(clip);
  loader.resumeMusic();  // no music was playing: the clip goes on
  EXPECT_NEAR(Audio::duration(Audio::playing()), 6, 0.5);
  loader.mute(SoundService::background, true);
  loader.playOther(clip);
  // Muting the background silences the music but not a clip on the same channel; only the general
  // mute does that.
  EXPECT_FLOAT_EQ(Audio::volume(Audio::playing()), 1) << "clips are heard without music";
  loader.mute(true);
  EXPECT_FLOAT_EQ(Audio::volume(Audio::playing()), 0);
  loader.stopMusic();
  EXPECT_EQ(Audio::playing(), Audio::kNone);
}
