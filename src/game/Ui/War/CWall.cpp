/*
 * Shows a wall being hit and falling. DoResponseAttack scrolls the map to the wall, takes the loss
 * off its strength, and lets a number rise while the bar runs to its new value. The bar's callback
 * then either hides the bar or calls boom. Animations hold copies of the mission for as long as
 * they need it.
 */
#include "game/Ui/War/CWall.h"

#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/Text.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/War/CCommander.h"

namespace qel {
CWall::CWall(std::shared_ptr<data::CCombatUnitData> data, CTeam& team, const config::parts::fightingWall& node)
    : data_(std::move(data)), team_(team), node_(node), numberStart_(node.HPModify->position()) {
  node_->setVisible(true);
  node_->setOpacity(255);
  node_.HPBarBKG->setVisible(false);
  node_.HPModify->setVisible(false);
  node_.HPBarBKG.HpBar->setPercent(100);
}

void CWall::DoResponseAttack(const data::CActionData& loss, const Mission& mission, const CHero&) {
  if (team_.isAttack()) team_.commander().scrollMapToLeftWall();
  else team_.commander().scrollMapToRightWall();
  const bool lost = loss.lost > 0;
  if (lost) data_->nowArmyNum -= loss.lost;

  const auto number = node_.HPModify;
  number->setLook(lost ? "loss" : "gain");
  number->setText((lost ? "-" : "+") + std::to_string(loss.lost));
  // The number is put back to its start because a rise cut short by the next hit would leave it
  // higher each time.
  number->setPosition(numberStart_);
  number->setVisible(true);
  number->stopActions();
  // The empty call is there for its capture: it holds the mission until the number has risen and
  // gone.
  number->run(act::sequence({act::easeOut(act::moveBy(1, {0, 50}), 2), act::hide(), act::call([mission] {})}));

  node_.HPBarBKG->setVisible(true);
  node_.HPBarBKG.HpBar->runTo(percentOf(double(data_->nowArmyNum), double(data_->totalArmyNum)), 0.8f, life_.guard([this, mission] {
    // Strength is tested when the bar calls back and not at the blow, so losses that came in
    // meanwhile count too.
    if (data_->nowArmyNum <= 0) boom(mission);
    else node_.HPBarBKG->run(act::sequence({act::delay(0.4f), act::hide()}));
  }));
}

void CWall::boom(const Mission& mission) {
  node_.HPBarBKG->setVisible(false);
  const auto blast = node_->add(make<Skeleton>("effect_plist/WW_booom.json"), 3);
  blast->setPosition({node_->size().w / 2, node_->size().h * 0.4f});
  blast->setScale(2.2f);
  blast->play("ww_fortress_change");
  // The blast is a child of the wall's node, so that node may be hidden no sooner than the blast's
  // End. Until then the listener keeps the mission.
  blast->setListener([wall = Ref<Node>(node_), blast, mission](const SkeletonEvent& event) {
    if (event.type != SkeletonEvent::End) return;
    wall->setVisible(false);
    blast->remove();  // and the action with it
  });
  // The picture is gone after 0.4 seconds, under cover of the blast in front of it.
  node_.picture->run(act::sequence({act::delay(0.15f), act::fadeOut(0.25f)}));
}
}  // namespace qel
