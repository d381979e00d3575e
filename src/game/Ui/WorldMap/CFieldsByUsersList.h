#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/worldMap/WorldWar_FiefInfo_Layer.h"

namespace qel::ui {
/// A fief: what it brings in, and up to four who hold it. Without a holder a touch takes it; a holder shows his card.
class CFieldsByUsersList : public Screen<PopWndTouchRemove, config::ui::worldMap::WorldWar_FiefInfo_Layer> {
 public:
  /// `view` is the answer to "GetFief"; without a picture the window keeps its own.
  explicit CFieldsByUsersList(const Value& view, const std::string& picture = "");
  void OnBtnClick(Button& sender) override;
  /// Has one of the holders strike a blow now and then.
  void playRandomAni();
  const Value& view() const { return data_; }

 private:
  void refreshFiefInfo(const std::string& picture);
  void updateList();
  void clickOwner(int slot);
  void change();

  Value data_;
};
}  // namespace qel::ui
