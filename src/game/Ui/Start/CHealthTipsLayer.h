#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Login/CCTV.h"

namespace qel::ui {
/// The first thing every player sees: how to play without harm. Fades and moves on by itself.
class CHealthTipsLayer : public Screen<Layer, config::ui::Login::CCTV> {
 public:
  CHealthTipsLayer();

 private:
  static void EntryLogin();
};
}  // namespace qel::ui
