#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_QQ_Layer.h"

namespace qel::ui {
/// The chat groups of the game and of the guild: members copy the guild's number, who may edits it.
class CShowQQGroup : public Screen<PopWnd, config::ui::Guild::Union_QQ_Layer> {
 public:
  static std::unique_ptr<CShowQQGroup> createLayer(const std::string& systemGroup, const std::string& systemQQUrl, const std::string& guildGroup,
                                                   bool permissionChange);
  CShowQQGroup(const std::string& systemGroup, const std::string& systemQQUrl, const std::string& guildGroup, bool permissionChange);
  void OnBtnClick(Button& sender) override;

 private:
  enum class State { View, MayEdit, Editing };
  /// The state to which the player's right and the present number lead.
  void computeState();
  void refresh(State state);
  void openSystemGroup();
  void save();

  const std::string systemGroup_, systemQQUrl_;
  std::string guildGroup_;
  const bool permissionChange_;
  State stateChange_ = State::View;
};
}  // namespace qel::ui
