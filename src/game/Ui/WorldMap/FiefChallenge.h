#pragma once
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// Takes a fief or challenges its holder: warns of giving up a richer one, asks for the price once free challenges are used up,
/// sends "PkFief", and tells everybody what has come of it.
struct FiefChallenge {
  Layer& asker;
  Ref<Button> button;
  Value& view;  // the "GetFief" body; counts and holders follow the answer
  int64_t pos = 1;
  bool warnsAtEqual = false;             // also when the present fief is as rich
  std::function<void(bool won)> done = {};  // after the records have changed, before the fight shows

  void begin() const;

 private:
  void askForPrice() const;
  void send(bool paid) const;
  void take(const Value& reply, bool paid) const;
};
}  // namespace qel::ui
