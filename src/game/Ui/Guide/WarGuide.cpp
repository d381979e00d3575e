/*
 * Plays scripted guidance over a country war: speech boxes above the figures, flying labels,
 * emoji, banners and an unlock animation. The speaker's name in a row leads through speaker() to a
 * role, which getRoleBtn turns into a place on the combat map held by GVGCommander, and showDialog
 * puts the box there. repDesc fills the lines from war(), chosen by the player's country. The
 * timed effects end in showMessage, called through later() or by a timeline's event. initDialog
 * has to come before showDialog, and guideNewFunction before unLock, as each leaves the layout
 * that the other uses.
 */
#include "game/Ui/Guide/WarGuide.h"

#include "engine/layout/Timeline.h"
#include "engine/widgets/Image.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGSoldier.h"
#include "layouts/ui/freshGuide/WW_lose_Layer.h"
#include "layouts/ui/freshGuide/freshGuide_effect1_Node.h"
#include "layouts/ui/freshGuide/panfengDead_Layer.h"

namespace qel::ui {
namespace {
constexpr char kSheet[] = "createRole_1.png";
constexpr int64_t kDiaoChan = 10001, kPanFeng = 10002;  // soldiers of the script

/// What the player's country fights for; the first one for all others.
struct War {
  const char *city, *dijunzhu, *wojunzhu, *woducheng, *picture;
};
const War& war() {
  static constexpr War wars[] = {
      {"官渡", "曹操", "袁绍", "邺城", "tishi_guandu.png"},
      {"建邺", "吕布", "孙策", "柴桑", "tishi_jianye.png"},
      {"樊城", "刘备", "曹操", "许昌", "tishi_fancheng.png"},
      {"长沙", "孙策", "刘备", "襄阳", "tishi_chansha.png"},
      {"平原", "袁绍", "吕布", "下邳", "tishi_pingyuan.png"}};
  const int64_t country = KingData->BaseInfoData->countryId;
  // Country 3 gives 长沙 and 襄阳. Zero, a negative number or 5 and above takes the first row, so the
  // index stays within the five entries.
  return wars[country > 0 && country < 5 ? country : 0];
}

struct Speaker {
  const char *role, *head;
  float aside;  // of his box
};
// Hands out references, which is why both the table and the fallback are static.
const Speaker& speaker(const std::string& name) {
  static const std::map<std::string, Speaker> speakers{
      {"貂蝉", {"spDiaochan", "NPChead_diaochan.png", -80}}, {"name", {"spKing", "", 80}},
      {"潘凤", {"spPanFeng", "NPChead_panfeng.png", -25}},   {"士兵", {"spPanFeng", "NPChead_shibing.png", 75}},
      {"伏兵1", {"spFuBing1", "NPChead_shibing.png", 0}},    {"伏兵2", {"spFuBing2", "NPChead_shibing.png", 70}}};
  static const Speaker nobody{"", "NPChead_shibing.png", 0};
  const auto known = speakers.find(name);
  return known == speakers.end() ? nobody : known->second;
}
}  // namespace

WarGuide::WarGuide(int first) : CTutorialLayer(first) {
  CTools::loadTextureAndFrame(kSheet);
  listen("setClipStencil", [this] { closeHole(); });
}

std::string WarGuide::repDesc(std::string text) {
  // The search starts over after each replacement. It ends because no value contains a mark, and
  // for the same reason the order of the pairs doesn't matter.
  for (auto [name, value] : {std::pair{"#dijunzhu#", war().dijunzhu}, {"#city#", war().city}, {"#wojunzhu#", war().wojunzhu}, {"#woducheng#", war().woducheng}})
    for (size_t at = text.find(name); at != text.npos; at = text.find(name)) text.replace(at, std::string_view(name).size(), value);
  return text;
}

std::vector<std::string> WarGuide::split(const std::string& text, const std::string& separator) {
  // An empty separator would be found at the same place for ever, as `from` would never move on.
  if (text.empty() || separator.empty()) return {};
  std::vector<std::string> pieces;
  size_t from = 0;
  for (size_t at = text.find(separator); at != text.npos; from = at + separator.size(), at = text.find(separator, from))
    pieces.push_back(text.substr(from, at - from));
  // What follows the last separator is a piece too, even when empty: "a,b," split at "," gives
  // "a", "b" and "".
  pieces.push_back(text.substr(from));
  return pieces;
}

// Speakers

std::string WarGuide::getRoleID(const std::string& name) { return speaker(name).role; }
std::string WarGuide::getHeadPic(const std::string& name) { return name == "name" ? resHelper->getMyHeadRectPic() : speaker(name).head; }

std::optional<Vec2> WarGuide::getRoleBtn(std::string_view role) const {
  if (!GVGCommander) return {};
  auto& map = GVGCommander->map();
  // The ambushes have no soldier of their own to look up, so they stand in the middle of fortress
  // 7 or 3.
  for (auto [ambush, fortress] : {std::pair{"spFuBing1", 7}, {"spFuBing2", 3}})
    if (role == ambush) return nodeFromWorld(map.fortress(fortress)->worldBox().middle());
  // Every role but spKing and spDiaochan ends at kPanFeng here, also the empty one of an unknown
  // speaker.
  const auto* soldier = role == "spKing" ? GVGCommander->getSoldierMe() : GVGCommander->getSoldierByUserid(role == "spDiaochan" ? kDiaoChan : kPanFeng);
  if (!soldier) return {};
  return nodeFromWorld(map.modelPanel().worldFromNode(soldier->getMyPosition()));
}

void WarGuide::initDialog() { dialog = layouts::add<config::ui::freshGuide::NPCwords_Node>(*this); }

void WarGuide::speak(const Row& row) {
  CTutorialLayer::speak(row);
  // Without initDialog the base class's way of speaking stays as it is.
  if (dialog) showDialog();
}

void WarGuide::hide() {
  CTutorialLayer::hide();
  if (dialog) (*dialog)->setVisible(false);
}

void WarGuide::showDialog() {
  const std::string& name = row().text("name");
  auto& box = dialog->infoPanel;
  box.npc_name->setText(name == "name" ? KingData->BaseInfoData->userName.text() : name);
  box.headbkg.headpic->setPicture(getHeadPic(name));
  box.bkg2.info->setText(words(row()));
  // The box is centred on its position, so half its height lifts its lower edge to the speaker. If
  // he has no place on the map, the box shows where it last stood.
  if (const auto place = getRoleBtn(getRoleID(name))) (*dialog)->setPosition(setPosDialog(*place) + Vec2{0, box->size().h / 2});
  (*dialog)->setVisible(true);
  hideSpeech();
}

Vec2 WarGuide::setPosDialog(Vec2 place) const { return place + Vec2{speaker(row().text("name")).aside, 0}; }

// Effects

void WarGuide::later(float seconds, std::function<void()> then) { run(act::sequence({act::delay(seconds), act::call(std::move(then))})); }

Ref<Text> WarGuide::labelEffect(const std::string& text, Vec2 from, Vec2 to) {
  constexpr float kFly = 2, kStay = 3;
  const auto label = add(::make<Text>(repDesc(text)), 1);
  label->setFontSize(30);
  label->setWrap(450);
  label->setTextColor({255, 0, 0});
  label->setPosition(from);
  label->setOpacity(0);
  label->run(act::together({act::moveTo(kFly, to), act::fadeIn(kFly)}));
  // The label arrives after 2 seconds and the message follows at 3, so it can be read for one
  // second. It isn't removed here; the caller gets it back and decides.
  later(kStay, [this] { showMessage(); });
  return label;
}

void WarGuide::showEmoji(const std::vector<std::string>& roles) {
  constexpr float kStay = 2;
  for (auto& role : roles)
    if (const auto place = getRoleBtn(role)) {
      const auto picture = add(::make<Image>(row().text("desc") + ".png"), 1);
      picture->setPosition(*place + Vec2{0, picture->size().h});
      picture->run(act::sequence({act::delay(kStay), act::removeSelf()}));
    }
  later(kStay, [this] {
    showMessage();
    eventManager->sendEvent("guideNextStep", Value::list({0}));
  });
}

void WarGuide::GVGScroll(const Value& place) {
  eventManager->sendEvent("GVGGuideScroll", place);
  later(1, [this] { showMessage(); });
}

void WarGuide::showFailure(const std::string& kind) {
  Ref<Node> banner;
  if (kind == "panFengDead") {
    banner = layouts::add<config::ui::freshGuide::panfengDead_Layer>(*this, 1).bkgPanel;
  } else {
    // Every kind other than "panFengDead" ends here.
    const auto lost = layouts::add<config::ui::freshGuide::WW_lose_Layer>(*this, 1);
    lost.bkgPanel.infoPanel.bkg.city->setPicture(war().picture);
    banner = lost.bkgPanel;
  }
  later(2, [this, banner] {
    banner->remove();
    showMessage();
  });
}

void WarGuide::guideNewFunction(const std::string& text) {
  newFunctionLayer = layouts::add<config::ui::freshGuide::newSystemBreak_Node>(*this, 1);
  newFunctionLayer->infoPanel.bkg.icon->setPicture("comm_building.png");
  newFunctionLayer->infoPanel.bkg.info->setText(text);
}

void WarGuide::unLock(Vec2 target) {
  constexpr float kFly = 1;
  // Without a box from guideNewFunction nothing happens, and no message follows either.
  if (!newFunctionLayer) return;
  // Held by a reference of its own, because the callback below resets newFunctionLayer while the
  // box is still needed.
  const Ref<Node> box = newFunctionLayer->infoPanel;
  const auto light = add(Tools->getAnimationWeatherLoop("effect_plist/lingqushenbing.json", "", "lingqushenbing", true), 1);
  light->setPosition(nodeFromWorld(box->worldBox().middle()));
  light->run(act::sequence({act::moveTo(kFly, target), act::removeSelf()}));
  // Takes as long as the flight of the light, so the box is gone and the ring opens at the moment
  // the light reaches the target.
  box->run(act::sequence({act::scaleTo(kFly, 0), act::call([this, box, target] {
    box->remove();
    newFunctionLayer.reset();
    playUnLockAni(target);
  })}));
}

void WarGuide::playUnLockAni(Vec2 place) {
  const auto ring = layouts::add<config::ui::freshGuide::freshGuide_effect1_Node>(*this, 1);
  ring->setPosition(place);
  const auto timeline = Timeline::of(*ring);
  // Set before play so that no event is missed. The name of the event isn't looked at: the first
  // one ends the ring.
  timeline->setEventHandler([this, ring](const std::string&) {
    ring->remove();
    showMessage();
  });
  timeline->play(0, 78);
}

// Grounds

static Ref<Node> ground(Node& guide, const char* picture, int z) {
  const auto image = guide.add(::make<Image>(picture), z);
  image->setSize(guide.size());
  image->setPositionFraction({0.5f, 0.5f});
  return image;
}

void WarGuide::guideEnd() { endLayer = ground(*this, "WW_Apply_bkg.png", 1); }
// At -3 it lies below the shield of addlastShield at -2, and both lie below whatever is added at
// 1.
void WarGuide::showBGLayer() { layerBG = ground(*this, "WW_Apply_bkg.png", -3); }
void WarGuide::playAniFinishBG() {
  if (layerBG) layerBG->run(act::sequence({act::fadeOut(0.5f), act::removeSelf()}));
}

void WarGuide::addlastShield() {
  const auto shield = add(::make<Node>(), -2, "lastShield");
  shield->setTouch({.on = true, .anywhere = true});
}
}  // namespace qel::ui
