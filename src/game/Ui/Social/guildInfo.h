#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/Rank_union_info.h"

namespace qel::ui {
/// A guild's card in the ranking, from where one may apply to join it.
class guildInfo : public Screen<PopWndTouchRemove, config::layers::Rank_union_info> {
 public:
  explicit guildInfo(const Value& guild);
  void OnBtnClick(Button& sender) override;

 private:
  const Value guildId_;
};
}  // namespace qel::ui
