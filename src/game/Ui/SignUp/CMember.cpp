/*
 * Shows one side of a war, at a city or at the pass, and lets its officials manage it. getData()
 * asks for "ReadyWar"; DoData() keeps the answer, sorts the users and picks the tab; refreshUI()
 * fills the panel and, through chooseTag(), the list of that tab. Changes made in other windows
 * arrive as events, which load everything anew, except for a changed notice. keepTab_ has to be
 * set before the answer comes if the tab is to outlast it.
 */
#include "game/Ui/SignUp/CMember.h"

#include <algorithm>

#include "engine/Format.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/SignUpRules.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/SignUp/CAddArmy.h"
#include "game/Ui/SignUp/CAdminCaptainOperate.h"
#include "game/Ui/SignUp/CNoticeChange.h"
#include "game/Ui/SignUp/CQiXieUp.h"
#include "game/Ui/SignUp/SignUp.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
// Troop type by Tab, so the order has to follow that enum: ZiZhong is 1 and lists type 3, QiXie is
// 2 and lists type 2. DoData() searches it the other way, from type to tab.
constexpr int kTroopOfTab[] = {1, 3, 2, 5, 4};

/// What those hear who may not do something.
struct Words {
  const char *invite, *engines, *notice, *armys, *member;
};
constexpr Words kAtCity{"只有本公会官员才能邀请外援。", "只有本公会官员才能增加器械营上限。", "您没有更改公告的权限",
                        "您不是当前报名公会官员，无权添加国家军队。", "您不是当前报名公会成员，没有操作权限"},
    kAtPass{"只有本国官员才能邀请外援。", "虎牢关无法提升器械营上限。", "虎牢关不可设置公告。", "虎牢关战场不可配置国家军队", "您没有操作权限"};
const Words& words(bool pass) { return pass ? kAtPass : kAtCity; }
}  // namespace

CMember::CMember(Setting setting)
    : setting_(std::move(setting)),
      switches_(*this, setting_.cityId, ui.bkgPanel.rightPanel.adminPanel.countryHelpPanel.CheckBox_1,
                ui.bkgPanel.rightPanel.adminPanel.unionHelpPanel.CheckBox_1, [this] { getData(); }),
      rows_(ui.bkgPanel.infoPanel.usersPanel.ListView, ui.bkgPanel.infoPanel.usersPanel.playerListviewcell) {
  ui.bkgPanel.titlePanel.title->setText(warCityName(setting_.cityId));
  // The flag is set before the request, since DoData() reads it when the answer arrives.
  const auto reload = [this](bool keepTab) {
    keepTab_ = keepTab;
    getData();
  };
  listen("SetCountryArmySuccess", [reload] {
    CSystemTips::create("配置国家军队成功！");
    reload(true);
  });
  // After a helper's change the window goes to Help and stays there. After any other, DoData()
  // picks the tab of the player's own troop.
  listen("UserTransSuccess", [this, reload](const Value& moved) {
    const bool helper = moved["userInfo"].has("isForeign");
    if (helper) tab_ = Help;
    reload(helper);
  });
  listen("UserKickSuccess", [reload] { reload(false); });
  // The text alone changes, so nothing is loaded. CNoticeChange writes the notice into the side's
  // data before it sends this event.
  listen("UpdateNoticeSuccess", [this](const Value& changed) {
    CSystemTips::create("设置公告成功！");
    ui.bkgPanel.rightPanel.broadcastPanel.info->setText(changed["notice"].text());
  });
  listen("SetQiXieSuccessAndRefreshReady", [reload] { reload(true); });
  // Draws the panel once from empty data; enter() then asks for the real one.
  refreshUI();
}

void CMember::enter() { getData(); }

// In the order of Tab, because chooseTag() and OnBtnClick() take the position for the tab.
std::array<Ref<Button>, CMember::kTabs> CMember::tags() const {
  const auto& panel = ui.bkgPanel.tagPanel;
  return {panel.XianZhen, panel.ZiZhong, panel.QiXie, panel.Army, panel.Help};
}
bool CMember::isPass() const { return setting_.cityId == signup::kPass; }
// The test for a guild above 0 keeps a player without one from matching a side whose guildId is 0
// as well.
bool CMember::isOurs() const {
  const auto& king = *KingData->BaseInfoData;
  return isPass() ? setting_.countryId == king.countryId : king.guildId > 0 && data_["guildId"].num() == king.guildId;
}
bool CMember::isLed() const { return isOurs() && signup::isOfficer(); }

