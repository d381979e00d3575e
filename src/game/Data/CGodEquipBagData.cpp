/*
 * Holds the pieces in infoList and derives three vectors from it: godEquips in its order, and two
 * sorted copies that share the same records. updateParse applies a change, works out the gain,
 * rebuilds the vectors and then notifies listeners. The queries read godEquips, not infoList, so
 * onParsed has to run after each change to the latter.
 */
#include "game/Data/CGodEquipBagData.h"

#include <tuple>

#include "game/Data/Hooks.h"
#include "game/Tools/Tips.h"
#include "game/Tools/UserEventManager.h"

namespace data {
namespace {
/// The rank of a piece's name, the fifth of the eight digits of its id.
int64_t nameRank(const CArmPieceInfo& piece) { return piece.entId / 1000 % 10; }

// Ranks and stars are negated so that the ascending sort puts high ones first: rank 3 gives -3 and
// precedes rank 2.
auto byName(const CArmPieceInfo& piece) { return std::tuple(-nameRank(piece), -piece.config.item.num("star"), piece.slot()); }
auto bySlot(const CArmPieceInfo& piece) { return std::tuple(piece.slot(), -piece.config.item.num("star"), -nameRank(piece), int64_t(piece.entId)); }

// Takes the vector by value, so the caller's own keeps its order; pieces that compare equal keep
// it too.
template <class Order> std::vector<CGodEquipBagData::Piece> sorted(std::vector<CGodEquipBagData::Piece> pieces, Order order) {
  std::stable_sort(pieces.begin(), pieces.end(), [&](auto& a, auto& b) { return order(*a) < order(*b); });
  return pieces;
}
}  // namespace

void CGodEquipBagData::onParsed(int) {
  godEquips = infoList.list();
  bagNameSorted = sorted(godEquips, byName);
  bagDireSorted = sorted(godEquips, bySlot);
}

void CGodEquipBagData::updateParse(const Value& body, int msgId) {
  auto gained = Value::List();
  // 10928 carries one piece as the body itself, the others a list. `count` is the new total, not a
  // difference: 5 told for 3 held is a gain of 2, and 0 drops the record.
  for (auto& told : msgId == 10928 ? Value::List{body} : body["infoList"].items()) {
    const auto id = told["id"].num(), count = told["count"].num();
    const auto held = infoList.get(id);
    // Has to precede parse below, which can overwrite the count of the very record in `held`.
    if (const auto more = held ? count - held->count : count; more > 0) gained.push_back({{"entId", told["entId"]}, {"count", more}});
    if (count > 0) infoList.make(id)->parse(told);
    else infoList.erase(id);
  }
  if (!gained.empty()) {
    std::stable_sort(gained.begin(), gained.end(), [](auto& a, auto& b) { return a["entId"].num() < b["entId"].num(); });
    hooks::itemsGained("Army", Value::list(gained));
  }
  // Rebuilt before the trigger and the event, so that their listeners find the new state.
  onParsed();
  trigger(msgId, body);
  qel::eventManager->sendEvent("GodEquipBagDataUpdate");
}

std::vector<CGodEquipBagData::Piece> CGodEquipBagData::getGodEquipListByPos(int64_t pos) const {
  std::vector<Piece> fitting;
  for (auto& piece : godEquips)
    if (piece->slot() == pos) fitting.push_back(piece);
  return fitting;
}

bool CGodEquipBagData::checkGodEquipByPos(int64_t pos) const {
  return std::any_of(godEquips.begin(), godEquips.end(), [&](auto& piece) { return piece->slot() == pos; });
}

int CGodEquipBagData::getFirstHeroGodEquipIndex(const WornPieces& worn) const { return worn.empty() ? 0 : int(worn.begin()->first); }

int CGodEquipBagData::getFirstCanPutOnGodEquipPos() const {
  for (int pos = 1; pos <= 8; pos++)
    if (checkGodEquipByPos(pos)) return pos;
  return 0;
}

int64_t CGodEquipBagData::getItemNumByEntId(int64_t entId) const {
  int64_t count = 0;
  // Records are keyed by `id`, so several can share an entId: stacks of 2 and 3 give 5.
  for (auto& piece : godEquips)
    if (piece->entId == entId) count += piece->count;
  return count;
}

bool CGodEquipBagData::checkBetterGodEquipByPos(int64_t pos, const Piece& piece) const {
  const auto worth = [](const CArmPieceInfo& it) { return it.config.goe.values.empty() ? 0 : it.config.goe.values[0].add; };
  // Strictly higher: an equal piece isn't better, and one without values is worth 0.
  return std::any_of(godEquips.begin(), godEquips.end(), [&](auto& other) { return other->slot() == pos && worth(*other) > worth(*piece); });
}

bool CGodEquipBagData::checkGodEquipUpLevel(const Piece& piece, bool showTips) const {
  if (!piece || !piece->config.goe.lvNeedExp) return false;
  const bool material = checkGodEquipByPos(piece->slot());
  if (!material && showTips) ::showTips("背包中没有可升级的神兵");
  return material;
}

bool CGodEquipBagData::checkGodEquipUpLevelRedPoint(const Piece& piece, int64_t pos) const {
  if (!piece || !piece->config.goe.lvNeedExp) return false;
  int64_t material = 0;
  for (auto& other : godEquips)
    if (other->slot() == pos) material += other->totalExp * other->count;
  // With 100 needed and 30 gained, 70 are missing: two pieces of 40 give 80 and suffice, unless
  // one of them is better than the worn piece.
  return piece->config.goe.lvNeedExp - piece->exp <= material && !checkBetterGodEquipByPos(pos, piece);
}
}  // namespace data
