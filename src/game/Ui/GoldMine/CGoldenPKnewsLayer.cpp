/*
 * Lists battle reports in up to two tabs, the player's own and his guild's. Opened inside an area
 * it has a GoldReports scene, refreshes both lists through it and lets the player jump to those
 * who fought. Opened from elsewhere scene_ is null, only the own tab exists, and the reports are
 * requested directly or replaced by a single alarm row. For either tab ask() fetches, load()
 * stores the result and starts the list afresh, and addPage() appends rows as the player scrolls
 * down. show() switches the tabs and decides on the notice for an empty list.
 */
#include "game/Ui/GoldMine/CGoldenPKnewsLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/GoldMine/GoldRules.h"
#include "game/Ui/GoldMine/GoldVisit.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("GoldenPKnewsLayer", plain<CGoldenPKnewsLayer>); });

namespace {
constexpr size_t kPage = 6;

/// Whether the player fought on that side, or somebody of his guild.
bool isOurs(const Value& side) {
  // The test for a guild other than 0 matters: without it a guildless player would be matched with
  // every guildless side.
  const int64_t guild = KingData->BaseInfoData->guildId;
  return dataCenter->isMe(side["userId"].num()) || (guild && side["guildId"].num() == guild);
}
// A report with an endTime is still being fought and has no winner yet, so it is no victory,
// whatever its "win" holds.
bool isOurVictory(const Value& report) { return !report.has("endTime") && isOurs(report[report["win"].truthy() ? "atk" : "def"]); }
// The server's times are in milliseconds; the date function gets whole seconds.
std::string when(const Value& ms) { return TimeTexts::date("%Y-%m-%d %H:%M:%S", double(ms.num() / 1000)); }
}  // namespace

CGoldenPKnewsLayer::CGoldenPKnewsLayer(GoldReports& reports) : scene_(&reports) {
  auto& panel = ui.bkgPanel;
  me_ = {panel.tagPanel.btn_golden, panel.infoPanel.myListView, {}};
  guild_ = {panel.tagPanel.btn_friends, panel.infoPanel.guildListView, {}};
  KingData->isOutGold = false;
  // Shown before the requests, so that the tab is marked while its list loads. The notice for an
  // empty list stays hidden because loaded is still false.
  show(me_);
  ask(me_);
  ask(guild_);
}

CGoldenPKnewsLayer::CGoldenPKnewsLayer(const Value& args) : scene_(nullptr) {
  auto& panel = ui.bkgPanel;
  const Value where = args.at(1);
  // guild_ is left without button and list, and the methods that go through both tabs rely on the
  // missing button to pass over it.
  me_ = {panel.tagPanel.btn_golden, panel.infoPanel.myListView, {}};
  KingData->isOutGold = true;
  panel.tagPanel.btn_friends->setVisible(false);
  panel.fastGO_btn->setVisible(true);
  panel.ignorePanel->setVisible(where.text() != "bigMap");
  panel.ignorePanel.CheckBox_1->setTickHandler([](bool on) { KingData->ignoreGoldWarn = on; });
  show(me_);
  // A number is the area whose camp was attacked. The alarm row then takes the place of the
  // reports, nothing is requested, and the go button leads to that area.
  if (where.isNumber()) {
    goldMineId_ = where.num();
    showAlarm();
    return;
  }
  ask(me_);
}

void CGoldenPKnewsLayer::ask(Tab& tab) {
  if (scene_ && &tab == &guild_)
    return scene_->refresh(scene_->guild, *this, [this] {
      // Fights of the player himself already stand in his own tab, so they are taken out of the
      // guild's. This changes the scene's list itself, not a copy.
      std::erase_if(scene_->guild.list,
                    [](const Value& report) { return dataCenter->isMe(report["atk"]["userId"].num()) || dataCenter->isMe(report["def"]["userId"].num()); });
      load(guild_, scene_->guild.list);
    });
  if (scene_) return scene_->refresh(scene_->me, *this, [this] { load(me_, scene_->me.list); });
  sendProtocol("GetMyCombatReport", {}, [this](const CSockMessage& reply) {
    const auto& reports = reply.body["reports"].items();
    if (!reports.empty()) goldMineId_ = reports[0]["goldMineId"].num();
    load(me_, reports);
  });
}

void CGoldenPKnewsLayer::showAlarm() {
  const auto& panel = ui.bkgPanel.infoPanel;
  const auto row = panel.myListView->append(panel.ListViewcell2);
  row.country->setPicture(resHelper->getCountryMainIconById(KingData->BaseInfoData->countryId));
  row.time->setText(when(Tools->getTime()));
  row.gotoHelp_btn->onClick([this] { goToMine(); });
}

