/*
 * Fills the rows of rankings and tells the player when he has reached an end. Medal and number
 * share one place, so showing one hides the other.
 */
#include "game/Ui/Comm/Ranked.h"

#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
void showRank(const Ref<Image>& picture, const Ref<Text>& number, int64_t rank, bool medals) {
  // Ranks of 0 or less fall to the number, as do all when medals are off.
  const bool top = medals && rank >= 1 && rank <= 3;
  picture->setVisible(top);
  number->setVisible(!top);
  if (top) picture->setPicture(resHelper->getThenTopOfThreeByRank(rank));
  number->setText(std::to_string(rank));
}

void showRanked(const config::parts::rankedPlayer& row, const Value& user, int64_t power) {
  row.picbkg.pic->setPicture(resHelper->getHeadRectPic(user["icon"].text()));
  row.namebkg.country->setPicture(resHelper->getFiefCountryIcon(user["countryId"].num()));
  row.namebkg.name->setText(user["userName"].text());
  row.vipbkg.info->setText("V" + std::to_string(user["vipLv"].num()));
  row.power->setText("战力 " + std::to_string(power));
}

// Whatever isn't the top is reported as the bottom.
void tellEndOfRanking(ScrollEvent end) { CSystemTips::create(end == ScrollEvent::Top ? "已到达排行榜的最上页！" : "已到达排行榜的最下页！"); }
}  // namespace qel::ui
