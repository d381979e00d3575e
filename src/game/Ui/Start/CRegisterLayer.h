#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Login/Register_Layer.h"

namespace qel::ui {
class CLoginLayer;

/// The account form: sign in, or register and be signed in at once.
class CRegisterLayer : public Screen<PopWnd, config::ui::Login::Register_Layer> {
 public:
  explicit CRegisterLayer(CLoginLayer& login);
  void OnBtnClick(Button& sender) override;

  /// The name of the account used last, "" if that one has no password of its own.
  static std::string lastName();
  /// What is wrong with a name and a password, or "".
  static std::string checkInput(const std::string& name, const std::string& password);

 private:
  /// Fills in the password of the account used last, unless the player types.
  void recallPassword();
  void doRegister();
  void doLogin();
  /// Takes what the player typed; false after a toast that says what is wrong with it.
  bool readInput();
  void askProtocol(const char* what);

  CLoginLayer& login_;
  std::string name_, password_;
  bool registered_ = false;
};
}  // namespace qel::ui
