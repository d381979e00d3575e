#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/layout/LayoutFile.h"

/// The animation of a layout, 45 frames a second. It is a child of the layout's node, stands until it is played, and ends with it.
/// Movements count from where the layout puts a node.
class Timeline : public Node {
 public:
  static constexpr float kFramesPerSecond = 45;
  explicit Timeline(const LayoutTimeline& timeline = {});
  /// The timeline of a layout's node, or nothing when its file has none.
  static Ref<Timeline> of(const Node& layout);

  /// Plays from one frame to another, once or over and over.
  void play(int from, int to, bool loop = false);
  /// Plays a clip by name; false if there is none.
  bool play(std::string_view clip, bool loop = false);
  /// Shows a frame and stands there.
  void goTo(int frame);
  void stop() { setTicking(playing_ = false); }
  bool playing() const { return playing_; }
  int frame() const { return int(at_); }
  /// The frame at which nothing moves any more.
  int lastFrame() const;

  /// Called with the name of each event as its frame is passed, exactly once each time.
  void setEventHandler(std::function<void(const std::string& event)> handler) { event_ = std::move(handler); }

  void tick(float seconds) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Timeline>(); }
  void copyLooks(const Node& from) override;

 private:
  enum class Property : uint8_t { X, Y, Scale, ScaleX, ScaleY, Rotate, Opacity, Visible, Pic };
  enum class Ease : uint8_t { Line, In, Out, InOut, Step };
  struct Track {
    std::string node;
    Property property;
    Ease ease;
    std::vector<std::pair<float, float>> keys;  // frame and value
    std::vector<std::string> pictures;
  };
  struct Score {
    std::vector<Track> tracks;
    std::vector<LayoutTimeline::Clip> clips;
    std::vector<LayoutTimeline::Event> events;
  };
  struct Part {
    Ref<Node> node;
    float last = 0;  // what was shown last; movements add the difference
  };
  void show(float frame);
  void apply(const Track& track, Part& part, float frame);
  /// Tells the events after one frame up to another; false when the timeline ended meanwhile.
  bool tellEvents(float after, float upTo);

  std::shared_ptr<const Score> score_;
  std::vector<Part> parts_;
  float at_ = 0, from_ = 0, to_ = 0;
  bool playing_ = false, loop_ = false;
  uint32_t play_ = 0;  // counts plays, since a handler may start another
  std::function<void(const std::string&)> event_;
};
