/*
 * Keeps one fortress's list of occupants, the twelve places around it and its effects in step with
 * the war. Pushes change the record at once and mostly just set changed_; step then redraws the
 * bar, heads and siege effect once per frame, however many pushes came. Soldiers are known here by
 * user id and looked up through GVGCommander, so an id may have no soldier and is tested for that.
 * Effects and panels hang under one extra node, and references to them are expected to read empty
 * once the node is removed.
 */
#include "game/Ui/War/CGVGFortress.h"

#include "engine/Format.h"
#include "game/Logic/Constants.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/GVGConfig.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
using namespace GVG;
namespace ent = config::EntityName;
// Limits for the fight records kept per fortress and for the heads listed under it.
constexpr size_t kMostFights = 50, kMostHeads = 6;

Row rowOf(int64_t id) { return Tools->takeConfig("config/Data/battle/WarFortress", id); }
}  // namespace

// The record is initialised first because id() reads it to find the layout. The extra node gets
// the fortress's size and a corner anchor, so children can be placed in shares of that size.
// Stands take over the map's order of points, and setSoldierPos uses the same index for
// posToDirection.
CGVGFortress::CGVGFortress(std::shared_ptr<data::CGVGFortressData> record, CGVGCombatMap& map)
    : data(std::move(record)), map_(map), ui_(map.fortress(id())), extras_(ui_->add(make<Node>())) {
  extras_->setAnchor({0, 0});
  extras_->setSize(size());
  const auto& points = map.standPoints(id());
  for (size_t i = 0; i < stands_.size(); i++) stands_[i].pos = points[i];
}

CGVGFortress::~CGVGFortress() {
  if (extras_) extras_->remove();
}

std::string CGVGFortress::name() const { return rowOf(id()).text("fortressName"); }
// Seen from the player's side. It reads the global commander, so nothing that calls it may run in
// the constructor: fortresses are built while the commander itself is still being constructed.
bool CGVGFortress::isMine() const { return GVGCommander->isMyGroup(data->group); }

// The position is a share of the fortress's size and may exceed 1 to lie above it: {0.5, 1.4} on a
// fortress 200 wide and 100 high gives (100, 140).
Ref<Skeleton> CGVGFortress::effect(const char* file, const char* animation, Vec2 share, bool loop) {
  auto figure = CTools::getAnimationWeatherLoop(std::string("effect_plist/") + file + ".json", std::string("effect_plist/") + file + ".atlas", animation, loop);
  figure->setCrowd(loop);
  figure->setPosition({share.x * size().w, share.y * size().h});
  return extras_->add(std::move(figure));
}

void CGVGFortress::initRefresh() {
  const bool isCity = id() == ent::fortressDefenseBaseCampId;
  ui_.UIPanel.namebkg.name->setText(isCity ? GVGCommander->getCityNameAndEndTime().first : name());
  refreshChang(true);
  // refreshChang has just set changed_, so this step draws everything at once instead of waiting
  // for the next frame.
  step(Tools->getTime());
}

void CGVGFortress::initSoldierPos() {
  const auto users = data->userIds;
  const auto first = users.empty() ? nullptr : GVGCommander->getSoldierByUserid(users.front());
  for (const int64_t userId : users) {
    const auto soldier = GVGCommander->getSoldierByUserid(userId);
    if (!soldier) continue;
    // The first occupant decides for all: if he has no visible figure, nobody is given a place
    // around the fortress. Captains are counted either way, and each call adds to those counts.
    if (first && first->isVisible()) setSoldierPos(userId);
    refreshCaptain(*soldier, true);
  }
}

void CGVGFortress::step(int64_t now) {
  if (meetFlag_ && now >= meetEndTime_) meetFlag_->remove();
  if (springAddAnimi_ && now >= springEndTime_) springAddAnimi_->remove();
  // The flag is cleared before drawing, so a change made during the redraw is kept for the next
  // frame. The two end times above are tested every frame because no push announces that they have
  // passed.
  if (!std::exchange(changed_, false)) return;
  // A record without a maximum shows an empty bar rather than dividing by zero; 300 of 1200 gives
  // 25.
  ui_.UIPanel.HPLoadingBarbkg.HPLoadingBar->setPercent(data->maxHp > 0 ? 100 * float(data->hp) / float(data->maxHp) : 0);
  refreshPersonCount();
  checkGongChengAnimi();
  refreshMeHeadPic();
}

