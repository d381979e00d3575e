/*
 * Steps one animation at a time through its events and on into a queue of others, and draws the
 * pose it has reached. Every change of animation goes through begin(), which counts it in plays_;
 * tick() compares that count after each event, because a listener may have started something else
 * in the meantime. Drawing takes the pose from shown_ and time_, which stay after the end, so a
 * figure holds its last pose.
 */
#include "engine/skeleton/Skeleton.h"

#include <cmath>

#include "engine/Canvas.h"
#include "engine/Log.h"

// data_ is never null: no name gives an empty skeleton, and so does a file that can't be loaded.
Skeleton::Skeleton(std::string_view name, float scale) : data_(name.empty() ? std::make_shared<SkeletonData>() : skeletons::load(name)), scale_(scale) {
  setTicking(true);
}

void Skeleton::play(std::string_view animation, bool loop, float blendSeconds) {
  next_.clear();
  begin({std::string(animation), loop, blendSeconds});
}

void Skeleton::queue(std::string_view animation, bool loop, float blendSeconds) {
  Play play{std::string(animation), loop, blendSeconds};
  // The one that would play just before the new one.
  const Play& last = next_.empty() ? now_ : next_.back();
  if (last.loop && loop && last.name == play.name) return;
  if (last.name.empty() || (last.loop && next_.empty())) return begin(std::move(play));
  // A loop still waiting in the queue gives way before it has begun: with "hit" playing and a
  // looped "idle" queued, queueing "run" drops "idle", and "run" follows "hit".
  if (last.loop) next_.pop_back();
  next_.push_back(std::move(play));
}

void Skeleton::stop() {
  next_.clear();
  begin({});
}

void Skeleton::toSetupPose() {
  blendLeft_ = 0;
  if (now_.name.empty()) shown_ = nullptr;
}

/// Ends the present animation and goes over to another, or to none.
void Skeleton::begin(Play play) {
  const auto old = std::exchange(now_, {});
  // Must come before blendLeft_, shown_ and time_ change: poses() then still gives the pose last
  // reached, a running blend included, so a new blend starts without a jump.
  if (play.blend > 0) blendFrom_ = poses();
  blendLeft_ = blendSeconds_ = play.blend;
  plays_++;
  if (!play.name.empty()) {
    shown_ = data_->animation(play.name);
    if (!shown_) cclog("the skeleton has no animation \"" + play.name + "\"");
    now_ = play;
    time_ = 0;
    nextEvent_ = 0;
  }
  // Told last, when the new state is complete, and from local copies, since a listener may call
  // play() here and overwrite now_.
  if (!old.name.empty()) tell(SkeletonEvent::End, old.name);
  if (!play.name.empty()) tell(SkeletonEvent::Start, play.name);
}

/// Tells one event after the other, also those that a listener brings about.
void Skeleton::tell(SkeletonEvent::Type type, const std::string& animation, const std::string& name) {
  untold_.push_back({type, animation, name});
  // Only the outermost call delivers. A nested one, from a listener that calls play(), leaves its
  // event in the queue, so it is heard after the present one has been dealt with.
  if (std::exchange(telling_, true)) return;
  while (!untold_.empty()) {
    const auto event = std::move(untold_.front());
    untold_.pop_front();
    const auto listener = listener_;  // it may replace itself
    if (listener && !mark()->cleaned) guarded("skeleton", [&] { listener(event); });
  }
  telling_ = false;
}

// Uses up the whole time step, across rounds and queued animations: a loop of 0.25 s with a step
// of 0.625 s completes twice and stands at 0.125 s.
void Skeleton::tick(float seconds) {
  float left = seconds * speed_;
  blendLeft_ = std::max(0.f, blendLeft_ - left);
  while (!now_.name.empty()) {
    static const SkeletonData::Animation missing;
    const auto& animation = shown_ ? *shown_ : missing;
    const float end = animation.seconds;
    // An animation that the skeleton lacks is 0 seconds long. As a loop it would never use up the
    // time left and go round forever.
    if (now_.loop && end == 0) return;
    const float to = std::min(time_ + left, end);
    left -= to - time_;
    time_ = to;
    const int play = plays_;
    // The index moves on before the listener is called. Events at the very end still come before
    // Complete.
    while (play == plays_ && nextEvent_ < animation.events.size() && animation.events[nextEvent_].time <= time_)
      tell(SkeletonEvent::Named, animation.name, animation.events[nextEvent_++].name);
    if (play != plays_ || time_ < end) return;
    tell(SkeletonEvent::Complete, now_.name);
    if (play != plays_) return;
    if (now_.loop) {
      time_ = 0;
      nextEvent_ = 0;
    } else {
      Play next;
      if (!next_.empty()) {
        next = std::move(next_.front());
        next_.pop_front();
      }
      begin(std::move(next));
      // begin() itself adds one to the count; more means that a listener started another, which
      // then begins at 0 with the next tick. Otherwise the time left goes to the queued one.
      if (plays_ != play + 1) return;
    }
    if (left <= 0) return;
  }
}

