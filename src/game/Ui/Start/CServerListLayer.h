#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/Login/serverChange_Layer.h"

namespace qel::ui {
class CSelectServerLayer;

/// All servers, twenty a tab, the newest first.
class CServerListLayer : public Screen<PopWnd, config::ui::Login::serverChange_Layer> {
 public:
  explicit CServerListLayer(CSelectServerLayer& select);
  void OnBtnClick(Button& sender) override;

 private:
  using Tab = decltype(ui.infoPanel.serverlistPanel.tagPanel.serverListViewcell);
  void showTab(size_t tab);
  bool hasRole(const Value& server) const;

  CSelectServerLayer& select_;
  std::vector<Tab> tabs_;  // the one of the first servers first
};
}  // namespace qel::ui
