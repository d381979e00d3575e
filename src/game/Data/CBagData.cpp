/*
 * Keeps the bag's stacks sorted into the lists for the screens, with a total for each item. A
 * change goes through updateParse, which compares it with the stacks held, applies it and has
 * onParsed rebuild lists and totals. Only then do the signal and the event go out, so that
 * listeners find the new state. The lookups by item read the totals and are therefore as fresh as
 * the last onParsed.
 */
#include "game/Data/CBagData.h"

#include <array>

#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Data/Hooks.h"
#include "game/Tools/Tools.h"
#include "game/Tools/UserEventManager.h"
#include "game/config/EntityName.h"

namespace data {
namespace {
using qel::ItemType;

/// Where a stack stands in the bag: the lower number first, from the left.
using Place = std::array<int64_t, 6>;

// Places compare number by number, so a minus puts the higher value first and a condition puts
// those first for which it is false. A fragment with 10 of 10 needed pieces gets 0 and stands
// before one with 9, which gets 1. The ids at the end settle ties, so the order doesn't depend on
// how the stacks are stored.
Place placeOf(const CTreasure& it) {
  const auto& config = *it.config;
  const auto& item = config.item;
  const int64_t color = item.num("color"), childType = item.num("childType");
  switch (config.itemType) {
    case ItemType::gem: return {1, !config.isBadge(), -it.gemExp, 0, it.entId, it.id};
    case ItemType::equip: return {2, -childType, -config.equip.num("showvalue"), -it.level, it.entId, it.id};
    case ItemType::fragment: return {3, it.itemCount < config.compose.num("num"), -childType, -color, it.entId, it.id};
    case ItemType::heroFragment: return {4, !it.IsCompose, -color, 0, it.entId, it.id};
    default: break;
  }
  // Without a table row the 2 puts it behind the other consumes, whose second number is 0 or 1.
  if (!item) return {0, 2, 0, 0, it.entId, it.id};
  const bool special = item.num("type") == 8 && childType == 88;
  return {0, item.num("sort") != 0, !special, -color, it.entId, it.id};
}

/// True if there are enough fragments for a hero whom the player doesn't have.
bool makesHero(const CTreasure& fragment) {
  const auto hero = fragment.config->item.num("instCur");
  return fragment.itemCount >= qel::Tools->takeConfig("config/Data/hero/SysHero", hero).num("soulNum") &&
         !qel::KingData->heroSets->getHeroDataBySysHeroId(hero);
}

bool isExperienceBook(int64_t entId) {
  using namespace qel::config::EntityName;
  return entId >= jingyanshu1 && entId <= jingyanshu4;
}
}  // namespace

void CBagData::onParsed(int) {
  std::vector<std::pair<Place, Item>> order;
  order.reserve(treasuryList.size());
  for (auto& [id, item] : treasuryList) {
    // Must come before placeOf, which sorts hero fragments by this flag.
    if (item->itemType() == ItemType::heroFragment) item->IsCompose = makesHero(*item);
    order.emplace_back(placeOf(*item), item);
  }
  std::sort(order.begin(), order.end(), [](auto& a, auto& b) { return a.first < b.first; });

  for (auto list : {&allItems, &consumes, &gemstones, &equips, &equipFragments, &fragments}) list->clear();
  totals_.clear();
  for (auto& [place, item] : order) {
    allItems.push_back(item);
    switch (item->itemType()) {
      case ItemType::consumes: consumes.push_back(item); break;
      case ItemType::gem: gemstones.push_back(item); break;
      case ItemType::heroFragment: fragments.push_back(item); break;
      // Falls through to join the equipment as well; as fragments have the higher place, they end
      // up behind it in `equips`.
      case ItemType::fragment: equipFragments.push_back(item); [[fallthrough]];
      case ItemType::equip: equips.push_back(item);
    }
    // The loop runs in sorted order, so `first` is the stack that stands foremost in the bag.
    auto& total = totals_[item->entId];
    if (!total.first) total.first = item;
    total.count += item->itemCount;
  }
  heroFragments = fragments;
}

bool CBagData::ifShowTips(int64_t entId) const {
  const auto& item = ItemConfig::of(entId).item;
  return item && (showFragmentTips || item.num("type") != qel::config::EntityName::fragmentType);
}

void CBagData::updateParse(const Value& body, int msgId) {
  std::multimap<int64_t, Value> gained;  // by item, as they are shown
  for (auto& change : msgId == 10094 ? Value::List{body} : body["treasuryList"].items()) {
    // `itemCount` is the new size of the stack, not the gain: 8 told with 5 held is a gain of 3.
    // The held count has to be read before the parse below replaces it.
    const auto id = change["id"].num(), entId = change["entId"].num(), count = change["itemCount"].num();
    const auto held = treasuryList.get(id);
    const auto more = count - (held ? int64_t(held->itemCount) : 0);
    if (more > 0 && ifShowTips(entId) && !isExperienceBook(entId)) gained.emplace(entId, change)->second.set("itemCount", more);
    if (count > 0) treasuryList.make(id)->parse(change);
    else treasuryList.erase(id);
  }
  if (!gained.empty()) {
    auto list = Value::list();
    for (auto& [id, item] : gained) list.push(item);
    hooks::itemsGained("item", list);
  }
  onParsed();
  trigger(msgId, body);
  qel::eventManager->sendEvent("BagDataUpdate");
}

int64_t CBagData::getItemNumByEntId(int64_t entId) const {
  const auto total = totals_.find(entId);
  return total == totals_.end() ? 0 : total->second.count;
}

CBagData::Item CBagData::getItemByEntId(int64_t entId) const {
  const auto total = totals_.find(entId);
  if (total == totals_.end()) return nullptr;
  // A copy, so that writing the total into it leaves the real stack's count alone.
  const auto copy = std::make_shared<CTreasure>(*total->second.first);
  copy->itemCount = total->second.count;
  return copy;
}

int64_t CBagData::getTreasureIdByEntId(int64_t entId) const {
  const auto total = totals_.find(entId);
  return total == totals_.end() ? 0 : int64_t(total->second.first->id);
}
}  // namespace data
