/*
 * Connects to two messages and writes one line of text for each, the buildings at half height and
 * the treasure just below or above it. Every button but the close button asks for the buildings
 * again.
 */
#include "game/Ui/Start/CPopWndTestLayer.h"

#include "game/Data/CBagData.h"
#include "game/Data/CBuildingsData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"

namespace qel::ui {
namespace {
constexpr int64_t kShownTreasure = 1000009;
}

CPopWndTestLayer::CPopWndTestLayer() {
  KingData->BuildingsData->connect(10030, [this] {
    const auto& buildings = KingData->BuildingsData->buiList;
    // Takes the entry with the highest key, as the map is sorted, or 1 if there are no buildings.
    const int64_t last = buildings.empty() ? 1 : int64_t(buildings.rbegin()->second->casBuiId);
    write(building_, "我叫 " + std::to_string(last), 0.5f);
  }, sigPairs);
  KingData->BagData->connect(10068, [this] {
    // Without this treasure the line keeps its last text, or isn't made at all.
    if (const auto treasure = KingData->BagData->treasuryList.get(kShownTreasure)) write(level_, "My level is  " + std::to_string(treasure->level), 0.4f);
  }, sigPairs);
}

void CPopWndTestLayer::write(Ref<Text>& line, const std::string& text, float height) {
  // The first message makes the text and places it, later ones only replace its words.
  if (!line) {
    line = ui.bkgPanel.bkg->add(::make<Text>());
    line->setFontSize(40);
    line->setPositionFraction({0.5f, height});
  }
  line->setText(text);
}

void CPopWndTestLayer::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.bkg.closeBtn == &sender) remove();
  else Logic->getBuildingInfo();
}
}  // namespace qel::ui
