#pragma once
#include <optional>

#include "engine/widgets/Panel.h"
#include "engine/widgets/Shade.h"
#include "game/Tools/Tables.h"
#include "game/Ui/Guide/GuideStep.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/freshGuide/UI_NPCstory_Layer.h"

namespace qel::ui {
/// Leads a new player step by step: somebody speaks, or a control is lit, and only that one can be pressed. In its other mode it
/// tells the story before a campaign fight. It lies over all screens of its scene and ends when another scene covers that.
class CTutorialLayer : public Screen<Layer, config::ui::freshGuide::UI_NPCstory_Layer> {
 public:
  enum GuideType { Guide = 1, Story = 2 };
  /// `first` is a row of the table GuideStep, or of Scene for a story.
  explicit CTutorialLayer(Value first, GuideType type = Guide);

  void enter() override;
  void exit() override;
  void onCleanup() override;
  void tick(float seconds) override;
  bool onTouch(TouchPhase phase, const Touch& touch) override;

  /// Goes on to the next step.
  void showMessage();
  /// Counts the next chapter as begun, and so as done, and tells the server.
  static void setGuideStep();
  /// The step on the screen, 0 before the first.
  int protectID() const { return step_->id; }
  /// The control that can be pressed now, or nothing.
  const Ref<Node>& lit() const { return control_; }
  /// The middle of the control that was pressed last.
  Vec2 pressedAt() const { return pressedAt_; }
  /// Whether somebody speaks, so that a touch anywhere goes on.
  bool speaks() const { return speaks_; }
  /// The scene that it lies on.
  Node& scene() const { return *parent(); }
  /// Ends the guide; a reason goes to the log, and the next scene won't go on with it.
  void quit(const std::string& why = "");
  /// The step whose press came to nothing, 0 for none. It is tried once more when the player next comes to its scene.
  static inline int failed = 0;

  /// What a step of type 3 waits for has happened.
  bool fadeOK = false;

 protected:
  const Row& row() const { return row_; }
  /// Shows who speaks and what.
  virtual void speak(const Row& row);
  /// Puts everything away.
  virtual void hide();
  void closeHole();
  void hideSpeech() { ui.UIPanel->setVisible(false); }
  /// What is said in a row.
  virtual std::string words(const Row& row) const { return row.text("desc"); }

 private:
  void showLine();
  void onNext(const Value& data);
  void look();
  void light();
  void press();
  void letGo();
  void giveUp(const char* why);
  void tryAgain();
  void watched();

  const GuideType guideType;
  Value guideID_;  // the row that is shown next
  const GuideStep* step_;
  Row row_;
  int type_ = 0;  // BGuide of the step on the screen
  int lock_ = 0;  // frames for which touches do nothing
  int counted_ = 0;
  bool pressed_ = false, litAgain_ = false, speaks_ = false;
  double since_ = 0;  // when there was something to touch last
  Ref<Node> control_;
  Vec2 pressedAt_;
  std::optional<int> finger_;  // on the lit control
  Ref<Shade> shade_;
  Ref<Panel> ring_;
  Ref<Node> hand_;
};
}  // namespace qel::ui
