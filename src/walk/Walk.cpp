#include "walk/Walk.h"

#include <cstdio>
#include <filesystem>
#include <functional>
#include <vector>

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Storage.h"
#include "engine/Window.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroInfo.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CAbilityChanged.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CFastBuyLayer.h"
#include "game/Ui/Comm/CFastBuyUseLayer.h"
#include "game/Ui/Comm/CGainItemsEffect.h"
#include "game/Ui/Comm/CGetItemTips.h"
#include "game/Ui/Comm/CGoeItemInfoTips.h"
#include "game/Ui/Comm/CGuildTips.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/CInputPad.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CItemInfoTips.h"
#include "game/Ui/Comm/CKeyBoardLayerNew.h"
#include "game/Ui/Comm/CLoadingAniLayer.h"
#include "game/Ui/Comm/CNumKeyboard.h"
#include "game/Ui/Comm/CPowerUpEffect.h"
#include "game/Ui/Comm/CScrollFloatBar.h"
#include "game/Ui/Comm/CShowQQGroup.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/textBarrage.h"
#include "game/Ui/Load/CLoading.h"
#include "game/Ui/MainCity/CBuildingUpgradeLayer.h"
#include "game/Ui/MainCity/CCityWall.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/MainCity/CNotice.h"
#include "game/Ui/Start/CCreateUser.h"
#include "game/Ui/Start/CFlip.h"
#include "game/Ui/Start/CHealthTipsLayer.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/Ui/Start/CPopWndTestLayer.h"
#include "game/Ui/Start/CRegisterLayer.h"
#include "game/Ui/Start/CRegisterSuccessLayer.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/Start/CServerListLayer.h"
#include "game/Ui/Start/CStartAnimationLayer.h"
#include "game/Ui/Start/CStartGameLayer.h"
#include "game/Ui/Start/CStartLayer.h"
#include "game/Ui/Start/CTestSceneLayer.h"
#include "walk/Looks.h"
#include "walk/Shown.h"

