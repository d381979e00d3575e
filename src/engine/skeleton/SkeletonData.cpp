/*
 * Turns the text of a skeleton file into bones, meshes and animations, and works out where the
 * bones stand at a given time. Reader handles one line after the other and looks names up only
 * among what it has read, so whatever a line refers to must stand above it. When all lines are in,
 * measure() finds the bounds. For drawing, poses() gives each bone's values against its parent and
 * place() multiplies them down the tree. load() keeps each result by name until clear().
 */
#include "engine/skeleton/SkeletonData.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/Files.h"
#include "engine/Log.h"

namespace {
/// The box around both.
Rect around(const Rect& a, const Rect& b) {
  const float left = std::min(a.x, b.x), low = std::min(a.y, b.y);
  return {left, low, std::max(a.x + a.w, b.x + b.w) - left, std::max(a.y + a.h, b.y + b.h) - low};
}
}  // namespace

// Needs at least one key, which readKeys() sees to. Before the first key its value holds, after
// the last one the last value.
float SkeletonData::Track::at(float time) const {
  // The first key later than the time. The one before it is then not later, so the share below
  // lies between 0 and 1 and its divisor is never zero.
  const auto next = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
  if (next == keys.begin()) return keys.front().value;
  if (next == keys.end() || way == Way::Step) return next[-1].value;
  const Key from = next[-1], to = *next;
  float share = (time - from.time) / (to.time - from.time);
  // Eases in and out: a quarter of the way in time, 0.25, becomes 0.25 * 0.25 * 2.5 = 0.15625 of
  // the way in value.
  if (way == Way::Smooth) share *= share * (3 - 2 * share);
  return from.value + (to.value - from.value) * share;
}

const SkeletonData::Animation* SkeletonData::animation(std::string_view name) const {
  // With two of the same name the first wins. The pointer goes into the vector and holds only as
  // long as no animation is added.
  const auto found = std::find_if(animations.begin(), animations.end(), [name](auto& one) { return one.name == name; });
  return found == animations.end() ? nullptr : &*found;
}

std::vector<SkeletonData::Pose> SkeletonData::poses(const Animation* animation, float time) const {
  std::vector<Pose> poses;
  poses.reserve(bones.size());
  // Values without a track keep their set-up. Tracks simply overwrite, since readKeys() has
  // already added the set-up where it counts.
  for (auto& bone : bones) poses.push_back(bone.setup);
  if (animation)
    for (auto& track : animation->tracks) poses[size_t(track.bone)].*track.value = track.at(time);
  return poses;
}

// Goes through the bones in one pass, which works because a parent has a lower index than its
// children and is already placed.
void SkeletonData::place(const std::vector<Pose>& poses, const Affine& root, std::vector<Placed>& placed) const {
  placed.clear();
  for (size_t i = 0; i < poses.size(); i++) {
    const Pose& pose = poses[i];
    const Placed above = bones[i].parent < 0 ? Placed{root, 1} : placed[size_t(bones[i].parent)];
    // Turns are clockwise, hence the minus: a turn of 90 takes the point (1, 0) to (0, -1), with y
    // going up. The matrix scales first, then turns, then moves.
    const float angle = -pose.turn * float(M_PI) / 180, c = std::cos(angle), s = std::sin(angle);
    placed.push_back({above.at * Affine{c * pose.sx, s * pose.sx, -s * pose.sy, c * pose.sy, pose.x, pose.y}, above.alpha * pose.alpha});
  }
}

/// Looks at every pose that an animation names.
void SkeletonData::measure() {
  std::vector<Rect> boxes;
  for (auto& part : parts) {
    // Starts at a corner of the mesh, so that a shape far from the bone's origin gets a box of its
    // own size.
    Rect box{part.mesh[0].at.x, part.mesh[0].at.y, 0, 0};
    for (auto& corner : part.mesh) box = around(box, {corner.at.x, corner.at.y, 0, 0});
    boxes.push_back(box);
  }
  std::vector<Placed> placed;
  const auto look = [&](const Animation* animation, float time) {
    // The same flip of the root as in Skeleton::drawPose, so a mirrored animation is measured as
    // it is drawn.
    place(poses(animation, time), {animation && animation->mirrored ? -1.f : 1.f, 0, 0, 1, 0, 0}, placed);
    for (size_t i = 0; i < parts.size(); i++)
      if (placed[size_t(parts[i].bone)].alpha > 0) bounds = around(bounds, placed[size_t(parts[i].bone)].at.around(boxes[i]));
  };
  look(nullptr, 0);
  for (auto& animation : animations) {
    // A set, so that a time shared by several tracks is looked at once.
    std::set<float> times{0};
    for (auto& track : animation.tracks)
      for (auto& key : track.keys) times.insert(key.time);
    for (const float time : times) look(&animation, time);
  }
}

