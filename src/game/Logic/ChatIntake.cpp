/*
 * Feeds the server's chat messages into the cache's "ChatHistory" and acts on what arrives there.
 * A message is checked against the ignored players, brought into its kept form and inserted; the
 * insert listener then announces it and notes a private partner. Lines that other code inserts are
 * therefore announced too, without passing the ignore check.
 */
#include "game/Logic/ChatIntake.h"

#include "engine/Utf8.h"
#include "engine/Words.h"
#include "game/Data/CDataCenter.h"
#include "game/Logic/ChatPartners.h"
#include "game/Logic/Hooks.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Scenes.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/TextTools.h"
#include "game/Tools/UserEventManager.h"

using namespace qel;

namespace {
constexpr int kTidy = 100;  // lines from one look at the history's length to the next
}  // namespace

ChatIntake::ChatIntake() {
  eventManager->listen("NetConnected", life_.guard([] {
    messageManager->sendProtocol("GetBlackIdList", {}, [](const CSockMessage& reply) {
      blackList.clear();  // another account may have connected
      for (auto& id : reply.body["userId"].items()) blackList.insert(id.num());
    });
  }));
  messageManager->registerCmd("AddToBlackRes", life_.guard([](const CSockMessage& message) { blackList.insert(message.body["info"]["userId"].num()); }));
  messageManager->registerCmd("ReleaseFromBlackRes", life_.guard([](const CSockMessage& message) { blackList.erase(message.body["targetUserId"].num()); }));
  messageManager->registerCmd("ChatContextRes", life_.guard([this](const CSockMessage& message) { take(message.body); }));
  dataCenter->cache().listen("ChatHistory", {.onInsert = life_.guard([this](const DataCache::Index&, const Value& message) {
    announce(message);
    noteChatPartner(message);
  })});
}

// Cuts the text first, then turns each written-out backslash and n into a real line break. Both
// are two characters long, so the text doesn't outgrow the cut.
Value qel::keptLine(Value line) {
  if (line.has("context")) line.set("context", replaced(beginning(line["context"].text(), TextTools::kLongest), "\\n", "\r\n"));
  return line;
}

void ChatIntake::take(const Value& message) {
  if (message.has("fromUserId") && blackList.contains(message["fromUserId"].num())) return;
  dataCenter->cache().insert("ChatHistory", keptLine(message));
  // Ignored lines aren't counted. A channel may stand above its limit until the next hundredth
  // line.
  if (++count_ % kTidy == 0) filterChatHistory();
}

void ChatIntake::filterChatHistory() {
  auto& cache = dataCenter->cache();
  std::map<std::string, int> kept;
  const auto keys = cache.order("ChatHistory");
  // Counts from the newest line back, so what goes beyond a limit is the oldest. Private lines
  // from user 7 count under "private7", and the 51st one met is deleted.
  for (auto key = keys.rbegin(); key != keys.rend(); ++key) {
    const Value line = cache.selectAll("ChatHistory").at(*key);
    std::string channel = line["channelType"].text();
    // Notices and item lines share the 100 places of the world channel.
    if (channel == "notice" || channel == "item") channel = "world";
    const int most = channel == "world" ? 100 : channel == "system" ? 40 : 50;
    if (channel == "private") channel += line["fromUserId"].toText();  // so many of each partner
    if (++kept[channel] > most) cache.delete_("ChatHistory", *key);
  }
}

void ChatIntake::announce(const Value& message) {
  const auto& channel = message["channelType"].text();
  if (channel != "notice" && channel != "item") return;
  const auto& sender = message["fromUserName"].text();
  const auto prefix = channel == "item" && !sender.empty() ? "[*【" + sender + "】]" : "[@【系统公告】]";
  const Value line{{"type", channel == "item" ? "post" : "normal"}, {"words", prefix + replaced(message["context"].text(), "\r\n", " ")}};
  // On the login scene the line is left with the session controller instead of going to the bar.
  if (scenes && scenes->getCurRunningSceneId() == SceneId::Login) Logic->SetMessageCache(line);
  else hooks::broadcast(line);
}
