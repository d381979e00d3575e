/*
 * Runs the chat of one channel beside a battle, as an open panel or as a folded bar. Typed words,
 * shortcuts and recordings all leave through doSend, which adds nothing to the list itself. Lines
 * come in through the ChatHistory cache, and onInsert sends those of this channel to the preview,
 * the list and the onLine_ callback. Voice lines of others can queue up in autoPlayList_, which
 * playNext works off one by one.
 */
#include "game/Ui/War/ChatCombat.h"

#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SoundService.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/War/ChatSetShotcut.h"

namespace qel::ui {
namespace {
constexpr size_t kMostLines = 100;
// Seconds that the open panel takes to slide in or out.
constexpr float kFold = 0.3f;
constexpr float kEdges = 42;  // of the folded line, and between its name and words

// Slots count from 0 in the code and from 1 in storage: slot 0 is kept under "ChatShotcut.1".
std::string keyOf(size_t slot) { return "ChatShotcut." + std::to_string(slot + 1); }
}  // namespace

ChatCombat::ChatCombat(std::string channelType, int64_t cityId, std::function<void(const Value&)> onLine)
    : channelType_(std::move(channelType)), channelId_(std::to_string(cityId)), onLine_(std::move(onLine)),
      voice_(*this, ui.talkPanel, [this](const std::string& words, const Value& voice) { doSend(words, voice); }) {
  auto& open = ui.bkgPanel.infoPanel;
  voice_.hold(*ui.bkgPanel.closePanel.talk_btn);
  voice_.hold(*open.inputPanel.talkPanel.talk_btn);
  ui.bkgPanel.closePanel.bkgPanel.infoPanel->setVisible(false);
  open.CheckBox_autoPlay->setTickHandler([this](bool on) { setAutoPlay(on); });
  open.inputPanel.inputPanel.TextField_1->setInputHandler([this, button = open.inputPanel.inputPanel.send_btn](InputEvent event) {
    // Enter takes the same way as a tap on the send button, so the field is emptied in both cases.
    if (event == InputEvent::Entered) OnBtnClick(*button);
  });
  for (size_t slot = 0; slot < shotcut_.size(); slot++) {
    shotcut_[slot] = storage().text(keyOf(slot));
    showShotcut(slot);
  }
  listen("AutoSendChatMsg", [this](const Value& text) { doSend(text.text()); });
  listenCache("ChatHistory", {.onInsert = [this](const Value& line) { onInsert(line); }});
}

void ChatCombat::show() {
  // The flag changes at once and not when the slide ends, so a repeated call does nothing and an
  // opposite one can break off the slide.
  if (!std::exchange(hidden_, false)) return;
  auto& open = ui.bkgPanel.infoPanel;
  // Home is worked out from the width, since the panel's x may be anywhere while a slide is under
  // way. Its y never changes in a slide.
  const Vec2 home{open->size().w / 2, open->position().y};
  open->stopActions();
  ui.bkgPanel.closePanel->setVisible(false);
  open->run(act::sequence({act::place({-home.x, home.y}), act::show(), act::moveTo(kFold, home)}));
}

void ChatCombat::hide() {
  if (std::exchange(hidden_, true)) return;
  auto& open = ui.bkgPanel.infoPanel;
  const Vec2 home{open->size().w / 2, open->position().y};
  open->stopActions();
  // Once out of sight the panel is put back home, and the folded bar appears after that.
  open->run(
      act::sequence({act::moveTo(kFold, {-home.x, home.y}), act::hide(), act::place(home), act::call([this] { ui.bkgPanel.closePanel->setVisible(true); })}));
  soundLoader->stopAllEffects();
  soundLoader->resumeMusic();
}

void ChatCombat::doSend(const std::string& text, const Value& voice) {
  Value line{{"channelType", channelType_}, {"channelId", channelId_}, {"context", text}};
  // Without a recording, empty text is dropped. With one, the text may be empty, and the reply's
  // voice entry is handed to voice_.
  if (voice.isNothing()) {
    if (!text.empty()) sendProtocol("ChatContext", line);
    return;
  }
  line.set("voice", voice);
  sendProtocol("ChatContext", line, [this](const CSockMessage& reply) { voice_.sent(reply.body["voice"]); });
}

void ChatCombat::onInsert(const Value& line) {
  // The cache also tells of lines from other channels; kind and id must both match.
  if (line["channelType"].text() != channelType_ || line["channelId"].text() != channelId_) return;
  if (hidden_) preview(line);
  append(line);
  onLine_(line);
}

/// Shows the line for a moment beside the buttons.
void ChatCombat::preview(const Value& line) {
  auto& bar = ui.bkgPanel.closePanel.bkgPanel;
  bar.infoPanel.name->setText(line["fromUserName"].text());
  // What the name leaves over is for the words: with a bar 400 wide and a name of 90, that is 400
  // - 42 - 90 = 268. The name has to be set first, as its width counts here.
  const float room = bar.infoPanel->size().w - kEdges - bar.infoPanel.name->size().w;
  showBeginning(*bar.infoPanel.info, line["context"].text().empty() ? "[语音]" : line["context"].text(), [&] { return bar.infoPanel.info->size().w <= room; });
  const Vec2 there = Vec2{bar->size().w, bar->size().h} * 0.5f, away = there - Vec2{bar->size().w, 0};
  // A new line breaks off the one on show and slides in afresh from the left, with its own 3
  // seconds.
  bar.infoPanel->stopActions();
  bar.infoPanel->run(
      act::sequence({act::place(away), act::show(), act::moveTo(0.2f, there), act::delay(3), act::moveTo(0.1f, away), act::hide(), act::place(there)}));
}

void ChatCombat::append(const Value& line) {
  auto& panel = ui.bkgPanel.infoPanel.chatList_Panel;
  auto& list = *panel.ListView;
  // Whether the reader is at the bottom must be measured before the row is added, because the row
  // lengthens the list. Someone who has scrolled up isn't pulled down by the lines of others.
  const bool mine = line["fromUserId"].num() == KingData->BaseInfoData->userId, atBottom = list.reach().y - list.offset().y < 10;
  const auto fill = [&](const auto& row) {
    const Value& voice = line["voice"];
    row.headbkg.headpic->setPicture(resHelper->getHeadRectPic(line["icon"].text()));
    row.infoPanel.name->setText(line["fromUserName"].text());
    row.infoPanel.bkg.btn->setVisible(!voice.isNothing());
    row.infoPanel.bkg.btn.time->setText("▶  " + std::to_string(voice["seconds"].num()) + "\"");
    // The clip is captured by value, as the line belongs to the caller and the button outlives
    // this call.
    row.infoPanel.bkg.btn->onClick([this, voice] { voice_.play(voice); });
    const auto& words = line["context"].text();
    if (ColorText::hasColorParts(words)) ColorText::create(*row.infoPanel.bkg.info)->setString(words);
    else row.infoPanel.bkg.info->setText(words);
    if (words.empty()) row.infoPanel.bkg.info->setVisible(false);
  };
  if (mine) fill(list.append(panel.ListViewcell_I));
  else fill(list.append(panel.ListViewcell_U));
  // The 101st line pushes out the oldest.
  if (list.count() > kMostLines) list.remove(0);
  if (mine || atBottom) list.scrollTo(100, 0.1f);
  if (!mine && autoPlay_ && line.has("voice")) {
    autoPlayList_.push_back(line["voice"]);
    // If a clip is already being fetched or heard, its end leads to this one; a second start would
    // let two play at once.
    if (!isAutoPlay_) playNext();
  }
}

/// Plays what waits, one clip after the other; what can't be had is passed over.
void ChatCombat::playNext() {
  // The flag stays true from the first clip until the queue is found empty, which is also when the
  // music resumes.
  isAutoPlay_ = !autoPlayList_.empty();
  if (!isAutoPlay_) return soundLoader->resumeMusic();
  const Value clip = autoPlayList_.front();
  autoPlayList_.pop_front();
  soundLoader->pauseMusic();
  // Fetching may finish after auto play was switched off. setAutoPlay raises round_, so an answer
  // from an earlier round is dropped and doesn't start a clip or continue the queue.
  voice_.fetch(clip["voiceId"].toText(), [this, round = round_](const std::string& file) {
    if (round != round_) return;
    if (file.empty()) return playNext();
    voice_.hear(file, [this] { playNext(); });
  });
}

void ChatCombat::setAutoPlay(bool on) {
  autoPlay_ = on;
  if (on) return;
  // Raised before the queue is cleared and the voice hushed, so that callbacks still on their way
  // find their round over.
  round_++;
  autoPlayList_.clear();
  isAutoPlay_ = false;
  voice_.hush();
}

void ChatCombat::changeMode(bool voice) {
  ui.bkgPanel.infoPanel.inputPanel.inputPanel->setVisible(!voice);
  ui.bkgPanel.infoPanel.inputPanel.talkPanel->setVisible(voice);
}

void ChatCombat::showShotcut(size_t slot) {
  // Each slot has two buttons in one place of the panel: btn sends the stored words, btn_0 stands
  // in while there are none.
  auto& buttons = ui.bkgPanel.infoPanel.captainPanel.slot(int(slot) + 1);
  buttons.btn->setVisible(!shotcut_[slot].empty());
  buttons.btn_0->setVisible(shotcut_[slot].empty());
}

void ChatCombat::OnBtnClick(Button& sender) {
  auto& open = ui.bkgPanel.infoPanel;
  auto& typing = open.inputPanel.inputPanel;
  // Shortcut buttons are tried first and return at once. An empty slot brings a tip with its
  // number counted from 1, and nothing is sent.
  for (size_t slot = 0; slot < shotcut_.size(); slot++) {
    auto& buttons = open.captainPanel.slot(int(slot) + 1);
    if (buttons.btn == &sender) return doSend(shotcut_[slot]);
    if (buttons.btn_0 == &sender) return void(CSystemTips::create("喊话" + std::to_string(slot + 1) + "尚未设置"));
  }
  if (ui.bkgPanel.closePanel.open_btn == &sender) show();
  else if (open.backbtn == &sender) hide();
  else if (typing.switch_btn == &sender) changeMode(true);
  else if (open.inputPanel.talkPanel.switch_btn == &sender) changeMode(false);
  else if (typing.send_btn == &sender) {
    doSend(typing.TextField_1->text());
    typing.TextField_1->setText("");
  } else if (open.captainPanel.set_btn == &sender) {
    // The window reports a changed slot back through this callback, which stores the text, updates
    // the copy in memory and then swaps the buttons. showShotcut reads that copy, so it comes
    // last.
    add(::make<ChatSetShotcut>(shotcut_,
                               [this](size_t slot, const std::string& text) {
      storage().set(keyOf(slot), text);
      shotcut_[slot] = text;
      showShotcut(slot);
    }),
        Level::Window);
  }
}
}  // namespace qel::ui
