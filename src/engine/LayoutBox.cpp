#include "engine/LayoutBox.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/Node.h"

// Widths are settled for the whole tree before heights, since the height of a text follows from its width.
// Both go through the same code, which counts from the left (axis 0) or from the top (axis 1).
namespace {
using Flow = LayoutBox::Flow;

float along(Vec2 v, int axis) { return axis ? v.y : v.x; }
float sizeOf(const Node& node, int axis) { return axis ? node.size().h : node.size().w; }
void resize(Node& node, int axis, float size) { node.setSize(axis ? Size{node.size().w, size} : Size{size, node.size().h}); }
LayoutBox::Axis& axisOf(LayoutBox& box, int axis) { return axis ? box.y : box.x; }
float padding(const LayoutBox& box, int axis) { return axis ? box.pad.top + box.pad.bottom : box.pad.left + box.pad.right; }
/// The share of spare room that lies before a thing in that corner.
float lean(Vec2 corner, int axis) { return axis ? 1 - corner.y : corner.x; }

bool inFlow(const Node& node) {
  const LayoutBox* box = node.boxIfAny();
  return node.visible() && !(box && (box->at || box->full || box->share));
}

std::vector<Node*> flowOf(const Node& node) {
  std::vector<Node*> list;
  for (auto& child : node.children())
    if (inFlow(*child)) list.push_back(child.get());
  return list;
}

/// A size other than the one given last was set by code or by the node itself, and holds from then on.
void noticeSize(LayoutBox::Axis& axis, float size) {
  if (size == axis.given) return;
  axis.want = size;
  axis.fit = false;
}

size_t columnsOf(const Node& grid, const LayoutBox& box, float widest, size_t count) {
  if (box.columns > 0) return size_t(box.columns);
  const float step = widest + box.gap.x, room = grid.size().w - padding(box, 0) + box.gap.x + 0.01f;
  return step > 0 ? std::clamp<size_t>(size_t(std::max(0.f, room / step)), 1, std::max<size_t>(count, 1)) : 1;
}

/// How large each line of a grid wants to be: its columns for axis 0, its rows for axis 1.
std::vector<float> gridLines(const Node& grid, const LayoutBox& box, const std::vector<Node*>& flow, int axis) {
  float widest = 0;
  for (Node* child : flow) widest = std::max(widest, child->box().x.want);
  const size_t columns = columnsOf(grid, box, widest, flow.size());
  if (axis == 0) return std::vector<float>(columns, widest);
  std::vector<float> rows((flow.size() + columns - 1) / columns);
  for (size_t i = 0; i < flow.size(); i++) rows[i / columns] = std::max(rows[i / columns], flow[i]->box().y.want);
  return rows;
}

/// Finds what each node that asked for a layout wants to measure along the axis.
void measure(Node& node, int axis) {
  const bool flows = node.boxIfAny() && node.box().flow != Flow::Free;
  for (auto& child : node.children()) {
    if (flows) child->box();
    if (child->needsLayout) measure(*child, axis);
  }
  if (!node.boxIfAny()) return;
  LayoutBox& box = node.box();
  auto& own = axisOf(box, axis);
  noticeSize(own, sizeOf(node, axis));
  if (!own.fit) return;
  const auto flow = flowOf(node);
  float most = 0, sum = 0;
  for (Node* child : flow) {
    most = std::max(most, axisOf(child->box(), axis).want);
    sum += axisOf(child->box(), axis).want;
  }
  const float gap = along(box.gap, axis);
  if (box.flow == (axis ? Flow::Column : Flow::Row) && !flow.empty()) most = sum + gap * float(flow.size() - 1);
  if (box.flow == Flow::Grid && !flow.empty()) {
    most = -gap;
    for (float line : gridLines(node, box, flow, axis)) most += line + gap;
  }
  for (auto& child : node.children())
    if (const LayoutBox* place = child->boxIfAny(); place && place->at && child->visible())
      most = std::max(most, axisOf(child->box(), axis).want + std::abs(along(place->at->offset, axis)));
  own.want = most + padding(box, axis);
}

/// Gives a child its size and its place along the axis, counted from the parent's left or upper edge.
void put(const Node& parent, Node& child, int axis, float from, float size) {
  auto& got = axisOf(child.box(), axis);
  const float corner = axis ? parent.size().h - from - size : from, anchor = along(child.anchor(), axis);
  const float last = got.from + anchor * got.given, now = corner + anchor * size;
  Vec2 position = child.position();
  float& p = axis ? position.y : position.x;
  p = !got.placed || p == last ? now : p + now - last;
  if (!(position == child.position())) child.setPosition(position);
  got.placed = true;
  got.from = corner;
  got.given = size;
  resize(child, axis, size);
}

/// Puts a child into a place that may be larger than itself: all over it, or in the corner it leans to.
void putInto(const Node& parent, Node& child, int axis, float from, float room, bool fill, Vec2 corner) {
  LayoutBox& box = child.box();
  auto& own = axisOf(box, axis);
  if (box.wraps && axis == 0) {
    child.setRoom(room);
    noticeSize(own, child.size().w);
  }
  const float size = own.part > 0 ? own.part * room : fill && !box.solid ? room : own.want;
  put(parent, child, axis, from + (room - size) * lean(corner, axis), size);
}

void placeGrid(Node& node, const LayoutBox& box, const std::vector<Node*>& flow, int axis, float from, float room) {
  auto lines = gridLines(node, box, flow, axis);
  const float gap = along(box.gap, axis);
  float spare = room + gap;
  for (float line : lines) spare -= line + gap;
  const bool fill = axisOf(flow[0]->box(), axis).stretch;
  if (!fill) from += spare * lean(box.align, axis);
  std::vector<float> starts;
  for (float& line : lines) {
    if (fill) line += spare / float(lines.size());
    starts.push_back(from);
    from += line + gap;
  }
  const size_t columns = gridLines(node, box, flow, 0).size();
  for (size_t i = 0; i < flow.size(); i++) {
    const size_t line = axis ? i / columns : i % columns;
    putInto(node, *flow[i], axis, starts[line], lines[line], fill, flow[i]->box().lean.value_or(box.align));
  }
}

void placeFlow(Node& node, const LayoutBox& box, int axis) {
  const auto flow = flowOf(node);
  if (flow.empty()) return;
  float from = axis ? box.pad.top : box.pad.left;
  const float room = sizeOf(node, axis) - padding(box, axis), gap = along(box.gap, axis);
  if (box.flow == Flow::Grid) return placeGrid(node, box, flow, axis, from, room);
  if (box.flow != (axis ? Flow::Column : Flow::Row)) {  // across the flow
    for (Node* child : flow) putInto(node, *child, axis, from, room, axisOf(child->box(), axis).stretch, child->box().lean.value_or(box.align));
    return;
  }
  const auto sizeWithout = [&](Node& child) {
    const auto& own = axisOf(child.box(), axis);
    return own.part > 0 ? own.part * room : own.want;
  };
  float spare = room + gap, grow = 0;
  for (Node* child : flow) {
    grow += child->box().grow;
    spare -= gap + (child->box().grow > 0 ? 0 : sizeWithout(*child));
  }
  if (grow == 0) from += spare * lean(box.align, axis);
  for (Node* child : flow) {
    const float portion = child->box().grow;
    const float slot = portion > 0 ? std::max(0.f, spare) * portion / grow : sizeWithout(*child);
    if (portion > 0) putInto(node, *child, axis, from, slot, true, child->box().lean.value_or(box.align));
    else put(node, *child, axis, from, slot);
    from += slot + gap;
  }
}

/// A child outside of the flow: all over its parent, at a corner, or where code put it.
void placeFree(Node& node, Node& child, int axis) {
  LayoutBox& box = child.box();
  auto& own = axisOf(box, axis);
  const float room = sizeOf(node, axis);
  if (box.full) return putInto(node, child, axis, 0, room, true, box.lean.value_or(Vec2{0.5f, 0.5f}));
  if (box.at) return putInto(node, child, axis, along(box.at->offset, axis) * (axis ? -1 : 1), room, false, box.at->corner);
  const float size = own.part > 0 ? own.part * room : own.want;
  if (own.placed) own.from += along(child.anchor(), axis) * (own.given - size);  // hidden for now: its place waits for it
  own.given = size;
  resize(child, axis, size);
}

void place(Node& node, int axis) {
  const bool flows = node.boxIfAny() && node.box().flow != Flow::Free;
  if (flows) placeFlow(node, node.box(), axis);
  for (auto& child : node.children()) {
    if (child->boxIfAny() && !(flows && inFlow(*child))) placeFree(node, *child, axis);
    if (child->needsLayout) place(*child, axis);
  }
}

void settle(Node& node) {
  node.needsLayout = false;
  for (Node* child : node.childList())
    if (child->needsLayout) settle(*child);
  node.onLayout();
}
}  // namespace

void arrange(Node& root) {
  if (!root.needsLayout) return;
  for (const int axis : {0, 1}) {
    measure(root, axis);
    if (root.boxIfAny() && !root.parent() && axisOf(root.box(), axis).fit) {
      axisOf(root.box(), axis).given = axisOf(root.box(), axis).want;
      resize(root, axis, axisOf(root.box(), axis).want);
    }
    place(root, axis);
  }
  settle(root);
}
