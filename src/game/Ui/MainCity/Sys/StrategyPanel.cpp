/*
 * Shows the advisor's articles in two views that take turns: choose fills the list for a tab, read
 * opens one article from it. articles_ holds the rows of the chosen tab, and the places in the
 * list share its indexes, so a press on place i reads articles_[i]. The tab stays in tab_, so
 * enter and the return button lead back to the same list.
 */
#include "game/Ui/MainCity/Sys/StrategyPanel.h"

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ScrollTextView.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
/// A sign for each article, by its id.
constexpr const char* kSigns[] = {
    "help",      "level_up", "ingots",   "speed",   "liveness", "guild",   "charge",    "ranking",       "heroes",       "level_up",
    "campaigns", "bag",      "friends",  "tasks",   "realm",    "ranking", "campaigns", "god_equipment", "shop",         "country_war",
    "formation", "realm",    "war_news", "offices", "fief",     "enter",   "formation", "campaigns",     "gold_warning", "god_gift"};

// An id outside 1 to 29 falls back to the first sign, "help"; id 1 gives entry_level_up.png.
std::string signOf(int64_t article) { return std::string("entry_") + kSigns[article > 0 && article < int64_t(std::size(kSigns)) ? article : 0] + ".png"; }
}  // namespace

StrategyPanel::StrategyPanel(const Layout& panel) : ui(panel), places_(ui.choose_panel.passageList, ui.choose_panel.passage_btn) {
  constexpr int64_t kZhugeLiang = 80005002;
  ui.choose_panel.adviser->setPicture(resHelper->getHeroCardIcon(kZhugeLiang));
  const auto& tabs = ui.page_Panel;
  // The order matters: choose looks up articles by type tab + 1, so basic_btn stands for type 1.
  tabs_ = {tabs.basic_btn, tabs.hero_btn, tabs.tip_btn, tabs.WW_btn, tabs.Gold_btn};
}

void StrategyPanel::enter() {
  ui->setVisible(true);
  choose(tab_);
}

void StrategyPanel::choose(size_t tab) {
  tab_ = tab;
  chooseTab(tabs_, tab);
  articles_ = Tools->takeConfigByProperty("config/Data/strategybranch", "type", tab + 1);
  std::stable_sort(articles_.begin(), articles_.end(), [](Row a, Row b) { return a.num("id") < b.num("id"); });
  places_.fill(articles_.size(), [&](auto& place, size_t i) {
    place.sign->setPicture(signOf(articles_[i].num("id")));
    place.title->setText(articles_[i].text("des"));
    place.hot_mark->setVisible(articles_[i].num("sign") > 0);
  });
  ui.choose_panel->setVisible(true);
  ui.read_panel->setVisible(false);
}

void StrategyPanel::read(size_t article) {
  article_ = article;
  ui.choose_panel->setVisible(false);
  ui.read_panel->setVisible(true);
  ui.read_panel.title->setText("【" + articles_[article].text("des") + "】");
  ScrollTextView(*ui.read_panel.contentPanel).setString(articles_[article].text("content"));
  // The panel is shared by all articles and may still be scrolled down from the last one.
  ui.read_panel.contentPanel->jumpTo(0);
  // Keeps article_ + 1 within articles_ when the button is pressed.
  ui.read_panel.next_btn->setEnabled(article + 1 < articles_.size());
}

void StrategyPanel::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < tabs_.size(); i++)
    if (tabs_[i] == &sender) return choose(i);
  for (size_t i = 0; i < places_.size(); i++)
    if (places_[i] == &sender) return read(i);
  if (ui.read_panel.return_btn == &sender) choose(tab_);
  if (ui.read_panel.next_btn == &sender) read(article_ + 1);
}
}  // namespace qel::ui
