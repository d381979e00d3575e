/*
 * Keeps the window by reference, so that window must outlive it. The shares in guildAndQiXie_ pair
 * a guild's id and name with a number, which starts at 0 and is wide enough for 64 bits.
 */
#pragma once
#include "game/Data/CGovData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/govPost_Army_AdminLayer.h"

namespace qel::ui {
/// Gives siege engines out of the country's stock to guilds.
class EquipPanel {
 public:
  using Panel = decltype(config::ui::gov::govPost_Army_AdminLayer::bkgPanel.EquipPanel);
  EquipPanel(Layer& window, const Panel& ui);
  void send(Button& button);

 private:
  struct Share {
    int64_t guildId = 0;
    std::string guildName;
    int64_t num = 0;
  };
  void refresh();
  void AddOneUnionForQiXie(const data::CGuildInfo& guild);
  void type(size_t index, Text& label);
  int64_t leftQiXieNumCanGive() const;

  Layer& window_;
  const Panel ui;
  std::vector<Share> guildAndQiXie_;
};
}  // namespace qel::ui
