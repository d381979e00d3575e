#pragma once
#include "game/Ui/Social/CAffair.h"

namespace qel::ui {
/// Members of the guild ask for stamina; what others gave the player is collected here, too.
class CUnionAffair : public CAffair {
 public:
  CUnionAffair(Layer& parent, const Panels& panels);
  void enter() override;
  void onClick(Button& sender) override;

 private:
  void add(size_t at, const Value& entry);
  const decltype(Panels::union_Panel) ui;
};
}  // namespace qel::ui
