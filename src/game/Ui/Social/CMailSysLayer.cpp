/*
 * Shows the player's mails in three tabs and lets him read, delete and empty them. mails_ holds
 * the loaded mails of all types from the highest id down, rows_ the rows of the chosen type in the
 * same order. older() extends a type downwards, newer() and between() fetch what lies above, and
 * both ways end in add(). Later changes pass through update() or remove(), which alter the mail
 * and its row and then call check() for the red points and panels.
 */
#include "game/Ui/Social/CMailSysLayer.h"

#include <cmath>

#include "game/Data/CDataCenter.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Markup.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Social/CReadMailView.h"
#include "game/Ui/Social/SendMails.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("MailSysLayer", plain<CMailSysLayer>); });

namespace {
constexpr float kDelete = 115;  // how far a row slides to show its delete button

bool hasUntaken(const Value& mail) {
  const auto& items = mail["items"].items();
  // Status 1 is an item still to be taken; taken() sets it to 0.
  return std::any_of(items.begin(), items.end(), [](auto& item) { return item["status"].num() == 1; });
}

/// Shows as much of a text as there is room for in one line.
void fitLine(Text& label, std::string text, float room) {
  std::replace(text.begin(), text.end(), '\n', ' ');
  showBeginning(label, text, [&] { return label.size().w <= room; });
}

/// How long ago a mail was sent.
std::string ageOf(int64_t sendDttm) {
  // Times are in milliseconds. A mail of 4 minutes is "刚刚", one of 150 minutes from today "2小时以前".
  // Under an hour the minutes count even across midnight; beyond that a mail from yesterday gets
  // its date.
  const int64_t minutes = (Tools->getTime() - sendDttm) / 60000;
  if (minutes < 5) return "刚刚";
  if (minutes < 60) return std::to_string(minutes) + "分钟以前";
  if (Tools->isToday(sendDttm / 1000)) return std::to_string(minutes / 60) + "小时以前";
  return Tools->toDateDMTimes(double(sendDttm) / 1000);
}
}  // namespace

CMailSysLayer::CMailSysLayer() {
  ui.bkgPanel.listPanel.ListView->setScrollHandler([this](ScrollEvent event) {
    if (event != ScrollEvent::Bottom) return;
    if (pages_[type_selected].more) older(type_selected);
    else CSystemTips::create("没有更多邮件了！");
  });
  registerCmd("NewMailEvent", [this](const CSockMessage& message) {
    if (const int type = int(message.body["type"].num()); type >= TypePlay && type <= TypeFav) newer(Type(type));
  });
  listen("RefreshMailUI", [this] {  // the server has changed the mail meanwhile
    if (type_selected == TypeDefault) return;
    // The mails go before doChangeType(), which would otherwise build their rows again. The page
    // is reset before older(), because a request still marked as asked would make it return at
    // once.
    std::erase_if(mails_, [&](auto& known) { return known.second["type"].num() == type_selected; });
    pages_[type_selected] = {};
    doChangeType(type_selected);
    older(type_selected);
  });
  listen("NET_MSG_TIMEOUT", [this] {
    // Lost requests may be sent again, and the first tab is chosen from whatever has arrived.
    for (auto& [type, page] : pages_) page.asked = false;
    chooseFirst();
  });
  for (const Type type : {TypeSys, TypePlay, TypeFav}) older(type);
  check();
}

/// Without both first pages nobody knows what is unread: the city's red point stays as it is.
void CMailSysLayer::exit() {
  if (!pages_[TypeSys].come || !pages_[TypePlay].come) return;
  const bool waits = unread(TypeSys) || unread(TypePlay);
  Logic->MailStatus = waits;
  eventManager->sendEvent("CloseMailRedPoint", int(waits));
}

bool CMailSysLayer::unread(Type type) const {
  return std::any_of(mails_.begin(), mails_.end(), [&](auto& known) { return known.second["type"].num() == type && known.second["status"].num() == 0; });
}

/// Red points, and whether something can be taken.
void CMailSysLayer::check() {
  auto& panel = ui.bkgPanel;
  panel.tagPanel.system_btn.redpoint->setVisible(unread(TypeSys));
  panel.tagPanel.player_btn.redpoint->setVisible(unread(TypePlay));
  panel.bottomPanel->setVisible(type_selected == TypeSys && std::any_of(mails_.begin(), mails_.end(), [](auto& known) { return hasUntaken(known.second); }));
  // The hint waits for the first page, so an empty list isn't called empty while it is still
  // loading.
  panel.listPanel.none_tip->setVisible(rows_.empty() && pages_[type_selected].come);
}

