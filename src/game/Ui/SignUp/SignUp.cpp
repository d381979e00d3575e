/*
 * What the windows of the city wars share: names, signing up and cancelling, the way to the map
 * and the results. `askToSignUp` puts the question and hands over to `sendSignUp`, which changes
 * the records in `WorldMapData` once the server has named a city. The callbacks hold the asker by
 * reference, as the parent of what they open or as the window to close.
 */
#include "game/Ui/SignUp/SignUp.h"

#include "engine/Format.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/SignUpRules.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Scenes.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/War/CGVGWarResult.h"

namespace qel::ui {
std::string warCityName(int64_t cityId) { return Tools->takeConfig("config/Data/battle/WarCity", cityId).text("cityName"); }
std::string troopName(int64_t troopType) { return Tools->takeConfig("config/Data/battle/WarTroopConf", troopType).text("troopName"); }

// Null for an unknown city or group 0; a group other than 0 and `kAttack` counts as defence. The
// pointer leads into the map's records and isn't the caller's to free.
data::CWarGuildApplyMsg* warSide(int64_t cityId, int64_t group) {
  const auto city = WorldMapData->citys.get(cityId);
  return !city || !group ? nullptr : &*(group == signup::kAttack ? city->userApply->atk : city->userApply->def);
}

void sendSignUp(Layer& asker, Button& button, const Value& body, std::function<void(int64_t)> done) {
  asker.pay(button, "DoUserApply", body, [group = body["group"], done = std::move(done)](const CSockMessage& reply) {
    // The records stay as they were and `done` isn't called.
    if (!reply.body.has("cityId")) return;  // not signed up
    const int64_t cityId = reply.body["cityId"].num();
    // A sign-up for the pass isn't recorded here, so it leaves one for a city untouched.
    if (cityId != signup::kPass) {
      WorldMapData->GlobalCityData->userApplyId = cityId;
      WorldMapData->GlobalCityData->groupId = group.num();
    }
    done(cityId);
  });
}

void askToSignUp(Layer& asker, Button& button, int64_t cityId, int group, std::function<void(int64_t)> done) {
  const std::string before = warCityName(WorldMapData->GlobalCityData->userApplyId), name = warCityName(cityId);
  // City 0 has no row and so an empty name, which means that there is nothing to change. The pass
  // replaces no other sign-up, so it gets the plain question too.
  const bool changes = !before.empty() && before != name && cityId != signup::kPass;
  CConfirmDialog::create({.text = changes ? fill("您当前已报名%s战场，是否改为报名%s战场？", {before, name}) : fill("是否加入%s争夺战？", {name}),
                          .callback =
                              [&asker, cityId, group, button = Ref<Button>(&button), done = std::move(done)](bool yes) {
    // The button is held by a reference and tested, as it may be gone by the time the player
    // answers.
    if (yes && button) sendSignUp(asker, *button, {{"cityId", cityId}, {"group", group}}, done);
  },
                          .parent = &asker});
}

void cancelSignUp(Layer& asker, Button& button, int64_t cityId) {
  // Leaving is sent as a kick of the player's own id. The window closes before the event goes out.
  asker.pay(button, "UserKick", {{"cityId", cityId}, {"userId", KingData->BaseInfoData->userId.value()}}, [&asker, cityId] {
    asker.remove();
    eventManager->sendEvent("CancelBaoMingSuccess", Value{{"cityId", cityId}});
  });
}

bool isBusyElsewhere() {
  const int64_t signedUp = WorldMapData->GlobalCityData->userApplyId;
  if (signedUp) CSystemTips::create("您已报名" + warCityName(signedUp) + "战场,可前往参战");
  return signedUp;
}

// The division cuts milliseconds down to whole seconds: 61999 gives 61.
std::string battleHour(int64_t signUpEnd) { return TimeTexts::toDateHMString(double(signUpEnd / 1000)) + "准时开战"; }

void openOnMap(int64_t cityId) {
  constexpr int kConquest = 10007, kCountryWar = 1;
  if (!dataCenter->isOpen(kConquest)) return;
  // City and map type are set before the scene is pushed, so that they are in place when the map
  // opens.
  Logic->setOpenCityId(cityId);
  Logic->setBigMapType(kCountryWar);
  scenes->pushSceneWithLoading(SceneId::World_Map);
}

void askWarResult(Layer& asker, Button& button, int64_t cityId) {
  asker.pay(button, "WarEnter", {{"cityId", cityId}}, [&asker, cityId](const CSockMessage& reply) {
    // An answer without a record opens nothing.
    if (reply.body.has("record")) showWarResult(asker, reply.body, cityId);
  });
}

void showWarResult(Layer& over, const Value& body, int64_t cityId) {
  data::CGVGWarRecordResData result;
  result.parse(body);
  over.add(::make<CGVGWarResult>(result, cityId), Level::Window);
}
}  // namespace qel::ui