namespace {
using namespace qel::ui;
using walk::isShown;
constexpr double kPatience = 30;  // seconds until a stop counts as out of reach
constexpr double kSettle = 0.7;   // seconds in which what opens comes to rest

struct Stop {
  const char* picture;
  std::function<bool()> reached;  // asked each frame
  std::function<void()> leave;    // sets out for the next one
};

/// Taps, or says that it can't.
template <class T> void tap(const char* name) {
  if (!walk::tap<T>(name)) std::printf("%s can't be tapped\n", name);
}

void tapBuilding(const char* panel) {
  if (auto* city = walk::shown<CMainCityLayer>()) Director::get().touches().tap(*city->find(panel)->child("irrBtn"));
}

template <class T> void close() { walk::shown<T>()->remove(); }

void showGained() {
  CGetItemTips::createWithTreasury(Value::list({Value{{"entId", 30010001}, {"itemCount", 5}}, Value{{"entId", 30010088}, {"itemCount", 12}}}));
}

constexpr int64_t kRenameCard = 30010081;

void chat() {
  qel::dataCenter->cache().insert("ChatHistory", Value{{"channelType", "world"}, {"fromUserName", "孙仲谋"}, {"vip", 3}, {"context", "[@江东]子弟何在？"}});
}

void announce() { CScrollFloatBar::tryJoin({{"type", "post"}, {"words", "[*【赵云】]常山赵子龙在此，[%谁敢一战]？"}}); }
void showGroups() { Director::get().running()->add(CShowQQGroup::createLayer("648301752", "https://example.org", "", true)); }
void showComment() {
  textBarrage::create(*qel::Logic, {.parent = Director::get().running(), .content = "[长坂坡]孙尚香:子龙将军威武！", .id = 1});
}
void showGrowth() {
  data::CHeroInfo hero;
  hero.lastAbility.viewPower = hero.lastAbility.viewLead = 100;
  hero.viewPower = 225;
  hero.viewLead = 140;
  CAbilityChanged::create(nullptr, 480, 320, hero);
}

void ask() { CConfirmDialog::create({.text = "是否花费50元宝立即完成太守府的升级？", .icon = "comm_resource_yuanbao_i.png", .cost = "50"}); }
void showHero() {
  const auto hero = Director::get().running()->add(CHeroModelNode::createWithRandom(1));
  hero->setPosition({480, 200});
}

/// The road, screen by screen. Whoever builds a screen adds its stop.
const std::vector<Stop>& road() {
  static const std::vector<Stop> stops{
      {"notice", isShown<CHealthTipsLayer>, [] {}},
      {"film", isShown<CStartAnimationLayer>, [] { tap<CStartAnimationLayer>("cg_jump"); }},
      {"boot", isShown<CStartGameLayer>, [] {}},
      {"login", isShown<CLoginLayer>, [] { tap<CLoginLayer>("LOG_btn"); }},
      {"account", isShown<CRegisterLayer>, [] { tap<CRegisterLayer>("close_btn"); tap<CLoginLayer>("fast_btn"); }},
      {"registered", isShown<CRegisterSuccessLayer>, [] { tap<CRegisterSuccessLayer>("login_btn"); }},
      {"select-server", isShown<CSelectServerLayer>, [] { tap<CSelectServerLayer>("notice_btn"); }},
      {"announcements", isShown<CNotice>, [] { tap<CNotice>("close_btn"); tap<CSelectServerLayer>("server_btn"); }},
      {"servers", isShown<CServerListLayer>, [] { tap<CServerListLayer>("back_btn"); tap<CSelectServerLayer>("start_btn"); }},
      {"new-role", isShown<CCreateUser>, [] { tap<CCreateUser>("OK_btn"); }},
      {"loading", isShown<CLoading>, [] {}},
      {"city", isShown<CMainCityLayer>, [] { chat(); tapBuilding("official_building_Panel"); }},
      {"pad", isShown<CMainCityLayer>, [] { tap<CMainCityLayer>("levelup_btn"); }},
      {"upgrade", isShown<CBuildingUpgradeLayer>, [] { tap<CBuildingUpgradeLayer>("lvup_btn"); }},
      {"upgrading", [] { return !isShown<CBuildingUpgradeLayer>(); }, [] { tapBuilding("official_building_Panel"); }},
      {"upgrading-pad", isShown<CMainCityLayer>, [] { tapBuilding("official_building_Panel"); tapBuilding("CityWall_Panel"); }},
      {"wall", isShown<CCityWall>, [] { close<CCityWall>(); ask(); }},
      {"question", isShown<CConfirmDialog>, [] { close<CConfirmDialog>(); CSystemTips::create("铜币不足，请先征收税款"); }},
      {"toast", isShown<CSystemTips>, [] { close<CSystemTips>(); showHero(); }},
      {"hero", isShown<CHeroModelNode>, [] { close<CHeroModelNode>(); CGainItemsEffect::createSysEffect(*walk::shown<CMainCityLayer>(), {430, 220}, CGainItemsEffect::Copper); }},
      {"collected", isShown<CMainCityLayer>, [] { CLoadingAniLayer::tryCreate(); }},
      {"busy", isShown<CLoadingAniLayer>, [] { CLoadingAniLayer::tryClose(); CItemInfoTips::createByEnt(nullptr, {500, 250}, 30010001, 12); }},
      {"item", isShown<CItemInfoTips>, [] { close<CItemInfoTips>(); CGoeItemInfoTips::createByEnt(nullptr, {500, 250}, 35101001, {}, false); }},
      {"god-equipment", isShown<CGoeItemInfoTips>, [] { close<CGoeItemInfoTips>(); showGained(); }},
      {"gained", isShown<CGetItemTips>, [] { Director::get().running()->add(make<CHelp>("rule_sysbuilder")); }},
      {"rules", isShown<CHelp>, [] { tap<CHelp>("ok_btn"); CInputPad::create({}); }},
      {"input", isShown<CInputPad>, [] { tap<CInputPad>("btn_cancel"); CPowerUpEffect::createTips(12345, 12890); }},
      {"power", isShown<CPowerUpEffect>, [] { CFastBuyLayer::create(kRenameCard); }},
      {"purchase", isShown<CFastBuyLayer>, [] { tap<CFastBuyLayer>("numbkg"); }},
      {"keypad", isShown<CNumKeyboard>, [] { close<CNumKeyboard>(); close<CFastBuyLayer>(); Director::get().running()->add(CKeyBoardLayerNew::create(88, 9900, {})); }},
      {"small-keypad", isShown<CKeyBoardLayerNew>, [] { close<CKeyBoardLayerNew>(); CFastBuyUseLayer::create(kRenameCard); }},
      {"buy-and-use", isShown<CFastBuyUseLayer>, [] { close<CFastBuyUseLayer>(); CItemFromDialog::create({.entId = 30010001}); }},
      {"sources", isShown<CItemFromDialog>, [] { close<CItemFromDialog>(); showGroups(); }},
      {"groups", isShown<CShowQQGroup>, [] { close<CShowQQGroup>(); CGuildTips::createLayer("今晚八点攻打洛阳，诸位备好兵马！", "会长[刘玄德]修改于12月31日20:00"); }},
      {"guild-notice", isShown<CGuildTips>, [] { close<CGuildTips>(); announce(); }},
      {"broadcast", [] { return CScrollFloatBar::inst() && CScrollFloatBar::inst()->find("firework"); }, [] { close<CScrollFloatBar>(); showComment(); }},
      {"comment", [] { return walk::shown<textBarrage>() && walk::shown<textBarrage>()->position().x < 600; }, [] { close<textBarrage>(); showGrowth(); }},
      {"growth", isShown<CAbilityChanged>, [] { Director::get().push(CStartLayer::createScene()); }},
      {"developer-start", isShown<CStartLayer>, [] { Director::get().running()->add(make<CPopWndTestLayer>()); qel::Logic->getBuildingInfo(); }},
      {"developer-messages", isShown<CPopWndTestLayer>, [] { tap<CPopWndTestLayer>("closeBtn"); tap<CStartLayer>("btn3"); }},
      {"developer-scene", isShown<CTestSceneLayer>, [] { Director::get().running()->add(make<CFlip>())->setPosition({480, 320}); }},
      {"developer-card", isShown<CFlip>, [] { Director::get().push(looksSheet()); }},
      {"looks", [] { return !isShown<CFlip>(); }, [] {}},
  };
  return stops;
}
}  // namespace

