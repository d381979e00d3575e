/*
 * Keeps the server's list of wars and shows those of one country, chosen by the tabs. `take` turns
 * an answer into `entries_`, with what the player may do in each war; `refreshUI` filters and
 * sorts them, and `refreshCell` picks a row's buttons by the period. From there the clicks lead to
 * a sign-up, into the battle, to watching it or to its result. "WarCloseMsg" ends a war between
 * two answers, and `closeCitys` remembers it.
 */
#include "game/Ui/SignUp/WarList.h"

#include <algorithm>

#include "engine/Format.h"
#include "game/Data/CWorldMapData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Hearts.h"
#include "game/Ui/SignUp/Overdue.h"
#include "game/Ui/SignUp/SignUp.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
using signup::kAttack, signup::kDefence;
using enum signup::Period;

/// The tabs from the left; the player's own country comes first.
struct Tab {
  int64_t countryId;
  Ref<Button> button;
};
// The order counts twice: `orderTabs` shows the first `look_.countries` of these and places them
// in this order. With 3, lv and yuan stay hidden.
std::vector<Tab> tabsOf(const WarList::Nodes& ui) {
  const auto& tabs = ui.tagPanel;
  return {{2, tabs.wei}, {3, tabs.shu}, {1, tabs.wu}, {4, tabs.lv}, {5, tabs.yuan}};
}

void fillSide(const config::parts::warSideShort& ui, const signup::Side& side) {
  ui->setVisible(side.there);
  ui.country->setVisible(side.countryId > 0);
  if (side.countryId > 0) ui.country->setPicture(resHelper->getFiefCountryIcon(side.countryId));
  ui.union_bkg.union_name->setText(side.guildName);
  ui.count.info->setText(std::to_string(side.players));
  ui.power.info->setText(TextTools::getResNumString(side.power));
}

// Without `act` the button is shown but disabled. It gets an empty handler then, so that none from
// an earlier state of the row is left on it.
template <class Btn> void offer(const Btn& button, const char* word, std::function<void()> act) {
  button->setVisible(true);
  button->setEnabled(bool(act));
  button.info->setText(word);
  button->onClick(act ? std::move(act) : [] {});
}
}  // namespace

WarList::WarList(Layer& owner, const Nodes& nodes, Look look, std::function<void()> told)
    : owner_(owner), ui(nodes), look_(look), told_(std::move(told)), rows_(ui.infoPanel.ListView, ui.infoPanel.ListViewcell), join_(owner),
      tagCountryId(signup::himself().countryId) {
  orderTabs();
  ui.down_Panel.fresh_btn->onClick([this] { GetCountryWarList(); });
  ui.down_Panel.fastApply_btn->onClick([this] { fastApply(); });
  owner_.registerCmd("WarCloseMsg", [this](const CSockMessage& message) { closeWar(message.body["cityId"].num()); });
  owner_.continue_([this] { ui.down_Panel.timebkg.time->setText(TimeTexts::toDateHMString(double(Tools->getTime() / 1000))); }, CUpdater::framePerSec());
  // 0 while the panel is hidden, which stops the asking.
  askWhenOver(owner_, [this] { return ui->shown() ? periodEnd() : 0; }, [this] { GetCountryWarList(); });
}

void WarList::orderTabs() {
  // Place 0 is kept for the player's country, and `place` grows with the others alone. For country
  // 1 the places are wei 1, shu 2, wu 0, lv 3 and yuan 4.
  size_t place = 1;
  const auto tabs = tabsOf(ui);
  for (size_t i = 0; i < tabs.size(); i++) {
    const auto& [countryId, button] = tabs[i];
    button->setVisible(i < look_.countries);
    button->setIndex(countryId == tagCountryId ? 0 : place++);
    button->setHighlighted(countryId == tagCountryId);
    // A click changes the highlight and the rows, not the order of the tabs.
    button->onClick([this, countryId = countryId] {
      tagCountryId = countryId;
      for (auto& tab : tabsOf(ui)) tab.button->setHighlighted(tab.countryId == tagCountryId);
      refreshUI();
    });
  }
}

void WarList::GetCountryWarList() {
  owner_.sendProtocol("GetCountryWarList", {}, [this](const CSockMessage& reply) {
    // An equal answer isn't drawn again, since `refreshUI` would close an open choice of side or
    // troop. `told_` comes after `take`, so the owner reads the new period.
    if (!(reply.body == data_)) take(reply.body);
    told_();
  });
}

