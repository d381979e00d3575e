/*
 * Writes its gem list to the log when the close button is pressed; any other button sends a melt
 * request and logs the number in the reply.
 */
#include "game/Ui/Dev/CGemMelt.h"

#include "engine/Log.h"
#include "game/Data/CKingData.h"

namespace qel::ui {
CGemMelt::CGemMelt(data::CBagData::Items gemList, int64_t gemId) : list_(std::move(gemList)) {
  // The partition is stable, so the other gems keep the order they came in; without a match the
  // list stays as it was.
  std::stable_partition(list_.begin(), list_.end(), [gemId](auto& gem) { return gem->id == gemId; });
  const auto title = ui.bkgPanel.bkg->add(::make<Text>("宝石熔炼"));
  title->setFontSize(40);
  title->setPosition({size().w * 0.4f, size().h * 0.75f});
  KingData->BagData->connect(10142, [this] { list_ = KingData->BagData->gemstones; }, sigPairs);
}

void CGemMelt::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.bkg.closeBtn == &sender) {
    cclog("%zu gems", list_.size());
    for (size_t i = 0; i < list_.size(); i++)
      cclog("%zu %s %lld %lld %lld", i + 1, list_[i]->config->item.text("itemName").c_str(), (long long)list_[i]->id, (long long)list_[i]->entId,
            (long long)list_[i]->itemCount);
  } else {
    // The request names its two gems itself and takes nothing from list_.
    const auto one = [](int id) { return Value{{"id", id}, {"num", 1}}; };
    sendProtocol("ResolveGem", {{"ids", Value::list({one(1000126), one(1000154)})}},
                 [](const CSockMessage& reply) { cclog("melted: %lld", (long long)reply.body["num"].num()); });
  }
}
}  // namespace qel::ui
