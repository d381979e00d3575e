/*
 * Helpers that change the pictures, touch handlers, windows and cells of a scene tree; what they
 * set up lives in the nodes, not here. A cell is filled along one path: idOf makes a number of the
 * key, itemOf looks up icon, frame and texts for it, and setFrame, setIcon and setCount write them
 * into the cell or its named children, passing over children that are absent. Cell and star
 * pictures end in tryLoadTexture. Filling cells needs qel::Tools and qel::resHelper to be set, and
 * the shield needs a running scene.
 */
#include "game/Tools/NodeTools.h"

#include <charconv>

#include "engine/Faults.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/layout/Layouts.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grey.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/Shade.h"
#include "engine/widgets/Text.h"
#include "game/Tools/Cross.h"
#include "game/Tools/ItemTips.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneTextures.h"
#include "game/Tools/SoundService.h"
#include "game/Tools/Tools.h"
#include "game/config/EntityName.h"

namespace {
/// The figure whose picture file this is, some have more than one: "skeleton/guanyu" for "skeleton/guanyu2.png"; else "".
std::string figureOf(const std::string& file) {
  std::string name = file.substr(0, file.rfind('.'));
  // The full name is tried before its digits are cut, so a figure whose own name ends in a digit
  // is found as itself. If the name is nothing but digits, find_last_not_of gives npos, npos + 1
  // is 0, and the name becomes empty.
  if (Files::exists(name + ".skel")) return name;
  name.resize(name.find_last_not_of("0123456789") + 1);
  return Files::exists(name + ".skel") ? name : "";
}

/// A cell stays as large as it is whatever picture it shows.
void setFrame(Node& cell, const std::string& picture) {
  if (picture.empty()) return;
  // Must be read before the picture changes, as a button is set back to this size afterwards. An
  // empty picture name has already returned and leaves the cell as it was.
  const Size size = cell.size();
  NodeTools::tryLoadTexture(cell, picture);
  if (dynamic_cast<Button*>(&cell)) cell.setSize(size);
}

// The picture's child may be called "icon" or "pic"; "icon" wins if a cell has both.
void setIcon(Node& cell, const std::string& icon) {
  Node* node = cell.child("icon");
  if (!node) node = cell.child("pic");
  if (node && !icon.empty()) NodeTools::tryLoadTexture(*node, icon);
}

// No count hides the number, while a count of 0 shows "0". A "num" child that isn't a Text is only
// shown or hidden.
void setCount(Node& cell, NodeTools::Count count) {
  Node* num = cell.child("num");
  if (!num) return;
  num->setVisible(count.has_value());
  if (auto* text = dynamic_cast<Text*>(num); text && count) text->setText(std::to_string(*count));
}

/// Lies over a scene and watches its touches without taking any.
struct TouchFeedback : Node {
  TouchFeedback() {
    box().full = true;
    setTouch({.on = true, .swallow = false, .anywhere = true});
  }
  bool onTouch(TouchPhase phase, const Touch& touch) override {
    if (phase == TouchPhase::Began) {
      tips::touchFrame(*this, nodeFromWorld(touch.now));
      if (qel::soundLoader) qel::soundLoader->playByKey("effect_click");
    }
    return false;
  }
};
}  // namespace

void NodeTools::tryLoadTexture(Node& widget, std::string picture) {
  if (!picture.ends_with(".png")) picture += ".png";
  if (auto* button = dynamic_cast<Button*>(&widget)) {
    // A button is changed only if the frame is found, so its old pictures survive a missing one;
    // an image is handed the name without this check.
    if (frames::find(picture)) button->setPictures(picture);
    else tellMissing("texture", picture);
  } else if (auto* image = dynamic_cast<Image*>(&widget)) {
    image->setPicture(picture);
  } else {
    cclog("obj do not suported");
  }
}

void NodeTools::removeListItem(Node& item) {
  // Climbs to the nearest list and stops there, so with nested lists only the inner one loses a
  // row. Without a list above it nothing happens.
  for (Node* node = item.parent(); node; node = node->parent())
    if (auto* list = dynamic_cast<ListView*>(node)) return list->remove(size_t(list->indexOf(item)));
}

std::unique_ptr<Skeleton> NodeTools::getAnimation(const std::string& json, const std::string& atlas, const std::string& animation) {
  return getAnimationWeatherLoop(json, atlas, animation, true);
}

// The atlas path goes unused: the json path alone names the figure, which then belongs to the
// caller.
std::unique_ptr<Skeleton> NodeTools::getAnimationWeatherLoop(const std::string& json, const std::string&, const std::string& animation, bool loop) {
  auto figure = make<Skeleton>(json);
  figure->play(animation, loop);
  return figure;
}

void NodeTools::registerTouch(Node& node, OnTouch began, OnTouch moved, OnTouch ended) {
  // With no handler at all the node's touch state stays untouched, so it doesn't begin to claim
  // touches for nothing.
  if (!began && !moved && !ended) return;
  node.setTouchEnabled(true);
  node.setTouchHandler([=](TouchPhase phase, const Touch& touch) {
    // `ended` receives every phase other than Began and Moved. A phase whose handler is empty is
    // still claimed, since the result is true either way.
    const auto& handler = phase == TouchPhase::Began ? began : phase == TouchPhase::Moved ? moved : ended;
    if (handler) handler(touch);
    return true;
  });
}

