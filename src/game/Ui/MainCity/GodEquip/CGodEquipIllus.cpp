/*
 * Shows one chapter at a time: its challengers, which of them are beaten, and details of the piece
 * the selected one may drop. The arrows ask the server for the beaten ids of the neighbouring
 * chapter, and its reply redraws everything through show(), which selects the first challenger.
 * allRisk and cells_ share their order, so a cell's index finds its row.
 */
#include "game/Ui/MainCity/GodEquip/CGodEquipIllus.h"

#include "engine/Format.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/GodPiece.h"
#include "game/Ui/Comm/Paper.h"

namespace qel::ui {
CGodEquipIllus::CGodEquipIllus(int64_t chapter, int64_t last, const Value& beaten)
    : maxPid(last), cells_(ui.bkgPanel.Hero_ListView, ui.bkgPanel.Hero_ListView_cell) {
  show(chapter, beaten);
}

void CGodEquipIllus::show(int64_t chapter, const Value& beaten) {
  currPid = chapter;
  auto& panel = ui.bkgPanel;
  panel.title->setText("第" + Tools->getStrByNum(int(chapter)) + "章");
  // Hiding the arrows at chapter 1 and at maxPid is what keeps turnTo() within the book, as it
  // checks no range itself.
  panel.arrow_L->setVisible(chapter > 1);
  panel.arrow_R->setVisible(chapter < maxPid);
  allRisk = Tools->takeConfigByProperty("config/Data/main/armpiecerisk", "parentId", chapter);
  std::stable_sort(allRisk.begin(), allRisk.end(), [](Row a, Row b) { return a.num("id") < b.num("id"); });
  cells_.fill(allRisk.size(), [&](auto& cell, size_t i) {
    showChallenger(cell.PK, allRisk[i].num("id"));
    const auto& ids = beaten.items();
    cell.success->setVisible(std::find(ids.begin(), ids.end(), allRisk[i]["id"]) != ids.end());
  });
  panel.info_Panel->setVisible(!allRisk.empty());
  // choose() indexes allRisk without a check, so an empty chapter must not reach it; its info
  // panel is hidden instead.
  if (!allRisk.empty()) choose(0);
}

void CGodEquipIllus::choose(size_t challenger) {
  for (size_t i = 0; i < cells_.size(); i++) cells_[i].PK.select_frame->setVisible(i == challenger);
  const Row risk = allRisk[challenger];
  const int64_t drop = dropOfChallenger(risk.num("id"));
  const Row piece = Tools->takeConfig("config/Data/main/armpiece", drop);
  const int64_t star = piece.num("star");
  // Whole-number division gives neighbouring stars one colour: 1 and 2 give 3, 3 and 4 give 4, 5
  // and 6 give 5.
  const Color color = onPaper((star + 5) / 2);
  auto& panel = ui.bkgPanel;
  showPiece(panel.info_Panel.dropPanel, drop);
  panel.info_Panel.drop.info->setText(piece.text("name2"));
  panel.info_Panel.come_from.info->setText(Tools->takeConfig("config/Data/battle/NPCDefine", risk["npcId"]).text("npcName"));
  for (auto& text : {panel.info_Panel.drop.info, panel.info_Panel.come_from.info, panel.godEquip_tip}) text->setTextColor(color);
  std::string suits;
  for (auto& suit : Tools->takeConfig("config/Data/main/armpiecesuit", piece.ids("suitId"))) suits += suit.text("desc1") + "\n";
  panel.infoBkg.equip_info->setText(suits);
  // The suit size follows the star: up to 2 names 3 pieces, 3 and 4 name 5, and above that 8.
  panel.godEquip_tip->setText(format("%d星神兵可激活%d件套效果", int(star), star <= 2 ? 3 : star <= 4 ? 5 : 8));
}

void CGodEquipIllus::turnTo(int64_t chapter) {
  // currPid changes in show(), once the reply is there, so until then the page and its arrows
  // still belong to the old chapter.
  sendProtocol("GetFinishRiskId", {{"parentId", chapter}}, [this, chapter](const CSockMessage& reply) { show(chapter, reply.body["riskIdList"]); });
}

void CGodEquipIllus::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.arrow_L == &sender) return turnTo(currPid - 1);
  if (ui.bkgPanel.arrow_R == &sender) return turnTo(currPid + 1);
  for (size_t i = 0; i < cells_.size(); i++)
    if (cells_[i].PK == &sender) return choose(i);
}
}  // namespace qel::ui
