/*
 * Shows the fiefs around one war city. The constructor picks the panel and the range of ids for
 * the city's type and lays a button over each drawn spot. The answer to GetCityFiefList then fills
 * in the holders and sets the player's mark. Events either ask again or only repaint the mark, and
 * collecting works through flags shared with Logic and KingData. Looking up a spot rests on panel_
 * and first_, so both must be set before spot() is called.
 */
#include "game/Ui/WorldMap/CBigMapFief.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SoundService.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/SpotButton.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/WorldMap/CFieldsByUsersList.h"
#include "game/Ui/WorldMap/CFiefUILayer.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
CBigMapFief::CBigMapFief(int64_t cityId) : cityId_(cityId) {
  auto& map = ui.fiefMapScrollView.mapbkg;
  const struct {
    Ref<Node> panel;
    int64_t first, last;
  } kinds[] = {{map.capitalPanel, 1, 22}, {map.cityPanel, 23, 38}, {map.miniPanel, 39, 56}, {map.insidePanel, 57, 78}, {map.luoyangPanel, 79, 99}};
  // Types count from 1, and clamping sends a value outside 1 to 5 to the nearest kind: type 0 gets
  // capitalPanel with fiefs 1 to 22, type 7 gets luoyangPanel with 79 to 99.
  const auto& kind = kinds[size_t(std::clamp<int64_t>(world::city(cityId).num("type"), 1, 5) - 1)];
  panel_ = kind.panel;
  first_ = kind.first, last_ = kind.last;
  panel_->setVisible(true);
  for (int64_t id = first_; id <= last_; id++) {
    // The drawn button only lends its position to the SpotButton. Casting to a reference throws if
    // the layout has another kind of node here.
    auto& drawn = dynamic_cast<Button&>(*spot(id).child("fied_btn"));
    drawn.setVisible(false);
    const std::string picture = "WW_estate_" + std::to_string(Tools->takeConfig("config/Data/battle/Fief", id).num("color")) + ".png";
    const auto button = spot(id).add(::make<SpotButton>(picture, [this, id, picture] { openFief(id, picture); }), -1, "fief_" + std::to_string(id));
    button->setPosition(drawn.position());
  }
  mine_.bind(bound::child(*panel_, "locationPanel"));
  mine_.bkg.pic->setKeepSize(true);
  mine_.bkg.pic->setPicture(resHelper->getMyHeadPic());
  mine_.collect_btn->onClick([this] { collect(); });
  add(::make<CFiefUILayer>(cityId, *this), Level::Bar);

  // Only a change with a truthy "enter" asks for the holders again; CFiefUILayer takes its counts
  // from the same event.
  listen("updateCityOrFief", [this](const Value& change) {
    if (change["enter"].truthy()) DoData();
  });
  listen("refreshLocation", [this] { DoData(); });
  listen("FiefResEvent", [this] { refreshFiefLocation(); });
  DoData();
}

// Spots are numbered from 1 within each panel while ids run on from kind to kind: with first_ at
// 23, fief 25 is the node "fied3".
Node& CBigMapFief::spot(int64_t fiefId) const { return bound::child(*panel_, ("fied" + std::to_string(fiefId - first_ + 1)).c_str()); }

void CBigMapFief::DoData() {
  sendProtocol("GetCityFiefList", {{"cityId", cityId_}}, [this](const CSockMessage& reply) { refreshUI(reply.body["fiefs"]); });
}

void CBigMapFief::refreshUI(const Value& fiefs) {
  std::map<int64_t, std::string> holders;
  for (auto& fief : fiefs.items()) holders[fief["fiefId"].num()] = fief["userName"].text();
  for (int64_t id = first_; id <= last_; id++) {
    const auto fief = bound::as<config::parts::fiefSpot>(spot(id));
    // holders[id] makes an empty entry for a fief the answer left out, so an absent fief and one
    // without a name read alike.
    fief.titlebkg.userName->setText(holders[id].empty() ? "无人占领" : holders[id]);
  }
  refreshFiefLocation();
  ui.fiefMapScrollView.mapbkg->setVisible(true);
  ui.ground->setVisible(false);  // it stood for the land until now
  // Jumps on the first answer only; later refreshes leave the map where the player has dragged it.
  if (!std::exchange(asked_, true)) ui.fiefMapScrollView->jumpTo(Vec2{50, 50});
}

void CBigMapFief::refreshFiefLocation() {
  const int64_t own = KingData->BaseInfoData->fiefId;
  // The range matters as much as the city: spot(own) below would look for a node the panel doesn't
  // have if the id were of another kind.
  mine_->setVisible(world::isMine(cityId_) && own >= first_ && own <= last_);
  if (!mine_->visible()) return;
  mine_->setPosition(spot(own).position());
  mine_.collect_btn->setVisible(Logic->getFiefResEvent());
}

void CBigMapFief::openFief(int64_t fiefId, const std::string& picture) {
  sendProtocol("GetFief", {{"cityId", cityId_}, {"fiefId", fiefId}}, [this, picture](const CSockMessage& reply) {
    // Checked when the answer arrives, not at the touch, so two quick touches don't lay two lists
    // over each other.
    if (!list_) list_ = putOver(this, ::make<CFieldsByUsersList>(reply.body, picture));
  });
}

void CBigMapFief::collect() {
  if (world::isWartime()) return void(CSystemTips::create("城池战火重燃，战事紧急，请主公等待国战结束后再来处理封地事务！"));
  if (!Logic->getFiefResEvent()) return void(CSystemTips::create("当前没有封地资源可领取！"));
  pay(*mine_.collect_btn, "GainFiefResource", Value::table(), [this](const CSockMessage& reply) {
    const Value& got = reply.body;
    std::string text = "恭喜您，获得";
    if (got.has("silver")) text += got["silver"].toText() + "银币";
    if (got.has("ticket")) text += ", 选票 " + got["ticket"].toText();
    CSystemTips::create(text);
    if (soundLoader) soundLoader->playByKey("effect_coins");
    // Cleared before refreshFiefLocation(), which reads this flag to decide whether the button
    // still shows.
    Logic->setFiefResEvent(false);
    refreshFiefLocation();
    KingData->redPointBigMap.fengdi = false;
    eventManager->sendEvent("refreshRepoint");
  });
}

void CBigMapFief::scrollToMyFief() {
  auto& view = *ui.fiefMapScrollView;
  const float scale = view.inner().scaleX();
  const Size screen = view.size(), own = ui.fiefMapScrollView.mapbkg->size(), map{own.w * scale, own.h * scale};
  // Clamping gives a player without a fief here the nearest end of the range, so there is always a
  // spot to scroll to.
  const Vec2 at = spot(std::clamp<int64_t>(KingData->BaseInfoData->fiefId, first_, last_)).position() * scale;
  // Turns an offset into a percentage of the way the map can scroll: 250 of 1000 gives 25, a
  // negative offset 0. A map no larger than the view has no way to go and gives 0 without
  // dividing.
  const auto share = [](float offset, float way) { return way > 0 ? std::clamp(offset, 0.f, way) / way * 100 : 0; };
  // Height is measured from the opposite edge: on a map 1000 high in a view of 400, a spot at 700
  // gives 1000 - 700 - 200 = 100 of 600, about 17 percent.
  view.scrollTo(Vec2{share(at.x - screen.w / 2, map.w - screen.w), share(map.h - at.y - screen.h / 2, map.h - screen.h)}, 0.8f);
}
}  // namespace qel::ui