/// Opens on new mail of the server, unless players have written, too; as soon as both first pages are there.
void CMailSysLayer::chooseFirst() {
  // type_selected leaves TypeDefault with the first choice, so late replies don't move the player
  // to another tab. With nothing unread the players' tab opens.
  if (type_selected == TypeDefault && !pages_[TypeSys].asked && !pages_[TypePlay].asked)
    doChangeType(unread(TypeSys) && !unread(TypePlay) ? TypeSys : TypePlay);
}

void CMailSysLayer::doChangeType(Type type) {
  type_selected = type;
  auto& tags = ui.bkgPanel.tagPanel;
  const Ref<Button> tabs[] = {tags.player_btn, tags.system_btn, tags.ctrlD_btn};
  chooseTab(tabs, size_t(type));
  ui.bkgPanel.listPanel.ListView->clear();
  rows_.clear();
  for (auto& [id, mail] : mails_)
    if (mail["type"].num() == type) addRow(mail);
  check();
}

/// Asks for the next mails below the oldest of that type.
void CMailSysLayer::older(Type type) {
  Page& page = pages_[type];
  // One request per type at a time; scrolling to the bottom repeatedly doesn't ask for the same
  // page twice.
  if (std::exchange(page.asked, true)) return;
  Value body{{"pageNo", 1}, {"type", int(type)}, {"pageSize", 10}};
  // The reverse walk meets the lowest id first: with 90, 80 and 70 known, endId is 70. pageNo
  // stays 1 because endId moves instead. Without a known mail there is no bound.
  for (auto known = mails_.rbegin(); known != mails_.rend(); ++known)
    if (known->second["type"].num() == type) {
      body.set("endId", known->first);
      body.set("msgIds", Value::list({known->first}));
      break;
    }
  const auto answered = [this, type] {
    pages_[type].asked = false;
    chooseFirst();
  };
  sendProtocol("GetMessages", body, MessageHandler([this, type, answered](const CSockMessage& reply) {
    pages_[type].come = true;
    // The mails are added before answered(), since chooseFirst() looks for unread ones among them.
    // After a failure come stays false, and the tab asks again when it is chosen.
    pages_[type].more = add(reply.body) > 0;
    answered();
  }, answered));
}

/// Asks for what came after the newest of that type.
void CMailSysLayer::newer(Type type) {
  const auto newest = std::find_if(mails_.begin(), mails_.end(), [&](auto& known) { return known.second["type"].num() == type; });
  between(type, newest == mails_.end() ? Value() : Value(newest->first), {});
}

/// Asks for the mails of that type between two others, page by page from the upper one down.
void CMailSysLayer::between(Type type, const Value& startId, const Value& endId) {
  Value body{{"pageNo", 1}, {"type", int(type)}, {"pageSize", 10}}, ends = Value::list();
  for (auto& [field, id] : {std::pair("startId", startId), {"endId", endId}}) {
    if (id.isNothing()) continue;
    body.set(field, id);
    ends.push(id);
  }
  body.set("msgIds", ends);
  sendProtocol("GetMessages", body, [this, type, startId](const CSockMessage& reply) {
    const auto& mails = reply.body["mails"].items();
    // With 10 mails in the reply and a total of 23, the next request keeps startId and ends at the
    // tenth mail. This relies on replies running from new to old. An empty reply ends the chain
    // before back() is reached.
    if (add(reply.body) > 0 && reply.body["total"].num() > int64_t(mails.size())) between(type, startId, mails.back()["msgId"]);
  });
}

/// Takes mails over; gives how many the reply had.
size_t CMailSysLayer::add(const Value& reply) {
  // emplace() leaves a known mail as it is, so overlapping pages make no second row. The returned
  // count includes known mails, as the callers want to know whether the server still had some.
  for (auto& mail : reply["mails"].items())
    if (mails_.emplace(mail["msgId"].num(), mail).second && mail["type"].num() == type_selected) addRow(mail);
  check();
  return reply["mails"].size();
}