// Places around it

bool CGVGFortress::setSoldierPos(int64_t userId) {
  const auto soldier = GVGCommander->getSoldierByUserid(userId);
  if (!soldier) return false;
  // Frees his old place first, so that he never holds two and may get the same one again.
  clearSoldierPos(userId);
  const int count = int(stands_.size());
  const auto* road = soldier->data->moveFromId.given() ? GVGConfig::move(soldier->data->moveFromId, soldier->data->moveToId) : nullptr;
  // Configured positions count from 1, the array from 0. Without a road the search starts from
  // place 0.
  const int liked = road ? road->preferredPos - 1 : 0;
  int place = -1;
  const auto free = [&](int at) { return stands_[size_t(at)].userId == 0; };
  // Searches outwards on both sides of the liked place. With liked 10 of 12 it tries 11, 9, 0, 8
  // and so on up to 4, which both sides reach at i = 6. The test inside the inner loop keeps the
  // second side from overwriting a place just found on the first.
  for (int i = 1; i <= count / 2 && place < 0; i++)  // the one he likes best is taken last
    for (const int at : {(liked + i) % count, (liked - i + count) % count})
      if (place < 0 && free(at)) place = at;
  if (place < 0 && free(liked)) place = liked;
  if (place < 0) {
    soldier->show(false);
    return false;
  }
  // A user id of 0 marks a free place, so this line is what reserves it.
  stands_[size_t(place)].userId = userId;
  const auto& stand = GVGConfig::posToDirection[place];
  soldier->placeAt(stands_[size_t(place)].pos, stand.zOrder);
  soldier->attack(stand.direction);
  return true;
}

void CGVGFortress::clearSoldierPos(int64_t userId) {
  for (auto& stand : stands_)
    if (stand.userId == userId) stand.userId = 0;
}

// Who is there

void CGVGFortress::addSoldier(int64_t userId) {
  // The id is listed even if no soldier is known for it; the drawing code skips such entries.
  if (!data->userIds.has(userId)) data->userIds.push_back(userId);
  changed_ = true;
  const auto soldier = GVGCommander->getSoldierByUserid(userId);
  if (!soldier) return;
  // Only soldiers of the other side stand around the fortress. Those of the side that holds it
  // count as inside and take no place.
  if (soldier->data->group != data->group) setSoldierPos(userId);
  refreshCaptain(*soldier, true);
}

void CGVGFortress::removeSoldier(int64_t userId, bool dying) {
  const auto place = std::find(data->userIds.begin(), data->userIds.end(), userId);
  // Somebody who is not listed changes nothing, so a repeated removal cannot lower a captain's
  // count twice.
  if (place == data->userIds.end()) return;
  const auto soldier = GVGCommander->getSoldierByUserid(userId);
  // Runs while he is still in the list, and only for the side that holds the fortress.
  if (dying && soldier && soldier->data->group == data->group) soldier->deadAtFortress(*this);
  data->userIds.erase(place);
  changed_ = true;
  clearSoldierPos(userId);
  if (soldier) refreshCaptain(*soldier, false);
  // With nobody left, the captains' panels go whatever their counts say, so no panel outlasts the
  // last occupant.
  if (!data->userIds.empty()) return;
  for (auto& [troop, captain] : captainData_) captain.panel->remove();
  captainData_.clear();
}

void CGVGFortress::varifyUsers(int64_t userId) {
  const auto comes = GVGCommander->getSoldierByUserid(userId);
  if (!comes) return;
  // Walks a copy, because removeSoldier erases from the list. Entries whose soldier is unknown are
  // dropped along with the enemies.
  for (const int64_t other : std::vector<int64_t>(data->userIds)) {
    const auto soldier = GVGCommander->getSoldierByUserid(other);
    if (soldier && soldier->data->group == comes->data->group) continue;
    removeSoldier(other);
    if (!soldier) continue;
    // If his record still names this fortress, he is sent to his side's base camp and listed
    // there. If it already names another place, that is left as it is.
    if (soldier->data->fortressId == id()) {
      soldier->data->fortressId = soldier->data->group == GroupType::ATTACK ? ent::fortressAttackBaseCampId : ent::fortressDefenseBaseCampId;
      if (const auto camp = GVGCommander->getFortressById(soldier->data->fortressId)) camp->addSoldier(other);
    }
    soldier->refresh();
    refreshCaptain(*soldier, false, true);
    if (soldier->isMe()) GVGCommander->refreshMoveLinesAndTips();
  }
}

