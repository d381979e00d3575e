/*
 * Reads awards from drop packs or from the server's lists and shows them in rows of item cells.
 * showThings() fills the cells, showAwards() also offers them as gains of this window, and
 * showAward() adds the title and the button that fits the state.
 */
#include "game/Ui/Comm/Awards.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/Comm/Glow.h"

namespace qel::ui {
Awards awardsOf(int64_t dropPackId, bool upTo) {
  Awards awards;
  // Without `upTo`, `most` stays 0 and the cell shows a plain count. With it, a minimum of 1 and a
  // maximum of 3 read "1~3", while equal bounds stay a plain number.
  for (auto& drop : Tools->takeDrokPack(dropPackId)) awards.push_back({drop["dropentId"], drop.num("minValue"), upTo ? drop.num("maxVal") : 0});
  return awards;
}

Awards awardsOf(const Value& itemList) {
  Awards awards;
  for (auto& item : itemList.items()) awards.push_back({item["itemId"].num(), item["itemNum"].num()});
  return awards;
}

void showThings(const std::vector<Ref<Node>>& cells, const Awards& awards, bool glow) {
  size_t i = 0;
  for (auto& cell : cells) {
    const bool filled = i < awards.size();
    cell->setVisible(filled);
    if (filled) Tools->loadItemAndTips(*cell, awards[i].entId, awards[i].count);
    if (filled && awards[i].most > awards[i].count)
      if (const auto num = Ref<Node>(cell->child("num")).as<Text>()) num->setText(std::to_string(awards[i].count) + "~" + std::to_string(awards[i].most));
    // Also called for cells without glow, so that a reused row loses the one it had.
    setGlow(*cell, filled && glow);
    i++;
  }
}

void showAwards(const std::vector<Ref<Node>>& cells, const Awards& awards, bool glow) {
  showThings(cells, awards, glow);
  // The first cell stands for the whole row, so a row without cells has nothing to offer.
  if (!cells.empty()) offersGains(*cells[0]);
}

void showAward(const config::parts::awardRow& row, const std::string& title, const Awards& awards, AwardState state, bool goes) {
  row.title->setText(title);
  row.num->setVisible(false);
  showAwards({row.btn1, row.btn2, row.btn3, row.btn4}, awards, state == AwardState::Ready);
  row.got_mark->setVisible(state == AwardState::Taken);
  row.goto_btn->setVisible(state == AwardState::NotYet && goes);
  // A NotYet row has one button: the way there if it `goes`, else this one, disabled. A Taken row
  // has neither.
  row.get_btn->setVisible(state == AwardState::Ready || (state == AwardState::NotYet && !goes));
  row.get_btn->setEnabled(state == AwardState::Ready);
}
}  // namespace qel::ui
