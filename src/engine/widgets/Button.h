#pragma once
#include <array>
#include <functional>
#include <memory>
#include <string>

#include "engine/Frames.h"
#include "engine/Node.h"

class Button;

/// Takes the presses of buttons below it that have no handler of their own; a screen is one.
class PressTarget {
 public:
  virtual void onPress(Button& sender, TouchPhase phase) = 0;

 protected:
  ~PressTarget() = default;
};

/// Something to press: a box of the skin, or pictures. Shrinks a little while a finger is on it.
/// Texts in it that have the colour of its look follow its state.
class Button : public Node {
 public:
  using Handler = std::function<void(Button& sender, TouchPhase phase)>;
  explicit Button(std::string look = "button");

  /// Gets every phase of a press; without one the press goes to the next PressTarget above.
  void setHandler(Handler handler) { handler_ = std::move(handler); }
  /// Calls when a finger was lifted on the button.
  void onClick(std::function<void()> f);

  // Whether it can be touched (setTouchEnabled), is enabled and is highlighted are independent of each other.
  /// A disabled button looks so, and touches end at it without effect.
  void setEnabled(bool on);
  bool enabled() const { return enabled_ && !busy_; }
  /// A busy button waits for an answer: it is disabled until then, whatever `setEnabled` says meanwhile.
  void setBusy(bool on);
  /// A highlighted button looks pressed.
  void setHighlighted(bool on);
  bool highlighted() const { return highlighted_; }

  void setLook(std::string look);
  const std::string& look() const { return look_; }
  /// Shows pictures in place of the look; the first stands in for those not given. Missing ones are logged and change nothing.
  void setPictures(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {});
  /// Keeps the present size when the pictures change.
  void setKeepSize(bool keep) { keepSize_ = keep; }
  /// How much it grows while pressed: -0.1 shrinks it by a tenth, 0 leaves it alone.
  void setZoom(float zoom) { zoom_ = zoom; }
  float zoom() const { return zoom_; }
  /// Answers only where its picture has something to see.
  void setExact(bool on) { exact_ = on; }

  bool hit(Vec2 p) const override;
  bool onTouch(TouchPhase phase, const Touch& touch) override;
  void draw(Canvas& canvas) override;

 protected:
  std::unique_ptr<Node> blank() const override { return make<Button>(); }
  void copyLooks(const Node& from) override;
  /// Whether it looks pressed.
  virtual bool down() const { return pressed_ || highlighted_; }
  /// What a press does; an override calls the base's, which tells the handler.
  virtual void press(TouchPhase phase);

 private:
  std::string_view state() const { return !enabled() ? "disabled" : down() ? "pressed" : ""; }
  void squeeze(bool on);
  /// Changes a flag and brings the texts along.
  void change(bool& flag, bool on);
  std::string look_;
  const BoxLook* box_ = nullptr;  // of the look in its state; found when next drawn
  std::array<std::shared_ptr<const Frame>, 3> pictures_;  // normal, pressed, disabled
  bool enabled_ = true, busy_ = false, highlighted_ = false, keepSize_ = false, exact_ = false, pressed_ = false;
  float zoom_ = -0.06f;
  Vec2 scaleBefore_;
  Handler handler_;
};
