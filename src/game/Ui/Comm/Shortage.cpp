/*
 * Builds an error handler that compares what the player had with what was needed and opens the
 * source dialog for the first item that falls short.
 */
#include "game/Ui/Comm/Shortage.h"

#include <algorithm>

#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
constexpr int64_t kShortage = 65536, kTooLittle = 1094;

/// Resources have an item that tells where they come from.
void showSources(int64_t entId, const std::string& from) {
  using namespace config;
  for (auto [resource, source] : {std::pair{EntityName::tongbi, itemFrom::tongbi}, {EntityName::mucai, itemFrom::mucai}})
    if (entId == resource) return void(CItemFromDialog::create({.entId = source.entId, .title = source.name, .from = from}));
  CItemFromDialog::create({.entId = entId, .from = from});
}
}  // namespace

MessageHandler::Function shortage(std::vector<Need> needs, std::string from) {
  // The needs are moved into the handler, so `have` is the amount at the time of the request, not
  // of the reply. Other error codes, or no shortage in the list, do nothing here.
  return [needs = std::move(needs), from = std::move(from)](const CSockMessage& reply) {
    const int64_t code = reply.body["errCode"].num();
    if (code != kShortage && code != kTooLittle) return;
    const auto missing = std::find_if(needs.begin(), needs.end(), [](auto& one) { return one.have < one.need; });
    if (missing != needs.end()) showSources(missing->entId, from);
  };
}
}  // namespace qel::ui
