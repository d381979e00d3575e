#pragma once
#include "game/Ui/MainCity/Academy/CTech.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/City/school.h"

namespace qel::ui {
/// The academy: all technologies on a wheel that a finger turns. One at a time is studied.
class CSchool : public Screen<PopWndTouchRemove, config::ui::City::school> {
 public:
  /// Says what is missing while the academy is shut.
  static Created<Layer> createLayer();
  CSchool();

  void enter() override;
  void popActionCallBack() override;
  void OnBtnClick(Button& sender) override;

 private:
  /// All technologies at level 0, until the server tells.
  void build();
  void take(const Value& told);
  /// Sorts the wheel anew and shows it. What stood in its middle stays there, or the nearest one that is left.
  void refresh();

  bool turn(TouchPhase phase, const Touch& touch);
  void place();
  void snap();
  size_t centred() const;

  /// The technology that the panel below is about, or null.
  const CTech* current() const;
  void showInfo();
  void showProgress(double left, double total);
  void study(const CTech& tech);
  void speedUp(const CTech& tech);
  void ask(const std::string& question, const char* request);
  /// Sends it for the technology that the panel is about.
  void send(const char* request);

  std::vector<CTech> techs;
  float pos = 0, h = 0;  // how far the wheel is turned, and what lies between two technologies
  int64_t upgrading = 0, shown_ = 0;
  bool told_ = false;  // the server has told what is known
  Ticker snap_, progress_;
};
}  // namespace qel::ui
