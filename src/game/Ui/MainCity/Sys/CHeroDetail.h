#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/sys/commHeroInfo_Layer.h"

namespace qel::ui {
/// The card of a kind of hero: values, fates, skills.
class CHeroDetail : public Screen<PopWnd, config::ui::sys::commHeroInfo_Layer> {
 public:
  /// With `own` the skill that the player's hero of that kind has from his book stands there, too.
  explicit CHeroDetail(int64_t sysHeroId, bool own = false);
  void OnBtnClick(Button& sender) override;

 private:
  enum Tab { Attributes, Fates, Skills };
  void show(Tab tab);
  void showAttributes(const Row& hero);
  std::vector<Row> fates_;
  Row skill_;
};
}  // namespace qel::ui
