/*
 * Runs the page for founding a guild: it shows the price, checks the player's input and sends the
 * request. The price is read once, on construction, and checkCost compares it with the player's
 * cash and keeps the result for createGuild. So checkCost has to run before the first try, and
 * again when the cash changes.
 */
#include "game/Ui/MainCity/Guild/CreateGuild.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/MainCity/Guild/AskForGuildLayer.h"

namespace qel::ui {
namespace {
constexpr int kFlagWords = 2;
int64_t parameter(const char* name) { return dataCenter->takeConfigSysParam(name).num("paraValue"); }
}  // namespace

CreateGuild::CreateGuild(AskForGuildLayer& screen, const Panel& ui)
    : screen_(screen), ui(ui), name_(screen, ui.namePanel), flag_(ui.flagPanel, ui.flagNamePanel.TextField_1), cost_(parameter("SYS_GUILD_CREATE_CASH")) {
  ui.costPanel.cost->setText(std::to_string(cost_));
  ui.build_btn->onClick([this] { createGuild(); });
}

void CreateGuild::checkCost() {
  cashEnough_ = KingData->BaseInfoData->cash >= cost_;
  ui.costPanel.cost->setTextColor(cashEnough_ ? onPaper({255, 192, 0}) : Color{235, 36, 21});
}

void CreateGuild::createGuild() {
  const std::string &name = name_.text(), &flag = ui.flagNamePanel.TextField_1->text();
  const int64_t level = parameter("GUILD_MIN_USER_LV");
  // The first condition that fails supplies the message, and an empty string means that nothing
  // stands in the way. cashEnough_ starts as false, so without checkCost this refuses every player
  // of sufficient level. The flag is measured in characters, not bytes: three are refused, since 3
  // > 2. The message spells out the same number as kFlagWords.
  const std::string refusal =
      KingData->BaseInfoData->usrLv < level ? "您的等级不足" + std::to_string(level) + "级,不能创建公会!"
      : !cashEnough_                        ? "您的元宝不足,无法创建"
      : name.empty()                        ? "请输入公会名"
      : flag.empty()                        ? "请输入公会旗号"
      : Tools->utf8len(flag) > kFlagWords
          ? "公会旗号最多2个字符"
          : "";
  if (!refusal.empty()) {
    CSystemTips::create(refusal);
    return;
  }
  screen_.pay(*ui.build_btn, "CreateGuild",
              {{"guildName", name}, {"guildFlag", flag}, {"flagTypeId", flag_.type()}, {"introduction", ui.instructionPanel.TextField_1->text()}}, [this] {
    CSystemTips::create("恭喜主公，公会创建成功!");
    screen_.turnToGuildLayer();
  });
}
}  // namespace qel::ui
