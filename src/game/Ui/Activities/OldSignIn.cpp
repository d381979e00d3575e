/*
 * Shows a month of sign-ins, a single day's rewards and the purchase of a missed day, each in its
 * own window. The list opens a detail window per day; that one claims directly or, for a missed
 * day, puts CReSign on top. All three read the shared SignInData, and its signals redraw the list
 * and the detail window.
 */
#include "game/Ui/Activities/OldSignIn.h"

#include <chrono>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Tools/GameTime.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Awards.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
using namespace std::chrono;

// GameTime's day number is taken as days since 1 January 1970: 31 gives 1 February 1970.
year_month_day today() { return year_month_day(sys_days(days(GameTime().day))); }
int64_t dayOfMonth() { return unsigned(today().day()); }
// signDay holds one bit per day, with day 1 at bit 30 and day 31 at bit 0. Day 3 is read by
// shifting right by 28.
bool isClaimed(int64_t day) { return ModelData->SignInData->signDay >> (31 - day) & 1; }
std::string sum() { return "本月累计签到" + std::to_string(ModelData->SignInData->signNum) + "次"; }
}  // namespace

CSignInLayer::CSignInLayer() {
  ModelData->SignInData->connect(10274, [this] { show(); }, sigPairs);
  ModelData->SignInData->connect(10276, [this] { sendProtocol("GetSignData"); }, sigPairs);
}

void CSignInLayer::enter() { sendProtocol("GetSignData"); }

void CSignInLayer::show() {
  ui.bkgPanel.Text_today->setText(sum());
  // show runs again with each signal, so the old rows have to go first.
  ui.bkgPanel.ListView_1->clear();
  // Asks the calendar for the month's last day, which gives 29 for February in a leap year.
  const int64_t length = unsigned(year_month_day_last(today().year(), month_day_last(today().month())).day());
  for (int64_t day = 1; day <= length; day++) {
    const auto cell = ui.bkgPanel.ListView_1->append(ui.bkgPanel.Button_icon);
    cell.Text_day->setText("第" + std::to_string(day) + "天\n" + (isClaimed(day) ? "已领取" : "未领取"));
    cell->onClick([this, day] { putOver(this, ::make<CSignInDetailLayer>(day)); });
  }
}

void CSignInLayer::OnBtnClick(Button&) { remove(); }

CSignInDetailLayer::CSignInDetailLayer(int64_t day) : day_(day) {
  ModelData->SignInData->connect(10274, [this] { show(); }, sigPairs);
  show();
}

// Claimed is tested first, so a day already signed counts as claimed even if it is today. The
// values also index kClaim in show, so the enum's order and the labels' order belong together.
CSignInDetailLayer::Status CSignInDetailLayer::status() const {
  return isClaimed(day_) ? Claimed : day_ == dayOfMonth() ? Today : day_ < dayOfMonth() ? Missed : Later;
}

void CSignInDetailLayer::show() {
  static const char* const kClaim[] = {"领取", "已领取", "补领", "未到时间"};
  const auto signs = Tools->takeConfig("config/Data/goods/MonthSignConfig", unsigned(today().month())).ids("signs");
  // A day beyond the month's list looks up reward 0 instead of reading past the end.
  const Row reward = Tools->takeConfig("config/Data/goods/SignReward", size_t(day_) <= signs.size() ? signs[size_t(day_) - 1] : 0);
  const int64_t needs = reward.num("vipLv"), noble = KingData->BaseInfoData->vipLv;
  const bool asNoble = needs > 0 && noble >= needs;
  auto& normal = ui.bkgPanel.Panel_1;
  auto& vip = ui.bkgPanel.Panel_2;
  ui.bkgPanel.Text_today->setText(sum());
  normal.Text_normal->setText("签到第" + std::to_string(day_) + "天可获得");
  vip.Text_vip->setText("VIP" + std::to_string(needs) + "及以上可获得");
  // With needs at 3, level 4 sees the panel as his own, level 0 sees it as a temptation, and level
  // 2 doesn't see it.
  vip->setVisible(needs > 0 && (asNoble || noble == 0));
  showAwards({normal.Image_(1), normal.Image_(2), normal.Image_(3)}, awardsOf(reward.num("dropEntId")));
  showAwards({vip.Image_(1), vip.Image_(2), vip.Image_(3)}, awardsOf(reward.num("vipDropEntId")));
  const bool open = status() == Today || status() == Missed;
  for (const Ref<Button>& button : {Ref<Button>(normal.Button_normalget), Ref<Button>(vip.Button_vipget)}) {
    button->setEnabled(open);
    button->setVisible(status() != Later);
  }
  normal.Button_normalget.title->setText(kClaim[status()]);
  vip.Button_vipget.title->setText(asNoble ? kClaim[status()] : "我也想要");
  // A noble has one claim button, the VIP one. This must follow the loop above, which shows both
  // again.
  if (asNoble) normal.Button_normalget->setVisible(false);
}

void CSignInDetailLayer::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.Button_Close == &sender) return remove();
  const bool wishes = ui.bkgPanel.Panel_2.Button_vipget == &sender && ui.bkgPanel.Panel_1.Button_normalget->visible();
  if (wishes) return;  // he is no noble yet
  if (status() == Missed) putOver(this, ::make<CReSign>(day_));
  else pay(sender, "GainSignAward", {{"signDay", day_}});
}

CReSign::CReSign(int64_t day) : day_(day) {
  const auto prices = Tools->takeConfig("config/Data/main/SysPara", "SYS_SIGN_BULING_CASH").ids("paraValue");
  // buLingNum picks the price, and past the end the last one stays: with three prices, 5 gives
  // index 2.
  const auto time = std::min(size_t(ModelData->SignInData->buLingNum), prices.size() - 1);
  ui.bkgPanel.Text_cost->setText("补签花费：" + std::to_string(prices[time]));
}

void CReSign::OnBtnClick(Button& sender) {
  // The window closes in pay's callback, not on the tap; other buttons close it at once.
  if (ui.bkgPanel.Button_resign == &sender) pay(sender, "GainSignAward", {{"signDay", day_}}, [this] { remove(); });
  else remove();
}
}  // namespace qel::ui
