#include "game/Ui/Comm/CItemFromDialog.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Openers.h"

namespace qel::ui {
namespace {
void openScreen(const std::string& path) {
  const auto opener = openers::byPath.find(path);
  if (opener == openers::byPath.end()) return cclog("no screen is named " + path);
  auto screen = opener->second();
  if (!screen) return;  // shut; a toast said so
  const auto opened = Director::get().running()->add(screen.take());
  if (path == "MainCity.Mission" && Logic) Logic->setTaskParameterObject(opened);
}
}  // namespace

Ref<CItemFromDialog> CItemFromDialog::create(const Question& question) {
  auto dialog = make<CItemFromDialog>(question);
  if (question.parent) return question.parent->add(std::move(dialog));
  dialog->tag = 100;
  return Director::get().running()->add(std::move(dialog), 100);
}

CItemFromDialog::CItemFromDialog(const Question& question) : from_(question.from) {
  const Row item = Tools->getItemConfig(question.entId);
  auto& panel = ui.bkgPanel.infoPanel;
  panel.title->setText(question.title.empty() ? item.text("itemName") : question.title);
  sources_ = Tools->takeConfig("config/Data/goods/Resfrom", item.ids("origin2"));
  for (auto& source : sources_) panel.infoListView->append(panel.infoListViewcell).title->setText(source.text("source"));
}

void CItemFromDialog::OnBtnClick(Button& sender) {
  const int line = ui.bkgPanel.infoPanel.infoListView->indexOf(sender);
  if (line < 0) return;
  const Row source = sources_[size_t(line)];
  if (source.text("cname") != from_) openScreen(source.text("path"));
  remove();
}
}  // namespace qel::ui
