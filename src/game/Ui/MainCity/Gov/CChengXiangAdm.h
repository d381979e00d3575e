/*
 * Holds the amounts for each guild in one vector, which the rows on screen mirror by index until
 * it is sent.
 */
#pragma once
#include "game/Data/CGovData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/govPost_Resource_AdminLayer.h"

namespace qel::ui {
/// The chancellor gives the country's silver and food to guilds.
class CChengXiangAdm : public Screen<PopWndTouchRemove, config::ui::gov::govPost_Resource_AdminLayer> {
 public:
  CChengXiangAdm();
  void OnBtnClick(Button& sender) override;

 private:
  struct Share {
    int64_t guildId = 0;
    std::string guildName;
    int64_t silver = 0, food = 0;
  };
  void refresh();
  void refreshRows();
  void AddOneUnionForChengXiang(const data::CGuildInfo& guild);
  // `what` picks the field of Share to set, so one method serves both amounts. `row` is an index
  // into localArmyRes_.
  void type(Text& label, int64_t Share::* what, size_t row, int64_t most);
  void send(Button& button);
  std::vector<Share> localArmyRes_;
};
}  // namespace qel::ui
