/*
 * Shows one city of the world map, its war and the one thing the player can do there now. A redraw
 * starts in reload(), which asks for the global state and then the city; refreshUI() derives
 * `war_` and `place_` from them, and offer() picks by period a text, a button caption and an
 * action, kept in `act_` for the tap. Sign-ups, events and the end of a period lead back to
 * reload().
 */
#include "game/Ui/SignUp/CBigMapCity.h"

#include "engine/Format.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Comm/Hearts.h"
#include "game/Ui/MainCity/GVGLog.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/SignUp/CEnrollInput.h"
#include "game/Ui/SignUp/Overdue.h"
#include "game/Ui/SignUp/SignUp.h"
#include "game/Ui/SignUp/WarSide.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
static const AtStart built([] { addScreen("CityWar", plain<CBigMapCity>); });

namespace {
using signup::kAttack, signup::kDefence, signup::Role;
using enum signup::Period;
constexpr char kBid[] = "抢攻", kJoin[] = "参战", kHelp[] = "申请";

data::CGlobalCityData& globe() { return *WorldMapData->GlobalCityData; }
bool isOpenToAll() { return Logic->getExtraActStatus(signup::kOpenToAll); }

/// What a player reads in the sign-up period, by what he is to the war and his side: before he has signed up, and after.
struct Texts {
  // The key by which signUpOffer() searches. A ThirdHelper has side 0, as he chooses one later in
  // openHelper().
  signup::Place place;
  const char *before, *after;
};
// clang-format off
constexpr Texts kSignUp[] = {
    {{Role::Member, kAttack}, "当前为国战玩家报名阶段，可以点击【参战】按钮参与本次攻城战。", "当前为国战玩家报名阶段，您已报名攻方，可点击【参战】查看报名情况。"},
    {{Role::Member, kDefence}, "当前为国战玩家报名阶段，可以点击【参战】按钮参与本次攻城战。", "当前为国战玩家报名阶段,您已报名守方.可点击【参战】查看报名情况。"},
    {{Role::OwnHelper, kAttack}, "当前为国战玩家报名阶段，可以点击【申请】按钮作为本国外援参战。", "当前为国战玩家报名阶段，您已报名攻方，可点击【参战】查看报名情况。"},
    {{Role::OwnHelper, kDefence}, "当前为国战玩家报名阶段，可以点击【申请】按钮作为本国外援参战", "当前为国战玩家报名阶段，您已报名守方，可点击【参战】查看报名情况。"},
    {{Role::ThirdHelper, 0}, "当前为国战玩家报名阶段，可以点击【申请】按钮作为外援参战。", "攻城战已开始！您已报名成功，请点击【参战】按钮参战。"},
};
// clang-format on
}  // namespace

CBigMapCity::CBigMapCity(const Value& cityId) : cityId_(cityId.num()) {
  const auto refill = [this](const Value& data) {
    if (data["cityId"].num() == cityId_) request(cityId_);
  };
  // The tip appears for a cancelled sign-up to any city, but the player's ids are dropped only if
  // it was this one, and before the reload, so that nothing reads the old sign-up meanwhile.
  listen("CancelBaoMingSuccess", [this, refill](const Value& data) {
    CSystemTips::create("取消报名成功！");
    if (data["cityId"].num() != cityId_) return;
    globe().userApplyId.reset();
    globe().groupId.reset();
    refill(data);
  });
  listen("GuildApplyRes", refill);
  // No city is compared here, so the sign-up is forgotten whichever city it was for.
  listen("NotifyEventMessage", [this](const Value& type) {
    if (type.text() != "ExitWarApplayEvent") return;
    globe().userApplyId.reset();
    request(cityId_);
  });
  // The getter reads `end_` anew, as each redraw may move it. The reload redraws only if the
  // answer has changed, so windows opened from here aren't closed for nothing.
  askWhenOver(*this, [this] { return end_; }, [this] { reload(true); });
}

void CBigMapCity::enter() { reload(false); }
void CBigMapCity::exit() { Logic->setOpenCityId(); }

