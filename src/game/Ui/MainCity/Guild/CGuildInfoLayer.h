#pragma once
#include <array>

#include "game/Ui/MainCity/Guild/GuildTab.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_DoUnion_Layer.h"

namespace qel::ui {
/// The guild of a player who is a member: the guild and its people, technologies, shop, diary and payment.
class CGuildInfoLayer : public Screen<HideMainUIPopWnd, config::ui::Guild::Union_DoUnion_Layer> {
 public:
  using Panels = decltype(ui.bkgPanel);
  enum Tab { Info, Skill, Shop, Diary, Payment };

  CGuildInfoLayer();
  void OnBtnClick(Button& sender) override;
  void changeTag(size_t tag);
  /// Asks for the data of the open tab, and shows its panel once they are there.
  void ask(const char* request);
  /// The guild as the server told it last, with the player's part in it; nothing before.
  const Value& myGuild() const { return myGuild_; }

 private:
  void notified(const std::string& type);
  std::array<Ref<Button>, 5> btns_;
  std::array<Ref<Node>, 5> views_;
  std::array<std::unique_ptr<GuildTab>, 5> tabs_;
  size_t tag_ = Info;
  Value myGuild_;
};
}  // namespace qel::ui