void CMailSysLayer::addRow(const Value& mail) {
  const int64_t msgId = mail["msgId"].num();
  const auto below = std::find_if(rows_.begin(), rows_.end(), [&](auto& row) { return row.first < msgId; });
  auto& list = *ui.bkgPanel.listPanel.ListView;
  // The place is taken from the list itself and not from rows_, because a deleted row stays in the
  // list until it has slid out. For rows 90 and 70, mail 80 goes before 70.
  const auto row = list.insert(below == rows_.end() ? list.count() : size_t(list.indexOf(*below->second)), ui.bkgPanel.listPanel.ListViewcell);
  rows_.insert(below, {msgId, row});
  slides(row, msgId);
  row.delete_btn->onClick([this, msgId, button = row.delete_btn] { doDelMail(msgId, *button); });
  setItemInfo(row, mail);
}

// Also runs for rows already shown, after update(), so each part is set both ways and not just
// switched on.
void CMailSysLayer::setItemInfo(const Cell& row, const Value& mail) {
  const bool isNew = mail["status"].num() == 0, untaken = hasUntaken(mail);
  auto& shown = row.bkg;
  shown.unread->setVisible(isNew);
  shown.read->setVisible(!isNew);
  shown.picbkg->setPicture(isNew ? "yj_youjian_guan.png" : "yj_youjian_kai.png");
  shown.name->setText(plainWords(mail["title"].text()));
  const std::string sender = mail["senderName"].text();
  shown.player_name->setVisible(mail["type"].num() != TypeFav);
  shown.player_name->setText(sender.empty() ? "" : "--" + sender);
  fitLine(*shown.infoClip.info, plainWords(mail["content"].text()), untaken ? 350 : 424);
  shown.time->setText(ageOf(mail["sendDttm"].num()));
  shown.gift_frame->setVisible(untaken);
  if (untaken) {
    const int64_t item = mail["items"].at(0)["itemId"].num();
    shown.gift_frame.frame->setPicture(resHelper->getItemColorPicByEnt(item, true));
    shown.gift_frame.pic->setPicture(resHelper->getItemByEntityId(item));
  }
  // A mail lasts 30 days with items, taken or not, and 7 without. After 26 days one with items has
  // 4 left and shows them, as the limit is 5; below zero it shows 0.
  const int64_t days = (Tools->getTime() - mail["sendDttm"].num()) / 86400000, left = (mail["items"].size() ? 30 : 7) - days;
  shown.deadline_time->setVisible(mail["type"].num() == TypeSys && left <= 5);
  shown.deadline_time->setText("剩余时间:" + std::to_string(std::max<int64_t>(0, left)) + "天");
}

/// A finger to the left uncovers the delete button; a tap opens the mail.
void CMailSysLayer::slides(const Cell& row, int64_t msgId) {
  const Ref<Node> front = row.bkg;
  row.bkg->setTouchHandler([this, row, front, msgId](TouchPhase phase, const Touch& touch) {
    const Vec2 moved = touch.now - touch.start;
    auto& list = *ui.bkgPanel.listPanel.ListView;
    const float rest = row->size().w / 2;
    if (phase == TouchPhase::Began) {
      way_ = Unknown;
      if (uncovered_ && !(uncovered_ == front)) cover();
    } else if (phase == TouchPhase::Moved) {
      // The direction is settled once, after 5 units of movement, and holds until the next touch.
      // Along leaves the movement to the list; Unknown at the end means a tap.
      if (way_ == Unknown && moved.length() >= 5) way_ = std::abs(moved.x) > std::abs(moved.y) ? Sideways : Along;
      if (way_ != Sideways) return true;
      list.setDraggable(false);
      // A covered row opens from 57.5 units to the left. An open one stays open until the finger
      // has gone 5 to the right.
      const bool shows = moved.x <= -kDelete / 2 || (uncovered_ == front && moved.x < 5);
      front->setPosition({rest - (shows ? kDelete : 0), front->position().y});
      row.delete_btn->setVisible(shows);
      if (shows) uncovered_ = front;
      else if (uncovered_ == front) uncovered_ = nullptr;
    } else {
      // Dragging was switched off for a sideways move, so it has to come back on a cancelled touch
      // as well.
      list.setDraggable(true);
      if (phase != TouchPhase::Ended || way_ != Unknown) return true;
      cover();
      CReadMailView::create(*this, msgId);
    }
    return true;
  });
}

void CMailSysLayer::cover() {
  // uncovered_ is the front of a row; the delete button is its sibling and is found through the
  // parent.
  if (const auto row = std::exchange(uncovered_, nullptr)) {
    row->setPosition({row->parent()->size().w / 2, row->position().y});
    row->parent()->child("delete_btn")->setVisible(false);
  }
}

