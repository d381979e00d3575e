#pragma once
#include "game/Ui/Comm/CConfirmDialog.h"
#include "social/Social.h"
#include "support/Refusals.h"
#include "walk/Shown.h"

namespace qel::ui {
/// One screen of the guild or of the government, and its nodes.
struct GuildStage : Refusals<Social> {
  Ref<Layer> screen;

  static Value list(std::initializer_list<Value> items) { return Value::list(items); }
  Node& in(const char* panel, const char* name) { return named(*screen, panel, name); }
  Node& at(const char* name) { return named(*screen, name); }
  void answerYes() {
    settle();
    tap(walk::shown<CConfirmDialog>(), "YESbtn");
  }
};
}  // namespace qel::ui
