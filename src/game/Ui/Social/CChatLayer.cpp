/*
 * Runs the chat window: the tabs choose a channel, one list shows its lines, another the private
 * partners, and a voice part records and plays. New lines arrive through the `ChatHistory` cache
 * and go to `insert`, while typed and spoken ones both leave through `sendText`. `tag_` and the
 * partner kept by the list together tell which view is open, and they decide how a line is sent,
 * shown or marked as new.
 */
#include "game/Ui/Social/CChatLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/ChatPartners.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CScrollFloatBar.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Social/CWriteBroadcast.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;
static const AtStart built([] { addScreen("Chat", plain<CChatLayer>); });

CChatLayer::CChatLayer()
    : list_(
          *this, ui.bkgPanel.chatwindows_Panel, [this](const Value& voice) { voice_.play(voice); }, [this](const std::string& name) { chatWithPerson(name); }),
      personal_(*this, ui.bkgPanel.chatwindows_Panel.personalList_Panel, [this](const std::string& name) { chatWithPerson(name); }),
      voice_(*this, ui.talkPanel, [this](const std::string& context, const Value& voice) {
        sendText({{"context", context}, {"voice", voice}}, *ui.bkgPanel.btnPanel.talk_btn_Panel.talk_btn);
      }) {
  voice_.hold(*ui.bkgPanel.btnPanel.talk_btn_Panel.talk_btn);
  listenCache("ChatHistory", {.onInsert = [this](const DataCache::Index& key, const Value& line) { insert(std::get<int64_t>(key), line); }});
  listen("BagDataUpdate", [this] { showItems(); });
  auto& typing = ui.bkgPanel.btnPanel.input_btn_Panel;
  // Enter acts as a press of the button and is ignored while the button is disabled, so the key
  // can't send what a click couldn't.
  typing.TextField_1->setInputHandler([this, button = typing.enter_btn](InputEvent event) {
    if (event == InputEvent::Entered && button->enabled()) OnBtnClick(*button);
  });
  changeMode(false);
}

void CChatLayer::enter() {
  // The name is copied because `chatWithPerson` first goes through `changeTag`, which refreshes
  // the list without a partner.
  if (const std::string partner = list_.partner(); !partner.empty()) chatWithPerson(partner);
  else changeTag(tag_);
}

// Undoes what `changeTag` does for the world channel; without it the floating bar would stay out
// of sight after the chat is left.
void CChatLayer::exit() { CScrollFloatBar::setOutOfSight(false); }

/// How many lines can still be sent to all.
void CChatLayer::showItems() {
  const auto count = [](int64_t item) { return "(" + std::to_string(dataCenter->takeTotalTreasure(item)) + ")"; };
  auto& bar = ui.bkgPanel.btnPanel;
  ui.bkgPanel.tagPanel.btn_broadcast.num->setText(count(ent::qianlichuanyin));
  for (auto& label : {bar.input_btn_Panel.enter_btn.itemCount, bar.talk_btn_Panel.talk_btn.itemCount}) {
    label->setText(count(ent::xiaolaba));
    // Only lines to the world channel need this item, as `sendText` checks, so the count is hidden
    // elsewhere.
    label->setVisible(tag_ == ChatTag::World);
  }
}

void CChatLayer::changeTag(ChatTag tag) {
  // Refused before anything is changed, so the old tab stays open and highlighted.
  if (tag == ChatTag::Union && !KingData->BaseInfoData->guildId) {
    CSystemTips::create("你还没有加入公会");
    return;
  }
  tag_ = tag;
  CScrollFloatBar::setOutOfSight(tag == ChatTag::World);  // its lines stand here
  auto& tags = ui.bkgPanel.tagPanel;
  for (size_t i = 0; i < tabs_.size(); i++) tabs_[i]->setHighlighted(int(i) == int(tag));
  const bool partners = tag == ChatTag::Personal;
  ui.bkgPanel.chatwindows_Panel.personalList_Panel->setVisible(partners);
  ui.bkgPanel.chatwindows_Panel.chatListPanel->setVisible(!partners);
  if (partners) {
    tags.btn_personal.red_point->setVisible(false);
    personal_.refresh();
  }
  // Nothing can be written to the system channel, and among the partners one has to be chosen
  // first.
  showInput(!partners && tag != ChatTag::System);
  list_.refresh(tag);
  voice_.icon.hidden();
  showItems();
}

