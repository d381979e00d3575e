/*
 * Draws the state of two kinds of hire and sends the hires. Opening asks the server for that
 * state; signals from the tavern record lead to showHire(), which reads cooldowns, free hires,
 * luck and prices afresh. doHireHero() notes the heroes owned, sends the request and on success
 * goes on to onHired(), which opens the result window or reuses an open one. That window calls
 * doHireHero() for further hires and requestShowBar() when it closes.
 */
#include "game/Ui/MainCity/Pub/CPub.h"

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CTrainningData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/HeroCard.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Hero/CHeroBag.h"
#include "game/Ui/MainCity/Pub/CPubNew.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Shop/Noble.h"
#include "game/Ui/UiBase/Over.h"
#include "layouts/parts/heroCard.h"

namespace qel::ui {
namespace {
constexpr int kHall = 10002, kVisits = 10004;  // features
constexpr int64_t kFree = 5;                   // ordinary hires a day
constexpr int64_t kPurple = 4, kOrange = 5;  // qualities

const data::CWineHouseData& tavern() { return *TrainningData->WineHouseData; }

/// The state of a kind of hire; an empty one before the server has told it.
const data::CBar& bar(CPub::Kind kind) {
  static const data::CBar none;
  const auto known = tavern().barList.get(kind);
  return known ? *known : none;
}
// The second at which the cooldown ends still counts as cooling. A bar without a given time
// doesn't cool.
bool cooling(CPub::Kind kind) { return bar(kind).cd.given() && Tools->getTime() <= bar(kind).cd; }

/// Three cards held out, of heroes whom that kind of hire can bring.
void fan(Node& place, std::initializer_list<int64_t> heroes) {
  // i runs over -1, 0 and 1: the middle card stands upright, larger and in front, the outer ones
  // are turned by 13 each way, moved 112 aside and 16 lower.
  int i = -1;
  for (int64_t id : heroes) {
    const Ref<Node> node = place.add(layouts::make(config::parts::heroCard::kLayout), i == 0 ? 1 : 0);
    arrange(*node);
    auto card = bound::as<config::parts::heroCard>(*node);
    const Row hero = Tools->takeConfig("config/Data/hero/SysHero", id);
    showHeroCard(card, hero, hero.num("armyEntId"), 0);
    node->setScale(i == 0 ? 0.6f : 0.5f);
    node->setRotation(float(i) * 13);
    node->setPosition({place.size().w / 2 + float(i) * 112, place.size().h / 2 - (i == 0 ? 0.f : 16.f)});
    i++;
  }
}
}  // namespace

static const AtStart built([] { addScreen("Pub", plain<CPub>); });

CPub::CPub() {
  fan(*ui.bkgPanel.firstPanel.Panel1.fan, {80002002, 80002001, 80002003});
  fan(*ui.bkgPanel.firstPanel.Panel3.fan, {80004006, 80004001, 80004015});
  auto& record = *TrainningData->WineHouseData;
  record.connect(10100, [this] {
    ui.bkgPanel->setVisible(true);
    showHire();
  }, sigPairs);
  listen("BagDataUpdate", [this] { showHire(); });
  requestShowBar();
  eachDay([this] { requestShowBar(); });
  requestHeroChips();
}

void CPub::onCleanup() {
  // A window closed before the answer comes would otherwise leave the bag's fragment tips off, as
  // doHireHero() sets them.
  KingData->BagData->showFragmentTips = true;
  dropHeroCards();
}

void CPub::popActionCallBack() { guide::done(); }
void CPub::requestShowBar() { sendProtocol("GetHeroPub"); }

// An ordinary hire is free only while fewer than 5 are used and none cools; the other kind is
// limited by its cooldown alone.
bool CPub::checkPubFree() const { return (!cooling(Ordinary) && bar(Ordinary).freeNum < kFree) || !cooling(ThreeVisits); }

void CPub::tellRedPoint() { eventManager->sendEvent("refreshRedPoint", {{"name", "zhaoxianguan"}, {"flag", checkPubFree()}}); }

int64_t CPub::getConfigedHeroPrice(Kind kind, bool ten) {
  if (kind == Ordinary) return 1;
  // The row number is kind times 100, plus the capped noble level, plus 1: kind 3 at level 2 reads
  // row 303. The cap keeps a level above the highest from pointing past its row.
  return Tools->takeConfig("config/Data/battle/HeroPub", kind * 100 + std::min<int64_t>(KingData->BaseInfoData->vipLv, maxNobleLevel()) + 1)
      .num(ten ? "cash10" : "cash");
}

void CPub::showHire() {
  const auto count = [this](Text& label, Kind kind, bool shown) {
    label.setVisible(cooling(kind) && shown);
    if (!cooling(kind)) return stopCountDown(label);
    // The end of the countdown may make a hire free, so both the labels and the red point are
    // renewed.
    countDown(label, bar(kind).cd, [this] {
      showHire();
      tellRedPoint();
    });
  };
  // Capped so that the remainder can't fall below 0: 7 used hires count as 5 and leave 0/5.
  const int64_t used = std::min<int64_t>(bar(Ordinary).freeNum, kFree);
  auto& one = ui.bkgPanel.firstPanel.Panel1.wordsPanel;
  const bool free = !cooling(Ordinary) && used < kFree;
  count(*one.CD, Ordinary, used < kFree);
  one.free_tip->setVisible(used >= kFree);
  one.free_count->setVisible(free);
  one.free_count.info->setText(std::to_string(kFree - used) + "/" + std::to_string(kFree));
  one.cost.gachapon_item.num->setText(free ? "0" : "1");
  one.cost.gachapon_item.sum->setText("(" + std::to_string(KingData->BagData->getItemNumByEntId(kToken)) + ")");

  auto& three = ui.bkgPanel.firstPanel.Panel3.wordsPanel;
  count(*three.CD, ThreeVisits, true);
  three.free_tip->setVisible(!cooling(ThreeVisits));
  three.cost_1.gachapon_item.num->setText(cooling(ThreeVisits) ? std::to_string(getConfigedHeroPrice(ThreeVisits, false)) : "0");
  three.cost_10.gachapon_item.num->setText(std::to_string(getConfigedHeroPrice(ThreeVisits, true)));
  // A luck of 0 gives 1 and shows count_over; a luck of 4 gives 5 and shows that number.
  const int64_t left = bar(ThreeVisits).luck + 1;
  const bool orange = bar(ThreeVisits).appeartype == 2;
  three.count->setVisible(left > 1);
  three.count_over->setVisible(left <= 1);
  three.count.info->setText(std::to_string(left));
  for (const Ref<Text>& color : {three.count.info1, three.count_over.info}) {
    color->setText(orange ? "橙" : "紫");
    color->setTextColor(onPaper(orange ? kOrange : kPurple));
  }
}

void CPub::doHireHero(Button& button, Kind kind, bool ten) {
  // Taken before the request, since the answer may add the new hero to the player's set and
  // owned() must tell who was there earlier.
  owned_.clear();
  for (auto& hero : KingData->heroSets->heros) owned_.insert(hero->sysHeroId);
  auto& bag = *KingData->BagData;
  bag.showFragmentTips = false;  // the result window tells of them
  const auto tipsBack = [&bag] { bag.showFragmentTips = true; };
  const auto done = [this, tipsBack, ten] {
    tipsBack();
    onHired(ten);
    // Only the loss of the last free hire is told here, with the flag false.
    if (!checkPubFree()) tellRedPoint();
  };
  Value body{{"type", int(kind)}, {"ten", ten}};
  // A hire repeated from the result window sends the country drawn by the last press in the hall.
  if (kind == ThreeVisits) body.set("countryId", countryId_);
  pay(button, "HireHero", body, MessageHandler(done, tipsBack));
}

void CPub::onHired(bool ten) {
  if (pubNewLayer) return pubNewLayer->show(ten);
  pubNewLayer = add(::make<CPubNew>(*this, Kind(int64_t(tavern().type)), ten), 2, "pubNewLayer");
}

void CPub::SelectLovePub(int type) {
  sendProtocol("SelectLovePub", {{"type", type}}, [] { TrainningData->WineHouseData->isFirst = false; });
}

Row CPub::getSysHeroItemBySoulEntId(int64_t chipId) {
  const auto rows = Tools->takeConfigByProperty("config/Data/hero/SysHero", "soulEntId", chipId);
  return rows.empty() ? Row() : rows[0];
}
Row CPub::getSysHeroItemByHeroCardId(int64_t cardId) {
  const auto rows = Tools->takeConfigByProperty("config/Data/hero/SysHero", "heroCardId", cardId);
  return rows.empty() ? Row() : rows[0];
}

Row CPub::hired(size_t i) {
  // i counts from 1; an i of 0 wraps round to the largest size_t, fails the test and gives an
  // empty Row, like one past the end.
  const auto& heroes = tavern().config.hiredheros;
  return i - 1 < heroes.size() ? heroes[i - 1] : Row();
}
int64_t CPub::firstValue(size_t i, size_t which) {
  const auto values = hired(i).ids("originalvalue");
  return which - 1 < values.size() ? values[which - 1] : 0;
}

void CPub::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  if (panel.hero_sell == &sender) {
    putOver(this, ::make<CHeroBag>(CHeroBag::Sell));
  } else if (panel.hero_exchange == &sender) {
    if (auto shop = makeCityScreen(cityScreen("MysteryShop"), Value::list({true, "wuhun"}))) putOver(this, shop.take());
  } else if (panel.firstPanel.Panel1.btn == &sender) {
    if (dataCenter->isOpen(kHall)) doHireHero(sender, Ordinary, false);
  } else if (dataCenter->isOpen(kVisits)) {
    countryId_ = Tools->random(0, 3);
    doHireHero(sender, ThreeVisits, panel.firstPanel.Panel3.btn_10 == &sender);
  }
}
}  // namespace qel::ui
