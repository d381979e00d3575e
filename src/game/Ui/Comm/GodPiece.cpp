/*
 * Fills the cells for god equipment and its guards from the tables armpiece and armpiecerisk. The
 * functions for pieces and for empty slots write the same parts of a cell, blanks included, so one
 * cell can change from either state to the other.
 */
#include "game/Ui/Comm/GodPiece.h"

#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"

namespace qel::ui {
std::string starMark(int64_t stars) { return stars > 0 ? "★" + std::to_string(stars) : ""; }

void showPiece(config::parts::godPiece& cell, int64_t entId, std::optional<int64_t> level, std::optional<int64_t> count) {
  const Row piece = Tools->takeConfig("config/Data/main/armpiece", entId);
  cell->setKeepSize(true);
  cell->setPictures(resHelper->getGoeBtnBkgByPos(piece.num("pos")));
  cell.icon->setVisible(true);
  cell.icon->setPicture(resHelper->getGoeItemByEntityId(entId));
  cell.stars->setText(starMark(piece.num("star")));
  // No level and level 0 both leave the text blank; likewise a count is written only from 2 up.
  cell.LV->setText(level.value_or(0) > 0 ? "+" + std::to_string(*level) : "");
  cell.num->setText(count.value_or(0) > 1 ? std::to_string(*count) : "");
}

void showEmptySlot(config::parts::godPiece& cell, int pos) {
  cell->setKeepSize(true);
  // The background goes by the place, so an empty slot has the same one as a piece for that place.
  cell->setPictures(resHelper->getGoeBtnBkgByPos(pos));
  cell.icon->setVisible(false);
  for (auto& text : {cell.stars, cell.LV, cell.num}) text->setText("");
}

// Whole division: 350 gives grade 3.
int64_t gradeOfChallenger(int64_t riskId) { return Tools->takeConfig("config/Data/main/armpiecerisk", riskId).num("addYueLi") / 100; }

void showChallenger(config::parts::challenger& cell, int64_t riskId) {
  const auto grade = gradeOfChallenger(riskId);
  cell->setKeepSize(true);
  cell->setPictures(resHelper->getGoeNpcHeadBkgByStar(grade));
  cell.pic->setPicture(Tools->takeConfig("config/Data/main/armpiecerisk", riskId).text("icon") + ".png");
  cell.stars->setText(starMark(grade));
}

int64_t dropOfChallenger(int64_t riskId) {
  const auto packs = Tools->takeConfig("config/Data/main/armpiecerisk", riskId).groups("dropStr");
  // Either level of the list may be empty. The first number of the first group names the pack to
  // look up; without it, or with an empty pack, the result is 0.
  const auto drops = packs.empty() || packs[0].empty() ? std::vector<Row>() : Tools->takeDrokPack(packs[0][0].num());
  return drops.empty() ? 0 : drops[0].num("dropentId");
}
}  // namespace qel::ui
