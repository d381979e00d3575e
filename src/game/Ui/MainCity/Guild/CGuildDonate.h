#pragma once
#include "game/Data/GuildRecords.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_DoUnion_skillGiveInfo_Layer.h"

namespace qel::ui {
/// What a technology of the guild gives, and what can be donated to it.
class CGuildDonate : public Screen<PopWnd, config::ui::Guild::Union_DoUnion_skillGiveInfo_Layer> {
 public:
  explicit CGuildDonate(const data::GuildTechInfo& tech);
  void OnBtnClick(Button& sender) override;
  void onTouchRemove() override { sendProtocol("GetGuildTechList"); }

 private:
  void refresh();
  /// Asks for offers; `again` after a donation.
  void ask(bool again);
  void showOffers(const Value& list);
  void donate(const data::DonateData& offer);
  void answered(const Value& reply);
  void refused(const CSockMessage& reply);

  data::GuildTechInfo tech_;
  std::vector<data::DonateData> offers_;  // none while new ones are awaited
};
}  // namespace qel::ui
