/*
 * Shows what the guild has been given, which armies its country has and what its posts are paid.
 * The constructor sets the fixed pictures and titles and registers for two messages; `open` asks
 * for the view. The view's reply carries resources and armies and goes through `refresh`, while
 * the pay of the posts is read from `UnionData`. So the message about an allocation needs no body
 * here: it just has the posts drawn again.
 */
#include "game/Ui/MainCity/Guild/GuildPaymentTab.h"

#include "game/Data/CDataCenter.h"
#include "game/Data/CModelData.h"
#include "game/Data/CUnionData.h"
#include "game/Ui/MainCity/Guild/CGuildAllocateResource.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
GuildPaymentTab::GuildPaymentTab(CGuildInfoLayer& guild, const Panel& ui)
    : GuildTab(guild), ui(ui), armies_(ui.armyPanel.armyListView, ui.armyPanel.armyListViewcell) {
  const auto head = [](auto& resource, const char* picture, const char* title) {
    resource.pic->setPicture(picture);
    resource.title->setText(title);
  };
  head(ui.infoPanel.resourcePanel.silver, "comm_resource_yinbi.png", "银币");
  head(ui.infoPanel.resourcePanel.qieXie, "WW_mark_qixie.png", "攻城器械");
  head(ui.infoPanel.resourcePanel.food, "comm_resource_liangshi.png", "粮食");
  guild.registerCmd("GetAllocateGuildViewRes", [this](const CSockMessage& reply) { refresh(reply.body); });
  guild.registerCmd("AllocateGuildResourceRes", [this] { refreshPosts(); });
  // The post is read when the button is pressed, so the layer gets the one held then, not the one
  // from when the tab was built.
  ui.infoPanel.listPanel.admin_btn->onClick([this] { putOver(&guild_, ::make<CGuildAllocateResource>(guild_.myGuild()["guildPost"].num())); });
}

void GuildPaymentTab::refresh(const Value& reply) {
  auto& resources = ui.infoPanel.resourcePanel;
  resources.silver.info->setText(std::to_string(reply["silver"].num()));
  resources.qieXie.info->setText(std::to_string(reply["qieXie"].num()));
  resources.food.info->setText(std::to_string(reply["food"].num()));
  refreshPosts();
  const auto& armies = reply["armyInfo"]["countryArmys"].items();
  ui.armyPanel.none_tip->setVisible(armies.empty());
  armies_.fill(armies.size(), [&](auto& row, size_t i) {
    row.name->setText(armies[i]["name"].text());
    row.num->setText(std::to_string(armies[i]["num"].num()));
  });
  ui.infoPanel.listPanel.admin_btn->setVisible(dataCenter->checkGuildPermission("info"));
}

void GuildPaymentTab::refreshPosts() {
  // Posts count from 1. One that `UnionData` has no record of still gets its name from the config,
  // with 0 for number and rate.
  for (int post = 1; post <= 5; post++) {
    const auto known = ModelData->UnionData->guildPosts[post];
    auto& row = ui.infoPanel.listPanel.post(post);
    row.name->setText(dataCenter->takeGuildRoleConfig(post).text("name"));
    row.num->setText(std::to_string(known ? int64_t(known->num) : 0));
    row.rate->setText(std::to_string(known ? int64_t(known->rate) : 0));
  }
}
}  // namespace qel::ui
