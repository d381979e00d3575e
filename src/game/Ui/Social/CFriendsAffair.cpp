/*
 * Fills the friends' tab of the news with posts that can be liked and commented on. CAffair is
 * given the list and a callback, add(), that builds the row of an entry; pages_ finds the entry
 * that belongs to a row. A like or comment goes to the server, and its reply is written into the
 * entry, which is then handed back to pages_. The row at the top depends on the notices in the
 * data cache and on onePost_, so updateTopBtn() has to run after either has changed.
 */
#include "game/Ui/Social/CFriendsAffair.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/Helper.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CInputPad.h"
#include "game/Ui/Social/CFriendsAffairNotifyLayer.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
CFriendsAffair::CFriendsAffair(Layer& parent, const Panels& panels)
    : CAffair(parent, panels.friend_Panel, panels.friend_Panel.newsListView, panels.friend_Panel.none_tip,
              {.request = "GetFriendEventList", .add = [this](size_t at, const Value& entry) { add(at, entry); }}),
      ui(panels.friend_Panel) {
  parent.listen("notifyNewComment", [this] { updateTopBtn(); });
  updateTopBtn();
}

void CFriendsAffair::clear() {
  CAffair::clear();
  onePost_ = false;
  updateTopBtn();
}

/// The row over all posts: how many comments are new, or the way back from a single post.
void CFriendsAffair::updateTopBtn() {
  const size_t count = dataCenter->cache().count(CFriendsAffairNotifyLayer::kNotices);
  // The row is built anew on each call, so the old one has to go first or two would stand above
  // the posts.
  if (Ref<Node>(topItem_)) topItem_->remove();
  topItem_ = {};
  if (count == 0 && !onePost_) return;
  topItem_ = list_->insert(0, ui.newsListViewcell_btn);
  topItem_.new_btn->setVisible(count > 0);
  topItem_.new_btn.num->setText(std::to_string(count));
  // New notices take precedence over the way back: with onePost_ set and 2 notices left the row
  // shows 2, and back_btn appears only at a count of 0.
  topItem_.back_btn->setVisible(count == 0);
  topItem_.new_btn->onClick([this] { putOver(&parent_, ::make<CFriendsAffairNotifyLayer>([this](const Value& notice) { open(notice); })); });
  topItem_.back_btn->onClick([this] {
    clear();
    pages_.open();
  });
}

/// Shows the post of a notice alone; the notice goes once the post is there.
void CFriendsAffair::open(const Value& notice) {
  parent_.sendProtocol("GetFriendEvent", Value{{"fId", notice["id"]}}, [this, id = notice["id"]](const CSockMessage& reply) {
    // The notice is forgotten and onePost_ set before updateTopBtn() reads both. After the last
    // notice the count is 0, and the row turns into the way back.
    CFriendsAffairNotifyLayer::forget(id);
    pages_.clear();
    onePost_ = true;
    pages_.more = false;
    updateTopBtn();
    pages_.insert(0, reply.body["info"]);
    tellNone();
  });
}

