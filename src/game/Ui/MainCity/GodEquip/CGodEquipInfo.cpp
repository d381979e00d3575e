/*
 * Shows one piece of god equipment with its buttons, either as worn in a hero's slot or as held in
 * the bag. The worn piece isn't kept: hero and slot come from the side windows, and each use looks
 * the piece up anew through worn(). The bag window keeps just two ids, redraws itself when the bag
 * changes and goes away once its piece is no longer there.
 */
#include "game/Ui/MainCity/GodEquip/CGodEquipInfo.h"

#include "game/Data/CGodEquipBagData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/GodEquip/PieceInfo.h"

namespace qel::ui {
std::shared_ptr<data::CArmPieceInfo> CGodEquipInfo::worn(const SideWindows& windows) {
  const auto hero = windows.hero();
  if (!hero) return nullptr;
  const auto found = hero->heroGodEquips.find(windows.pos());
  return found == hero->heroGodEquips.end() ? nullptr : found->second;
}

bool CGodEquipInfo::DoData() {
  const auto piece = worn(windows());
  if (!piece) return false;
  showPieceInfo(ui.infoPanel.info, *piece);
  // In a state such as Replace or LevelUp the three buttons are off, so the piece can't be taken
  // off or swapped while another side window works on it.
  const bool alone = windows().state() == SideWindows::Info;
  ui.infoPanel.takeoff_btn->setEnabled(alone);
  ui.infoPanel.change_btn->setEnabled(alone);
  ui.infoPanel.uplevel_btn->setEnabled(alone);
  return true;
}

void CGodEquipInfo::refreshAdding(int64_t exp) {
  if (const auto piece = worn(windows())) showPiecePreview(ui.infoPanel.info, *piece, exp);
}

void CGodEquipInfo::OnBtnClick(Button& sender) {
  const auto& bag = *KingData->GodEquipBagData;
  const auto piece = worn(windows());
  if (ui.infoPanel.takeoff_btn == &sender) {
    pay(sender, "TakeOffArmPiece", {{"heroId", windows().heroId()}, {"pos", windows().pos()}}, [this] {
      CSystemTips::create("神兵卸下成功！");
      windows().go(SideWindows::Closed);
    });
  } else if (ui.infoPanel.change_btn == &sender) {
    if (bag.checkChangeableGoeByPos(windows().pos())) windows().go(SideWindows::Replace);
    else CSystemTips::create("背包中没有可换神兵");
  } else if (piece && !piece->config.goe.lvNeedExp) {
    CSystemTips::create("已满级");
  } else if (piece) {
    // The result isn't used: the level window opens whatever the check finds.
    bag.checkGodEquipUpLevel(piece, true);  // charts may be there all the same
    windows().go(SideWindows::LevelUp);
  }
}

CGodEquipBagPiece::CGodEquipBagPiece(const data::CArmPieceInfo& piece, int64_t heroId) : pieceId_(piece.id), heroId_(heroId) {
  showPieceInfo(ui.infoPanel.info, piece, true);
  listen("GodEquipBagDataUpdate", [this] {
    // Looked up by id, since the update may have changed the piece or taken it out of the bag.
    const auto held = KingData->GodEquipBagData->infoList.get(pieceId_);
    if (!held) remove();
    else showPieceInfo(ui.infoPanel.info, *held, true);
  });
}

void CGodEquipBagPiece::OnBtnClick(Button& sender) {
  pay(sender, "PutOnArmPiece", {{"heroId", heroId_}, {"armpieceId", pieceId_}}, [this] { remove(); });
}
}  // namespace qel::ui
