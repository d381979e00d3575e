/*
 * Offers two tabs: one sells untouched heroes for souls, the other takes raised heroes back to
 * their start. DoData sorts the player's heroes into the two lists, and each HeroChoice reports
 * back so that the totals below it are summed again. The souls come from the config, the returns
 * from server previews kept by hero in previews_. After a sale or a rebirth the hero data is
 * updated first and DoData then builds both lists from it.
 */
#include "game/Ui/MainCity/Hero/CHeroBag.h"

#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
Value listOf(const std::vector<int64_t>& ids) { return Value::list({ids.begin(), ids.end()}); }
}  // namespace

CHeroBag::CHeroBag(Tab tab)
    : tab_(tab), sales_(ui.infoPanel.sellPanel, [this] { refreshSouls(); }), rebirths_(ui.infoPanel.rebornPanel, [this] { refreshReturns(); }),
      returns_(ui.infoPanel.rebornPanel.sellachievePanel.getItemListView, ui.infoPanel.rebornPanel.sellachievePanel.getItemListViewcell) {
  ui.infoPanel.sellPanel.sellachievePanel.item.icon->setPicture(resHelper->getItemByEntityId(config::EntityName::jianghun));
  showTab(tab);
}

void CHeroBag::DoData() {
  HeroChoice::Heros forSell, forReborn;
  for (auto& hero : KingData->heroSets->heros) {
    // Heroes in the formation can be neither sold nor reborn here.
    if (hero->bInFormation) continue;
    const Row& kind = hero->config.sysHero;
    // Growth is compared only if the hero has a config row; without one, level and star decide.
    const bool untouched = hero->level == 1 && hero->star == 0 && (!kind || hero->growing == kind.num("growing"));
    // An untouched hero with some experience, say level 1 with 30, is in neither list.
    if (!untouched) forReborn.push_back(hero);
    else if (hero->exp == 0) forSell.push_back(hero);
  }
  // Pairs compare by `evaluate` first and by id among equals, so (3, 20) comes before (4, 5).
  const auto rank = [](const data::CHeroInfo& hero) { return std::pair(hero.config.sysHero.num("evaluate"), int64_t(hero.heroId)); };
  std::sort(forSell.begin(), forSell.end(), [&](auto& a, auto& b) { return rank(*a) < rank(*b); });
  // The count goes up before the lists are shown, so that requests made from here on carry the new
  // number and older replies are dropped.
  list_++;
  previews_.clear();
  sales_.show(std::move(forSell));
  rebirths_.show(std::move(forReborn));
}

void CHeroBag::showTab(Tab tab) {
  tab_ = tab;
  ui.infoPanel.sellPanel->setVisible(tab == Sell);
  ui.infoPanel.rebornPanel->setVisible(tab == Reborn);
  chooseTab(std::array<Ref<Button>, 2>{ui.infoPanel.tagPanel.btn_reborn, ui.infoPanel.tagPanel.btn_sell}, tab);
}

void CHeroBag::refreshSouls() {
  int64_t souls = 0;
  for (int64_t id : sales_.chosen()) souls += KingData->heroSets->getHeroDataByHeroId(id)->config.sysHero.num("jianghun");
  ui.infoPanel.sellPanel.sellachievePanel.info.num->setText(std::to_string(souls));
}

