#pragma once
#include <array>
#include <map>

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CCityWarData.h"
#include "layouts/parts/warFortress.h"
#include "layouts/parts/warPlate.h"

namespace qel::ui {
class CGVGCombatMap;
class CGVGSoldier;

/// A fortress of the running war: who holds it, who stands in it and around it, and what happens there. What it put on the map ends with it.
class CGVGFortress {
 public:
  CGVGFortress(std::shared_ptr<data::CGVGFortressData> record, CGVGCombatMap& map);
  ~CGVGFortress();
  CGVGFortress(const CGVGFortress&) = delete;

  const std::shared_ptr<data::CGVGFortressData> data;
  int64_t id() const { return data->id; }
  std::string name() const;
  Vec2 getPos() const { return ui_->position(); }
  Size size() const { return ui_->size(); }

  void initRefresh();
  /// Places those who stand there, once the soldiers have their figures.
  void initSoldierPos();
  /// Ends what has run out, and draws anew what changed since the last frame.
  void step(int64_t now);

  // Who is there
  void addSoldier(int64_t userId);
  /// `dying`: he was beaten there.
  void removeSoldier(int64_t userId, bool dying = false);
  /// An arrival drives out the other side.
  void varifyUsers(int64_t userId);
  /// Gives a soldier one of the twelve places around; false if all are taken, which hides him.
  bool setSoldierPos(int64_t userId);
  void clearSoldierPos(int64_t userId);

  // Pushes
  void doMove(const Value& body) { removeSoldier(body["userId"].num()); }
  void doMoveArrive(const Value& body);
  void doLostHp(const Value& body);
  void doChange(const Value& body);
  void setFood(const Value& food);
  void setHp(const Value& hp);
  void doSpringEffect(const Value& endTime);
  void refreshMeetAction(int64_t endTime);
  /// Keeps the record of a fight and takes the loser off, if he stood there.
  void addFight(const Value& record);
  void playAttackAnimi();
  void showChatBubble(const Value& line);

  void showDestinationAni();
  void hideDestinationAni();
  /// How a march from there would be, under its name.
  void showMoveInfo(int64_t fromId);
  /// A head as the fortress shows them, for one that falls.
  Ref<Node> addHead(const std::string& icon);

 private:
  struct Stand {
    Vec2 pos;
    int64_t userId = 0;
  };
  struct Captain {
    config::parts::warPlate panel;
    int num;
  };
  void refreshChang(bool initial);
  void refreshPersonCount();
  void checkGongChengAnimi();
  void refreshCaptain(const CGVGSoldier& soldier, bool adds, bool forced = false);
  void stackPanels();
  void refreshMeHeadPic();
  bool isMine() const;
  Ref<Skeleton> effect(const char* file, const char* animation, Vec2 share, bool loop = true);

  CGVGCombatMap& map_;
  config::parts::warFortress ui_;
  Ref<Node> extras_;  // all that comes and goes
  std::array<Stand, 12> stands_;
  std::map<int64_t, Captain> captainData_;  // by troop
  Ref<Node> meHeadPicNode_, meetFlag_;
  Ref<Skeleton> gongChengAnimiNode_, towerAttackAnimi_, springAddAnimi_, destinationAniNode_;
  int64_t meetEndTime_ = 0, springEndTime_ = 0;
  bool changed_ = true;
};
}  // namespace qel::ui
