#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/ReSignLayer.h"
#include "layouts/layers/SignInDetailLayer.h"
#include "layouts/layers/SignInLayer.h"

namespace qel::ui {
/// The sign-ins in their older form: each day of the month has its own reward, and one that was missed can be had for ingots.
/// Nothing opens it.
class CSignInLayer : public Screen<PopWnd, config::layers::SignInLayer> {
 public:
  CSignInLayer();
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  void show();
};

/// A day of that month, with what it brings to everybody and to nobles.
class CSignInDetailLayer : public Screen<PopWnd, config::layers::SignInDetailLayer> {
 public:
  explicit CSignInDetailLayer(int64_t day);
  void OnBtnClick(Button& sender) override;

 private:
  enum Status { Today, Claimed, Missed, Later };
  Status status() const;
  void show();
  const int64_t day_;
};

/// Asks whether a missed day is worth its price.
class CReSign : public Screen<PopWndWithTopPanel, config::layers::ReSignLayer> {
 public:
  explicit CReSign(int64_t day);
  void OnBtnClick(Button& sender) override;

 private:
  const int64_t day_;
};
}  // namespace qel::ui
