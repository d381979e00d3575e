/*
 * Moves the nodes of a layout along keyed tracks. The constructor turns what was written into a
 * Score that stays unchanged, so copies share it, while parts_ holds one timeline's own nodes and
 * last shown values. play shows the first frame, tick moves on from at_, show applies each track,
 * and tellEvents calls the handler. That handler may stop, restart or destroy the timeline, so
 * touch no member after tellEvents gave false.
 */
#include "engine/layout/Timeline.h"

#include <algorithm>
#include <cmath>

#include "engine/LayoutBox.h"
#include "engine/widgets/Image.h"

Timeline::Timeline(const LayoutTimeline& timeline) {
  static constexpr std::pair<std::string_view, Property> kProperties[] = {
      {"x", Property::X},           {"y", Property::Y},           {"scale", Property::Scale},     {"scaleX", Property::ScaleX},
      {"scaleY", Property::ScaleY}, {"rotate", Property::Rotate}, {"opacity", Property::Opacity}, {"visible", Property::Visible},
      {"pic", Property::Pic}};
  static constexpr std::pair<std::string_view, Ease> kEases[] = {
      {"line", Ease::Line}, {"in", Ease::In}, {"out", Ease::Out}, {"inout", Ease::InOut}, {"step", Ease::Step}};
  const auto pick = [](auto& table, std::string_view name) {
    return std::find_if(std::begin(table), std::end(table), [&](auto& entry) { return entry.first == name; })->second;
  };
  auto score = std::make_shared<Score>();
  score->clips = timeline.clips;
  score->events = timeline.events;
  std::stable_sort(score->events.begin(), score->events.end(), [](auto& a, auto& b) { return a.frame < b.frame; });
  for (auto& written : timeline.tracks) {
    Track track{written.node, pick(kProperties, written.property), pick(kEases, written.ease), {}, {}};
    for (auto& [frame, value] : written.keys) {
      const bool picture = track.property == Property::Pic;
      // The value of a picture key is an index into pictures: the second key of a Pic track gets
      // 1, whatever its frame.
      track.keys.push_back({float(frame), picture ? float(track.pictures.size()) : std::stof(value)});
      if (picture) track.pictures.push_back(value);
    }
    // Between keys an eased value would pick a wrong picture or show a hidden node too early, as
    // 0.5 isn't 0.
    if (track.property == Property::Pic || track.property == Property::Visible) track.ease = Ease::Step;
    score->tracks.push_back(std::move(track));
  }
  score_ = score;
  box().at = LayoutBox::Spot();  // takes no room in a row
}

Ref<Timeline> Timeline::of(const Node& layout) {
  for (auto& child : layout.children())
    if (auto* timeline = dynamic_cast<Timeline*>(child.get())) return timeline;
  return nullptr;
}

bool Timeline::play(std::string_view clip, bool loop) {
  for (auto& known : score_->clips) {
    if (known.name != clip) continue;
    play(known.from, known.to, loop);
    return true;
  }
  return false;
}

void Timeline::play(int from, int to, bool loop) {
  from_ = float(from);
  to_ = float(std::max(from, to));
  // A loop of a single frame would take 0 off next in each round of tick and never end.
  loop_ = loop && to > from;
  playing_ = true;
  setTicking(true);
  show(from_);
  // Counted before events are told, so that a tellEvents whose handler called this play sees the
  // change and ends.
  play_++;
  tellEvents(from_ - 1, from_);
}

int Timeline::lastFrame() const {
  float last = 0;
  for (auto& track : score_->tracks) last = std::max(last, track.keys.back().first);
  for (auto& clip : score_->clips) last = std::max(last, float(clip.to));
  return int(last);
}

void Timeline::goTo(int frame) {
  stop();
  show(float(frame));
}

