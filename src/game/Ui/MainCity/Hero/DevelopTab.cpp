/*
 * Shows a hero's training or, once his growth reaches the current limit, the panel that gives him
 * a star; the constellation is drawn in both cases. An empty limit row means the top is reached,
 * and the training panel then stays with its buttons grey. Refresh is the entry and stores the
 * needed items in soul_, chips_ and item_, which the button handlers read later. A finished
 * training asks the hub to refresh, and a new star opens a window comparing the hero before and
 * after.
 */
#include "game/Ui/MainCity/Hero/DevelopTab.h"

#include "engine/Format.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/Grey.h"
#include "engine/widgets/Polygons.h"
#include "game/Data/CBagData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/MainCity/Hero/CHeroStarUp.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
constexpr int64_t kStep = 5;  // what a training adds to the growth

/// Where the ten stars of each constellation stand.
constexpr Vec2 kConstellations[5][10] = {
    {{48, 52}, {92, 74}, {134, 70}, {176, 88}, {182, 134}, {236, 146}, {258, 104}, {304, 84}, {346, 60}, {392, 80}},
    {{40, 108}, {82, 138}, {124, 146}, {164, 124}, {196, 92}, {232, 66}, {274, 56}, {314, 76}, {352, 108}, {396, 134}},
    {{52, 44}, {84, 92}, {116, 136}, {152, 98}, {186, 56}, {222, 146}, {258, 56}, {292, 98}, {328, 136}, {384, 48}},
    {{60, 40}, {46, 84}, {62, 122}, {104, 146}, {156, 144}, {210, 128}, {262, 112}, {314, 96}, {356, 70}, {392, 40}},
    {{50, 136}, {96, 116}, {140, 88}, {182, 58}, {222, 96}, {262, 58}, {304, 88}, {346, 116}, {390, 136}, {222, 146}},
};

// Growth is counted in tenths, so 125 reads 12.5 and one training of 5 adds 0.5.
std::string growth(int64_t tenths) { return format("%.1f", double(tenths) / 10); }
}  // namespace

DevelopTab::DevelopTab(CHeroInfo& hub, const config::parts::rightPanel_up& ui) : HeroTab(hub), ui(ui) {
  static constexpr const char* titles[] = {"攻击", "防御", "体魄", "谋略"};
  // Rows 2 to 5 hold these four values; row 1 is the growth itself.
  for (int i = 0; i < 4; i++) this->ui.infoPanel.attr(i + 2).title->setText(titles[i]);
}

void DevelopTab::refresh(const data::CHeroInfo& hero) {
  const Row limit = KingData->heroSets->growingLimit(hero);
  const bool starUp = limit && hero.growing >= limit.num("growing");
  ui.infoPanel->setVisible(!starUp);
  ui.upPanel->setVisible(starUp);
  Tools->refreshStar(hero.star, int(hero.star + 1), *ui.patternPanel.starPanel);
  if (starUp) refreshStarUp(hero, limit);
  else refreshTraining(hero, limit);
  // Counts lit stars back from the limit. With a limit of 100, growingnum 10 and growth 85, 15 / 5
  // = 3 trainings are left and 7 stars are lit. The division drops remainders, so growth 88 leaves
  // 2 and lights 8. At the top all ten are lit.
  refreshStars(hero, limit ? int(limit.num("growingnum") - (limit.num("growing") - hero.growing) / kStep) : 10);
}

