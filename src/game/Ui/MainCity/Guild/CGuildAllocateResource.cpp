/*
 * Shows a count and a rate for each of five posts and lets the rates be edited. Fixed numbers and
 * input fields share the place: edit switches between them, and editing_ tells showTotal which to
 * reckon with. The data come from guildPosts in UnionData. refresh draws what is stored there,
 * first at once, then after the view has been fetched and after a save, and it ends any editing
 * each time.
 */
#include "game/Ui/MainCity/Guild/CGuildAllocateResource.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/CUnionData.h"

namespace qel::ui {
namespace {
// Posts are numbered from 1 up to this; the same number is the key in guildPosts and the index of
// the layout's rows.
constexpr int kPosts = 5;
const auto& posts() { return ModelData->UnionData->guildPosts; }
}  // namespace

CGuildAllocateResource::CGuildAllocateResource(int64_t post) {
  ui.bkgPanel.titlePanel.govTitle->setText(dataCenter->takeGuildRoleConfig(post).text("name"));
  ui.bkgPanel.titlePanel.country->setPicture(Tools->takeConfig("config/Data/main/Country", KingData->BaseInfoData->countryId).text("iconPath"));
  for (int i = 1; i <= kPosts; i++) {
    ui.bkgPanel.listPanel.namePanel.name(i)->setText(dataCenter->takeGuildRoleConfig(i).text("name"));
    auto& row = ui.bkgPanel.listPanel.numPanel_change.num(i);
    // Steps from what typed reads, so a field without a number counts as 0, and minus at 0 stays
    // there: max(0 - 1, 0) is 0.
    const auto by = [this, i, field = row.num](int step) {
      field->setText(std::to_string(std::max<int64_t>(typed(i) + step, 0)));
      showTotal();
    };
    row.btn_minus->onClick([by] { by(-1); });
    row.btn_plus->onClick([by] { by(1); });
    row.num->setInputHandler([this](InputEvent) { showTotal(); });
  }
  refresh();
  sendProtocol("GetAllocateGuildView", {}, [this] { refresh(); });
}

/// Shows the rates as they are.
void CGuildAllocateResource::refresh() {
  ui.bkgPanel.titlePanel.silver->setText(std::to_string(ModelData->UnionData->silver));
  for (int i = 1; i <= kPosts; i++) {
    // A post that the data don't have shows as count 0 and rate 0.
    const auto post = posts()[i];
    ui.bkgPanel.listPanel.countPanel.count(i)->setText(std::to_string(post ? int64_t(post->num) : 0));
    ui.bkgPanel.listPanel.numPanel_comm.num(i)->setText(std::to_string(post ? int64_t(post->rate) : 0));
  }
  edit(false);
}

void CGuildAllocateResource::edit(bool on) {
  editing_ = on;
  auto& panel = ui.bkgPanel;
  panel.listPanel.numPanel_comm->setVisible(!on);
  panel.listPanel.numPanel_change->setVisible(on);
  panel.btnPanel.change_btn->setVisible(!on);
  panel.btnPanel.OK_btn->setVisible(on);
  panel.btnPanel.cancel_btn->setVisible(on);
  // The fields start from the fixed rates whenever editing begins, so numbers typed before a
  // cancel don't come back.
  for (int i = 1; i <= kPosts && on; i++) panel.listPanel.numPanel_change.num(i).num->setText(panel.listPanel.numPanel_comm.num(i)->text());
  showTotal();
}

/// What stands in a post's field; 0 for what is no number.
int64_t CGuildAllocateResource::typed(int post) { return std::max<int64_t>(Value(ui.bkgPanel.listPanel.numPanel_change.num(post).num->text()).num(), 0); }

// Sums count times rate: 2 members at 300 and 10 at 50 make 600 + 500 = 1100. While editing, the
// typed rates count instead of the stored ones.
void CGuildAllocateResource::showTotal() {
  int64_t total = 0;
  for (int i = 1; i <= kPosts; i++)
    if (const auto post = posts()[i]) total += post->num * (editing_ ? typed(i) : int64_t(post->rate));
  ui.bkgPanel.totalNum_need->setText(std::to_string(total));
}

void CGuildAllocateResource::save(Button& sender) {
  Value rates;
  for (auto& [id, post] : posts())
    if (id <= kPosts) rates.push({{"postId", id}, {"num", post->num.value()}, {"rate", typed(int(id))}});
  pay(sender, "AllocateGuildResource", {{"guildPosts", rates}}, [this] { refresh(); });
}

// Cancelling goes through refresh, which drops the edits; a button that is neither of the first
// two saves.
void CGuildAllocateResource::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.btnPanel.change_btn == &sender) edit(true);
  else if (ui.bkgPanel.btnPanel.cancel_btn == &sender) refresh();
  else save(sender);
}
}  // namespace qel::ui
