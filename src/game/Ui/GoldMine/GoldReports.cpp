/*
 * Keeps the player's and his guild's battle reports up to date. load fills both lists, announce
 * only notes the ids that a push names, and refresh fetches those ids together with the reports
 * that carry an endTime. Until a refresh has its reply, an announced report is missing from the
 * list.
 */
#include "game/Ui/GoldMine/GoldReports.h"

#include <set>

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CKingData.h"

namespace qel::ui {
void GoldReports::load() {
  // Emptied first, so that without a guild no older guild reports remain.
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
  // Ids 7 and 8 put before {6} give {8, 7, 6}.
  for (auto& id : body["id"].items()) told.insert(told.begin(), id.num());
  return mine;
}

void GoldReports::refresh(Reports& reports, Layer& window, std::function<void()> show) {
  const auto id = [](const Value& report) { return report["id"].num(); };
  std::set<int64_t> asked(reports.told.begin(), reports.told.end());
  for (auto& report : reports.list)
    if (report.has("endTime")) asked.insert(id(report));
  // With an empty list and ids to ask for, show waits for the reply. With nothing to ask for it is
  // called once, even for an empty list.
  if (asked.empty() || !reports.list.empty()) show();
  if (asked.empty()) return;
  Value ids = Value::list();
  for (const int64_t each : asked) ids.push(each);
  const auto take = [&reports, asked, id, show](const CSockMessage& reply) {
    std::erase_if(reports.told, [&](int64_t told) { return asked.contains(told); });  // others may have come since
    // The old versions go before the fetched ones are added, so no report stands twice, and one
    // marked "del" just disappears.
    std::erase_if(reports.list, [&](auto& old) { return asked.contains(id(old)); });
    for (auto& report : reply.body["report"].items())
      if (!report["del"].truthy()) reports.list.push_back(report);
    std::sort(reports.list.begin(), reports.list.end(), [&](auto& a, auto& b) { return id(a) < id(b); });
    show();
  };
  window.sendProtocol("GetCombatReportById", {{"ids", ids}}, MessageHandler(take, show));
}
}  // namespace qel::ui
