#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/loading_Layer.h"

namespace qel::ui {
/// The busy overlay: takes all touches and shows a turning sign while the game waits for something outside of it.
/// Either the shared one, which whoever asks for it holds (`tryCreate`, `tryClose`), or one of the caller's own (`createLayer`).
class CLoadingAniLayer : public Screen<Layer, config::ui::common::loading_Layer> {
 public:
  using OnTimeout = std::function<void(CLoadingAniLayer& overlay)>;
  static constexpr double kTimeout = 10;  // seconds

  /// Shows the shared overlay, or holds it once more; it then shows at once, and its time begins anew.
  static Ref<CLoadingAniLayer> tryCreate(double delay = 0, double timeout = kTimeout, OnTimeout onTimeout = {});
  /// Lets the shared overlay go; it ends with its last holder.
  static void tryClose();
  /// The shared overlay, or nothing.
  static const Ref<CLoadingAniLayer>& inst() { return inst_; }

  /// An overlay of the caller's own on the running scene, hidden until `setData`.
  static Ref<CLoadingAniLayer> createLayer();
  CLoadingAniLayer();

  /// Takes touches from now on and shows the sign after the delay. When it has turned for `timeout` seconds (without end if 0),
  /// `onTimeout` is called; without one the overlay ends.
  void setData(double delay = 0, double timeout = kTimeout, OnTimeout onTimeout = {});
  /// Hides it; `setData` starts it again.
  void stopLoading();
  void dismiss();
  void exit() override;

 private:
  static inline Ref<CLoadingAniLayer> inst_;
  int ref_ = 0;
  bool dead_ = false;  // the scene of the shared overlay was left
};

/// The same with a line that asks for patience while a payment is under way.
class CPayLoadingAniLayer : public CLoadingAniLayer {
 public:
  static Ref<CPayLoadingAniLayer> createLayer();
  CPayLoadingAniLayer() { ui.bkgPanel.loadingtipPanel->setVisible(true); }
};
}  // namespace qel::ui
