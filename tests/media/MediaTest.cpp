/*
 * Plays a film and records a tone without the machine's own sound devices. The film is moved by
 * Director::frame, and the first point of the drawn picture tells where it stands: red early, blue
 * late. The recording takes a sine wave from a raw file through SDL's disk driver, and the MP3 it
 * writes is decoded again to measure the pitch. The driver is chosen by an environment variable
 * that holds for the whole process, so each part sets it before it opens sound.
 */
#include <SDL.h>
#include <gmock/gmock.h>
#include <lame/lame.h>
#include <stdlib.h>

#include <cmath>
#include <thread>

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/media/Recorder.h"
#include "engine/widgets/Video.h"
#include "support/CornerCanvas.h"

namespace {
using testing::ElementsAre;

/// Keeps the colour of the film's first point.
struct Screen : CornerCanvas {
  Color seen{0, 0, 0, 0};
  Rect at;
  void pixels(const uint8_t* rgba, int, int, Rect place) override {
    seen = {rgba[0], rgba[1], rgba[2], rgba[3]};
    at = place;
  }
};

struct VideoTest : testing::Test {
  Director& director = Director::get();
  Ref<Video> video;
  std::vector<Video::Event> events;
  VideoTest() {
    setenv("SDL_AUDIODRIVER", "none", 1);  // time is the test's
    director.reset();
    director.push(make<Scene>());
    director.frame(0);
    video = director.running()->add(make<Video>());
    video->setSize({128, 200});
    video->setListener([this](Video::Event event) { events.push_back(event); });
  }
  ~VideoTest() override { director.reset(); }
  Color seen() {
    Screen screen;
    video->draw(screen);
    return screen.seen;
  }
};
}  // namespace

TEST_F(VideoTest, PlaysPausesSeeksAndEnds) {
  ASSERT_TRUE(video->open("tests/media/film.mp4"));
  EXPECT_NEAR(video->duration(), 2, 0.1);
  video->play();
  director.speed = 3;  // films don't care
  director.frame(0.5f);
  EXPECT_GT(seen().r, 200);
  EXPECT_LT(seen().b, 50);
  Screen screen;
  video->draw(screen);
  EXPECT_EQ(screen.at.h, 200) << "covers its place";
  // The height of 200 decides, and a picture of 4:3 is then 200 * 4 / 3 wide, more than the 128 of
  // its place.
  EXPECT_NEAR(screen.at.w, 266.7f, 0.1f) << "keeps its proportions";

  video->seek(1.52);
  director.frame(0.01f);
  EXPECT_GT(seen().b, 200);
  video->seek(0.3);
  director.frame(0.01f);
  EXPECT_GT(seen().r, 200);

  video->pause();
  director.frame(5);
  // The seek to 0.3 and one frame of 0.01; the five paused seconds add nothing.
  EXPECT_NEAR(video->position(), 0.31, 0.001);
  video->play();
  // Two seconds from 0.31 on, which is past the end of the film.
  for (int i = 0; i < 40; i++) director.frame(0.05f);
  EXPECT_GT(seen().b, 200) << "the last picture stays";
  EXPECT_THAT(events, ElementsAre(Video::Paused, Video::Completed));
}

TEST_F(VideoTest, WhatIsNoFilmIsRefused) {
  // One file is missing, the other exists but holds text.
  for (const char* file : {"tests/media/nothing.mp4", "tests/media/MediaTest.cpp"}) {
    EXPECT_FALSE(video->open(file));
    video->play();
    director.frame(1);
    EXPECT_FALSE(video->playing());
  }
}

TEST(Recorder, WritesWhatTheMicrophoneHears) {
  const std::string dir = Files::writableDir();
  SDL_version version;
  SDL_GetVersion(&version);
  const int rate = version.patch < 50 ? Recorder::kRate : 44100;  // SDL 2 on top of SDL 3 hears no less
  std::string tone;
  for (int i = 0; i < rate * 20; i++) {
    const auto sample = int16_t(8000 * std::sin(i * 2 * M_PI * 400 / rate));
    tone.append(reinterpret_cast<const char*>(&sample), 2);
  }
  Files::write(dir + "tone.raw", tone);
  setenv("SDL_AUDIODRIVER", "disk", 1);  // a microphone that hears a file
  setenv("SDL_DISKAUDIOFILEIN", (dir + "tone.raw").c_str(), 1);
  setenv("SDL_DISKAUDIODELAY", "1", 1);

  Recorder recorder;
  ASSERT_TRUE(recorder.start(dir + "voice.mp3"));
  int heard = 0, loudness = 0;
  // A negative result is no reading, so it is neither counted nor kept; the loudness compared
  // below is that of the fortieth reading.
  while (heard < 40) {
    if (const int now = recorder.update(); now >= 0) {
      loudness = now;
      heard++;
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  // The effective value of a sine wave is its peak divided by the root of two, here about 5657.
  EXPECT_NEAR(loudness, 8000 / std::sqrt(2), 300);
  ASSERT_TRUE(recorder.finish());
  EXPECT_FALSE(recorder.recording());

  auto clip = *Files::read(dir + "voice.mp3");
  std::vector<int16_t> samples(1 << 20);
  const auto decoder = hip_decode_init();
  int count = 0;
  // Fed byte by byte, so that each decoded piece lands right behind the one before; left and right
  // share one buffer, since a single channel is enough.
  for (char& byte : clip) count += hip_decode(decoder, reinterpret_cast<unsigned char*>(&byte), 1, &samples[size_t(count)], &samples[size_t(count)]);
  hip_decode_exit(decoder);
  ASSERT_GT(count, 3000);
  int rises = 0;
  // Only the middle half is looked at, away from the edges of the recording. A tone rises through
  // zero once in each period, so rises per sample times the rate is its pitch.
  for (int i = count / 4; i < count * 3 / 4; i++) rises += samples[size_t(i)] < 0 && samples[size_t(i) + 1] >= 0;
  EXPECT_NEAR(rises / (count / 2.0) * Recorder::kRate, 400, 20);

  ASSERT_TRUE(recorder.start(dir + "other.mp3"));
  recorder.cancel();
  EXPECT_FALSE(Files::exists(dir + "other.mp3"));
  EXPECT_FALSE(recorder.start(dir + "no/such/folder.mp3"));
}
