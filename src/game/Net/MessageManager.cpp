/*
 * Sends requests to the game server and hands what comes back to whoever waits for it. A request
 * gets a running number and waits in a queue until the next update packs it; received bytes gather
 * in one buffer, from which update cuts a limited number of whole frames. A parsed message goes to
 * the default handler, then to the handlers of its number, then to those of the request it
 * answers. Closing empties the buffer, the queue and the waiting requests, but handlers registered
 * by number stay.
 */
#include "game/Net/MessageManager.h"

#include <sstream>
#include <stdexcept>

#include "engine/Faults.h"
#include "engine/Log.h"
#include "game/Net/MessageLog.h"
#include "game/Net/ProtocolFiles.h"
#include "game/Net/Repeats.h"
#include "game/Net/Session.h"
#include "game/Tools/Helper.h"
#include "game/Tools/UserEventManager.h"

namespace {
void sendEvent(const std::string& name, const Value& data = {}) {
  if (qel::eventManager) qel::eventManager->sendEvent(name, data);
}
}  // namespace

CMessageManager::CMessageManager(MessageCenter* defaultHandler, int recvMsgPerFrame) : defaultHandler_(defaultHandler), recvMsgPerFrame_(recvMsgPerFrame) {
  registerProtocols(protocol_);
  loadErrorMsg();
}

void CMessageManager::loadErrorMsg() {
  std::istringstream lines(CHelper::dataFromFile("errorCode.csv").value_or(""));
  // Splits at the first comma, so a text may hold commas itself: "12,a,b" gives code 12 the text
  // "a,b". Code 0 must be written as exactly "0", which tells it from a heading that merely yields
  // 0 as a number.
  for (std::string line; std::getline(lines, line);)
    if (auto comma = line.find(','); comma != line.npos)
      if (const Value code = line.substr(0, comma); code.num() || code.text() == "0") errorMessages_[code.num()] = line.substr(comma + 1);
}

// A key with a name goes by the name, whatever its number. An unknown name gives 0, which the
// callers take as no message.
uint32_t CMessageManager::numberOf(const MessageKey& key) const { return key.name.empty() ? key.number : uint32_t(protocol_.number(key.name).value_or(0)); }

uint32_t CMessageManager::send(const MessageKey& key, Value body, std::vector<MessageHandler> handlers) {
  CSockMessage message(numberOf(key), std::move(body));
  if (message.cmdNum) return send(std::move(message), std::move(handlers));
  tellFault("Message cant be created with :" + key.name);
  return 0;
}

uint32_t CMessageManager::send(CSockMessage message, std::vector<MessageHandler> handlers) {
  if (!message.cmdNum && message.name.empty()) throw std::invalid_argument("CMessageManager:sendMessage, msg is illegal!");
  if (!message.complete(protocol_)) return 0;
  cclog("CMessageManager:sendMessage, msg(%u,%s)", message.cmdNum, message.name.c_str());
  logMessage(message);
  // Counting up before use gives the first request 1, because 0 marks what the server sends by
  // itself. The number must be set before the message is queued or handed to the guide.
  const auto signal = message.cmdSign = ++signal_;
  // With no real handler left no entry is made, so awaitsReply stays false for a request whose
  // reply nobody wants.
  std::erase(handlers, MessageHandler());
  if (!handlers.empty()) signalHandler_[signal].handlers = std::move(handlers);
  // Keeps the values that the answer may leave out, under the request's number, until receive
  // merges them in. A BuyItem with shopId 7 and num 2 keeps both; a field that the request lacks
  // isn't kept.
  if (const auto repeats = kRepeats.find(message.name); repeats != kRepeats.end())
    for (auto name : repeats->second)
      if (message.body.has(name)) asked_[signal].set(name, message.body[name]);
  // Taken now, because the message is moved into the queue before the event goes out.
  const auto data = message.toValue();
  // The guide is called through a copy, so a script may replace or clear warGuide while it runs.
  // Numbers from 10373 to 10394, both included, go to it and are never queued.
  if (const auto guide = warGuide; guide && message.cmdNum >= 10373 && message.cmdNum <= 10394) guide(message);
  else sendingMsgs_.push_back(std::move(message));
  sendEvent("SendMessage", data);
  return signal;
}

// The handler comes back even if nothing was registered. One registered twice is called twice.
MessageHandler CMessageManager::registerCmd(const MessageKey& key, const MessageHandler& handler) {
  const auto number = numberOf(key);
  if (!number) tellFault("there is no message " + key.name);
  if (number && handler) numberHandler_[number].push_back(handler);
  return handler;
}

// Every equal entry of the handler goes at once. A list that runs empty is erased with its number.
void CMessageManager::unregisterCmd(const MessageKey& key, const MessageHandler& handler) {
  auto known = numberHandler_.find(numberOf(key));
  if (known == numberHandler_.end()) return;
  if (handler) std::erase(known->second, handler);
  if (!handler || known->second.empty()) numberHandler_.erase(known);
}

std::string CMessageManager::takeError(int64_t code) const {
  auto known = errorMessages_.find(code);
  return known != errorMessages_.end() ? known->second : "";
}

// Codes up to 65535 take their text from the error table, higher ones from the server's errDesc,
// and both fall back to the table's text for 0. So 65536 with an empty errDesc gives type 2 with
// that general text.
std::optional<CMessageManager::ErrorRecord> CMessageManager::takeError(const CSockMessage& message) const {
  const auto code = message.isErrorMessage() ? message.body["errCode"].num() : 0;
  if (!code) return {};
  const bool ours = code <= 65535;
  const auto text = ours ? takeError(code) : message.body["errDesc"].text();
  return ErrorRecord{ours ? 1 : 2, code, text.empty() ? takeError(0) : text};
}

