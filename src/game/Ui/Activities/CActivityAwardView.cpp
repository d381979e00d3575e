/*
 * Asks the server for the waiting awards as soon as it is made, and offers the first of them. If
 * none waits, the city is told 0 and only a closing button remains. A claim's answer carries the
 * new status, which goes to the city in the same way.
 */
#include "game/Ui/Activities/CActivityAwardView.h"

#include "game/Logic/Logic.h"
#include "game/Ui/MainCity/CMainCityLayer.h"

namespace qel::ui {
static const AtStart built([] { addScreen("ActivityAward", plain<CActivityAwardView>); });

CActivityAwardView::CActivityAwardView() {
  sendProtocol("GetAllAwardActivity", {}, [this](const CSockMessage& reply) {
    const Value& waiting = reply.body["activityList"];
    if (waiting.size()) return offerAward(waiting.at(0));
    tellCity(0);
    tell("没有可领取的奖励!");
    offer("关闭");
  });
}

void CActivityAwardView::offerAward(const Value& award) {
  setTitle(award["actName"].text());
  show(awardsOf(award["itemList"]));
  // The id is captured by itself because `award` is part of a reply that needn't last until the
  // press.
  offer("领取", [this, actId = award["actId"]](Button& button) {
    pay(button, "GainActivityAward", {{"actId", actId}}, [this](const CSockMessage& reply) {
      showTaken();
      tellCity(reply.body["status"].num());
    });
  });
}

void CActivityAwardView::tellCity(int64_t status) {
  Logic->GetAwardActivityStatus = status;
  // The status is stored first, so it is kept even when no city is there to show it.
  if (const auto city = Logic->getMainCityParameterObject().as<CMainCityLayer>()) city->checkActivityAward();
}
}  // namespace qel::ui
