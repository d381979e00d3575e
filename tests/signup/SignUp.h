/*
 * Sets up the player, the global services and the recording of scenes that the window tests build
 * on. Deriving from StillScenes makes the fixture itself the receiver of scene changes, so a
 * battle that is entered lands in pushed instead of being loaded.
 */
#pragma once
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/EffectLoader.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "support/Stage.h"
#include "support/StillScenes.h"
#include "walk/Shown.h"

/// A player of country 3 and guild "桃园" (9), whose country holds 建邺 (3) and 襄阳 (20), before the windows of the country war.
struct SignUpStage : Stage, StillScenes {
  SignUpStage() {
    qel::Logic = std::make_shared<CLogic>();
    // From here on a window that enters a battle calls pushSceneWithLoading() below.
    qel::scenes = this;
    qel::effectLoader = std::make_shared<EffectLoader>();
    qel::KingData->BaseInfoData->parse(
        Value{{"userId", 7}, {"countryId", 3}, {"guildId", 9}, {"guildName", "桃园"}, {"guildPost", 1}, {"usrLv", 50}, {"maxSceneId_1", 3000}});
  }
  ~SignUpStage() override {
    // The stage is cleared while Logic, scenes and effectLoader still exist, so windows that go
    // now can still reach them.
    Director::get().reset();
    qel::effectLoader = nullptr;
    qel::Logic = nullptr;
    qel::scenes = nullptr;
  }
  int getCurRunningSceneId() const override { return qel::SceneId::World_Map; }
  void pushSceneWithLoading(int id, const Value& data) override {
    pushed.push_back({{"scene", id}, {"cityId", data["cityId"]}, {"countryId", data["countryId"]}});
  }
  /// The scenes that were entered since it was last asked.
  Value::List entered() { return std::exchange(pushed, {}); }
  Value::List pushed;

  static Value side(int64_t country, const char* guild, int64_t players = 20) {
    // The power follows from the number of players: the usual 20 have 2000.
    Value side{{"countryId", country}, {"curNum", players}, {"totalPower", players * 100}, {"qiXieCurNum", 10}, {"notice", "集合"}};
    if (*guild) side.set("guildName", guild);
    return side;
  }
  void answer(const char* button) {
    // The dialog has to have settled before it can be tapped, and its closing before the test goes
    // on.
    settle();
    tap(walk::shown<qel::ui::CConfirmDialog>(), button);
    settle();
  }
  static std::string text(Node& below, const char* name) {
    // A missing node and a hidden one both read as "", so an empty text means that the player sees
    // nothing there.
    Node* node = below.find(name);
    return node && node->shown() ? dynamic_cast<Text&>(*node).text() : "";
  }
};
