#pragma once
#include "game/Ui/UiBase/Layer.h"
#include "layouts/parts/guildFlag.h"
#include "layouts/parts/guildName.h"

namespace qel::ui {
/// The field for a guild's name. Once the player has typed one, it tells whether that can be had.
class GuildName {
 public:
  GuildName(Layer& owner, const config::parts::guildName& ui);
  const std::string& text() const { return ui.TextField_1->text(); }

 private:
  void checkGuildName();
  void showMark(int64_t result);
  Layer& owner_;
  const config::parts::guildName ui;
};

/// Lets the player choose a guild's flag. What he types into the field for its text stands on it.
class GuildFlag {
 public:
  GuildFlag(const config::parts::guildFlag& ui, const Ref<Input>& words, int64_t type = 1);
  int64_t type() const { return flagType_; }
  void setWords(const std::string& words);

 private:
  void step(int by);
  const config::parts::guildFlag ui;
  const Ref<Input> words_;
  int64_t flagType_;
};
}  // namespace qel::ui
