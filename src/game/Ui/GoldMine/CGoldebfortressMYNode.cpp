/*
 * Puts a plate above a base and writes the user's record on it. The constructor picks one of three
 * layouts by user type and keeps it in a variant; each refreshUI then visits that variant, so the
 * matching show overload does the writing. The protection shield is handled once for all kinds,
 * after the plate's text. A plate keeps its kind and its place, so a base that moves needs a new
 * one.
 */
#include "game/Ui/GoldMine/CGoldebfortressMYNode.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ArenaMark.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/GoldMine/CGoldPlayer.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
using namespace GOLD;

namespace {
constexpr Color kRed{235, 36, 21}, kGreen{70, 230, 23}, kBlue{29, 151, 255};
constexpr Color kThieves[] = {{235, 36, 21}, {250, 141, 81}, {161, 74, 251}, {29, 151, 255}, {70, 230, 27}};

// heartNum counts what is lost, not what is left: 50 of 200 gives 75 percent.
float health(const data::CGoldMineUserData& user) { return percentOf(double(user.maxHeartNum - user.heartNum), double(user.maxHeartNum)); }

/// How much stronger so many defeats make a country's armies, in percent.
int64_t comfort(int64_t defeats) {
  // Takes the first row whose upper end reaches the count, so the rows must be in rising order:
  // with ends 3 and 6, four defeats fall in the second. Beyond the last row there is no bonus.
  for (const Row row : Tools->takeConfig("config/Data/battle/GoldFailEffectPeriod"))
    if (row.num("endFailNum") >= defeats) return row.num("addEffect");
  return 0;
}
}  // namespace

template <class Layout> void CGoldebfortressMYNode::make(int64_t pointId) {
  const auto plate = goldMap->plate<Layout>(goldMap->getTileCenterPosById(pointId));
  plate_ = plate.node;
  // Assigning the layout also sets which alternative the variant holds, and with it the show
  // overload used from now on.
  ui_ = plate.ui;
}

CGoldebfortressMYNode::CGoldebfortressMYNode(const CGoldPlayer& player) {
  if (player.is(USER_TYPE::COUNTRY_ARMY)) make<CountryArmy>(player.data->pointId);
  else if (player.is(USER_TYPE::BRIGAND)) make<Thief>(player.data->pointId);
  else make<Player>(player.data->pointId);
  refreshUI(player);
}

CGoldebfortressMYNode::~CGoldebfortressMYNode() {
  if (plate_) plate_->remove();
}

void CGoldebfortressMYNode::refreshUI(const CGoldPlayer& player) {
  if (!plate_) return;
  std::visit([&](auto& ui) { show(ui, player); }, ui_);
  const int64_t end = player.data->protectTime;
  // The shield is rebuilt only when its end time changes, so frequent refreshes don't restart the
  // effect. As shieldEnd_ starts at 0, a user with no protection time stops here from the start.
  if (std::exchange(shieldEnd_, end) == end) return;
  if (shield_) shield_->remove();
  if (Tools->getDuringTime(end) > 0) shield_ = goldMap->effect(*plate_, "jinkuang_xinshoubaohu", "play01", goldMap->tileMiddle(), 1, end);
}

void CGoldebfortressMYNode::show(Player& ui, const CGoldPlayer& player) {
  auto& user = *player.data;
  auto& panel = ui.fortress_MYPanel.messagePanel;
  // Country comes first: a guild mate from another country is still red.
  const Color color = !player.isOfMyCountry() ? kRed : player.isMe() || player.isGuildMate() ? kGreen : kBlue;
  panel.country->setPicture(resHelper->getCountryIconById(user.countryId));
  panel.userName.name->setText(user.userName);
  panel.userName.name->setTextColor(color);
  panel.unionName->setVisible(user.guildId && user.guildName.given());
  panel.unionName.unionName->setText("<" + user.guildName.text() + ">");
  panel.unionName.unionName->setTextColor(color);
  panel.HPbar_bkg.LoadingBar_1->setPercent(health(user));
  showArenaMark(*panel.PVP_mark, user.yesterdayRankId);
}

void CGoldebfortressMYNode::show(Thief& ui, const CGoldPlayer& player) {
  auto& user = *player.data;
  // An arriving brigand or a chest keeps its plate, but hidden, so it can reappear once the state
  // is CAMP.
  plate_->setVisible(user.sts == BRIGAND_STS::CAMP);
  auto& panel = ui.fortress_MYPanel;
  const Row brigand = Tools->takeConfig("config/Data/battle/GoldBrigandNpc", int64_t(user.goldNpcId));
  const int64_t level = brigand.num("lv");
  panel.messagePanel.thiefName.name->setText(std::to_string(level) + "级" + user.userName.text());
  // Levels run from 1 and the colours from index 0; level 7 is held to 5 and takes the last
  // colour.
  panel.messagePanel.thiefName.name->setTextColor(kThieves[std::clamp<int64_t>(level, 1, 5) - 1]);
  panel.messagePanel.HPbar_bkg.LoadingBar_1->setPercent(health(user));
  panel.messagePanel.flag->setPicture(brigand.num("npcType") == 1 ? "Gold_thiefmark_1.png" : "Gold_thiefmark_2.png");
  const bool counts = Tools->getDuringTime(user.nextStsTime) > 0;
  panel.CD_bkg->setVisible(counts);
  // The callback holds its own reference to the box, as it runs long after this call.
  if (counts) countDown(*panel.CD_bkg.CD, user.nextStsTime, [box = Ref<Node>(panel.CD_bkg.get())] { box->setVisible(false); });
}

void CGoldebfortressMYNode::show(CountryArmy& ui, const CGoldPlayer& player) {
  auto& user = *player.data;
  auto& panel = ui.fortress_CountryPanel.messagePanel;
  panel.country->setPicture(resHelper->getCountryIconById(user.countryId));
  panel.ArmyName.name->setTextColor(player.isOfMyCountry() ? kBlue : kRed);
  const auto& contest = *GoldMineWarData;
  panel.buff_mark->setVisible(contest.failCountryId.given() && contest.failCountryId == user.countryId && contest.failNum);
  panel.buff_mark.info->setText(std::to_string(comfort(contest.failNum)) + "%");
  const float half = 2 * health(user);  // each bar stands for a half
  // With 75 percent left, half is 150, so the first bar gets 50 and the second is full; with 30
  // left, half is 60 and only the second shows anything. One value may lie outside 0 to 100, which
  // is left to setPercent.
  panel.HPbar_bkg_1.LoadingBar_1->setPercent(half - 100);
  panel.HPbar_bkg_2.LoadingBar_1->setPercent(half);
}
}  // namespace qel::ui
