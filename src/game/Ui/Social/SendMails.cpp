/*
 * Collects receivers, a title and a text, and sends them as one SendMail request. Typed names,
 * group buttons and the static openers all go through addReceiver into receivers_, and
 * updateReceiver redraws the rows from that list, so whoever changes receivers_ has to redraw
 * afterwards. setForward prefills the fields from another mail. send sorts players and groups into
 * two lists of the request and closes the window in its callback.
 */
#include "game/Ui/Social/SendMails.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
constexpr size_t kMost = 4;
// The index is the receiver's type and also the number that send puts into sendTypes, so the order
// matters. Index 0 is a filler, because type 0 marks a single player.
const char* const kMany[] = {"", "公会全体", "公会官员", "国家全体", "国家官员"};
}  // namespace

Ref<SendMails> SendMails::doWriteMail(const std::string& receiverName) {
  const auto composer = putOver(::make<SendMails>());
  if (!receiverName.empty()) composer->addReceiver(receiverName);
  return composer;
}

Ref<SendMails> SendMails::doWriteGuildMail() {
  const auto composer = putOver(::make<SendMails>());
  composer->addReceiver(kMany[1], 1);
  return composer;
}

SendMails::SendMails() { updateReceiver(); }

void SendMails::enter() {
  const int64_t post = KingData->BaseInfoData->guildPost;
  ui.bkgPanel.receiverPanel.rightPanel.Union_All->setVisible(post == 1 || post == 2 || post == 6);
}

/// Without a name that in the field counts.
void SendMails::addReceiver(std::string name, int type) {
  if (name.empty()) name = nameField().text();
  const char* refusal = nullptr;
  // The first check that fits gives the refusal. A refused name stays in the field to be
  // corrected, as only updateReceiver clears it.
  if (name.empty()) refusal = "请添加收件人!";
  else if (receivers_.size() == kMost) refusal = "收件人已满！无法继续添加！";
  else if (std::any_of(receivers_.begin(), receivers_.end(), [&](auto& known) { return known.name == name; })) refusal = "不能重复添加收件人！";
  if (refusal) {
    CSystemTips::create(refusal);
    return;
  }
  receivers_.push_back({name, type});
  updateReceiver();
}

void SendMails::updateReceiver() {
  nameField().setText("");
  for (size_t i = 0; i < kMost; i++) {
    // Rows count from 1, receivers_ from 0.
    auto& row = ui.bkgPanel.receiverPanel.receiverList.receiver(int(i) + 1);
    row->setVisible(i < receivers_.size());
    if (i < receivers_.size()) row.namebkg.name->setText(receivers_[i].name);
  }
}

void SendMails::setForward(const Value& mail, const std::string& kind) {
  const bool reply = kind == "reply";
  std::string piece = mail["title"].text();  // what stands between the first colons
  // Takes off an earlier prefix so that prefixes don't pile up: "转发:攻城" gives "攻城", and a reply to
  // it is titled "回复:攻城". Without a second colon the count is huge, and substr stops at the end of
  // the text.
  if (const auto colon = piece.find(':'); colon != piece.npos) piece = piece.substr(colon + 1, piece.find(':', colon + 1) - colon - 1);
  auto& info = ui.bkgPanel.infoPanel;
  info.inputTitlebkg.TextField_2->setText((reply ? "回复:" : "转发:") + piece);
  info.inputTextbkg.TextField_2->setText(reply ? "" : mail["content"].text());
  addReceiver(reply ? mail["senderName"].text() : "");
}

void SendMails::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  if (panel.receiverPanel.add_btn == &sender) addReceiver("");
  if (panel.send_btn == &sender) send();
  auto& right = panel.receiverPanel.rightPanel;
  const Ref<Button> many[] = {right.Union_All, right.Union_officer, right.Country_All, right.Country_officer};
  for (int i = 0; i < 4; i++)
    if (many[i] == &sender) addReceiver(kMany[i + 1], i + 1);
  for (size_t i = 0; i < receivers_.size(); i++)
    if (panel.receiverPanel.receiverList.receiver(int(i) + 1).delete_btn == &sender) {
      // Return at once: the erase has shortened the list and moved the later receivers up one row.
      receivers_.erase(receivers_.begin() + long(i));
      return updateReceiver();
    }
}

void SendMails::send() {
  const std::string me = KingData->BaseInfoData->userName.text();
  std::string title = ui.bkgPanel.infoPanel.inputTitlebkg.TextField_2->text(), content = ui.bkgPanel.infoPanel.inputTextbkg.TextField_2->text();
  Value mail;
  bool toMe = false;
  for (auto& receiver : receivers_) {
    toMe |= receiver.type == 0 && receiver.name == me;
    // A player A and the whole guild become userNames ["A"] and sendTypes [1].
    const char* field = receiver.type ? "sendTypes" : "userNames";
    Value all = mail[field];
    all.push(receiver.type ? Value(receiver.type) : Value(receiver.name));
    mail.set(field, all);
  }
  const char* refusal = toMe ? "不能给自己发邮件！" : receivers_.empty() ? "请填写收件人！" : title.empty() && content.empty() ? "请填写标题或内容！" : nullptr;
  if (refusal) {
    CSystemTips::create(refusal);
    return;
  }
  // At most one of the two is empty here, so each gap can be filled: a missing title names the
  // sender, a missing text repeats the title.
  if (title.empty()) title = "来自" + me + "的邮件";
  else if (content.empty()) content = title;
  mail.set("title", title);
  mail.set("content", content);
  pay(*ui.bkgPanel.send_btn, "SendMail", mail, [this] {
    CSystemTips::create("邮件发送成功！");
    remove();
  });
}
}  // namespace qel::ui
