/*
 * Finds nodes by name and holds them as typed fields, so that a wrong name or kind throws while
 * binding. The template child() runs through the plain child() and then self(), so both checks
 * apply to it.
 */
#include "engine/layout/Bound.h"

#include "engine/LayoutBox.h"
#include "engine/widgets/Bar.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/DigitLabel.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/PageView.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/RadialBar.h"

Node& bound::child(Node& parent, const char* name) {
  Node* node = parent.child(name);
  if (!node) throw std::runtime_error("Node:" + std::string(name) + " is not found");
  return *node;
}

std::unique_ptr<Node> bound::copy(const Node& model) {
  auto node = model.copy();
  node->setVisible(true);  // templates are hidden
  LayoutBox& box = node->box();
  // The model's own place must not come along: without a spot, and neither full nor a cell, the
  // copy is laid out by its new parent.
  box.at.reset();
  box.full = box.cell = false;
  return node;
}

template <class T> void bound::self(Ref<T>& field, Node& node) {
  field = Ref<Node>(&node).as<T>();
  if (!field) throw std::runtime_error("Node:" + node.name() + " is of another kind");
}

template <class T> void bound::child(Ref<T>& field, Node& parent, const char* name) { self(field, child(parent, name)); }

// Made here once, so that 400 windows needn't.
#define KIND(T)                              \
  template void bound::self(Ref<T>&, Node&); \
  template void bound::child(Ref<T>&, Node&, const char*);
// The header only declares these templates, so a kind missing from this list fails to link.
KIND(Bar)
KIND(Button)
KIND(CheckBox) KIND(DigitLabel) KIND(Image) KIND(Input) KIND(ListView) KIND(Node) KIND(PageView) KIND(Panel) KIND(RadialBar) KIND(ScrollView) KIND(Text)