void WarList::take(const Value& body) {
  data_ = body;
  auto& signedUp = WorldMapData->GlobalCityData->userApplyId;
  // Brings the shared record in line with the list, and clears it if there is no sign-up;
  // `askToSignUp` and `isBusyElsewhere` read it.
  userApplyId() ? void(signedUp = userApplyId()) : signedUp.reset();
  // A city closed in one battle may be fought for again in the next, so the marks go when sign-up
  // begins.
  if (currPeriod() == SignUp) closeCitys.clear();
  std::vector<int64_t> ours;
  for (auto& id : data_["myCityIds"].items()) ours.push_back(id.num());
  entries_.clear();
  for (auto& entry : data_["cityApplys"].items()) {
    const signup::War war = signup::warOf(entry);
    // Whether the city borders on one of the player's own bears on whether he may join, so `ours`
    // has to be complete before this loop.
    const bool near = signup::borders(war.cityId, ours, Tools->requireConfig("config/Data/battle/WarCityRela"));
    const auto place = signup::placeIn(war, signup::himself(), near, Logic->getExtraActStatus(signup::kOpenToAll));
    entries_.push_back({war, place, entry["warSts"].truthy(), entry["defense"].num()});
  }
  refreshUI();
}

void WarList::refreshUI() {
  join_.close();
  // Pointers into `entries_`, good for this call alone, as `take` empties the list. The handlers
  // of the rows copy their entry for that reason.
  std::vector<const Entry*> chosen;
  for (auto& entry : entries_)
    if (tagCountryId && (entry.war.atk.countryId == tagCountryId || entry.war.def.countryId == tagCountryId)) chosen.push_back(&entry);
  // The war the player has signed up for comes first, and `comesBefore` orders the rest. Wars that
  // it ranks equal keep the order of the server.
  std::stable_sort(chosen.begin(), chosen.end(), [this](auto* a, auto* b) {
    const bool first = a->war.cityId == userApplyId(), second = b->war.cityId == userApplyId();
    return first != second ? first : signup::comesBefore(a->war, b->war, tagCountryId);
  });
  rows_.fill(chosen.size(), [&](auto& cell, size_t i) { refreshCell(cell, *chosen[i]); });
  // Before the first answer an empty list means nothing yet, so the notice stays hidden.
  ui.infoPanel.none->setVisible(chosen.empty() && !data_.isNothing());
  const bool signUp = currPeriod() == SignUp;
  ui.down_Panel.fresh_btn->setVisible(signUp);
  ui.down_Panel.fastApply_btn->setVisible(signUp);
  ui.down_Panel.tip->setVisible(look_.showsTip && !signUp);
  ui.down_Panel.timebkg->setVisible(periodEnd() > Tools->getTime());
}

void WarList::refreshCell(const Cell& cell, const Entry& entry) {
  // The country of the chosen tab stands on the friend's side, whether it attacks or defends; a
  // result other than defence counts as attack.
  const int own = signup::sideFor(entry.war, tagCountryId) == kDefence ? kDefence : kAttack;
  const int64_t cityId = entry.war.cityId;
  const Row row = Tools->takeConfig("config/Data/battle/WarCity", cityId);
  // `closeWar` finds the row by this tag.
  cell->tag = cityId;
  cell.leftPanel.mark->setPicture(own == kDefence ? look_.defence : look_.attack);
  cell.leftPanel.namebkg.name->setText(row.text("cityName"));
  cell.leftPanel.Yinbi.info->setText(row.text("des3") + "/天");
  showHearts(cell.leftPanel.protact, entry.defense);
  fillSide(cell.friendPanel, entry.war.side(own));
  // The sum less the one side gives the other.
  fillSide(cell.enemyPanel, entry.war.side(kAttack + kDefence - own));
  cell.effect->setVisible(cityId == userApplyId());
  // Rows are drawn again in place, so the buttons of the former state go first; `offer` brings
  // back the ones that apply.
  for (auto& button : {Ref<Button>(cell.rightPanel.btn0), Ref<Button>(cell.rightPanel.btn1), Ref<Button>(cell.rightPanel.btn2)}) button->setVisible(false);
  if (currPeriod() == SignUp) offerSignUp(cell, entry);
  else if (currPeriod() == Battle || currPeriod() == Rewards) offerBattle(cell, entry);
}

// Before the battle
void WarList::offerSignUp(const Cell& cell, const Entry& entry) {
  const auto& buttons = cell.rightPanel;
  const int64_t cityId = entry.war.cityId;
  // The player's own war and one he may not join both get a disabled button, with different words.
  if (cityId == userApplyId()) offer(buttons.btn1, "已报名", {});
  else if (entry.place) offer(buttons.btn1, "报名", [this, entry, button = Ref<Button>(buttons.btn1)] { apply(*button, entry); });
  else offer(buttons.btn1, "报名", {});
  offer(buttons.btn2, "地图", [cityId] { openOnMap(cityId); });
}

