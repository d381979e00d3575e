#pragma once
#include <map>

#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/risk/PVERisk_chapter_Layer.h"

namespace qel::ui {
/// The chapters of the campaign, page by page along the story. There are two campaigns, 1 normal and 2 elite.
class CRisk : public Screen<HideMainUIPopWnd, config::ui::risk::PVERisk_chapter_Layer> {
 public:
  CRisk();

  void enter() override;
  void exit() override;
  void onCleanup() override;
  void popActionCallBack() override;
  void OnBtnClick(Button& sender) override;

 private:
  void requestChapterData(int64_t type);
  void showTab(int64_t type);
  void DoData();
  void refreshUI();
  void refreshPageView();
  void refreshHeros();
  void openChapter(int64_t id);
  void chooseElite();
  size_t pageOf(const Row& chapter) const;

  int64_t type;
  std::vector<Row> chapters_, pages_;
  size_t pageIndex = 1, currFightingIndex = 1;
  std::map<const Button*, int64_t> cells_;  // the chapter behind each button of the page
  bool told_ = false;                       // the guide has heard of the first data
};
}  // namespace qel::ui
