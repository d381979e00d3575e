/*
 * Shows the floors of the tower in two states: all of them, read page by page, or only the
 * player's own, taken from a single reply. Both go through the same paged list and `add`. Which of
 * the two buttons below is visible tells the states apart, and the toast at the lower end depends
 * on it. `canCheckSelf_` comes with the replies and decides whether a press asks the server or
 * just shows a toast.
 */
#include "game/Ui/Social/CChallengeRankList.h"

#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Social/CUserPanel.h"

namespace qel::ui {
CChallengeRankList::CChallengeRankList(Layer& window, const Panel& panel)
    : window_(window), ui(panel),
      pages_(window, panel.ListPanel.ListView,
             {.request = "GetChallengeRank", .add = [this](size_t at, const Value& floor) {
                add(at, floor);
              }, .rows = "infoList", .key = "stageId", .body = [](int page) { return Value{{"pageNo", page}}; }, .onReply = [this](const Value& reply) {
                canCheckSelf_ = reply["isHaveMyRank"].truthy();
                pages_.more = pages_.lastPage() < reply["sumPage"].num();
              }, .onEnd = [this](ScrollEvent end) {
                if (end == ScrollEvent::Top) return;
                CSystemTips::create(ui.bottomPanel.ALL_btn->visible() ? "已经到最低楼层，求求主公不要再翻了~" : "已到达排行榜的最下页！");
              }, .upArrow = panel.ListPanel.up_arrow, .downArrow = panel.ListPanel.down_arrow}) {
  ui.bottomPanel.searchPanel->setVisible(false);
  ui.bottomPanel.select_btn->setVisible(false);
  ui.bottomPanel.now_rank->setVisible(false);
  ui.ListPanel.none_tip->setVisible(false);
  showAll();
}

// Also the last step of the constructor, so the buttons start out matching the full list.
void CChallengeRankList::showAll() {
  ui.bottomPanel.ALL_btn->setVisible(false);
  ui.bottomPanel.MYself_btn->setVisible(true);
  pages_.clear();
  pages_.open();
}

void CChallengeRankList::add(size_t at, const Value& floor) {
  auto row = ui.ListPanel.ListView->insert(at, ui.ListPanel.floorCell);
  row.titlePanel.stage->setText("第" + std::to_string(floor["stageId"].num()) + "层");
  row.titlePanel.firstblood->setText(floor["firstName"].text());
  row.titlePanel.country->setPicture(resHelper->getCountryIconById(floor["firstCountryId"].num()));
  for (int place = 1; place <= 3; place++) {
    auto& slot = row.panel(place);
    // Places count from 1 and entries from 0. On a floor with one player, places 2 and 3 read as
    // nothing and show their empty tip.
    const Value& best = floor["infoList"].at(size_t(place) - 1);
    const bool taken = !best.isNothing();
    for (const Ref<Node>& part : {Ref<Node>(slot.rank), Ref<Node>(slot.picbkg), Ref<Node>(slot.name), Ref<Node>(slot.level), Ref<Node>(slot.power)})
      part->setVisible(taken);
    slot.empty_tip->setVisible(!taken);
    if (!taken) continue;
    const Value& user = best["userInfo"];
    slot.rank->setPicture(resHelper->getThenTopOfThreeByRank(place));
    slot.picbkg.pic->setPicture(resHelper->getHeadRectPic(user["icon"].text()));
    slot.name.country->setPicture(resHelper->getFiefCountryIcon(user["countryId"].num()));
    slot.name.info->setText(user["userName"].text());
    slot.level->setText("V" + std::to_string(user["vipLv"].num()) + " " + std::to_string(user["userLv"].num()) + "级");
    slot.power->setText("战力 " + std::to_string(best["towerPower"].num()));
    slot->onClick([userId = user["userId"]] { CUserPanel::asyncCreateByUserId(userId); });
  }
}

void CChallengeRankList::CheckSelf(Button& button) {
  window_.pay(button, "GetMyChallengeRank", {}, life_.guard([this](const CSockMessage& reply) {
    auto floors = reply.body["infoList"].items();
    if (floors.empty()) {
      CSystemTips::create("当前没有您的楼层");
      return;
    }
    // Highest floor first: 12, 40, 7 become 40, 12, 7. `floors` is a copy, so the reply keeps its
    // order.
    std::sort(floors.begin(), floors.end(), [](auto& a, auto& b) { return a["stageId"].num() > b["stageId"].num(); });
    ui.bottomPanel.ALL_btn->setVisible(true);
    ui.bottomPanel.MYself_btn->setVisible(false);
    // Wrapped like a page of the full ranking, so the usual handlers can read it. The flag keeps
    // `canCheckSelf_` true, and as no `sumPage` is given, no further page is announced and the
    // list ends with these floors.
    pages_.show(1, Value{{"infoList", Value::list(floors)}, {"isHaveMyRank", 1}});
  }));
}

void CChallengeRankList::onClick(Button& sender) {
  if (ui.bottomPanel.ALL_btn == &sender) showAll();
  else if (ui.bottomPanel.MYself_btn == &sender) canCheckSelf_ ? CheckSelf(sender) : notRanked();
}
}  // namespace qel::ui
