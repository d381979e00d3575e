/*
 * Draws one mine on goldMap out of its shared record. Changes are written into the record first
 * and drawn afterwards: a change of holder goes through refreshClashState, which judges the points
 * of the mine anew, while a change of protection goes through refreshCaiji for that point alone.
 * Clashes are found first and drawn in a second step, drawClashes, so that the drawing can be put
 * off. Who holds a point is looked up in goldMineWar, which therefore has to exist before anything
 * is shown.
 */
#include "game/Ui/GoldMine/CGoldMine.h"

#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "layouts/ui/goldMine/Golden_goldName_Node.h"

namespace qel::ui {
using namespace GOLD;

namespace {
constexpr int kUntilClashes = 135;  // frames
/// Whoever stands on a point, or nobody.
std::shared_ptr<CGoldPlayer> holder(const std::shared_ptr<data::CGoldMineMineCaiJiPointData>& point) {
  return point && point->userId > 0 && goldMineWar ? goldMineWar->getPlayer(point->userId) : nullptr;
}
// Tested from one side only: `one` must be a player, `other` may be of another type. Each point of
// a pair asks for itself, so a pair is found even if just one side counts as clashing.
bool clash(const std::shared_ptr<CGoldPlayer>& one, const std::shared_ptr<CGoldPlayer>& other) {
  return one && other && one->is(USER_TYPE::PLAYER) && gold::clashes(one->data->guildId, other->data);
}
}  // namespace

CGoldMine::~CGoldMine() {
  // The waiting call holds a bare `this` and must not outlive the mine.
  if (updater) updater->remove(later_);
}

void CGoldMine::initRefresh() {
  const int64_t level = Tools->takeConfig("config/Data/main/GoldMine", int64_t(data->goldId)).num("level");
  // The plate stands on the third point if there is one and the level is above 2, else on the
  // first: level 3 with four points gives index 2.
  const size_t tile = data->pointIds.size() > 2 && level > 2 ? 2 : 0;
  // initRefresh runs again when the player gets his first base; infoPanel_ keeps a second plate
  // from being made.
  if (goldMap && !infoPanel_ && !data->pointIds.empty()) {
    const auto plate = goldMap->growing<config::ui::goldMine::Golden_goldName_Node>(goldMap->getTileCenterPosById(data->pointIds[tile]));
    plate.ui.bkgPanel.namebkg.name->setText(std::to_string(level) + "级金矿");
    infoPanel_ = plate.node;
  }
  refreshClashState(true);
}

void CGoldMine::refreshClashState(bool delayed) {
  for (auto& [_, effect] : clashInfo)
    if (effect) effect->remove();
  clashInfo.clear();
  if (!goldMap) return;
  for (auto& [id, point] : data->points) {
    // A userId that was not given leaves the point untouched; a given 0 means nobody and leads to
    // the empty frame below.
    if (!point->userId.given()) continue;
    const auto player = holder(point);
    bool clashes = false;
    for (int64_t beside : {id + 1, id - 1, id + 100, id - 100})
      if (clash(player, holder(getCollectData(beside)))) {
        // Sorting the ids makes both sides meet in one entry: 10902 with its neighbour 10903, and
        // 10903 with 10902, both give {10902, 10903}.
        clashInfo.try_emplace({std::min(id, beside), std::max(id, beside)});
        clashes = true;
      }
    if (player && !clashes) goldMap->setTileGIDByIdAndLayer(player->frame(), id, MAP_LAYER::FRAME);
    if (point->userId) continue;
    goldMap->setTileGIDByIdAndLayer(MAP_GID::FRAME_EMPTY, id, MAP_LAYER::FRAME);
    refreshCaiji(*point);
  }
  // drawClashes overwrites the effects without removing old ones, so an earlier call still waiting
  // must not run as well.
  updater->remove(later_);
  if (delayed) later_ = updater->once([this] { drawClashes(); }, kUntilClashes);
  else drawClashes();
}

void CGoldMine::drawClashes() {
  for (auto& [pair, effect] : clashInfo) {
    for (int64_t id : {pair.first, pair.second}) goldMap->setTileGIDByIdAndLayer(MAP_GID::FRAME_CONFLICT, id, MAP_LAYER::FRAME);
    const Vec2 between = (goldMap->getTileCenterPosById(pair.first) + goldMap->getTileCenterPosById(pair.second)) * 0.5f;
    effect = goldMap->effect(*goldMap, "jinkuang_chongtu", "play01", between, MAP_ZORDER::CLASH);
    effect->setScale(0.6f);
  }
}

void CGoldMine::updateCaijiPoint(const Value& point) {
  const auto record = getCollectData(point["pointId"].num());
  if (!record) return;
  record->parse(point);
  refreshCaiji(*record);
}

void CGoldMine::clearCaijiPoint(int64_t pointId) {
  const auto point = getCollectData(pointId);
  if (!point) return;
  point->caiJiProtectTime = 0;
  point->guildId = 0;
  refreshCaiji(*point);
}

bool CGoldMine::showsProtection(int64_t pointId) const {
  const auto shown = collectNodes_.find(pointId);
  // refreshCaiji makes an entry for unprotected points too, so the key alone proves nothing.
  return shown != collectNodes_.end() && shown->second;
}

/// Shows that a point is protected, for as long as it is.
void CGoldMine::refreshCaiji(const data::CGoldMineMineCaiJiPointData& point) {
  auto& shown = collectNodes_[point.pointId];
  if (shown) shown->remove();
  if (!goldMap || Tools->getDuringTime(point.caiJiProtectTime) <= 0) return;
  if (const auto tile = goldMap->getTileByIdAndLayer(point.pointId, MAP_LAYER::COLLECT))
    shown = goldMap->effect(*tile, "jinkuang_lingdibaohu", "play01", goldMap->tileMiddle(), 1, point.caiJiProtectTime);
}

void CGoldMine::clearCollect(int64_t pointId) {
  const auto point = getCollectData(pointId);
  if (!point) return;
  point->userId.reset();
  refreshClashState();
}

void CGoldMine::buildBaseInCollect(int64_t pointId, int64_t userId) {
  const auto point = getCollectData(pointId);
  if (!point) return;
  // The player must already be known to goldMineWar, else holder finds nobody and the frame stays
  // as it was.
  point->userId = userId;
  refreshClashState();
}
}  // namespace qel::ui
