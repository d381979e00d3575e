/*
 * Sells goods for a member's contribution. The constructor builds the cells once from the config,
 * and a reply to `GetGuildShop` then changes just colours and counters. A tap goes through a
 * confirmation to `pay`, whose follow-up asks for the shop again, so contribution and purchases
 * left are renewed from the server and not reckoned here.
 */
#include "game/Ui/MainCity/Guild/GuildShopTab.h"

#include "game/Data/CDataCenter.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/Paper.h"

namespace qel::ui {
namespace {
constexpr Color kShort{255, 17, 34};
}

GuildShopTab::GuildShopTab(CGuildInfoLayer& guild, const Panel& ui) : GuildTab(guild), ui(ui) {
  for (auto good : Tools->requireConfig("config/Data/guilddailyshopitem")) {
    const Row item = Tools->takeEntityConfig(good.num("entId")).first;
    // A good whose item has no config row gets neither a cell nor an entry in `goods_`.
    if (!item) continue;
    const auto cell = ui.shopListView->append(ui.shopListViewcell);
    Tools->loadItem(*cell.icon, good.num("entId"), 1);
    cell.name->setText(item.text("itemName"));
    cell.cost->setText(good["price"].toText() + "贡献度");
    cell->onClick([this, cell, good, name = item.text("itemName")] { buy(cell, good, name); });
    goods_.push_back({cell, good.num("price")});
  }
  guild.eachDay([this] { guild_.sendProtocol("GetGuildShop"); });
  guild.registerCmd("GetGuildShopRes", [this](const CSockMessage& reply) { refresh(reply.body); });
}

void GuildShopTab::refresh(const Value& reply) {
  const int64_t mine = reply["myConstruction"].num(), left = reply["buyNum"].num();
  // A price equal to the contribution is still affordable: with 300, a good for 300 gets `kEnough`
  // and one for 301 gets `kShort`.
  for (auto& [cell, price] : goods_) cell.cost->setTextColor(mine < price ? kShort : kEnough);
  ui.topPanel.myConstruction->setText("我的贡献度" + std::to_string(mine));
  // The reply tells what is left to buy; the most one may buy comes from the config for the
  // guild's level.
  const auto level = dataCenter->takeGuildLvUpConfig(guild_.myGuild()["guild"]["guildLv"].num());
  ui.topPanel.num->setText(std::to_string(left) + "/" + std::to_string(level.num("maxShopNum")));
  ui.topPanel.num->setTextColor(left ? Color{255, 255, 255} : kShort);
}

void GuildShopTab::buy(const Cell& cell, const Row& good, const std::string& name) {
  CConfirmDialog::create({.text = "是否消耗" + good["price"].toText() + "贡献度购买" + name + "?", .callback = [this, cell, id = good.num("id")](bool yes) {
    if (yes) guild_.pay(*cell, "BuyGuildShopItem", {{"id", id}}, [this] { guild_.sendProtocol("GetGuildShop"); });
  }, .parent = &guild_});
}
}  // namespace qel::ui
