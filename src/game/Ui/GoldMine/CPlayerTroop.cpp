/*
 * Moves an army over the map from the server's start and end times, without storing a position of
 * its own. refresh() clears what was there and, for an army on the march, draws its line and
 * enters it in goldMineWar->marching. march() then places the figure and its plate at each step
 * and makes them when they first come into view. clear() undoes all this and also runs on
 * destruction. The map and the war may be gone by then, so both pointers are tested there.
 */
#include "game/Ui/GoldMine/CPlayerTroop.h"

#include <algorithm>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/CPlayerTroopOperaLayer.h"
#include "game/Ui/GoldMine/Walking.h"
#include "layouts/ui/goldMine/Golden_armyTitle_Node.h"

namespace qel::ui {
using namespace GOLD;

namespace {
constexpr Color kMine{26, 51, 230}, kGuild{51, 204, 26}, kOthers{230, 26, 26};
constexpr Size kPanel{200, 120};
constexpr float kLine = 40;  // of an army's plate
}  // namespace

std::shared_ptr<CGoldPlayer> CPlayerTroop::getOwnerUser() const { return goldMineWar ? goldMineWar->getPlayer(data->userId) : nullptr; }

// Never below 0, so an army whose time is over stands at its goal until the server tells something
// new.
int64_t CPlayerTroop::leftMs(int64_t nowMs) const { return std::max<int64_t>(0, data->endime - nowMs); }

std::optional<Vec2> CPlayerTroop::getPos() const {
  if (!isMarching()) return {};
  // A speed-up moves endime forward, and adding fastTime restores the full length. Planned for 600
  // seconds and sped up by 300 after 100, it has 200 left of 600 and jumps to two thirds of the
  // way. A length of 0 puts it at the goal.
  const double total = double(data->endime + data->fastTime - data->startTime), left = double(leftMs(Tools->getTime()));
  return from_ + (to_ - from_) * float(total > 0 ? std::clamp((total - left) / total, 0.0, 1.0) : 1);
}

void CPlayerTroop::refresh() {
  // Clearing first lets refresh() run repeatedly without leaving an old line or figure, and takes
  // away an army that no longer marches.
  clear();
  if (!isMarching() || !goldMap || !goldMineWar) return;
  from_ = goldMap->getTileCenterPosById(data->sourcePointid);
  to_ = goldMap->getTileCenterPosById(data->pointId);
  const auto owner = getOwnerUser();
  line_ = goldMap->drawLine(from_, to_, dataCenter->isMe(data->userId) ? kMine : owner && owner->isGuildMate() ? kGuild : kOthers);
  // Must come before stackPlates(), which counts only the armies in this set.
  goldMineWar->marching.insert(this);
  stackPlates();
}

/// Armies of one base go the same way: their plates hang one below the other.
void CPlayerTroop::stackPlates() {
  std::vector<CPlayerTroop*> own;
  for (auto* troop : goldMineWar->marching)
    if (troop->data->userId == data->userId) own.push_back(troop);
  // Each plate hangs one line lower for every army of the same owner with a smaller type. Types 1
  // and 3 get 0 and 40; if type 2 joins them, type 3 moves to 80.
  for (auto* troop : own) troop->lower_ = kLine * float(std::ranges::count_if(own, [&](auto* other) { return other->data->armyType < troop->data->armyType; }));
}

void CPlayerTroop::updateData(const Value& army) {
  data->parse(army);
  refresh();
  if (dataCenter->isMe(data->userId)) eventManager->sendEvent("GoldMinePlayerMeDataUpdate");
}

void CPlayerTroop::doArmyFaster() {
  // Minutes to milliseconds: 5 give 300000. The gain is added to fastTime and taken from endime,
  // so the total that getPos() works with stays the same. No redraw is needed, as the next step
  // reads the new times.
  const int64_t gained = gold::getGoldMineConfig().num("xMinute") * 60000;
  data->fastNum += 1;
  data->fastTime += gained;
  if (data->endime.given()) data->endime -= gained;
  if (dataCenter->isMe(data->userId)) eventManager->sendEvent("GoldMinePlayerMeDataUpdate");
}

void CPlayerTroop::clear() {
  // The plates of the owner's other armies are laid out again only if this one was really in the
  // set; they then close the gap.
  if (goldMineWar && goldMineWar->marching.erase(this)) stackPlates();
  if (goldMap) goldMap->clearLine(line_);
  for (auto* node : {&panel_, &titlePanel_})
    if (*node) (*node)->remove();
  // The empty references make march() build a new figure and plate for the next march.
  panel_ = titlePanel_ = nullptr;
}

void CPlayerTroop::march(int64_t nowMs, const std::optional<Rect>& seen) {
  // Relies on the army being on the march, since getPos() gives nothing otherwise.
  const Vec2 at = *getPos();
  const bool shown = seen && seen->contains(at);
  if (shown && !panel_) makePanel();
  // An army that was never in view has no nodes to move or hide.
  if (!panel_) return;
  panel_->setVisible(shown);
  titlePanel_->setVisible(shown);
  if (!shown) return;
  panel_->setPosition(at);
  titlePanel_->setPosition(at - Vec2{0, kPanel.h / 2 + lower_});
  const int64_t left = leftMs(nowMs), total = data->endime + data->fastTime - data->startTime;
  // Position changes at each step, but text and bar only when a new second begins. makePanel()
  // sets shownSeconds_ to -1, so the first pass always fills them in.
  if (std::exchange(shownSeconds_, left / 1000) == left / 1000) return;
  time_->setText(timeLeft::hms(double(left / 1000)));
  // The bar shrinks on the way: 150 seconds left of 600 give 25.
  loadingBar_->setPercent(total > 0 ? 100 * float(left) / float(total) : 0);
}

void CPlayerTroop::makePanel() {
  panel_ = goldMap->add(make<Node>(), MAP_ZORDER::TROOP);
  panel_->setSize(kPanel);
  const auto figure = panel_->add(make<Skeleton>("gvgskeleton/BigMapMarchFief"));
  figure->setPosition({kPanel.w / 2, kPanel.h * 0.4f});
  figure->setCrowd(true);
  figure->play(walkName(to_ - from_), true);
  const auto owner = getOwnerUser();
  const bool mine = dataCenter->isMe(data->userId), friendly = mine || (owner && owner->isGuildMate());
  if (mine) {
    panel_->setTouchEnabled(true);
    panel_->setTouchHandler([open = life_.guard([this] { clickPanel(); })](TouchPhase phase, const Touch&) mutable {
      if (phase == TouchPhase::Ended) open();
      return true;
    });
  }
  // The plate is a node of its own in another layer, not a child of the figure, so march() and
  // clear() have to treat both.
  const auto [plate, title] = goldMap->plate<config::ui::goldMine::Golden_armyTitle_Node>(*goldMap, {}, MAP_ZORDER::TROOPUI);
  titlePanel_ = plate;
  title.bkgPanel.namebkg.name->setText(owner ? owner->data->userName : "");
  // The type is shown only for the player's own armies and his guild's; others get one common
  // picture.
  title.bkgPanel.typebkg.type->setPicture(friendly ? gold::typePicture(data->armyType) : "G_armyType_anemy.png");
  time_ = title.bkgPanel.timebkg.info;
  loadingBar_ = title.bkgPanel.timebkg.LoadingBar_1;
  shownSeconds_ = -1;
}

void CPlayerTroop::clickPanel() { goldWindows::open<CPlayerTroopOperaLayer>(*this); }

int CPlayerTroop::getMoveType() const {
  using namespace goldConstant::TroopMoveToType;
  const auto target = goldMineWar ? goldMineWar->getTileManager().getTileData(data->pointId) : CTileData();
  if (target.type == TILE_TYPE::BUFF) return BUFF;
  if (target.type == TILE_TYPE::FOOD) return FOOD;
  const auto base = target.type == TILE_TYPE::PLAYER_BASE ? goldMineWar->getPlayer(target.linkId) : nullptr, owner = getOwnerUser();
  if (!base || !owner) return OTHER;
  // Tested before the guilds, since the owner's own base would otherwise pass as a mate's.
  if (base == owner) return HOME;
  // Two guild ids of 0 don't make mates. A country's army has its own rule: it is a friend if the
  // countries are the same.
  const bool mates = owner->data->guildId && owner->data->guildId == base->data->guildId;
  return mates || (base->is(USER_TYPE::COUNTRY_ARMY) && base->data->countryId == owner->data->countryId) ? FRIEND : ENEMY;
}
}  // namespace qel::ui
