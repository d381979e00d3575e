/*
 * Shows the outcome of a hire, read from the tavern record, which holds the results of the last
 * one. A single result is drawn at once; ten are laid out at scale 0 by refreshTen() and then
 * revealed one by one by a ticker, with the buttons last. over_ decides when a touch may close the
 * window. Hiring again goes through the hall, which calls show() on this same window when the
 * answer comes.
 */
#include "game/Ui/MainCity/Pub/CPubNew.h"

#include "game/Data/CBagData.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CTrainningData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/DisplayHero.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/Comm/HeroCard.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Screens.h"

namespace qel::ui {
const CPubNew::Results& CPubNew::results() { return TrainningData->WineHouseData->config.chipAndHeros; }

CPubNew::CPubNew(CPub& hall, CPub::Kind kind, bool ten) : hall_(&hall), kind_(kind) {
  // Returning true takes each touch for the mask; the window closes only once everything is
  // revealed.
  ui.maskPanel->setTouchHandler([this](TouchPhase phase, const Touch&) {
    if (phase == TouchPhase::Ended && over_) remove();
    return true;
  });
  show(ten);
}

void CPubNew::popActionCallBack() { guide::done(); }

void CPubNew::onCleanup() {
  if (hall_) hall_->requestShowBar();
}

void CPubNew::show(bool ten) {
  // False on the call from the constructor, so a single result says that its hero was already
  // owned only after a further hire.
  const bool again = std::exchange(opened_, true);
  shown_ = 0;
  over_ = !ten;
  if (ten) {
    ShowExtractResult();
  } else if (!results().empty()) {
    showWonHero(ui, results()[0].row, results()[0].type == 2 ? results()[0].num : 0);
    if (again) tellOwned(0);
  }
  showPrice();
}

void CPubNew::showPrice() {
  const bool token = kind_ == CPub::Ordinary;
  const std::string one = std::to_string(CPub::getConfigedHeroPrice(kind_, false));
  const auto show = [&](auto& cost, const std::string& price) {
    cost.node->setPicture(token ? "comm_resource_gethero.png" : "comm_resource_yuanbao_i.png");
    cost.num->setText(price);
  };
  show(ui.Panel_1.again_cost, one);
  show(ui.Panel_1_piece.again_cost, one);
  show(ui.Panel_10.buttons.more1_cost, one);
  show(ui.Panel_10.buttons.more10_cost, std::to_string(CPub::getConfigedHeroPrice(kind_, true)));
  ui.Panel_1.again_cost.sum->setVisible(token);
  ui.Panel_1.again_cost.sum->setText("(" + std::to_string(KingData->BagData->getItemNumByEntId(CPub::kToken)) + ")");
}

void CPubNew::refreshTen() {
  tellsGains(*this);
  ui.Panel_1->setVisible(false);
  ui.Panel_1_piece->setVisible(false);
  ui.Panel_10->setVisible(true);
  for (size_t k = 0; k < 10; k++) {
    auto& panel = ui.Panel_10.heroPanel_(int(k) + 1);
    panel->setVisible(k < results().size());
    if (!panel->visible()) continue;
    panel->setScale(0);  // it keeps its place until its turn comes
    const auto& result = results()[k];
    const bool pieces = result.type == 2;
    panel.name->setText(result.row.text("name"));
    panel.name->setTextColor(resHelper->getFontRgbByEvaluate(result.row.num("evaluate")));
    showHeroCard(panel.picbkg.card, result.row, result.row.num("armyEntId"), 0);
    panel.picbkg.piece_mark->setVisible(pieces);
    panel.picbkg.numbkg->setVisible(pieces);
    panel.picbkg.numbkg.info->setText(std::to_string(result.num));
  }
}

/// Card after card, then the buttons.
void CPubNew::ShowExtractResult() {
  refreshTen();
  auto& buttons = ui.Panel_10.buttons;
  buttons->setVisible(false);
  // A reveal still running from an earlier hire is stopped, or two tickers would advance shown_
  // together.
  removeUpdater(reveal_);
  reveal_ = continue_([this] {
    // A card every 15 frames, 10 at most; then the ticker stops itself, the buttons come 8 frames
    // later and closing is allowed 10 after that.
    if (shown_ < std::min<size_t>(results().size(), 10)) return reveal(shown_++);
    removeUpdater(reveal_);
    doLater(8, [this] {
      ui.Panel_10.buttons->setVisible(true);
      ui.Panel_10.buttons->setScale(0);
      ui.Panel_10.buttons->run(act::scaleTo(0.2f, 1));
      doLater(10, [this] { over_ = true; });
    });
  }, 15);
}

void CPubNew::reveal(size_t k) {
  auto& panel = ui.Panel_10.heroPanel_(int(k) + 1);
  panel->run(act::backOut(act::scaleTo(0.16f, 1)));
  if (results()[k].type == 1) tellOwned(k);
}

void CPubNew::tellOwned(size_t k) {
  const Row& hero = results()[k].row;
  // A hero who comes twice in one hire counts as owned the second time: for A, B, A the third
  // finds one equal row before it, though the hall's set was taken before the hire.
  const auto earlier = std::count_if(results().begin(), results().begin() + long(k), [&](auto& other) { return other.row == hero; });
  if (earlier || (hall_ && hall_->owned(hero.num("entId")))) CSystemTips::create("已拥有" + hero.text("name") + "武将,自动转为碎片");
}

/// The hero screen takes the hall's place.
void CPubNew::check() {
  // Only a single result names the hero to open; with ten the hero screen is told none from here.
  if (!ui.Panel_10->visible() && !results().empty())
    if (const auto hero = KingData->heroSets->getHeroDataBySysHeroId(results()[0].row.num("entId"))) Logic->setHeroInfoParameter(hero->heroId);
  const CityScreen& screen = cityScreen("HeroInfo");
  auto hub = makeCityScreen(screen);
  if (!hub || !hall_) return;
  // Parent and depth are read from the hall, so the new screen is placed before the hall goes.
  placeCityScreen(screen, *hall_->parent(), hall_->z(), hub.take());
  hall_->remove();
}

void CPubNew::OnBtnClick(Button& sender) {
  auto& ten = ui.Panel_10;
  // Buttons other than the check ones hire again, and only btn_more10_again asks for ten.
  if (ui.Panel_1.btn_check == &sender || ui.Panel_1_piece.btn_check == &sender || ten.buttons.btn_check == &sender) check();
  else if (hall_) hall_->doHireHero(sender, kind_, ten.buttons.btn_more10_again == &sender);
}
}  // namespace qel::ui
