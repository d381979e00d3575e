/*
 * Switches between four feeds and keeps the red points of their tabs. One index stands for the
 * same feed in panels_, tabs_, tag_ and the news table of checkRedPoint(), so their order must
 * agree. Buttons that are no tabs are passed on to the open feed.
 */
#include "game/Ui/Social/CFriendsCircleLayer.h"

#include "game/Logic/Logic.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Social/CCountryAffair.h"
#include "game/Ui/Social/CDailyPaperAffair.h"
#include "game/Ui/Social/CFriendsAffair.h"
#include "game/Ui/Social/CUnionAffair.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("FriendsCircle", plain<CFriendsCircleLayer>); });

CFriendsCircleLayer::CFriendsCircleLayer()
    : panels_{::make<CCountryAffair>(*this, ui.bkgPanel), ::make<CFriendsAffair>(*this, ui.bkgPanel), ::make<CUnionAffair>(*this, ui.bkgPanel),
              ::make<CDailyPaperAffair>(*this, ui.bkgPanel)} {
  listen("NotifyEventMessage", [this] { checkRedPoint(); });
  checkRedPoint();
  changeTag(0);
}

/// News of the open feed is seen at once; the other tabs show it until they are chosen.
void CFriendsCircleLayer::checkRedPoint() {
  auto& tags = ui.bkgPanel.tagPanel;
  const std::pair<const char*, Ref<Node>> news[] = {
      {"NewCountryEvent", tags.country_btn.redpoint}, {"NewFriendEvent", tags.friend_btn.redpoint}, {"NewGuildHelp", tags.union_btn.redpoint}};
  for (size_t i = 0; i < std::size(news); i++) {
    auto& [flag, point] = news[i];
    if (!Logic->checkNotifyEventFlag(flag)) continue;
    point->setVisible(i != tag_);
    if (i == tag_) Logic->clearNotifyEventFlag(flag);
  }
}

void CFriendsCircleLayer::changeTag(size_t tag) {
  // The constructor's call comes with tag_ at 0, so exit() also reaches a feed that was never
  // entered.
  panels_[tag_]->exit();
  tag_ = tag;
  chooseTab(tabs_, tag);
  // A red point means the feed is out of date. tag_ is already the new tab, so checkRedPoint()
  // hides the point and clears the flag; the feed is emptied before it is entered.
  if (tabs_[tag]->child("redpoint")->visible()) {
    checkRedPoint();
    panels_[tag]->clear();
  }
  panels_[tag]->enter();
}

void CFriendsCircleLayer::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < tabs_.size(); i++)
    if (tabs_[i] == &sender) return changeTag(i);
  panels_[tag_]->onClick(sender);
}
}  // namespace qel::ui
