/*
 * Loads the server list and the notices for an account, lets the player choose a server and
 * connects to it. doData starts over for an account and clears dataServer_, which stays empty
 * until a list arrives and so blocks the buttons. doLogin then opens the connection, and the
 * events registered in the constructor decide what follows: the main city, the creation of a role
 * or another try. loggingIn_ covers the time between the press and such an event.
 */
#include "game/Ui/Start/CSelectServerLayer.h"

#include <algorithm>
#include <filesystem>

#include "BuildConfig.h"
#include "StartUp.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Login.h"
#include "game/Logic/Scenes.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/CNotice.h"
#include "game/Ui/Start/CCreateUser.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/Ui/Start/CServerListLayer.h"
#include "game/Ui/Start/ChangeAccountLayer.h"
#include "game/Ui/Start/Channels.h"
#include "game/Ui/Start/Looks.h"
#include "game/Ui/UiBase/SceneOf.h"

namespace qel::ui {
namespace {
// Counts the repeats after the first request: a failing list is asked for 11 times before the
// dialog appears.
constexpr int kRetries = 10;
constexpr int kTapsForLog = 30;
constexpr int64_t kLevelForNotices = 20;  // above it unread notices open by themselves
}  // namespace

CSelectServerLayer::State CSelectServerLayer::stateOf(const Value& server) {
  constexpr Color kGrey{120, 120, 120};  // all dark enough to be read on paper
  const int64_t flag = server["flag"].num();
  // A server is open only with status 2 and a flag other than 0. An unknown flag such as 4 looks
  // like a closed one, with the same picture and grey, but still lets the player in.
  if (server["status"].num() != 2 || flag == 0) return {"login_server_mark_3.png", kGrey, false};
  if (flag == 1) return {"login_server_mark_2.png", {190, 92, 30}, true};
  if (flag == 2) return {"login_server_mark_1.png", {36, 128, 30}, true};
  if (flag == 3) return {"login_server_mark_4.png", {196, 40, 28}, true};
  return {"login_server_mark_3.png", kGrey, true};
}

CSelectServerLayer::CSelectServerLayer(const Value& account) {
  auto& panel = ui.bkgPanel;
  panel.notice_btn->setVisible(false);
  panel.switch_btn->setVisible(switchesAccount());
  ui.version_Code->setText(versionText());
  showLogo(*ui.logo);
  requestNoticeInfo();
  // The folder is emptied by removing and making it again, in this order.
  Files::removeDir(Files::writableDir() + "fileVoice/");  // what was recorded for chats of earlier runs
  std::error_code error;  // without it there are no voice clips
  std::filesystem::create_directories(Files::writableDir() + "fileVoice/", error);
  doData(account);

  // Lifts the block that doLogin sets, so that the player can press start again.
  listen("reStartSelect", [this] { loggingIn_ = false; });
  listen("LoginSuccess", [] {
    scenes->replaceSceneWithLoading(SceneId::Main_City);
    Logic->getCityData();
  });
  // Here a failed login leads to making a role: the reply goes to the new scene, which reads the
  // recommended country from it.
  listen("LoginFailed", [](const std::string&, const Value& reply) {
    Logic->setCreateUserData(reply);
    despiteDownloads([&] { Director::get().replace(sceneOf<CCreateUser>(reply)); });
  });
  ui.BKG->setTouchHandler([this](TouchPhase phase, const Touch&) {
    if (phase == TouchPhase::Ended) countTap();
    return true;
  });
}

// The account is appended straight to the path, so the path has to end in "?" or "&". "list.htm?"
// becomes "list.htm?accName=u1&serverType=" and the channel.
std::string CSelectServerLayer::address(const std::string& path) const {
  const std::string account = "accName=" + Http::encode(account_["uId"].toText());
  return Logic->tryLoadChannelData(HTTP_URLS[::APP_CHANNEL] + path + account + "&serverType=" + Http::encode(::APP_CHANNEL));
}

void CSelectServerLayer::doData(const Value& account) {
  account_ = account;
  dataServer_ = {};
  // Must come before initSeverInfo, which guards its new callback with ofAccount_. This keeps
  // requests for the previous account apart from those for the new one.
  ofAccount_.end();
  ui.bkgPanel.server_btn.server_name->setText("正在获取服务器信息...");
  ui.bkgPanel.server_btn.server_type->setVisible(false);
  initSeverInfo(kRetries);
}

void CSelectServerLayer::initSeverInfo(int retries) {
  Http::get(address("/vorlundOMS/server/list.htm?"), life().guard(ofAccount_.guard([this, retries](const HttpReply& reply) {
    if (reply.done()) takeServerList(fromJson(reply.body, "the server list"));
    // dataServer_ tells whether the list was usable. A reply that arrives but holds no servers
    // leaves it empty and counts as a failure, just like a lost request.
    if (!dataServer_.isNothing()) return;
    if (retries > 0) return void(once([this, retries] { initSeverInfo(retries - 1); }, 1));
    // The dialog's only button starts a shorter round: one request and one repeat, then the dialog
    // again.
    CConfirmDialog::create({.text = "获取服务器列表失败,请检查网络后重试...", .callback = [this](bool) {
      initSeverInfo(1);
    }, .parent = this, .hideCancel = true, .okName = "重试"});
  })));
}

void CSelectServerLayer::takeServerList(const Value& reply) {
  serverList_ = reply["groups"]["serverList"].items();
  if (serverList_.empty()) return;
  const std::string last = reply["lastServerId"].toText();
  // "12,7" puts server 12 first in registerList_, and that one is preselected if the list has it.
  // "0" stands for no earlier server. Without a match the last server of the list is taken.
  registerList_ = last == "0" ? std::vector<std::string>() : TextTools::split(last, ",");
  const auto chosen = std::find_if(
      serverList_.begin(), serverList_.end(), [&](const Value& server) { return !registerList_.empty() && server["id"].toText() == registerList_[0]; });
  setServer(chosen == serverList_.end() ? serverList_.back() : *chosen);
  // The preselected server can't be entered, so the notices open to tell the player more.
  if (!stateOf(dataServer_).open) openNotices();
}

void CSelectServerLayer::setServer(const Value& server) {
  dataServer_ = server;
  auto& button = ui.bkgPanel.server_btn;
  const State state = stateOf(server);
  button.server_name->setText(server["name"].text());
  button.server_name->setTextColor(state.color);
  button.server_type->setPicture(state.picture);
  button.server_type->setVisible(true);
}

void CSelectServerLayer::requestNoticeInfo() {
  Http::send({.url = fill(NOTICE_URI, {::APP_CHANNEL}), .post = true, .timeout = 0}, life().guard([this](const HttpReply& reply) {
    // On failure the notice button stays hidden, as the constructor left it. Signing in doesn't
    // depend on the notices.
    if (reply.done()) takeNotices(fromJson(reply.body, "the notices").items());
    else cclog("there are no notices: %d", reply.status);
  }));
}

void CSelectServerLayer::takeNotices(const Value::List& notices) {
  if (notices.empty()) return;
  // A notice counts as unread as long as storage has no text under its id. The first unread one
  // gives the button its title, and if all are read the first of the list does.
  const auto unread = std::find_if(notices.begin(), notices.end(), [](const Value& notice) { return storage().text(notice["id"].toText()).empty(); });
  const bool news = unread != notices.end();
  auto& button = ui.bkgPanel.notice_btn;
  button->setVisible(true);
  button.new_mark->setVisible(news);
  button.date->setText(TimeTexts::date("%m/%d", double(Tools->getTime()) / 1000));
  button.title->setText((news ? *unread : notices.front())["title"].text());
  // The limit itself is excluded: level 21 gets the window, level 20 only the mark on the button.
  if (news && Login::inst().takeOneAccount()["usrLv"].num() > kLevelForNotices) openNotices();
}

void CSelectServerLayer::openNotices() {
  if (!opened<CNotice>(*this)) add(make<CNotice>(), 1);
}

void CSelectServerLayer::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel;
  // These two checks stand before all buttons, so notices and account switching have to wait as
  // well while the list loads or a login runs.
  if (dataServer_.isNothing()) return void(CSystemTips::create("正在获取服务器信息，请稍后..."));
  if (loggingIn_) return void(CSystemTips::create("正在登陆，请稍后..."));
  if (panel.server_btn == &sender) add(make<CServerListLayer>(*this), 1);
  if (panel.notice_btn == &sender) openNotices();
  if (panel.switch_btn == &sender) switchAccount();
  if (panel.start_btn != &sender) return;
  if (stateOf(dataServer_).open) doLogin();
  else CSystemTips::create("服务器维护中...");
}

