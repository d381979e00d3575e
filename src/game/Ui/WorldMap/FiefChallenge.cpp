/*
 * Leads a challenge through up to two questions to the request and then writes the answer into the
 * shared records. Each callback carries a copy of the whole struct, because callers use a
 * temporary that is gone before the player answers. The asker and the view are held by reference
 * and must still exist by then.
 */
#include "game/Ui/WorldMap/FiefChallenge.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/Prices.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
namespace {
int64_t grade(int64_t fiefId) { return Tools->takeConfig("config/Data/battle/Fief", fiefId).num("color"); }
}  // namespace

void FiefChallenge::begin() const {
  const auto& king = *KingData->BaseInfoData;
  const int64_t own = grade(king.fiefId), other = grade(view["fiefId"].num());  // the lower, the richer
  // Goes on without a warning if there is nothing to lose: own 4 against other 2 passes, 2 against
  // 4 warns, and 2 against 2 warns only with warnsAtEqual.
  if (!king.fiefId || own > other || (own == other && !warnsAtEqual)) return askForPrice();
  CConfirmDialog::create({.text = "您在" + world::cityName(king.cityId) + "占据着一块更加富饶的封地，占据新的封地将自动放弃原封地，是否确认？",
                          .callback =
                              [challenge = *this](bool yes) {
    if (yes) challenge.askForPrice();
  },
                          .parent = &asker});
}

void FiefChallenge::askForPrice() const {
  // With no paid challenge left either, there is no price to ask for and the request goes out
  // unpaid.
  if (view["freeNum"].num() > 0 || view["num"].num() <= 0) return send(false);
  const auto prices = Tools->takeConfig("config/Data/main/SysPara", "FIEF_ENTER_COST").ids("paraValue");
  // The price depends on the paid challenges already used: totalNum 5 and num 3 make 2.
  const int64_t price = nextPrice(prices, view["totalNum"].num() - view["num"].num());
  CConfirmDialog::create({.text = "是否花费" + std::to_string(price) + "元宝进行一次付费挑战？", .callback = [challenge = *this](bool yes) {
    if (yes) challenge.send(true);
  }, .parent = &asker});
}

void FiefChallenge::send(bool paid) const {
  asker.pay(*button, "PkFief", {{"cityId", view["cityId"]}, {"fiefId", view["fiefId"]}, {"pos", pos}},
            [challenge = *this, paid](const CSockMessage& reply) { challenge.take(reply.body, paid); });
}

void FiefChallenge::take(const Value& reply, bool paid) const {
  const char* count = paid ? "num" : "freeNum";
  // Never falls below 0, even if the request went out with no free challenge left.
  view.set(count, std::max<int64_t>(0, view[count].num() - 1));
  // The whole list of holders gives way to this one entry.
  if (reply.has("my")) view.set("users", Value::list({reply["my"]}));
  const bool won = reply["enter"].truthy();
  if (won) {
    auto& king = *KingData->BaseInfoData;
    king.fiefId = reply["fiefId"].num();
    king.cityId = reply["cityId"].num();
    Logic->setFiefResEvent(false);  // this one has yet to earn something
    KingData->redPointBigMap.fengdi = false;
    eventManager->sendEvent("refreshRepoint");
    eventManager->sendEvent("changeCity", king.cityId.value());
  }
  // The fight and the news are read before done(), which may close the asking window; after it
  // neither the reply nor the view is touched.
  const std::string fight = reply["combatId"].toText();
  const Value news{{"enter", won}, {"freeNum", view["freeNum"]}, {"num", view["num"]}};
  if (done) done(won);
  eventManager->sendEvent("updateCityOrFief", news);
  if (!fight.empty()) Logic->enterCombat(fight);
}
}  // namespace qel::ui
