/*
 * Runs the scene of a mining area and ties its parts together. The constructor makes the map,
 * completes GoldMineWarData, starts goldMineWar on both and then connects fingers and server
 * pushes; enter chooses the first view and fills the head-up display, and exit tells the server
 * and lets go of the shared objects. Fingers are sorted here into taps, drags and pinches, and the
 * map does the work. Pushes go straight to the method of CGoldMineWar that kPushes names.
 */
#include "game/Ui/GoldMine/CGoldMineLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/CGoldLoadLayer.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/Guide.h"
#include "game/Ui/UiBase/SceneOf.h"

namespace qel::ui {
static const AtStart built([] { CSceneManager::makers[SceneId::GoldMine] = [] { return sceneWithMusic<CGoldMineLayer>("bg_country_crash"); }; });

namespace {
using namespace GOLD;
constexpr float kTap = 10;
constexpr int kGuideStep = 22, kLoading = 70;  // the guide's step that begins here; frames

/// The area's pushes and what each does to it.
const std::pair<const char*, void (CGoldMineWar::*)(const Value&)> kPushes[] = {
    {"BuildBaseMsg", &CGoldMineWar::doBuildBaseRes},      {"ArmyOutMsg", &CGoldMineWar::doArmyOutRes},
    {"ArmyOutArriveMsg", &CGoldMineWar::doArmyOutArrive}, {"DelUserArmyMsg", &CGoldMineWar::doDelUserArmy},
    {"DelGoldUserMsg", &CGoldMineWar::doDelUser},         {"ArmyOutBackArriveMsg", &CGoldMineWar::doArmyBackArrive},
    {"GoldUser", &CGoldMineWar::doUpdatePlayer},          {"GoldArmyInfo", &CGoldMineWar::doUpdateGoldArmyInfo},
    {"ArmyOutBack", &CGoldMineWar::doArmyOutBack},        {"FastArmyOutMsg", &CGoldMineWar::doArmyFaster},
    {"BuffPoint", &CGoldMineWar::doUpdateBuffPoint},      {"CaijiPoint", &CGoldMineWar::doUpdateCollectPoint}};

/// How far a place of the map's middle lies beyond each edge of the diamond in which it may be dragged.
std::array<float, 4> beyond(Vec2 at, bool large) {
  // Both sums stay constant along lines of slope one half, which are the edges of the diamond. A
  // positive result is the excess over an edge, a negative one the room left. In a large area
  // (1000, 1500) gives down = 2000, which is 40 beyond the limit of 1960, and up = 1000, which is
  // inside.
  const float down = at.y + 0.5f * at.x, up = at.y - 0.5f * at.x;
  return large ? std::array{-960 - down, down - 1960, -1440 - up, up - 1440} : std::array{-440 - down, down - 1540, -1020 - up, up - 1020};
}
}  // namespace

CGoldMineLayer::CGoldMineLayer() {
  goldWindows::layer = this;
  auto& record = *GoldMineWarData;
  goldMap = map = add(::make<CGoldMap>(record.goldMineId), -1);
  const Row area = map->area;
  const int64_t own = KingData->BaseInfoData->countryId;
  record.oreType = area.num("oreType");
  // In the newcomers' area both sides count as the player's own country; elsewhere the table names
  // the two.
  record.countryIdL = record.oreType == ORE_TYPE::FRESH ? own : area.num("countryId1");
  record.countryIdR = record.oreType == ORE_TYPE::FRESH ? own : area.num("countryId2");
  // Assigned before initRefresh is called, because the mines look up their holders through this
  // global while they draw, and they draw on goldMap, set above.
  goldMineWar = std::make_unique<CGoldMineWar>(GoldMineWarData);
  goldMineWar->initRefresh();
  add(::make<Node>(), -2)->setFingersHandler([this](TouchPhase phase, const std::vector<Touch>& down) { onFingers(phase, down); });
  for (auto& push : kPushes) registerCmd(push.first, [apply = push.second](const CSockMessage& message) { (*goldMineWar.*apply)(message.body); });
  listen("jumpToBase", [this](const Value& pointId) { jumpToBase(pointId.num()); });
  if (TutorialGuideID == kGuideStep) return;
  const auto loading = add(::make<CGoldLoadLayer>(), Level::Busy);
  // The Ref is tested because the cover may be gone before its time is up.
  doLater(kLoading, [loading] {
    if (loading) loading->remove();
  });
}

void CGoldMineLayer::enter() {
  // Without a row in the table there is no area to show, so the scene is left before anything is
  // placed.
  if (!map->area) {
    Tools->delayTips("该金矿尚未开放");
    return SceneManager->popSceneWithLoading();
  }
  jumpToBase(firstPoint());
  hud.refreshOnce();
  hud.refreshUI();
  hud.checkEntry();
  const bool covered = TutorialGuideID != kGuideStep;  // nobody speaks before the map is seen
  if (!covered) buildFresh();
  // The guide waits the same 70 frames as the cover; in its own step there is no cover and it need
  // not wait.
  doLater(covered ? kLoading : 0, [this] { guide::check(*this); });
}

void CGoldMineLayer::exit() {
  // A second call finds nothing left to do. The id is read from goldMineWar, so the message goes
  // out before that is released.
  if (!goldMineWar) return;
  sendProtocol("ExitGoldMine", {{"goldMineId", goldMineWar->getGoldMineId()}});
  goldMineWar->exit();
  goldMineWar = nullptr;
  goldMap = nullptr;
}

/// Whom he came to see, else his own base, else where his country's land begins.
int64_t CGoldMineLayer::firstPoint() const {
  // The order of the list is the order of preference; whoever is absent or has no point yet is
  // passed over.
  for (const auto& player : {goldMineWar->getPlayer(Logic->enterGoldMineData["userId"].num()), goldMineWar->getPlayerMe()})
    if (player && player->data->pointId) return player->data->pointId;
  // Column 9, row 9 of a small area; below, column 15, row 15 or column 10, row 10 of a large one.
  if (GoldMineWarData->oreType != ORE_TYPE::LARGE) return 20909;
  return KingData->BaseInfoData->countryId == GoldMineWarData->countryIdR ? 11515 : 11010;
}

void CGoldMineLayer::onFingers(TouchPhase phase, const std::vector<Touch>& down) {
  // Relies on at least one finger being reported, also when the last one is lifted.
  const Touch& finger = down[0];
  if (phase == TouchPhase::Began && down.size() == 1) map->doTouchBegan(finger.now);
  if (phase == TouchPhase::Began && down.size() > 1) map->beginPinch();
  if (phase == TouchPhase::Moved) {
    Vec2 step;
    // The mean of all fingers: if one of two moves by 10 and the other rests, the map moves by 5.
    for (auto& touch : down) step += (touch.now - touch.previous) * (1 / float(down.size()));
    checkBoundary(step);
    if (down.size() > 1) map->doTouchesMoved(down);
    refreshMinimap(map->getCenterPosAt(map->tilePosFromLocation(map->nodeFromWorld(finger.now))));
  }
  if (phase != TouchPhase::Ended && phase != TouchPhase::Canceled) return;
  const Vec2 way = finger.now - finger.start;
  // Both directions must stay below kTap: (8, 9) is still a tap, (3, 12) a drag. A canceled touch
  // or a second finger just hides the mask.
  const bool tap = phase == TouchPhase::Ended && down.size() == 1 && std::abs(way.x) < kTap && std::abs(way.y) < kTap;
  tap ? map->doTouchEnded(finger.now) : map->hideMask();
}

void CGoldMineLayer::checkBoundary(Vec2 delta) {
  const bool large = GoldMineWarData->oreType == ORE_TYPE::LARGE;
  const auto before = beyond(map->position(), large), after = beyond(map->position() + delta, large);
  for (size_t edge = 0; edge < after.size(); edge++)
    if (after[edge] > std::max(0.f, before[edge])) return;  // what jumped out of bounds may come back
  map->setPosition(map->position() + delta);
}

void CGoldMineLayer::jumpToPos(Vec2 pos) {
  map->center(pos);
  refreshMinimap(pos);
}
}  // namespace qel::ui
