#pragma once
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/FriendsCircle/friends_circle_newList_Layer.h"

namespace qel::ui {
/// The comments on the player's posts that he hasn't seen yet. They stand in the data cache until their post is opened.
class CFriendsAffairNotifyLayer : public Screen<PopWndTouchRemove, config::ui::FriendsCircle::friends_circle_newList_Layer> {
 public:
  static constexpr char kNotices[] = "FriendsCircleFriendCommentNotify";
  /// The callback gets the notice that was touched.
  explicit CFriendsAffairNotifyLayer(std::function<void(const Value& notice)> callback);
  /// Forgets all notices of a post.
  static void forget(const Value& id);
};
}  // namespace qel::ui
