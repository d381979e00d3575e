/*
 * Keeps a local list of guilds with the silver and food each is to get, and sends it as one
 * request after a confirmation. Adding a guild rebuilds all rows, while typing an amount changes
 * one entry and its label. The stock in the title is drawn at opening and again after a successful
 * sending.
 */
#include "game/Ui/MainCity/Gov/CChengXiangAdm.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CKeyBoardLayerNew.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Gov/CAddUnion.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
CChengXiangAdm::CChengXiangAdm() {
  ui.bkgPanel.titlePanel.country->setPicture(resHelper->getCountryIconById(KingData->BaseInfoData->countryId));
  refresh();
  refreshRows();
}

void CChengXiangAdm::refresh() {
  ui.bkgPanel.titlePanel.silver->setText(std::to_string(ModelData->GovData->silver));
  ui.bkgPanel.titlePanel.food->setText(std::to_string(ModelData->GovData->food));
}

void CChengXiangAdm::refreshRows() {
  auto& panel = ui.bkgPanel.UnionlistPanel;
  panel.UnionListView->clear();
  for (size_t i = 0; i < localArmyRes_.size(); i++) {
    const Share& share = localArmyRes_[i];
    const auto row = panel.UnionListView->append(panel.UnionListViewcell);
    row.name->setText(share.guildName);
    row.num1.num->setText(std::to_string(share.silver));
    row.num2.num->setText(std::to_string(share.food));
    // The handlers keep the index and not a reference to the share, since push_back() may move the
    // elements. An index stays right because entries are only ever appended.
    row.num1->onClick([this, label = row.num1.num, i] { type(*label, &Share::silver, i, ModelData->GovData->silver); });
    row.num2->onClick([this, label = row.num2.num, i] { type(*label, &Share::food, i, ModelData->GovData->food); });
  }
  // clear() took the add button away with the rows, so it is appended anew behind the last guild.
  panel.UnionListView->append(panel.add_btn)->onClick([this] {
    putOver(this, ::make<CAddUnion>(life().guard([this](const data::CGuildInfo& guild) { AddOneUnionForChengXiang(guild); })));
  });
}

void CChengXiangAdm::AddOneUnionForChengXiang(const data::CGuildInfo& guild) {
  localArmyRes_.push_back({.guildId = guild.guildIdl, .guildName = guild.guildName});
  refreshRows();
}

void CChengXiangAdm::type(Text& label, int64_t Share::* what, size_t row, int64_t most) {
  putOver(this, ::make<CKeyBoardLayerNew>(label.text(), most, life().guard([this, label = Ref<Text>(&label), what, row](std::optional<int64_t> number) {
    // Without a number the old amount stays. The label is tested because refreshRows() may have
    // removed its row by the time the keyboard answers.
    if (!number || !label) return;
    localArmyRes_[row].*what = *number;
    label->setText(std::to_string(*number));
  })));
}

void CChengXiangAdm::send(Button& button) {
  Value armyRes;
  // The window offers no input for ore, so it goes out as 0 for each guild.
  for (auto& share : localArmyRes_) armyRes.push({{"guildId", share.guildId}, {"ore", 0}, {"food", share.food}, {"silver", share.silver}});
  if (localArmyRes_.empty()) {
    CSystemTips::create("请选择公会");
    return;
  }
  pay(button, "AllocateArmyRessource", {{"armyRes", armyRes}}, [this] {
    CSystemTips::create("军资发放成功");
    refresh();
  });
}

void CChengXiangAdm::OnBtnClick(Button& sender) {
  // The dialog answers after this method has returned, so the button is kept in a Ref for send().
  CConfirmDialog::create({.text = "军资发放后不可收回，不可更改，是否确认？", .callback = [this, button = Ref<Button>(&sender)](bool yes) {
    if (yes) send(*button);
  }, .parent = this});
}
}  // namespace qel::ui
