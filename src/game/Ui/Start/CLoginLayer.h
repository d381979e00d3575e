#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Login/loginLayer.h"

namespace qel::ui {
/// Signs the player in, in the way of the build's channel, then gives way to the choice of a server.
class CLoginLayer : public Screen<Layer, config::ui::Login::loginLayer> {
 public:
  CLoginLayer();
  void enter() override;
  void OnBtnClick(Button& sender) override;

  /// Goes on with an account: the given one, or the saved account used last.
  void gotoGame(const Value& token = {});
  /// Opens the account form.
  void showRegisterLayer();
  /// Takes what a channel's login came to.
  void takeLogin(const std::string& status, const Value& result);

 private:
  void loginSDK(const std::string& kind = "");
  void loginPelmo();
  void loginWith(void (*ask)(std::function<void(bool, const Value&)>));
  void quickRegister();
};
}  // namespace qel::ui
