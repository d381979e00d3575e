/*
 * Holds the cards by type, replaced as a whole by each parse, and hands them out through hooks
 * that provide() must install first.
 */
#include "game/Ui/MainCity/MonthCards.h"

#include <map>

#include "game/Data/Hooks.h"
#include "game/Logic/Hooks.h"

namespace qel::ui::monthCards {
namespace {
std::map<int64_t, Value> userMonthCardData;  // by type
}

void parseMonthCardData(const Value& cardList) {
  userMonthCardData.clear();
  for (auto& card : cardList.items()) userMonthCardData[card["type"].num()] = card;
}

void provide() {
  // An unknown type yields an empty Value.
  data::hooks::monthCard = [](int cardType) {
    const auto card = userMonthCardData.find(cardType);
    return card == userMonthCardData.end() ? Value() : card->second;
  };
  hooks::forgetMonthCards = [] { userMonthCardData.clear(); };
}
}  // namespace qel::ui::monthCards
