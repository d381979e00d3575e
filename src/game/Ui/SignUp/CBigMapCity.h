#pragma once
#include "game/Data/CCountryCityData.h"
#include "game/Data/SignUpRules.h"
#include "game/Ui/SignUp/CMember.h"
#include "game/Ui/SignUp/JoinWar.h"
#include "layouts/ui/worldMap/WW_ALL_apply_Layer.h"

namespace qel::ui {
/// The war for one city: guilds bid for the attack, players sign up, enter the battle and see its result. What the player is
/// offered follows from the period and from what he is to the war.
class CBigMapCity : public Screen<PopWnd, config::ui::worldMap::WW_ALL_apply_Layer> {
 public:
  explicit CBigMapCity(const Value& cityId);
  void enter() override;
  void exit() override;
  void OnBtnClick(Button& sender) override;

  /// Asks for the city anew and shows it.
  void request(int64_t cityId);
  void refreshUI();
  bool beAlreadyEnroll() const;
  /// Whether he has signed up for that side as a member of its guild.
  bool beAlreadyEnrollToGroup(int group) const;
  static bool bePowerfulMan() { return signup::isOfficer(); }
  /// Calls his guild to arms in its chat.
  void sendGuildSummon(int group);

 private:
  /// What the player is told, and what the button beside it does; without a face there is none.
  struct Offer {
    std::string intro;
    const char* face = nullptr;
    std::function<void()> act = {};
  };
  Offer offer();
  Offer bidOffer();
  Offer signUpOffer();
  Offer battleOffer();
  bool beRela() const;
  std::string missingSide() const;

  void reload(bool changedOnly);
  void showSides();
  void showLog();
  void PKendPanel();
  void refreshPKEnd(const Value& body);
  void openMembers();
  void openHelper();
  void DoUserApply(int group);

  const int64_t cityId_;
  std::shared_ptr<data::CCountryCityData> city_;  // as last shown
  signup::War war_;
  signup::Place place_;
  int64_t end_ = 0;        // of the period that it shows; the map below may know the next one already
  Value shown_, result_;  // what was told last, and how the war ended
  std::function<void()> act_;
  Ref<CMember> wwentrance;
  JoinWar join_{*this};
};
}  // namespace qel::ui