// `changeTag` opens the list of partners and hides the input, and the steps after it turn that
// round. The list is refreshed once more at the end, this time with the partner's name.
void CChatLayer::chatWithPerson(const std::string& userName) {
  changeTag(ChatTag::Personal);
  ui.bkgPanel.chatwindows_Panel.personalList_Panel->setVisible(false);
  ui.bkgPanel.chatwindows_Panel.chatListPanel->setVisible(true);
  showInput(true);
  list_.refresh(ChatTag::Personal, userName);
}

void CChatLayer::showInput(bool on) {
  ui.bkgPanel.btnPanel->setVisible(on);
  arrange(*this);  // the list has its height before it goes to its end
}

void CChatLayer::changeMode(bool voice) {
  ui.bkgPanel.btnPanel.input_btn_Panel->setVisible(!voice);
  ui.bkgPanel.btnPanel.talk_btn_Panel->setVisible(voice);
}

void CChatLayer::insert(int64_t key, const Value& line) {
  const bool toMe = line["channelType"].text() == "private" && !dataCenter->isThisMe(line["fromUserId"].num(), line["fromUserName"].text());
  // The red point is left alone when the conversation with this sender is the one on view.
  if (toMe && !(tag_ == ChatTag::Personal && list_.partner() == line["fromUserName"].text())) ui.bkgPanel.tagPanel.btn_personal.red_point->setVisible(true);
  // While the partners are listed there is no conversation to add a line to; opening one reads it
  // from the cache.
  if (tag_ != ChatTag::Personal || !list_.partner().empty()) list_.insert(key, line);
}

void CChatLayer::OnBtnClick(Button& sender) {
  auto& tags = ui.bkgPanel.tagPanel;
  auto& bar = ui.bkgPanel.btnPanel;
  // A press on the open tab does nothing, except on the private one, where it leads from a
  // conversation back to the partners.
  for (int i = 0; i < 5; i++)
    if (tabs_[size_t(i)] == &sender && (i != int(tag_) || i == int(ChatTag::Personal))) return changeTag(ChatTag(i));
  if (tags.backbtn == &sender) remove();
  else if (tags.btn_broadcast == &sender) openWriteBroadcast();
  else if (bar.input_btn_Panel.switch_btn_talk == &sender) changeMode(true);
  else if (bar.talk_btn_Panel.switch_btn_input == &sender) changeMode(false);
  else if (bar.input_btn_Panel.enter_btn == &sender) sendText({{"context", bar.input_btn_Panel.TextField_1->text()}}, sender);
  else if (!list_.press(sender)) personal_.press(sender);
}

void CChatLayer::openWriteBroadcast() {
  if (dataCenter->takeTotalTreasure(ent::qianlichuanyin) > 0) putOver(this, ::make<CWriteBroadcast>());
  else CFastBuyLayer::create(ent::qianlichuanyin);
}

void CChatLayer::sendText(Value line, Button& button) {
  // Checked here and not at the button, because spoken lines come straight from the voice part.
  if (tag_ == ChatTag::World && dataCenter->takeTotalTreasure(ent::xiaolaba) == 0) {
    CSystemTips::create("您的小喇叭不足，无法在世界频道发言");
    return;
  }
  line.set("channelType", list_.channel());
  if (tag_ == ChatTag::Personal) line.set("toUserName", list_.partner());
  pay(button, "ChatContext", line, [this, said = line["context"].text()](const CSockMessage& reply) {
    auto& field = *ui.bkgPanel.btnPanel.input_btn_Panel.TextField_1;
    // A reply with a voice belongs to a recording, so whatever stands in the text field is left as
    // it is.
    if (reply.body.has("voice")) voice_.sent(reply.body["voice"]);
    else if (field.text() == said) field.setText("");  // what was typed since stays
    showItems();
  });
  // Each private line also fetches the partner's record for `insertChatRecently`. The handler
  // captures nothing of this window.
  if (tag_ == ChatTag::Personal)
    sendProtocol("GetChatUser", Value{{"userName", list_.partner()}}, [](const CSockMessage& reply) { insertChatRecently(reply.body); });
  list_.toBottom();
}
}  // namespace qel::ui
