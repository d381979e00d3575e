#pragma once
#include <unordered_map>

#include "engine/Protocol.h"
#include "game/Net/MessageHandler.h"
#include "game/Net/SockConnection.h"
#include "game/Tools/Callback.h"

/// What sees every message before all others do and hears of the connection.
class MessageCenter {
 public:
  virtual void onMessage(const CSockMessage& message) = 0;
  virtual void onError(const CSockMessage& reply) = 0;
  virtual void onConnected() {}
  virtual void onClosed() {}
  virtual void onTimeout() {}

 protected:
  ~MessageCenter() = default;
};

/// The one way to talk with the game server: requests with their replies, and what the server sends by itself.
class CMessageManager : public ConnectionHandler {
 public:
  /// An error reply as the player is told of it.
  struct ErrorRecord {
    int type;  // 1: the text is the error table's, 2: the server's
    int64_t code;
    std::string message;
  };
  /// Frames above this size are no frames; the largest there are, voices and records of long battles, stay well below it.
  static constexpr uint32_t maxFrame = 1 << 20;
  /// A server that is more bytes ahead than this never lets the game catch up.
  static constexpr size_t maxWaiting = 16 << 20;

  /// Loads the protocol and the error texts.
  explicit CMessageManager(MessageCenter* defaultHandler = nullptr, int recvMsgPerFrame = 5);

  const Protocol& protocol() const { return protocol_; }

  /// Sends a request at the next tick; its reply goes to the handlers, in order. Returns the request's running number for
  /// `cancelHandler`, 0 if the protocol doesn't know the message.
  template <class... Handlers> uint32_t sendProtocol(const MessageKey& key, Value body = {}, const Handlers&... handlers) {
    return send(key, std::move(body), {MessageHandler(handlers)...});
  }
  /// The same with a message made before.
  template <class... Handlers> uint32_t sendMessage(CSockMessage message, const Handlers&... handlers) {
    return send(std::move(message), {MessageHandler(handlers)...});
  }
  /// The same with the handlers in a list.
  uint32_t send(const MessageKey& key, Value body, std::vector<MessageHandler> handlers);
  /// Forgets the handlers of a request: they are not called any more.
  void cancelHandler(uint32_t signal) { signalHandler_.erase(signal); }
  /// True while somebody waits for a reply.
  bool awaitsReply() const { return !signalHandler_.empty(); }
  /// The same for the reply to one request.
  bool awaitsReply(uint32_t signal) const { return signalHandler_.contains(signal); }

  /// Calls the handler for every message of that number, from now until it is taken off. Gives it back.
  MessageHandler registerCmd(const MessageKey& key, const MessageHandler& handler);
  /// Takes the handler off that number, or all of them.
  void unregisterCmd(const MessageKey& key, const MessageHandler& handler = {});

  /// What an error reply says; nothing for any other message and for one without an error code.
  std::optional<ErrorRecord> takeError(const CSockMessage& message) const;
  /// The text of an error code, or "". Code 0 has the one for refusals without a text.
  std::string takeError(int64_t code) const;

  /// Gives a message to all who take it.
  void onMessage(const CSockMessage& message);

  /// While set, the requests of a war go here in place of the server: a war played by a script.
  std::function<void(const CSockMessage&)> warGuide;

  void onConnected() override;
  void onClosed() override;
  void onTimeout() override;
  void onError(const NetError& error) override;
  void onData(const std::string& bytes) override { recvData_ += bytes; }
  void update() override;
  bool isBusy() const override { return frameSize() && frameSize() <= recvData_.size(); }

 private:
  struct Pending {
    std::vector<MessageHandler> handlers;
    size_t called = 0;
  };

  uint32_t send(CSockMessage message, std::vector<MessageHandler> handlers);
  uint32_t numberOf(const MessageKey& key) const;
  void loadErrorMsg();
  /// The size that the next frame claims; 0 until that is known.
  uint32_t frameSize() const;
  bool receive();
  bool take(const MessageHandler& handler, const CSockMessage& message);

  Protocol protocol_;
  std::unordered_map<int64_t, std::string> errorMessages_;
  MessageCenter* defaultHandler_;
  const int recvMsgPerFrame_;
  std::string recvData_;
  std::vector<CSockMessage> sendingMsgs_;
  uint32_t signal_ = 0;
  std::unordered_map<uint32_t, Pending> signalHandler_;
  std::unordered_map<uint32_t, Value> asked_;  // what the answer to a request should repeat
  std::unordered_map<uint32_t, std::vector<MessageHandler>> numberHandler_;
};

namespace qel {
inline std::shared_ptr<CMessageManager> messageManager;
}
