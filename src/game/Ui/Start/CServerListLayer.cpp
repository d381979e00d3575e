/*
 * Cuts the server list of the screen that opened this window into tabs of twenty and hands the
 * chosen entry back through setServer. The constructor builds the tabs once and opens the one made
 * last; showTab then empties the grid and refills it from the same list on each change of tab.
 * Nothing of the list is stored here, only a reference to the opener, which must therefore outlive
 * the window.
 */
#include "game/Ui/Start/CServerListLayer.h"

#include <algorithm>

#include "game/Ui/Start/CSelectServerLayer.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
constexpr size_t countItem = 20;  // servers on a tab

template <class Cell> void fillCell(const Cell& cell, const Value& server) {
  const auto state = CSelectServerLayer::stateOf(server);
  cell.server_state->setPicture(state.picture);
  cell.server_name->setText(server["name"].text());
  cell.server_name->setTextColor(state.color);
}
}  // namespace

CServerListLayer::CServerListLayer(CSelectServerLayer& select) : select_(select) {
  auto& panel = ui.infoPanel.serverlistPanel;
  fillCell(panel.nowserver_Panel.server, select.dataServer());
  panel.nowserver_Panel.server->onClick([this] { remove(); });

  const auto& servers = select.serverList();
  auto& list = *panel.tagPanel.serverListView;
  // With 45 servers the slices begin at 0, 20 and 40 and are titled 1-20, 21-40 and 41-60: a title
  // names the full range even where the last slice is short. Inserting at 0 puts later slices on
  // top, while tabs_ keeps the order of the servers, so `number` still leads showTab to the right
  // slice.
  for (size_t from = 0; from < servers.size(); from += countItem) {
    const size_t number = tabs_.size();
    auto tab = list.insert(0, panel.tagPanel.serverListViewcell);
    tab.title->setText(std::to_string(from + 1) + "-" + std::to_string(from + countItem) + "区");
    const auto end = servers.begin() + long(std::min(from + countItem, servers.size()));
    tab.role_mark->setVisible(std::any_of(servers.begin() + long(from), end, [this](const Value& server) { return hasRole(server); }));
    tab->onClick([this, number] { showTab(number); });
    tabs_.push_back(tab);
  }
  showTab(tabs_.size() - 1);
}

bool CServerListLayer::hasRole(const Value& server) const {
  const auto& ids = select_.registerList();
  // The register list holds ids as texts, so the server's id is turned into text before the
  // comparison.
  return std::find(ids.begin(), ids.end(), server["id"].toText()) != ids.end();
}

void CServerListLayer::showTab(size_t tab) {
  chooseTab(tabs_, tab);
  for (size_t i = 0; i < tabs_.size(); i++) {
    // The open tab takes no touches, so tapping it again cannot rebuild the grid.
    tabs_[i]->setTouchEnabled(i != tab);
    tabs_[i].select_frame->setVisible(i == tab);
  }
  auto& panel = ui.infoPanel.serverlistPanel.allServer_Panel;
  panel.serverListView->clear();
  const auto& servers = select_.serverList();
  const size_t end = std::min((tab + 1) * countItem, servers.size());
  for (size_t i = tab * countItem; i < end; i += 2) {
    auto row = panel.serverListView->append(panel.serverListViewcell);
    // A row holds two servers; with an odd count the last row has no second one, and its cell is
    // hidden rather than left with the template's contents.
    row.server2->setVisible(i + 1 < end);
    for (size_t k = 0; k < 2 && i + k < end; k++) {
      auto& cell = row.server(int(k) + 1);
      const Value& server = servers[i + k];
      fillCell(cell, server);
      cell.role_mark->setVisible(hasRole(server));
      // A full handler rather than onClick, because the frame must light up while the finger is
      // down. Only Ended chooses; other phases just switch the frame. `server` is captured by
      // value, not as a reference into the list.
      cell->setHandler([this, server, frame = cell.select_frame](Button&, TouchPhase phase) {
        frame->setVisible(phase == TouchPhase::Began || phase == TouchPhase::Moved);
        if (phase != TouchPhase::Ended) return;
        select_.setServer(server);
        remove();
      });
    }
  }
  doLater(20, [this] { ui.infoPanel.serverlistPanel.allServer_Panel.serverListView->scrollTo(100, 0.5f); });
}

void CServerListLayer::OnBtnClick(Button& sender) {
  if (ui.back_btn == &sender) remove();
}
}  // namespace qel::ui