// The requests are nested because the view of the city needs the period and the sign-up from the
// first. With `changedOnly` an unchanged answer is dropped; without it the window is redrawn,
// provided the city is known.
void CBigMapCity::reload(bool changedOnly) {
  sendProtocol("GetGlobalCity", {}, [this, changedOnly] {
    eventManager->sendEvent("GetGlobalCityRes", cityId_);
    sendProtocol("GetCityList", {{"cityIds", Value::list({cityId_})}}, [this, changedOnly](const CSockMessage& reply) {
      Value told = Value::list({reply.body, globe().currPeriod.value(), globe().endTime.value(), globe().userApplyId.value()});
      // exchange() stands first so that `shown_` takes the new answer even on a forced reload;
      // behind `changedOnly` it would be skipped, and the next comparison would use old data.
      if ((std::exchange(shown_, told) == told && changedOnly) || !WorldMapData->citys.get(cityId_)) return;
      ui.bkgPanel->setVisible(true);
      refreshUI();
      eventManager->sendEvent("CityDataReceived", cityId_);
    });
  });
}

// The argument is ignored: this reloads the window's own city and forces a redraw.
void CBigMapCity::request(int64_t) { reload(false); }

void CBigMapCity::refreshUI() {
  city_ = WorldMapData->citys.get(cityId_);
  if (!city_) return;
  end_ = globe().endTime;
  war_ = signup::warOf(*city_);
  // A neighbour that falls meanwhile takes nobody's sign-up away.
  place_ = signup::placeIn(war_, signup::himself(), beAlreadyEnroll() || beRela(), isOpenToAll());
  // Closed before offer(), which may open the same windows anew with the fresh data.
  join_.close();
  if (wwentrance) wwentrance->remove();

  auto& panel = ui.bkgPanel;
  const int64_t period = globe().currPeriod;
  const Row row = Tools->takeConfig("config/Data/battle/WarCity", cityId_);
  panel.titlePanel.title->setText(TextTools::getGVGPeriodTips(int(period)));
  panel.city_panel.pic->setPicture("WorldWar_4/city_" + std::to_string(cityId_) + ".png");
  panel.city_panel.cityName->setText(row.text("cityName"));
  panel.city_panel.type->setText(row.text("citytype"));
  panel.city_panel.Info_Panel.Yinbi->setText(row.text("des3") + "/天");
  panel.city_panel.Info_Panel.fief_number->setText(row.text("des4"));
  showHearts(panel.city_panel.Info_Panel.protact, city_->defense, city_->maxDefense);
  panel.city_panel.preview_btn->setVisible(period == Bid || period == SignUp);
  showSides();

  const Offer now = offer();
  panel.rightDownPanel.introInfo->setText(now.intro);
  panel.rightDownPanel.captainTip->setVisible(cityId_ <= world::kPlayerCountry);
  // Offers without a face carry no action either, so hiding the button also keeps a tap from
  // calling an empty `act_`.
  panel.rightDownPanel.apply_btn->setVisible(now.face);
  if (now.face) panel.rightDownPanel.apply_btn.title->setText(now.face);
  act_ = now.act;
  showLog();
  PKendPanel();
}

void CBigMapCity::showSides() {
  auto& panel = ui.bkgPanel;
  // A copy, as the bidding guilds are put in for display only; `war_` must keep the real sides for
  // the offers.
  signup::War war = war_;
  int64_t attackFood = city_->userApply->atk->applyFood;
  if (globe().currPeriod == Bid) {  // the guilds that bid
    const auto& bid = *city_->guildApply;
    attackFood = bid.food;
    war.atk.countryId = bid.atkCountryId, war.atk.guildName = bid.atkGuildName;
    war.def.countryId = bid.defCountryId, war.def.guildName = bid.defGuildName;
  }
  showSide(panel.attackInfo_Panel, war.atk, signup::capacity(cityId_, kAttack), attackFood);
  showSide(panel.defenceInfo_Panel, war.def, signup::capacity(cityId_, kDefence), city_->defFood);
}

