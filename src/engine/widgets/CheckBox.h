#pragma once
#include "engine/widgets/Button.h"

/// A box that the player ticks and clears. A ticked one looks pressed.
class CheckBox : public Button {
 public:
  explicit CheckBox(std::string look = "check");
  bool on() const { return highlighted(); }
  /// Ticks or clears it without telling anybody.
  void setOn(bool on) { setHighlighted(on); }
  /// Called when the player ticked or cleared it, never for `setOn`.
  void setTickHandler(std::function<void(bool on)> handler) { ticked_ = std::move(handler); }

 protected:
  std::unique_ptr<Node> blank() const override { return make<CheckBox>(); }
  bool down() const override { return highlighted(); }
  void press(TouchPhase phase) override;

 private:
  std::function<void(bool)> ticked_;
};
