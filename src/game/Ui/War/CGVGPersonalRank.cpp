#include "game/Ui/War/CGVGPersonalRank.h"

#include "game/Tools/Tools.h"

namespace qel::ui {
namespace personalrank {
void CGVGWarPanel::fill(const Value& ranks, bool active) {
  ranks_ = ranks;
  ui.none_tip->setVisible(!ranks.size());
  ui.listTitlePanel.gift->setVisible(!active);
  rows_.fill(ranks.size(), [&](auto& row, size_t i) {
    const Value& fighter = ranks.at(i);
    row.ME_mark->setVisible(false);
    row.rank->setText(std::to_string(i + 1));
    row.name->setText(fighter["userName"].text());
    row.gift->setVisible(!active);
    row.gift->setText(std::to_string(fighter["extraRwd"].num()));
    const char* const measures[] = {"win", "hp", "food"};
    const auto* measure = std::find_if(std::begin(measures), std::end(measures) - 1, [&](auto name) { return fighter.has(name); });
    row.count->setText(std::to_string(fighter[active ? "activeSorce" : *measure].num()));
  });
  chosen_ = 0;
  SelectItem(0);
  ui.playerListview->jumpTo(0);
}

void CGVGWarPanel::SelectItem(size_t row) {
  if (row >= rows_.size()) return;
  rows_[chosen_].ME_mark->setVisible(false);
  rows_[row].ME_mark->setVisible(true);
  chosen_ = row;
}
}  // namespace personalrank

namespace {
constexpr int kSlide = 1;  // the mark of the window's own move
}

CGVGPersonalRank::CGVGPersonalRank(int64_t cityId)
    : cityId_(cityId),
      tabs_{ui.bkgPanel.tagPanel.XianZhen, ui.bkgPanel.tagPanel.QiXie, ui.bkgPanel.tagPanel.ZiZhong, ui.bkgPanel.tagPanel.ZiZhong, ui.bkgPanel.tagPanel.Active},
      troops_(ui.bkgPanel.infoPanel.Four_Panel), active_(ui.bkgPanel.infoPanel.Active_Panel), home_(ui.bkgPanel->position()) {
  active_.ui.listTitlePanel.count.Text_10->setText("活跃度");
  CGVGReqTroopType(Vanguard);
}

void CGVGPersonalRank::CGVGReqTroopType(Type type) {
  sendProtocol("GetWarRank", Value{{"type", int64_t(type)}, {"cityId", cityId_}}, [this](const CSockMessage& reply) {
    if (reply.body.has("type")) ChangePanel(reply.body["type"].num(), reply.body["ranks"]);
  });
}

void CGVGPersonalRank::ChangePanel(int64_t type, const Value& ranks) {
  endSlide();
  const bool known = type >= Vanguard && type <= Active, active = type == Active;
  for (auto& tab : tabs_) {
    const bool chosen = known && tab == tabs_[type - 1];
    tab->setHighlighted(chosen);
    tab->setTouchEnabled(!chosen);
  }
  troops_.ui->setVisible(known && !active);
  active_.ui->setVisible(active);
  if (known) (active ? active_ : troops_).fill(ranks, active);
  if (!active) troops_.ui.listTitlePanel.count.Text_10->setText(type == Engines ? "攻城数" : type == Supply ? "运粮数" : "杀敌数");

  const bool open = ui.bkgPanel.activeInfoPanel->visible(), wanted = active && ranks.size();
  if (open && wanted) refreshActivePanel();
  else if (wanted) openDetail();
  else if (open) closeDetail();
}

/// The window makes room for the details of the one chosen, which appear when it has arrived.
void CGVGPersonalRank::openDetail() {
  const Vec2 aside = home_ - Vec2{ui.bkgPanel.activeInfoPanel->size().w / 2, 0};
  for (auto& tab : tabs_) tab->setTouchEnabled(false);
  sliding_ = [this, aside] {
    ui.bkgPanel->setPosition(aside);
    ui.bkgPanel.activeInfoPanel->setVisible(true);
    refreshActivePanel();
    for (size_t type = Vanguard; type < Active; type++) tabs_[type - 1]->setTouchEnabled(true);
  };
  ui.bkgPanel->run(act::sequence({act::sineOut(act::moveTo(0.6f, aside)), act::call([this] { endSlide(); })}), kSlide);
}

void CGVGPersonalRank::closeDetail() {
  ui.bkgPanel.activeInfoPanel->setVisible(false);
  sliding_ = [this] { ui.bkgPanel->setPosition(home_); };
  ui.bkgPanel->run(act::sequence({act::sineOut(act::moveTo(0.6f, home_)), act::call([this] { endSlide(); })}), kSlide);
}

void CGVGPersonalRank::endSlide() {
  ui.bkgPanel->stopAction(kSlide);
  if (const auto rest = std::exchange(sliding_, {})) rest();
}

/// How the one chosen came by his activity.
void CGVGPersonalRank::refreshActivePanel() {
  const auto& panel = ui.bkgPanel.activeInfoPanel;
  panel.infoListView->clear();
  for (auto& kind : active_.chosen()["actNums"].items()) {
    const auto row = panel.infoListView->append(panel.infoListViewcell);
    row.title->setText(Tools->takeConfig("config/Data/battle/WarActive", kind["id"].num()).text("name"));
    row.info->setText(std::to_string(kind["num"].num()));
  }
}

void CGVGPersonalRank::OnBtnClick(Button& sender) {
  for (const Type type : {Vanguard, Engines, Supply, Active})
    if (tabs_[type - 1] == &sender) return CGVGReqTroopType(type);
  auto& list = active_.ui->visible() ? active_ : troops_;
  const int row = list.rowOf(sender);
  if (row < 0) return;
  list.SelectItem(size_t(row));
  if (!sliding_ && ui.bkgPanel.activeInfoPanel->visible()) refreshActivePanel();
}
}  // namespace qel::ui
