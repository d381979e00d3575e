/*
 * Ties two check boxes to the server's state for a side. show() stores that state, a tap goes
 * through set(), which checks the player's guild and rank and sends the change, and `changed` must
 * lead to another show(), as set() leaves `ready_` untouched.
 */
#include "game/Ui/SignUp/AssistSwitches.h"

#include "game/Data/SignUpRules.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
AssistSwitches::AssistSwitches(Layer& owner, int64_t cityId, const Ref<CheckBox>& country, const Ref<CheckBox>& guild, std::function<void()> changed)
    : owner_(owner), cityId_(cityId), country_(country), guild_(guild), changed_(std::move(changed)) {
  country_->setTickHandler([this](bool) { set("assist", "设置外援成功！", "只有公会会长、副会长或官员可以进行外援设置！"); });
  guild_->setTickHandler([this](bool) { set("guildAssist", "设置公会援助成功！", "只有公会会长、副会长或官员可以进行公会援助设置！"); });
  if (cityId != signup::kPass) return;
  country_->setEnabled(false);
  guild_->setEnabled(false);
}

void AssistSwitches::show(const Value& ready, const std::string& guildName) {
  ready_ = ready;
  guildName_ = guildName;
  refresh();
}

void AssistSwitches::refresh() {
  country_->setOn(ready_["assist"].truthy());
  guild_->setOn(ready_["guildAssist"].truthy());
}

void AssistSwitches::set(const char* field, const char* done, const char* refused) {
  // Undoes the tap at once, so that the box keeps the server's state if the change is refused.
  refresh();
  // The empty name is ruled out first: a side without a guild would otherwise match a player
  // without one.
  if (guildName_.empty() || guildName_ != signup::himself().guildName || !signup::isOfficer()) return void(CSystemTips::create(refused));
  owner_.pay({Ref<Button>(country_), Ref<Button>(guild_)}, "UpdateAssist", {{"cityId", cityId_}, {field, !ready_[field].truthy()}}, [this, done] {
    CSystemTips::create(done);
    changed_();
  });
}
}  // namespace qel::ui
