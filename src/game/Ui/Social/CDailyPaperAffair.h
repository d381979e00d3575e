#pragma once
#include "game/Ui/Social/CAffair.h"

namespace qel::ui {
/// The papers of the last days. Whom the server lets do so writes tomorrow's notice.
class CDailyPaperAffair : public CAffair {
 public:
  CDailyPaperAffair(Layer& parent, const Panels& panels);

 private:
  void add(size_t at, const Value& entry);
  const decltype(Panels::world_Panel) ui;
};
}  // namespace qel::ui
