#pragma once
#include "game/Data/CArmPieceInfo.h"

namespace data {
/// The god equipment that no hero wears. Sends "GodEquipBagDataUpdate" after each change.
struct CGodEquipBagData : Record<CGodEquipBagData> {
  using Piece = std::shared_ptr<CArmPieceInfo>;

  Keyed<CArmPieceInfo> infoList{this, "infoList", "id"};
  std::vector<Piece> godEquips;       // all of them
  std::vector<Piece> bagNameSorted;   // the best first
  std::vector<Piece> bagDireSorted;   // by slot, then the best first

  CGodEquipBagData() { announces({10928, 10930, 10952}); }
  void onParsed(int msgId = 0) override;
  /// Applies a change of one piece (10928) or several; what was gained is shown to the player.
  void updateParse(const Value& body, int msgId);

  std::vector<Piece> getGodEquipListByPos(int64_t pos) const;
  bool checkChangeableGoeByPos(int64_t pos) const { return checkGodEquipByPos(pos); }
  /// True if the bag holds a piece for that slot.
  bool checkGodEquipByPos(int64_t pos) const;
  bool checkGodEquipsCanPutOn(const std::vector<Piece>& list) const { return !list.empty(); }
  /// The first slot that the hero has filled, or 0.
  int getFirstHeroGodEquipIndex(const WornPieces& worn) const;
  /// The first slot that the bag could fill, or 0.
  int getFirstCanPutOnGodEquipPos() const;
  int64_t getItemNumByEntId(int64_t entId) const;
  /// True if the bag holds a piece for that slot whose first attribute is higher.
  bool checkBetterGodEquipByPos(int64_t pos, const Piece& piece) const;
  /// True if the worn piece can rise and there is material for it; may tell the player that there is none.
  bool checkGodEquipUpLevel(const Piece& piece, bool showTips = false) const;
  /// True if the material is enough for the next level and no better piece waits for the slot.
  bool checkGodEquipUpLevelRedPoint(const Piece& piece, int64_t pos) const;
};
}  // namespace data