void NodeTools::addTouchEventListener(Node& widget, std::function<void(Node&, TouchPhase)> callback, bool noPressedAction) {
  if (auto* button = dynamic_cast<Button*>(&widget)) {  // it shrinks by itself
    if (noPressedAction) button->setZoom(0);
    return button->setHandler([=](Button& sender, TouchPhase phase) {
      // The beginning is held back while the button shrinks, so both kinds of widget report the
      // same phases to the callback.
      if (noPressedAction || phase != TouchPhase::Began) callback(sender, phase);
    });
  }
  widget.setTouchEnabled(true);
  // The scale from before the press must last from one call to the next, and a captured plain
  // value would be const in this lambda, hence the shared pointer. A widget at 1.2 goes to 1.08
  // while pressed and returns to exactly 1.2.
  widget.setTouchHandler([=, &widget, before = std::make_shared<Vec2>(Vec2{1, 1})](TouchPhase phase, const Touch&) {
    Vec2& scale = *before;
    if (!noPressedAction && phase == TouchPhase::Began) {
      scale = {widget.scaleX(), widget.scaleY()};
      widget.setScale(scale.x * 0.9f, scale.y * 0.9f);
      return true;
    }
    // The scale is restored before the callback runs, so the callback sees the widget at its
    // normal size and nothing here touches the widget after it.
    if (!noPressedAction && phase != TouchPhase::Moved) widget.setScale(scale.x, scale.y);
    callback(widget, phase);
    return true;
  });
}

void NodeTools::loadTextureAndFrame(const std::string& file) {
  // A picture that belongs to a figure loads the skeleton and never reaches the frames below.
  if (const auto figure = figureOf(file); !figure.empty()) return void(skeletons::load(figure));
  // What the looks of the skin draw has no sheet.
  if (Files::exists(file) || Files::exists(file.substr(0, file.find('.')) + ".frames")) frames::load(file, qel::isSmallTexture(file));
}

void NodeTools::removeTextureAndFrame(const std::string& file) { frames::unload(file); }

void NodeTools::setGray(Node& node) { setGrey(node, true); }
void NodeTools::removeGray(Node& node) { setGrey(node, false); }

std::unique_ptr<Scene> NodeTools::createScene() {
  auto scene = make<Scene>();
  scene->add(make<TouchFeedback>(), qel::Level::Finger);
  return scene;
}

void NodeTools::setPopWndCenter(Node& node) {
  // Anchor and position are both one half, which puts the node's middle on its parent's middle.
  node.setAnchor({0.5f, 0.5f});
  node.setPositionFraction({0.5f, 0.5f});
}

Ref<Node> NodeTools::createChildNodePopWnd(Node& parent, const std::string& layout, std::function<void()> onMask) {
  const auto window = parent.add(layouts::make(layout));
  setPopWndCenter(*window);
  if (Node* mask = window->child("maskPanel")) {
    mask->setSize(Director::get().visibleSize());
    // Only the last handler is given, so the window reacts when the touch ends, not when it
    // begins. With `onMask` the window stays open unless that function closes it.
    registerTouch(*mask, {}, {}, [=](const Touch&) { onMask ? onMask() : window->remove(); });
    addCross(*window, mask);
  }
  arrange(parent);
  return window;
}

void NodeTools::addLayerShield(Color color) {
  // Takes away an earlier shield first, so that repeated calls don't stack them and one
  // removeLayerShield is enough.
  removeLayerShield();
  auto shield = make<Shade>(color);
  shield->box().full = true;
  shield->setSize(Director::get().visibleSize());
  shield->setAnchor({0, 0});
  Director::get().running()->add(std::move(shield), qel::Level::Shield, "layerShield");
}

void NodeTools::removeLayerShield() {
  // The name is the only link to the shield, and it is looked up in the scene running now, not in
  // the one that was running when it was added.
  if (Node* shield = Director::get().running()->child("layerShield")) shield->remove();
}

void NodeTools::refreshStar(int64_t star, int shown, Node& starPanel) {
  // Special stars start anew every ten: 10 gives 1, 12 gives 3, 14 gives 5, 20 gives 1 again.
  const int special = star >= 10 ? int(star % 10) + 1 : 0;
  // Below the special kind, 5 to 9 light 1 to 5 stars, and 4 or less light none.
  const int lit = star <= 4 ? 0 : int(star % 5) + 1;
  for (int i = 1; i <= 5; i++) {
    Node* node = starPanel.child("star_" + std::to_string(i));
    if (!node) continue;
    // `shown` limits the stars only below 10. With star 7 and shown 4, stars 1 to 3 are lit, the
    // fourth is unlit and the fifth is hidden; with star 12 all five are visible and three have
    // the special picture.
    node->setVisible(special > 0 || i <= std::min(shown, 5));
    if (special > 0) tryLoadTexture(*node, i <= special ? "comm_wujiang_xing2_0.png" : "comm_wujiang_xing2.png");
    else tryLoadTexture(*node, i <= lit ? "comm_wujiang_xing2.png" : "comm_wujiang_xing2_1.png");
  }
}

