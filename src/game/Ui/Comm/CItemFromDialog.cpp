/*
 * Lists the sources of one item and leads the player to the screen behind the line he touches. The
 * constructor loads the source rows and appends one list line per row in the same order, so a
 * line's index is also its index in sources_. A touch turns the button back into that index, opens
 * the screen and ends the dialog.
 */
#include "game/Ui/Comm/CItemFromDialog.h"

#include <algorithm>

#include "engine/Log.h"
#include "game/Tools/Tools.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/FitRows.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
void openScreen(const Row& source) {
  const std::string& path = source.text("path");  // "MainCity.Risk"
  const auto& all = cityScreens();
  // The dot belongs to the suffix, so "MainCity.Risk" fits a screen named "Risk" but not one named
  // "isk".
  const auto screen =
      std::find_if(all.begin(), all.end(), [&](auto& one) { return path.ends_with("." + std::string(one.name)) || one.name == source.text("cname"); });
  if (screen == all.end()) return cclog("no screen is named " + path);
  showCityScreen(screen->name);
}
}  // namespace

Ref<CItemFromDialog> CItemFromDialog::create(const Question& question) { return putOver(question.parent, make<CItemFromDialog>(question)); }

CItemFromDialog::CItemFromDialog(const Question& question) : from_(question.from) {
  const Row item = Tools->getItemConfig(question.entId);
  auto& panel = ui.bkgPanel.infoPanel;
  panel.title->setText(question.title.empty() ? item.text("itemName") : question.title);
  sources_ = Tools->takeConfig("config/Data/goods/Resfrom", item.ids("origin2"));
  for (auto& source : sources_) panel.infoListView->append(panel.infoListViewcell).title->setText(source.text("source"));
  fitRows(*ui.bkgPanel, *panel.infoListView);
}

void CItemFromDialog::OnBtnClick(Button& sender) {
  const int line = ui.bkgPanel.infoPanel.infoListView->indexOf(sender);
  if (line < 0) return;
  const Row source = sources_[size_t(line)];
  // The dialog closes even if no screen fits, since openScreen then merely logs.
  if (source.text("cname") != from_) openScreen(source);
  remove();
}
}  // namespace qel::ui
