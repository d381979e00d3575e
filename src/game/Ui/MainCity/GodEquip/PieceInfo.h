#pragma once
#include "game/Data/CArmPieceInfo.h"
#include "layouts/parts/godPieceInfo.h"

namespace qel::ui {
/// Tells all of a piece of god equipment. `random` marks the attributes that differ from piece to piece.
void showPieceInfo(config::parts::godPieceInfo& ui, const data::CArmPieceInfo& piece, bool random = false);
/// Shows what that much more experience would make of it.
void showPiecePreview(config::parts::godPieceInfo& ui, const data::CArmPieceInfo& piece, int64_t exp);
}  // namespace qel::ui
