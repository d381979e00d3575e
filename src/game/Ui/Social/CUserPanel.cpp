/*
 * Shows a player's data and heroes, and sends what is done with him from the buttons. Two records
 * feed the card: user_ from the server, and guildUser_, which decides whether the officer's
 * buttons can appear. The create functions build the card first and init() fills it later; until
 * then user_ is nothing, and handlers have to allow for that. Changes come back as replies or as
 * the event "UserPanelOperation", are written into the records, and refreshView() draws the card
 * from them. The share part slides in and out beside it, with sharing_ as its state.
 */
#include "game/Ui/Social/CUserPanel.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CFriendData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Scenes.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/ColorText.h"
#include "game/Ui/Comm/Openers.h"
#include "game/Ui/MainCity/Sys/CHeroDetail.h"
#include "game/Ui/Social/CChatLayer.h"
#include "game/Ui/Social/CGuildSetGroup.h"
#include "game/Ui/Social/CGuildSetPost.h"
#include "game/Ui/Social/SendMails.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
// Set at program start, so that a card can be opened through the hook without knowing this class.
static const AtStart joined([] { openers::userPanel = [](const Value& user) { CUserPanel::createLayer(user); }; });

Ref<CUserPanel> CUserPanel::createLayer(const Value& user, const Value& guildUser) {
  const auto card = putOver(::make<CUserPanel>(guildUser));
  card->init(user);
  return card;
}

// Puts up a hidden card at once and returns it; init() makes it visible when the reply comes. A
// number is sent as `userId` and a text as `userName`; for other values nothing is sent and the
// result is null.
Ref<CUserPanel> CUserPanel::asyncCreateByUserId(const Value& idOrName, const Value& guildUser) {
  if (!idOrName.isNumber() && !idOrName.isText()) return nullptr;
  const auto card = putOver(::make<CUserPanel>(guildUser));
  card->ui.bkgPanel->setVisible(false);
  const auto go = [card = card.get()] { card->remove(); };
  // Only a card still waiting for its player goes on a timeout. Once it is filled, a timeout of
  // some later request leaves it open.
  card->listen("NET_MSG_TIMEOUT", [card = card.get()] {
    if (card->user_.isNothing()) card->remove();
  });
  card->sendProtocol("GetCommonUser", Value{{idOrName.isNumber() ? "userId" : "userName", idOrName}},
                     MessageHandler([card = card.get()](const CSockMessage& reply) { card->init(reply.body); }, go));
  return card;
}

CUserPanel::CUserPanel(Value guildUser) : guildUser_(std::move(guildUser)) {
  for (const char* reply : {"ApplyFriendRes", "RemoveFriendRes"}) registerCmd(reply, [this](const CSockMessage& message) { answered(message); });
  listen("UserPanelOperation", [this](const Value& done) { changed(done); });
  ui.sharePanel->setTouchHandler([this](TouchPhase phase, const Touch&) {
    if (phase == TouchPhase::Ended) closeShareUser();
    return true;
  });
}

void CUserPanel::init(const Value& user) {
  user_ = user;
  ui.bkgPanel->setVisible(true);
  refreshView();
  refreshHeroes();
}

bool CUserPanel::isMe() const { return dataCenter->isThisMe(user_["userId"].num(), user_["userName"].text()); }

/// An officer may act on members of lower rank, and sees his own card so.
bool CUserPanel::hasGuildPermission() const {
  // Without a guild record there is no rank to compare, so such a card has no officer's buttons,
  // whatever post the player himself holds.
  if (guildUser_.isNothing() || !dataCenter->checkGuildPermission("info")) return false;
  const auto order = [](int64_t post) { return dataCenter->takeGuildRoleConfig(post).num("postOrder"); };
  const int64_t mine = KingData->BaseInfoData->guildPost;
  // A smaller `postOrder` is the higher rank: 1 may act on 3, but 2 may not act on 2. A player
  // whose own post is 0 may act on no one else.
  return isMe() || (mine && order(mine) < order(guildUser_["guildPost"].num()));
}

