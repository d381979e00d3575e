/*
 * Shows seven login gifts and claims the current one. enter asks the server for the view, and the
 * model's signals then draw it through show, which also serves the taps on the single days. The
 * window's content stays hidden until show first gets a valid day.
 */
#include "game/Ui/Activities/OldSevenDays.h"

#include "engine/TextFile.h"
#include "game/Data/CModelData.h"
#include "game/Ui/Comm/Awards.h"

namespace qel::ui {
CSevenDayGift::CSevenDayGift() {
  ui.bkgPanel->setVisible(false);
  const auto& record = *ModelData->SevenDayGiftData;
  // This signal moves the display to the current day, the next one redraws the day that is being
  // looked at.
  ModelData->SevenDayGiftData->connect(10158, [this, &record] { show(record.currentDay); }, sigPairs);
  ModelData->SevenDayGiftData->connect(10160, [this] { show(choosenDay); }, sigPairs);
}

void CSevenDayGift::enter() { sendProtocol("GetSevenDayGiftView"); }

void CSevenDayGift::show(int64_t day) {
  static const char* const kStates[] = {"未开启", "未开启", "可领取", "已领取", "已过期"};
  const auto& record = *ModelData->SevenDayGiftData;
  const auto packs = TextLine::split(record.dropPackIds.text(), ',');
  // Days count from 1, and both lists must reach the day. choosenDay starts at 0, so a redraw
  // before the first choice ends here.
  if (day < 1 || size_t(day) > record.dayStatus.size() || size_t(day) > packs.size()) return;
  choosenDay = day;
  ui.bkgPanel->setVisible(true);
  ui.bkgPanel.Text_day->setText("第" + std::to_string(record.currentDay) + "天");
  for (int other = 1; other <= 7; other++) ui.bkgPanel.Panel_1.Panel_show(other)->setHighlighted(other == day);
  auto& gifts = ui.bkgPanel.Panel_7;
  showAwards(
      {gifts.Image_detail1, gifts.Image_detail2, gifts.Image_detail3, gifts.Image_detail4, gifts.Image_detail5}, awardsOf(Value(packs[size_t(day) - 1]).num()));
  const auto state = size_t(record.dayStatus[size_t(day) - 1]);
  // States above 4 share the last label; only state 2 enables the button.
  ui.bkgPanel.Button_get.title->setText(kStates[std::min<size_t>(state, 4)]);
  ui.bkgPanel.Button_get->setEnabled(state == 2);
}

void CSevenDayGift::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.Button_Close == &sender) return remove();
  if (ui.bkgPanel.Button_get == &sender) return void(pay(sender, "GainSevenDayAward", {{"day", ModelData->SevenDayGiftData->currentDay.value()}}));
  for (int day = 1; day <= 7; day++)
    if (ui.bkgPanel.Panel_1.Panel_show(day) == &sender) show(day);
}
}  // namespace qel::ui
