#pragma once
#include <map>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/CreateRole/NewRole_Country_Layer.h"

namespace qel::ui {
/// A player without a role on the chosen server makes one: country, sex and name.
class CCreateUser : public Screen<Layer, config::ui::CreateRole::NewRole_Country_Layer> {
 public:
  /// `loginReply` may recommend a country: `minCountryId`.
  explicit CCreateUser(const Value& loginReply);
  void enter() override;
  void exit() override;
  void onPress(Button& sender, TouchPhase phase) override;
  void OnBtnClick(Button& sender) override;

 private:
  void jumpToPage(int country);
  void showGift(int country);
  void chooseSex(int sex);
  void randomName();
  void create();
  void enterGame();

  struct Country {
    Ref<Button> map;
    Ref<Panel> figure;
  };
  std::map<int, Country> countries_;  // by id
  std::map<int, int64_t> giftData_;   // drop pack by country
  int recommended_ = 0, countryIndex_ = 0, sex_ = 0;  // sex: 0 male, 1 female
};
}  // namespace qel::ui