Skeleton::Poses Skeleton::poses() const {
  Poses poses = data_->poses(shown_, time_);
  if (blendLeft_ <= 0) return poses;
  // Falls from 1 to 0: with 0.05 of 0.2 s left, a quarter of the old pose remains. Turns blend as
  // plain numbers, so 350 to 10 goes back through 180.
  const float share = blendLeft_ / blendSeconds_;
  for (size_t i = 0; i < poses.size(); i++)
    for (const auto value : {&SkeletonData::Pose::x, &SkeletonData::Pose::y, &SkeletonData::Pose::turn, &SkeletonData::Pose::sx, &SkeletonData::Pose::sy,
                             &SkeletonData::Pose::alpha})
      poses[i].*value += (blendFrom_[i].*value - poses[i].*value) * share;
  return poses;
}

void Skeleton::draw(Canvas& canvas) {
  const Rect& all = data_->bounds;
  if (!canvas.sees({all.x * scale_, all.y * scale_, all.w * scale_, all.h * scale_})) return;
  const bool mirrored = shown_ && shown_->mirrored;
  if (!crowd_) return drawPose(canvas, poses(), mirrored);
  constexpr float kPosesASecond = 12;
  const float seconds = shown_ ? shown_->seconds : 0;
  // An animation of 0.5 s has 6 steps, and 0.25 s falls on pose 3. Once it is over, time_ equals
  // its length and gives pose 6, the end pose. The key below keeps three digits for the pose and
  // two for the animation: scale 1, animation 2 and pose 3 make 10002003.
  const int count = std::max(1, int(std::ceil(seconds * kPosesASecond))), pose = seconds > 0 ? int(time_ / seconds * float(count)) : 0;
  // The scale stands in the key, since figures of two sizes may share a skeleton.
  canvas.kept({data_, (int(scale_ * 100) * 100 + (shown_ ? shown_->drawn : 0)) * 1000 + pose}, mirrored,
              [&] { drawPose(canvas, data_->poses(shown_, float(pose) * seconds / float(count)), false); });
}

void Skeleton::drawPose(Canvas& canvas, const Poses& poses, bool mirrored) const {
  static std::vector<SkeletonData::Placed> bones;  // kept, since hundreds of figures draw in every frame
  static shapes::Mesh mesh;
  mesh.clear();
  data_->place(poses, {mirrored ? -scale_ : scale_, 0, 0, scale_, 0, 0}, bones);
  bool light = false;
  const auto flush = [&] {
    if (!mesh.empty()) canvas.quads(mesh);
    mesh.clear();
  };
  for (auto& part : data_->parts) {
    const auto& [at, alpha] = bones[size_t(part.bone)];
    if (alpha <= 0) continue;
    // What is gathered so far must go out under the old setting. Parts in a row with the same one
    // share a call.
    if (part.light != light) {
      flush();
      canvas.setLight(light = part.light);
    }
    for (auto corner : part.mesh) {
      corner.at = at * corner.at;
      // Without the limit, an alpha above 1 could give a value that no longer fits into 8 bits.
      corner.color.a = uint8_t(float(corner.color.a) * std::min(alpha, 1.f));
      mesh.push_back(corner);
    }
  }
  flush();
}

void Skeleton::copyLooks(const Node& from) {
  Node::copyLooks(from);
  const auto& other = static_cast<const Skeleton&>(from);
  data_ = other.data_;
  scale_ = other.scale_;
  speed_ = other.speed_;
  crowd_ = other.crowd_;
  // The copy starts the animation from its beginning, without the queue or the listener.
  if (!other.now_.name.empty()) play(other.now_.name, other.now_.loop);
}