namespace {
using Data = SkeletonData;

[[noreturn]] void fail(const std::string& what) { throw std::runtime_error(what); }

/// The words of one line; a missing or odd one throws.
class Words {
 public:
  // Cuts the line at a carriage return, so files with Windows line ends read the same. From here
  // on rest_ is empty or starts with a word, which more() and word() rely on.
  explicit Words(std::string_view line) : rest_(line.substr(0, line.find('\r'))) { skip(); }
  bool more() const { return !rest_.empty(); }
  // The word is a view into the file's text and lives no longer than that.
  std::string_view word() {
    if (rest_.empty()) fail("the line ends too early");
    const auto word = rest_.substr(0, rest_.find(' '));
    rest_.remove_prefix(word.size());
    skip();
    return word;
  }
  float number() { return number(word()); }
  /// Two numbers with that sign between them.
  Vec2 pair(char sign) {
    const auto both = word();
    const auto middle = both.find(sign);
    if (middle == both.npos) fail("\"" + std::string(both) + "\" is not a pair");
    return {number(both.substr(0, middle)), number(both.substr(middle + 1))};
  }
  Color color() {
    const auto text = word();
    uint32_t value = 0;
    const auto end = text.data() + text.size();
    if (text[0] != '#' || (text.size() != 7 && text.size() != 9) || std::from_chars(text.data() + 1, end, value, 16).ptr != end)
      fail("\"" + std::string(text) + "\" is not a colour");
    // Six digits mean opaque: #ff8000 becomes ff8000ff.
    if (text.size() == 7) value = value << 8 | 255;
    return {uint8_t(value >> 24), uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value)};
  }
  // Takes all that is left of the line, so it has to be the last thing a statement reads.
  std::vector<Vec2> points(size_t least) {
    std::vector<Vec2> all;
    while (more()) all.push_back(pair(','));
    if (all.size() < least) fail("too few points");
    return all;
  }

 private:
  static float number(std::string_view text) {
    float value = 0;
    const auto end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, value);
    // The whole word must be a finite number: "1.5px" and "inf" both throw.
    if (read.ptr != end || read.ec != std::errc() || !std::isfinite(value)) fail("\"" + std::string(text) + "\" is not a number");
    return value;
  }
  // With nothing but spaces left the search gives npos, and the smaller value, the size, empties
  // the rest.
  void skip() { rest_.remove_prefix(std::min(rest_.find_first_not_of(' '), rest_.size())); }
  std::string_view rest_;
};

struct Reader {
  Data data;

  // Finds only bones already read. That is what puts parents before their children.
  int bone(std::string_view name) const {
    const auto found = std::find_if(data.bones.begin(), data.bones.end(), [name](auto& one) { return one.name == name; });
    if (found == data.bones.end()) fail("no bone \"" + std::string(name) + "\" above");
    return int(found - data.bones.begin());
  }

  Data::Animation& animation() {
    if (data.animations.empty()) fail("no animation above");
    return data.animations.back();
  }

  /// The triangles that a shape on this bone goes to.
  shapes::Mesh& mesh(int bone, bool light = false) {
    // Adds to the last part only, never to an earlier one, since that would change the drawing
    // order: shapes on arm, leg and arm again make three parts. The reference holds until the next
    // part is added.
    if (data.parts.empty() || data.parts.back().bone != bone || data.parts.back().light != light) data.parts.push_back({bone, light, {}});
    return data.parts.back().mesh;
  }

  void readBone(Words& words) {
    Data::Bone bone{std::string(words.word())};
    if (const auto parent = words.word(); parent != "-") bone.parent = this->bone(parent);
    auto& at = bone.setup;
    at.x = words.number();
    at.y = words.number();
    // The optional values come in this order and may stop after any of them; the rest keep their
    // defaults.
    for (float* value : {&at.turn, &at.sx, &at.sy, &at.alpha})
      if (words.more()) *value = words.number();
    // Added at the end, so a bone can't be its own parent.
    data.bones.push_back(bone);
  }

  void readShape(Words& words) {
    const int bone = this->bone(words.word());
    const Color top = words.color(), bottom = words.color();
    // A second reader that stays in front of the edge. The word may be "-", which is no colour, so
    // it is read as one only when there is an outline.
    auto edge = words;
    const bool outlined = words.word() != "-";
    const float width = words.number();
    const auto points = words.points(3);
    shapes::fill(mesh(bone), points, top, bottom, !outlined);
    if (outlined) shapes::line(mesh(bone), points, true, width, edge.color());
  }

  void readLine(Words& words) {
    const int bone = this->bone(words.word());
    const Color color = words.color();
    const float width = words.number();
    shapes::line(mesh(bone), words.points(2), false, width, color);
  }

  void readGlow(Words& words) {
    const int bone = this->bone(words.word());
    const Color inner = words.color(), outer = words.color();
    // The middle and at least three points for the rim.
    auto points = words.points(4);
    const Vec2 middle = points.front();
    points.erase(points.begin());
    shapes::glow(mesh(bone, true), middle, points, inner, outer);
  }

  void readAnimation(Words& words) {
    Data::Animation animation{std::string(words.word())};
    animation.seconds = words.number();
    if (animation.seconds <= 0) fail("an animation takes time");
    // Counts from 1, because Skeleton::draw uses 0 for the set-up pose. Twins take up a place too,
    // so no number comes twice: "walk", its twin and "hit" get 1, 1 and 3.
    animation.drawn = int(data.animations.size()) + 1;
    data.animations.push_back(animation);
  }

