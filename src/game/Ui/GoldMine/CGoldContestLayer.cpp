/*
 * Asks the server for the state of the contest and fills the scoreboard when the answer comes. One
 * reply feeds the clock or the winner's name, the shared bar, a column for each country and the
 * player's own line. Nothing is asked for again, so the figures stay as they were when the window
 * opened.
 */
#include "game/Ui/GoldMine/CGoldContestLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/GoldMine/CGoldMinePersonalRank.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
void showShares(Bar& first, Bar& second, const Value& country1, const Value& gold1, const Value& country2, const Value& gold2) {
  // Gold of 300 and 100 gives shares of 75 and 25. A sum of zero must not be divided by, hence the
  // fixed 50.
  const double sum = gold1.real() + gold2.real(), share = sum > 0 ? 100 * gold1.real() / sum : 50;
  first.setPercent(float(share));
  second.setPercent(float(100 - share));
  first.setColor(gold::countryColor(country1.num()));
  second.setColor(gold::countryColor(country2.num()));
}

CGoldContestLayer::CGoldContestLayer() {
  sendProtocol("GetGoldActView", {{"goldMineId", GoldMineWarData->goldMineId.value()}}, [this](const CSockMessage& reply) { show(reply.body); });
}

void CGoldContestLayer::show(const Value& view) {
  const auto& panel = ui.bkgPanel.node;
  const Value &first = view["goldCountry1"], &second = view["goldCountry2"];
  const int64_t end = view["endTime"].num();
  const auto& time = panel.titlePanel.timebkg;
  // While time is left the clock runs and then hides itself; otherwise the same place names the
  // winner. The callback holds its own copy of the time panel, since the local reference ends with
  // this method.
  if (Tools->getDuringTime(end) > 0) {
    countDown(*time.info, end, [time] {
      time.title->setText("");
      time.info->setText("");
      time->setVisible(false);
    });
  } else {
    // Equal gold counts as a win for the first country.
    const bool firstWon = first["totalGoldNum"].num() >= second["totalGoldNum"].num();
    time.title->setText(gold::countryWord((firstWon ? first : second)["countryId"].num()) + "国胜利");
    time.info->setVisible(false);
  }
  panel.titlePanel.attack_flag->setPicture(resHelper->getFiefCountryIcon(first["countryId"].num()));
  panel.titlePanel.defence_flag->setPicture(resHelper->getFiefCountryIcon(second["countryId"].num()));
  panel.barPanel.data_1->setText(gold::amount(first["totalGoldNum"].num()));
  panel.barPanel.data_2->setText(gold::amount(second["totalGoldNum"].num()));
  showShares(*panel.barPanel.barbkg.LoadingBar_1, *panel.barPanel.barbkg.LoadingBar_2, first["countryId"], first["totalGoldNum"], second["countryId"],
             second["totalGoldNum"]);
  showCountry(panel.infoPanel.ListPanel_1, first);
  showCountry(panel.infoPanel.ListPanel_2, second);
  showMine(view);
  panel.bottomPanel.player_rank_btn->setVisible(!gold::contestRuns());
  // Comes last, so that the panel is filled by the time it is made visible.
  panel->setVisible(true);
}

void CGoldContestLayer::showCountry(const config::parts::goldCountry& panel, const Value& country) {
  const auto& data = panel.DataPanel_1;
  const auto count = [&](const char* name) { return std::to_string(country[name].num()); };
  data.collect.info->setText(gold::amount(country["totalGoldNum"].num()));
  data.PK_count.node->setText(count("atkNum"));
  data.PK_count.win->setText("(" + count("atkWinNum") + ")");
  data.city_broken.info->setText(count("destroyNum"));
  data.move_count.info->setText(count("moveCityNum"));
  data.help_count.info->setText(count("assistNum"));
  // Both arrays are in the order of the rank types, starting at 1: type 2 takes rows[1], hitCity,
  // and prizes[1], "firstDestroyAward". A change to one needs the same change to the other.
  const config::parts::goldBest* rows[] = {&panel.kill, &panel.hitCity, &panel.food};
  constexpr ColumnName prizes[] = {"firstAtkWinAward", "firstDestroyAward", "firstGoldAward"};
  for (int type = 1; type <= 3; type++) {
    const auto& row = *rows[type - 1];
    const auto& ranks = country["ranks"].items();
    // The first entry of a type is taken; a type without one shows dashes and no prize.
    const auto best = std::find_if(ranks.begin(), ranks.end(), [&](auto& rank) { return rank["type"].num() == type; });
    const bool known = best != ranks.end();
    row.name->setText(known ? (*best)["userName"].text() : "----");
    row.kill->setText(known ? gold::amount((*best)["num"].num()) : "----");
    row.gift->setText(known ? gold::getGoldMineConfig().text(prizes[type - 1]) : "----");
    // The player is recognised by name, as the entry is compared by nothing else.
    row.ME_mark->setVisible(known && (*best)["userName"].text() == KingData->BaseInfoData->userName.text());
  }
}

/// The player's own figures, for those who take part.
void CGoldContestLayer::showMine(const Value& view) {
  const auto& panel = ui.bkgPanel.node.bottomPanel;
  const int64_t first = view["goldCountry1"]["countryId"].num(), second = view["goldCountry2"]["countryId"].num(), own = KingData->BaseInfoData->countryId;
  const Value& mine = view["myGold"];
  // Without a "myGold" entry every figure becomes dashes instead of zero.
  const auto count = [&](const char* name) { return mine.isNothing() ? "----" : gold::amount(mine[name].num()); };
  // Someone who has entered sees the panel even if their country is neither of the two.
  panel.node->setVisible(GoldMineWarData->enter || own == first || own == second);
  panel.node.title_0->setText("（" + gold::countryWord(first) + gold::countryWord(second) + "边境）");
  panel.node.collect.info->setText(count("totalGoldNum"));
  panel.node.PK_count.node->setText(count("atkNum"));
  panel.node.PK_count.win->setText("(" + count("atkWinNum") + ")");
  panel.node.city_broken.info->setText(count("destroyNum"));
  panel.node.help_count.info->setText(count("assistNum"));
}

// The rankings open only while sts is 1, whatever the button's visibility says.
void CGoldContestLayer::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.back_btn == &sender) remove();
  else if (ui.bkgPanel.node.bottomPanel.player_rank_btn == &sender && GoldMineWarData->sts == 1) putOver(this, ::make<CGoldMinePersonalRank>());
}
}  // namespace qel::ui
