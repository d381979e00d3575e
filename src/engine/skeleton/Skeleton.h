#pragma once
#include <deque>
#include <functional>
#include <string>

#include "engine/Node.h"
#include "engine/skeleton/SkeletonData.h"

/// What a figure tells about an animation it plays.
struct SkeletonEvent {
  enum Type {
    Start,
    Complete,  // run through once; a loop tells it every round
    End,       // over, by running through or because something else took its place
    Named,     // an event of the animation itself
  } type;
  std::string animation;
  std::string name;  // of a named event
};

/// A figure or an effect that moves. Its origin (a hero's feet, an effect's middle) stands at the node's position, whatever the anchor.
/// Every play tells one start, each of its events once a round, and one end: also hidden, at any speed and after a long frame.
class Skeleton : public Node {
 public:
  /// Shows the skeleton of that name (see `skeletons::load`) in its set-up pose.
  explicit Skeleton(std::string_view name = {}, float scale = 1);

  /// Plays at once, in place of the present animation and all queued ones, and blends over from the present pose if asked.
  /// An animation that the skeleton lacks is logged and ends at the next frame, or as a loop when another takes its place.
  void play(std::string_view animation, bool loop = false, float blendSeconds = 0);
  /// Plays after the last one asked for. A loop has no end, so it gives way at once; the same loop just goes on.
  void queue(std::string_view animation, bool loop = false, float blendSeconds = 0);
  /// Stops and forgets what is queued; the last pose stays.
  void stop();
  /// Back to the pose without animation, at once.
  void toSetupPose();
  /// What plays now, "" for nothing.
  const std::string& playing() const { return now_.name; }
  bool has(std::string_view animation) const { return data_->animation(animation); }

  /// Its own speed, besides the game's.
  void setSpeed(float speed) { speed_ = speed; }
  /// For crowds: shows pictures of its poses, 12 a second, which all figures share; a figure is then one quad. Blends are left out.
  void setCrowd(bool on) { crowd_ = on; }
  /// Hears all events; may play, queue or remove as it likes.
  void setListener(std::function<void(const SkeletonEvent&)> listener) { listener_ = std::move(listener); }

  void tick(float seconds) override;
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Skeleton>(); }
  void copyLooks(const Node& from) override;

 private:
  using Poses = std::vector<SkeletonData::Pose>;
  struct Play {
    std::string name;
    bool loop = false;
    float blend = 0;
  };
  void begin(Play play);
  void tell(SkeletonEvent::Type type, const std::string& animation, const std::string& name = {});
  Poses poses() const;
  void drawPose(Canvas& canvas, const Poses& poses, bool mirrored) const;

  std::shared_ptr<const SkeletonData> data_;
  float scale_ = 1, speed_ = 1;
  bool crowd_ = false;
  Play now_;
  std::deque<Play> next_;
  const SkeletonData::Animation* shown_ = nullptr;  // stays after its end
  float time_ = 0;
  size_t nextEvent_ = 0;
  int plays_ = 0;  // counts them, to notice that a listener began another
  Poses blendFrom_;
  float blendLeft_ = 0, blendSeconds_ = 0;
  std::function<void(const SkeletonEvent&)> listener_;
  std::deque<SkeletonEvent> untold_;
  bool telling_ = false;
};