void CGoldenPKnewsLayer::load(Tab& tab, std::vector<Value> reports) {
  tab.reports = std::move(reports);
  tab.loaded = true;
  // Starting again from zero with an empty list means that a second reply for the same tab
  // replaces its rows and doesn't add to them.
  tab.shown = 0;
  tab.list->clear();
  // The handler keeps a reference to the tab, which works because both tabs are members of this
  // window and don't move.
  tab.list->setScrollHandler([this, &tab](ScrollEvent event) {
    if (event != ScrollEvent::Bottom) return;
    if (tab.shown < tab.reports.size()) addPage(tab);
    else CSystemTips::create("没有更多的战报了~");
  });
  addPage(tab);
  // The replies of the two tabs may come in any order. Only the one for the tab in view may touch
  // the notice for an empty list.
  if (tab_ == &tab) show(tab);
}

void CGoldenPKnewsLayer::show(Tab& tab) {
  tab_ = &tab;
  std::vector<Ref<Button>> buttons;
  for (Tab* each : {&me_, &guild_})
    if (each->button) {
      buttons.push_back(each->button);
      each->list->setVisible(each == &tab);
    }
  // The bool serves as an index into buttons: 0 for the own tab, 1 for the guild's, in the order
  // in which the loop added them.
  chooseTab(buttons, &tab == &guild_);
  ui.bkgPanel.infoPanel.empty->setVisible(tab.loaded && tab.reports.empty());
}

void CGoldenPKnewsLayer::addPage(Tab& tab) {
  // The cell that stands for further reports must go before new rows are appended, or it would end
  // up in their midst. It is added again at the end if some remain.
  if (tab.more) tab.more->remove();
  // Rows are read from the back because the newest report is the last. With 8 reports the first
  // page takes indices 7 to 2, the second 1 and 0.
  for (const size_t end = std::min(tab.shown + kPage, tab.reports.size()); tab.shown < end; tab.shown++)
    addReport(tab, tab.reports[tab.reports.size() - 1 - tab.shown]);
  if (tab.shown < tab.reports.size()) tab.more = tab.list->append(ui.bkgPanel.infoPanel.ListViewcell1);
}

void CGoldenPKnewsLayer::addReport(Tab& tab, const Value& report) {
  const auto row = tab.list->append(ui.bkgPanel.infoPanel.ListViewcell);
  // The own side is put on the left: the attacker if he is the player or of his guild, else the
  // defender.
  const bool attacked = isOurs(report["atk"]), live = report.has("endTime"), won = isOurVictory(report);
  const Value &left = report[attacked ? "atk" : "def"], &right = report[attacked ? "def" : "atk"];
  if (attacked) row.mark->setPicture("formation_flag_red.png");
  row.time->setText(when(report["startTime"]));
  showSide(row.left_btn, left, !live);
  showSide(row.right_btn, right, !live && !report.has("killNum") && !report["combatId"].text().empty());
  live ? showLive(row, report) : showEnd(row, report, &tab == &guild_);
  // Without a scene the two sides are for display only; jumping to a player needs an open area.
  row.left_btn->setTouchEnabled(scene_);
  row.right_btn->setTouchEnabled(scene_);
  const char *friendLeft = "友军已离开此矿区！", *enemyLeft = "敌人已离开此矿区！", *question = "是否进入%s矿区？";
  // The click handlers hold copies of the report and the user id, since they run long after this
  // call, when load() may have replaced the tab's reports.
  row.left_btn->onClick([=, this, id = left["userId"]] { jump(*row.left_btn, report, id, won ? friendLeft : enemyLeft, question); });
  row.right_btn->onClick([=, this, id = right["userId"]] { jump(*row.right_btn, report, id, won ? enemyLeft : friendLeft, question); });
  row.revenge_btn->onClick([=, this, id = report[report["win"].truthy() ? "atk" : "def"]["userId"]] {
    jump(*row.revenge_btn, report, id, enemyLeft, "是否进入敌军所在的%s矿区？");
  });
}

void CGoldenPKnewsLayer::showSide(const Side& panel, const Value& side, bool byArmy) {
  panel.namebkg->setText(side["userName"].text());
  panel.picbkg.pic->setPicture(resHelper->getHeadPic(side["icon"].text()));
  panel.country->setPicture(resHelper->getCountryIconById(side["countryId"].num()));
  const std::string guild = side["guildName"].text();
  panel.union_->setText(guild.empty() ? "" : "<" + guild + ">");
  panel.help_mark->setVisible(side.has("isXieFang"));
  const int64_t power = side["power"].num(), type = side["armyType"].num();
  // A single army's power is worked out from its type; otherwise the side's power is shown as it
  // came.
  panel.power->setText(std::to_string(byArmy ? gold::typePower(type, power) : power));
  panel.armyType->setVisible(byArmy);
  panel.armyType->setPicture(gold::typePicture(type));
}

