/*
 * Keeps one bubble in step with the store of its building and collects the contents on a tap.
 * Messages at the layer call checkState, which works out the state from BaseInfoData, and
 * updateView turns it into visibility, picture and button. A tap on either button goes through
 * doGain to the server, and the reply leads back to checkState.
 */
#include "game/Ui/MainCity/Buildings/CBuildGainRes.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CGainItemsEffect.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;

namespace {
/// What the builders' hall may yield, by the server's number: its entity, and the pictures that fly.
struct Yield {
  int64_t type, entId;
  int flies = 0;
};
// The last entry leaves `flies` at 0: it has a picture, but nothing flies when it is collected.
constexpr Yield kYields[] = {
    {1, ent::tongbi, CGainItemsEffect::Copper}, {6, ent::mucai, CGainItemsEffect::Wood}, {3, ent::yuanbao, CGainItemsEffect::Ingots}, {2, ent::jianghun}};

Yield yieldOf(int64_t entId, int64_t resType) {
  // Only the hall's yield varies with the server's number. The market is fixed to 1 and any other
  // building to 6.
  if (entId != ent::jianzhugong) resType = entId == ent::shichang ? 1 : 6;
  for (auto& yield : kYields)
    if (yield.type == resType) return yield;
  // An unlisted number gives entity 0, which makes updateView hide the picture and doGain skip the
  // effect.
  return {resType, 0};
}
}  // namespace

CBuildGainRes::CBuildGainRes(CMainCityLayer& layer, int64_t entId, const config::parts::bubble& panel) : layer_(layer), build_entId_(entId), panel_(panel) {
  panel_.comm_btn->onClick([this] { doGain(); });
  panel_.full_btn->onClick([this] { doGain(); });
  // The handlers keep `this`, so the object must stay at its address for as long as the layer can
  // deliver messages.
  for (const char* message : {"ResourceEvent", "FreshCastleDataRes"}) layer.registerCmd(message, [this] { checkState(); });
}

CBuildGainRes::State CBuildGainRes::state() const {
  const auto& king = *KingData->BaseInfoData;
  if (build_entId_ == ent::jianzhugong) return king.casRes > 0 ? Some : Empty;
  const bool market = build_entId_ == ent::shichang;
  const auto& store = market ? king.casMoney : king.casBronze;
  const auto& limit = market ? king.moneyLimit : king.bronzeLimit;
  // Empty is tested first, so a store of 0 with a limit of 0 isn't Full. Without a given limit a
  // store with contents stays at Some.
  return store <= 0 ? Empty : limit.given() && store >= limit ? Full : Some;
}

void CBuildGainRes::checkState() {
  // The hall is redrawn every time, because its resource can change while the state remains Some.
  if (std::exchange(state_, state()) != state_ || build_entId_ == ent::jianzhugong) updateView();
}

void CBuildGainRes::updateView() {
  panel_->setVisible(state_ != Empty && bool(dataCenter->checkBuildingUnlock(build_entId_)));
  // The number is remembered so that doGain lets fly what the bubble last showed.
  const Yield yield = yieldOf(build_entId_, resType_ = KingData->BaseInfoData->resType);
  for (auto& button : {panel_.comm_btn, panel_.full_btn}) {
    button.pic->setVisible(yield.entId != 0);
    button.pic->setKeepSize(true);
    if (yield.entId) button.pic->setPicture(resHelper->getResourceIcon(yield.entId));
  }
  panel_.comm_btn->setVisible(state_ != Full);
  panel_.full_btn->setVisible(state_ == Full);
}

void CBuildGainRes::doGain() {
  const char* request = build_entId_ == ent::shichang ? "GainMoney" : build_entId_ == ent::famuchang ? "GainBronze" : "GainBuilderResource";
  const int flies = yieldOf(build_entId_, resType_).flies;
  // `flies` is settled before the request, since checkState in the reply may already store the
  // next resType_.
  layer_.pay({panel_.comm_btn, panel_.full_btn}, request, {}, [this, flies] {
    const Vec2 start = layer_.nodeFromWorld(panel_->worldBox().middle());
    checkState();
    guide::done();
    if (flies) CGainItemsEffect::createSysEffect(layer_, start, flies);
  });
}
}  // namespace qel::ui