  void readKeys(Words& words) {
    using Pose = Data::Pose;
    struct Value {
      std::string_view name;
      float Pose::* value;
      bool added;
    };
    static constexpr Value values[] = {{"x", &Pose::x, true},    {"y", &Pose::y, true},    {"turn", &Pose::turn, true},
                                       {"sx", &Pose::sx, false}, {"sy", &Pose::sy, false}, {"alpha", &Pose::alpha, false}};
    Data::Track track;
    track.bone = bone(words.word());
    const auto name = words.word();
    const auto kind = std::find_if(std::begin(values), std::end(values), [name](auto& one) { return one.name == name; });
    if (kind == std::end(values)) fail("a bone has no \"" + std::string(name) + "\"");
    track.value = kind->value;
    const auto way = words.word();
    // An unknown word ends up as Step here and is caught by the next line.
    track.way = way == "smooth" ? Data::Way::Smooth : way == "linear" ? Data::Way::Linear : Data::Way::Step;
    if (track.way == Data::Way::Step && way != "step") fail("no way \"" + std::string(way) + "\"");
    // Keys of x, y and turn are stored with the set-up added: for a bone at y 20, the key 0.5:3 is
    // kept as 23. The others start from 0 and so replace it.
    const float setup = kind->added ? data.bones[size_t(track.bone)].setup.*track.value : 0;
    while (words.more()) {
      const Vec2 key = words.pair(':');
      if (!track.keys.empty() && key.x <= track.keys.back().time) fail("the times go back");
      track.keys.push_back({key.x, setup + key.y});
    }
    if (track.keys.empty()) fail("no keys");
    animation().tracks.push_back(track);
  }

  void readEvent(Words& words) {
    const float time = words.number();
    auto& events = animation().events;
    // Skeleton::tick walks through the events with a single index, which needs them in order, and
    // never gets past the animation's length. Equal times are fine.
    if (time < 0 || time > animation().seconds || (!events.empty() && time < events.back().time)) fail("an event out of time");
    events.push_back({time, std::string(words.word())});
  }

  void readTwin(Words& words) {
    const auto name = words.word(), other = words.word();
    const auto found = data.animation(other);
    if (!found) fail("no animation \"" + std::string(other) + "\" above");
    // A copy, since adding to the vector may move what found points to. It has only the keys and
    // events read so far, so the other animation must be complete above. A twin of a twin is the
    // right way round again.
    auto twin = *found;
    twin.name = name;
    twin.mirrored = !twin.mirrored;
    data.animations.push_back(std::move(twin));
  }

  void read(std::string_view line) {
    Words words(line);
    // A comment needs its # as the very first character; after a space it counts as an unknown
    // statement.
    if (!words.more() || line.starts_with('#')) return;
    static constexpr std::pair<std::string_view, void (Reader::*)(Words&)> statements[] = {
        {"bone", &Reader::readBone}, {"shape", &Reader::readShape},    {"line", &Reader::readLine},   {"glow", &Reader::readGlow},
        {"key", &Reader::readKeys},  {"anim", &Reader::readAnimation}, {"event", &Reader::readEvent}, {"twin", &Reader::readTwin}};
    const auto word = words.word();
    for (auto& [name, read] : statements)
      if (name == word) {
        (this->*read)(words);
        // Left-over words are an error, so a value too many doesn't go unnoticed.
        if (words.more()) fail("too much on the line");
        return;
      }
    fail("\"" + std::string(word) + "\" is no statement");
  }
};

// With std::less<> a string_view can be looked up without making a string of it.
std::map<std::string, std::shared_ptr<const SkeletonData>, std::less<>>& loaded() {
  static std::map<std::string, std::shared_ptr<const SkeletonData>, std::less<>> all;
  return all;
}
}  // namespace

SkeletonData SkeletonData::parse(std::string_view text) {
  Reader reader;
  for (int line = 1; !text.empty(); line++) {
    // The last line may lack its line end; both limits to the size are for that case.
    const auto end = std::min(text.find('\n'), text.size());
    try {
      reader.read(text.substr(0, end));
    } catch (const std::runtime_error& error) { fail("line " + std::to_string(line) + ": " + error.what()); }
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  // Only now, since the bounds depend on all parts and all keys.
  reader.data.measure();
  return std::move(reader.data);
}

std::shared_ptr<const SkeletonData> skeletons::load(std::string_view name) {
  name = name.substr(0, name.rfind(".json"));
  if (const auto found = loaded().find(name); found != loaded().end()) return found->second;
  // Stays empty if reading fails, and is kept all the same: the error is reported once, and the
  // file isn't tried again until clear().
  auto data = std::make_shared<SkeletonData>();
  const std::string file = std::string(name) + ".skel";
  try {
    const auto text = Files::read(file);
    if (!text) fail("no such file");
    *data = SkeletonData::parse(*text);
  } catch (const std::runtime_error& error) { reportError(file, error.what()); }
  return loaded()[std::string(name)] = data;
}

void skeletons::clear() { loaded().clear(); }
