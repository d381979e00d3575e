/*
 * Lays out the faces from the icon table, lets the player select one, and sends the choice.
 * Selecting changes just selectId_; refreshPic() then redraws the marks and, for a disguise, the
 * panel of its pill. A disguise can be worn while its own pill is active, so the player first goes
 * through activate() and then through chooseIcon().
 */
#include "game/Ui/MainCity/King/SelectPic.h"

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/King/Pill.h"

namespace qel::ui {
namespace {
// The icon is kept as text, while the tables and selectId_ use numbers.
int64_t iconInUse() { return Value(KingData->BaseInfoData->icon.text()).num(); }
}  // namespace

SelectPic::SelectPic() : selectId_(iconInUse()) {
  auto& panel = ui.infoPanel.mainPanel.picPanel;
  int own = 0, disguises = 0;
  for (auto row : Tools->requireConfig("config/Data/main/icontemplate")) {
    const bool disguise = row.num("type") == 2;
    if (!disguise && row.num("sex") != KingData->BaseInfoData->sex) continue;
    // The layout is filled with up to three disguises and six own faces; further rows are passed
    // over. Own faces must match the king's sex, disguises need not.
    if (disguise ? disguises == 3 : own == 6) continue;
    // The count is raised first, because the layout's buttons are numbered from 1.
    Ref<Button> button = disguise ? Ref<Button>(&*panel.specialPic.picbkg_btn(++disguises)) : Ref<Button>(&*panel.commPic.picbkg_btn(++own));
    Tools->tryLoadTexture(*button->child("pic"), row.text("icon2"));
    faces_.push_back({button, row});
  }
  refreshPic();
}

// Its table has rows for disguises, so an empty row also serves as the answer that a face is an
// ordinary one.
Row SelectPic::pillOf(int64_t id) const { return Tools->takeConfig("config/Data/main/UserIconTemp", id); }

void SelectPic::refreshPic() {
  for (auto& [button, row] : faces_) {
    // The mark shows the face in use, the frame the one selected; they differ until the choice is
    // sent.
    button->child("ingMark")->setVisible(row.num("id") == iconInUse());
    button->child("select_frame")->setVisible(row.num("id") == selectId_);
  }
  const bool disguise = bool(pillOf(selectId_));
  ui.infoPanel.skeletonPanel->setVisible(disguise);  // its row closes the gap
  if (disguise) refreshSkeleton();
}

void SelectPic::refreshSkeleton() {
  auto& panel = ui.infoPanel.skeletonPanel;
  const Row row = pillOf(selectId_);
  const int64_t entId = row.num("entId"), owned = KingData->BagData->getItemNumByEntId(entId);
  const bool active = pill::active() == entId;
  // Starts the countdown for the active pill alone. At its end refreshPic() comes back here, finds
  // the pill inactive and shows the duration again in place of the clock.
  const bool counts = active && pill::doCounting(*panel.CD.info, [this] { refreshPic(); });
  panel.CD->setVisible(counts);
  panel.limit->setVisible(!counts);
  panel.limit->setText("使用后加成效果持续" + Tools->toTimeDHMS(double(row.num("validitySec"))).text);
  panel.active_btn.info->setText(active ? "已激活" : "激活");
  panel.active_btn->setEnabled(!active && owned > 0);
  panel.name->setText(row.text("sname") + "易容丹");
  panel.attrPanel.info->setText(row.text("des"));
  Tools->loadItemAndTips(*panel.iconbkg, entId, owned);
  // This runs again at every refresh of a disguise, so the former model has to go or they would
  // pile up.
  panel.model->removeChildren();
  const auto model = panel.model->add(CHeroModelNode::createWithAtlas(row.text("model")), 0, "model");
  model->setPositionFraction({0.5f, 0});
}

void SelectPic::OnBtnClick(Button& sender) {
  if (ui.infoPanel.mainPanel.OK_btn == &sender) return chooseIcon();
  if (ui.infoPanel.skeletonPanel.active_btn == &sender) return activate();
  // A button that is no face leaves the selection as it was.
  for (auto& [button, row] : faces_)
    if (button == &sender) selectId_ = row.num("id");
  refreshPic();
}

void SelectPic::chooseIcon() {
  if (selectId_ == iconInUse()) return remove();
  const Row pill = pillOf(selectId_);
  // Another pill being active is not enough: it must be the one that belongs to the selected face.
  if (pill && pill.num("entId") != pill::active()) return void(CSystemTips::create("无法使用该易容丹头像"));
  pay(*ui.infoPanel.mainPanel.OK_btn, "ChangeUserIcon", {{"id", selectId_}}, [this, id = selectId_](const CSockMessage& reply) {
    // The server's icon takes precedence; the id that was sent stands in if the reply has none.
    const Value icon = reply.body.has("icon") ? reply.body["icon"] : id;
    // Stored before the event goes out, since the profile answers it by reading this field.
    KingData->BaseInfoData->icon = icon.toText();
    eventManager->sendEvent("ChangeUserIconSuccess", icon);
    remove();
  });
}

void SelectPic::activate() {
  const Row row = pillOf(selectId_);
  CConfirmDialog::create({.text = pill::question(row.text("sname") + "易容丹"), .callback = [this, entId = row.num("entId")](bool yes) {
    // The request needs the id of the bag's entry, not the entity's. It is looked up once the
    // player has answered, and if it is 0 nothing is sent.
    const int64_t id = KingData->BagData->getTreasureIdByEntId(entId);
    if (yes && id) pay(*ui.infoPanel.skeletonPanel.active_btn, "UseItem", {{"num", 1}, {"id", id}}, [this] { refreshPic(); });
  }, .parent = this});
}
}  // namespace qel::ui
