/*
 * Takes the player from the start of the program to a sign-in screen. With no Logic yet, the way
 * leads through checkUpdate, doAfterUpdate and the stepwise loading of skeletons to openNext; once
 * makeServices has made Logic, later visits go to openNext directly. The updater and the sign-in
 * answer at a later time, so callbacks that touch this screen are bound to its life.
 */
#include "game/Ui/Start/CStartGameLayer.h"

#include "BuildConfig.h"
#include "StartUp.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/layout/Layouts.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/IncrementalUpdate.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Login.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Load/StepByStep.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/Start/Channels.h"
#include "game/Ui/Start/Looks.h"
#include "game/Ui/Start/Services.h"
#include "game/Ui/UiBase/SceneOf.h"
#include "game/config/EntityName.h"

namespace qel::ui {
// Registers the maker at program start, so that the login scene can be opened by its id without
// including this class.
static const AtStart built([] { CSceneManager::makers[SceneId::Login] = CStartGameLayer::createScene; });

namespace {
constexpr int kAttempts = 6;
constexpr float kFirstWait = 3;  // seconds before the second attempt; doubles with each
constexpr double kTipSeconds = 4;
}  // namespace

std::unique_ptr<Scene> CStartGameLayer::createScene() {
  std::unique_ptr<Scene> scene;
  despiteDownloads([&] { scene = sceneWithMusic<CStartGameLayer>("bg_enter"); });
  return scene;
}

CStartGameLayer::CStartGameLayer() : bar_(ui.bkgPanel.loadingPanel.loadingBarbkg.LoadingBar_1) {
  ui.bkgPanel.loadingPanel.percent->setText("0");
  ui.bkgPanel.version_Code->setText(versionText());
  showLogo(*ui.bkgPanel.logo);
  showTip();
  if (!Logic) make<CConfirmDialog>(CConfirmDialog::Question());  // an update may have to ask: without that there is no way to a next one
}

void CStartGameLayer::showTip() {
  tipSince_ = steadySeconds();
  ui.bkgPanel.loadingPanel.help->setText("小提示：" + Tools->getLoadingTip());
}

void CStartGameLayer::enterTransitionFinish() {
  if (Logic) openNext(Logic->getEnterLoginSceneType());
  else checkUpdate(1);
}

void CStartGameLayer::checkUpdate(int attempt) {
  auto& panel = ui.bkgPanel.loadingPanel;
  const UpdateView view{
      .loadingBar = life().guard([this](int percent) { bar_.setPercent(float(percent)); }),
      .percentText = life().guard([&panel](const std::string& text) { panel.percent->setText(text); }),
      .statusText = life().guard([&panel](const std::string& text) { panel.info->setText(text); }),
      .confirm = [](const std::string& text, const std::function<void(bool)>& answer) { CConfirmDialog::create({.text = text, .callback = answer}); },
  };
  incrementalUpdate = std::make_shared<CIncrementalUpdate>();
  incrementalUpdate->checkUpdate(
      view, life().guard([this](int percent, const Value& size) { downLoadingCallBack(percent, size); }), life().guard([this, attempt](bool failed) {
    if (!failed) return doAfterUpdate();
    // Failed attempts 1 to 5 are followed by waits of 3, 6, 12, 24 and 48 seconds; the sixth
    // failure ends the series, and the player is asked to restart the game.
    if (attempt == kAttempts) return ui.bkgPanel.loadingPanel.info->setText("网络异常，请检查网络，重启游戏重试~");
    run(act::sequence({act::delay(kFirstWait * float(1 << (attempt - 1))), act::call([this, attempt] { checkUpdate(attempt + 1); })}));
  }));
}

void CStartGameLayer::downLoadingCallBack(int percent, const Value& size) {
  auto& panel = ui.bkgPanel.loadingPanel;
  panel.info->setText("资源更新中：");
  const double whole = size.real();
  // A size of 40 at 25 percent shows 10.00M as the part loaded. Without a positive size there is
  // nothing to multiply, and the bare number is shown.
  panel.percent->setText(whole > 0 ? format("%.2f", whole * percent / 100) + "M/" + size.toText() + "M" : std::to_string(percent));
  bar_.setPercent(float(percent));
  // Tips have no timer of their own: one changes only when progress is reported and the last has
  // stood for more than four seconds.
  if (steadySeconds() - tipSince_ > kTipSeconds) showTip();
}

void CStartGameLayer::doAfterUpdate() {
  layouts::clear();  // the update may have brought others, and other looks
  skin::load("config/game.skin");
  makeServices();
  ui.bkgPanel.loadingPanel.info->setText("初始化中:");
  const auto names = config::modelName(DEVICE_MEMORY_IS_ENOUGH);
  // `names` is captured by value, since the steps may still run after this function has returned.
  const auto read = [this, names](size_t i) {
    skeletons::load("skeleton/" + names[i] + ".json");
    // Counts the figure just read, so the last one gives exactly 100; with 8 names the first gives
    // 12.
    const auto percent = (i + 1) * 100 / names.size();
    ui.bkgPanel.loadingPanel.percent->setText(std::to_string(percent) + "%");
    bar_.setPercent(float(percent));
  };
  stepByStep(*this, names.size(), read, [this] { openNext(0); });
}

void CStartGameLayer::openNext(int type) {
  const SignIn way = signInOfChannel();
  // PELMO_ANDROID has the same way of signing in but skips this branch; it gets no token below and
  // so ends at CLoginLayer.
  if (way == SignIn::Pelmo && ::APP_CHANNEL != qel::APP_CHANNEL::PELMO_ANDROID) {
    if (type != EnterLoginSceneType::START_SELECT) return loginPelmo();
    parent()->add(make<CSelectServerLayer>(hooks::channelLoginInfo()));
    return;
  }
  // Only Own looks for a stored login, and not when START_LOGIN asks for the form. In the other
  // cases the empty Value has no account, which leads to CLoginLayer.
  const Value token = way == SignIn::Own && type != EnterLoginSceneType::START_LOGIN ? Login::inst().takeToken() : Value();
  despiteDownloads([&] {
    if (token["account"].truthy()) parent()->add(make<CSelectServerLayer>(token));
    else parent()->add(make<CLoginLayer>());
  });
  // This screen stays in the scene behind the new one, and is visible only for Test.
  setVisible(way == SignIn::Test);
}

void CStartGameLayer::loginPelmo() {
  hooks::signIn("pelmo", life().guard([this](const Value& result) {
    // Anything but a table is a message for the player, and this screen stays as it is.
    if (!result.isTable()) return void(CSystemTips::create(result.text()));
    // The next screen is added before remove(), while this one still has a parent to add it to.
    parent()->add(make<CSelectServerLayer>(result));
    remove();
  }));
}
}  // namespace qel::ui
