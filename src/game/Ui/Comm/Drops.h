#pragma once
#include <string>
#include <vector>

#include "engine/Ref.h"

class Node;

namespace qel::ui {
/// A thing that may drop, with how many: "3", or "5~8".
struct Drop {
  int64_t entId;
  std::string count;
};
/// What a drop pack may bring, in the table's order.
std::vector<Drop> dropsOf(int64_t packId);
/// Fills item cells with them and hides those that are left over.
void showDrops(const std::vector<Ref<Node>>& cells, const std::vector<Drop>& drops);
void showDrop(Node& cell, const Drop& drop);
}  // namespace qel::ui
