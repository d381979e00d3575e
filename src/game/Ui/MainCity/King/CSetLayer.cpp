/*
 * Binds the check boxes for music, sounds and push messages to the local storage, and logs the
 * player out. The constructor sets the boxes from storage before it attaches their handlers, and a
 * tick is stored at once, so there is no button to save. Which steps a logout takes, and whether
 * its button is seen, depends on the channel the game was built for.
 */
#include "game/Ui/MainCity/King/CSetLayer.h"

#include <set>

#include "BuildConfig.h"
#include "engine/Files.h"
#include "engine/Http.h"
#include "engine/Settings.h"
#include "engine/Storage.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SoundService.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Start/Channels.h"

namespace qel::ui {
static const AtStart built([] { addScreen("SetLayer", plain<CSetLayer>); });

namespace {
using namespace qel::APP_CHANNEL;
/// The channels that have a logout; the second ones end the login of their own service, which the session controller hears of.
const std::set<std::string> kOwn{ONLINE, PREVIEW, TEST, IOS_NORMAL, YSDK};
const std::set<std::string> kOfService{QUICKSDK, ORVIK_QUICK_SDK, DOVAN_SDK, GARZO_IOS, GARZO_ANDROID, TW_ANDROID, TW_IOS};

// The storage holds whether the sound is on, while the sound service wants to know whether it is
// mute, hence the negation. Flushing writes the choice out at once.
void mute(const char* key, SoundService::Types sounds, bool on) {
  storage().set(key, on);
  storage().flush();
  soundLoader->mute(sounds, !on);
}
}  // namespace

CSetLayer::CSetLayer() {
  auto& info = ui.infoPanel;
  info.soundPanel.title->setText("游戏音效");
  info.SYSmessagePanel.title->setText("消息推送");
  info.musicPanel.CheckBox_1->setOn(storage().flag("IsBgm"));
  info.soundPanel.CheckBox_1->setOn(storage().flag("IsSound"));
  // This key works the other way round from the two above: its presence means that messages are
  // not wanted, so a player who never chose has the box ticked.
  info.SYSmessagePanel.CheckBox_1->setOn(storage().text(LOCAL_IF_NOT_BE_PUSHED_KEY).empty());
  info.musicPanel.CheckBox_1->setTickHandler([](bool on) { mute("IsBgm", SoundService::background, on); });
  info.soundPanel.CheckBox_1->setTickHandler([](bool on) { mute("IsSound", SoundService::effect, on); });
  info.SYSmessagePanel.CheckBox_1->setTickHandler([](bool on) {
    if (on) OnMessage();
    else storage().set(LOCAL_IF_NOT_BE_PUSHED_KEY, "yes");
  });
  info.logout_btn->setVisible(kOwn.count(::APP_CHANNEL) || kOfService.count(::APP_CHANNEL));
}

/// Where the settings name a place for it, as in developers' builds, the log goes there.
void CSetLayer::OnMessage() {
  storage().remove(LOCAL_IF_NOT_BE_PUSHED_KEY);
  const std::string host = Settings::text("developer.log"), log = Files::writableDir() + "console.log";
  if (host.empty()) return;
  // An unreadable log is skipped, and the reply to the upload is ignored.
  if (const auto text = Files::read(log)) Http::send({.url = host + "/MyServer/logTest", .post = true, .body = *text, .type = "text/plain"}, [](auto&) {});
}

void CSetLayer::LoginOut() {
  // Channels of kOfService call just the hook, and those of kOwn just Logic. YSDK is in kOwn but
  // has a login of its own to end, so it does both, the hook first.
  if (!kOwn.count(::APP_CHANNEL) || ::APP_CHANNEL == YSDK) hooks::channelLogout();
  if (kOwn.count(::APP_CHANNEL)) Logic->doLogout();
}

void CSetLayer::OnBtnClick(Button& sender) {
  if (ui.infoPanel.logout_btn == &sender) LoginOut();
}
}  // namespace qel::ui
