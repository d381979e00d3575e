/*
 * Asks the server how things stand between wars and builds three lists from the one reply: past
 * results, the hearts of the cities, and the cities open to attack. Each answer clears and refills
 * them, and `told_` runs only after that.
 */
#include "game/Ui/SignUp/WarPreview.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Comm/Hearts.h"
#include "game/Ui/SignUp/CEnrollInput.h"
#include "game/Ui/SignUp/SignUp.h"

namespace qel::ui {
void WarPreview::GetCountryWarInfo() {
  owner_.sendProtocol("GetCountryWarInfo", {}, [this](const CSockMessage& reply) {
    refreshUI(reply.body);
    told_();
  });
}

void WarPreview::refreshUI(const Value& info) {
  auto& past = ui.left_Panel.YesterdayPanel;
  past.textListView->clear();
  // A city whose id yields no name is left out, so the placeholder row below also appears when
  // wars came but none could be named.
  for (auto& war : info["wars"].items())
    if (const std::string name = warCityName(war["cityId"].num()); !name.empty())
      ColorText::create(*past.textListView->append(past.textListView_cell))->setString(name + ":" + war["desc"].text());
  if (!past.textListView->count()) past.textListView->append(past.textListView_cell)->setText("昨日没有战事");

  auto& cities = ui.left_Panel.cityPanel;
  cities.cityListView->clear();
  for (auto& city : info["citys"].items()) {
    const std::string name = warCityName(city["cityId"].num());
    if (name.empty()) continue;
    const auto row = cities.cityListView->append(cities.cityListView_cell);
    row.city->setText(name + ":");
    showHearts(row.protact, city["num"].num());
  }

  auto& open = ui.right_Panel;
  open.WW_ListView->clear();
  open.none->setVisible(!info["canAtks"].size());
  if (!KingData->BaseInfoData->guildId) open.none->setText("加入公会后才能进攻城池");
  for (auto& city : info["canAtks"].items()) {
    const int64_t cityId = city["cityId"].num();
    const auto row = open.WW_ListView->append(open.WW_ListView_cell);
    row.country->setPicture(resHelper->getFiefCountryIcon(city["countryId"].num()));
    row.city->setText(warCityName(cityId));
    showHearts(row.protact, city["num"].num());
    row.goto_btn->onClick([cityId] { openOnMap(cityId); });
    // Numbers are taken from the reply now and captured by value, since `info` is only borrowed
    // for this call and the click comes later.
    const CEnrollInput::Bids bids{cityId, city["guildId"].num() > 0, city["applayFoodNum"].num(), info["myFoodNum"].num()};
    row.attack_btn->onClick([this, bids] { CEnrollInput::open(owner_, bids); });
  }
}
}  // namespace qel::ui
