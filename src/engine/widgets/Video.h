#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Node.h"

class FilmReader;

/// A film with its sound. It covers the node and keeps its shape, so its edges may lie outside. It runs in real time whatever the game's speed, and without a
/// sound device in silence.
class Video : public Node {
 public:
  enum Event { Paused, Completed };

  Video();
  ~Video() override;
  /// Opens a film found through the search paths; false and a log line if it can't be shown.
  bool open(const std::string& file);
  /// Plays, or goes on.
  void play();
  void pause();
  /// Ends it; its last picture stays.
  void stop();
  void seek(double seconds);
  bool playing() const { return playing_; }
  double position() const { return time_; }
  double duration() const;
  /// Hears of pauses and of the end that comes by itself.
  void setListener(std::function<void(Event)> listener) { listener_ = std::move(listener); }

  void tick(float seconds) override;
  void draw(Canvas& canvas) override;
  void onNodeEvent(NodeEvent event) override;

 private:
  void tell(Event event);
  void followSound();
  std::unique_ptr<FilmReader> reader_;
  unsigned sound_ = 0;  // the sound device, 0 for none
  bool playing_ = false;
  double time_ = 0;
  std::function<void(Event)> listener_;
};
