#pragma once
#include <string>

class Button;
class Node;

/// Looks that the GPU gives to nodes. Those that end in "AndChild" take in all below the node unless they are shallow; a look
/// stays until another one comes, and nodes added later have their own. A missing node is left alone.
class CShaderEffect {
 public:
  CShaderEffect();

  static void addGrayNode(Node* node) { look(node, "grey"); }
  static void removeGrayNode(Node* node) { look(node, ""); }
  static void addDarkNode(Node* node) { look(node, "dark"); }
  static void addFrozenNode(Node* node);
  static void addCarveNode(Node* node) { look(node, "carve"); }
  static void AddBlur(Node* node) { look(node, "blur"); }
  static void addGrayButton(Button* button);
  static void removeGrayButton(Button* button);

  static void setGrayAndChild(Node* node, bool shallow = false) { lookAndChild(node, "grey", shallow); }
  static void setRemoveGrayAndChild(Node* node, bool shallow = false) { lookAndChild(node, "", shallow); }
  static void setDarkAndChild(Node* node, bool shallow = false) { lookAndChild(node, "dark", shallow); }
  static void setFrozenAndChild(Node* node, bool shallow = false) { lookAndChild(node, "frozen", shallow); }
  static void setBlurAndChild(Node* node, bool shallow = false) { lookAndChild(node, "blur", shallow); }
  static void setCarveAndChild(Node* node, bool shallow = false) { lookAndChild(node, "carve", shallow); }
  // Widgets draw their pictures themselves, so these do the same as the ones without the 2.
  static void setGrayAndChild2(Node* node, bool shallow = false) { setGrayAndChild(node, shallow); }
  static void setRemoveGrayAndChild2(Node* node, bool shallow = false) { setRemoveGrayAndChild(node, shallow); }

 private:
  static void look(Node* node, const char* program);
  static void lookAndChild(Node* node, const char* program, bool shallow);
};

namespace qel {
inline CShaderEffect ShaderEffect;
}