void DevelopTab::refreshTraining(const data::CHeroInfo& hero, const Row& limit) {
  auto& info = ui.infoPanel;
  info.attr1.before->setText(growth(hero.growing));
  info.attr1.after->setText(growth(hero.growing + (limit ? kStep : 0)));
  const data::Int* values[] = {&hero.viewPower, &hero.viewSkill, &hero.viewIntel, &hero.viewStrategy};
  const std::array<int64_t, 3> now{hero.heroId, hero.growing, hero.viewPower};
  // Stores the new key and compares it with the old one in a single step. Refreshes that change
  // neither hero, growth nor attack keep the gains on show and send no further request.
  const bool changed = std::exchange(asked_, now) != now;
  for (int i = 0; i < 4; i++) {
    info.attr(i + 2).before->setText(std::to_string(*values[i]));
    // The old gains belong to other values, so they are hidden until the reply brings new ones.
    if (changed) info.attr(i + 2).change->setVisible(false);
  }
  // The count starts as 0 because it is looked up by the entId set in this same statement; the
  // next line fills it in.
  soul_ = {Tools->getSysParaValue("HERO_GROWING_CONSUME_ITEM").num(), 0, int64_t(KingData->heroSets->getSoulConsume(hero))};
  soul_.have = KingData->BagData->getItemNumByEntId(soul_.entId);
  info.cost->setVisible(bool(limit));
  info.cost.icon->setPicture(resHelper->getItemByEntityId(soul_.entId));
  info.cost.num->setText(Tools->getResNumString(soul_.have) + "/" + Tools->getResNumString(soul_.need));
  info.cost.num->setTextColor(skin::color(soul_.have < soul_.need ? "cinnabar" : "ink"));
  const bool able = KingData->heroSets->heroDevAble(hero);
  info.light_up.redpoint->setVisible(able);
  info.light_up_all.redpoint->setVisible(able);
  setGrey(*info.light_up, !limit);
  setGrey(*info.light_up_all, !limit);
  if (limit && changed) preview(hero);
}

/// Asks what a training would bring.
void DevelopTab::preview(const data::CHeroInfo& hero) {
  hub.sendProtocol("GetHeroNextProperties", {{"type", 3}, {"heroId", int64_t(hero.heroId)}}, [this, id = int64_t(hero.heroId)](const CSockMessage& reply) {
    const auto shown = hub.hero();
    // Another hero may have been chosen while the request was under way; his rows must not get
    // these numbers.
    if (!shown || shown->heroId != id) return;
    const std::pair<const char*, int64_t> values[] = {
        {"power", shown->viewPower}, {"skill", shown->viewSkill}, {"intel", shown->viewIntel}, {"strategy", shown->viewStrategy}};
    for (int i = 0; i < 4; i++) {
      // The reply carries totals, not gains: 120 against 112 on show gives +8. A difference of
      // zero or less stays hidden.
      const int64_t gain = reply.body[values[i].first].num() - values[i].second;
      ui.infoPanel.attr(i + 2).change->setVisible(gain > 0);
      ui.infoPanel.attr(i + 2).change->setText("+" + std::to_string(gain));
    }
  });
}

void DevelopTab::refreshStarUp(const data::CHeroInfo& hero, const Row& limit) {
  const auto costOf = [&](int64_t stage) {
    return Tools->takeConfig("config/Data/battle/RelifeLimit", hero.config.sysHero.text("entId") + "_" + std::to_string(stage));
  };
  // Rows are keyed by hero and stage, so hero 1001 with 2 stars looks for "1001_3" and falls back
  // to "1001_2" if there is none.
  const Row next = costOf(hero.star + 1), cost = next ? next : costOf(hero.star);
  // The chips are those of the hero named in the cost row, which also supplies the portrait and
  // its frame.
  const Row whose = dataCenter->takeHeroConfig(cost.num("sysHeroId"));
  const auto& bag = *KingData->BagData;
  chips_ = {whose.num("soulEntId"), bag.getItemNumByEntId(whose.num("soulEntId")), cost.num("heroCardNum")};
  item_ = {cost.num("entId"), bag.getItemNumByEntId(cost.num("entId")), cost.num("entNum")};

  auto& panel = ui.upPanel;
  panel.growing.before->setText(growth(hero.growing));
  // Counted from the limit, not from the hero's growth: a limit of 100 and a grow of 5 show 10.5,
  // even if he stands above the limit.
  panel.growing.after->setText(growth(limit.num("growing") + limit.num("grow")));
  panel.item1.item->setPictures(resHelper->getHeroCommJueSeBkgIconByEvaluate72(whose.num("evaluate")));
  panel.item1.item.pic->setPicture(resHelper->getHeroListHeadIcon(whose.num("entId")));
  showNeed(*panel.item1.num, chips_.have, chips_.need, kEnough);
  panel.item2.item->setPictures(resHelper->getItemColorPic_small(Tools->getItemConfig(item_.entId).num("color")));
  panel.item2.item.pic->setPicture(resHelper->getItemByEntityId(item_.entId));
  showNeed(*panel.item2.num, item_.have, item_.need, kEnough);
  panel.hero_up.redpoint->setVisible(KingData->heroSets->heroStarAble(hero));
}

