/*
 * Runs the hero screen around one chosen id, heroId_, and one open tab, tab_. Events, a new hero
 * or a new tab only mark the screen as due; a check made in each frame then calls DoData, which
 * draws the heads, the card, the red points and the content of the open tab. The hero is looked up
 * by id whenever he is needed, so a changed or vanished one is noticed. Buttons that the screen
 * doesn't know go to the open tab.
 */
#include "game/Ui/MainCity/Hero/CHeroInfo.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CBagData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CTreasure.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/HeroCard.h"
#include "game/Ui/Comm/HeroCell.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Hero/AttributeTab.h"
#include "game/Ui/MainCity/Hero/DevelopTab.h"
#include "game/Ui/MainCity/Hero/EquipTab.h"
#include "game/Ui/MainCity/Hero/FateTab.h"
#include "game/Ui/MainCity/Hero/GemTab.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
constexpr int kHeroes = 10001, kEquipment = 10003, kGems = 10017, kStars = 10018;

/// The skill of the book that a hero wears, or 0.
int64_t bookSkill(const data::CHeroInfo& hero) {
  // The book is worn in slot 6; one without equipment config counts as no book.
  const auto book = data::wornAt(hero.heroEquips, 6);
  return book && book->config->equip ? book->config->equip.num("skillId") : 0;
}
}  // namespace

static const AtStart built([] { addScreen("HeroInfo", CHeroInfo::create); });

Created<Layer> CHeroInfo::create(const Value&) {
  // A closed feature is turned away before the parameter board is read, so the board keeps its
  // values.
  if (!dataCenter->isOpen(kHeroes)) return Created<Layer>::shutFeature();
  auto screen = ::make<CHeroInfo>(Logic->getHeroInfoParameterHeroID(), Logic->getHeroInfoParameterTagType());
  // Cleared once the screen has taken both values, so that they don't decide what the next opening
  // shows.
  Logic->DelHeroInfoParameter();
  return Created<Layer>(std::unique_ptr<Layer>(std::move(screen)));
}

CHeroInfo::CHeroInfo(int64_t heroId, const std::string& tab) : heads_(ui.bkgPanel.tagPanel.heroheadList, ui.bkgPanel.tagPanel.heroheadListcell) {
  auto& info = ui.bkgPanel.infoPanel;
  auto& tags = info.rightTagPanel;
  const auto add = [&](const char* name, int feature, auto& button, Ref<Node> redpoint, Node& panel, std::unique_ptr<HeroTab> content) {
    tabs_.push_back({name, feature, button, redpoint, &panel, std::move(content)});
  };
  // The order counts: refreshRightTag matches its four red points to the first four tabs by index,
  // and "group", which has no red point, has to come after them.
  add("attribute", 0, tags.btn_attribute, tags.btn_attribute.redpoint, *info.rightPanel_attribute,
      std::make_unique<AttributeTab>(*this, info.rightPanel_attribute));
  add("equip", kEquipment, tags.btn_equip, tags.btn_equip.redpoint, *info.equip, std::make_unique<EquipTab>(*this, info.equip.rightPanel_equip));
  add("diamond", kGems, tags.btn_diamond, tags.btn_diamond.redpoint, *info.diamond, std::make_unique<GemTab>(*this, info.diamond.rightPanel_diamond));
  add("up", kStars, tags.btn_up, tags.btn_up.redpoint, *info.up, std::make_unique<DevelopTab>(*this, info.up.rightPanel_up));
  add("group", 0, tags.btn_group, nullptr, *info.group, std::make_unique<FateTab>(*this, info.group.rightPanel_group));
  setRightTagState(tab);
  changeSelHeroIndex(heroId);

  listen("HeroInfoUpdate", [this](const Value& changed) {
    sort_ = sort_ || !changed.isNothing();  // a single hero's change may give him another place
    refreshSoon();
  });
  listen("BagDataUpdate", [this] { refreshSoon(); });
  listen("SeeHero", [this](const Value& hero) {
    // An id the player doesn't own is ignored here, because changeSelHeroIndex would jump to the
    // first hero instead.
    if (KingData->heroSets->getHeroDataByHeroId(hero["heroId"].num())) changeSelHeroIndex(hero["heroId"].num());
  });
  listen("SellHeros", [this] { changeSelHeroIndex(0); });
  always([this] {
    // While the screen isn't running, due_ stays set and the drawing is made up for later.
    if (due_ && running()) DoData();
  });
}

CHeroInfo::Hero CHeroInfo::hero() const { return KingData->heroSets->getHeroDataByHeroId(heroId_); }

