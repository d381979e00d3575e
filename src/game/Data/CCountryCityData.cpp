/*
 * Refills just the nested record that a reply concerns, without firing a signal.
 */
#include "game/Data/CCountryCityData.h"

namespace data {
void CCountryCityData::update(const Value& body, int msgId) {
  if (msgId == 10478) guildApply->parse(body["atk"]);
  if (msgId == 10488) userApply->parse(body["userApply"]);
}
}  // namespace data