void CGoldenPKnewsLayer::showLive(const Cell& row, const Value& report) {
  for (const Ref<Node>& node :
       std::initializer_list<Ref<Node>>{row.state_mark_win, row.state_mark_lose, row.cityBooom, row.giftPanel, row.playback_btn, row.revenge_btn})
    node->setVisible(false);
  const int64_t end = report["endTime"].num(), span = end - report["startTime"].num();
  const auto left = [end, span, row] { row.barbkg.LoadingBar_1->setPercent(percentOf(double(Tools->getDuringTime(end)), double(span))); };
  // Run once at once, since the repeated action waits 0.2 seconds before its first call and the
  // bar would be wrong until then.
  left();
  row.barbkg->run(act::forever(act::sequence({act::delay(0.2f), act::call(left)})));
  // When the fight's time is up its row leaves the list. It is not turned into a finished one; the
  // result appears with the next load.
  countDown(*row.barbkg.CD, end, [row] { row->remove(); });
}

void CGoldenPKnewsLayer::showEnd(const Cell& row, const Value& report, bool forGuild) {
  const bool won = isOurVictory(report), attackerWon = report["win"].truthy(), replay = !report["combatId"].text().empty();
  row.state_mark_ing->setVisible(false);
  row.barbkg->setVisible(false);
  row.state_mark_win->setVisible(won);
  row.state_mark_lose->setVisible(!won);
  row.playback_btn->setVisible(replay);
  // The expiry is tested at the click, not when the row is made, because the window may stay open
  // past that time. The scene decides which of the two ways leads into the replay.
  row.playback_btn->onClick([this, id = report["combatId"].text(), until = report["combatExpireTime"].num()] {
    if (Tools->getDuringTime(until) <= 0) CSystemTips::create("战报已过期！");
    else scene_ ? Logic->goldMineEnterCombat(id) : Logic->enterCombat(id);
  });
  // Revenge is offered for a base that was lost: the attacker won, the player's side did not,
  // there is no replay, and the row is in the own tab inside an area.
  row.revenge_btn->setVisible(!replay && !won && !forGuild && attackerWon && scene_);
  row.cityBooom->setVisible(!replay && attackerWon);  // an attack that fails costs no base anything
  row.cityBooom.playername->setText(report["def"]["userName"].text());
  row.giftPanel->setVisible(!replay && report.has("goldNum"));
  // A value missing from the report hides its item, which keeps it apart from a reward of 0.
  const auto reward = [](const auto& item, const Value& num) {
    item->setVisible(!num.isNothing());
    item.num->setText("+" + num.toText());
  };
  constexpr int64_t kRound = 50;
  reward(row.giftPanel.item1, report["goldNum"]);
  reward(row.giftPanel.item2, report["usrExp"]);
  // Rounded up to a multiple of 50: 120 becomes 169 / 50 = 3, so 150. A missing heroExp is passed
  // on as nothing, so that reward() hides the item and doesn't show "+0".
  reward(row.giftPanel.item3, report.has("heroExp") ? Value((report["heroExp"].num() + kRound - 1) / kRound * kRound) : Value());
}

void CGoldenPKnewsLayer::jump(Button& button, const Value& report, const Value& userId, const std::string& gone, const std::string& question) {
  // The window closes only if the visit reports success, so after a refusal the player still has
  // his list.
  if (GoldVisit{report["goldMineId"].num(), userId.num(), gone, gone, question}.go(*this, button)) remove();
}

void CGoldenPKnewsLayer::goToMine() {
  // The area known from the alarm or the reports comes first, then the one in the king's data. If
  // both are 0 there is nowhere to go and a tip says so.
  const int64_t mine = goldMineId_ ? goldMineId_ : int64_t(KingData->BaseInfoData->goldId);
  if (mine) Logic->enterGoldWar({{"goldMineId", mine}});
  else CSystemTips::create("您未进入矿区~");
}

void CGoldenPKnewsLayer::OnBtnClick(Button& sender) {
  const auto& panel = ui.bkgPanel;
  if (panel.close_btn == &sender) remove();
  else if (panel.fastGO_btn == &sender) goToMine();
  for (Tab* tab : {&me_, &guild_}) {
    if (tab->button != &sender) continue;
    show(*tab);
    // With an alarm loaded stays false too, but goldMineId_ is set, which keeps a click from
    // requesting the reports.
    if (!tab->loaded && !goldMineId_) ask(*tab);  // it had failed
  }
}
}  // namespace qel::ui
