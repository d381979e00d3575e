/*
 * Checks playing, pausing, seeking, stopping and replacing of sounds and music, and the reading of
 * clips from files. The sounds are silent files made on the spot, and the tests wait in real time
 * for the short ones to end. The names collected in `finished` show which sounds ended by
 * themselves and in what order.
 */
#include "engine/Audio.h"

#include <gtest/gtest.h>

#include "engine/Files.h"
#include "support/Sounds.h"
#include "support/TempDir.h"
#include "support/Wait.h"

namespace {
struct AudioTest : testing::Test {
  TempDir dir;
  std::string finished;

  // The length is part of the name, so two calls with the same length use the same file.
  std::string sound(double seconds) { return silence(dir.path + std::to_string(seconds) + ".mp3", seconds); }
  // Hands the id back so that it can be wrapped around a call that starts a sound.
  int noted(int id, const std::string& name) {
    Audio::onFinished(id, [this, name](int, const std::string&) { finished += name; });
    return id;
  }
};
}  // namespace

// The same must hold on every driver: CI has no device, so the silent one stands in.
TEST_F(AudioTest, SoundsAndMusicPlayIndependently) {
  const auto brief = sound(0.05), length = sound(9);
  const int stopped = noted(Audio::play(length), "stopped"), loop = noted(Audio::play(brief, true), "loop");
  const int music = noted(Audio::playMusic(length, false, 0.5f), "music");
  noted(Audio::play(brief), "brief");
  EXPECT_NEAR(Audio::duration(music), 9, 0.5);
  EXPECT_NEAR(Audio::duration(stopped), 9, 0.5);
  EXPECT_FLOAT_EQ(Audio::volume(music), 0.5f);
  // The loop has the same 0.05 seconds but never reports an end, and the two of 9 seconds are
  // still playing.
  EXPECT_TRUE(waitUntil([&] { return finished == "brief"; }));
  for (int id : {stopped, music}) {
    Audio::pause(id);
    EXPECT_EQ(Audio::state(id), Audio::Paused);
    Audio::setPosition(id, 4);
    EXPECT_NEAR(Audio::position(id), 4, 1);
    Audio::resume(id);
    EXPECT_EQ(Audio::state(id), Audio::Playing);
  }
  // Stopping succeeds once, and a sound stopped by hand doesn't call its callback: "stopped" must
  // not turn up in `finished`.
  EXPECT_TRUE(Audio::stop(stopped));
  EXPECT_FALSE(Audio::stop(stopped));
  EXPECT_EQ(Audio::state(stopped), Audio::Ended);
  EXPECT_EQ(Audio::state(loop), Audio::Playing);
  // There is one music at a time, so this ends the former one, again without its callback.
  const int next = noted(Audio::playMusic(brief), "next");
  EXPECT_EQ(Audio::state(music), Audio::Ended);
  EXPECT_TRUE(waitUntil([&] { return finished == "briefnext"; }));
  EXPECT_EQ(Audio::state(next), Audio::Ended);
  Audio::stop(loop);
}

TEST_F(AudioTest, WhatIsNoSoundPlaysNothing) {
  Files::write(dir.path + "bad.mp3", "not a sound");
  for (auto file : {std::string("none.mp3"), dir.path + "bad.mp3", std::string()}) {
    EXPECT_EQ(Audio::play(file), Audio::kNone);
    EXPECT_EQ(Audio::playMusic(file), Audio::kNone);
  }
  EXPECT_EQ(Audio::state(Audio::kNone), Audio::Ended);
}

TEST_F(AudioTest, AClipOfSomebodyElseIsAnMp3FileOrNothing) {
  const auto read = [&](const std::string& file) {
    // Below zero means no answer yet, since 0 is the answer for a file that can't be used.
    double seconds = -1;
    Audio::readClip(file, [&](double s) { seconds = s; });
    EXPECT_TRUE(waitUntil([&] { return seconds >= 0; }));
    return seconds;
  };
  const auto brief = sound(2);
  EXPECT_NEAR(read(brief), 2, 0.2);
  // Removes the file itself; playing must then work from what the reading kept.
  Files::removeDir(brief);
  const int id = Audio::play(brief);  // at once, without the file
  EXPECT_NEAR(Audio::duration(id), 2, 0.2);
  Audio::stop(id);
  // Longer clips are cut to 180 seconds.
  EXPECT_NEAR(read(sound(200)), 180, 0.2);

  std::string all;  // recordings of several kinds, one behind the other
  // Three times two recordings of 2 seconds each make the 12 seconds.
  for (const bool mono : {false, true, false})
    for (const int rate : {44100, 16000}) all += *Files::read(silence(dir.path + "one.mp3", 2, rate, mono));
  Files::write(dir.path + "all.mp3", all);
  EXPECT_NEAR(read(dir.path + "all.mp3"), 12, 1);

  // 100 samples a second, which would be hours of sound
  std::string wave("RIFF\x24\x84\x03\0WAVEfmt \x10\0\0\0\1\0\1\0\x64\0\0\0\x64\0\0\0\1\0\x08\0data\0\x84\x03\0", 44);
  // As many bytes as the header announces: 0x38400 is 230400.
  wave += std::string(230400, '\x80');
  Files::write(dir.path + "wave.mp3", wave);
  for (auto file : {dir.path + "wave.mp3", dir.path + "none.mp3"}) EXPECT_EQ(read(file), 0) << file;
}