void WarList::apply(Button& button, const Entry& entry) {
  const int group = entry.place.group;
  const int64_t cityId = entry.war.cityId;
  // He may join but has no side of his own here, so he picks one.
  if (!group) return join_.chooseSide(entry.war, {.signedUp = [this](int64_t) { GetCountryWarList(); }, .signUpEnd = periodEnd()});
  // Counts the players of the last answer. A side is full when it reaches its capacity, so the
  // last free place can still be taken.
  if (entry.war.side(group).players >= signup::capacity(cityId, group)) return void(CSystemTips::create("当前战场人数已满，请选择其他战场"));
  DoUserApply(button, cityId, group);
}

void WarList::fastApply() {
  std::vector<signup::War> wars;
  std::vector<signup::Place> places;
  // The two lists run in parallel: the same index means the same war.
  for (auto& entry : entries_) wars.push_back(entry.war), places.push_back(entry.place);
  // A city of 0 means no choice, and `anyAllowed` then tells full battles from there being none he
  // may join.
  const auto choice = signup::rapidChoice(wars, places, tagCountryId);
  if (choice.cityId) DoUserApply(*ui.down_Panel.fastApply_btn, choice.cityId, choice.group);
  else CSystemTips::create(choice.anyAllowed ? "所有战场均已爆满，请主公下次及早报名" : "当前没有可以报名攻打的战场");
}

void WarList::DoUserApply(Button& button, int64_t cityId, int group) {
  // Runs once the server has accepted. The list is asked for again so that the row gets its mark
  // and the player count is renewed.
  askToSignUp(owner_, button, cityId, group, [this](int64_t taken) {
    CSystemTips::create("成功报名" + warCityName(taken) + "战场，" + battleHour(periodEnd()));
    GetCountryWarList();
  });
}

// During the battle and after it
void WarList::offerBattle(const Cell& cell, const Entry& entry) {
  const auto& buttons = cell.rightPanel;
  const int64_t cityId = entry.war.cityId;
  const auto look = [this, cityId] { watch(cityId); };
  // Once a war is over there is nothing to enter. Its report is offered if both sides were there;
  // with one side missing the row keeps no button.
  if (!entry.runs || currPeriod() == Rewards) {
    if (entry.war.atk.there && entry.war.def.there)
      offer(buttons.btn0, "查看战报", [this, cityId, button = Ref<Button>(buttons.btn0)] { askWarResult(owner_, *button, cityId); });
  } else if (cityId == userApplyId()) {
    offer(buttons.btn1, "参战", [this, cityId] {
      // Tested at the click, as the battle may have ended since the row was drawn.
      if (!isClosed(cityId)) Logic->enterGVGBattle(cityId);
    });
  } else if (entry.place) {
    offer(buttons.btn1, "参战", [this, entry] { halfwayApply(entry); });
    offer(buttons.btn2, "观战", look);
  } else {
    offer(buttons.btn0, "观战", look);
  }
}

// A city that isn't in the list counts as not running.
bool WarList::runs(int64_t cityId) const {
  return std::any_of(entries_.begin(), entries_.end(), [&](auto& entry) { return entry.war.cityId == cityId && entry.runs; });
}

// Also tells the player, so it belongs in the answer to a click and not in drawing.
bool WarList::isClosed(int64_t cityId) const {
  const bool closed = closeCitys.contains(cityId);
  if (closed) CSystemTips::create("本场战斗已结束");
  return closed;
}

void WarList::halfwayApply(const Entry& entry) {
  // While his own battle runs he is told where it is and can't join another; once it is over, the
  // way is open again.
  if (runs(userApplyId())) return void(isBusyElsewhere());
  if (!isClosed(entry.war.cityId)) join_.halfwayApply(entry.war, entry.place);
}

void WarList::watch(int64_t cityId) {
  // The test for a closed battle sits in here, so it comes after the question, during which the
  // battle may end.
  const auto enter = [this, cityId] {
    if (!isClosed(cityId)) Logic->enterGVGBattle(cityId, false, tagCountryId);
  };
  // He is asked just while the battle he signed up for is running, since watching would keep him
  // from it.
  if (!runs(userApplyId())) return enter();
  CConfirmDialog::create({.text = fill("您已经报名了%s战场，确定不参加战斗，而是先观战%s战场吗？", {warCityName(userApplyId()), warCityName(cityId)}),
                          .callback =
                              [enter](bool yes) {
    if (yes) enter();
  },
                          .parent = &owner_});
}

void WarList::closeWar(int64_t cityId) {
  // Kept beside `entry.runs`, because a later answer builds the entries anew while this mark lasts
  // until the next sign-up.
  closeCitys.insert(cityId);
  for (auto& entry : entries_)
    if (entry.war.cityId == cityId) entry.runs = false;
  // Redraws the rows of this city alone. A full `refreshUI` would also close the windows for side
  // and troop, which may belong to another war.
  for (auto& cell : rows_)
    for (auto& entry : entries_)
      if (cell->tag == cityId && entry.war.cityId == cityId) refreshCell(cell, entry);
}
}  // namespace qel::ui
