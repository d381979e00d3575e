#pragma once
#include "game/Ui/MainCity/Hero/HeroBooks.h"
#include "game/Ui/MainCity/Hero/HeroTab.h"
#include "layouts/parts/rightPanel_attribute.h"

class Skeleton;

namespace qel::ui {
/// What a hero is worth, the line of his armies, and his level with the books that raise it.
class AttributeTab : public HeroTab {
 public:
  AttributeTab(CHeroInfo& hub, config::parts::rightPanel_attribute& ui);
  void choose(const data::CHeroInfo& hero) override { books.initHeroUplevel(hero); }
  void refresh(const data::CHeroInfo& hero) override;
  void OnBtnClick(Button& sender) override;

  HeroBooks books;

 private:
  void refreshSoldiers(const data::CHeroInfo& hero);
  config::parts::rightPanel_attribute ui;
  Ref<Skeleton> armySkeleton_;
};
}  // namespace qel::ui
