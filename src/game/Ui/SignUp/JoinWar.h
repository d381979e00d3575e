#pragma once
#include "game/Ui/SignUp/CSelectArmy.h"
#include "game/Ui/SignUp/CWWHelper.h"

namespace qel::ui {
/// The two windows by which a player comes into a war: the choice of a side and that of a troop, one of each at most.
class JoinWar {
 public:
  using Done = std::function<void(int64_t cityId)>;
  explicit JoinWar(Layer& owner) : owner_(owner) {}
  void chooseSide(const signup::War& war, CWWHelper::Then then);
  /// `beApply` tells that the battle is still to come.
  void chooseTroop(int64_t cityId, int group, bool beApply = false, Done done = [](int64_t) {});
  /// Into a battle that runs already, on his side or on the one he picks.
  void halfwayApply(const signup::War& war, const signup::Place& place);
  void close();

 private:
  Layer& owner_;
  Ref<CWWHelper> wwhelper;
  Ref<CSelectArmy> SelectArmy;
};
}  // namespace qel::ui
