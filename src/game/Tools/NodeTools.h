#pragma once
#include <functional>
#include <optional>

#include "engine/Director.h"
#include "game/Tools/Table.h"

class ListView;
class Skeleton;

/// Small operations on nodes, pictures and cells that all screens share.
class NodeTools {
 public:
  // Nodes and their pictures
  /// The node down that path of names, or nothing: `children(root, "bkgPanel", "icon")`.
  template <class... Names> static Ref<Node> children(Node& root, const Names&... names) {
    Node* node = &root;
    ((node = node ? node->child(names) : nullptr), ...);
    return node;
  }
  /// Shows a picture on an image or on a button in all its states, with or without ".png" behind its name. A missing one is
  /// logged and changes nothing.
  static void tryLoadTexture(Node& widget, std::string picture);
  /// Takes the row of which this node is a part out of its list.
  static void removeListItem(Node& item);
  /// A figure that plays an animation.
  static std::unique_ptr<Skeleton> getAnimation(const std::string& json, const std::string& atlas, const std::string& animation);
  static std::unique_ptr<Skeleton> getAnimationWeatherLoop(const std::string& json, const std::string& atlas, const std::string& animation, bool loop);

  // Touches
  using OnTouch = std::function<void(const Touch&)>;
  /// Hands the touches of a node to whichever of these is given.
  static void registerTouch(Node& node, OnTouch began, OnTouch moved = {}, OnTouch ended = {});
  /// Lets a node shrink a little while it is pressed and tells of moves and of the end. With `noPressedAction` it doesn't
  /// shrink, and tells of the beginning, too.
  static void addTouchEventListener(Node& widget, std::function<void(Node& widget, TouchPhase phase)> callback, bool noPressedAction = false);

  // Textures, by file name. Those of drawn figures and effects stand for the figure, which is read ahead.
  static void loadTextureAndFrame(const std::string& file);
  static void removeTextureAndFrame(const std::string& file);
  static void removeTextureByName(const std::string& file) { removeTextureAndFrame(file); }

  // Grey, for a node and all below it
  static void setGray(Node& node);
  static void removeGray(Node& node);
  static void setGray2(Node& node) { setGray(node); }
  static void removeGray2(Node& node) { removeGray(node); }

  // Scenes and windows
  /// A scene that shows and sounds wherever it is touched.
  static std::unique_ptr<Scene> createScene();
  static void setPopWndCenter(Node& node);
  /// Shows a layout in the middle of a node. A touch on its mask calls `onMask` or closes it.
  static Ref<Node> createChildNodePopWnd(Node& parent, const std::string& layout, std::function<void()> onMask = {});
  /// Takes all touches of the running scene, until removed.
  static void addLayerShield(Color color = {255, 255, 255, 0});
  static void removeLayerShield();

  // Cells
  using Count = std::optional<int64_t>;
  /// Shows a hero's stars on a panel with star_1 to star_5; from 10 on they are of the special kind.
  static void refreshStar(int64_t star, int shown, Node& starPanel);
  /// Shows an entity on a cell: its quality as the cell's own picture, its icon, the mark of pieces, the count, and a tooltip.
  /// `keepFrame` leaves the cell's picture alone; `smallFrame` false takes the large one all the same. A resource award may go by
  /// its name, such as "money".
  static void loadItemAndTips(Node& cell, const Key& entityId, Count count = {}, bool keepFrame = false, bool smallFrame = true);
  /// The same without the tooltip: a press of the cell goes to its screen.
  static void loadItem(Node& cell, const Key& entityId, Count count = {}, bool keepFrame = false, bool smallFrame = true);
  /// The same for a piece of god equipment.
  static void loadGoeItemAndTips(Node& cell, int64_t pieceId, Count count = {}, bool simple = false);
};
