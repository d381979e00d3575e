/*
 * Keeps the open missions current: a claim removes one and brings its followers, a completion
 * marks one and tells the hooks.
 */
#include "game/Data/CUserMissionList.h"

#include "game/Data/Hooks.h"

namespace data {
void CUserMissionList::add(const Value& body) {
  if (body.has("id")) std::erase_if(missionList, [id = body["id"].num()](auto& held) { return held.second->id == id; });
  // A mission already held is left as it is, keeping its `status`.
  for (auto& told : body["missionList"].items())
    if (const auto missionId = told["missionId"].num(); missionId && !missionList.get(missionId)) missionList.make(missionId)->fill(told, 0);
}

void CUserMissionList::update(const Value& body) {
  const auto missionId = body["missionId"].num();
  if (!missionId) return;
  if (auto mission = missionList.get(missionId)) mission->status = 1;
  hooks::missionCompleted(missionId);
}
}  // namespace data