void CBigMapCity::showLog() {
  constexpr size_t kLines = 3;
  auto& panel = ui.bkgPanel.logPanel;
  auto& events = city_->cityEvents;
  // Sorts the city's own list, so the full log behind log_btn gets the same order; events of one
  // moment keep theirs.
  std::stable_sort(events.begin(), events.end(), [](auto& a, auto& b) { return a->startTime < b->startTime; });
  panel.ListView->clear();
  // Shows the latest three, oldest first: of 5 events those at 2 to 4. Without min() a shorter
  // list would wrap the unsigned start to a huge number.
  for (size_t i = events.size() - std::min(events.size(), kLines); i < events.size(); i++) {
    const auto line = panel.ListView->append(panel.listviewcell);
    line.time->setText(TimeTexts::toDateHSMString(double(events[i]->startTime / 1000)));
    ColorText::create(*line.info)->setString(events[i]->context);
  }
}

// What he can do
bool CBigMapCity::beRela() const {
  std::vector<int64_t> ours;
  for (auto& [id, city] : globe().globalCitys)
    if (world::isOurs(id)) ours.push_back(id);
  return signup::borders(cityId_, ours, Tools->requireConfig("config/Data/battle/WarCityRela"));
}
bool CBigMapCity::beAlreadyEnroll() const { return globe().userApplyId == cityId_; }
// Helpers don't count, even though they have signed up: only a Member of the side may edit its
// group.
bool CBigMapCity::beAlreadyEnrollToGroup(int group) const { return beAlreadyEnroll() && signup::roleOn(war_.side(group), signup::himself()) == Role::Member; }

/// Why there is no war for a city, "" if both sides stand.
std::string CBigMapCity::missingSide() const {
  const bool held = !city_->guildName.empty();
  if (held && war_.atk.there) return "";
  return held ? "本城池没有进攻方，无法开启国战。" : war_.atk.there ? "本城池没有防守方，无法开启国战。" : "本城池没有攻守方，无法开启国战。";
}

CBigMapCity::Offer CBigMapCity::offer() {
  switch (globe().currPeriod) {
    case Bid: return bidOffer();
    case SignUp: return signUpOffer();
    case Battle: return battleOffer();
    case Settling: return {"当前为结算阶段，请耐心等待奖励发放"};
    case Rewards: return {"等待发奖阶段"};
    default: return {"当前为国战休战阶段"};
  }
}

CBigMapCity::Offer CBigMapCity::bidOffer() {
  if (city_->guildName.empty()) return {"该城池无公会占据，无法开启国战。"};
  // Cities of the player's own country are sorted out first: they can't be bid for, even while
  // isOpenToAll() lifts the border rule.
  if (world::isOurs(cityId_))
    return {
        city_->guildName == signup::himself().guildName ? "当前为国战公会报名阶段，本公会将作为城池防守方参加战斗。" : "该城池由本国其他公会占据，不可报名。"};
  if (!isOpenToAll() && !beRela()) return {"所在国与该城未接壤，不可进攻。"};
  return {"当前为国战公会报名阶段，可以点击【抢攻】按钮和其他公会争夺进攻权。", kBid, [this] {
    // Looked up again at the tap, which can come long after the redraw, so that the dialog gets
    // the present bid and food.
    if (const auto city = WorldMapData->citys.get(cityId_))
      CEnrollInput::open(*this, {cityId_, city->guildApply->atkGuildId > 0, city->guildApply->food, city->food});
  }};
}

CBigMapCity::Offer CBigMapCity::signUpOffer() {
  const bool near = isOpenToAll() || beRela();
  // Only players within reach hear of the missing side; one from afar goes on to the next check,
  // which tells him about the border.
  if (const std::string missing = missingSide(); near && !missing.empty()) return {missing};
  if (!place_) return {near ? "您无法参加该城战斗！" : "所在国与该城未接壤，且非本国占据城池，不可报名。"};
  // The result is used unchecked, so kSignUp needs a row for every place that placeIn() can
  // return.
  const auto& texts = *std::find_if(std::begin(kSignUp), std::end(kSignUp), [this](auto& texts) { return texts.place == place_; });
  // For a signed-up player the members' window opens with the redraw itself, not only on a tap.
  if (beAlreadyEnroll()) {
    openMembers();
    return {texts.after, kJoin, [this] { openMembers(); }};
  }
  // `place_.group` is the side he signs up for; a ThirdHelper has none and must choose first.
  if (place_.role != Role::ThirdHelper) return {texts.before, place_.role == Role::Member ? kJoin : kHelp, [this] { DoUserApply(place_.group); }};
  openHelper();
  return {texts.before, kHelp, [this] { openHelper(); }};
}

