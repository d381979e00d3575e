/*
 * Changes a guild's name or its flag, each at a cost read from the system parameters. The
 * constructor fills the fields from the given guild. A button press refuses empty text, then
 * change asks for confirmation and sends the request only on yes.
 */
#include "game/Ui/MainCity/Guild/CGuildChangeNameLayer.h"

#include "game/Data/CDataCenter.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
CGuildChangeNameLayer::CGuildChangeNameLayer(const Value& guild)
    : name_(*this, ui.bkgPanel.namePanel), flag_(ui.bkgPanel.flagPanel, ui.bkgPanel.flagnamePanel.TextField_1, guild["flagTypeId"].num()) {
  ui.bkgPanel.namePanel.TextField_1->setText(guild["guildName"].text());
  ui.bkgPanel.nameCost.costbkg.info->setText(dataCenter->takeConfigSysParam("GUILD_CHANGENAME_COST")["paraValue"].toText());
  ui.bkgPanel.flagCost.costbkg.info->setText(dataCenter->takeConfigSysParam("GUILD_CHANGEFLAG_COST")["paraValue"].toText());
  flag_.setWords(guild["guildFlag"].text());
}

void CGuildChangeNameLayer::change(Button& button, const char* request, const Value& body, const std::string& question) {
  CConfirmDialog::create({.text = question, .callback = [this, button = Ref<Button>(&button), request, body](bool yes) {
    if (yes)
      pay(*button, request, body, [this] {
        // The first reply renews myGuild_ in CGuildInfoLayer, the second the countdowns in
        // CGuildManageLayer; without them both would go on with the old data.
        sendProtocol("GetMyGuildData");
        sendProtocol("GetGuildSetting");
      });
  }, .parent = this});
}

// Only the name button is compared; every other button that gets here is taken as the one for the
// flag.
void CGuildChangeNameLayer::OnBtnClick(Button& sender) {
  const std::string &name = name_.text(), &words = ui.bkgPanel.flagnamePanel.TextField_1->text();
  const bool renames = ui.bkgPanel.nameCost.btn == &sender;
  if (const auto& given = renames ? name : words; given.empty()) CSystemTips::create(renames ? "请输入公会名" : "请输入旗号");
  else if (renames) change(sender, "ChangeGuildName", {{"guildName", name}}, "是否确认将公会更名为" + name + "?");
  else change(sender, "ChangeGuildFlag", {{"flagTypeId", flag_.type()}, {"flagName", words}}, "是否确认更改公会旗号?");
}
}  // namespace qel::ui
