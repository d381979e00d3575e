/*
 * Lists the bag's pieces for the slot that the side windows hold, best first, and puts on the one
 * whose row is pressed. DoData() keeps the sorted pieces in pieces_, and OnBtnClick() relies on
 * row i still standing for piece i.
 */
#include "game/Ui/MainCity/GodEquip/CGodEquipChange.h"

#include "engine/Format.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/GodPiece.h"
#include "game/Ui/Comm/ItemFace.h"
#include "game/Ui/Guide.h"

namespace qel::ui {
namespace {
/// The best first; of equal ones the higher name, then the lower id.
auto rankOf(const data::CArmPieceInfo& piece) {
  // Tuples compare field by field and the sort is ascending, so the negated fields put high values
  // first. The third field is the thousands digit of entId: 52301 / 1000 is 52, and its last digit
  // is 2.
  return std::tuple(-piece.config.item.num("star"), -int64_t(piece.level), -(piece.entId / 1000 % 10), int64_t(piece.entId));
}
}  // namespace

bool CGodEquipChange::DoData() {
  pieces_ = KingData->GodEquipBagData->getGodEquipListByPos(windows().pos());
  std::stable_sort(pieces_.begin(), pieces_.end(), [](auto& a, auto& b) { return rankOf(*a) < rankOf(*b); });
  auto& panel = ui.infoPanel;
  panel.title->setText(windows().replaces() ? "请选择要更换的" : "请选择要穿戴的");
  panel.backbtn->setVisible(windows().replaces());
  rows_.fill(pieces_.size(), [&](auto& row, size_t i) {
    const auto& piece = *pieces_[i];
    showPiece(row.piece, piece.entId, piece.level);
    row.Equipname->setText(piece.config.item.text("name"));
    row.Equipname->setTextColor(onPaper(piece.config.item.num("color")));
    const auto& values = piece.config.goe.values;
    const auto write = [&](auto& line, size_t k) {
      // values[k] is read only after showAttribute() has agreed to the line, as a piece may have
      // fewer than three values.
      if (showAttribute(line, values, k)) line.info->setText(format("%.10g", values[k].add));
    };
    write(row.Attr1, 0), write(row.Attr2, 1), write(row.Attr3, 2);
  });
  // False tells the caller that there is nothing to choose from.
  return !pieces_.empty();
}

void CGodEquipChange::OnBtnClick(Button& sender) {
  if (ui.infoPanel.backbtn == &sender) return windows().go(SideWindows::Info);
  for (size_t i = 0; i < pieces_.size(); i++) {
    if (rows_[i] != &sender) continue;
    pay(sender, "PutOnArmPiece", {{"heroId", windows().heroId()}, {"armpieceId", int64_t(pieces_[i]->id)}}, [this] {
      windows().chosen();
      guide::done();
    });
    return;
  }
}
}  // namespace qel::ui
