#pragma once
#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/UiBase/PagedList.h"

namespace qel::ui {
/// The members of the guild. A tap on one opens his card, and what officers do there shows in his row.
class GuildMembers {
 public:
  using Panel = decltype(CGuildInfoLayer::Panels::Union_info_Panel.memberPanel);
  GuildMembers(CGuildInfoLayer& guild, const Panel& ui);
  /// Loads the list anew.
  void open();

 private:
  void add(size_t at, const Value& entry);
  void openCard(const Value& member);
  void changed(const Value& done);
  void left(const Value& userId);

  CGuildInfoLayer& guild_;
  const Panel ui;
  PagedList pages_;
};
}  // namespace qel::ui