Walk::Walk(std::string folder) : folder_(std::move(folder)) {
  if (folder_.empty()) return;
  const auto home = std::filesystem::temp_directory_path() / "walk";  // a new player, whoever plays here
  std::filesystem::remove_all(home);
  std::filesystem::create_directories(home);
  Files::setWritableDir(home.string() + "/");
  storage() = Storage(home.string() + "/storage.json");
}

bool Walk::failed() const { return failed_ || (!folder_.empty() && stop_ < road().size()); }

bool Walk::ended(Window& window) {
  if (folder_.empty()) return false;
  if (stop_ == road().size()) return true;
  if (since_ < 0) since_ = steadySeconds();
  const Stop& stop = road()[stop_];
  if (!stop.reached()) {
    reachedAt_ = -1;
    failed_ = steadySeconds() - since_ > kPatience;
    if (failed_) std::printf("%s: not reached within %g seconds\n", stop.picture, kPatience);
    return failed_;
  }
  if (reachedAt_ < 0) reachedAt_ = steadySeconds();
  const bool passes = isShown<CStartGameLayer>() || isShown<CLoading>();  // it goes on by itself, perhaps soon
  if (steadySeconds() - reachedAt_ < (passes ? 0.05 : kSettle)) return false;
  std::filesystem::create_directories(folder_);
  char number[8];
  std::snprintf(number, sizeof number, "%02zu-", ++stop_);
  const std::string file = folder_ + "/" + number + stop.picture + ".png";
  failed_ = !window.picture().writePng(file);
  std::printf("%s%s\n", file.c_str(), failed_ ? " can't be written" : "");
  stop.leave();
  since_ = steadySeconds();
  reachedAt_ = -1;
  return failed_;
}
