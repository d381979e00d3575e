/*
 * Runs the work between two scenes as named pieces in open_: textures, server requests and the
 * entry into a war. enter() picks the way by the type that Logic hands over. An ordinary change
 * and a reconnect open pieces and set whenComplete_, which close() calls once the set is empty; an
 * account switch goes on straight after its textures. A refusal or too long a wait leads to
 * giveUp(), and goBack() then returns to the former scene, but not while textures are still being
 * read. A piece must be open before its request goes out, or the answer would close nothing.
 */
#include "game/Ui/Load/CLoading.h"

#include "game/Data/CWarData.h"
#include "game/Data/SignUpRules.h"
#include "game/Logic/Logic.h"
#include "game/Net/SockConnection.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/SoundService.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Load/StepByStep.h"
#include "game/Ui/UiBase/SceneOf.h"

namespace qel::ui {
static const AtStart built([] { CSceneManager::makers[SceneId::Loading] = [] { return sceneOf<CLoading>(); }; });

namespace {
constexpr int kPatience = 10;  // seconds for the answers
const std::string kTextures = "textures", kLogin = "login", kWar = "WarEnter";

/// Changes after which the static tables are read ahead.
bool readsTables(const std::string& key) { return key == "1to2" || key == "5to2" || key == "1to4"; }

// Copies just the named fields that are there, so a missing one is left out of the request instead
// of being sent empty.
Value fields(const Value& data, std::initializer_list<const char*> names) {
  Value body = Value::table();
  for (const char* name : names)
    if (data.has(name)) body.set(name, data[name]);
  return body;
}
/// The textures of the scene from which a lost link or a logout led here.
std::vector<std::string> texturesLeft() {
  const auto* change = SceneManager->getLoadingDataByFromSceneId(Logic->getToLoadingFromSceneId());
  return change ? change->removeRes : std::vector<std::string>();
}
}  // namespace

CLoading::CLoading() : bar_(ui.bkgPanel.tips.loadingBarbkg.LoadingBar_1) {}

void CLoading::enter() {
  auto& tips = ui.bkgPanel.tips;
  tips.help->setText("小提示：" + Tools->getLoadingTip());
  ground_ = resHelper->getLoadingBkgByDstSceneId(SceneManager->getLoadingDstSceneId());
  CTools::loadTextureAndFrame(ground_);
  ui.bkgPanel.bkg->setPicture(ground_);
  tips.info->setText("加载中:");
  tips.percent->setText("0");
  bar_.setPercent(0);
  soundLoader->playByKey("bg_loading", true);

  // Cleared before the switch, because the ways below open their pieces at once.
  open_.clear();
  givenUp_ = false;
  switch (Logic->takeToLoadingType()) {
    case ToLoadingType::RECONNECT: return enterReconnect();
    case ToLoadingType::SWITCH_ACCOUNT: return enterSwitchAccount(false);
    case ToLoadingType::PELMO_SWITCH_ACCOUNT: return enterSwitchAccount(true);
    default: enterLoading();
  }
}

void CLoading::exit() {
  soundLoader->stopMusic();
  CTools::removeTextureAndFrame(ground_);
}

void CLoading::close(const std::string& piece) {
  // A piece that isn't open is ignored, so a second answer can't complete the change twice.
  if (!open_.erase(piece)) return;
  if (givenUp_) {  // an answer that comes now changes nothing
    // giveUp() left the return to this moment because the textures were still being read.
    if (piece == kTextures) goBack();
  } else if (open_.empty()) {
    whenComplete_();
  }
}

void CLoading::enterLoading() {
  whenComplete_ = [] { eventManager->sendEvent("LoadingComplete"); };
  // Opened before any request, so that quick answers can't empty the set and show the target
  // before its textures are in.
  open(kTextures);
  const std::string key = SceneManager->getCurLoadingId();
  const Value& data = SceneManager->getLoadingMsgData();
  // The key has the form "2to4", so its ending tells the target whatever the scene before was.
  const auto to = [&key](const char* scene) { return key.ends_with(std::string("to") + scene); };

  if (key == "2to4" || key == "1to4") request("GetGlobalCity");
  if (key == "2to4" || key == "7to4") {
    Value mines = Value::list();
    for (int mine = 1; mine <= 15; mine++) mines.push(mine);
    request("GetGoldMine", {{"goldMineIds", mines}});
  }
  if (to("3") && data["combatId"].truthy()) request("GetCombat", fields(data, {"combatId"}));
  const auto* change = SceneManager->getLoadingData();
  // Without data for this change there are no textures to swap; the target then waits for the
  // requests above, if there are any.
  if (!change) return close(kTextures);
  waitForAnswers();
  // Mine and war are asked for last: what the server tells of them from then on would be lost until their scene stands.
  loadTextures(change->removeRes, change->loadRes, readsTables(key),
               [this, mine = to("7"), war = to("5"), area = fields(data, {"goldMineId"}),
                city = data["cityId"].truthy() ? fields(data, {"cityId", "countryId"}) : Value::table()] {
    // Both ways open their piece before kTextures closes below, so the set can't run empty in
    // between. Once given up, neither is asked for, and closing the textures leads back.
    if (war && !givenUp_) enterWar(city);
    if (mine && !givenUp_) {
      request("EnterGoldMine", area);
      waitForAnswers();  // the textures may have taken long
    }
    close(kTextures);
  });
}

/// Answered by the war's state or its result; or refused: then the war's scene waits for the battle, or he stays where he was.
void CLoading::enterWar(const Value& city) {
  open(kWar);
  const Slot entered = [this] { close(kWar); };
  auto& war = WarData->GVGWarData;
  war.CityWar->parsed = war.WarRecordRes->parsed = false;  // a list may have asked for the result of another city
  Logic->gvgWarEnterErrorMsg = {};
  // Whichever of the two comes first closes the piece; the other then finds it closed. They are
  // connected before the request is sent, so the answer can't be missed.
  war.CityWar->connect(10376, entered, sigPairs);
  war.WarRecordRes->connect(10374, entered, sigPairs);
  listen("WarEnterError", [this] {
    if (!open_.count(kWar)) return;  // the war's scene has asked again
    const auto refusal = Logic->gvgWarEnterErrorMsg;
    // A battle that hasn't begun counts as success here: the scene opens and waits in it.
    if (refusal.body["errCode"].num() == signup::kNotBegun) return close(kWar);
    Logic->doError(refusal);
    giveUp();
  });
  sendProtocol("WarEnter", city);
  waitForAnswers();  // the textures may have taken long
}

void CLoading::waitForAnswers() {
  // Starts the wait anew, so each call grants the full time from now on.
  removeUpdater(patience_);
  patience_ = once([this] {
    // Slow textures alone are no reason to give up; only an unanswered request or war is.
    if (open_.empty() || open_ == std::set{kTextures}) return;
    CSystemTips::create("网络状况不佳");
    // A change of the kind Enter has no scene to return to, so it ends at the login instead.
    if (SceneManager->getLoadingData()->way != SceneWay::Enter) return giveUp();
    Logic->loginSceneToLoginLayer();
    Tools->delayTips("网络状况不佳");
  }, kPatience * CUpdater::framePerSec());
}

void CLoading::request(const std::string& name, const Value& body) {
  // The name is also the piece, so two requests of one name would count as one and close with the
  // first answer.
  open(name);
  sendProtocol(name, body, MessageHandler([this, name] { close(name); }, [this, name] {
    const auto* change = SceneManager->getLoadingData();
    if (!change || change->way == SceneWay::Enter) return close(name);  // there is no way back: on without it
    giveUp();
  }));
}

void CLoading::giveUp() {
  // Several requests may fail, but only the first failure starts the way back.
  if (std::exchange(givenUp_, true)) return;
  if (!open_.count(kTextures)) goBack();
}

void CLoading::goBack() {
  once([this] { said_ = CSystemTips::inst() ? CSystemTips::inst()->text() : ""; }, 1);  // it goes with this scene
  const auto *change = SceneManager->getLoadingData(), *back = SceneManager->getLoadingDataBack();
  // The kind of change is copied now, since the callback runs ticks later.
  const auto turn = [this, way = change->way] {
    if (way == SceneWay::Push) SceneManager->popScene();
    else if (way == SceneWay::Replace) SceneManager->goBack();  // what was replaced is gone: to what lies below
    else eventManager->sendEvent("LoadingComplete");
    if (!said_.empty()) Tools->delayTips(said_);
  };
  // The swap in reverse: frees what was read for the target and reads what the former scene needs.
  // If there is no record of that scene, the list of what was freed serves.
  if (change->way == SceneWay::Push || change->way == SceneWay::Replace) loadTextures(change->loadRes, back ? back->loadRes : change->removeRes, false, turn);
  else doLater(1, turn);  // it leads there all the same
}

void CLoading::enterReconnect() {
  whenComplete_ = [] { SceneManager->pushScene(SceneId::Main_City); };
  open(kTextures);
  // Login and textures run side by side; the main city is pushed when both have closed, in either
  // order.
  open(kLogin);
  listen("LoginSuccess", [this] {
    Logic->getCityData();
    close(kLogin);
  });
  const auto toLogin = [] { SceneManager->replaceScene(SceneId::Login); };
  listen("LoginFailed", [toLogin] {
    Logic->setEnterLoginSceneType(EnterLoginSceneType::START_LOGIN);
    toLogin();
    Tools->delayTips("重新连接，登录失败！");
  });
  if (connection) connection->reconnect();
  Logic->reqLogin();
  loadTextures(texturesLeft(), SceneManager->getLoadingDataReconnect()->loadRes, true, [this] { close(kTextures); });
}

void CLoading::enterSwitchAccount(bool toSelect) {
  // Opens no piece, so whenComplete_ plays no part; the callback itself changes the scene.
  loadTextures(texturesLeft(), SceneManager->getLoadingDataSwitchAccount()->removeRes, false, [toSelect] {
    Logic->setEnterLoginSceneType(toSelect ? EnterLoginSceneType::START_SELECT : EnterLoginSceneType::START_LOGIN);
    SceneManager->replaceScene(SceneId::Login);
  });
}

void CLoading::loadTextures(const std::vector<std::string>& removed, const std::vector<std::string>& files, bool tables, const std::function<void()>& done) {
  for (auto& file : removed) CTools::removeTextureAndFrame(file);
  const auto read = [this, files](size_t i) {
    CTools::loadTextureAndFrame(files[i]);
    showProgress(i + 1, files.size());
  };
  // Starts a tick later and copies the lists, as the caller's may be gone by then. With no files
  // the reader never runs, so showProgress isn't called with a count of zero.
  doLater(1, [=, this] { stepByStep(*this, files.size(), read, [=, this] { tables ? loadTables(done) : done(); }); });
}

void CLoading::loadTables(const std::function<void()>& done) {
  // The percentage starts again from the bottom for the tables.
  ui.bkgPanel.tips.info->setText("加载数据:");
  const auto read = [this](size_t i) {
    Tools->findConfig(Tables::configLife[i]);
    showProgress(i + 1, Tables::configLife.size());
  };
  stepByStep(*this, Tables::configLife.size(), read, done);
}

void CLoading::showProgress(size_t done, size_t count) {
  // Whole numbers, rounded down: 3 of 8 shows 37%, and 100% appears only with the last one.
  const auto percent = done * 100 / count;
  ui.bkgPanel.tips.percent->setText(std::to_string(percent) + "%");
  bar_.setPercent(float(percent));
}
}  // namespace qel::ui
