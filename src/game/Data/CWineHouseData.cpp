/*
 * Keeps the tavern's bars, cards and last recruitment, and derives from them the table rows that a
 * screen shows. `updateParse` edits the held cards and chips directly, rebuilds the rows through
 * `onParsed` and triggers last.
 */
#include "game/Data/CWineHouseData.h"

#include "game/Tools/Tools.h"

namespace data {
namespace {
constexpr TableName kHeroes = "config/Data/hero/SysHero";
}

void CWineHouseData::parse(const Value& body, int msgId) {
  if (msgId == 10102) forget({&isFirst, &barList, &heroChipList, &hcardList});
  CData::parse(body, msgId);
}

void CWineHouseData::onParsed(int msgId) {
  // The cool-down, luck and free count beside the list belong to the bar just used, so they are
  // copied into it. `updateParse` passes no message id, which keeps a sale from repeating this.
  if (auto bar = barList.get(type); bar && msgId == 10102) {
    bar->cd = cd;
    bar->luck = luck;
    bar->freeNum = freeNum;
  }

  config.hiredheros = qel::Tools->takeConfig(kHeroes, entIds);
  config.hiredcards = qel::Tools->takeConfig(kHeroes, xinwuIds);
  config.cardList.clear();
  for (auto& [id, card] : hcardList)
    if (auto row = qel::Tools->getItemConfig(id)) config.cardList.push_back({row, card->num});
  config.chipAndHeros.clear();
  for (auto& chip : chips) {
    if (chip->type == 1) {
      if (auto hero = qel::Tools->takeConfig(kHeroes, chip->entId)) config.chipAndHeros.push_back({hero, chip->num, chip->type});
    } else if (chip->type == 2 && qel::Tools->getItemConfig(chip->entId)) {
      const auto heroes = qel::Tools->takeConfigByProperty(kHeroes, "soulEntId", chip->entId.value());
      // Chips whose soul item belongs to no hero still get an entry, with an empty row.
      config.chipAndHeros.push_back({heroes.empty() ? Row() : heroes[0], chip->num, chip->type});
    }
  }
}

void CWineHouseData::updateParse(const Value& body, int msgId) {
  if (msgId == 10106)
    for (auto& id : body["entIds"].items()) hcardList.erase(id.num());
  if (msgId == 10110) {
    entId = body["entId"].num();
    num = body["num"].num();
    heroChipList.erase(entId);
    // The card's item id comes from the hero's row; 0 there adds nothing.
    if (body["isCard"].truthy())
      if (const auto cardId = qel::Tools->takeConfig(kHeroes, body["sysHeroId"]).num("heroCardId")) {
        const auto card = hcardList.make(cardId);
        card->entId = cardId;
        card->num += 1;
      }
  }
  onParsed();
  trigger(msgId, body);
}
}  // namespace data
