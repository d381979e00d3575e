#pragma once
#include "game/Data/CGovData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/UiBase/Rows.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/govPost_Army_AdminLayer.h"

namespace qel::ui {
/// Which guild has which of the country's armies. Changes stay here until they are sent, all at once.
class ArmyPanel {
 public:
  using Panel = decltype(config::ui::gov::govPost_Army_AdminLayer::bkgPanel.ArmyPanel);
  ArmyPanel(Layer& window, const Panel& ui);
  /// Begins with what the server has told.
  void load();
  void send(Button& button);

 private:
  struct Holder {
    int64_t guildId = 0;
    std::string guildName;
    std::vector<int64_t> armys;
  };
  void refresh();
  void addRow(const Holder& holder);
  /// The row of a guild; nothing if it is no longer there.
  Holder* find(int64_t guildId);
  void addNumbers(const std::vector<int64_t>& armies);
  /// Whether there was an army to give when the window was loaded; else it says so.
  bool canGive() const;
  void chooseUnion(std::function<void(const data::CGuildInfo&)> chosen);
  void AddOneUnionForArmy(const data::CGuildInfo& guild);
  void ModifyOneUnionForArmy(int64_t guildId, const data::CGuildInfo& guild);
  void chooseArmies(int64_t guildId);
  void AddOneArmy(int64_t guildId, const std::vector<int64_t>& armies);

  Layer& window_;
  const Panel ui;
  Rows<decltype(Panel::leftPanel.armyListViewcell)> armies_;
  std::vector<Holder> armysForGuild_;
  bool haveDataInTheBeginning_ = false, armysNotAllocated_ = false;
};
}  // namespace qel::ui
