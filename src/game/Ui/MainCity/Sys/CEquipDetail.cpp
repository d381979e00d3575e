/*
 * Fills the popup card for one kind of equipment, all of it in the constructor. The head of the
 * panel comes from the item's config; then the list gets attributes, description and, where there
 * is one, a skill, in the order of appending.
 */
#include "game/Ui/MainCity/Sys/CEquipDetail.h"

#include "game/Data/CTreasure.h"
#include "game/Ui/Comm/ItemFace.h"

namespace qel::ui {
CEquipDetail::CEquipDetail(int64_t itemId, int64_t level) {
  const auto& config = data::ItemConfig::of(itemId);
  auto& panel = ui.bkgPanel;
  showItem(panel.item, *panel.name, config.item);
  panel.grade->setText("品级：" + config.equip.text("showvalue"));
  // Without a matching army the row is empty and the label is hidden.
  const Row army = Tools->takeConfig("config/Data/battle/Army", config.equip["armylimit"]);
  panel.soldier_limit->setVisible(bool(army));
  panel.soldier_limit->setText(army.text("armyName"));

  const auto& values = config.equip.values;
  auto attributes = panel.listView->append(panel.listViewcell_Attribute);
  for (size_t i = 0; i < 3; i++) {
    auto& line = attributes.Attr_(int(i) + 1);
    // An index that showAttribute turns down never reaches values[i].
    if (showAttribute(line, values, i)) line.num->setText(values[i].textAt(level));
  }
  panel.listView->append(panel.listViewcell_desc).info->setText(config.item.text("itemDesc"));
  if (const Row skill = Tools->takeConfig("config/Data/hero/HeroSkill", config.equip["skillId"])) {
    const auto cell = panel.listView->append(panel.listViewcell_skill);
    cell.icon->setPicture(resHelper->getSkillIconById(skill.num("entId")));
    cell.name->setText(skill.text("skillName"));
    cell.name->setTextColor(onPaper(config.item.num("color")));
    cell.desc->setText(skill.text("skillDesc"));
  }
}
}  // namespace qel::ui
