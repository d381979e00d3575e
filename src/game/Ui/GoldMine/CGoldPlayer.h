#pragma once
#include <map>

#include "game/Ui/GoldMine/CGoldebfortressMYNode.h"
#include "game/Ui/GoldMine/CPlayerTroop.h"
#include "game/Ui/GoldMine/CollectWorker.h"

namespace qel::ui {
/// Somebody on the contest's map: a player's base, a brigand or a country's army, with the armies that are his.
class CGoldPlayer {
 public:
  explicit CGoldPlayer(std::shared_ptr<data::CGoldMineUserData> record);

  /// Draws the base; `initial` when the area is entered, where its plate and armies follow by and by.
  void buildBase(bool initial = false);
  void removeBase();
  /// Puts up the plate and draws the armies.
  void showInfo();
  void refreshBuilding();
  /// Writes the plate anew.
  void refresh();
  /// The server tells something new of him.
  void updateData(const Value& user);
  void updateDataArmy(const Value& army);
  void deleteArmy(int64_t armyId);
  /// Takes him off the map with all that is his.
  void clear();

  std::shared_ptr<CPlayerTroop> getTroop(int64_t armyId) const;
  bool isMe() const;
  /// A player of the user's own guild, himself included once he has one.
  bool isGuildMate() const;
  bool isOfMyCountry() const;
  /// The frame around a point that he holds, a value of MAP_GID: friend, enemy or danger.
  int frame() const;
  bool is(int userType) const { return data->userType == userType; }

  /// A tap on his tile opens the window for one like him.
  void onClick(Vec2 touch);
  /// Shows what he says above his base.
  void newMessage(const std::string& text);

  const std::shared_ptr<data::CGoldMineUserData> data;
  std::map<int64_t, std::shared_ptr<CPlayerTroop>> troops;  // by army id

 private:
  Ref<Node> building() const;
  std::optional<CGoldebfortressMYNode> plate_;
  std::optional<CollectWorker> worker_;  // of the player's own base
  int64_t cardAskedAt_ = 0;
  Ref<Node> effect_, chat_;              // a brigand's arrival or chest; what he says
};
}  // namespace qel::ui
