#pragma once
#include "game/Tools/Table.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/itemFrom_Layer.h"

namespace qel::ui {
/// Where an item can be obtained; each line leads to the screen of that source.
class CItemFromDialog : public Screen<PopWnd, config::ui::common::itemFrom_Layer> {
 public:
  struct Question {
    int64_t entId = 0;
    std::string title;       // in place of the item's name
    Node* parent = nullptr;  // who asks; the dialog goes with him
    std::string from;        // class name of the screen that asks: a line that leads there only closes the dialog
  };
  static Ref<CItemFromDialog> create(const Question& question);
  explicit CItemFromDialog(const Question& question);
  void OnBtnClick(Button& sender) override;

 private:
  const std::string from_;
  std::vector<Row> sources_;  // by line
};
}  // namespace qel::ui
