/*
 * Raises the number of siege engines that a side may bring to a city. The window works on the
 * wanted total, which starts at the present limit and moves by one; the cost shown and the number
 * sent are the difference between the two. The answer's new limit goes into the side's data, and
 * then two events tell the other windows.
 */
#include "game/Ui/SignUp/CQiXieUp.h"

#include "game/Data/SignUpRules.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/SignUp/SignUp.h"

namespace qel::ui {
// Members are initialised in the order of their declaration, and the list relies on it: group_ is
// needed for both limits, and settingQieXie_ starts from qixieCurMaxNum_.
CQiXieUp::CQiXieUp(int64_t cityId, const Value& ready)
    : cityId_(cityId), group_(int(ready["groupId"].num())), qixieOwingNum_(ready["qiXieNum"].num()),
      qixieCurMaxNum_(warSide(cityId, group_) ? int64_t(warSide(cityId, group_)->qiXieCurNum) : 0),
      qixieMaxNum_(Tools->takeConfig("config/Data/battle/WarCity", cityId).num(group_ == signup::kAttack ? ColumnName("atkqixieNum") : ColumnName("qixieNum"))),
      settingQieXie_(qixieCurMaxNum_) {
  refreshUI();
}

void CQiXieUp::refreshUI() {
  auto& panel = ui.bkgPanel;
  const std::string most = std::to_string(qixieMaxNum_);
  panel.ownItem.num->setText(std::to_string(qixieOwingNum_));
  panel.maxNum.info->setText(std::to_string(qixieCurMaxNum_));
  panel.tip->setText("当前城池器械营的数量最高提升至" + most);
  panel.inputPanel.inputbkg.MaxNum_naw->setText(most);
  panel.inputPanel.inputbkg.inputTextField->setText(std::to_string(settingQieXie_));
  panel.cost.num->setText(std::to_string(settingQieXie_ - qixieCurMaxNum_));
}

void CQiXieUp::OnBtnClick(Button& sender) {
  const auto refuse = [](const std::string& why) { CSystemTips::create(why); };
  if (ui.bkgPanel.inputPanel.plus_btn == &sender) {
    // Each place costs one engine: with a limit of 5 and 3 engines owned, 8 is the highest total.
    if (settingQieXie_ >= qixieOwingNum_ + qixieCurMaxNum_) return refuse("可用器械不足");
    settingQieXie_++;
    return refreshUI();
  }
  if (ui.bkgPanel.inputPanel.minus_btn == &sender) {
    if (settingQieXie_ <= qixieCurMaxNum_) return refuse("不能少于当前器械上限");
    settingQieXie_--;
    return refreshUI();
  }
  // The city's own maximum is tested on sending, not by the plus button.
  if (settingQieXie_ > qixieMaxNum_) return refuse("器械不能超过上限:" + std::to_string(qixieMaxNum_));
  if (settingQieXie_ == qixieCurMaxNum_) return refuse("请输入有效的提升数值");
  pay(sender, "SetQiXie", {{"num", settingQieXie_ - qixieCurMaxNum_}, {"cityId", cityId_}}, [this](const CSockMessage& reply) {
    CSystemTips::create("成功提升器械上限");
    if (auto* side = warSide(cityId_, group_)) side->qiXieCurNum = reply.body["qiXieCurNum"].num();
    remove();
    for (auto event : {"SetQiXieSuccessAndRefreshReady", "SetQiXieSuccessAndRefreshCity"}) eventManager->sendEvent(event, reply.body["qiXieCurNum"]);
  });
}
}  // namespace qel::ui
