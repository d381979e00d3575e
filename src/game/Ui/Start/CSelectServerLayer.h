#pragma once
#include "engine/Http.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Login/selectServer_Layer.h"

namespace qel::ui {
/// The choice of a server, the last screen before the game: shows the account's servers and the notices, and logs in.
class CSelectServerLayer : public Screen<Layer, config::ui::Login::selectServer_Layer> {
 public:
  /// An entry {`id`, `name`, `status`, `flag`, `ip`, `port`} of the server list as players see it.
  struct State {
    const char* picture;
    Color color;
    bool open;  // lets players in
  };
  static State stateOf(const Value& server);

  explicit CSelectServerLayer(const Value& account);
  void OnBtnClick(Button& sender) override;

  /// Takes another account and fetches its server list.
  void doData(const Value& account);
  void setServer(const Value& server);
  void gotoLogin();

  const Value& dataServer() const { return dataServer_; }
  const Value::List& serverList() const { return serverList_; }
  /// The ids of the servers on which the account has a role, as texts.
  const std::vector<std::string>& registerList() const { return registerList_; }

 private:
  void initSeverInfo(int retries);
  void takeServerList(const Value& reply);
  void requestNoticeInfo();
  void takeNotices(const Value::List& notices);
  void openNotices();
  void switchAccount();
  void doLogin();
  void countTap();
  std::string address(const std::string& path) const;

  Value account_, dataServer_;
  Value::List serverList_;
  std::vector<std::string> registerList_;
  bool loggingIn_ = false;
  int taps_ = 0;
  Life ofAccount_;  // ends with the account: late answers for another one are dropped
};
}  // namespace qel::ui
