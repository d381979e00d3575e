/*
 * Shows the war at the pass from one answer of the server, kept in `data_`; status, sides and the
 * player's own side are read from there. A changed answer redraws everything through `refreshUI`,
 * while `movePoint` moves the clock between answers. Once the named end has passed, the war is
 * asked for again. What the buttons do follows from the status and from whether the player has
 * signed up.
 */
#include "game/Ui/SignUp/PassWar.h"

#include "engine/Format.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/SignUp/CHLGRanking.h"
#include "game/Ui/SignUp/Overdue.h"
#include "game/Ui/SignUp/SignUp.h"
#include "game/Ui/SignUp/WarSide.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
using signup::kAttack, signup::kDefence, signup::kPass;

namespace {
Row conf() { return Tools->takeConfig("config/Data/battle/RealTimeWarConf", 1); }
// A missing side becomes one that isn't there, and the guild's name stays empty, as countries
// fight here.
signup::Side sideOf(const Value& side) { return {!side.isNothing(), side["countryId"].num(), side["personNum"].num(), side["totalPower"].num(), ""}; }
}  // namespace

PassWar::PassWar(Layer& owner, const Nodes& nodes, std::function<void()> told) : owner_(owner), ui(nodes), told_(std::move(told)), join_(owner) {
  ui.rank_Panel.view_rank_btn->onClick([this] { owner_.add(::make<CHLGRanking>(), Level::Window); });
  ui.down_Panel.result_btn->onClick([this] { onResult(*ui.down_Panel.result_btn); });
  ui.down_Panel.join_btn->onClick([this] { onJoin(); });
  ui.down_Panel.watch_btn->onClick([this] { onWatch(); });
  owner_.continue_([this] { movePoint(); }, 4);
  // A hidden panel gives 0, so nothing is asked while the player looks elsewhere.
  askWhenOver(owner_, [this] { return ui->shown() ? data_["nextTime"].num() : 0; }, [this] { GetRealTimeWar(); });
}

void PassWar::GetRealTimeWar() {
  owner_.sendProtocol("GetRealTimeWar", {}, [this](const CSockMessage& reply) {
    told_();
    // The new answer is stored in any case, but an equal one isn't drawn: `refreshUI` would close
    // the windows in which the player is just choosing.
    if (!(std::exchange(data_, reply.body) == reply.body)) refreshUI();
  });
}

signup::War PassWar::war() const { return {kPass, sideOf(data_["atk"]), sideOf(data_["def"])}; }

void PassWar::refreshUI() {
  const auto& wins = ui.rank_Panel.loadingBar_Panel;
  int64_t total = 0;
  for (auto& rank : data_["ranks"].items()) total += rank["winNum"].num();
  const auto showWins = [&](auto& row, int64_t countryId) {
    int64_t won = 0;
    for (auto& rank : data_["ranks"].items())
      if (rank["countryId"].num() == countryId) won = rank["winNum"].num();
    // Before the first win the total is 0; the bar is then set to 0 without a division.
    row.loadingBar_bkg.LoadingBar->setPercent(total ? percentOf(double(won), double(total)) : 0);
    row.count->setText(std::to_string(won));
  };
  showWins(wins.wu, 1), showWins(wins.wei, 2), showWins(wins.shu, 3);
  ui.help_Panel.rewardbkg.num->setText(data_["silver"].toText());
  ui.help_Panel.textbkg.explain->setText(conf().text("des"));

  const signup::War now = war();
  const int64_t own = signup::himself().countryId;
  // A player whose country takes no part gets 0 and has to pick a side himself, in `onResult`,
  // `onJoin` and `onWatch`.
  canBeGroup = now.atk.countryId == own ? kAttack : now.def.countryId == own ? kDefence : 0;
  for (auto [panel, side] : {std::pair(&ui.down_Panel.union_1, &now.atk), {&ui.down_Panel.union_2, &now.def}}) {
    showSide(*panel, *side);
    panel->union_->setVisible(false);
    panel->country->setPicture(resHelper->getCountryMainIconById(side->countryId));
  }

  for (auto [shield, side] : {std::pair(ui.atk_country, &now.atk), {ui.def_country, &now.def}}) {
    shield->setVisible(side->countryId > 0);
    if (side->countryId > 0) shield->setPicture(resHelper->getVSCountryIcon(side->countryId));
  }

  // The windows for side and troop were opened for the former state, which no longer holds.
  join_.close();
  const bool fighting = currSts() == Fighting, early = currSts() == Waiting || currSts() == Ready;
  ui.down_Panel.result_btn->setVisible(!fighting);
  ui.down_Panel.result_btn.info->setText(early ? "报 名" : "查看战绩");
  ui.down_Panel.join_btn->setVisible(fighting);
  ui.down_Panel.watch_btn->setVisible(fighting);
  ui.CD->setVisible(currSts() == Waiting);
  ui.time_loading->setVisible(currSts() != Waiting);
  if (currSts() == Waiting) countDown(*ui.CD.info, data_["nextTime"].num());
  movePoint();
  if (!early) return;
  // The member window got its power and end time as values, so it is replaced to show new ones.
  // The old one goes first, because `openMembers` does nothing while one is there.
  if (wwentrance) wwentrance->remove();
  if (groupId() && ui->shown()) openMembers();  // he may look at the other tab by now
}