void CHeroInfo::changeSelHeroIndex(int64_t heroId) {
  const auto& sets = *KingData->heroSets;
  // An id that isn't the player's falls back to the first hero, or to 0 if there are none. Callers
  // pass 0 to ask for just that.
  heroId_ = sets.getHeroDataByHeroId(heroId) ? heroId : sets.heros.empty() ? 0 : int64_t(sets.heros[0]->heroId);
  // Every tab is told, not only the open one, so that none is left with the previous hero.
  if (const auto chosen = hero())
    for (auto& tab : tabs_) tab.content->choose(*chosen);
  refreshSoon();
}

void CHeroInfo::enter() {
  // The drawing below doesn't wait for the replies: it shows what is there already, and the bag's
  // reply asks for another.
  if (!KingData->BagData->parsed) sendProtocol("GetTreasuryList", {}, [this] { refreshSoon(); });
  if (!KingData->heroSets->parsed) sendProtocol("GetHeroList");
  DoData();
}

void CHeroInfo::DoData() {
  due_ = false;
  // Sorting comes before the look-up, since the fallback takes the first hero of the list.
  if (std::exchange(sort_, false)) KingData->heroSets->heroSetSort();
  if (!hero()) changeSelHeroIndex(0);
  const auto shown = hero();
  ui.bkgPanel.cardPanel->setVisible(bool(shown));
  ui.bkgPanel.infoPanel->setVisible(bool(shown));
  ui.bkgPanel.none_tips->setVisible(!shown);
  // A hero without fates can't stay on "group", as when another hero is picked while that tab is
  // open. The switch comes before the tab's content is drawn.
  if (shown && tagType() == "group" && shown->AllFates.empty()) setRightTagState("attribute");
  heads_.show(heroId_, [](const data::CHeroInfo& one) { return KingData->heroSets->heroRedPoint(one); });
  if (!shown) return;
  refreshCardPanel(*shown);
  refreshRightTag(*shown);
  tabs_[tab_].content->refresh(*shown);
  // changeSelHeroIndex and setRightTagState may have set due_ again on the way here; without this
  // the same things would be drawn once more in the next frame.
  due_ = false;
  // guided_ lets this happen once in the life of the screen, at the first drawing that has a hero.
  if (!std::exchange(guided_, true)) once([] { guide::done(); }, 3);
}

// The card

void CHeroInfo::refreshCardPanel(const data::CHeroInfo& hero) {
  auto& panel = ui.bkgPanel.cardPanel;
  panel.power_all.num->setText(std::to_string(KingData->heroSets->getTotalFightPower()));
  panel.power.num->setText(std::to_string(hero.fightPower));
  showHeroCard(panel.card, hero);

  auto& own = panel.skillPanel.skill_1;
  const bool has = !hero.skills.empty();
  own.icon->setVisible(has);
  own.Lv->setVisible(has);
  own.islocked->setVisible(!has);
  own.redpoint->setVisible(KingData->heroSets->heroSkillAble(hero));
  if (has) {
    own.icon->setPicture(resHelper->getSkillIconById(hero.skills[0].num("entId")));
    // The last two digits of the skill's id are its level: 20105 shows 5.
    own.Lv.num->setText(std::to_string(hero.skills[0].num("entId") % 100));
  }
  auto& book = panel.skillPanel.skill_2;
  const int64_t skillId = bookSkill(hero);
  book.Lv->setVisible(false);
  book.redpoint->setVisible(false);
  book.icon->setVisible(skillId > 0);
  book.islocked->setVisible(skillId == 0);
  if (skillId) book.icon->setPicture(resHelper->getSkillIconById(skillId));
}

// Slot 1 opens the window that raises the hero's own skill. Slot 2 shows the skill of his book;
// without a book it explains the slot for his army type, and a type missing from the table opens
// nothing.
void CHeroInfo::onSkill(int slot) {
  const auto hero = this->hero();
  if (slot == 1) {
    if (hero->skills.empty()) return;
    if (auto window = makeCityScreen(cityScreen("SkillUp"), {{"heroId", heroId_}})) putOver(this, window.take());
    return;
  }
  if (const int64_t skillId = bookSkill(*hero)) {
    if (auto window = makeCityScreen(cityScreen("SkillTip"), {{"skillId", skillId}})) putOver(this, window.take());
    return;
  }
  static constexpr struct {
    const char *army, *key, *title;
  } rules[] = {{"ArmyType_MouShi", "explain_skill1", "第二技能栏（谋士）"},
               {"ArmyType_QiBing", "explain_skill2", "第二技能栏（骑兵）"},
               {"ArmyType_BuBing", "explain_skill3", "第二技能栏（步兵）"},
               {"ArmyType_GongBing", "explain_skill4", "第二技能栏（弓兵）"}};
  const std::string& army = Tools->takeConfig("config/Data/battle/Army", int64_t(hero->armyEntId)).text("armyType");
  for (auto& rule : rules)
    if (army == rule.army) putOver(this, ::make<CHelp>(rule.key, rule.title));
}