void CUserPanel::refreshView() {
  auto& card = ui.bkgPanel;
  const bool officer = hasGuildPermission(), me = isMe(), isFriend = user_["friend"].truthy();
  card.btnPanel_captain->setVisible(officer);
  card.btnPanel_comm->setVisible(!officer);
  // Both panels hold these four buttons and both are set, though just one panel is visible. On the
  // player's own card all four are hidden; otherwise exactly one of the two friend buttons shows.
  const auto showActions = [&](auto& buttons) {
    buttons.AddFriend_btn->setVisible(!me && !isFriend);
    buttons.CancelFriend_btn->setVisible(!me && isFriend);
    buttons.Mail_btn->setVisible(!me);
    buttons.Chat_btn->setVisible(!me);
  };
  showActions(card.btnPanel_comm);
  showActions(card.btnPanel_captain);
  card.btnPanel_captain.SetJob_btn->setVisible(!me);
  card.btnPanel_captain.GoAway_btn->setVisible(!me);

  auto& info = card.infoPanel;
  CTools::tryLoadTexture(*card.titlePanel.headbkg.pic, resHelper->getHeadPic(user_["icon"].text()));
  card.titlePanel.heroname->setText(user_["userName"].text());
  info.country->setPicture(resHelper->getFiefCountryIcon(user_["countryId"].num()));
  info.VIP.lv->setText(std::to_string(user_["vipLv"].num()));
  info.lvbkg.lv->setText(std::to_string(user_["usrLv"].num()));
  info.fiefbkg.fied->setText(dataCenter->takeFiefConfig(user_["fiefId"].num()).text("name"));
  const std::string post = dataCenter->takeGuildRoleConfig(user_["guildPostId"].num()).text("name");
  // Without a post the guild's name stands alone, with no dash after it.
  info.unionbkg.herounion->setText(user_["guildName"].text() + (post.empty() ? "" : "-" + post));
  const bool mining = user_["goldMineId"].truthy();
  info.goldbkg.ing_position_btn->setVisible(mining);
  info.goldbkg.free->setVisible(!mining);
  card.signPanel.info->setText(user_["sign"].text());
  card.teamPanel.power.info->setText(std::to_string(user_["power"].num()));
}

void CUserPanel::refreshHeroes() {
  const Value& heroes = user_["heroList"];
  for (int i = 1; i <= 5; i++) {
    auto& button = ui.bkgPanel.teamPanel.btn_(i);
    // Button 1 shows heroes.at(0), button 5 heroes.at(4). A place with id 0 is hidden and skipped,
    // as there is no hero to look up.
    const int64_t heroId = heroes.at(size_t(i) - 1)["sysHeroId"].num();
    button->setVisible(heroId != 0);
    if (!heroId) continue;
    button->setPictures(resHelper->getHeroListBkgIconByEvaluate(dataCenter->takeHeroConfig(heroId).num("evaluate")));
    button.pic->setPicture(resHelper->getHeroListHeadIcon(heroId));
    button->onClick([this, heroId] { putOver(this, ::make<CHeroDetail>(heroId)); });
  }
}

void CUserPanel::OnBtnClick(Button& sender) {
  auto& card = ui.bkgPanel;
  auto& officer = card.btnPanel_captain;
  auto& comm = card.btnPanel_comm;
  // The same action has a button in each of the two panels, so the sender is compared with both.
  const auto is = [&](const Ref<Button>& first, const Ref<Button>& second) { return first == &sender || second == &sender; };
  if (card.infoPanel.goldbkg.ing_position_btn == &sender) toPosition(sender);
  else if (officer.SetNumber_btn == &sender) putOver(this, ::make<CGuildSetGroup>(guildUser_));
  else if (officer.SetJob_btn == &sender) putOver(this, ::make<CGuildSetPost>(guildUser_));
  else if (officer.GoAway_btn == &sender) toKickFromGuild();
  else if (is(comm.AddFriend_btn, officer.AddFriend_btn) || is(comm.CancelFriend_btn, officer.CancelFriend_btn)) toggleFriend(sender);
  else if (is(comm.Mail_btn, officer.Mail_btn)) SendMails::doWriteMail(user_["userName"].text());
  else if (is(comm.Chat_btn, officer.Chat_btn)) putOver(this, ::make<CChatLayer>())->chatWithPerson(user_["userName"].text());
  else if (card.infoPanel.otherPanel.share_btn == &sender) ui.sharePanel->visible() ? closeShareUser() : openShareUser();
  else share(sender);
}

