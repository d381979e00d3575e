#pragma once
#include "engine/Director.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/Text.h"
#include "game/Ui/Activities/ActivityWindow.h"
#include "walk/Shown.h"

namespace walk {
/// Chooses a tab of the open window of activities by its title. False if there is none, or nothing takes the tap.
inline bool chooseActivity(const std::string& title) {
  auto& tabs = dynamic_cast<ListView&>(*shown<qel::ui::ActivityWindow>()->find("tagListView"));
  for (size_t i = 0; i < tabs.count(); i++) {
    if (dynamic_cast<Text&>(*tabs.row(i)->find("title")).text() != title) continue;
    tabs.jumpTo(100 * float(i) / float(tabs.count()));
    return !tabs.row(i)->touch().on || Director::get().touches().tap(*tabs.row(i));
  }
  return false;
}
/// The same as a step of a walk.
inline std::function<void()> tab(std::string title) {
  return [=] { chooseActivity(title); };
}
}  // namespace walk