// Null at the pass, and callers test for null at a city too before they read the notice, the
// guild's name or the number of engines.
const data::CWarGuildApplyMsg* CMember::side() const { return isPass() ? nullptr : warSide(setting_.cityId, data_["groupId"].num()); }

// Points into users_, so it holds only until DoData() replaces that list. Null if the player isn't
// among the users.
const Value* CMember::getMyselfInfo() const {
  const auto own = std::find_if(users_.begin(), users_.end(), [](auto& user) { return user["userId"].num() == KingData->BaseInfoData->userId; });
  return own == users_.end() ? nullptr : &*own;
}

void CMember::getData() {
  sendProtocol("ReadyWar", {{"cityId", setting_.cityId}}, [this](const CSockMessage& reply) { DoData(reply.body); });
}

void CMember::DoData(const Value& reply) {
  data_ = reply;
  users_ = data_["users"].items();
  armys_ = data_["armys"].items();
  // Strongest first; users of equal power keep the order of the answer. The rows inherit this
  // order through shown_.
  std::stable_sort(users_.begin(), users_.end(), [](auto& a, auto& b) { return a["power"].num() > b["power"].num(); });
  // exchange() uses the flag up with this answer, so the next one picks the tab again unless
  // somebody sets the flag anew.
  if (!std::exchange(keepTab_, false)) {
    const Value* own = getMyselfInfo();
    // Without an entry of his own, type 1 is looked up. Type 2 is found at index 2, which is
    // QiXie; a type that isn't in the table gives XianZhen. Only at the pass does being a helper
    // go before the troop.
    const auto troop = std::find(std::begin(kTroopOfTab), std::end(kTroopOfTab), own ? (*own)["troopType"].num() : 1);
    tab_ = isPass() && own && own->has("isForeign") ? Help : troop == std::end(kTroopOfTab) ? XianZhen : Tab(troop - kTroopOfTab);
  }
  refreshUI();
}

void CMember::refreshUI() {
  auto& panel = ui.bkgPanel;
  int64_t total = setting_.totalPower;
  // The pass brings its total in the setting. At a city it is summed up, an army counting its
  // power times its number: two users of 1000 and an army of power 300, three strong, make 2900.
  if (!isPass()) {
    for (auto& user : users_) total += user["power"].num();
    for (auto& army : armys_) total += army["power"].num() * army["num"].num();
  }
  panel.power->setText("总战力" + (isPass() ? std::to_string(total) : TextTools::getResNumString(total)));
  // This also refills the visible list; without it new data would reach the totals but not the
  // rows.
  chooseTag(tab_);
  const auto* led = side();
  const Value* own = getMyselfInfo();
  panel.rightPanel.broadcastPanel.info->setText(led ? led->notice : "");
  panel.rightPanel.adminPanel.myPosition.info->setText(own ? troopName((*own)["troopType"].num()) : "");
  switches_.show(data_, led ? led->guildName : "");
  doCountingDown();
}

void CMember::chooseTag(Tab tab) {
  tab_ = tab;
  auto& panel = ui.bkgPanel;
  chooseTab(tags(), size_t(tab));
  panel.infoPanel.usersPanel->setVisible(tab != Army);
  panel.infoPanel.armyList->setVisible(tab == Army);
  panel.inputPanel->setVisible(tab == Help);
  panel.captainBtn->setVisible(tab == QiXie);
  // Shown only if the answer names country armies to choose from. Whether the player may add them
  // is tested in addArmy().
  panel.add_Btn->setVisible(tab == Army && data_["countryArmys"].size());
  tab == Army ? refreshArmyList() : refreshUsersList();
}