void CGVGFortress::refreshPersonCount() {
  auto& panel = ui_.UIPanel;
  const bool near = GVGCommander->nearMyFortress(id()) && !data->userIds.empty();
  panel.count->setVisible(near);
  panel.playerListView->setVisible(near);
  if (!near) return;
  const auto first = GVGCommander->getSoldierByUserid(data->userIds.front());
  // Since an arrival drives out the other side, the first occupant stands for all. When he is an
  // enemy, the holders have nobody inside: the count reads 0 and the heads are hidden.
  const bool attacked = first && first->data->group != data->group;
  panel.count.node->setPicture(isMine() ? "WW_playerCount_bkg1.png" : "WW_playerCount_bkg2.png");
  panel.count.info->setText(std::to_string(attacked ? 0 : data->userIds.size()));
  if (attacked) return panel.playerListView->setVisible(false);
  for (size_t i = 0; i < kMostHeads; i++) {
    const auto soldier = i < data->userIds.size() ? GVGCommander->getSoldierByUserid(data->userIds[i]) : nullptr;
    const auto& cell = panel.playerListView.cell(int(i) + 1);
    cell->setVisible(soldier && soldier->data->group == data->group);
    // Visibility was set just above from the soldier's presence, so it also guards against a null
    // soldier here.
    if (cell->visible()) cell.headPic->setPicture(resHelper->getHeadPic(soldier->data->icon.text()));
  }
}

// Who holds it

void CGVGFortress::refreshChang(bool initial) {
  if (!initial) {
    const auto blast = effect("WW_booom", "ww_fortress_change", {0.5f, 0.5f}, false);
    // The listener holds the blast itself, which is kept in no field, and takes it off when the
    // animation ends.
    blast->setListener([blast](const SkeletonEvent& event) {
      if (event.type == SkeletonEvent::End) blast->remove();
    });
  }
  auto& panel = ui_.UIPanel;
  const bool nobodys = data->group == GroupType::MID;
  panel.flag->setVisible(!nobodys);
  if (!nobodys) panel.flag->setPicture(isMine() ? "WW_fortrssflag_blue.png" : "WW_fortrssflag_red.png");
  panel.namebkg.name->setTextColor(nobodys ? Color{255, 97, 0} : isMine() ? Color{150, 150, 255} : Color{255, 150, 150});
  panel.HPLoadingBarbkg.HPLoadingBar->setPicture(nobodys ? "WW_fortrssHP_M.png" : isMine() ? "WW_fortrssHP_blue.png" : "WW_fortrssHP_red.png");

  const std::string special = rowOf(id()).text("des");
  const bool always = id() == ent::fortressChuBiSuo || id() == ent::fortressZhongYangPingYuan;
  // The mark tells whether the fortress's special effect counts now: for fortressJianTa only while
  // defenders hold it, for the two in `always` whoever holds it, for the rest while it is the
  // player's side's.
  const bool works = id() == ent::fortressJianTa ? data->group == GroupType::DEFFENSE : always || isMine();
  panel.mark_btn->setVisible(works && special != "无");
  panel.mark_btn->setText(special);
  changed_ = true;
  eventManager->sendEvent("updateWinCondition");
}

/// Fighting shows while attackers stand there, and what they take from a store.
void CGVGFortress::checkGongChengAnimi() {
  // Takes the first occupant whose soldier is known, so an unknown id at the front does not hide a
  // siege.
  CGVGSoldier* first = nullptr;
  for (const int64_t userId : data->userIds)
    if (!first) first = GVGCommander->getSoldierByUserid(userId);
  const bool attacked = first && first->data->group != data->group;
  // Acts only when a siege begins or ends. The effect is thus chosen at its start and stays the
  // same while it runs, even if the owner changes.
  if (attacked == bool(gongChengAnimiNode_)) return;
  if (!attacked) return gongChengAnimiNode_->remove();
  const bool store = data->group == GroupType::DEFFENSE;
  if (store && id() == ent::fortressChuBiSuo) gongChengAnimiNode_ = effect("yinbitexiao", "yinbi", {0.5f, 0.9f});
  else if (store && id() == ent::fortressDeffenseLiangCang) gongChengAnimiNode_ = effect("GuoZhan_maisuitexiao", "maisui", {0.5f, 0.9f});
  else gongChengAnimiNode_ = effect("jinkuang_zhandou", "play01", {0.5f, 1.4f});
}

