/*
 * Lets the player pick which of his three armies goes to a target tile, with the state, strength,
 * speed and marching time of each. The constructor fills the rows: getArmyOutTime() gives the time
 * at ordinary speed, which is then divided by the army's own speed and the changes common to all.
 * A click looks the army up again and sends the order. Other windows get here through the
 * goldWindows::selectArmy hook, filled at start-up.
 */
#include "game/Ui/GoldMine/CSelectArmyLayer.h"

#include <cmath>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/GoldWindows.h"

namespace qel::ui {
static const AtStart joined([] { goldWindows::selectArmy = [](const CTileData& target) { goldWindows::open<CSelectArmyLayer>(target); }; });

namespace {
/// How much faster all armies march: slower near another country's camp, faster with the king's pill.
double speedChange(int64_t basePoint) {
  // A fraction that is added to an army's speed: a camp that slows by 20 percent and a pill of 50
  // percent give 0.3.
  double change = 0;
  if (goldMap && goldMap->isWithinCountry(basePoint)) change -= Tools->takeConfig("config/Data/battle/GoldBrigandConfig", 1).real("inverseMoveSpeed") / 100;
  const auto& king = *KingData->BaseInfoData;
  // The pill needs an item and time left on it; if either is missing, only the camp counts.
  if (!king.iconItemId || Tools->getDuringTime(king.iconItemEndTime) <= 0) return change;
  const Row effect = Tools->takeConfig("config/Data/main/EntityEffect", std::to_string(king.iconItemId) + ",1,GOLD_MINE_SPEED");
  return change + (effect ? Tools->takeConfig("config/Data/main/EffectDefine", effect["effId"]).real("para1") / 100 : 0);
}
}  // namespace

CSelectArmyLayer::CSelectArmyLayer(const CTileData& target) : target_(target) {
  constexpr const char *names[] = {"主力部队", "副将部队", "预备部队"}, *attributes[] = {"100%属性", "70%属性", "30%属性"};
  constexpr const char* states[] = {"待命", "驻守", "行军", "重伤"};
  setName("SelectArmyLayer");  // the guide looks for it
  const auto me = gold::me();
  const double change = me ? speedChange(me->pointId) : 0, bonus = gold::getGoldMineConfig().real("threeSpeed") / 100;
  for (int64_t type = 1; type <= 3; type++) {
    const auto& row = ui.bkgPanel.armyPanel.Army(int(type));
    const auto army = gold::myArmy(type);
    row.type->setPicture(gold::typePicture(type));
    row.name->setText(names[type - 1]);
    row.attr->setText(attributes[type - 1]);
    row.btn->setEnabled(army != nullptr);
    // An army the player doesn't have keeps its name and type in the row, but its button stays
    // disabled.
    if (!army) continue;
    const auto state = gold::stateOf(*army);
    // A badly hurt army is shown with 0, whatever percentage its record still holds.
    const int64_t strength = state == gold::State::Hurt ? 0 : int64_t(army->armyPercent);
    const double speed = type == 3 ? 1 + bonus : 1;
    row.statebkg.info->setPicture(gold::statePicture(state));
    // The words are indexed by the state, so their order must follow the values of gold::State.
    row.statebkg.word->setText(states[int(state)]);
    row.HPbkg.HPBar->setPercent(float(strength));
    row.HPbkg.num->setText(std::to_string(strength) + "%");
    row.speedbkg.info->setText(std::to_string(std::lround(speed * 100)) + "%速度");
    // Bonus and change are added up before dividing. For 360 seconds, a third army with a bonus of
    // 0.5 and a change of 0.3 needs 360 / 1.8 = 200, and a quarter of that, 50, to a food tile.
    // The speed shown above leaves the change out.
    const double time = getArmyOutTime() / (speed + change) / (target.type == GOLD::TILE_TYPE::FOOD ? 4 : 1);
    row.timebkg.info->setText(Tools->toTimeMS(time).text);
  }
}

/// Seconds from the player's base to the target for an army of ordinary speed.
double CSelectArmyLayer::getArmyOutTime() const {
  constexpr int64_t kSpeedCharm = 3;
  const auto me = gold::me();
  // A point's last two digits are its row, the two before them its column: 1234 is column 12, row
  // 34.
  const auto column = [](int64_t point) { return double(point / 100 % 100); };
  const auto row = [](int64_t point) { return double(point % 100); };
  const double distance = std::hypot(column(target_.id) - column(me->pointId), row(target_.id) - row(me->pointId));
  // The exponent makes long ways cheaper in proportion: a distance of 32 counts as 16, one of 1 as
  // 1.
  const double time = std::pow(distance, 0.8) * gold::getGoldMineConfig().real("armyOutParm");
  const auto charm = me->buffList.get(kSpeedCharm);
  if (!charm || Tools->getDuringTime(charm->endTime) <= 0) return time;
  // The charm shortens the time itself and doesn't add to the speed: 25 percent turn 200 seconds
  // into 150.
  return time * (1 - Tools->takeConfig("config/Data/main/GoldBuff", kSpeedCharm).real("percent") / 100);
}

/// The march itself comes by a push, which the map takes.
void CSelectArmyLayer::assignTroop(int64_t armyType) {
  // Looked up anew, since the armies may have changed while the window was open. If it is gone,
  // nothing is sent and the window stays.
  const auto army = gold::myArmy(armyType);
  if (!army) return;
  messageManager->sendProtocol("ArmyOut", {{"pos", army->pos.value()}, {"targetPointId", target_.id}, {"goldMineId", GoldMineWarData->goldMineId.value()}});
  remove();
}

void CSelectArmyLayer::OnBtnClick(Button& sender) {
  for (int type = 1; type <= 3; type++)
    if (ui.bkgPanel.armyPanel.Army(type).btn == &sender) return assignTroop(type);
}
}  // namespace qel::ui