void CMember::refreshUsersList() {
  shown_.clear();
  // A helper is listed under Help and never under his troop. shown_ keeps the order of the rows,
  // so OnUserClick() can use a row's index for it.
  for (auto& user : users_)
    if (user.has("isForeign") ? tab_ == Help : user["troopType"].num() == kTroopOfTab[tab_]) shown_.push_back(user);
  auto& panel = ui.bkgPanel.infoPanel.usersPanel;
  panel.listTitlePanel.third->setText(isPass() ? "战力" : tab_ == Help ? "部队类型" : "所属公会");
  panel.listTitlePanel.fourth->setText(isPass() ? "距战力上限" : "战力");
  const int64_t full = Tools->takeConfig("config/Data/battle/RealTimeWarConf", 1).num("totalPower");
  rows_.fill(shown_.size(), [&](auto& row, size_t i) {
    const Value& user = shown_[i];
    const int64_t power = user["power"].num();
    row.country->setPicture(resHelper->getCountryIconById(user["countryId"].num()));
    row.name->setText(user["userName"].text());
    row.union_->setText(isPass() ? std::to_string(power) : tab_ == Help ? troopName(user["troopType"].num()) : user["guildName"].text());
    // At the pass this is what he lacks to the full power, never below 0: with 1000 as full, 800
    // shows 200 and 1200 shows 0.
    row.power->setText(std::to_string(isPass() ? std::max<int64_t>(0, full - power) : power));
  });
  ui.bkgPanel.num.info->setText(std::to_string(shown_.size()) + "/" + std::to_string(most()));
}

/// How many of the tab's troop the side takes.
int64_t CMember::most() const {
  const int64_t group = data_["groupId"].num();
  const Row row = Tools->takeConfig("config/Data/battle/WarCity", setting_.cityId);
  if (!group) return 0;
  // The city's row has a column of its own for attack and defence; whatever isn't the attacking
  // group reads the defending one.
  const auto of = [&](ColumnName attack, ColumnName defence) { return row.num(group == signup::kAttack ? attack : defence); };
  if (tab_ == XianZhen) return of("atkxianzhenNum", "xianzhenNum");
  if (tab_ == ZiZhong) return of("atkzizhongNum", "zizhongNum");
  if (tab_ == Help) return of("atkmaxAssistNum", "maxAssistNum");
  // Left for QiXie. At a city the number isn't read from the table but from the side's data, where
  // CQiXieUp stores a raised limit; without a side it is 0.
  return isPass() ? of("atkDefualtQiXieNum", "defualtQiXieNum") : side() ? int64_t(side()->qiXieCurNum) : 0;
}

void CMember::refreshArmyList() {
  auto& panel = ui.bkgPanel.infoPanel;
  panel.armyList->clear();
  int64_t count = 0;
  for (size_t i = 0; i < armys_.size(); i++) {
    const auto row = panel.armyList->append(panel.armyListviewcell);
    row.figure->add(CHeroModelNode::createWithEntId(armys_[i]["npcId"].num(), 0.54f))->setPosition({row.figure->size().w / 2, 0});
    row.name->setText(armys_[i]["name"].text());
    row.count->setText(armys_[i]["num"].toText());
    row.power->setText(armys_[i]["power"].toText());
    // The handler remembers an index into armys_. It fits because the rows are built anew each
    // time the Army tab is chosen or refreshed.
    row.delete_btn->onClick([this, i, button = row.delete_btn] { deleteArmy(*button, i); });
    // Adds up the units, not the rows: two armies of 3 and 5 show 8.
    count += armys_[i]["num"].num();
  }
  ui.bkgPanel.num.info->setText(std::to_string(count));
}

void CMember::deleteArmy(Button& button, size_t index) {
  if (isPass()) return void(CSystemTips::create(kAtPass.armys));
  const Value npcId = armys_[index]["npcId"];
  pay(button, "DelCountryArmy", {{"cityId", setting_.cityId}, {"npcIds", Value::list({npcId})}}, [this] {
    keepTab_ = true;
    getData();
  });
}

void CMember::addArmy() {
  // The pass is ruled out separately, because isLed() can be true there for an official of the
  // country.
  if (isPass() || !isLed()) return void(CSystemTips::create(words(isPass()).armys));
  add(::make<army::CAddArmy>(setting_.cityId, data_["countryArmys"].items(), armys_), Level::Window);
}

