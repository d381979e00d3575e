// Where the guide and the stories of fights begin.
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Scenes.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Guide.h"
#include "game/Ui/Guide/GuideStep.h"
#include "game/Ui/Guide/WarGuide.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/WorldMap/CBigMap.h"

namespace qel::ui {
namespace {
constexpr char kName[] = "tutorialLayer";

int sceneOf(const Node& screen) {
  if (dynamic_cast<const CMainCityLayer*>(&screen)) return SceneId::Main_City;
  if (dynamic_cast<const CGVGCombat*>(&screen)) return SceneId::GVG_War;
  return dynamic_cast<const CBigMap*>(&screen) ? SceneId::World_Map : SceneId::GoldMine;
}

/// The steps about heroes of the troop who have fallen behind come before the last stage of the first chapter.
bool heroesAreWeak() {
  constexpr int kStage = 109;
  if (KingData->BaseInfoData->maxSceneId_1 != kStage) return false;
  const int64_t hero = weakHero();
  if (hero) Logic->setHeroInfoParameter(hero, "attribute");
  return hero != 0;
}

/// The first step of the chapter that play has come to, 0 for none.
int dueChapter(int scene) {
  if (scene == SceneId::GVG_War) return isGVGGuide ? 1 : 0;
  const auto& king = *KingData->BaseInfoData;
  const bool city = scene == SceneId::Main_City;
  const int64_t next = std::max<int64_t>(king.stepId, city);
  const Row chapter = Tools->takeConfig("config/Data/main/GuideConfig", next);
  // A chapter is due when its stage is exactly the one reached; in the city a high enough level
  // does as well.
  if (!chapter || (chapter.num("risk") != king.maxSceneId_1 && (!city || chapter.num("judgeLv") > king.usrLv))) return 0;
  // On the world map a chapter starts one step later: a row with 801 would give 802, which belongs
  // there, while 101 would give 102, which the next check turns away.
  const int first = int(chapter.num("guideid")) + (scene == SceneId::World_Map);
  if (GuideStep::sceneOf(first) != scene && first > 14) return 0;  // the city's chapters wait for the city
  FreshGuideID = KingData->BaseInfoData->stepId = next;  // whoever never saw the introduction begins in the city
  return first;
}

void check(Node& over) {
  Node& scene = sceneOfAsker(&over);
  if (scene.child(kName)) return;
  const int place = sceneOf(over);
  // Taken and cleared at once, so a step handed on to this scene isn't used again unless it is put
  // back below.
  int step = std::exchange(TutorialGuideID, 0);
  const bool again = step && step == CTutorialLayer::failed;
  if (GuideStep::sceneOf(step) != place) {
    // A failed step is kept until its own scene comes; any other step for another scene is
    // dropped.
    if (again) TutorialGuideID = step;
    step = 0;
  } else if (again && !GuideStep::of(step).control(scene)) {
    step = 0;
  }
  if (place == SceneId::Main_City && heroesAreWeak()) step = 350;
  // A waiting step goes first, as dueChapter also stores the chapter's number. With SKIP_FRESH
  // that number is in place when setGuideStep counts the chapter, and no layer is made.
  if (!step && (step = dueChapter(place)) && SKIP_FRESH) return CTutorialLayer::setGuideStep();
  if (!step || SKIP_FRESH) return;
  if (Node* canvas = scene.child("childCanvas")) canvas->remove();
  scene.add(place == SceneId::GVG_War ? ::make<WarGuide>(step) : ::make<CTutorialLayer>(step), Level::Guide, kName);
}

void tell(Node& over, int64_t stageId, bool after, std::function<void()> then) {
  // Stage 109 gives 109_1 before the fight and 109_2 after it; without such a row play goes
  // straight on.
  const std::string first = std::to_string(stageId) + (after ? "_2" : "_1");
  if (!Tools->takeConfig("config/Data/main/Scene", first)) return then();
  // The callback must end its own listening, but the handle exists only after listen returns; the
  // shared pointer lets it find the handle later.
  const auto heard = std::make_shared<Listener>();
  *heard = eventManager->listen("CombatStoryOver", [heard, then] {
    // Listening ends before the continuation runs, so a story begun from there can't set this one
    // off again.
    eventManager->ignore("CombatStoryOver", std::exchange(*heard, {}));
    then();
  });
  putOver(&over, ::make<CTutorialLayer>(first, CTutorialLayer::Story), Level::Guide);
}

const AtStart joined([] {
  guide::check = check;
  guide::story = tell;
  hooks::forgetGuide = [] {
    FreshGuideID = {};
    TutorialGuideID = 0;
  };
});
}  // namespace
}  // namespace qel::ui
