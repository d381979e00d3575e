#pragma once
#include <map>

#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Layer.h"
#include "layouts/parts/Illustrations_Panel.h"

namespace qel::ui {
/// The atlas of heroes or of equipment, on a panel of the advisor's window: all that is within the player's reach, by colour, with
/// what he has collected lit. The buttons at the side lead to a colour and follow the list.
class CTujian {
 public:
  enum Type { Heroes = 1, Equipment = 2 };

  /// Asks the server what the player has; the panel shows with the answer.
  CTujian(Layer& host, const config::parts::Illustrations_Panel& ui, Type type);

 private:
  struct Colour {
    std::vector<int64_t> items;
    Ref<Node> first;  // of its rows in the list
    Ref<Button> button;
  };
  void fill();
  void addItems(const std::vector<int64_t>& items);
  void addEffects(int64_t color, const std::vector<int64_t>& items);
  bool has(int64_t itemId) const;
  size_t countOf(const std::vector<int64_t>& items) const;
  /// How far down the list a colour begins.
  float startOf(const Colour& colour) const;
  void follow();
  void jump(int64_t color);
  void mark(int64_t color);

  Layer& host_;
  config::parts::Illustrations_Panel ui;
  const Type type_;
  std::map<int64_t, Colour, std::greater<>> colours_;  // the highest first
  Life life_;
};
}  // namespace qel::ui