// Tells the player why a hero is refused. The formation is checked first, so an untouched hero who
// is in it gets only that message.
bool CHeroInfo::checkHeroCanBeReborn(const data::CHeroInfo& hero) {
  const std::string& name = hero.config.sysHero.text("name");
  const bool untouched = hero.level == 1 && hero.star == 0 && hero.growing == hero.config.sysHero.num("growing");
  if (hero.bInFormation) CSystemTips::create(name + "已上阵，无法重生");
  else if (untouched) CSystemTips::create(name + "无需重生");
  return !hero.bInFormation && !untouched;
}

void CHeroInfo::reborn() {
  const auto hero = this->hero();
  if (!checkHeroCanBeReborn(*hero)) return;
  // Id and name are copied into the answer, so the hero who was asked about is the one sent, even
  // if another is shown by then.
  CConfirmDialog::create({.text = "武将重生后将回到初始状态，并返还所有用掉的材料，是否继续操作？",
                          .callback =
                              [this, id = heroId_, name = hero->config.sysHero.text("name")](bool yes) {
    if (!yes) return;
    // The message takes a list of heroes, so the single id is wrapped in one.
    pay(*ui.bkgPanel.cardPanel.skillPanel.reborn_btn, "HeroRebirth", {{"heroId", Value::list({id})}}, [name] {
      CSystemTips::create(name + "重生成功");
      KingData->heroSets->onParsed();
      eventManager->sendEvent("HeroRebirth");
    });
  },
                          .parent = this});
}

// The tabs

void CHeroInfo::setRightTagState(std::string_view name) {
  // Has to come before tab_ changes, because the tab being left is the one that is told.
  if (const auto shown = hero(); shown && overlay()->visible()) tabs_[tab_].content->choose(*shown);  // its side windows go
  // A name that no tab has, such as an empty one, ends at the first tab.
  tab_ = 0;
  for (size_t i = 0; i < tabs_.size(); i++)
    if (tabs_[i].name == name) tab_ = i;
  for (size_t i = 0; i < tabs_.size(); i++) { tabs_[i].panel->setVisible(i == tab_); }
  chooseTab(std::array{tabs_[0].button, tabs_[1].button, tabs_[2].button, tabs_[3].button, tabs_[4].button}, tab_);
  refreshSoon();
}

void CHeroInfo::refreshRightTag(const data::CHeroInfo& hero) {
  const auto& sets = *KingData->heroSets;
  // In the order of the tabs. The fourth stands for two ways to grow, and either of them lights
  // it.
  const bool points[] = {
      sets.heroUpAble(hero), sets.heroEquipAble(hero), KingData->BagData->checkHeroGemRedPoint(hero.heroId), sets.heroDevAble(hero) || sets.heroStarAble(hero)};
  for (size_t i = 0; i < std::size(points); i++)
    tabs_[i].redpoint->setVisible(points[i] && (!tabs_[i].feature || dataCenter->checkFeatureUnlock(tabs_[i].feature)));
}

void CHeroInfo::onTab(size_t tab) {
  // Both refusals come before anything is changed, so the open tab stays as it is.
  if (tabs_[tab].feature && !dataCenter->isOpen(tabs_[tab].feature)) return;
  if (tabs_[tab].name == std::string_view("group") && hero()->AllFates.empty()) {
    CSystemTips::create("该武将没有情缘");
    return;
  }
  setRightTagState(tabs_[tab].name);
  DoData();
  if (tagType() == "equip") once([] { guide::done(); }, 3);
}

void CHeroInfo::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < tabs_.size(); i++)
    if (tabs_[i].button == &sender) return onTab(i);
  if (const auto heroId = heads_.heroOf(sender)) {
    // A tap on the hero already shown does nothing, so his tabs aren't made to choose him again.
    if (heroId != heroId_) changeSelHeroIndex(heroId);
    return;
  }
  auto& skills = ui.bkgPanel.cardPanel.skillPanel;
  if (skills.skill_1 == &sender) onSkill(1);
  else if (skills.skill_2 == &sender) onSkill(2);
  else if (skills.reborn_btn == &sender) reborn();
  else tabs_[tab_].content->OnBtnClick(sender);
}
}  // namespace qel::ui
