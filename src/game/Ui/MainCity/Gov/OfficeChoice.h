/*
 * Fills a popup with one row for each guild user and sends the choice made there. The constructor
 * hides the panel and asks for the users; the reply runs refresh, which shows the panel and builds
 * the rows through add. A row's button sends AuthorizeOffice with the user's id, or with 0 for the
 * holder, then tells the result as an event and closes the window. One template serves both
 * layouts named at the end.
 */
#pragma once
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CModelData.h"
#include "game/Data/CUnionData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/WorldWar_selectCityOfficer_CaptainLayer.h"
#include "layouts/ui/gov/selectUnionOfficer.h"
#include "layouts/ui/gov/vote.h"

namespace qel::ui {
/// Gives an office to a member of the guild. Where somebody holds it he comes first, to be dismissed.
template <class Layout> class OfficeChoice : public Screen<PopWnd, Layout> {
 public:
  explicit OfficeChoice(int64_t officeId, int64_t holder = 0) : officeId_(officeId), holder_(holder) {
    ui.bkgPanel.infoPanel->setVisible(false);
    this->sendProtocol("GetGuildUsers", Value::table(), [this] { refresh(); });
  }

 private:
  using Screen<PopWnd, Layout>::ui;
  using User = std::shared_ptr<data::CGuildUser>;

  void refresh() {
    auto& panel = ui.bkgPanel.infoPanel;
    const auto& users = ModelData->UnionData->users;
    panel->setVisible(true);
    panel.titlePanel.title->setText(Tools->takeConfig("config/Data/battle/WarOffSkill", officeId_).text("name2"));
    panel.ListView->clear();
    // A layout without a holder cell drops this branch when compiled. The holder is then merely
    // left out of the list below, and no row offers to dismiss him.
    if constexpr (requires { panel.ListViewcell_holder; })
      if (const auto user = users[holder_]) add(panel.ListViewcell_holder, user, 0);
    for (auto& user : users.list())
      if (user->userId != holder_) add(panel.ListViewcell, user, user->userId);
  }
  /// `chosen` is who gets the office by the row's button; 0 makes it vacant.
  template <class Cell> void add(const Cell& cell, const User& user, int64_t chosen) {
    const auto row = ui.bkgPanel.infoPanel.ListView->append(cell);
    row.picbkg.pic->setPicture(resHelper->getHeadPic(user->icon.text()));
    row.name->setText(user->userName);
    row.job->setText(dataCenter->takeGuildRoleConfig(user->post).text("name"));
    row.tower->setText("真武阁" + std::to_string(user->toewrLv) + "层");
    row.btn.title->setText(chosen ? "任命" : "解除");
    // The button is captured by itself because the row is only a local of add, while the click
    // comes later.
    row.btn->onClick([this, button = row.btn, chosen] {
      this->pay(*button, "AuthorizeOffice", {{"officeId", officeId_}, {"userId", chosen}}, [this, chosen](const CSockMessage& reply) {
        CSystemTips::create(chosen ? "任命成功......" : "解除任命成功！");
        Value done = reply.body;
        // A dismissal was sent with user id 0, so the event is given the former holder's id to say
        // who lost the office.
        if (!chosen) done.set("userId", holder_);
        eventManager->sendEvent(chosen ? "AuthorizeOfficeSuccess" : "DismissOfficeSuccess", done);
        this->remove();
      });
    });
  }
  const int64_t officeId_, holder_;
};

namespace gov {
/// The window of an election with nothing behind it.
struct CVote : Screen<PopWnd, config::ui::gov::vote> {};
}  // namespace gov

using CSelectOfficer = OfficeChoice<config::ui::gov::selectUnionOfficer>;
using CDismissSelectOfficer = OfficeChoice<config::ui::gov::WorldWar_selectCityOfficer_CaptainLayer>;
}  // namespace qel::ui
