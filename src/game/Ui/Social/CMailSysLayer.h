#pragma once
#include <map>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/Mail_Layer.h"

namespace qel::ui {
/// The mail box: mail of the server, of players, and copies that the player keeps. Each mail stands once in the box, by its `msgId`.
class CMailSysLayer : public Screen<HideMainUIPopWnd, config::layers::Mail_Layer> {
 public:
  enum Type { TypeDefault = -1, TypePlay, TypeSys, TypeFav };
  CMailSysLayer();
  void exit() override;
  void OnBtnClick(Button& sender) override;

  // For the window that shows a mail
  /// The mail of that id, or nothing.
  const Value& mail(int64_t msgId) const;
  /// The mail so many places below in the open list, or nothing.
  const Value& beside(int64_t msgId, int steps) const;
  /// Changes a mail in the box and on the list.
  void update(int64_t msgId, const std::string& field, const Value& value);
  /// Marks an attachment as taken, or all.
  void taken(int64_t msgId, const Value& pos);
  /// Deletes a mail, or takes a copy back; false if the player has to take its attachments first.
  bool doDelMail(int64_t msgId, Button& button);
  /// Removes a mail from the box.
  void remove(int64_t msgId);
  using Screen::remove;

 private:
  using Cell = decltype(ui.bkgPanel.listPanel.ListViewcell);
  void doChangeType(Type type);
  void chooseFirst();
  void older(Type type);
  void newer(Type type);
  void between(Type type, const Value& startId, const Value& endId);
  size_t add(const Value& reply);
  void addRow(const Value& mail);
  void setItemInfo(const Cell& row, const Value& mail);
  void slides(const Cell& row, int64_t msgId);
  void cover();
  void check();
  bool unread(Type type) const;

  std::map<int64_t, Value, std::greater<>> mails_;  // the newest first
  struct Page {
    bool asked = false, come = false, more = true;
  };
  std::map<int, Page> pages_;
  Type type_selected = TypeDefault;
  std::vector<std::pair<int64_t, Cell>> rows_;
  Ref<Node> uncovered_;  // the row that shows its delete button
  enum { Unknown, Sideways, Along } way_ = Unknown;  // of the finger on a row
};
}  // namespace qel::ui