/// Where the battle stands between sign-up, fight and awards.
void PassWar::movePoint() {
  if (data_.isNothing() || currSts() == Waiting || !ui->shown()) return;
  const Row times = conf();
  const double ready = times.real("readySeconds"), award = times.real("awdSeconds");
  // The length named by the server goes before the configured one.
  const double war = data_.has("warSeconds") ? data_["warSeconds"].real() : times.real("warSeconds");
  // From milliseconds to seconds, and 0 once the end has passed.
  const double left = double(std::max<int64_t>(0, data_["nextTime"].num() - Tools->getTime())) / 1000;
  double share = 0, passed = 0;  // of the bar: a sixth, four sixths, a sixth
  if (currSts() == Ready) {
    share = (ready - left) / ready / 6;
    passed = ready - left;
  } else if (const double fight = currSts() == Fighting ? left : left - award; currSts() == Fighting || fight > 0) {
    // With 60 seconds to get ready, 600 of war and 150 left, the point is at 1/6 + 450/600 * 2/3 =
    // 2/3 of the bar and the clock shows 60 + 450 = 510 seconds. In the awards, what `left` has
    // beyond the award time still counts as fight: 200 left with 60 for awards gives 140, and the
    // point stays in the middle part.
    share = 1 / 6.0 + (war - fight) / war * 2 / 3;
    passed = ready + war - fight;
  } else {
    share = 5 / 6.0 + (award - left) / award / 6;
    passed = ready + war + award - left;
  }
  // Clamped, so that the point stays on the bar even if the server's times and the configured ones
  // don't agree.
  ui.time_loading.point->setPosition({float(std::clamp(share, 0.0, 1.0)) * ui.time_loading->size().w, ui.time_loading->size().h / 2});
  ui.time_loading.point.CD->setText(TimeTexts::toTimeMS(std::max(0.0, passed)).text);
}

void PassWar::openMembers() {
  if (wwentrance) return;
  // `mayEnter` is a function, so the open window follows the status; the other settings hold what
  // was true when it was opened.
  const auto side = war().side(groupId());
  wwentrance = owner_.add(
      ::make<CMember>(CMember::Setting{
          .cityId = kPass,
          .mayEnter = [this] { return currSts() == Fighting; },
          .countryId = side.countryId,
          .totalPower = side.power,
          .endTime = currSts() == Ready ? data_["nextTime"].num() : 0}),
      Level::Window);
}

// One button for three states: in the awards it asks for the result, while waiting it refuses, and
// otherwise it leads to the members or, for who hasn't signed up, to the sign-up.
void PassWar::onResult(Button& button) {
  if (currSts() == Awards) return askWarResult(owner_, button, kPass);
  if (currSts() == Waiting) return void(CSystemTips::create("当前阶段无法报名"));
  if (groupId()) return openMembers();
  // Passes `beApply` as true, since the battle is still to come, and asks for the war again
  // afterwards so that `groupId` follows.
  const auto choose = [this](int group, const std::string& done) {
    join_.chooseTroop(kPass, group, true, [this, done](int64_t) {
      CSystemTips::create(done);
      GetRealTimeWar();
    });
  };
  // Without a country in the war the player picks a side and is asked there; otherwise his side is
  // fixed and the question comes from here.
  if (!canBeGroup) return join_.chooseSide(war(), {.go = [choose](int group) { choose(group, "报名成功！"); }, .asks = true});
  const std::string name = warCityName(kPass);
  CConfirmDialog::create({.text = fill("是否加入%s争夺战？", {name}), .callback = [this, choose, name](bool yes) {
    if (yes) choose(canBeGroup, "成功报名" + name + "战场");
  }, .parent = &owner_});
}

void PassWar::onJoin() {
  // Who has signed up goes straight in. For others a `canBeGroup` of 0 makes `halfwayApply` open
  // the choice of a side before that of a troop.
  if (groupId()) Logic->enterGVGBattle(kPass);
  else join_.halfwayApply(war(), {canBeGroup ? signup::Role::Member : signup::Role::ThirdHelper, canBeGroup});
}

void PassWar::onWatch() {
  // The battle is given the country of the watched side: the player's own if it fights, else the
  // one he picks.
  const auto watch = [this](int group) { Logic->enterGVGBattle(kPass, false, war().side(group).countryId); };
  canBeGroup ? watch(canBeGroup) : join_.chooseSide(war(), {.go = watch});
}
}  // namespace qel::ui
