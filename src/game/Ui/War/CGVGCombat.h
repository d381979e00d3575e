#pragma once
#include <array>
#include <map>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gvgCombat/gvgCombatUi.h"

namespace qel::ui {
class CGVGBroadcastMsg;
class CGVGCombatMap;
class CGVGCommander;

/// The scene of the country war's battle for a city: the battlefield with the head-up display over it. It owns the running battle, or
/// waits for its beginning, or shows how it ended.
class CGVGCombat : public Screen<Layer, config::ui::gvgCombat::gvgCombatUi> {
 public:
  CGVGCombat();
  ~CGVGCombat() override;
  void enter() override;
  void enterTransitionFinish() override;
  void exit() override;
  void onCleanup() override;
  void OnBtnClick(Button& sender) override;

  int64_t getCityId() const { return cityId_; }
  /// Shows or hides the head-up display.
  void showUI(bool visible) { ui.basePanel->setVisible(visible); }
  /// Sends a request whose outcome comes as a push; the second of two quick taps sends nothing.
  void ask(const MessageKey& request, Value body);
  /// Leaves the war and shows a fight of it.
  void replay(const std::string& combatId);

  // For the running battle
  /// Sets the display up for it.
  void refresh();
  void refreshBeAdvanceEntryUiFromStart();
  void refreshMeHP();
  /// The strength of the player's troops, and if they are dead, the time until they are back.
  void refreshMeCombat();
  void showMeDead(const Value& death);
  void showBroadCast(const Value& banner);
  /// Shows a buff until its end, then calls.
  void showBuff(int64_t skillId, int64_t endTime, std::function<void()> ended);
  void showSkillCD(const Value& body);
  void refreshCallArmy(const Value& body);
  void refreshArmyArrive(const Value& body);
  void clickCallArmyBtn();
  /// The buttons to unload food and to fill up troops.
  void refreshFoodBtns();
  void doMoveCd(int64_t endTime);

 private:
  struct Buff {
    config::parts::warBuff slot;
    Vec2 home;
    bool used = false;
  };
  void startBattle();
  void showResult();
  void showRefusal();
  void askToEnter();
  void refreshBeAdvanceEntryUi(bool beforeStart);
  void refreshNameTimePersonInfo();
  void updateWinCondition();
  void leave();
  void switchInfo();
  void toggleSkills();
  void followMe(TouchPhase phase);

  void refreshSkills();
  void updateItemCount();
  void fireSkill(int64_t skillId);
  void refreshBuffShow();
  void askForArmy();
  void countArmy(int64_t endTime, bool onItsWay);
  /// Writes the seconds left into a label until then, and calls at the end. The time may change on the way.
  void countTo(const Ref<Text>& label, std::function<int64_t()> end, std::function<void()> ended);
  void runRing(const Ref<RadialBar>& ring, int64_t end);

  const int64_t cityId_;
  Ref<CGVGCombatMap> combatMap_;
  std::unique_ptr<CGVGCommander> commander_;
  Ref<Node> chat_;
  Ref<CGVGBroadcastMsg> broadCast_;
  std::array<Buff, 9> buffs_;
  std::vector<size_t> buffAvilable_;  // the slots of the buffs shown, in the order in which they started
  int64_t skill3Id_ = 0, skill4Id_ = 0;
  std::map<const Node*, Ticker> counts_;
  Ticker follower_, clock_;
  int64_t bidEnd_ = 0;  // until its own question has brought the next period: others may have heard of that before
  std::pair<Value, int64_t> asked_;  // the last request, and when
  bool beforeStart_ = false, recount_ = false, leaving_ = false;
};

/// Tells the script that teaches the war that the player has done something; nothing happens without it.
void tellWarGuide();
/// Whether the player leads his guild, and so may call others.
bool isGuildOfficial();
}  // namespace qel::ui
