/*
 * Numbers the armies, indexes the votes by guild, and empties what a message replaces before
 * parsing it, so that entries absent from the new message don't linger.
 */
#include "game/Data/CGovData.h"

namespace data {
void CGovData::onParsed(int) {
  int index = 0;
  for (auto& [id, army] : countryArmys) army->index = ++index;
  votes_KeyVal.clear();
  for (auto& vote : votes) votes_KeyVal[vote->guildIdl] = vote;
}

void CGovData::updateParse(const Value& body, int msgId) {
  if (msgId == 10524) forget({&power, &hp, &entTime, &qiXieEndTime, &myVote, &guilds, &votes});
  if (msgId == 10526 || msgId == 10528) countryArmys.clear();
  if (msgId == 10530) votes.clear(), myVote.reset();
  if (msgId == 10532) guilds.clear();
  parse(body, msgId);
}
}  // namespace data
