#pragma once
#include "game/Ui/Social/CAffair.h"

namespace qel::ui {
/// What happened in the player's country, told by one of its great; some of it brings an award.
class CCountryAffair : public CAffair {
 public:
  CCountryAffair(Layer& parent, const Panels& panels);
  void onClick(Button& sender) override;

 private:
  void add(size_t at, const Value& entry);
  void claimed(const Node& row);
  const decltype(Panels::country_Panel) ui;
};
}  // namespace qel::ui
