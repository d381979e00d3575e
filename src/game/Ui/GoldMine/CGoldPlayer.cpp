/*
 * Keeps one participant of the contest map in step with his record: it draws his base, frame,
 * plate and armies, and answers taps on his tile. A push comes in through updateData, which parses
 * it into the shared record and then redraws from that record. A move runs removeBase with the old
 * point, then the parse, then buildBase with the new one. Tiles are drawn through goldMap, while
 * tile data and collection points are kept through goldMineWar. Without a point or a map, the tile
 * steps do nothing.
 */
#include "game/Ui/GoldMine/CGoldPlayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Comm/Openers.h"
#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/CGoldThiefAppear.h"
#include "layouts/ui/goldMine/Golden_chat_Node.h"

namespace qel::ui {
using namespace GOLD;

CGoldPlayer::CGoldPlayer(std::shared_ptr<data::CGoldMineUserData> record) : data(std::move(record)) {
  for (auto& [id, army] : data->armyList) troops[id] = std::make_shared<CPlayerTroop>(army);
}

bool CGoldPlayer::isMe() const { return dataCenter->isMe(data->userId); }
// Id 0 means no guild, so two players without one are not mates.
bool CGoldPlayer::isGuildMate() const { return data->guildId > 0 && data->guildId == KingData->BaseInfoData->guildId; }
bool CGoldPlayer::isOfMyCountry() const { return data->countryId == KingData->BaseInfoData->countryId; }
// Brigands are ruled out first, so one whose country id matches the user's still gets
// FRAME_CONFLICT. A foreign player gets FRAME_ENEMY, a foreign country's army FRAME_CONFLICT.
int CGoldPlayer::frame() const {
  const bool friendly = !is(USER_TYPE::BRIGAND) && (isMe() || isGuildMate() || isOfMyCountry());
  return friendly ? MAP_GID::FRAME_FRIEND : is(USER_TYPE::PLAYER) ? MAP_GID::FRAME_ENEMY : MAP_GID::FRAME_CONFLICT;
}

std::shared_ptr<CPlayerTroop> CGoldPlayer::getTroop(int64_t armyId) const {
  const auto found = troops.find(armyId);
  return found == troops.end() ? nullptr : found->second;
}

Ref<Node> CGoldPlayer::building() const { return goldMap ? goldMap->getTileByIdAndLayer(data->pointId, MAP_LAYER::BUILDING) : nullptr; }

void CGoldPlayer::buildBase(bool initial) {
  if (!data->pointId || !goldMap) return;
  refreshBuilding();
  // On entry, tile data, plate and collection point are left alone here; a later move handles all
  // three at once.
  if (!initial) {
    goldMineWar->getTileManager().setDataPLayer(data->pointId, data->userId);
    showInfo();
  }
  // A player on a plain point has no frame; brigands, countries' armies and whoever sits on a
  // collection point get the one from frame().
  if (is(USER_TYPE::PLAYER) && !goldMineWar->checkCollect(data->pointId)) goldMap->removeTileByIdAndLayer(data->pointId, MAP_LAYER::FRAME);
  else goldMap->setTileGIDByIdAndLayer(frame(), data->pointId, MAP_LAYER::FRAME);
  if (!initial) goldMineWar->buildBaseInCollect(data->pointId, data->userId);
  if (const auto mine = goldMineWar->getMineById(data->pointId); mine && isMe()) worker_.emplace(data->pointId, *mine);
}

void CGoldPlayer::showInfo() {
  // The plate needs the building tile, so refreshBuilding must have run. A second call keeps the
  // plate and just redraws the troops.
  if (building() && !plate_) plate_.emplace(*this);
  for (auto& [_, troop] : troops) troop->refresh();
}

void CGoldPlayer::refreshBuilding() {
  if (!data->pointId || !goldMap) return;
  // The old effect goes first, because a push with both a new point and a new state draws the
  // building twice.
  if (effect_) effect_->remove();
  int gid = MAP_GID::BASE_BUILDING;
  if (is(USER_TYPE::COUNTRY_ARMY)) gid = isOfMyCountry() ? MAP_GID::COUNTRY_BUILDING_FRIEND : MAP_GID::COUNTRY_BUILDING_ENEMY;
  if (is(USER_TYPE::BRIGAND)) {
    const bool strongest = Tools->takeConfig("config/Data/battle/GoldBrigandNpc", int64_t(data->goldNpcId)).num("lv") == 1;
    // Outside the camp state the danger frame is set as the building tile, so building() still
    // finds a node to carry the arrival effect.
    gid = data->sts != BRIGAND_STS::CAMP ? MAP_GID::FRAME_CONFLICT : strongest ? MAP_GID::THIEF_BUILDING_1 : MAP_GID::THIEF_BUILDING_2;
  }
  goldMap->setTileGIDByIdAndLayer(gid, data->pointId, MAP_LAYER::BUILDING);
  if (!is(USER_TYPE::BRIGAND) || data->sts == BRIGAND_STS::CAMP) return;
  const auto tile = building();
  if (data->sts == BRIGAND_STS::ARRIVING) {
    effect_ = goldMap->effect(*tile, "mazeitexiao", "mazeitexiao", goldMap->tileMiddle());
  } else if (data->sts == BRIGAND_STS::CHEST) {
    const auto chest = goldMap->effect(*goldMap, "mazeibaoxiang", "baozha", goldMap->getTileCenterPosById(data->pointId), MAP_ZORDER::CHEST);
    chest->setSpeed(0.7f);
    chest->play("baozha");
    chest->queue("baoxiangxunhuan", true);
    effect_ = chest;
  }
}

void CGoldPlayer::refresh() {
  if (plate_) plate_->refreshUI(*this);
}

void CGoldPlayer::removeBase() {
  // Worker, plate and bubble go before the check for a point, so they vanish even when he has
  // none.
  worker_.reset();
  plate_.reset();
  if (chat_) chat_->remove();
  if (!data->pointId || !goldMap) return;
  if (effect_) effect_->remove();
  goldMap->removeTileByIdAndLayer(data->pointId, MAP_LAYER::BUILDING);
  auto& tiles = goldMineWar->getTileManager();
  tiles.clearTileData(data->pointId);
  // Read after the clearing, so it tells what the point is without him; that decides between an
  // empty frame and none.
  const auto left = tiles.getTileData(data->pointId);
  if (left && left.type != TILE_TYPE::FOOD_EMPTY) goldMap->setTileGIDByIdAndLayer(MAP_GID::FRAME_EMPTY, data->pointId, MAP_LAYER::FRAME);
  else goldMap->removeTileByIdAndLayer(data->pointId, MAP_LAYER::FRAME);
  goldMineWar->clearCollect(data->pointId);
}

void CGoldPlayer::updateData(const Value& user) {
  // A field that the push leaves out counts as unchanged. The comparison needs the old record, so
  // it comes before the parse.
  const auto changes = [&](const char* field, int64_t now) { return user.has(field) && user[field].num() != now; };
  const bool moved = changes("pointId", data->pointId), otherGuild = changes("guildId", data->guildId);
  // removeBase works on data->pointId, so it must run before the parse overwrites it: on a move
  // from point 12 to 15 it clears 12 here, and buildBase draws at 15 below.
  if (moved) removeBase();
  if (otherGuild && isMe()) {
    // isGuildMate compares with this id, so it must be current before the plates are written
    // below.
    KingData->BaseInfoData->guildId = user["guildId"].num();
    KingData->BaseInfoData->guildName = user["guildName"].text();
  }
  data->parse(user);
  for (auto& army : user["armyList"].items())
    if (const auto record = data->armyList.get(army["id"].num())) {
      // The slot is empty for an army first heard of, which gets its troop here; a known one keeps
      // its object.
      auto& troop = troops[record->id];
      if (!troop) troop = std::make_shared<CPlayerTroop>(record);
      troop->refresh();
    }
  if (moved) buildBase();
  if (isMe()) eventManager->sendEvent("GoldMinePlayerMeDataUpdate");
  if (user.has("sts")) refreshBuilding();
  refresh();
  if (!otherGuild) return;
  // Another player's change of guild concerns just the mine at his point. The user's own change
  // alters who counts as a mate, so all plates and mines are refreshed.
  if (!isMe()) {
    if (const auto mine = goldMineWar->getMineById(data->pointId)) mine->refreshClashState();
    return;
  }
  for (auto& [_, player] : goldMineWar->getPlayers()) player->refresh();
  for (auto& [_, mine] : goldMineWar->getGoldMines()) mine->refreshClashState();
}

void CGoldPlayer::updateDataArmy(const Value& army) {
  if (const auto troop = getTroop(army["id"].num())) troop->updateData(army);
}

void CGoldPlayer::deleteArmy(int64_t armyId) {
  // Troop and record both go before the event is sent, so its listeners find the army gone.
  troops.erase(armyId);
  data->armyList.erase(armyId);
  if (isMe()) eventManager->sendEvent("GoldMinePlayerMeDataUpdate");
}

void CGoldPlayer::clear() {
  removeBase();
  troops.clear();
}

void CGoldPlayer::onClick(Vec2 touch) {
  // Before the user has entered, an arriving brigand still opens his window, while camps, chests
  // and countries' armies ignore the tap.
  const bool entered = GoldMineWarData->enter;
  if (is(USER_TYPE::COUNTRY_ARMY)) {
    if (entered) goldWindows::countryArmy(data->userId);
  } else if (is(USER_TYPE::BRIGAND)) {
    if (entered && data->sts == BRIGAND_STS::CAMP) goldWindows::thief(data->userId);
    else if (entered || data->sts == BRIGAND_STS::ARRIVING) goldWindows::open<CGoldThiefAppear>(*this, touch);
  } else if (entered) {
    goldWindows::house(data->userId);
  } else if (const int64_t now = Tools->getTime(); goldWindows::layer && now - cardAskedAt_ > 2000) {  // two quick taps bring one card
    // After a request at 10000 a tap at 11500 is dropped and one at 12500 asks again. The time is
    // kept per player, so another base answers at once.
    cardAskedAt_ = now;
    goldWindows::layer->sendProtocol(
        "GetCommonUser", {{"userId", int64_t(data->userId)}}, [](const CSockMessage& message) { openers::userPanel(message.body); });
  }
}

void CGoldPlayer::newMessage(const std::string& text) {
  constexpr float kSeconds = 120 / 45.f, kRoom = 24;
  if (chat_) chat_->remove();
  if (!building()) return;
  const auto bubble = goldMap->plate<config::ui::goldMine::Golden_chat_Node>(goldMap->getTileCenterPosById(data->pointId), 1);
  auto& panel = bubble.ui.fortress_chatPanel;
  chat_ = bubble.node;
  const auto words = ColorText::create(*panel.info);
  words->setString(text.empty() ? " " : text);
  // Words 100 wide give a panel of 124; anything narrower than 30 counts as 30 and gives 54.
  const Size size{std::max(30.f, words->size().w) + kRoom, words->size().h + kRoom};
  panel->setSize(size);
  panel.bkg->setSize(size);
  panel.bkg->setPosition({size.w / 2, size.h / 2});
  words->setPosition({size.w / 2, size.h / 2});
  chat_->run(act::sequence({act::delay(kSeconds), act::removeSelf()}));
}
}  // namespace qel::ui
