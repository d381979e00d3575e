#pragma once
#include "game/Ui/MainCity/Guild/NameAndFlag.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Guild/Union_changeName_Layer.h"

namespace qel::ui {
/// Gives the guild another name, or another flag.
class CGuildChangeNameLayer : public Screen<PopWnd, config::ui::Guild::Union_changeName_Layer> {
 public:
  /// Takes the guild as "GetMyGuildData" tells it.
  explicit CGuildChangeNameLayer(const Value& guild);
  void OnBtnClick(Button& sender) override;

 private:
  void change(Button& button, const char* request, const Value& body, const std::string& question);
  GuildName name_;
  GuildFlag flag_;
};
}  // namespace qel::ui