void CGVGFortress::doChange(const Value& body) {
  // The record is filled first, because the flag, colours and mark drawn next depend on the new
  // group.
  data->fill(body, 0);
  refreshChang(false);
  for (const int64_t userId : data->userIds)
    if (const auto soldier = GVGCommander->getSoldierByUserid(userId)) {
      soldier->refreshShow();
      // Occupants give up their places around the fortress, since whoever holds it now counts as
      // inside.
      clearSoldierPos(userId);
    }
  if (id() != ent::fortressBarrierId && id() != ent::fortressMountPassId) return;
  GVGCommander->combat().refreshFoodBtns();
  if (isMine()) showTips(name() + "已经攻破，辎重营可至此运粮");
}

// Captains and the player's own place

/// Panels of captains show again only once somebody has left.
void CGVGFortress::refreshCaptain(const CGVGSoldier& soldier, bool adds, bool forced) {
  // Panels are kept for the player's own side; `forced` lets a captain be taken off where the
  // fortress is not his side's.
  if ((!isMine() && !forced) || !soldier.isCaptain()) return;
  const int64_t troop = soldier.data->troopType;
  const auto held = captainData_.find(troop);
  if (adds) {
    // One panel serves all captains of a troop type. Two of the same type give num 2; when one
    // leaves, num is 1 and the panel shows the other's details; when he leaves too, it is removed.
    if (held != captainData_.end()) return void(held->second.num++);
    const auto panel = map_.getModelInfoPanel(*extras_);
    panel.HPbar_bkg->setVisible(false);
    panel.PVP_mark->setVisible(false);
    soldier.refreshCaptainPanelInfo(panel);
    panel->setVisible(false);
    captainData_[troop] = {panel, 1};
    return stackPanels();
  }
  if (held == captainData_.end()) return;
  if (--held->second.num <= 0) {
    held->second.panel->remove();
    captainData_.erase(held);
    return stackPanels();
  }
  // Finds somebody of that troop who is still listed. This relies on removeSoldier having erased
  // the leaver before calling here, or the panel could be filled from him again.
  for (const int64_t userId : data->userIds) {
    const auto other = GVGCommander->getSoldierByUserid(userId);
    if (!other || other->data->troopType != troop) continue;
    other->refreshCaptainPanelInfo(held->second.panel);
    break;
  }
  held->second.panel->setVisible(true);
}

void CGVGFortress::stackPanels() {
  float height = 1.12f;  // over its name
  // Each panel, hidden or not, sits 0.18 of the height above the one before. On a fortress 100
  // high, two panels are at 130 and 148, and a head 40 high goes to 148 + 5 + 20 = 173.
  for (auto& [troop, captain] : captainData_) captain.panel->setPosition({0.5f * size().w, (height += 0.18f) * size().h});
  if (meHeadPicNode_) meHeadPicNode_->setPosition({0.5f * size().w, (height + 0.05f) * size().h + meHeadPicNode_->size().h / 2});
}

/// Where a fortress of his side hides the player's figure, his head shows that he is there.
void CGVGFortress::refreshMeHeadPic() {
  const auto me = GVGCommander->getSoldierMe();
  const bool here = me && isMine() && me->data->fortressId == id();
  // Does nothing while the head's presence already matches, so a redraw neither doubles nor
  // rebuilds it.
  if (here == bool(meHeadPicNode_)) return;
  if (!here) return meHeadPicNode_->remove();
  const auto head = map_.getMeModelInfoPanel(*extras_);
  head.headbkg.headpic->setPicture(resHelper->getMyHeadPic());
  meHeadPicNode_ = head;
  stackPanels();
}

// Pushes

void CGVGFortress::doMoveArrive(const Value& body) {
  if (body.has("fortressFood")) setFood(body["fortressFood"]);
  // The other side must go before the newcomer is listed: its places become free for him, and the
  // list can run empty, which is what clears the old captains' panels.
  varifyUsers(body["userId"].num());
  addSoldier(body["userId"].num());
}