// Gives an empty value for an unknown id. The reference is valid only until the mail is erased, so
// code that outlasts that needs a copy.
const Value& CMailSysLayer::mail(int64_t msgId) const {
  static const Value kNone;
  const auto found = mails_.find(msgId);
  return found == mails_.end() ? kNone : found->second;
}

// Steps count shown rows: with 90, 80 and 70, one step from 80 gives 70. Beyond either end, or for
// a mail without a row, the result is empty.
const Value& CMailSysLayer::beside(int64_t msgId, int steps) const {
  const auto row = std::find_if(rows_.begin(), rows_.end(), [&](auto& known) { return known.first == msgId; });
  const long place = row - rows_.begin() + steps;
  return mail(row == rows_.end() || place < 0 || place >= long(rows_.size()) ? 0 : rows_[size_t(place)].first);
}

void CMailSysLayer::update(int64_t msgId, const std::string& field, const Value& value) {
  const auto found = mails_.find(msgId);
  if (found == mails_.end()) return;
  found->second.set(field, value);
  for (auto& [id, row] : rows_)
    if (id == msgId) setItemInfo(row, found->second);
  check();
}

// Without a pos all items count as taken. The list is rebuilt because mail() gives a constant; if
// there are no items, it stays nothing and no update follows.
void CMailSysLayer::taken(int64_t msgId, const Value& pos) {
  Value items;
  for (Value item : mail(msgId)["items"].items()) {
    if (pos.isNothing() || item["pos"] == pos) item.set("status", 0);
    items.push(item);
  }
  if (!items.isNothing()) update(msgId, "items", items);
}

bool CMailSysLayer::doDelMail(int64_t msgId, Button& button) {
  const Value mail = this->mail(msgId);
  if (mail["type"].num() == TypeFav) {
    // A mail in TypeFav has an id of its own, so its source is recognised by time, title and
    // content. If found, its save mark is cleared along with the copy; if it isn't loaded, the
    // copy is deleted like other mails.
    const auto source = std::find_if(mails_.begin(), mails_.end(), [&](auto& known) {
      const Value& other = known.second;
      return other["type"].num() != TypeFav && other["save"].truthy() && other["sendDttm"] == mail["sendDttm"] && other["title"] == mail["title"] &&
             other["content"] == mail["content"];
    });
    if (source != mails_.end()) {
      pay(button, "CancelSaveMail", Value{{"msgId", source->first}}, [this, msgId, from = source->first] {
        update(from, "save", 0);
        remove(msgId);
      });
      return true;
    }
  } else if (hasUntaken(mail)) {
    // False tells the caller that nothing was sent; true means only that the request is on its
    // way.
    CSystemTips::create("提取附件方能删除！");
    return false;
  }
  pay(button, "DelMail", Value{{"msgIds", Value::list({msgId})}}, [this](const CSockMessage& reply) {
    for (auto& id : reply.body["msgIds"].items()) remove(id.num());
  });
  return true;
}

void CMailSysLayer::remove(int64_t msgId) {
  mails_.erase(msgId);
  const auto row = std::find_if(rows_.begin(), rows_.end(), [&](auto& known) { return known.first == msgId; });
  if (row != rows_.end()) {
    const Ref<Node> node = row->second;
    // The row leaves rows_ at once, but its node stays for the 0.4 seconds of the movement. The
    // action holds a Ref of its own, as the entry in rows_ is gone by then.
    row->second.bkg->run(act::sequence({act::sineIn(act::moveBy(0.3f, {900, 0})), act::delay(0.1f), act::call([node] { node->remove(); })}));
    rows_.erase(row);
  }
  check();
}

void CMailSysLayer::OnBtnClick(Button& sender) {
  auto& tags = ui.bkgPanel.tagPanel;
  const auto choose = [this](Type type) {
    doChangeType(type);
    // If the first request is still running, older() ignores this one.
    if (!pages_[type].come) older(type);  // refused or lost
  };
  if (tags.system_btn == &sender) choose(TypeSys);
  else if (tags.player_btn == &sender) choose(TypePlay);
  else if (tags.ctrlD_btn == &sender) choose(TypeFav);
  else if (tags.write_btn == &sender) SendMails::doWriteMail();
  else if (ui.bkgPanel.bottomPanel.get_all_btn == &sender)
    pay(sender, "ChargedAllRwd", {}, [this](const CSockMessage& reply) {
      for (auto& id : reply.body["ids"].items()) taken(id.num(), {});
    });
}
}  // namespace qel::ui
