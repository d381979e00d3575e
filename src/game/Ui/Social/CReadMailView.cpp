/*
 * Shows one mail of the box in a window and carries out what the player does with it. The window
 * keeps the mail's id, not the mail, and reads it from the box each time, so a change has to go
 * into the box first and updateView() then draws it. Keeping a mail and taking attachments run
 * through ask(), deleting through the box, and the arrows move along the box's open list by
 * show(). One class template serves two layouts, picked in create() by the type of the mail.
 */
#include "game/Ui/Social/CReadMailView.h"

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Social/CMailSysLayer.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/Social/SendMails.h"
#include "game/Ui/UiBase/Over.h"
#include "layouts/layers/Mail_PlayerInfo_Layer.h"
#include "layouts/layers/Mail_SystemInfo_Layer.h"

namespace qel::ui {
namespace {
template <class Layout> class Window : public Screen<PopWndWithTopPanel, Layout> {
 public:
  Window(CMailSysLayer& box, int64_t msgId)
      : box_(box), type_(box.mail(msgId)["type"].num()), title_(ColorText::create(*ui.bkgPanel.titlebkg.info)),
        content_(ColorText::create(*ui.bkgPanel.infoPanel.ScrollView.info)) {
    show(msgId);
  }

  void OnBtnClick(Button& sender) override {
    auto& panel = ui.bkgPanel;
    if (ui.arrow_L == &sender) step(-1);
    else if (ui.arrow_R == &sender) step(1);
    else if (panel.btnPanel.delete_btn == &sender) {
      // A refusal leaves the window open, so that the attachments can still be taken from it.
      if (box_.doDelMail(msgId_, sender)) this->remove();
    } else if (panel.btnPanel.ctrlD_btn == &sender) {
      save(sender);
    } else {
      press(sender);
    }
  }

 private:
  // Tells the two layouts apart at compile time. Code that names a panel found in one layout alone
  // has to stand under if constexpr, or the other window would not compile.
  static constexpr bool kSystem = std::is_same_v<Layout, config::layers::Mail_SystemInfo_Layer>;
  using Screen<PopWndWithTopPanel, Layout>::ui;
  const Value& mail() const { return box_.mail(msgId_); }

  void show(int64_t msgId) {
    msgId_ = msgId;
    // The mail is marked as read in the box only when the server answers. The callback carries its
    // own msgId, since the arrows may have moved msgId_ on by then.
    box_.sendProtocol("SetMailRead", Value{{"msgId", msgId}}, [box = Ref<CMailSysLayer>(&box_), msgId] { box->update(msgId, "status", 1); });
    ui.bkgPanel.infoPanel.ScrollView->jumpTo(0);
    updateView();
  }

  void step(int steps) {
    if (const Value& next = box_.beside(msgId_, steps); !next.isNothing()) show(next["msgId"].num());
  }

  void updateView() {
    auto& panel = ui.bkgPanel;
    const bool first = box_.beside(msgId_, -1).isNothing();
    ui.arrow_L->setVisible(!first);
    ui.arrow_R->setVisible(first || !box_.beside(msgId_, 1).isNothing());
    title_->setString(mail()["title"].text());
    content_->setString(mail()["content"].text());
    showSender();
    panel.btnPanel.ctrlD_btn->setVisible(type_ != CMailSysLayer::TypeFav);
    panel.btnPanel.ctrlD_btn->setHighlighted(mail()["save"].truthy());
    panel.btnPanel.ctrlD_btn.title->setText(mail()["save"].truthy() ? "已收藏" : "收藏");
    if constexpr (kSystem) showGifts();
  }

  /// Two ladies of the court write for the server; their copies come without a name.
  void showSender() {
    const int64_t id = mail()["senderId"].num();
    std::string name = mail()["senderName"].text(), icon = mail()["sendIcon"].toText();
    // All three conditions are needed: a kept mail that has a name goes to the other branch, even
    // with id 1.
    const bool court = type_ == CMailSysLayer::TypeFav && name.empty() && (id == 1 || id == 2);
    if (court) {
      name = id == 1 ? "清瑶" : "黄月英";
      icon = id == 1 ? "hero_head_diaochan_0.png" : "hero_head_huangyueying_0.png";
    } else {
      // Mail of the server names its picture without the file ending; otherwise the icon is looked
      // up as a head picture.
      icon = type_ == CMailSysLayer::TypeSys ? icon + ".png" : resHelper->getHeadRectPic(icon);
    }
    ui.bkgPanel.senderPanel.name->setText(name);
    ui.bkgPanel.senderPanel.picbkg.pic->setPicture(icon);
    if constexpr (!kSystem) ui.bkgPanel.senderPanel.more_btn->setVisible(!(court && id == 1));
  }

  void showGifts() {
    auto& info = ui.bkgPanel.infoPanel;
    const auto& items = mail()["items"].items();
    bool untaken = false;
    // The layout has six places, so a seventh attachment would get no cell. Cells count from 1,
    // but the mail and the request count from 0: the third cell shows items[2] and asks for pos 2.
    for (int i = 1; i <= 6; i++) {
      auto& cell = info.giftPanel.item(i);
      cell->setVisible(size_t(i) <= items.size());
      if (size_t(i) > items.size()) continue;
      const Value& item = items[size_t(i) - 1];
      // Status 1 marks an attachment still to be taken; a single one is enough to keep the button
      // for all enabled.
      const bool waits = item["status"].num() == 1;
      CTools::loadItemAndTips(*cell, item["itemId"], item["num"].num());
      cell->setOpacity(waits ? 255 : 110);
      if (waits) cell->onClick([this, i, cell = cell] { take(i - 1, *cell); });
      untaken |= waits;
    }
    info.giftPanel->setVisible(!items.empty());
    info.getGift_btn->setVisible(!items.empty());
    info.getGift_btn->setEnabled(untaken);
  }

  /// Asks through the box, which learns of it even if this window is closed meanwhile.
  void ask(Button& button, const char* request, const Value& body, std::function<void(const Value& reply)> then) {
    box_.pay(button, request, body, [then, window = Ref<Window>(this)](const CSockMessage& reply) {
      // The box is changed first and the window drawn after it, because updateView() reads the box
      // again; the other way round it would show the old state.
      then(reply.body);
      if (window) window->updateView();
    });
  }

  /// Takes the attachment at that place, or all.
  void take(const Value& pos, Button& button) {
    Value body{{"msgId", msgId_}};
    // Without `pos` the request means all attachments. Place 0 is a real one, so the test is for
    // nothing and not for zero.
    if (!pos.isNothing()) body.set("pos", pos);
    ask(button, "GetMailItem", body, [&box = box_, pos, msgId = msgId_](const Value&) { box.taken(msgId, pos); });
  }

  void save(Button& sender) {
    // Read before asking, as the reply is handled by the state from before the press.
    const bool kept = mail()["save"].truthy();
    ask(sender, kept ? "CancelSaveMail" : "SaveMail", Value{{"msgId", msgId_}}, [&box = box_, kept, msgId = msgId_](const Value& reply) {
      box.update(msgId, "save", int(!kept));
      // The kept copy is a mail with an id of its own, which the reply names; the copy leaves the
      // box while this mail stays.
      if (kept) box.remove(reply["saveMsgId"].num());
    });
  }

  void press(Button& sender) {
    if constexpr (kSystem) {
      if (ui.bkgPanel.infoPanel.getGift_btn == &sender) take({}, sender);
    } else {
      if (ui.bkgPanel.senderPanel.more_btn == &sender) return void(CUserPanel::asyncCreateByUserId(mail()["senderId"]));
      // In this layout getGift_btn answers the mail and share_btn passes it on. Both open the
      // editor with the mail and then close this window.
      const bool reply = ui.bkgPanel.infoPanel.getGift_btn == &sender;
      if (!reply && !(ui.bkgPanel.btnPanel.share_btn == &sender)) return;
      SendMails::doWriteMail()->setForward(mail(), reply ? "reply" : "share");
      this->remove();
    }
  }

  CMailSysLayer& box_;  // which ends after this window
  int64_t msgId_ = 0;
  const int64_t type_;
  const Ref<ColorText> title_, content_;
};
}  // namespace

Ref<Layer> CReadMailView::create(CMailSysLayer& box, int64_t msgId) {
  // Only type 1, the server's mail, gets the window with attachments. A kept copy has type 2 and
  // opens in the other one, whoever wrote it.
  if (box.mail(msgId)["type"].num() == CMailSysLayer::TypeSys) return putOver(&box, ::make<Window<config::layers::Mail_SystemInfo_Layer>>(box, msgId));
  return putOver(&box, ::make<Window<config::layers::Mail_PlayerInfo_Layer>>(box, msgId));
}
}  // namespace qel::ui
