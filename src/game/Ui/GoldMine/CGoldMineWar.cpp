/*
 * Keeps the running contest: it wraps the records of CGoldWarData in objects that draw themselves,
 * finds them by id and hands each server push to the one concerned. The objects share their
 * records with `data`, so a change made through one is seen by the other. Construction only builds
 * the objects; initRefresh draws them and signs up for update, which shows waiting plates and
 * moves the marching troops each frame. exit ends this and empties the records. Pushes about
 * unknown ids are mostly passed over, since the lookups return null.
 */
#include "game/Ui/GoldMine/CGoldMineWar.h"

#include <algorithm>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Tools/SceneManager.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/GoldMine/CGoldMap.h"

namespace qel::ui {
namespace {
constexpr size_t kPlatesAFrame = 6;
constexpr float kMargin = 150;  // beyond the screen, for what reaches into it

template <class T> std::shared_ptr<T> find(const std::map<int64_t, std::shared_ptr<T>>& all, int64_t id) {
  const auto found = all.find(id);
  return found == all.end() ? nullptr : found->second;
}
}  // namespace

CGoldMineWar::CGoldMineWar(std::shared_ptr<data::CGoldWarData> record) : data(std::move(record)) {
  for (auto& [id, user] : data->goldUsers) {
    const auto player = players[id] = std::make_shared<CGoldPlayer>(user);
    // Holds the armies of other countries only; removePlayer has to take them out of here, too.
    if (player->is(GOLD::USER_TYPE::COUNTRY_ARMY) && !player->isOfMyCountry()) countryArmy[id] = player;
  }
  for (auto& [id, mine] : data->goldPoints) goldMines[id] = std::make_shared<CGoldMine>(mine);
  for (auto& [id, point] : data->buffPoints) buffs[id] = std::make_shared<CGoldBuff>(point);
  // A granary that was not parsed is left out, so a country may have no entry in foodBarns.
  for (auto* granary : {&data->foodP1, &data->foodP2})
    if ((*granary)->parsed) foodBarns[(*granary)->countryId] = std::make_shared<CGoldFoodBarn>(CGoldFoodBarn{granary->ptr()});
}

void CGoldMineWar::initRefresh() {
  for (auto& [_, player] : players) {
    player->buildBase(true);
    // The base is built at once, while showInfo follows from showWaiting a few frames later. The
    // queue does not keep a player alive who is removed meanwhile.
    waiting_.push_back(player);
  }
  for (auto& [_, mine] : goldMines) mine->initRefresh();
  for (auto& [_, buff] : buffs) buff->refresh();
  tileManager.initData(*data);
  updater->always(*this);
}

void CGoldMineWar::exit() {
  // Comes first, so that no update runs on what is being emptied.
  updater->remove(*this);
  goldMines.clear();
  countryArmy.clear();
  players.clear();
  buffs.clear();
  data->clear();
}

/// A few of them a frame, those nearest to the middle of the screen first: all at once would hold the game up.
void CGoldMineWar::showWaiting() {
  if (waiting_.empty() || !goldMap) return;
  const Vec2 middle = goldMap->seen().middle();
  std::vector<std::pair<float, std::shared_ptr<CGoldPlayer>>> byDistance;
  // Measured anew each frame, as the map may have been moved since. Players who are gone fail to
  // lock and so drop out of the queue.
  for (auto& waiting : waiting_)
    if (const auto player = waiting.lock()) byDistance.emplace_back((goldMap->getTileCenterPosById(player->data->pointId) - middle).length(), player);
  const size_t count = std::min(kPlatesAFrame, byDistance.size());
  // Only the front needs an order; the rest goes back into the queue as it lies. Twenty waiting
  // players take four frames: 6, 6, 6 and 2.
  std::partial_sort(byDistance.begin(), byDistance.begin() + std::ptrdiff_t(count), byDistance.end());
  waiting_.clear();
  for (size_t i = 0; i < byDistance.size(); i++) i < count ? byDistance[i].second->showInfo() : waiting_.push_back(byDistance[i].second);
}

void CGoldMineWar::update(int, int64_t nowMs) {
  showWaiting();
  // Stays empty while troops are not to be shown or there is no map; march is called all the same.
  std::optional<Rect> seen;
  if (troopShow_ && goldMap) {
    const Rect view = goldMap->seen();
    // The margin is added on both sides, hence twice to the size: a view from x = 200 with a width
    // of 1000 becomes one from 50 with a width of 1300.
    seen = Rect{view.x - kMargin, view.y - kMargin, view.w + 2 * kMargin, view.h + 2 * kMargin};
  }
  for (auto* troop : marching) troop->march(nowMs, seen);
}

std::shared_ptr<CGoldPlayer> CGoldMineWar::getPlayer(int64_t userId) const { return find(players, userId); }
// Null as long as the player has no entry in the contest, so callers must test it.
std::shared_ptr<CGoldPlayer> CGoldMineWar::getPlayerMe() const { return getPlayer(dataCenter->getMyUserId()); }
std::shared_ptr<CGoldMine> CGoldMineWar::getGoldMine(int64_t goldId) const { return find(goldMines, goldId); }
std::shared_ptr<CGoldBuff> CGoldMineWar::getBuff(int64_t pointId) const { return find(buffs, pointId); }

/// An army that guards another player's base is in his list, too: its owner's entry comes first.
std::shared_ptr<CPlayerTroop> CGoldMineWar::getTroop(int64_t armyId) const {
  std::shared_ptr<CPlayerTroop> guest;
  for (auto& [userId, player] : players)
    if (const auto troop = player->getTroop(armyId)) {
      if (troop->data->userId == userId) return troop;
      guest = troop;
    }
  // Reached if no player was found who both owns the army and lists it.
  return guest;
}

// Null for a point that belongs to no mine, which is how the methods below pass over bases on
// other ground.
std::shared_ptr<CGoldMine> CGoldMineWar::getMineById(int64_t pointId) const {
  for (auto& [_, mine] : goldMines)
    if (mine->isMyCollect(pointId)) return mine;
  return nullptr;
}

std::shared_ptr<CGoldMine> CGoldMineWar::getMineByUserId(int64_t userId) const {
  const auto player = getPlayer(userId);
  return player ? getMineById(player->data->pointId) : nullptr;
}

void CGoldMineWar::clearCollect(int64_t pointId) {
  if (const auto mine = getMineById(pointId)) mine->clearCollect(pointId);
}

void CGoldMineWar::buildBaseInCollect(int64_t pointId, int64_t userId) {
  if (const auto mine = getMineById(pointId)) mine->buildBaseInCollect(pointId, userId);
}

void CGoldMineWar::doBuildBaseRes(const Value& body) {
  const Value& user = body["goldUser"];
  if (!user["userId"].num()) return;
  const bool mine = dataCenter->isMe(user["userId"].num());
  if (mine && body.has("moveNum")) data->moveNum = body["moveNum"].num();
  auto player = getPlayer(user["userId"].num());
  if (player) {
    // The old base goes while the record still holds its old point; with the new pointId already
    // written, removeBase could no longer tell where it stood.
    player->removeBase();
    player->data->pointId = user["pointId"].num();
    player->updateData(user);
  } else {
    player = doNewPlayer(user);
  }
  player->buildBase();
  // A new base ends the protection still shown on its point.
  if (const auto at = getMineById(player->data->pointId); at && at->showsProtection(player->data->pointId)) at->clearCaijiPoint(player->data->pointId);
  // What follows happens once, with the player's own first base: `enter` turns from 0 to 1, the
  // mines are drawn again with their clashes delayed, and listeners are told.
  if (!mine || data->enter) return;
  data->enter = 1;
  for (auto& [_, each] : goldMines) each->initRefresh();
  eventManager->sendEvent("GoldMinePlayerMeDataUpdate");
}

std::shared_ptr<CGoldPlayer> CGoldMineWar::doNewPlayer(const Value& user) {
  // The record is made in `data` and shared with the new object, so that both see later changes.
  const auto record = data->goldUsers.make(user["userId"].num());
  record->parse(user);
  return players[record->userId] = std::make_shared<CGoldPlayer>(record);
}

void CGoldMineWar::doUpdatePlayer(const Value& user) {
  if (const auto player = getPlayer(user["userId"].num())) player->updateData(user);
  else if (user["userId"].num()) doNewPlayer(user)->updateData(user);
}

void CGoldMineWar::doUpdateGoldArmyInfo(const Value& army) {
  if (const auto troop = getTroop(army["id"].num())) troop->updateData(army);
}
void CGoldMineWar::doArmyOutRes(const Value& body) { doUpdateGoldArmyInfo(body["army"]); }

void CGoldMineWar::doArmyFaster(const Value& body) {
  if (const auto troop = getTroop(body["armyId"].num())) troop->doArmyFaster();
}

void CGoldMineWar::doArmyOutArrive(const Value& body) {
  // A push without a buff finds none here and goes on to the two players, either of whom may be
  // missing as well.
  if (const auto buff = getBuff(body["buff"]["pointId"].num())) buff->clear();
  for (const char* who : {"src", "to"})
    if (const auto player = getPlayer(body[who]["userId"].num())) player->updateData(body[who]);
}

void CGoldMineWar::doArmyBackArrive(const Value& body) {
  const Value& army = body["army"];
  if (const auto player = getPlayer(army["userId"].num())) player->updateDataArmy(army);
}

void CGoldMineWar::doDelUserArmy(const Value& body) {
  if (const auto player = getPlayer(body["userId"].num())) player->deleteArmy(body["armyId"].num());
}

void CGoldMineWar::doDelUser(const Value& body) { removePlayer(body["userId"].num()); }

void CGoldMineWar::removePlayer(int64_t userId) {
  // The player's own entry stays where it is, since the scene still uses it until the dialog is
  // answered and the scene left.
  if (dataCenter->isMe(userId)) {
    CConfirmDialog::create({.text = "很遗憾，复活次数用尽，您将退出金矿！", .callback = [](bool) { SceneManager->popSceneWithLoading(); }, .hideCancel = true});
    return;
  }
  // This pointer keeps the object alive through the erasures below, and clear runs while he can
  // still be found by his id.
  const auto player = getPlayer(userId);
  if (!player) return;
  player->clear();
  players.erase(userId);
  countryArmy.erase(userId);
  data->goldUsers.erase(userId);
}

void CGoldMineWar::doUpdateBuffPoint(const Value& point) {
  if (const auto buff = getBuff(point["pointId"].num())) buff->updateData(point);
}

void CGoldMineWar::doUpdateCollectPoint(const Value& point) {
  // Changes the point's record and its protection; the frames are not coloured again by this.
  if (const auto mine = getMineById(point["pointId"].num())) mine->updateCaijiPoint(point);
}
}  // namespace qel::ui
