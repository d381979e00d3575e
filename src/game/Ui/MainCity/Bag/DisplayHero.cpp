/*
 * Fills a hero's card from its table row and adds a looping light that grows from half to full
 * size. The toast is put together in the constructor but kept until popActionCallBack().
 */
#include "game/Ui/MainCity/Bag/DisplayHero.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Hero/HeroCard.h"

namespace qel::ui {
DisplayHero::DisplayHero(int64_t sysHeroId, const std::string& won) {
  const Row hero = Tools->takeConfig("config/Data/hero/SysHero", sysHeroId);
  const int64_t quality = hero.num("evaluate");
  auto& panel = ui.Panel_1;
  showHeroCard(panel.herocard, hero, hero.num("armyEntId"), 0);
  panel.herocard.starPanel->setVisible(false);
  panel.name->setText(hero.text("name"));
  panel.name->setTextColor(resHelper->getFontRgbByEvaluate(quality));
  const auto light = panel.effect->add(Tools->getAnimationWeatherLoop("effect_plist/Wujiang_Shengxingchenggong.json", "", "animation", true));
  light->setScale(0.5f);
  light->run(act::scaleTo(0.2f, 1));
  static constexpr const char* kColors[] = {"绿将：", "蓝将：", "紫将：", "橙将："};
  // Quality 2 takes the first word, 绿将, and 5 the last, 橙将. Any other quality would index outside
  // the array; it leaves toast_ empty, and then no toast appears.
  if (quality >= 2 && quality <= 5) toast_ = won + kColors[quality - 2] + hero.text("name");
}

void DisplayHero::popActionCallBack() {
  if (!toast_.empty()) CSystemTips::create(toast_);
}
}  // namespace qel::ui
