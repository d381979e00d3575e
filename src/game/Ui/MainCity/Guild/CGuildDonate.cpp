/*
 * Shows one technology with its steps and up to three offers for donating to it. The constructor
 * draws it and, unless it is full, asks for offers, which showOffers puts into offers_ and onto
 * the buttons by position. An answer to a donation, good or bad, drops the offers and asks for new
 * ones, except when the technology has become full. The window works on its own copy, tech_, which
 * an accepted donation updates.
 */
#include "game/Ui/MainCity/Guild/CGuildDonate.h"

#include "game/Net/MessageManager.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/MainCity/Guild/TechProgress.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
namespace ent = config::EntityName;
constexpr int kOffers = 3, kCopperShort = 1261, kWoodShort = 1262;

// Types other than 1 and 2 all count as yuanbao. Type 0 means no offer, and showOffers doesn't ask
// for its icon.
int64_t resourceOf(int64_t donateType) { return donateType == 1 ? ent::tongbi : donateType == 2 ? ent::mucai : ent::yuanbao; }
}  // namespace

CGuildDonate::CGuildDonate(const data::GuildTechInfo& tech) : tech_(tech) {
  const Row kind = Tools->takeConfig("config/Data/main/Technology", tech.entId);
  ui.bkgPanel.iconbkg.icon->setPicture(resHelper->getTechIconByTechId(tech.entId));
  ui.bkgPanel.name->setText(kind.text("techName"));
  ui.bkgPanel.level->setText("Lv." + std::to_string(tech.level));
  ui.bkgPanel.info->setText(kind.text("techDesc") + " " + tech::value(tech, 1) + "-" + tech::value(tech, tech::kSteps));
  for (int i = 1; i <= tech::kSteps; i++) ui.bkgPanel.stepPanel.step(i).info->setText(tech::value(tech, i));
  refresh();
  if (!tech::isFull(tech)) ask(false);
}

void CGuildDonate::refresh() {
  const bool full = tech::isFull(tech_), maxed = tech::isMaxed(tech_);
  const int64_t span = tech::span(tech_);
  // Only a span above 0 is passed on as the whole; otherwise the bar stands at 0.
  ui.bkgPanel.barPanel.LoadingBar->setPercent(span > 0 ? percentOf(double(tech_.techPoint), double(span)) : 0);
  ui.bkgPanel.barPanel.num->setText(std::to_string(tech_.techPoint) + "/" + std::to_string(span));
  for (int i = 1; i <= tech::kSteps; i++) {
    auto& step = ui.bkgPanel.stepPanel.step(i);
    // curProgress is the step still being filled, so only those before it are reached: at 3 these
    // are steps 1 and 2.
    const bool reached = full || i < tech_.curProgress;
    step->setLook(reached ? "tag" : "sheet");
    step.info->setLook(reached ? "tag" : "small");
  }
  // Exactly one of these three is visible: the offers, the tip for the highest level, or the tip
  // for full points below it.
  ui.bkgPanel.givePanel->setVisible(!full);
  ui.bkgPanel.LVfull_tip_bkg->setVisible(full && maxed);
  ui.bkgPanel.pointfull_tip_bkg->setVisible(full && !maxed);
}

void CGuildDonate::ask(bool again) {
  // Before the first offers the cells are hidden until the reply. Later the old ones stay in
  // sight, though offers_ is already empty.
  for (int i = 1; i <= kOffers && !again; i++) ui.bkgPanel.givePanel.give(i)->setVisible(false);
  sendProtocol(
      "GetDonateData", {{"entId", tech_.entId.value()}, {"refresh", again}}, [this](const CSockMessage& reply) { showOffers(reply.body["donateList"]); });
}

void CGuildDonate::showOffers(const Value& list) {
  offers_.clear();
  for (int i = 1; i <= kOffers; i++) {
    const data::DonateData offer(list.at(size_t(i) - 1));
    auto& cell = ui.bkgPanel.givePanel.give(i);
    const bool there = offer.donateType != 0;
    cell->setVisible(true);
    cell->setEnabled(there);
    cell.icon->setVisible(there);
    cell.cost->setVisible(there);
    cell.empty->setVisible(!there);
    cell.go->setVisible(there);
    cell.point->setVisible(there);
    if (there) cell.icon->setPicture(resHelper->getResourceIcon(resourceOf(offer.donateType)));
    cell.cost->setText(std::to_string(offer.cost));
    cell.point->setText("进度+" + std::to_string(offer.techPoint));
    // An empty place is stored too, so that button i always matches offers_[i - 1].
    offers_.push_back(offer);
  }
}

void CGuildDonate::OnBtnClick(Button& sender) {
  // Cells can be pressed while new offers are awaited. Without this check the index below would
  // run past the end of the empty vector; the press asks for offers again instead.
  if (offers_.empty()) return ask(true);
  for (int i = 1; i <= kOffers; i++)
    if (ui.bkgPanel.givePanel.give(i) == &sender) return donate(offers_[size_t(i) - 1]);
}

void CGuildDonate::donate(const data::DonateData& offer) {
  std::vector<Ref<Button>> all;
  for (int i = 1; i <= kOffers; i++) all.push_back(ui.bkgPanel.givePanel.give(i));
  // All three buttons go into one request, since its answer replaces all the offers and not just
  // the one taken.
  pay(all, "DonateResource", {{"pos", offer.pos.value()}, {"entId", tech_.entId.value()}},
      MessageHandler([this](const CSockMessage& reply) { answered(reply.body); }, [this](const CSockMessage& reply) { refused(reply); }));
}

void CGuildDonate::answered(const Value& reply) {
  tech_.curProgress = reply["progressId"].num();
  tech_.techPoint = reply["techPoint"].num();
  refresh();
  offers_.clear();
  // When full, offers_ stays empty; refresh has already hidden the cells.
  if (!tech::isFull(tech_)) ask(true);
}

void CGuildDonate::refused(const CSockMessage& reply) {
  offers_.clear();
  ask(true);
  const auto error = messageManager->takeError(reply);
  const int64_t code = error ? error->code : 0;
  // A refusal without a known error has code 0 and ends here too. Only a lack of copper or wood
  // opens the dialog that tells where to get it.
  if (code != kWoodShort && code != kCopperShort) return;
  const auto& source = code == kWoodShort ? config::itemFrom::mucai : config::itemFrom::tongbi;
  CItemFromDialog::create({.entId = source.entId, .title = source.name, .parent = this, .from = "CGuildInfoLayer"});
}
}  // namespace qel::ui