void CGVGFortress::doLostHp(const Value& body) {
  setHp(body["hp"]);
  for (auto& unit : body["users"].items())
    if (const auto soldier = GVGCommander->getSoldierByUserid(unit["userId"].num())) soldier->fill(unit);
}

// Leaves changed_ alone, as nothing that step redraws depends on food.
void CGVGFortress::setFood(const Value& food) { data->food = food.num(); }

void CGVGFortress::setHp(const Value& hp) {
  data->hp = hp.num();
  changed_ = true;
}

void CGVGFortress::addFight(const Value& record) {
  auto fight = std::make_shared<data::CGVGCombatRecordData>();
  fight->fill(record, 0);
  // Drops the oldest record at the limit, so the list stays at 50 at most.
  if (data->records.size() >= kMostFights) data->records.erase(data->records.begin());
  data->records.push_back(fight);
  // The loser is whichever of the two is not the winner; if the winner is not the attacker, the
  // attacker is taken off.
  removeSoldier(fight->winUserId == fight->atkUserId ? fight->defUserId : fight->atkUserId, true);
}

void CGVGFortress::playAttackAnimi() {
  // A shot that comes while one is still playing is not shown.
  if (towerAttackAnimi_) return;
  towerAttackAnimi_ = effect("guozhan_jiantagongji", "animation", {0.5f, 0.8f}, false);
  towerAttackAnimi_->setListener([this](const SkeletonEvent& event) {
    if (event.type == SkeletonEvent::End) towerAttackAnimi_->remove();
  });
}

void CGVGFortress::doSpringEffect(const Value& endTime) {
  if (endTime.num() <= Tools->getTime()) return;
  // A further push while the effect runs only moves its end; step removes it once that time is
  // reached.
  springEndTime_ = endTime.num();
  if (!springAddAnimi_) springAddAnimi_ = effect("GuoZhan_ZhongYangPingYuan", "animation", {0.5f, 0.1f});
}

void CGVGFortress::refreshMeetAction(int64_t endTime) {
  if (endTime <= Tools->getTime()) return;
  meetEndTime_ = endTime;
  if (meetFlag_) return;
  meetFlag_ = extras_->add(make<Image>("WorldWar_jd_zhao.png"));
  meetFlag_->setPosition({0.5f * size().w, 1.4f * size().h});
  const Vec2 up{0, 0.2f * size().h};
  // Up and down by the same amount, half a second each, so the flag does not drift: on a fortress
  // 100 high it swings between 140 and 160.
  meetFlag_->run(act::forever(act::sequence({act::moveBy(0.5f, up), act::moveBy(0.5f, up * -1)})));
}

void CGVGFortress::showChatBubble(const Value& line) {
  const bool low = id() == ent::fortressDefenseBaseCampId || id() == ent::fortressShouFangJiTan || id() == ent::fortressXiChengMen;  // at the map's edge
  map_.addChatBubble(*extras_, {0.5f * size().w, (low ? 0.2f : 1.2f) * size().h}, line);
}

// Moves

void CGVGFortress::showDestinationAni() {
  if (!destinationAniNode_) destinationAniNode_ = effect("guozhan_judiankeyidong", "fire", {});
  // Chosen anew at each call: with a siege effect or meeting flag present it goes to 1.65, just
  // above the flag's highest point of 1.6.
  destinationAniNode_->setPosition({0.5f * size().w, (gongChengAnimiNode_ || meetFlag_ ? 1.65f : 1.38f) * size().h});
  destinationAniNode_->setVisible(true);
}

void CGVGFortress::hideDestinationAni() {
  if (destinationAniNode_) destinationAniNode_->setVisible(false);
}

void CGVGFortress::showMoveInfo(int64_t fromId) {
  const auto [slope, seconds] = GVGCommander->getMove(fromId, id());
  // The slope's text comes first, then the time with two decimals, so 12.5 seconds reads ",12.50秒"
  // after it.
  ui_.UIPanel.time->setText(slope + format(",%.2f秒", seconds));
  ui_.UIPanel.time->setVisible(true);
}

Ref<Node> CGVGFortress::addHead(const std::string& icon) {
  // Copies the first cell of the head list. The copy hangs under the extra node, so it goes with
  // the fortress unless the caller removes it earlier.
  const auto head = bound::add(*extras_, ui_.UIPanel.playerListView.cell(1));
  head.headPic->setPicture(resHelper->getHeadPic(icon));
  return head;
}
}  // namespace qel::ui
