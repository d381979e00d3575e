// What the head-up display of the war shows and does while a battle runs. The buttons only ask; what is shown follows the server's times.
#include "engine/Format.h"
#include "game/Data/CDataCenter.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CGVGBeKilled.h"
#include "game/Ui/War/CGVGBroadcastMsg.h"
#include "game/Ui/War/CGVGCallArmyConfirm.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
using namespace GVG;
namespace ent = config::EntityName;
/// Two skills that do the same, of the chancellor and of the marshal.
bool callsSouls(int64_t skill) { return skill == 6 || skill == 10; }
// Stops at zero, so a tick that comes late shows 0.0 and no negative time; 2340 ms reads 2.3.
std::string tenths(int64_t ms) { return format("%.1f", double(std::max<int64_t>(0, ms)) / 1000); }
}  // namespace

// Runs one countdown per label. counts_ is keyed by the label's address, so a second call for the
// same label replaces the first, whose ended is then never called. The end is asked for again on
// each tick, so a time that the server moves is followed while the countdown runs.
void CGVGCombat::countTo(const Ref<Text>& label, std::function<int64_t()> end, std::function<void()> ended) {
  auto& held = counts_[label.get()];
  removeUpdater(held);
  // The updater has to remove itself, but its handle is known only once continue_ has returned.
  // The lambda therefore shares a box that the next assignment fills.
  const auto ticker = std::make_shared<Ticker>();
  held = *ticker = continue_([=, this](int64_t now) {
    const int64_t left = end() - now;
    label->setText(tenths(left));
    if (left > 0) return;
    removeUpdater(*ticker);
    ended();
  }, COUNT_DOWN_INTERVAL_TIME);
}

// Skills

void CGVGCombat::updateItemCount() {
  ui.basePanel.skillPanel.skill1.num->setText(std::to_string(dataCenter->takeTotalTreasure(ent::xingjunfu)));
  ui.basePanel.skillPanel.skill2.num->setText(std::to_string(dataCenter->takeTotalTreasure(ent::qianggongfu)));
}

/// The first two skills that his offices give him.
void CGVGCombat::refreshSkills() {
  auto& panel = ui.basePanel.skillPanel;
  // Cleared first, so without an own soldier or an office both buttons end up hidden.
  skill3Id_ = skill4Id_ = 0;
  std::vector<int64_t> offices;
  if (const auto me = commander_->getSoldierMe()) {
    offices = me->data->officeIds;
    // The city office goes last, so skills of the other offices take the two places before it.
    if (me->data->cityOfficeId > 0) offices.push_back(me->data->cityOfficeId);
  }
  for (const int64_t office : offices) {
    const int64_t skill = Tools->takeConfig("config/Data/battle/WarOffSkill", office).num("skill");
    // Offices without a skill are passed over, and of the two soul skills only the first found
    // gets a button: offices giving 6, 10 and 4 in this order end as 6 and 4.
    if (!skill || (callsSouls(skill) && (callsSouls(skill3Id_) || callsSouls(skill4Id_)))) continue;
    if (!skill3Id_) skill3Id_ = skill;
    else if (!skill4Id_) skill4Id_ = skill;
  }
  const auto show = [](auto& button, int64_t skill) {
    button->setVisible(skill != 0);
    button.num->setVisible(false);
    button.ring->setVisible(false);
    if (!skill) return;
    button.icon->setPicture(resHelper->getGVGSkillIcon(skill));
    button.name->setText(Tools->takeConfig("config/Data/battle/WarSkill", skill).text("des"));
  };
  show(panel.skill3, skill3Id_);
  show(panel.skill4, skill4Id_);
  panel.skill1.icon->setPicture(resHelper->getItemByEntityId(ent::xingjunfu));
  panel.skill2.icon->setPicture(resHelper->getItemByEntityId(ent::qianggongfu));
  panel.skill1.name->setText("行军符");
  panel.skill2.name->setText("强攻符");
  panel.skill1.ring->setVisible(false);
  panel.skill2.ring->setVisible(false);
  updateItemCount();
}

// The ring and the buff start later, when the commander passes the server's message on to
// showSkillCD and showBuff.
void CGVGCombat::fireSkill(int64_t skillId) { ask("FireWarSkill", {{"cityId", commander_->data->cityId.value()}, {"id", skillId}}); }

