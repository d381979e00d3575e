/*
 * Shows the player's profile and opens the windows that change parts of it. The constructor hides
 * the panel, connects refreshUI() to the data messages and events, and then asks the server for
 * the card; message 10008 fills the panel and reveals it. refreshUI() reads everything again from
 * KingData and the config tables, so whoever changes that data, as the country and face windows
 * do, need only store it and then call refreshUI() or send an event.
 */
#include "game/Ui/MainCity/King/CKingLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CCommonUserData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CTroopInfoData.h"
#include "game/Data/CWarData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Bag/ChangeUserName.h"
#include "game/Ui/MainCity/King/CSetLayer.h"
#include "game/Ui/MainCity/King/ChangeCountryLayer.h"
#include "game/Ui/MainCity/King/DescLayer.h"
#include "game/Ui/MainCity/King/Pill.h"
#include "game/Ui/MainCity/King/SelectPic.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;
static const AtStart built([] { addScreen("KingLayer", plain<CKingLayer>); });

// `whom` is [isCommonUser, userName, userId]; the last two are read only when the first is truthy,
// otherwise the player's own name and id are sent.
CKingLayer::CKingLayer(const Value& whom) : isCommonUser_(whom.at(0).truthy()) {
  // Hidden until the card arrives, so the layout's unfilled texts are not seen.
  ui.UIPanel->setVisible(false);
  const auto& king = *KingData->BaseInfoData;
  KingData->CommonUserData->connect(10008, [this] {
    refreshUI();
    ui.UIPanel->setVisible(true);
  }, sigPairs);
  // 10010 comes from CommonUserData and 10052 from BaseInfoData. The cast to their common base
  // gives both branches of the choice one type.
  for (const int message : {10010, 10052})
    (message == 10010 ? static_cast<data::CData&>(*KingData->CommonUserData) : *KingData->BaseInfoData).connect(message, [this] { refreshUI(); }, sigPairs);
  listen("ChangeUserIconSuccess", [this] { refreshUI(); });
  listen("BaseInfoUpdate", [this] { refreshUI(); });
  listen("HeroInfoUpdate", [this] { refreshUI(); });
  // Troops and heroes are fetched just when they have not been parsed yet; the fighting power
  // below is summed from the heroes.
  if (!WarData->TroopInfoData->parsed) sendProtocol("GetTroop");
  if (!KingData->heroSets->parsed) sendProtocol("GetHeroList");
  // Sent after the handlers are connected, so that the reply finds them.
  sendProtocol("GetCommonUser", isCommonUser_ ? Value{{"userName", whom.at(1)}, {"userId", whom.at(2)}}
                                              : Value{{"userName", king.userName.text()}, {"userId", int64_t(king.userId)}});
}

void CKingLayer::refreshUI() {
  // The fields below come from the player's own data, which must not appear on another player's
  // card.
  if (isCommonUser_) return;
  const auto& king = *KingData->BaseInfoData;
  auto& player = ui.UIPanel.playerPanel;
  player.headbkg.pic->setKeepSize(true);
  player.headbkg.pic->setPicture(resHelper->getHeadPic(king.icon.text()));
  player.headbkg.Vip_mark.level->setText("VIP" + std::to_string(king.vipLv));
  player.namebkg.name->setText(king.userName);
  player.levelPanel.level->setText(std::to_string(king.usrLv) + "级");
  const int64_t honor = king.honor, next = king.nextLvHonor;
  // Honor of zero or less gives an empty bar without working out a share.
  player.levelPanel.loadingbarbkg.expLoadingBar->setPercent(honor <= 0 ? 0 : percentOf(double(honor), double(next)));
  player.levelPanel.loadingbarbkg.Exp->setText(std::to_string(honor) + "/" + std::to_string(next));
  player.powerbkg.info->setText(std::to_string(KingData->heroSets->getTotalFightPower()));
  refreshPill();

  const Row fief = Tools->takeConfig("config/Data/battle/Fief", int64_t(king.fiefId));
  // A missing row and a row that bears just the general word for a fief both count as having none;
  // otherwise city and fief are joined by a dot.
  const bool landless = !fief || fief.text("name") == "封地";
  const Row city = Tools->takeConfig("config/Data/battle/WarCity", int64_t(king.cityId));
  const auto show = [](auto& line, const char* title, const std::string& text) {
    line.title->setText(title);
    line.info->setText(text);
  };
  auto& left = ui.UIPanel.leftPanel;
  show(left.country, "国家", dataCenter->takeNational(int64_t(king.countryId)).text("name"));
  show(left.union_, "公会",
       king.guildId ? king.guildName.text() + "." + Tools->takeConfig("config/Data/guildrole", int64_t(king.guildPost)).text("name") : "无公会");
  show(left.field, "封地", landless ? "无封地" : city.text("cityName") + "." + fief.text("name"));
  show(left.PVE_tower, "真武阁", std::to_string(king.towerStageId));
  show(left.YinBi, "银币", std::to_string(king.junGong));
  show(left.gold, "金矿", std::to_string(king.userGoldNum));
  show(left.Tili, "体力", std::to_string(king.hpPoint));
  show(left.JunLing, "军令", std::to_string(king.actionPoint));
  auto& right = ui.UIPanel.rightPanel;
  // The stored rates are per quarter of an hour: 25 is shown as 100 per hour.
  const auto perHour = [](int64_t quarter) { return std::to_string(4 * quarter) + "/时"; };
  show(right.YinBi_0, "银币", perHour(fief.num("silver")));
  show(right.Tili_0, "铜币", perHour(king.moneyProcNum));
  show(right.JunLing_0, "木材", perHour(king.bronzeProcNum));
}

void CKingLayer::refreshPill() {
  auto& panel = ui.UIPanel.playerPanel.usePanel;
  // doCounting() both starts the countdown and tells whether there is one. When it ends, the
  // pill's id has been reset, so the refreshUI() it calls comes back here, gets false and hides
  // the panel.
  panel->setVisible(pill::doCounting(*panel.CD.info, [this] { refreshUI(); }));
  if (panel->visible()) panel.titlebkg.info->setText(Tools->getItemConfig(pill::active()).text("itemName"));
}

void CKingLayer::OnBtnClick(Button& sender) {
  auto& panel = ui.UIPanel;
  if (panel.playerPanel.headbkg == &sender) add(make<SelectPic>());
  if (panel.downPanel.personalSlogan_btn == &sender) add(make<DescLayer>());
  if (panel.downPanel.set_btn == &sender) add(make<CSetLayer>());
  if (panel.playerPanel.namebkg.change_btn == &sender) {
    // Renaming uses up an item: with none in the bag, the quick purchase opens in place of the
    // name window.
    if (KingData->BagData->getItemNumByEntId(ent::gaimingka) > 0) add(make<ChangeUserName>());
    else CFastBuyLayer::create(ent::gaimingka);
  }
  if (panel.downPanel.changeCountry_btn == &sender) {
    // `time` is the moment from which the country may be changed again, in milliseconds like
    // getTime(). With 3,600,000 left the tip is given 3,600 seconds, one hour; at zero or below
    // the window opens.
    const int64_t left = KingData->CommonUserData->time - Tools->getTime();
    if (left > 0) CSystemTips::create(Tools->toTimeHMS(double(left) / 1000).text + "后方可进行转国");
    else add(make<ChangeCountryLayer>(*this));
  }
}
}  // namespace qel::ui
