/*
 * Splits the ingot presents by type: a fill replaces the view of its own type in the player's
 * root, and a later claim goes to the view of the type it names.
 */
#include "game/Data/CCashPresentData.h"

#include "game/Data/CKingData.h"

namespace data {
namespace {
std::shared_ptr<CCashView>& viewOf(int64_t presentType) {
  auto& king = *qel::KingData;
  return presentType == 1 ? king.GoldMineCashData : presentType == 2 ? king.WarCashData : king.FiedCashData;
}
}  // namespace

void CCashView::Gain(const Value& body) {
  // A claim for an unknown child type is dropped.
  if (auto ladder = nums.find(body["presentChildType"].num()); ladder != nums.end()) ladder->second->hasrwdIds.add(body["id"]);
}

void CCashPresentData::Gain(const Value& body) {
  if (auto view = viewOf(body["presentType"].num())) view->Gain(body);
}

void CCashPresentData::onParsed(int) { viewOf(presentType) = std::make_shared<CCashView>(CCashView{presentType, isOpen, nums}); }
}  // namespace data
