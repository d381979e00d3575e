#pragma once
#include <optional>

#include "game/Data/CArmPieceInfo.h"
#include "layouts/parts/challenger.h"
#include "layouts/parts/godPiece.h"

namespace qel::ui {
/// The mark of so many stars.
std::string starMark(int64_t stars);
/// Shows a kind of god equipment on a cell; a level and a count stand there if there is something to tell.
void showPiece(config::parts::godPiece& cell, int64_t entId, std::optional<int64_t> level = {}, std::optional<int64_t> count = {});
/// A slot without a piece.
void showEmptySlot(config::parts::godPiece& cell, int pos);

/// Shows who guards a piece, by his row of armpiecerisk.
void showChallenger(config::parts::challenger& cell, int64_t riskId);
/// The piece that he may drop: the first one of his first pack.
int64_t dropOfChallenger(int64_t riskId);
/// His grade, 1 to 6.
int64_t gradeOfChallenger(int64_t riskId);
}  // namespace qel::ui
