#include "game/Ui/War/CGVGFortressInfoCheck.h"

#include "game/Tools/ResHelper.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/FortressWindows.h"

namespace qel::ui {
CGVGFortressInfoCheck::CGVGFortressInfoCheck() : Screen([](auto& window) { window.setTouchRemove(false); }) { hidesByMask(*ui.maskPanel, *this); }

void CGVGFortressInfoCheck::show(const CGVGFortress& fortress) {
  setVisible(true);
  auto& panel = ui.bkgPanel;
  showFortress(panel.titlePanel, panel.fortressHead, fortress);
  const auto soldiers = soldiersIn(fortress);
  panel.none_tip->setVisible(soldiers.empty());
  rows_.fill((soldiers.size() + 1) / 2, [&](auto& row, size_t i) {
    for (const int side : {0, 1}) {
      auto& cell = row.player(side + 1);
      const size_t place = 2 * i + size_t(side);
      cell->setVisible(place < soldiers.size());
      if (!cell->visible()) continue;
      const auto& unit = *soldiers[place]->data;
      const auto merit = meritOf(unit);
      cell.iconbkg.icon->setPicture(resHelper->getHeadRectPic(unit.icon.text()));
      cell.namebkg.name->setText(unit.userName);
      cell.namebkg.country->setPicture(resHelper->getCountryIconById(unit.countryId));
      cell.power.info->setText(std::to_string(unit.power));
      cell.count.node->setPicture(merit.picture);
      cell.count.info->setText(std::to_string(merit.num));
    }
  });
}
}  // namespace qel::ui
