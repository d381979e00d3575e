// God equipment: the bag of pieces.
#include "standin/Requests.h"

namespace {
const Area godPieces([] {
  on("GetArmPieceInBag", [](Player& me, const Value&) { return Value{{"infoList", me.pieces.list()}}; });
});
}  // namespace
