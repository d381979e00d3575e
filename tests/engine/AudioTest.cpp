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

  std::string sound(double seconds) { return silence(dir.path + std::to_string(seconds) + ".mp3", seconds); }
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
  EXPECT_TRUE(waitUntil([&] { return finished == "brief"; }));
  for (int id : {stopped, music}) {
    Audio::pause(id);
    EXPECT_EQ(Audio::state(id), Audio::Paused);
    Audio::setPosition(id, 4);
    EXPECT_NEAR(Audio::position(id), 4, 1);
    Audio::resume(id);
    EXPECT_EQ(Audio::state(id), Audio::Playing);
  }
  EXPECT_TRUE(Audio::stop(stopped));
  EXPECT_FALSE(Audio::stop(stopped));
  EXPECT_EQ(Audio::state(stopped), Audio::Ended);
  EXPECT_EQ(Audio::state(loop), Audio::Playing);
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
