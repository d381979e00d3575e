#include "game/Ui/GoldMine/GoldReports.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"

namespace qel::ui {
void GoldReports::load() {
  me = guild = {};
  const auto ask = [this](const char* request, Reports& reports) {
    scene_.sendProtocol(request, {}, [&reports](const CSockMessage& reply) { reports.list = reply.body["reports"].items(); });
  };
  if (KingData->BaseInfoData->guildId) ask("GetGuildCombatReport", guild);
  ask("GetMyCombatReport", me);
}

bool GoldReports::announce(const Value& body) {
  const bool mine = dataCenter->isMe(body["userId"].num());
  auto& told = mine ? me.told : guild.told;
  for (auto& id : body["id"].items()) told.insert(told.begin(), id.num());
  return mine;
}

void GoldReports::refresh(Reports& reports, Layer& window, std::function<void()> then) {
  std::erase_if(reports.list, [&](const Value& report) {
    if (!report.has("endTime")) return false;
    reports.told.insert(reports.told.begin(), report["id"].num());
    return true;
  });
  if (reports.told.empty()) return then();
  Value ids = Value::list();
  for (const int64_t id : reports.told) ids.push(id);
  const auto take = [&reports, then](const CSockMessage& reply) {
    reports.told.clear();
    const auto id = [](const Value& report) { return report["id"].num(); };
    for (auto& report : reply.body["report"].items()) {
      std::erase_if(reports.list, [&](auto& old) { return id(old) == id(report); });
      if (!report["del"].truthy()) reports.list.push_back(report);
    }
    std::sort(reports.list.begin(), reports.list.end(), [&](auto& a, auto& b) { return id(a) < id(b); });
    then();
  };
  window.sendProtocol("GetCombatReportById", {{"ids", ids}}, MessageHandler(take, then));
}
}  // namespace qel::ui