bool Timeline::tellEvents(float after, float upTo) {
  const Ref<Timeline> self = this;
  // Holds the events even if a handler destroys the timeline.
  const auto score = score_;
  for (auto& event : score->events) {
    if (float(event.frame) <= after || float(event.frame) > upTo) continue;
    const auto handler = event_;  // it may replace itself
    const uint32_t now = play_;
    if (handler) handler(event.name);
    if (!self || now != play_ || !playing_) return false;
  }
  return true;
}

void Timeline::tick(float seconds) {
  float next = at_ + seconds * kFramesPerSecond;
  while (loop_ && next >= to_) {
    // In a loop from 0 to 45 with at_ 44 and next 48.5, events up to 45 are told here, next
    // becomes 3.5, and telling goes on from -0.5.
    if (!tellEvents(at_, to_)) return;
    next -= to_ - from_;
    at_ = from_ - 0.5f;  // events of the first frame belong to each round
  }
  const float before = at_;
  show(std::min(next, to_));
  // Events come first, since one at the last frame may start another play, which stop would end.
  if (tellEvents(before, at_) && at_ >= to_ && !loop_) stop();
}

void Timeline::show(float frame) {
  at_ = frame;
  Node* layout = parent();
  if (!layout) return;
  parts_.resize(score_->tracks.size());
  for (size_t i = 0; i < parts_.size(); i++) {
    const Track& track = score_->tracks[i];
    // Looked up at first use, and again while it isn't found or once it is gone. "a.b" is the
    // child b of the child a; an empty name is the layout's node itself.
    if (!parts_[i].node) {
      Node* node = layout;
      for (size_t from = 0; node && from < track.node.size();) {
        const size_t dot = std::min(track.node.find('.', from), track.node.size());
        node = node->child(std::string_view(track.node).substr(from, dot - from));
        from = dot + 1;
      }
      if (!node) continue;
      parts_[i] = {node};
    }
    apply(track, parts_[i], frame);
  }
}

void Timeline::apply(const Track& track, Part& part, float frame) {
  const auto next = std::find_if(track.keys.begin(), track.keys.end(), [&](auto& key) { return key.first > frame; });
  // Before the first key its value holds, after the last key that one's.
  const auto last = next == track.keys.begin() ? next : next - 1;
  float value = last->second;
  if (next != last && next != track.keys.end()) {
    // The divisor is above 0, as last is not after frame and next is. Halfway from 0 to 100, In
    // gives 25, Out 75, Line and InOut 50.
    float t = (frame - last->first) / (next->first - last->first);
    if (track.ease == Ease::Step) t = 0;
    if (track.ease == Ease::In) t = t * t;
    if (track.ease == Ease::Out) t = 1 - (1 - t) * (1 - t);
    if (track.ease == Ease::InOut) t = t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    value += (next->second - value) * t;
  }
  Node& node = *part.node;
  // Values of 20 and then 25 move the node by 20 and then by 5, so a shift from elsewhere is kept.
  const float moved = value - std::exchange(part.last, value);
  switch (track.property) {
    case Property::X:
      if (moved != 0) node.setPosition(node.position() + Vec2{moved, 0});
      break;
    case Property::Y:
      if (moved != 0) node.setPosition(node.position() + Vec2{0, moved});
      break;
    case Property::Scale: node.setScale(value); break;
    case Property::ScaleX: node.setScale(value, node.scaleY()); break;
    case Property::ScaleY: node.setScale(node.scaleX(), value); break;
    case Property::Rotate: node.setRotation(value); break;
    case Property::Opacity: node.setOpacity(uint8_t(std::clamp(value, 0.f, 255.f))); break;
    case Property::Visible: node.setVisible(value != 0); break;
    case Property::Pic:
      if (auto* image = dynamic_cast<Image*>(&node); image && image->picture() != track.pictures[size_t(value)])
        image->setPicture(track.pictures[size_t(value)]);
      break;
  }
}

// A copy that starts from blank() has no parts yet and finds the nodes below its own parent.
void Timeline::copyLooks(const Node& from) {
  Node::copyLooks(from);
  score_ = static_cast<const Timeline&>(from).score_;
}