namespace {
/// How a cell shows an entity; nothing for one that is unknown. Without a name its tooltip looks it up by itself.
std::optional<tips::Item> itemOf(const Key& entityId, int64_t id) {
  auto& names = *qel::resHelper;
  auto& tables = *qel::Tools;
  const auto [row, kind] = tables.takeEntityConfig(id);
  tips::Item item{.entityId = id};
  if (row && kind == "SYS_HERO") {
    item.icon = names.getHeroListHeadIcon(id);
    item.frame = names.getHeroKaPaiBkgIconByEvaluate(row.num("evaluate"));
    item.name = row.text("name");
    return item;
  }
  if (row && (kind == "ITEM" || kind == "DROPPACK" || kind == "EQUIP" || kind == "GEM" || kind == "ITEM_BUFF" || kind == "ARMPIECE")) {
    constexpr int kEquipFragment = 61;
    using namespace qel::config::EntityName;
    const int64_t type = row.has("type") ? row.num("type") : 0;
    item.piece = type == fragmentType || type == kEquipFragment;
    if (item.piece) {
      // A fragmentType piece is its own target and borrows the head of the hero in "instCur"; an
      // equipment fragment takes icon and frame from the item it is composed into. Name and
      // description come from the piece's own row in both cases.
      const int64_t target = type == fragmentType ? id : tables.takeConfig("config/Data/goods/EquipCompose", id).num("targetId");
      item.icon = type == fragmentType ? names.getHeroListHeadIcon(row.num("instCur")) : names.getItemByEntityId(target);
      item.frame = names.getItemColorPicByEnt(target, true);
      item.name = row.text("itemName");
      item.desc = row.text("itemDesc");
      return item;
    }
    const bool trigram = id == baguatu1 || id == baguatu2 || id == baguatu3;
    item.icon = trigram ? tables.takeConfig("config/Data/main/armpiecespecial", id).text("icon") : names.getItemByEntityId(id);
    item.frame = trigram ? names.getGoeBtnBkgByPos(0) : names.getItemColorPicByEnt(id, true);
    // The name stays empty on purpose: loadItemAndTips then picks the tooltip that goes by entity
    // id.
    return item;
  }
  // Awards are tried only if no entity row exists, and with the key as given, since it may be a
  // word. A row of a kind not handled above ends as nothing.
  const Row award = row ? Row() : tables.takeConfig("config/Data/main/Missionaward", entityId);
  if (!award) return {};
  item.icon = award.text("icon");
  item.frame = names.getItemColorPic_small(0);
  item.name = award.text("name");
  return item;
}

int64_t idOf(const Key& entityId) {
  int64_t id = entityId.num;
  // from_chars leaves `id` alone when the text doesn't start with a number, so "money" keeps
  // entityId.num, while "30010001" becomes that number.
  if (entityId.isText) std::from_chars(entityId.text.data(), entityId.text.data() + entityId.text.size(), id);
  return id;
}
}  // namespace

void NodeTools::loadItem(Node& cell, const Key& entityId, Count count, bool keepFrame, bool smallFrame) {
  const int64_t id = idOf(entityId);
  const auto item = itemOf(entityId, id);
  if (item && !keepFrame) setFrame(cell, item->frame);
  // Runs after the small frame and regardless of `keepFrame`, so the large frame replaces it. If
  // the entity has no colour the name is empty and setFrame does nothing.
  if (!smallFrame) setFrame(cell, qel::resHelper->getItemColorPicByEnt(id));
  if (item) setIcon(cell, item->icon);
  // Set in both directions, so a cell that showed a piece before loses the mark when it is filled
  // with something else.
  if (Node* mark = cell.child("piece_mark")) mark->setVisible(item && item->piece);
  setCount(cell, count);
}

void NodeTools::loadItemAndTips(Node& cell, const Key& entityId, Count count, bool keepFrame, bool smallFrame) {
  loadItem(cell, entityId, count, keepFrame, smallFrame);
  auto item = itemOf(entityId, idOf(entityId));
  if (!item) return;
  item->count = count;
  // An unknown entity has already returned without a tooltip being set, though loadItem has still
  // updated its count and mark.
  item->name.empty() ? tips::onEntity(cell, item->entityId, count) : tips::onItem(cell, *item);
}

void NodeTools::loadGoeItemAndTips(Node& cell, int64_t pieceId, Count count, bool simple) {
  const Row piece = qel::Tools->takeConfig("config/Data/main/armpiece", pieceId);
  tips::onPiece(cell, pieceId, count, simple);
  // `simple` leaves the cell's own picture alone, as does a piece without a row; icon and count
  // are set in either case.
  if (!simple && piece) setFrame(cell, qel::resHelper->getGoeBtnBkgByPos(piece.num("pos")));
  setIcon(cell, qel::resHelper->getGoeItemByEntityId(pieceId));
  setCount(cell, count);
}