CBigMapCity::Offer CBigMapCity::battleOffer() {
  if (beAlreadyEnroll() && place_) {
    openMembers();
    const char* const side = place_.role != Role::OwnHelper ? "成功" : place_.group == kAttack ? "攻方" : "守方";
    return {"攻城战已开始！您已报名" + std::string(side) + "，请点击【参战】按钮参战。", kJoin, [this] { openMembers(); }};
  }
  const bool both = war_.atk.there && !city_->guildName.empty();
  if (both && place_)
    return {"攻城战已开始！您未报名，点击参战，快速加入。", kJoin, [this] {
      if (!isBusyElsewhere()) join_.halfwayApply(war_, place_);
    }};
  const std::string why = both ? "您无法参加该城战斗！" : "该城池今日没有战斗，请选择其他城池参战！";
  // `why` is captured by value, since the action outlives this call in `act_`.
  return {why, kJoin, [why] {
    if (!isBusyElsewhere()) CSystemTips::create(why);
  }};
}

void CBigMapCity::DoUserApply(int group) {
  askToSignUp(*this, *ui.bkgPanel.rightDownPanel.apply_btn, cityId_, group, [this](int64_t cityId) {
    CSystemTips::create("报名成功," + battleHour(end_) + "！");
    request(cityId);
  });
}

void CBigMapCity::openMembers() {
  // One window at a time: both a redraw and a tap on the button can lead here.
  if (wwentrance) return;
  // The period is read when asked, so a window opened during sign-up can let him enter once the
  // battle begins.
  wwentrance = add(
      ::make<CMember>(CMember::Setting{
          .cityId = cityId_, .mayEnter = [] { return globe().currPeriod == Battle; }, .edits = [this](int group) { return beAlreadyEnrollToGroup(group); }}),
      Level::Window);
}

void CBigMapCity::openHelper() {
  join_.chooseSide(war_, {.signedUp = [this](int64_t cityId) { request(cityId); }, .signUpEnd = end_});
}

void CBigMapCity::sendGuildSummon(int group) {
  sendProtocol("ChatContext",
               {{"channelType", "guild"},
                {"context", fill("公会正在%s~%s~,请各位成员踊跃参战!%s",
                                 {group == kDefence ? "防守" : "进攻", warCityName(cityId_), ColorText::formatJoinCityWarHref(cityId_, group)})}});
}

// How it ended
void CBigMapCity::PKendPanel() {
  // Hidden until a reply brings a record. The comparison below relies on Settling and Rewards
  // having greater values than Battle.
  ui.bkgPanel.ingNode->setVisible(false);
  if (globe().currPeriod > Battle && war_.atk.there && war_.def.there)
    sendProtocol("WarEnter", {{"cityId", cityId_}}, [this](const CSockMessage& reply) { refreshPKEnd(reply.body); });
}

void CBigMapCity::refreshPKEnd(const Value& body) {
  if (!body.has("record")) return;
  result_ = body;
  auto& panel = ui.bkgPanel.ingNode;
  const int64_t winner = body["record"]["winCountryId"].num();
  const bool held = war_.def.countryId > world::kPlayerCountry && winner != war_.atk.countryId;  // by a power that no player belongs to
  panel->setVisible(true);
  panel.country->setVisible(!held);
  panel.title->setVisible(!held);
  panel.NPCwin->setVisible(held);
  if (!held) panel.country->setPicture(resHelper->getGVG_Result_Win_CountryName(winner));
  panel.time.info->setText(TimeTexts::toTimeHMS(body["record"]["continueSeconds"].real()).text);
}

void CBigMapCity::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  if (ui.bkgPanel.back_btn == &sender) remove();
  else if (panel.logPanel.log_btn == &sender) add(::make<CGVGLog>(city_->cityEvents), Level::Window);
  else if (panel.city_panel.help_btn == &sender) add(::make<CHelp>("rule_warapply"), Level::Window);
  else if (panel.city_panel.preview_btn == &sender) Logic->enterGVGBattle(cityId_);
  else if (panel.rightDownPanel.apply_btn == &sender) act_();
  else if (panel.ingNode.checkResult_btn == &sender) showWarResult(*this, result_, cityId_);
}
}  // namespace qel::ui
