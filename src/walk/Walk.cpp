#include "walk/Walk.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "engine/Clock.h"
#include "engine/Faults.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Window.h"
#include "game/Logic/Logic.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/NodeTools.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/SceneTextures.h"

namespace {
constexpr int kRest = 32;                         // frames in which what opens comes to rest
constexpr double kAnswer = 10;                    // seconds for which a stop waits for answers, so that they are in its picture
constexpr std::chrono::milliseconds kFrame(4);    // so that a server that answers at once comes before the picture
constexpr std::chrono::milliseconds kPlayed(28);  // as a player sees it
constexpr int kShots = 12, kColumns = 4, kEach = 3;

std::vector<std::string> faults;  // since the last frame

/// Puts half of a picture's size at its place in the strip.
void shoot(Pixels& strip, const Pixels& picture, int shot) {
  const int width = picture.width / 2, height = picture.height / 2;
  if (shot == 0) strip = {width * kColumns, height * (kShots / kColumns), {}};
  strip.rgba.resize(size_t(strip.width) * size_t(strip.height) * 4);
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width * 4; x++) {
      const auto* from = &picture.rgba[(size_t(y) * 2 * size_t(picture.width) + size_t(x / 4) * 2) * 4 + size_t(x % 4)];
      const auto* below = from + picture.width * 4;
      const int row = shot / kColumns * height + y, column = shot % kColumns * width * 4 + x;
      strip.rgba[size_t(row) * size_t(strip.width) * 4 + size_t(column)] = uint8_t((from[0] + from[4] + below[0] + below[4]) / 4);
    }
}

/// Whether a finger finds some of each mask that closes a window in front.
bool masksAreInReach(const Node& below = *Director::get().running()) {
  constexpr float kFinger = 40;
  const Size screen = Director::get().visibleSize();
  const auto touched = [&](const Node& node) {
    for (float x = kFinger / 2; x < screen.w; x += kFinger)
      for (float y = kFinger / 2; y < screen.h; y += kFinger)
        if (Touches::reaches({x, y}, node)) return true;
    return false;
  };
  if (!below.visible()) return true;
  auto* window = dynamic_cast<const qel::Layer*>(&below);
  const auto mask = window ? window->closingMask() : nullptr;
  if (mask && mask->visible() && !touched(*mask) && touched(*mask->parent())) return false;  // what opened over it stands beside its layout
  return std::all_of(below.children().begin(), below.children().end(), [](auto& child) { return masksAreInReach(*child); });
}

bool awaitsReply() { return qel::messageManager && qel::messageManager->awaitsReply(); }

/// A new city, in place of the last one and of all that lies over it.
void goHome() {
  auto& director = Director::get();
  const auto& scenes = director.scenes();
  const auto isCity = [](auto& scene) { return bool(qel::opened<qel::ui::CMainCityLayer>(*scene)); };
  if (const auto city = std::find_if(scenes.begin(), scenes.end(), isCity); city != scenes.end())
    for (auto above = scenes.end() - city; above > 1; above--) director.pop();
  auto& ids = qel::SceneManager->sceneStack;
  while (ids.getLen() > 1 && ids.getTop() != qel::SceneId::Main_City) ids.pop();
  static const auto changes = qel::sceneTransitions(true);
  for (auto& file : changes.at("5to2").loadRes) NodeTools::loadTextureAndFrame(file);  // no loading scene does it here
  qel::SceneManager->replaceScene(qel::SceneId::Main_City);
  qel::Logic->getRefreshData(false);  // the last area may have taken him for somebody else
}
}  // namespace

Walk::Walk(std::string folder, const std::string& only) : folder_(std::move(folder)), areas_{"start"}, hidden_(!only.empty() && only != "start") {
  if (!on()) return;
  for (auto& [name, stops] : walk::Area::all())
    if (name != "start" && (only.empty() || ("," + only + ",").find("," + name + ",") != only.npos)) areas_.push_back(name);
  if (hidden_ && areas_.size() == 1) {
    std::printf("there is no area \"%s\"\n", only.c_str());
    failed_ = true;
  }
  std::filesystem::create_directories(folder_);
  Files::useTemporaryDir();  // a new player, whoever plays here
  onFault = onMissing = [](const std::string& what) { faults.push_back(what); };
}

bool Walk::ended(Window& window) {
  if (!on()) return false;
  std::this_thread::sleep_for(kFrame);
  if (awaitsReply() && since_ >= 0 && steadySeconds() - since_ > 0.5) std::this_thread::sleep_for(kPlayed);  // screens give up after so many frames
  if (area_ == areas_.size() || (failed_ && area_ == 0)) return true;
  for (auto& what : std::exchange(faults, {})) {
    std::printf("%s: %s\n", areas_[area_].c_str(), what.c_str());
    faulty_ = true;
  }
  if (wait_ > 0) return --wait_, false;
  const auto& stops = walk::Area::all()[areas_[area_]];
  if (stop_ == stops.size()) return nextArea(), false;
  const auto& stop = stops[stop_];
  if (since_ < 0) {
    since_ = steadySeconds();
    frames_ = 0;
    away_ = false;
  }
  if (!away_) {
    away_ = true;
    guarded(stop.picture, [&] { away_ = stop.go(); });
    if (!away_ && steadySeconds() - since_ > stop.patience) miss(stop, window);
  } else if (stop.reached && !stop.reached() && !(stop.kind == walk::Stop::Strip && frames_)) {
    frames_ = 0;
    if (steadySeconds() - since_ > stop.patience) miss(stop, window);
  } else if (take(stop, window)) {
    stop_++;
    since_ = -1;
  }
  return false;
}

/// Takes the picture of a stop that is reached; false while it isn't there yet.
bool Walk::take(const walk::Stop& stop, Window& window) {
  const int frame = frames_++;
  if (stop.kind == walk::Stop::Strip && !hidden_) {
    if (frame % kEach == 0) shoot(strip_, window.picture(), frame / kEach);
    if (frame < (kShots - 1) * kEach) return false;
    keep(strip_, stop.picture);
    return true;
  }
  const bool asks = awaitsReply() && steadySeconds() - since_ < kAnswer;
  if (stop.kind == walk::Stop::Still && (frame < kRest || asks)) return false;
  if (!hidden_) keep(window.picture(), stop.picture);
  if (stop.kind == walk::Stop::Still && !masksAreInReach()) {
    std::printf("%s: no finger reaches the mask that closes %s\n", areas_[area_].c_str(), stop.picture);
    failed_ = true;
  }
  return true;
}

void Walk::keep(const Pixels& picture, const std::string& name) {
  char number[8];
  std::snprintf(number, sizeof number, "-%02zu-", stop_ + 1);
  const std::string file = folder_ + "/" + areas_[area_] + number + name + ".png";
  const bool kept = picture.writePng(file);
  std::printf("%s%s\n", file.c_str(), kept ? "" : " can't be written");
  failed_ |= !kept;
}

/// Names a stop that is out of reach, shows what is there in its place, and goes on with the next area.
void Walk::miss(const walk::Stop& stop, Window& window) {
  std::printf("%s: %s not reached within %g seconds\n", areas_[area_].c_str(), stop.picture, stop.patience);
  keep(window.picture(), std::string(stop.picture) + "-MISSED");
  failed_ = true;
  if (area_ > 0) nextArea();
}

void Walk::nextArea() {
  area_++;
  stop_ = 0;
  since_ = -1;
  hidden_ = false;
  wait_ = kRest;
  goHome();
}
