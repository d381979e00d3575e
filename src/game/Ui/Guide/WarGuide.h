#pragma once
#include <map>

#include "engine/widgets/Text.h"
#include "game/Ui/Guide/CTutorialLayer.h"
#include "layouts/ui/freshGuide/NPCwords_Node.h"
#include "layouts/ui/freshGuide/newSystemBreak_Node.h"

namespace qel::ui {
/// The guide over a country war that a script plays. Its lines name the war's own cities and lords; what else it can do on the war's
/// map has a function each, which no step calls yet.
class WarGuide : public CTutorialLayer {
 public:
  explicit WarGuide(int first);

  /// The line with its "#city#" and others replaced by what the player's country fights for.
  static std::string repDesc(std::string text);
  /// The pieces of a text between separators; nothing without one of them.
  static std::vector<std::string> split(const std::string& text, const std::string& separator);

  // Who speaks, by the name in the table
  static std::string getRoleID(const std::string& speaker);
  static std::string getHeadPic(const std::string& speaker);
  /// Where a role stands on the screen: a soldier, or the ambush in a fortress. Nothing while he isn't on the map.
  std::optional<Vec2> getRoleBtn(std::string_view role) const;
  /// From now on people speak in a box over their heads.
  void initDialog();
  void showDialog();
  Vec2 setPosDialog(Vec2 place) const;

  // What goes on to the next step by itself
  /// A red text floats from one place to another.
  Ref<Text> labelEffect(const std::string& text, Vec2 from, Vec2 to);
  /// A picture named by the step's line over each of these roles.
  void showEmoji(const std::vector<std::string>& roles);
  void GVGScroll(const Value& place);
  /// "panFengDead" or "GVGResult".
  void showFailure(const std::string& kind);

  // A new feature
  void guideNewFunction(const std::string& text);
  /// The box flies to the place of the new feature, where a ring opens.
  void unLock(Vec2 target);
  void playUnLockAni(Vec2 place);

  // Grounds
  void guideEnd();
  void showBGLayer();
  void playAniFinishBG();
  /// Takes every touch below the guide's own parts.
  void addlastShield();

 protected:
  void speak(const Row& row) override;
  std::string words(const Row& row) const override { return repDesc(row.text("desc")); }
  void hide() override;

 private:
  void later(float seconds, std::function<void()> then);
  std::optional<config::ui::freshGuide::NPCwords_Node> dialog;
  std::optional<config::ui::freshGuide::newSystemBreak_Node> newFunctionLayer;
  Ref<Node> endLayer, layerBG;
};
}  // namespace qel::ui