void CSelectServerLayer::switchAccount() {
  switch (signInOfChannel()) {
    case SignIn::Own:
    // Only this case keeps the layer; a new account can then be loaded into it through doData.
    case SignIn::Test: add(make<ChangeAccountLayer>(*this), 1); break;
    case SignIn::Ysdk:
      hooks::channelLogout();
      gotoLogin();
      break;
    case SignIn::Protocol:
      // Logs out only after a yes, since both the session and this screen are given up.
      CConfirmDialog::create({.text = "是否回到登录/注册界面?", .callback = [this](bool yes) {
        if (!yes) return;
        hooks::channelLogout();
        gotoLogin();
      }, .parent = this});
      break;
    default: hooks::channelLogout();  // the session controller hears of it and opens the login
  }
}

void CSelectServerLayer::gotoLogin() {
  // Needs the parent, so the login layer is added before this one is removed.
  parent()->add(make<CLoginLayer>());
  remove();
}

void CSelectServerLayer::doLogin() {
  loggingIn_ = true;
  // Data of a user from an earlier login must be gone before the new one's arrives.
  if (KingData->BaseInfoData->userId) Logic->clearCashData();
  if (connection) {
    // The updater has to let go of the old connection before it is closed and replaced, or it
    // would go on updating it beside the new one.
    updater->remove(*connection);
    connection->close();
  }
  connection = std::make_shared<CSockConnection>(dataServer_["ip"].text(), int(dataServer_["port"].num()));
  // The handler is attached before connecting, so that no early message is missed.
  connection->addHandler(*messageManager);
  connection->connect();
  updater->always(*connection);
  Logic->reqLogin(dataServer_);
  // Tells the list server which server was chosen. The reply is ignored, so a failure here doesn't
  // hold up the login.
  Http::get(address("/vorlundOMS/server/setuser.htm?serverid=" + Http::encode(dataServer_["id"].toText()) + "&"), [](auto&) {});
}

void CSelectServerLayer::countTap() {
  // Only tap 30 gets past this line: up to 29 the raised counter is too small, and from 31 on the
  // first test stops it. The log is thus switched on, and announced, once for this layer.
  if (taps_ == kTapsForLog || ++taps_ < kTapsForLog) return;
  DEBUG = 2;
  CSystemTips::create("日志已开启！");
}
}  // namespace qel::ui
