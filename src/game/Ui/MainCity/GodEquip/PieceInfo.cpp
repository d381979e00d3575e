/*
 * Fills the panel that describes a piece: name, level, experience, attributes and suit texts.
 * showPieceInfo() draws the present state and then calls showPiecePreview() with 0, which hides
 * the added experience and sets the bonuses. Later calls of the preview with a larger number
 * change just those parts, so the panel must have been filled for the same piece before.
 */
#include "game/Ui/MainCity/GodEquip/PieceInfo.h"

#include "engine/Format.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/GodPiece.h"
#include "game/Ui/Comm/ItemFace.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
// Entry 0 stands in for a slot outside 1 to 8.
constexpr const char* kTrigrams[] = {"未知", "乾", "巽", "坎", "艮", "坤", "震", "离", "兑"};

// This format drops trailing zeros: 12.50 is written 12.5, and 12.5% if the type is P.
std::string number(double value, const std::string& addType) { return format("%.10g", value) + (addType == "P" ? "%" : ""); }

void showBonus(config::parts::godPieceInfo& ui, size_t i, double bonus, const std::string& addType) {
  auto& line = ui.diamAttribute.attr(int(i) + 1);
  line.info_add->setVisible(bonus > 0);
  line.info_add->setText("+" + number(bonus, addType));
}

Row levelRow(const data::CArmPieceInfo& piece, int64_t level) {
  return Tools->takeConfig("config/Data/main/armpiecelevel", piece.config.item.text("growId") + "_" + std::to_string(level));
}
}  // namespace

void showPieceInfo(config::parts::godPieceInfo& ui, const data::CArmPieceInfo& piece, bool random) {
  const Row item = piece.config.item;
  const auto& goe = piece.config.goe;
  const auto color = onPaper(item.num("color"));
  showPiece(ui.piece, piece.entId);
  ui.title->setText(std::string("神兵·") + kTrigrams[piece.slot() >= 1 && piece.slot() <= 8 ? piece.slot() : 0]);
  ui.name->setText(item.text("name"));
  ui.name->setTextColor(color);
  ui.level->setText("+" + std::to_string(piece.level));

  const bool full = goe.lvNeedExp == 0;
  // At the top level no further experience is needed, so the level's own needExp stands on both
  // sides, such as 800/800, and the bar is full.
  const int64_t have = full ? goe.row.num("needExp") : int64_t(piece.exp), need = full ? have : goe.lvNeedExp;
  ui.lvfull->setVisible(full);
  ui.formerexp->setText(std::to_string(have) + "/" + std::to_string(need));
  ui.formerEXPLoadingBar->setPercent(percentOf(double(have), double(need)));

  const auto marks = item.ids("random");
  for (size_t i = 0; i < 3; i++) {
    auto& line = ui.diamAttribute.attr(int(i) + 1);
    if (!showAttribute(line, goe.values, i)) continue;
    line.info->setText(number(goe.values[i].base, goe.values[i].addType));
    line.tip->setVisible(random && i < marks.size() && marks[i] > 0);
  }
  showPiecePreview(ui, piece, 0);

  std::string suits;
  for (auto& suit : Tools->takeConfig("config/Data/main/armpiecesuit", item.ids("suitId"))) suits += suit.text("desc1") + "\n";
  ui.equip_info->setText(suits);
}

void showPiecePreview(config::parts::godPieceInfo& ui, const data::CArmPieceInfo& piece, int64_t more) {
  const auto& goe = piece.config.goe;
  ui.formerexp_0->setVisible(more > 0);
  ui.formerexp_0->setText("+" + std::to_string(more));
  ui.addEXPLoadingBar_0->setVisible(more > 0);
  ui.addEXPLoadingBar_0->setPercent(percentOf(double(piece.exp + more), double(goe.lvNeedExp)));

  int64_t level = piece.level, exp = piece.exp + more;
  // Climbs one level at a time while the experience lasts. Level 3 with 50, given 300 more, where
  // the next levels need 100 and 200, reaches level 5 with 50 left. A missing row ends the climb
  // at the top.
  for (Row next; more > 0 && (next = levelRow(piece, level + 1)) && next.num("needExp") <= exp; level++) exp -= next.num("needExp");
  const auto reached = levelRow(piece, level).groups("addValue");
  // The bonus is the reached level's value less the present base: 180 against 150 shows +30. If
  // the row has no such value, add2 is used.
  for (size_t i = 0; i < goe.values.size(); i++)
    showBonus(ui, i, i < reached.size() && reached[i].size() > 1 ? reached[i][1].real() - goe.values[i].base : goe.values[i].add2, goe.values[i].addType);
}
}  // namespace qel::ui
