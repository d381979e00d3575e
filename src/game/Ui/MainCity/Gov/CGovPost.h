#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/govPost.h"

namespace qel::ui {
/// The government of a country: who holds its offices, the running election, and the ways to what it has.
class CGovPost : public Screen<HideMainUILayer, config::ui::gov::govPost> {
 public:
  CGovPost();
  void OnBtnClick(Button& sender) override;

 private:
  using Office = config::parts::office;
  void choose(int64_t countryId);
  void ask();
  void showCountry();
  void refresh();
  void showOffice(const Office& panel, int64_t officeId);
  /// Whether the player manages what that guild's office has.
  static bool manages(int64_t guildId);
  void openResources();
  void openArmies();

  int64_t showCountryId_ = 0;
};
}  // namespace qel::ui