/// To the beginning of the battle, and then into it. Who comes back from it isn't sent there again.
void CMember::doCountingDown() {
  const auto city = WorldMapData->citys.get(setting_.cityId);
  // A city counts down to the end of the sign-up, and only during that period; in another one, or
  // if the map doesn't have the city, the end is 0.
  const int64_t end = isPass() ? setting_.endTime : city && WorldMapData->GlobalCityData->currPeriod == signup::SignUp ? int64_t(city->endTime) : 0;
  showCountDown(*ui.bkgPanel.CD, end, [this] {
    Logic->enterGVGBattle(setting_.cityId);
    // Only the window of the pass closes by itself here.
    if (isPass()) remove();
  }, [](double seconds) { return "战斗开始剩余:" + timeLeft::hms(seconds); });
}

void CMember::changeTroop(const Value& user) { add(::make<CAdminCaptainOperate>(setting_.cityId, user), Level::Window); }

// On his own side a player may change his own troop and an official everybody's; a press on
// somebody else by an ordinary member does nothing. On a side that isn't his, rows of members are
// refused, and a helper may change only himself.
void CMember::OnUserClick(size_t index) {
  const Value user = shown_[index];
  const bool own = user["userId"].num() == KingData->BaseInfoData->userId;
  if (isOurs()) {
    if (own || signup::isOfficer()) changeTroop(user);
  } else if (!user.has("isForeign")) {
    CSystemTips::create(words(isPass()).member);
  } else if (own) {
    changeTroop(user);
  } else {
    CSystemTips::create("您是外援，只能更换自己的所属部队。");
  }
}

void CMember::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  const auto refuse = [](const char* why) { CSystemTips::create(why); };
  for (int tab = 0; tab < kTabs; tab++)
    if (tags()[size_t(tab)] == &sender) return chooseTag(Tab(tab));
  if (const int row = panel.infoPanel.usersPanel.ListView->indexOf(sender); row >= 0) return OnUserClick(size_t(row));

  if (panel.inputPanel.inviteBtn == &sender) {
    if (!isLed()) return refuse(words(isPass()).invite);
    // Taken at the press, so that the message names the invited player even if the field has
    // changed when the answer comes.
    const std::string name = panel.inputPanel.TextField->text();
    pay(sender, "InvoteWar", {{"userName", name}, {"cityId", setting_.cityId}}, [this, name] {
      CSystemTips::create(fill("您已成功邀请外援‘%s’", {name}));
      keepTab_ = true;
      getData();
    });
  } else if (panel.captainBtn == &sender) {
    if (isPass() || !isLed()) return refuse(words(isPass()).engines);
    add(::make<CQiXieUp>(setting_.cityId, data_), Level::Window);
  } else if (panel.add_Btn == &sender) {
    addArmy();
  } else if (panel.rightPanel.broadcastPanel.change == &sender) {
    const int group = int(data_["groupId"].num());
    // Being an official isn't enough: whoever opened the window must have supplied edits, and it
    // has to agree for this group. Without it the notice can't be changed from here.
    if (isPass() || !signup::isOfficer() || !setting_.edits || !setting_.edits(group)) return refuse(words(isPass()).notice);
    putOver(this, ::make<CNoticeChange>(setting_.cityId, panel.rightPanel.broadcastPanel.info->text(), group));
  } else if (panel.rightPanel.adminPanel.change_btn == &sender) {
    // If he has no entry among the users, the press does nothing.
    if (const Value* own = getMyselfInfo()) changeTroop(*own);
  } else if (panel.rightPanel.adminPanel.cancel_btn == &sender) {
    cancelSignUp(*this, sender, setting_.cityId);
  } else if (panel.rightPanel.adminPanel.start_btn == &sender) {
    // A setting without mayEnter refuses just as one that answers no.
    if (!setting_.mayEnter || !setting_.mayEnter()) return refuse("当前非战斗时间，无法进入");
    remove();
    Logic->enterGVGBattle(setting_.cityId);
  }
}
}  // namespace qel::ui
