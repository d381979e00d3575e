/*
 * Two input parts for a guild's looks. `GuildName` asks the server about a name when its field is
 * left, and marks it by the answer. `GuildFlag` turns through the flag types in a circle and draws
 * the typed words on the flag, with `step` doing the drawing for presses, typing and `setWords`
 * alike.
 */
#include "game/Ui/MainCity/Guild/NameAndFlag.h"

#include "game/Tools/ResHelper.h"

namespace qel::ui {
GuildName::GuildName(Layer& owner, const config::parts::guildName& ui) : owner_(owner), ui(ui) {
  ui.TextField_1->setInputHandler([this](InputEvent event) {
    if (event == InputEvent::Attached) this->ui.ok_frame->setVisible(false), this->ui.notOK_tip->setVisible(false);
    if (event == InputEvent::Detached && !text().empty()) checkGuildName();
  });
}

void GuildName::checkGuildName() {
  // The text is kept with the question. An answer is dropped if the name has changed since or the
  // field is being edited again, so a late one can't mark another name.
  owner_.sendProtocol("CheckGuildName", {{"guildName", text()}}, [this, asked = text()](const CSockMessage& reply) {
    if (asked == text() && !ui.TextField_1->attached()) showMark(reply.body["result"].num());
  });
}

void GuildName::showMark(int64_t result) {
  constexpr const char* kWrong[] = {"", "名称长度1-6字符", "名称中有非法字符", "该名称已被占用"};
  ui.ok_frame->setVisible(result == 0);
  ui.notOK_tip->setVisible(result != 0);
  if (result >= 1 && result <= 3) ui.notOK_tip->setText(kWrong[result]);
}

GuildFlag::GuildFlag(const config::parts::guildFlag& ui, const Ref<Input>& words, int64_t type) : ui(ui), words_(words), flagType_(std::max<int64_t>(type, 1)) {
  ui.change_btn1->onClick([this] { step(1); });
  ui.change_btn2->onClick([this] { step(-1); });
  words_->setInputHandler([this](InputEvent) { step(0); });
  step(0);
}

void GuildFlag::setWords(const std::string& words) {
  words_->setText(words);
  step(0);
}

void GuildFlag::step(int by) {
  const int64_t count = resHelper->totalFlagTypeCount();
  // Types count from 1, so the sum is done from 0. With 8 flags, a step on from 8 gives (7 + 1 +
  // 8) % 8 + 1 = 1, and one back from 1 gives (0 - 1 + 8) % 8 + 1 = 8. Adding `count` keeps the
  // remainder from being negative; `by` 0 just redraws.
  flagType_ = (flagType_ - 1 + by + count) % count + 1;
  ui.flagbkg.pic->setPicture(resHelper->getGuildFlagByType(flagType_));
  ui.flagbkg.flag_name->setText(words_->text());
}
}  // namespace qel::ui
