#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/player_info_Layer.h"

namespace qel::ui {
/// A player's card, and what one player can do to another. Officers see more on members of lower rank. What is done to a guild
/// member is told by the event "UserPanelOperation" {`operation`, `userId`, `userName`, `data`}.
class CUserPanel : public Screen<PopWnd, config::ui::common::player_info_Layer> {
 public:
  /// Shows a reply to "GetCommonUser" that is at hand; `guildUser` is his record from the list of guild members.
  static Ref<CUserPanel> createLayer(const Value& user, const Value& guildUser = {});
  /// Fetches a player by his id or his name; the card goes if he can't be had.
  static Ref<CUserPanel> asyncCreateByUserId(const Value& idOrName, const Value& guildUser = {});

  explicit CUserPanel(Value guildUser);
  void OnBtnClick(Button& sender) override;

 private:
  void init(const Value& user);
  bool isMe() const;
  bool hasGuildPermission() const;
  void refreshView();
  void refreshHeroes();
  void answered(const CSockMessage& reply);
  void changed(const Value& done);
  void toggleFriend(Button& sender);
  void toKickFromGuild();
  void toPosition(Button& sender);
  void openShareUser();
  void closeShareUser();
  void share(Button& sender);
  void tell(const char* operation, const Value& data);

  Value user_, guildUser_;
  Ref<Node> sharing_;  // the part that is out
  Vec2 out_;           // where it stands then
};
}  // namespace qel::ui
