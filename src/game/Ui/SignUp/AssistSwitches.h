#pragma once
#include "engine/widgets/CheckBox.h"
#include "game/Ui/UiBase/Layer.h"

namespace qel::ui {
/// The two switches by which the guild that leads a side lets helpers in. They show what the server has, whatever was tapped.
class AssistSwitches {
 public:
  /// `changed` is called once the server has taken a change.
  AssistSwitches(Layer& owner, int64_t cityId, const Ref<CheckBox>& country, const Ref<CheckBox>& guild, std::function<void()> changed);
  /// `ready` is the answer to "ReadyWar", `guildName` that of the leading guild.
  void show(const Value& ready, const std::string& guildName);

 private:
  void set(const char* field, const char* done, const char* refused);
  void refresh();

  Layer& owner_;
  const int64_t cityId_;
  const Ref<CheckBox> country_, guild_;
  const std::function<void()> changed_;
  Value ready_;
  std::string guildName_;
};
}  // namespace qel::ui
