#pragma once
#include "engine/widgets/Button.h"

/// A box that the player ticks and clears. A ticked one looks pressed.
class CheckBox : public Button {
 public:
  explicit CheckBox(std::string look = "check");
  bool on() const { return on_; }
  /// Ticks or clears it without telling anybody.
  void setOn(bool on);
  /// Called when the player ticked or cleared it, never for `setOn`.
  void setTickHandler(std::function<void(bool on)> handler) { ticked_ = std::move(handler); }

 protected:
  std::unique_ptr<Node> blank() const override { return make<CheckBox>(); }
  void copyLooks(const Node& from) override;
  bool down() const override { return on_; }
  void press(TouchPhase phase) override;

 private:
  bool on_ = false;
  std::function<void(bool)> ticked_;
};
