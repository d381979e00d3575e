/*
 * Shows one channel or private conversation out of the `ChatHistory` cache, together with the menu
 * beside a player's head. `refresh` empties the list and `pushPage` fills it backwards from the
 * newest line, while `insert` adds new lines at the end. `oldest_` is the key from which the next
 * older page goes on, and `rows_` pairs keys with nodes in the order shown, so that old rows can
 * be dropped and read again. `menu_` holds the player whose menu is open and is nothing while it
 * is closed.
 */
#include "game/Ui/Social/CChatList.h"

#include "engine/Words.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/ChatIntake.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/Social/CUserPanel.h"
#include "game/Ui/Social/SendMails.h"

namespace qel::ui {
namespace {
constexpr int kStep = 10;
constexpr size_t kMost = 100;  // rows, while the player looks at the newest

/// The name of the frame that goes with a noble level.
std::string vipFrame(int64_t vip) {
  // Takes the highest step that the level reaches: 7 gives `chat_vip_6.png`. Levels outside 1 to
  // 12 get frame 0.
  const int steps[] = {12, 10, 8, 6, 3, 1};
  for (int step : steps)
    if (vip <= 12 && vip >= step) return "chat_vip_" + std::to_string(step) + ".png";
  return "chat_vip_0.png";
}

// Compares the configured names themselves, so a title renamed in the config falls through to the
// last colour.
Color fiefColor(const std::string& name) {
  const auto is = [&](std::initializer_list<const char*> names) { return std::find(names.begin(), names.end(), name) != names.end(); };
  if (is({"太守", "大将军"})) return {255, 192, 0};
  if (is({"主簿", "祭酒", "都督", "参军"})) return {250, 141, 81};
  if (is({"一品", "特品"})) return {161, 74, 251};
  if (is({"二品", "三品", "四品"})) return {29, 151, 255};
  return {70, 230, 23};
}

}  // namespace

void showChatHead(const config::parts::chatHead& head, const Value& user) {
  const int64_t vip = user["vip"].num();
  head.pic->setPicture(resHelper->getHeadPic(user["icon"].text()));
  head.vip_frame->setPicture(vipFrame(vip));
  head.vip->setText("V" + std::to_string(vip));
}

CChatList::CChatList(Layer& layer, const Panel& panel, std::function<void(const Value&)> play, std::function<void(const std::string&)> chatWith)
    : layer_(layer), ui(panel), play_(std::move(play)), chatWith_(std::move(chatWith)) {
  ui.chatListPanel.chatListView->setScrollHandler([this](ScrollEvent event) {
    // The menu stands beside a head that moves with the list, so it can't stay open while that
    // scrolls.
    closeMenu();
    if (event == ScrollEvent::Top) pushPage();
    if (event == ScrollEvent::Bottom) ui.chatListPanel.NEWmessagePanel->setVisible(false);
  });
  ui.btnmenu_Panel->setTouchEnabled(true);
  // The touch isn't swallowed, so the heads and buttons in the list can still react to it.
  ui.chatListPanel->setTouch({.on = true, .swallow = false, .early = true});
  ui.chatListPanel->setTouchHandler([this](TouchPhase, const Touch&) {  // a touch beside the menu ends it
    // Remembers whose menu this touch closes. If the same touch turns out to be a click on that
    // player's head, `openMenu` finds the id here and leaves the menu closed instead of opening it
    // again.
    left_ = menu_["userId"];
    closeMenu();
    return false;
  });
}

// These names go to the server with a sent line and are compared with `channelType` in `shows`, so
// both uses must agree.
const char* CChatList::channel() const {
  switch (tag_) {
    case ChatTag::World: return "world";
    case ChatTag::Country: return "country";
    case ChatTag::Union: return "guild";
    case ChatTag::System: return "system";
    case ChatTag::Personal: break;
  }
  return "private";
}

// The world channel also carries notices and item lines. A private line belongs to the
// conversation if the partner is either its receiver or its sender.
bool CChatList::shows(const Value& line) const {
  const auto& type = line["channelType"].text();
  if (tag_ == ChatTag::World && (type == "notice" || type == "item")) return true;
  if (type != channel()) return false;
  return tag_ != ChatTag::Personal || line["toUserName"].text() == partner_ || line["fromUserName"].text() == partner_;
}

void CChatList::refresh(ChatTag tag, const std::string& partner) {
  closeMenu();
  tag_ = tag;
  partner_ = partner;
  oldest_.reset();
  rows_.clear();
  auto& list = ui.chatListPanel;
  list.chatListView->clear();
  // This heading is not entered in `rows_`, so `dropOldest` never removes it.
  if (tag == ChatTag::Personal && !partner.empty()) list.chatListView->append(ui.personal_name).title->setText("与玩家" + partner + "私聊中...");
  pushPage();
  toBottom();
}

void CChatList::toBottom() {
  closeMenu();
  ui.chatListPanel.NEWmessagePanel->setVisible(false);
  ui.chatListPanel.chatListView->jumpTo(100);
}

/// Puts the next older lines of the channel over the others.
void CChatList::pushPage() {
  auto& cache = dataCenter->cache();
  const auto& lines = cache.selectAll("ChatHistory");
  auto place = lines.end();
  // Finds the oldest line already read, and the loop steps back before using a place, so that line
  // isn't added twice. Without `oldest_` it starts behind the newest.
  if (oldest_) place = lines.lower_bound(*oldest_);
  for (int count = 0; count < kStep && place != lines.begin();) {
    --place;
    const auto* key = std::get_if<int64_t>(&place->first);
    if (!key || *key == 0) continue;  // not a line
    // Moves on for lines of other channels too, so the next pull doesn't go through them again.
    // Only lines that are shown count towards the ten.
    oldest_ = *key;
    if (!shows(place->second)) continue;
    // The walk goes from newer to older and each row is put at the top: 9, then 8, then 7 end up
    // as 7, 8, 9.
    rows_.emplace_front(*key, add(0, place->second));
    count++;
  }
}

void CChatList::insert(int64_t key, const Value& line) {
  if (!shows(line)) return;
  auto& list = *ui.chatListPanel.chatListView;
  // Measured before the row is added, since that lengthens the list and a player at the end would
  // no longer seem to be there.
  const bool follows = list.reach().y - list.offset().y < 10 && !ui.btnmenu_Panel->visible();  // a menu stays beside its head
  rows_.emplace_back(key, add(list.count(), line));
  // A player who reads older lines is only told of the new one. Dropping rows waits as well,
  // because removing them at the top would shift what is being read.
  if (!follows) return ui.chatListPanel.NEWmessagePanel->setVisible(true);
  dropOldest();
  toBottom();
}

/// A pull at the top brings their lines again.
void CChatList::dropOldest() {
  if (rows_.size() <= kMost) return;
  for (; rows_.size() > kMost; rows_.pop_front()) rows_.front().second->remove();
  // Points at the first row kept, so `pushPage` goes on right before it. With 103 rows the three
  // oldest go and the fourth becomes the start.
  oldest_ = rows_.front().first;
}

/// Plain words, or with colours and links.
void CChatList::say(Text& text, const std::string& words) {
  if (ColorText::hasColorParts(words)) ColorText::create(text)->setString(words);
  else text.setText(withBreaks(words));
}

template <class Name> void CChatList::showName(const Name& name, const Value& line) {
  const int64_t fief = line["fiefId"].num(), post = line["guildPost"].num();
  // An id of 0 means no title or post; the config isn't asked then, and the empty text hides the
  // label below.
  const std::string title = fief ? dataCenter->takeFiefConfig(fief).text("name") : "", role = post ? dataCenter->takeGuildRoleConfig(post).text("name") : "";
  name.name->setText(line.has("fromUserName") ? line["fromUserName"].text() : line["fromUserId"].toText());
  name.country->setPicture(resHelper->getFiefCountryIcon(line["country"].num()));
  name.fied_lv->setVisible(!title.empty());
  if (!title.empty()) {
    name.fied_lv->setText("【" + Tools->takeConfig("config/Data/battle/WarCity", line["fiefCityId"].num()).text("cityName") + "·" + title + "】");
    name.fied_lv->setTextColor(onPaper(fiefColor(title)));
  }
  name.postbkg->setVisible(!role.empty());
  name.postbkg.post->setText(role);
}

template <class Row> void CChatList::fill(const Row& row, const Value& line, bool mine) {
  showChatHead(row.head_btn, line);
  showName(row.infoPanel.namePanel, line);
  auto& words = row.infoPanel.words;
  const Value& voice = line["voice"];
  if (mine) words->setLook("say:mine");
  words.talk->setVisible(!voice.isNothing());
  words.talk.time->setText("▶  " + std::to_string(voice["seconds"].num()) + "\"");
  words.talk->onClick([this, voice] { play_(voice); });
  say(*words.info, line["context"].text());
  // A voice without text hides its empty words, and words already hidden are not brought back.
  words.info->setVisible(words.info->visible() && !words.info->text().empty());
  // The player's own head takes no touch, so the menu is not offered for himself.
  if (!mine) row.head_btn->onClick([this, line, head = Ref<Node>(row.head_btn)] { openMenu(line, *head); });
  else row.head_btn->setTouchEnabled(false);
}

Ref<Node> CChatList::add(size_t at, const Value& line) {
  auto& list = *ui.chatListPanel.chatListView;
  const auto& type = line["channelType"].text();
  if (type == "system") {
    say(*list.insert(at, ui.chatList_system).info, line["context"].text());
  } else if (type == "notice" || type == "item") {
    const auto row = list.insert(at, ui.chatList_broadcast);
    // A sender id of 0 marks a notice of the system, which has no name, country or title to show.
    const bool system = line["fromUserId"].num() == 0;
    row.speaker.title->setText(system ? "公告" : "传音");
    row.infoPanel.namePanel->setVisible(!system);
    if (!system) showName(row.infoPanel.namePanel, line);
    say(*row.infoPanel.info, line["context"].text());
  } else if (dataCenter->isThisMe(line["fromUserId"].num(), line["fromUserName"].text())) {
    fill(list.insert(at, ui.chatList_me), line, true);
  } else {
    fill(list.insert(at, ui.chatList_you), line, false);
  }
  return list.row(at);
}

// The menu beside a head
void CChatList::openMenu(const Value& line, Node& head) {
  const bool same = left_ == line["fromUserId"];
  closeMenu();
  if (same || !line.has("fromUserId") || !line.has("fromUserName")) return;
  layer_.sendProtocol("GetCommonUser", Value{{"userId", line["fromUserId"]}}, life_.guard([this, head = Ref<Node>(&head)](const CSockMessage& reply) {
    if (!head) return;
    menu_ = reply.body;
    // Has to come before the size is read, because it switches buttons on and off and arranges the
    // menu anew.
    showMenu();
    auto& menu = *ui.btnmenu_Panel;
    const float low = menu.parent()->nodeFromWorld(head->worldBox().middle()).y, height = menu.size().h;
    // Keeps the whole menu inside its parent with a margin of 8. In a parent 600 high, the middle
    // of a menu 200 high stays between 108 and 492. The parent must be at least 16 higher than the
    // menu, or the bounds cross.
    const Vec2 place{84 + menu.size().w / 2, std::clamp(low, height / 2 + 8, menu.parent()->size().h - height / 2 - 8)};
    // Starts 40 to the left and slides into place.
    menu.setPosition(place - Vec2{40, 0});
    menu.run(act::moveTo(0.1f, place));
  }));
}

void CChatList::closeMenu() {
  menu_ = {};
  ui.btnmenu_Panel->setVisible(false);
}

void CChatList::showMenu() {
  auto& menu = ui.btnmenu_Panel;
  const bool hidden = blackList.contains(menu_["userId"].num()), isFriend = menu_["friend"].truthy();
  menu.btn_hide->setVisible(!hidden);
  menu.btn_cancelhide->setVisible(hidden);
  menu.btn_befriend->setVisible(!isFriend);
  menu.btn_cancelfriend->setVisible(isFriend);
  menu->setVisible(true);
  arrange(*menu->parent());
}

/// Sends what changes how the player stands to him, and shows the menu so.
void CChatList::change(Button& sender, const std::string& request, const Value& body, const std::string& toast) {
  layer_.pay(sender, request, body, life_.guard([=, this](const CSockMessage&) {
    CSystemTips::create(toast);
    // By now the menu may be closed or belong to another player; then the toast is all that is
    // shown.
    if (!(menu_["userId"] == body["targetUserId"])) return;
    // The friend flag lives in this copy of the record and has to be corrected by hand, while
    // `showMenu` asks the black list anew. An application alone makes no friend, so it leaves the
    // flag.
    if (request == "RemoveFriend") menu_.set("friend", false);
    showMenu();
  }));
}

bool CChatList::press(Button& sender) {
  auto& menu = ui.btnmenu_Panel;
  // Stands before the test of `menu_`, because this panel works without an open menu.
  if (ui.chatListPanel.NEWmessagePanel == &sender) return toBottom(), true;
  if (menu_.isNothing()) return false;
  // Copied out first: `chatWith_` leads to `refresh`, which empties `menu_`, and the dialog
  // answers only later.
  const std::string name = menu_["userName"].text();
  const int64_t userId = menu_["userId"].num();
  const Value who{{"targetUserId", userId}};
  if (menu.btn_checkinfo == &sender) CUserPanel::createLayer(menu_);
  else if (menu.btn_personal == &sender) chatWith_(name);
  else if (menu.btn_mail == &sender) SendMails::doWriteMail(name);
  else if (menu.btn_befriend == &sender) change(sender, "ApplyFriend", who, "已发送好友申请!");
  else if (menu.btn_cancelfriend == &sender) change(sender, "RemoveFriend", who, "已删除好友!");
  else if (menu.btn_cancelhide == &sender) change(sender, "ReleaseFromBlack", who, "已解除屏蔽:" + name);
  else if (menu.btn_hide == &sender)
    CConfirmDialog::create({.text = "是否屏蔽玩家" + name + "?", .callback = [=, this](bool yes) {
      // The button is taken from `ui`, because `[=]` would capture `sender` as a copy of the
      // button and not as the reference.
      if (yes) change(*ui.btnmenu_Panel.btn_hide, "AddToBlack", {{"targetUserId", userId}, {"targetUserName", name}}, "已屏蔽:" + name);
    }, .parent = &layer_});
  else return false;
  // Tells the chat window that the press is used up, so it isn't passed on to the list of
  // partners.
  return true;
}
}  // namespace qel::ui
