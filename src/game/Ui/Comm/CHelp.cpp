/*
 * Lists the texts of the rows in String that share the key, one entry per row; an unknown key adds
 * none. Any button closes it.
 */
#include "game/Ui/Comm/CHelp.h"

#include "game/Tools/Tools.h"

namespace qel::ui {
CHelp::CHelp(const std::string& key, const std::string& title) {
  auto& panel = ui.bkgPanel;
  if (!title.empty()) panel.titlePanel.title->setText(title);
  for (auto& row : Tools->takeConfigByProperty("config/Data/String", "key", key)) panel.infoPanel->append(panel.info).text->setText(row.text("value"));
}

void CHelp::OnBtnClick(Button&) { remove(); }
}  // namespace qel::ui
