/*
 * Sets up the player that the hero tests share and gives them short ways to act as the server. The
 * constructor fills the global stores, and the helpers build complete values for heroes and stacks
 * and push them as server events, so screens learn of a change the way they do in play.
 */
#pragma once
#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CBuildingsData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/CTroopInfoData.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/config/EntityName.h"
#include "support/Stage.h"

namespace qel::ui {
namespace ent = config::EntityName;

/// A player of level 30 with four heroes: 1 (of quality 4, cavalry), 2 (infantry), 3 (archer) in the troop, and 4 (of quality 2) beside it.
struct HeroesTest : Stage {
  HeroesTest() {
    Logic = std::make_shared<CLogic>();
    KingData->BaseInfoData->parse({{"usrLv", 30}, {"maxSceneId_1", 501}, {"moneyNum", 1000000}});
    KingData->BuildingsData->parse({{"buiList", Value::list({Value{{"casBuiId", 1}, {"buiEntId", int(ent::tiejiangpu)}, {"level", 20}}})}});
    push("HeroListEvent", {{"heroList", Value::list({hero(1, 80004003), hero(2, 80004007), hero(3, 80004006), hero(4, 80002001)})}});
    // Marks both stores as loaded, so screens use what is here instead of waiting for a list.
    KingData->heroSets->parsed = KingData->BagData->parsed = true;
    WarData->TroopInfoData->parse(
        {{"troop", {{"formationId", 11301001}, {"heroIds", Value::list({1, 2, 3, 0, 0})}}}, {"formationIds", Value::list({11302001, 11301001})}}, 10252);
  }
  ~HeroesTest() override {
    // The stage is cleared while Logic still exists, as screens may use it on their way out.
    Director::get().reset();
    Logic = nullptr;
  }
  static Value hero(int id, int kind, Value more = {}) {
    // Growth and army come from the table, so the kind needs a row there; a hero unknown to the
    // tables has to be built by hand.
    const Row row = qel::Tools->takeConfig("config/Data/hero/SysHero", kind);
    Value hero{
        {"heroId", id},
        {"sysHeroId", kind},
        {"level", 20},
        {"exp", 0},
        {"star", 1},
        {"growing", row.num("growing")},
        {"fightPower", 1000 * id},
        {"viewPower", 100},
        {"viewSkill", 100},
        {"viewIntel", 100},
        {"viewStrategy", 100},
        {"armyEntId", row.num("armyEntId")}};
    // Given fields replace the defaults. A change passes through here too and starts from the
    // defaults again: after a change to level 45, one that names just the army puts the level back
    // to 20.
    for (auto& field : more.fields()) hero.set(field.name.text(), field.value);
    return hero;
  }
  /// The server changes a hero.
  void change(int id, Value more) { push("Hero", hero(id, int(KingData->heroSets->getHeroDataByHeroId(id)->sysHeroId), std::move(more))); }
  /// The bag gets that many of an item, as a stack of its own.
  void give(int64_t entId, int64_t count, int id = 0, Value more = {}) {
    // Without an id the stack takes that of its item, so a second give replaces the first: 1000
    // and then 999 leaves 999.
    Value stack{{"id", id ? id : entId}, {"entId", entId}, {"itemCount", count}};
    for (auto& field : more.fields()) stack.set(field.name.text(), field.value);
    push("TreasuryListEvent", {{"treasuryList", Value::list({stack})}});
  }
  template <class T> std::string text(const T& screen, std::initializer_list<const char*> path) {
    Node* node = &*screen;
    // A name that isn't found ends the search, and the result is "no text" instead of a crash.
    for (auto name : path) node = node ? node->find(name) : nullptr;
    const auto text = Ref<Node>(node).template as<Text>();
    return text ? text->text() : "no text";
  }
};
}  // namespace qel::ui