// What `data` holds depends on the operation: for "toggleFriend" whether the two were friends
// before the press, for "KickFromGuild" a list with the member's id.
void CUserPanel::tell(const char* operation, const Value& data) {
  eventManager->sendEvent("UserPanelOperation", {{"operation", operation}, {"userId", user_["userId"]}, {"userName", user_["userName"]}, {"data", data}});
}

void CUserPanel::toggleFriend(Button& sender) {
  const bool isFriend = user_["friend"].truthy();
  pay(sender, isFriend ? "RemoveFriend" : "ApplyFriend", Value{{"targetUserId", user_["userId"]}});
  tell("toggleFriend", isFriend);
}

/// Also answers what another screen asked for.
void CUserPanel::answered(const CSockMessage& reply) {
  const int64_t userId = user_["userId"].num();
  // Replies arrive here by their name, whomever they concern. One about another player is dropped,
  // and so is one that comes before the card has its player.
  if (user_.isNothing() || reply.body["targetUserId"].num() != userId) return;
  const bool removed = reply.name == "RemoveFriendRes";
  auto& friends = *ModelData->FriendData;
  // A removal takes the player off the list of friends, an application off the list of recommended
  // players. Only a removal changes `friend`, so after an application the button to add him stays.
  std::erase_if(removed ? friends.friendList : friends.recommendUserList, [&](auto& user) { return user->userId == userId; });
  if (removed) {
    user_.set("friend", false);
    refreshView();
  }
  eventManager->sendEvent("RefreshFriendUI");
  CSystemTips::create(removed ? "移除成功" : "申请成功");
}

/// Shows the post or corps that was chosen over the card.
void CUserPanel::changed(const Value& done) {
  const bool post = done["operation"].text() == "SetPost";
  // The card's own events come back here as well and are ignored, because they carry other
  // operations.
  if ((!post && done["operation"].text() != "SetGroup") || !(done["userId"] == guildUser_["userId"])) return;
  guildUser_.set(post ? "guildPost" : "groupId", done["data"]);
  // The post stands in both records: guildUser_ gives the rank for hasGuildPermission(), user_ the
  // name on the card. If a member is raised to the officer's own rank, the redraw takes the
  // officer's buttons away.
  if (post) user_.set("guildPostId", done["data"]);
  refreshView();
}

void CUserPanel::toKickFromGuild() {
  const std::string name = guildUser_["userName"].text();
  CConfirmDialog::create({.text = "将" + name + "踢出公会,是否确认?", .callback = [this, name](bool yes) {
    if (!yes) return;
    // The request takes a list, so one member goes in as a list of one, and the reply is compared
    // by its first entry.
    const Value who = Value::list({guildUser_["userId"]});
    pay(*ui.bkgPanel.btnPanel_captain.GoAway_btn, "KickGuildMember", Value{{"targetUserId", who}}, [this, name, who](const CSockMessage& reply) {
      if (!(reply.body["targetUserId"].at(0) == who.at(0))) return;
      CSystemTips::create(name + "已离开公会");
      // Sent before the card goes, so that other screens learn of it while the ids are still at
      // hand.
      tell("KickFromGuild", who);
      remove();
    });
  }, .parent = this});
}

