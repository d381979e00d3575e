#pragma once
#include <set>

#include "game/Data/CWineHouseData.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/layers/newPub_Layer.h"

namespace qel::ui {
class CPubNew;

/// The recruitment hall: hires heroes for tokens or ingots, now and then for nothing, and shows what came.
class CPub : public Screen<HideMainUIPopWnd, config::layers::newPub_Layer> {
 public:
  enum Kind { Ordinary = 1, ThreeVisits = 3 };  // of hires, as the server has them
  static constexpr int64_t kToken = 30010007;   // the item that pays for an ordinary hire

  CPub();
  void onCleanup() override;
  void popActionCallBack() override;
  void OnBtnClick(Button& sender) override;

  /// Hires one hero or ten; the button waits for the answer, which the result window shows.
  void doHireHero(Button& button, Kind kind, bool ten);
  /// Asks how the free hires stand.
  void requestShowBar();
  /// True if a hire is free now.
  bool checkPubFree() const;
  /// What one hire or ten cost.
  static int64_t getConfigedHeroPrice(Kind kind, bool ten);
  /// Whether the player had that kind of hero before the last hire.
  bool owned(int64_t sysHeroId) const { return owned_.count(sysHeroId); }

  // Cards and chips of heroes: requests and questions for which no screen has a button.
  void requestHeroCards() { sendProtocol("GetHeroCards"); }
  void discardHeroCard(const Value& entIds) { sendProtocol("DiscardHeroCard", {{"entIds", entIds}}); }
  void requestHeroChips() { sendProtocol("GetHeroChips"); }
  void sellHeroChip(int64_t entId) { sendProtocol("SellHeroChip", {{"entId", entId}}); }
  void compositeHeroChip(int64_t entId) { sendProtocol("CompositeHeroChip", {{"entId", entId}}); }
  void SelectLovePub(int type);
  static Row getSysHeroItemBySoulEntId(int64_t chipId);
  static Row getSysHeroItemByHeroCardId(int64_t cardId);
  static int64_t getCardToSoulNum(int64_t cardId) { return getSysHeroItemByHeroCardId(cardId).num("jianghun"); }
  /// The i-th hero of the last hire, from 1; his chips and their price; the value with which he begins, from 1 to 4 attack, defence,
  /// strength and agility.
  static Row hired(size_t i);
  static int64_t getSoulCost(size_t i) { return hired(i).num("soulNum"); }
  static int64_t getChipPrice(size_t i) { return hired(i).num("soulJianghun"); }
  static int64_t getGrowing(size_t i) { return hired(i).num("growing"); }
  static int64_t firstValue(size_t i, size_t which);
  static int64_t getAttack(size_t i) { return firstValue(i, 1); }
  static int64_t getDefence(size_t i) { return firstValue(i, 2); }
  static int64_t getStrength(size_t i) { return firstValue(i, 3); }
  static int64_t getAgile(size_t i) { return firstValue(i, 4); }

 private:
  void showHire();
  void onHired(bool ten);
  void tellRedPoint();

  std::set<int64_t> owned_;
  int countryId_ = 0;  // drawn for each hire from the hall
  Ref<CPubNew> pubNewLayer;
};
}  // namespace qel::ui