/// Sums up what the chosen heroes give back, and asks for those of whom it isn't known yet.
void CHeroBag::refreshReturns() {
  std::map<std::string, int64_t> sums;
  std::map<int64_t, int64_t> items;
  const auto chosen = rebirths_.chosen();
  std::erase_if(
      previews_, [&](auto& one) { return std::find(chosen.begin(), chosen.end(), one.first) == chosen.end(); });  // who is chosen again is asked for again
  for (int64_t id : chosen) {
    if (const auto known = previews_.find(id); known != previews_.end()) {
      for (const char* kind : {"cash", "exp", "money"}) sums[kind] += known->second[kind].num();
      // Items are added up by entId: 3 from one hero and 5 from another make a single line of 8.
      for (auto& item : known->second["items"].items()) items[item["entId"].num()] += item["num"].num();
      continue;
    }
    // The empty entry marks a request under way, so the next refresh finds the hero and doesn't
    // ask twice.
    previews_[id];
    sendProtocol("GetRebirthView", {{"heroId", id}}, [this, id, list = list_](const CSockMessage& reply) {
      if (list != list_) return;
      // If the hero is no longer chosen by now, the refresh that follows erases this entry again.
      previews_[id] = reply.body["resource"];
      refreshReturns();
    });
  }
  std::vector<std::pair<std::string, int64_t>> lines;
  for (auto [kind, name] : {std::pair{"cash", "元宝"}, {"exp", "经验"}, {"money", "铜币"}})
    if (sums[kind] > 0) lines.push_back({name, sums[kind]});
  for (auto& [entId, count] : items) lines.push_back({Tools->getItemConfig(entId).text("itemName"), count});
  returns_.fill(lines.size(), [&](auto& row, size_t i) {
    row.name->setText(lines[i].first);
    row.num->setText(std::to_string(lines[i].second));
  });
}

void CHeroBag::sell() {
  const auto ids = sales_.chosen();
  if (ids.empty()) return void(CSystemTips::create("请选择您要出售的武将！"));
  // The ids are copied, so the heroes sold are those chosen at the press, whatever happens while
  // the dialog is open. Only those named in the reply are then removed.
  const auto send = [this, ids] {
    pay(*ui.infoPanel.sellPanel.sellachievePanel.OKbtn, "SellHeros", {{"heroIds", listOf(ids)}}, [this](const CSockMessage& reply) {
      CSystemTips::create("武将出售成功！");
      std::vector<int64_t> sold;
      for (auto& id : reply.body["heroIds"].items()) sold.push_back(id.num());
      KingData->heroSets->remove(sold);
      DoData();
      eventManager->sendEvent("SellHeros");
    });
  };
  constexpr int64_t kPurple = 4;
  // One hero with `evaluate` of 4 or more is enough to ask first; otherwise the sale is sent at
  // once.
  const bool rare =
      std::any_of(ids.begin(), ids.end(), [](int64_t id) { return KingData->heroSets->getHeroDataByHeroId(id)->config.sysHero.num("evaluate") >= kPurple; });
  if (!rare) return send();
  CConfirmDialog::create({.text = "紫色及以上武将较为稀有，确定出售？", .callback = [send](bool yes) { yes ? send() : void(); }, .parent = this});
}

void CHeroBag::reborn() {
  const auto ids = rebirths_.chosen();
  if (ids.empty()) return void(CSystemTips::create("请选择您要重生的武将！"));
  CConfirmDialog::create({.text = "武将重生后将回到初始状态，并返还所有用掉的材料，是否继续操作？", .callback = [this, ids](bool yes) {
    if (!yes) return;
    pay(*ui.infoPanel.rebornPanel.sellachievePanel.OKbtn, "HeroRebirth", {{"heroId", listOf(ids)}}, [this] {
      KingData->heroSets->onParsed();
      DoData();
      eventManager->sendEvent("HeroRebirth");
    });
  }, .parent = this});
}

void CHeroBag::OnBtnClick(Button& sender) {
  if (ui.infoPanel.tagPanel.btn_sell == &sender || ui.infoPanel.tagPanel.btn_reborn == &sender) {
    showTab(ui.infoPanel.tagPanel.btn_sell == &sender ? Sell : Reborn);
    // Changing the tab builds both lists anew and forgets the previews.
    DoData();
  } else if (!(tab_ == Sell ? sales_ : rebirths_).onClick(sender)) {
    // A button that the tab's choice doesn't take counts as the one that starts its action.
    tab_ == Sell ? sell() : reborn();
  }
}
}  // namespace qel::ui
