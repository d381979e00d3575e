#pragma once
#include "game/Data/CHeroSets.h"
#include "game/Ui/Comm/HeroCard.h"
#include "game/Ui/MainCity/Hero/HeroHeads.h"
#include "game/Ui/MainCity/Hero/HeroTab.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Hero/hero.h"

namespace qel::ui {
/// The hero screen: the player's heroes, the card of the chosen one, and a tab for each way to make him stronger.
/// It shows a change of heroes or bag by itself, once a frame at most.
class CHeroInfo : public Screen<LayerWithTopPanel, config::ui::Hero::hero> {
 public:
  using Hero = data::CHeroSets::Hero;

  /// Shows the hero and the tab that the parameter board names, or the first one.
  static Created<Layer> create(const Value& = {});
  CHeroInfo(int64_t heroId, const std::string& tab);

  /// The hero shown; nothing for a player who has none.
  Hero hero() const;
  int64_t heroId() const { return heroId_; }
  /// Holds the side windows of the tabs.
  const Ref<Panel>& overlay() const { return ui.bkgPanel.midPanel; }
  void changeSelHeroIndex(int64_t heroId);
  /// The tab shown: "attribute", "equip", "diamond", "up" or "group".
  std::string tagType() const { return tabs_[tab_].name; }
  void setRightTagState(std::string_view tab);
  /// Shows everything anew at once; `refreshSoon` does so in this frame or the next.
  void DoData();
  void refreshSoon() { due_ = true; }

  void enter() override;
  void onCleanup() override { dropHeroCards(); }
  void OnBtnClick(Button& sender) override;

 private:
  struct Tab {
    const char* name;
    int feature;  // opens it; 0 for none
    Ref<Button> button;
    Ref<Node> redpoint, panel;
    std::unique_ptr<HeroTab> content;
  };
  void refreshCardPanel(const data::CHeroInfo& hero);
  void refreshRightTag(const data::CHeroInfo& hero);
  void onTab(size_t tab);
  void onSkill(int slot);
  void reborn();
  bool checkHeroCanBeReborn(const data::CHeroInfo& hero);

  int64_t heroId_ = 0;
  std::vector<Tab> tabs_;
  size_t tab_ = 0;
  bool due_ = false, sort_ = false, guided_ = false;
  HeroHeads heads_;
};
}  // namespace qel::ui