// Empties a ring from full to nothing. The whole is the time left at the moment of the call, so a
// cooldown joined halfway still starts at 100 percent; with 8000 ms left then and 2000 ms now it
// stands at 25. An end already past hides the ring on the first tick, before anything is divided.
void CGVGCombat::runRing(const Ref<RadialBar>& ring, int64_t end) {
  auto& held = counts_[ring.get()];
  removeUpdater(held);
  const double total = double(Tools->getDuringTime(end));
  const auto ticker = std::make_shared<Ticker>();
  held = *ticker = continue_([=, this](int64_t now) {
    const double left = double(end - now);
    ring->setVisible(left > 0);
    if (left > 0) ring->setPercent(float(left / total * 100));
    else removeUpdater(*ticker);
  }, COUNT_DOWN_INTERVAL_PROGRESS);
}

// Cooldowns run in pairs. Either item skill starts both item rings from itemCd, and any other
// skill starts the rings of both offices from skillCd, as far as those places are filled.
void CGVGCombat::showSkillCD(const Value& body) {
  auto& panel = ui.basePanel.skillPanel;
  const int64_t skill = body["skillId"].num();
  if (skill == ent::gvgMoveSkillId || skill == ent::gvgAttackSkillId) {
    runRing(panel.skill1.ring, body["itemCd"].num());
    runRing(panel.skill2.ring, body["itemCd"].num());
    return;
  }
  if (skill3Id_) runRing(panel.skill3.ring, body["skillCd"].num());
  if (skill4Id_) runRing(panel.skill4.ring, body["skillCd"].num());
}

// Buffs

void CGVGCombat::showBuff(int64_t skillId, int64_t endTime, std::function<void()> ended) {
  // A buff takes the first unused widget. buffAvilable_ lists the places in use, not the free
  // ones, in the order of their start.
  const auto free = std::find_if(buffs_.begin(), buffs_.end(), [](auto& buff) { return !buff.used; });
  const auto place = size_t(free - buffs_.begin());  // without one it only ends in time
  const bool shown = free != buffs_.end();
  if (shown) {
    free->used = true;
    free->slot.icon->setPicture(resHelper->getGVGSkillIcon(skillId));
    free->slot->setVisible(true);
    buffAvilable_.push_back(place);
    refreshBuffShow();
  }
  const double total = double(Tools->getDuringTime(endTime));
  const auto ticker = std::make_shared<Ticker>();
  *ticker = continue_([=, this](int64_t now) {
    const double left = double(endTime - now);
    // This ring fills up while the cooldown rings empty: 3 of 10 seconds gone gives 30 percent.
    if (shown) buffs_[place].slot.ring->setPercent(float((total - left) / total * 100));
    if (left > 0) return;
    removeUpdater(*ticker);
    // The widget is given back and the row closed up before ended is told.
    if (shown) {
      buffs_[place].used = false;
      buffs_[place].slot->setVisible(false);
      std::erase(buffAvilable_, place);
      refreshBuffShow();
    }
    ended();
  }, COUNT_DOWN_INTERVAL_PROGRESS);
}

/// Buffs stand in a row in the order in which they started.
void CGVGCombat::refreshBuffShow() {
  // The buff at position i of the row moves to the home of widget i, whichever widget it uses
  // itself. When the first of two buffs ends, buffAvilable_ is {1}, and widget 1 moves to the home
  // of widget 0.
  for (size_t i = 0; i < buffAvilable_.size(); i++) buffs_[buffAvilable_[i]].slot->setPosition(buffs_[i].home);
}

// The national army

void CGVGCombat::askForArmy() { add(::make<CGVGCallArmyConfirm>(*this), Level::Window); }
// The button begins to count only when the server's message comes back through refreshCallArmy.
void CGVGCombat::clickCallArmyBtn() { sendProtocol("CallArmy", {{"cityId", commander_->data->cityId.value()}}); }

void CGVGCombat::refreshCallArmy(const Value& body) { countArmy(body["arriveTime"].num(), true); }
void CGVGCombat::refreshArmyArrive(const Value& body) { countArmy(body["liveTime"].num(), false); }