void CFriendsAffair::add(size_t at, const Value& entry) {
  const auto row = list_->insert(at, ui.newsListViewcell);
  const Row kind = Tools->takeConfig("config/Data/main/friendeventtmp", entry["eventId"].num());
  row.picPanel.bkg->setPicture(kind.text("background"));
  row.picPanel.title->setText(kind.text("title"));
  row.picPanel.info->setText(entry["content"].text());
  row.kingPanel.name->setText(entry["publisher"].text());
  row.kingPanel.time->setText(CHelper::postWhen(entry["eventTime"].num() / 1000));
  row.kingPanel.picbkg.pic->setPicture(resHelper->getHeadPic(entry["publisherIcon"].text()));
  row.kingPanel.words->setText(entry["title"].text());

  // An overdue post keeps its row but loses both buttons and its replies. On a liked post good_btn
  // stays visible without taking touches, so it can't send a second like.
  const bool over = entry["isOverTime"].truthy(), liked = entry["isLiked"].truthy();
  row.btnPanel.overdue_tip->setVisible(over);
  row.btnPanel.good_btn->setVisible(!over);
  row.btnPanel.reply_btn->setVisible(!over);
  row.btnPanel.good_btn.comm_pic->setVisible(!liked);
  row.btnPanel.good_btn.did_pic->setVisible(liked);
  row.btnPanel.good_btn->setTouchEnabled(!liked);
  row.btnPanel.good_btn.count->setText(std::to_string(entry["likeNum"].num()));
  row.btnPanel.good_btn->onClick([this, button = row.btnPanel.good_btn] { like(*button); });
  row.btnPanel.reply_btn->onClick([this, button = row.btnPanel.reply_btn] { comment(*button, 0); });
  row.replyPanel->setVisible(!over && (entry["likeUserNameList"].size() || entry["infoList"].size()));
  if (row.replyPanel->visible()) showReplies(row, entry);
}

void CFriendsAffair::showReplies(const decltype(Panels::friend_Panel.newsListViewcell)& row, const Value& entry) {
  std::string names;
  const auto& likes = entry["likeUserNameList"].items();
  for (auto& name : likes) names += (names.empty() ? "" : ",") + name.text();
  row.replyPanel.goodPanel->setVisible(!likes.empty());
  // One name reads "A 觉得很赞!", two read "A,B 等2人觉得很赞!". Without likes the text is set as well, but
  // goodPanel is hidden.
  row.replyPanel.goodPanel.name1->setText(names + (likes.size() == 1 ? " 觉得很赞!" : " 等" + std::to_string(likes.size()) + "人觉得很赞!"));
  for (auto& said : entry["infoList"].items()) {
    const auto line = bound::add(*row.replyPanel, row.replyPanel.replyPanel_1);
    // A toUserId of 0 marks a comment that answers no other player.
    const bool answers = said["toUserId"].num() != 0;
    line.name->setText(said["userName"].text() + (answers ? " 回复 " + said["toUserName"].text() : ""));
    line.info->setText(said["context"].text());
    line.reply_btn->onClick([this, id = said["id"].num(), button = line.reply_btn] { comment(*button, id); });
  }
}

void CFriendsAffair::like(Button& button) {
  // The entry is looked up again when the reply comes, so that changes made meanwhile aren't
  // overwritten; only the three like fields are replaced.
  parent_.pay(button, "LikeFriendEvent", Value{{"id", pages_.entryOf(button)["id"]}}, [this, row = Ref<Button>(&button)](const CSockMessage& reply) {
    if (!row) return;
    Value entry = pages_.entryOf(*row);
    for (const char* field : {"likeNum", "isLiked", "likeUserNameList"}) entry.set(field, reply.body[field]);
    pages_.change(*row, entry);
  });
}

// A commentId of 0 means the post itself, another value the comment that is answered. The row is
// checked after the typing and again after the reply, as it may have gone in between.
void CFriendsAffair::comment(Node& inRow, int64_t commentId) {
  CInputPad::create(life_.guard([this, row = Ref<Node>(&inRow), commentId](Input&, const std::optional<std::string>& text) {
    if (!text || !row) return;
    parent_.sendProtocol(
        "CommentFriendEvent", Value{{"id", pages_.entryOf(*row)["id"]}, {"commentId", commentId}, {"content", *text}}, [this, row](const CSockMessage& reply) {
      if (!row) return;
      Value entry = pages_.entryOf(*row), all = entry["infoList"];
      // The server's record is appended rather than the typed text, since showReplies() needs its
      // id for answers to it.
      all.push(reply.body["info"]);
      entry.set("infoList", all);
      pages_.change(*row, entry);
    });
  }),
                    {}, commentId ? "回复这条评论" : "写下你的评论");
}
}  // namespace qel::ui
