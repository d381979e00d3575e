/*
 * Works out what one technology shows and where it ranks on the wheel. take() stores level and
 * finish time first, then writes picture, texts, lock and study frame from them. Limits, costs and
 * effects are all looked up for level + 1, the level that would be studied next.
 */
#include "game/Ui/MainCity/Academy/CTech.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/ResHelper.h"

namespace qel::ui {
CTech::CTech(Row config, config::parts::tech item) : config(config), entId(config.num("entId")), item(std::move(item)) { take({}); }

void CTech::take(const Value& told) {
  level = told["level"].num();
  finishTime = told["finishTime"].num();
  const bool formation = config.text("techType") == "Formation";
  item.icon->setKeepSize(true);
  item.icon->setPicture(formation ? config.text("iconPath") + ".png" : resHelper->getTechIconByTechId(entId));
  item.name->setText(config.text("techName"));
  item.level->setText("(等级:" + std::to_string(level) + ")");
  item.effect->setText(formation ? config.text("techDesc") : effect());
  const Row needed = limit();
  // The panel needs both a lock and a building to name, since its text is made from that
  // building's row.
  item.lockPanel->setVisible(locked() && needed);
  if (needed) item.lockPanel.info->setText(dataCenter->takeBuildConfig(needed.num("needEntId")).text("buiName") + needed.text("needLevel") + "级解锁");
  item.study_frame->setVisible(studied());
}

std::string CTech::effect() const {
  const Row next = dataCenter->takeEffect(entId, level + 1, config.text("effTypeId"));
  std::string text = "下一级" + next.text("effDesc");
  // A parameter of 0 is left out: para1 5 with para2 0 adds just "+5%".
  if (next.num("para1")) text += "+" + next.text("para1") + "%";
  if (next.num("para2")) text += "+" + next.text("para2");
  return text;
}

Row CTech::limit() const {
  for (auto& row : dataCenter->takeEntityLimitConfig(entId, level + 1))
    if (row.num("needEntId")) return row;
  return {};
}

bool CTech::locked() const { return !dataCenter->checkEntityLimitCanDo(dataCenter->takeEntityLimitConfig(entId, level + 1)); }

int64_t CTech::cost(int64_t needed) const {
  for (auto& row : dataCenter->takeEntityConsumeConfig(entId, level + 1))
    if (row.num("needEntId") == needed) return row.num("needEntNum");
  return 0;
}

bool CTech::operator<(const CTech& other) const {
  // Tuples compare from the left and false comes before true, so open ones lead; entId settles
  // ties and keeps the order fixed.
  const auto rank = [](const CTech& tech) { return std::tuple(tech.locked(), tech.limit().num("needLevel"), tech.entId); };
  return rank(*this) < rank(other);
}
}  // namespace qel::ui
