#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/Mail_write_Layer.h"

namespace qel::ui {
/// Writes a mail to up to four receivers, one of whom may be the whole guild.
class SendMails : public Screen<PopWndWithTopPanel, config::layers::Mail_write_Layer> {
 public:
  /// Opens an empty one, perhaps with a first receiver.
  static Ref<SendMails> doWriteMail(const std::string& receiverName = "");
  /// Opens one to the whole guild.
  static Ref<SendMails> doWriteGuildMail();
  SendMails();

  /// Fills it from a mail, for kind "reply" or "share".
  void setForward(const Value& mail, const std::string& kind);
  void enter() override;
  void OnBtnClick(Button& sender) override;

 private:
  struct Receiver {
    std::string name;
    int type;  // 0 for a player, else a number of many
  };
  void addReceiver(std::string name, int type = 0);
  void updateReceiver();
  void send();
  Input& nameField() { return *ui.bkgPanel.receiverPanel.inputbkg.TextField_2; }
  std::vector<Receiver> receivers_;
};
}  // namespace qel::ui
