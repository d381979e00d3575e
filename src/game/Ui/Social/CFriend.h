#pragma once
#include "game/Data/CFriendData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/FriendLayer.h"

namespace qel::ui {
/// Friends with their gifts of stamina, players to add, applications and the blacklist. Its lists are those of the friends record.
class CFriend : public Screen<HideMainUIPopWnd, config::layers::FriendLayer> {
 public:
  enum View { VIEW_FRIEND, VIEW_ADD, VIEW_APPLY, VIEW_SHIELD, VIEW_ADD_SEARCH };
  CFriend();
  void enter() override;
  void OnBtnClick(Button& sender) override;

  // Without a control of their own
  void giftToFriend(int64_t targetUserId) { change("GiftToFriend", targetUserId); }
  void getHp() {
    sendProtocol("GainHp", {}, [this] { ask(); });
  }
  void RemoveFriend(int64_t targetUserId) { change("RemoveFriend", targetUserId); }
  void removeAllFromBlack() {
    sendProtocol("ReleaseAll", {}, [this] { sendProtocol("GetBlackList"); });
  }
  void fightApply(int64_t targetUserId) { sendProtocol("FightApply", Value{{"targetUserId", targetUserId}}); }
  void fightCencel() { sendProtocol("CancelFight"); }
  void fightRefuse() { sendProtocol("RefuseFight"); }
  void fightAccept() { sendProtocol("AcceptFight"); }
  void CellButtonClick(int64_t userId);
  /// The place of a player among the friends, -1 if he is none.
  int getIndex(int64_t userId) const;

 private:
  using User = std::shared_ptr<data::CUserInfo>;
  using Users = std::vector<User>;
  using Cell = decltype(ui.bkgPanel.ListPanel.ListViewcell);
  Users users() const;
  void choose(View view);
  void ask();
  void refreshUI();
  void addRows();
  void filluser(const Cell& row, const User& user);
  void refreshTagPanel();
  /// Sends a request about a player, with the button that was pressed if there was one, and shows what has become of it.
  void change(const char* request, int64_t userId, Button* button = nullptr);
  void changed(const std::string& request, int64_t userId);
  void all(const char* request, Button& button, const Users& whom, const char* nobody);
  void search(Button& button);
  void cleanApplyRedPoint();
  User me() const;
  bool hpredpoint() const;
  void GetHPCallBack(Button& bottle);
  std::string getLastLoginExpression(int64_t lastLoginTime) const;

  View view_ = VIEW_FRIEND;
  size_t countFriend_ = 0;  // rows shown
};
}  // namespace qel::ui
