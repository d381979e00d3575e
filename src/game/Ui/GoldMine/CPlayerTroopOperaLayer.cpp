/*
 * Opens beside a marching army and offers to speed it up or turn it round. The constructor works
 * out prices, refund and labels once, from the state of the march at that moment. goesHome_
 * decides what the second button means: an army on its way to its owner's base is brought there at
 * once for a price, any other is called back. A click sends the matching request and closes the
 * window.
 */
#include "game/Ui/GoldMine/CPlayerTroopOperaLayer.h"

#include <cmath>

#include "game/Tools/Tools.h"
#include "game/Ui/GoldMine/CGoldMap.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"
#include "game/Ui/GoldMine/GoldRules.h"

namespace qel::ui {
using namespace GOLD;

namespace {
constexpr int64_t kRecall = 120000, kSpeedUp = 300000;  // no longer on the way than this; at least so much left
constexpr Vec2 kBeside{100, 0};

/// The price of the next speed-up of a march.
std::string nextCost(const Row& config, int64_t bought) {
  // Prices are separated by colons, one for each speed-up, and the last holds for all later ones:
  // with "10:20:40" the first costs 10, the sixth 40.
  const auto costs = CTools::split(config.text("fastCosts"), ":");
  return costs[size_t(std::clamp<int64_t>(bought, 0, int64_t(costs.size()) - 1))];
}
}  // namespace

CPlayerTroopOperaLayer::CPlayerTroopOperaLayer(const CPlayerTroop& troop) : pos_(troop.data->pos) {
  auto& panel = ui.bkgPanel;
  const auto& army = *troop.data;
  const Row config = gold::getGoldMineConfig();
  const int64_t now = Tools->getTime();
  goldWindows::placeAt(*panel, goldMap->worldFromNode(troop.getPos().value_or(Vec2()) + kBeside));
  panel.Army_type.info->setPicture(gold::typePicture(army.armyType));
  panel.faster_btn.title->setText("加速" + config.text("xMinute") + "分钟");
  panel.faster_btn.cost.info->setText(nextCost(config, army.fastNum));
  if (army.endime - now < kSpeedUp) {
    CTools::setGray(*panel.faster_btn);
    panel.faster_btn.cost->setVisible(false);
  }

  const auto owner = troop.getOwnerUser();
  // The test with given() keeps an owner without a base from counting as the goal.
  goesHome_ = owner && owner->data->pointId.given() && owner->data->pointId == army.pointId;
  if (goesHome_) {
    panel.quit_btn.title->setText("立即返回");
    panel.quit_btn.cost->setText("消耗" + config.text("fiexdCash") + "元宝");
    return;
  }
  const auto target = goldMineWar->getPlayer(goldMineWar->getTileManager().getTileData(army.pointId).linkId);
  // The tile's link alone is not enough: the brigand must have this very point as his own.
  const bool brigand = target && target->data->pointId == army.pointId && target->is(USER_TYPE::BRIGAND);
  const double ratio = GoldMineWarData->sts == CONTEST::RUNS ? 0.5 : 1;
  const double cost = brigand ? double(config.num("npcArmyOutCost")) : ratio * double(config.num("armyOutCost"));
  panel.quit_btn.title->setText("撤回");
  // Rounded up to whole orders. A cost of 5, halved while the contest runs, with 50 percent back
  // makes 1.25, so 2 are shown.
  panel.quit_btn.cost->setText("返还" + std::to_string(int64_t(std::ceil(cost * double(config.num("backCosPercent")) / 100))) + "军令");
  const int type = troop.getMoveType();
  // Bought time counts as time on the way: after 30 seconds and a speed-up of 300 the march is
  // past the 120 allowed, and the refund is hidden.
  const bool late = now + troop.getFastTime() - army.startTime > kRecall;
  panel.quit_btn.cost->setVisible(!late && type != goldConstant::TroopMoveToType::FRIEND && type != goldConstant::TroopMoveToType::FOOD);
  if (late) CTools::setGray(*panel.quit_btn);
}

void CPlayerTroopOperaLayer::OnBtnClick(Button& sender) {
  Value body{{"pos", pos_}, {"goldMineId", goldMineWar->getGoldMineId()}};
  const bool faster = ui.bkgPanel.faster_btn == &sender;
  // Speeding up and the return at once share one request and differ by type 1 or 2; calling back
  // has its own and carries none.
  if (faster || goesHome_) body.set("type", faster ? 1 : 2);
  sendProtocol(faster || goesHome_ ? "FastArmyOut" : "CancelArmyOut", body);
  remove();
}
}  // namespace qel::ui
