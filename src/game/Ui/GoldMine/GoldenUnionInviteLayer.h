#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/goldMine/Golden_UnionInvite_Layer.h"

namespace qel::ui {
/// What guild mates call for in the gold mine: to attack and to help, or to come and dig. Leads to them, and calls them to dig here.
class GoldenUnionInviteLayer : public Screen<PopWnd, config::ui::goldMine::Golden_UnionInvite_Layer> {
 public:
  /// `goldMineId` is where the player is; nothing where he is in no area.
  explicit GoldenUnionInviteLayer(const Value& goldMineId);
  void OnBtnClick(Button& sender) override;

 private:
  void ask(Value::List kinds);
  void askAll();
  void take(const Value& reply);
  void show(bool collect);
  void add(ListView& list, const Value& call);
  void callToCollect();

  const Value goldMineId_;
};
}  // namespace qel::ui