// The result says whether the handler has a function for this kind of message, not how the call
// went. The function is a copy, so it lasts even if its handler is removed while it runs.
bool CMessageManager::take(const MessageHandler& handler, const CSockMessage& message) {
  const auto function = message.isErrorMessage() ? handler.onError : handler.onMessage;
  if (function) guarded("a message's handler", [&] { function(message); });
  return bool(function);
}

void CMessageManager::onMessage(const CSockMessage& message) {
  if (auto error = takeError(message)) cclog("refused with %lld: %s", static_cast<long long>(error->code), error->message.c_str());
  cclog("CMessageManager:onMessage[%u] = %s", message.cmdNum, message.name.c_str());

  // A default handler alone makes the message count as taken, so the discard error below can arise
  // only without one.
  bool taken = defaultHandler_;
  if (defaultHandler_) guarded("the push router", [&] { message.isErrorMessage() ? defaultHandler_->onError(message) : defaultHandler_->onMessage(message); });

  // Handlers may take others off or close everything: each is looked up again before its turn.
  if (auto known = numberHandler_.find(message.cmdNum); known != numberHandler_.end())
    for (auto& handler : std::vector(known->second)) {
      known = numberHandler_.find(message.cmdNum);
      if (known == numberHandler_.end()) break;
      if (std::find(known->second.begin(), known->second.end(), handler) != known->second.end()) taken |= take(handler, message);
    }
  // The entry is looked up again after each call, since a handler may cancel the request or close
  // the connection. With two handlers, called goes from 0 to 2 and the third round erases the
  // entry, so the request counts as waiting until its last handler has run.
  for (auto own = signalHandler_.find(message.cmdSign); own != signalHandler_.end(); own = signalHandler_.find(message.cmdSign)) {
    if (own->second.called == own->second.handlers.size()) {
      signalHandler_.erase(own);
      break;
    }
    // Counted before the call, so that no handler gets its turn twice, and copied, because the
    // call may erase the entry that holds it.
    taken |= take(MessageHandler(own->second.handlers[own->second.called++]), message);
  }

  if (!taken) onError({NetError::Logic, "Message(" + std::to_string(message.cmdNum) + "," + std::to_string(message.cmdSign) + ") was discard"});
  sendEvent("RecvMessage", message.toValue());
}

uint32_t CMessageManager::frameSize() const {
  if (recvData_.size() <= 4) return 0;
  // The highest byte comes first: 00 00 01 02 gives 258. The size counts these four bytes too.
  uint32_t size = 0;
  for (int i = 0; i < 4; ++i) size = size << 8 | uint8_t(recvData_[i]);
  return size;
}

/// Takes one frame off the data and hands it on; false if there is none.
bool CMessageManager::receive() {
  if (recvData_.size() <= 4) return false;
  const auto size = frameSize();
  // Checked before waiting for the rest of the frame; otherwise a wrong size would hold up all
  // that follows it.
  if (size < CSockMessage::head_size || size > maxFrame || recvData_.size() > maxWaiting) {
    recvData_.clear();  // where the next frame begins can't be known
    if (connection) connection->logicError("message size exception!");
    // Asked again, since a handler told of the error may have left the connection.
    if (connection) connection->doConnectError();
    return false;
  }
  if (size > recvData_.size()) return false;
  CSockMessage message;
  const bool parsed = message.parse(protocol_, std::string_view(recvData_).substr(0, size));
  // Cut off before any handler runs: one that closes the connection clears this buffer, and the
  // erase would then hit other data.
  recvData_.erase(0, size);
  // The entry goes with the first reply, even an error, which gets no values merged in. A field
  // that the answer brings itself wins over the one asked for.
  if (const auto asked = asked_.extract(message.cmdSign); asked && !message.isErrorMessage())
    for (auto& [name, value] : asked.mapped().fields())
      if (!message.body.has(name.text())) message.body.set(name.text(), value);
  // A bare header with an unknown number parses but has no name, and is passed over silently.
  if (!parsed) onError({NetError::Logic, "Message(" + std::to_string(message.cmdNum) + ") parse error!!"});
  else if (!message.name.empty()) onMessage(message);
  return true;
}

// Receiving comes first, so a request that a handler makes here still goes out in this tick. With
// a limit of 5, a sixth frame waits for the next one.
void CMessageManager::update() {
  for (int i = 0; i < recvMsgPerFrame_ && receive(); ++i) {}
  // Without a connection the queue is kept.
  if (!connection) return;
  // The queue is swapped for an empty one first, so the loop runs over a list that nothing else
  // can change.
  for (auto& message : std::exchange(sendingMsgs_, {}))
    if (auto frame = message.pack(protocol_)) connection->send(*frame);
}

void CMessageManager::onConnected() {
  if (defaultHandler_) defaultHandler_->onConnected();
}

void CMessageManager::onClosed() {
  // Told while the waiting requests still stand. Whatever the default handler sends at this moment
  // is cleared with the rest.
  if (defaultHandler_) defaultHandler_->onClosed();
  recvData_.clear();
  sendingMsgs_.clear();
  signalHandler_.clear();
  asked_.clear();
}

void CMessageManager::onTimeout() {
  if (qel::session) qel::session->doReconnectLogic();
  sendEvent("reStartSelect");
  if (defaultHandler_) defaultHandler_->onTimeout();
}

void CMessageManager::onError(const NetError& error) {
  cclog("NetError: %d, %s", error.kind, error.text.c_str());
  sendEvent("reStartSelect");
}