/// Its way, then its stay.
void CGVGCombat::countArmy(int64_t endTime, bool onItsWay) {
  // An end already past leaves the button as it stands.
  if (endTime <= Tools->getTime()) return;
  auto& button = ui.basePanel.skillPanel.callArmyBtn;
  button->setVisible(true);
  onItsWay ? CTools::setGray(*button) : CTools::removeGray(*button);
  // Both phases count on the same label, so the arrival replaces the countdown of the way. If the
  // way ends first, the label keeps its 0.0 until the arrival is reported; only the end of the
  // stay clears it.
  countTo(button.text, [endTime] { return endTime; }, [&button, onItsWay] {
    if (!onItsWay) button.text->setText("");
  });
}

// Food, troops and marches

void CGVGCombat::refreshFoodBtns() {
  const auto me = commander_ ? commander_->getSoldierMe() : nullptr;
  if (!me || me->isWatching()) return;
  const auto at = commander_->getMeCurFortress();
  // Without a current fortress this is false, so the refill button hides and a unit with food
  // reads as fully loaded.
  const bool stores = at && commander_->getIfCanResumeArmy(at->id());
  auto& unload = ui.basePanel.unload_btn;
  auto& enrich = ui.basePanel.enrich_btn;
  unload->setVisible(me->data->troopType == TroopType::ZI_ZHONG_YING);
  unload.info->setText(me->data->food <= 0 ? "空 车" : stores ? "卸 粮" : "满 载");
  enrich->setVisible(stores);
  // The soldier is looked up on each tick, because the countdown may outlast him or the commander.
  // Zero then ends it at once.
  const auto again = [this]() -> int64_t {
    const auto me = commander_ ? commander_->getSoldierMe() : nullptr;
    return me ? int64_t(me->data->resumeArmyCd) : 0;
  };
  const auto ready = [&enrich] { enrich.info->setText("补 兵"); };
  if (!stores) return;
  if (Tools->getDuringTime(again()) > 1) countTo(enrich.info, again, ready);
  else ready();
}

// The roads are redrawn at the end because refreshMoveLinesAndTips draws none while the cooldown
// lasts.
void CGVGCombat::doMoveCd(int64_t endTime) {
  auto& row = ui.basePanel.headPanel.moveCD;
  row->setVisible(true);
  countTo(row.time, [endTime] { return endTime; }, [this, &row] {
    row->setVisible(false);
    if (commander_) commander_->refreshMoveLinesAndTips();
  });
}

// The player's own troops

void CGVGCombat::refreshMeHP() {
  if (const auto me = commander_->getSoldierMe()) ui.basePanel.headPanel.HPBarbkg.HPBar->setPercent(float(me->data->armyPercent));
}

// Called after a win as well as after a death. A living player only has his bar redrawn; a dead
// one also gets the frame that counts to his revival.
void CGVGCombat::refreshMeCombat() {
  refreshMeHP();
  const auto me = commander_->getSoldierMe();
  auto& frame = ui.basePanel.headPanel.head.dead_frama;
  if (!me || me->bAlive()) return;
  frame->setVisible(true);
  const auto back = [this]() -> int64_t {
    const auto me = commander_ ? commander_->getSoldierMe() : nullptr;
    return me ? int64_t(me->data->reliveCd) : 0;
  };
  countTo(frame.time, back, [this, &frame] {
    frame->setVisible(false);
    ui.basePanel.headPanel.moveCD->setVisible(false);
    if (commander_) commander_->refreshMoveLinesAndTips();
  });
}

// While the window is open a further death is not shown, so it keeps the first one.
void CGVGCombat::showMeDead(const Value& death) {
  if (!opened<CGVGBeKilled>(*this)) add(::make<CGVGBeKilled>(death), ZORDER::BE_KILLED);
}

// The banner node is made on first use and kept in broadCast_, so later banners go to the same
// node.
void CGVGCombat::showBroadCast(const Value& banner) {
  if (!broadCast_) broadCast_ = add(::make<CGVGBroadcastMsg>(), ZORDER::BROADCAST_MSG);
  broadCast_->show(banner);
}
}  // namespace qel::ui
