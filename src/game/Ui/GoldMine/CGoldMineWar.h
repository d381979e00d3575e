#pragma once
#include <map>
#include <memory>
#include <set>

#include "game/Ui/GoldMine/CGoldBuff.h"
#include "game/Ui/GoldMine/CGoldFoodBarn.h"
#include "game/Ui/GoldMine/CGoldMine.h"
#include "game/Ui/GoldMine/CGoldPlayer.h"
#include "game/Ui/GoldMine/CTileManager.h"

namespace qel::ui {
/// The open mining area: everybody and everything on its map, kept up by the server's pushes. It changes nothing by itself and
/// asks for nothing. A push that names what it doesn't hold changes nothing.
class CGoldMineWar : Updating {
 public:
  explicit CGoldMineWar(std::shared_ptr<data::CGoldWarData> record);
  /// Draws everything; once, when the map stands.
  void initRefresh();
  /// Leaves the map and forgets the area.
  void exit();

  // Nothing for who or what isn't here
  std::shared_ptr<CGoldPlayer> getPlayer(int64_t userId) const;
  std::shared_ptr<CGoldPlayer> getPlayerMe() const;
  std::shared_ptr<CGoldMine> getGoldMine(int64_t goldId) const;
  std::shared_ptr<CGoldBuff> getBuff(int64_t pointId) const;
  std::shared_ptr<CPlayerTroop> getTroop(int64_t armyId) const;
  /// The mine that has this collection point.
  std::shared_ptr<CGoldMine> getMineById(int64_t pointId) const;
  /// The mine at which that player collects.
  std::shared_ptr<CGoldMine> getMineByUserId(int64_t userId) const;
  bool checkCollect(int64_t pointId) const { return getMineById(pointId) != nullptr; }

  using Players = std::map<int64_t, std::shared_ptr<CGoldPlayer>>;
  const Players& getPlayers() const { return players; }
  const std::map<int64_t, std::shared_ptr<CGoldMine>>& getGoldMines() const { return goldMines; }
  CTileManager& getTileManager() { return tileManager; }
  int64_t getGoldMineId() const { return data->goldMineId; }

  /// A base leaves a collection point, or comes to one.
  void clearCollect(int64_t pointId);
  void buildBaseInCollect(int64_t pointId, int64_t userId);

  /// Whether marching armies are drawn.
  void showTroop(bool on) { troopShow_ = on; }
  bool getScaleTroopShow() const { return troopShow_; }

  // What the server's pushes do, by the body of each
  void doBuildBaseRes(const Value& body);
  void doArmyOutRes(const Value& body);
  void doArmyOutArrive(const Value& body);
  void doDelUserArmy(const Value& body);
  void doDelUser(const Value& body);
  void doArmyBackArrive(const Value& body);
  void doUpdatePlayer(const Value& user);
  void doUpdateGoldArmyInfo(const Value& army);
  void doArmyOutBack(const Value& body) { doArmyOutRes(body); }
  void doArmyFaster(const Value& body);
  void doUpdateBuffPoint(const Value& point);
  void doUpdateCollectPoint(const Value& point);

  const std::shared_ptr<data::CGoldWarData> data;  // the contest record, which windows read as well
  std::set<CPlayerTroop*> marching;                // each enters and leaves it by itself, so it outlives them
  Players players, countryArmy;                    // everybody by user id; of the latter those of other countries when the area was entered
  std::map<int64_t, std::shared_ptr<CGoldMine>> goldMines;
  std::map<int64_t, std::shared_ptr<CGoldBuff>> buffs;
  std::map<int64_t, std::shared_ptr<CGoldFoodBarn>> foodBarns;  // by country

 private:
  void update(int frame, int64_t nowMs) override;
  std::shared_ptr<CGoldPlayer> doNewPlayer(const Value& user);
  void removePlayer(int64_t userId);
  void showWaiting();
  CTileManager tileManager;
  std::vector<std::weak_ptr<CGoldPlayer>> waiting_;  // whose plates and armies are still to come
  bool troopShow_ = true;
};
}  // namespace qel::ui

namespace qel {
/// The area while its scene is open, else nothing.
inline std::unique_ptr<ui::CGoldMineWar> goldMineWar;
}