void CUserPanel::toPosition(Button& sender) {
  // The same pair first asks the server and then enters the mine, so the callback keeps a copy
  // that no longer depends on the card.
  const Value place{{"goldMineId", user_["goldMineId"]}, {"userId", user_["userId"]}};
  pay(sender, "CheckUserInGold", place, [place](const CSockMessage& reply) {
    // The player may have left the mine since the card was filled. From within the mine scene
    // another way in is used than from elsewhere.
    if (!reply.body["isIn"].truthy()) CSystemTips::create("玩家已不在该矿区中！");
    else if (scenes->getCurRunningSceneId() == SceneId::GoldMine) Logic->enterGoldWarFromGold(place);
    else Logic->enterGoldWar(place);
  });
}

void CUserPanel::openShareUser() {
  const auto partners = dataCenter->cache().select("ChatRecently").items();
  // The last name on the list is taken as the partner. With none, the first part is shown, which
  // offers just the world, country and guild channels.
  const std::string partner = partners.empty() ? "" : partners.back().text();
  auto& share = ui.sharePanel;
  share.share_info2Panel.name_bkg.name->setText(partner);
  share.share_info1Panel->setVisible(partner.empty());
  share.share_info2Panel->setVisible(!partner.empty());
  share->setVisible(true);
  sharing_ = partner.empty() ? Ref<Node>(share.share_info1Panel) : Ref<Node>(share.share_info2Panel);
  share->setTouchEnabled(false);  // until it is out
  // Texts and visible parts have just changed, so the layout is brought up to date before size and
  // position are read.
  arrange(*this);
  const float width = sharing_->size().w;
  out_ = sharing_->position();
  // Starts one width to the left of its place: 300 wide and resting at x 400, it begins at 100. It
  // fades in for 0.2 s and then slides for 0.25 s; the card waits the same 0.2 s and moves 150 to
  // the left alongside.
  sharing_->setPosition(out_ - Vec2{width, 0});
  sharing_->setOpacity(0);
  sharing_->run(act::sequence({act::fadeIn(0.2f), act::moveTo(0.25f, out_), act::call([this] { ui.sharePanel->setTouchEnabled(true); })}));
  ui.bkgPanel->run(act::sequence({act::delay(0.2f), act::moveBy(0.25f, {-width / 2, 0})}));
}

void CUserPanel::closeShareUser() {
  if (!sharing_) return;
  // Cleared before the animation starts, so that a second call finds nothing to close and can't
  // push the card to the right again.
  const auto out = std::exchange(sharing_, nullptr);
  const float width = out->size().w;
  ui.bkgPanel->run(act::moveBy(0.25f, {width / 2, 0}));
  // After fading out the part is put back at out_, because the next opening reads its position as
  // the resting place.
  out->run(act::sequence({act::moveBy(0.25f, {-width, 0}), act::fadeOut(0.2f), act::place(out_), act::call([this] { ui.sharePanel->setVisible(false); })}));
}

/// Sends a link to this card into the channel of the button.
void CUserPanel::share(Button& sender) {
  const int64_t guild = KingData->BaseInfoData->guildId;
  Value line{{"context", ColorText::formatUserHref(user_["userName"].text())}};
  const auto into = [&](const char* channel) { line.set("channelType", channel); };
  auto& one = ui.sharePanel.share_info1Panel;
  auto& two = ui.sharePanel.share_info2Panel;
  if (one.world_btn == &sender || two.world_btn == &sender) into("world");
  if (one.country_btn == &sender || two.country_btn == &sender) into("country");
  if (one.comm_btn == &sender || two.comm_btn == &sender) {
    // The guild channel needs an id, so a player with guild 0 gets a tip and nothing is sent.
    if (!guild) {
      CSystemTips::create("请先加入公会!");
      return;
    }
    into("guild");
    line.set("channelId", guild);
  }
  if (two.recent_btn == &sender) {
    into("private");
    // The name comes from the label that openShareUser() filled, so the line goes to the partner
    // the player sees there.
    line.set("toUserName", two.name_bkg.name->text());
  }
  // OnBtnClick() passes on whatever button it doesn't know; one that picked no channel ends here.
  if (!line.has("channelType")) return;
  pay(sender, "ChatContext", line, [this] {
    CSystemTips::create("分享成功!");
    closeShareUser();
  });
}
}  // namespace qel::ui
