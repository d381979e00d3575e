/*
 * Takes a guild's food bid for the right to attack one city. open() lets officials in and tells
 * the others why not; the constructor fixes the lowest bid, the buttons and the keypad change the
 * amount, and ok checks it against both limits before it is sent. Success goes out as
 * "GuildApplyRes" with the food that is left.
 */
#include "game/Ui/SignUp/CEnrollInput.h"

#include "game/Data/SignUpRules.h"
#include "game/Ui/Comm/CKeyBoardLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
void CEnrollInput::open(Layer& asker, const Bids& bids) {
  if (signup::isOfficer()) putOver(&asker, ::make<CEnrollInput>(bids));
  else CSystemTips::create("只有公会会长、副会长、官员可以申请城池进攻权！");
}

// A held right has to be outbid by at least one: over a bid of 500 the lowest is 501, with no bid
// it is 1.
CEnrollInput::CEnrollInput(const Bids& bids) : bids_(bids), minfood_(bids.held ? bids.food + 1 : 1) {
  auto& panel = ui.bkgPanel;
  panel.titlePanel.title->setText(bids.held ? "夺取进攻权" : "申请进攻权");
  panel.own.name.num->setText(std::to_string(bids.guildFood) + "石");
  panel.cost.name.num->setText(std::to_string(minfood_) + "石");
  setInputTextField(minfood_);
}

// No number leaves the amount as it was. Limits aren't tested here; checkApplyAble() does that
// before the bid is sent.
void CEnrollInput::setInputTextField(std::optional<int64_t> number) {
  if (!number) return;
  food_ = *number;
  ui.bkgPanel.inputPanel.inputbkg.TextField_1->setText(std::to_string(food_));
}

// If the guild has less than the lowest bid, no amount passes: with 300 in store and 501 needed,
// 501 is refused as too much and 300 as too little.
bool CEnrollInput::checkApplyAble() const {
  const char* const why = food_ < minfood_ ? "不能少于最低粮食数" : food_ > bids_.guildFood ? "不能超过本公会拥有的粮食数" : nullptr;
  if (why) CSystemTips::create(why);
  return !why;
}

void CEnrollInput::OnBtnClick(Button& sender) {
  const auto& input = ui.bkgPanel.inputPanel;
  if (input.inputbkg == &sender) {
    putOver(this, CKeyBoardLayer::create(*this, bids_.guildFood));
  } else if (input.minus_btn == &sender) {
    if (food_ > minfood_) setInputTextField(food_ - 1);
    else CSystemTips::create("不能少于最低粮食数");
  } else if (input.plus_btn == &sender) {
    if (food_ < bids_.guildFood) setInputTextField(food_ + 1);
    else CSystemTips::create("不能超过公会拥有的粮食数");
  } else if (ui.bkgPanel.cancel_btn == &sender) {
    remove();
  } else if (ui.bkgPanel.ok_btn == &sender && checkApplyAble()) {
    pay(sender, "DoGuildApply", {{"cityId", bids_.cityId}, {"food", food_}}, [this](const CSockMessage& reply) {
      CSystemTips::create("报名成功！");
      eventManager->sendEvent("GuildApplyRes", Value{{"cityId", bids_.cityId}, {"remainFood", reply.body["remainFood"]}});
      remove();
    });
  }
}
}  // namespace qel::ui