void DevelopTab::refreshStars(const data::CHeroInfo& hero, int done) {
  const bool top = !KingData->heroSets->growingLimit(hero);
  // The five patterns repeat with the stars: 3 stars use pattern 3, 5 stars pattern 0. At the top,
  // adding 4 steps one pattern back modulo 5, so a hero with 5 stars shows pattern 4 complete
  // instead of the next one.
  const auto& places = kConstellations[(hero.star + (top ? 4 : 0)) % 5];
  // Builds the line from star i - 1 to star i as a thin quad, 0.8 to either side of the axis. It
  // needs i of at least 1 and two neighbouring stars at different places, since it divides by
  // their distance.
  const auto ray = [&](size_t i) {
    const Vec2 a = places[i - 1], b = places[i], along = b - a;
    const float length = std::hypot(along.x, along.y);
    const Vec2 side = Vec2{-along.y, along.x} * (0.8f / length);
    return std::vector<Vec2>{a + side, b + side, b - side, a - side};
  };
  ui.patternPanel.lines->removeChildren();
  const auto lines = ui.patternPanel.lines->add(::make<Polygons>());
  // The animations hang on the pattern panel, not on lines, so clearing lines leaves them; without
  // this list they would pile up with each refresh.
  for (auto& old : skeletons_) old->remove();
  skeletons_.clear();
  for (size_t i = 0; i < 10; i++) {
    const bool lit = int(i) < done;
    // A line takes the state of the star it leads to: with 7 done, stars 0 to 6 are lit and the
    // line from 6 to 7 stays dim.
    if (i > 0) lines->add(ray(i), lit ? Color{255, 226, 140, 200} : Color{160, 176, 214, 70});
    auto& light = ui.patternPanel.light(int(i) + 1);
    light->setPosition(places[i]);
    light->setOpacity(lit ? 255 : 90);
    if (!lit) continue;
    skeletons_.push_back(ui.patternPanel->add(
        Tools->getAnimation("effect_plist/Wujiang_Wujiangpeiyangxingtu.json", "effect_plist/Wujiang_Wujiangpeiyangxingtu.atlas", "bigstar")));
    skeletons_.back()->setPosition(places[i]);
  }
}

void DevelopTab::OnBtnClick(Button& sender) {
  if (ui.infoPanel.light_up == &sender) strength(sender, true);
  if (ui.infoPanel.light_up_all == &sender) strength(sender, false);
  if (ui.upPanel.hero_up == &sender) starUp(sender);
}

void DevelopTab::strength(Button& button, bool once) {
  const auto hero = hub.hero();
  // The limit is checked again at the press, so at the top a tip answers and no request is sent.
  if (!KingData->heroSets->growingLimit(*hero)) {
    CSystemTips::create("已达培养上限");
    return;
  }
  Value body{{"heroId", int64_t(hero->heroId)}};
  // The two buttons send the same request; this field, present for a single training, is all that
  // tells them apart.
  if (once) body.set("streng", true);
  hub.pay(button, "StrengthHero", body, MessageHandler([this] { hub.refreshSoon(); }, shortage({soul_}, "CHeroInfo")));
}

void DevelopTab::starUp(Button& button) {
  const auto hero = hub.hero();
  // A full copy, because the comparison needs the old values after the hero's data has changed;
  // sharing it keeps it alive until the reply.
  const auto before = std::make_shared<data::CHeroInfo>(*hero);
  hub.pay(button, "StarHero", {{"heroId", int64_t(hero->heroId)}}, [this, before] {
    // onParsed has to run before the lookup. If the hero can't be found afterwards, no window
    // opens.
    KingData->heroSets->onParsed();
    if (const auto after = KingData->heroSets->getHeroDataByHeroId(before->heroId)) putOver(&hub, ::make<CHeroStarUp>(*before, *after));
  });
  // Asked for all the same; the server has the last word.
  const auto lacks = [](const Need& one) { return one.have < one.need; };
  // One dialog at most: if both are short, the chips come first.
  if (lacks(chips_) || lacks(item_)) CItemFromDialog::create({.entId = (lacks(chips_) ? chips_ : item_).entId, .from = "CHeroInfo"});
}
}  // namespace qel::ui
