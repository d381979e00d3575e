/*
 * Fills one side of a war, hiding the flag for a country id of 0 or less.
 */
#include "game/Ui/SignUp/WarSide.h"

#include "game/Tools/ResHelper.h"

namespace qel::ui {
void showSide(const config::parts::signupSide& ui, const signup::Side& side, std::optional<int64_t> most, std::optional<int64_t> food) {
  ui.country->setVisible(side.countryId > 0);
  if (side.countryId > 0) ui.country->setPicture(resHelper->getFiefCountryIcon(side.countryId));
  ui.union_.name->setText(side.guildName.empty() ? "暂无" : side.guildName);
  // 12 players read "12/50" when `most` is 50, and just "12" without it.
  ui.count.info->setText(std::to_string(side.players) + (most ? "/" + std::to_string(*most) : ""));
  ui.power.info->setText(std::to_string(side.power));
  ui.food->setVisible(food.has_value());
  if (food) ui.food.info->setText(std::to_string(*food) + "石");
}
}  // namespace qel::ui
