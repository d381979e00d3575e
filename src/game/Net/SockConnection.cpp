/*
 * Steps one link to the server through idle, connecting and working, and tells its handlers what
 * happens. A call to connect only sets the state; attempts, time-out and traffic follow in the
 * updates, each of which ends with the handlers' own update. Handlers may close, replace or leave
 * the connection while they are told, so the code holds on to itself during such calls and looks
 * at socket and state again afterwards.
 */
#include "game/Net/SockConnection.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "game/Net/Session.h"

namespace {
const char* nameOf(int state) {
  // The states count from 1, so the empty first entry keeps each name at its state's place.
  static const char* const names[] = {"", "state_none", "state_idle", "state_connecting", "state_working"};
  return names[state];
}
}  // namespace

ConnectionHandler::~ConnectionHandler() {
  if (connection) connection->removeHandler(*this);
}

CSockConnection::CSockConnection(std::string host, int port) : host_(std::move(host)), port_(port) { resolve(); }

CSockConnection::~CSockConnection() {
  close();  // what was half received belongs to no other connection
  // Handlers may outlive the connection and must not keep a pointer to it.
  for (auto handler : handlers_)
    if (handler->connection == this) handler->connection = nullptr;
}

void CSockConnection::resolve() {
  // Set before the call: if the answer came at once, setting it afterwards would leave it true.
  resolving_ = true;
  TcpSocket::resolve(host_, port_, life_.guard([this](std::vector<TcpSocket::Address> addresses) {
    resolving_ = false;
    addresses_ = std::move(addresses);
  }));
}

template <class Call> void CSockConnection::tell(Call call) {
  const auto self = weak_from_this().lock();  // a handler may put another connection in this one's place
  // Runs over a copy, as a call may change the list. A handler added meanwhile isn't told this
  // time.
  for (auto handler : std::vector(handlers_))
    if (std::find(handlers_.begin(), handlers_.end(), handler) != handlers_.end()) guarded("a connection's handler", [&] { call(*handler); });
}

void CSockConnection::connect() {
  // Addresses found earlier are used again; a lookup that found none is repeated, unless one is
  // still running.
  if (addresses_.empty() && !resolving_) resolve();
  countTcpTimes_ = 0;
  stateStart_ = steadySeconds();
  state_ = state_connecting;
}

void CSockConnection::reconnect() {
  close();
  connect();
}

// A handler that closes again while being told returns at once. Socket and state are settled
// before the handlers hear, so one may call connect from onClosed; bytes it sends there are
// cleared at the end.
void CSockConnection::close() {
  if (closing_) return;
  const auto self = weak_from_this().lock();
  socket_.reset();
  state_ = state_idle;
  closing_ = true;
  tell([](auto& handler) { handler.onClosed(); });
  closing_ = false;
  toSend_.clear();
}

void CSockConnection::doConnectError() {
  close();
  if (qel::session) qel::session->doReconnectLogic();
}

void CSockConnection::report(const NetError& error) {
  tell([&](auto& handler) { handler.onError(error); });
}

void CSockConnection::addHandler(ConnectionHandler& handler) {
  if (handler.connection == this) return;
  // The old connection closes while the handler is still on its list, so the handler hears of it
  // and can drop what was half received.
  if (const auto old = handler.connection) {
    old->close();
    old->removeHandler(handler);
  }
  handler.connection = this;
  handlers_.push_back(&handler);
}

void CSockConnection::removeHandler(ConnectionHandler& handler) {
  std::erase(handlers_, &handler);
  if (handler.connection == this) handler.connection = nullptr;
}

void CSockConnection::update(int, int64_t) {
  const auto self = weak_from_this().lock();
  if (state_ != lastState_) {
    // Noted before the handlers are told, so a change that one of them makes is reported at the
    // next tick. The time-out counts from here.
    const int before = std::exchange(lastState_, state_), now = state_;
    stateStart_ = steadySeconds();
    cclog("onStateChanged: [%s] to [%s]", nameOf(before), nameOf(now));
    tell([&](auto& handler) { handler.onStateChanged(before, now); });
  }
  if (state_ == state_connecting) doConnecting();
  else if (state_ == state_working && socket_) doWorking();
  tell([](auto& handler) { handler.update(); });
}

void CSockConnection::doConnecting() {
  static int countdown = 0;  // an attempt every tenth tick, whoever connects
  const bool due = countdown == 0;
  countdown = due ? 9 : countdown - 1;
  if (!due) return;

  if (!socket_ && countTcpTimes_ < addresses_.size()) socket_ = std::make_unique<TcpSocket>(addresses_[countTcpTimes_]);
  if (socket_ && socket_->connected()) {
    cclog("Connect Success..");
    tell([](auto& handler) { handler.onConnected(); });
    // A handler may have closed the link in onConnected, and then the state must stay as it is.
    if (socket_) state_ = state_working;
    return;
  }
  const double waited = steadySeconds() - stateStart_;
  if (waited > timeout_) {
    cclog("Error:Connection timeout(%g)", timeout_);
    return giveUp();
  }
  // Each address has its share of the time, so that one that never answers leaves some to the next.
  const bool silent = waited > timeout_ * double(countTcpTimes_ + 1) / double(std::max<size_t>(addresses_.size(), 1));
  if (resolving_ || (socket_ && socket_->error().empty() && !silent)) return;
  const auto error = !socket_ ? "no address for the server" : silent ? "no answer" : socket_->error();
  socket_.reset();
  ++countTcpTimes_;
  report({NetError::Socket, "connecting:" + error});
  // The report may have led a handler to close or connect again, so only an attempt that still
  // stands is given up.
  if (state_ == state_connecting && !resolving_ && countTcpTimes_ >= addresses_.size()) giveUp();
}

void CSockConnection::giveUp() {
  // Idle before the handlers hear, so that a connect by one of them shows as another state and
  // isn't closed below.
  state_ = state_idle;
  tell([](auto& handler) { handler.onTimeout(); });
  if (state_ == state_idle) close();  // unless one of them tries again
}

void CSockConnection::doWorking() {
  std::string data;
  socket_->receive(data);
  // Handed on before the error is looked at, so the last bytes of a link that has ended still
  // arrive.
  if (!data.empty()) tell([&](auto& handler) { handler.onData(data); });
  if (!socket_) return;
  auto during = "recv:";
  if (socket_->error().empty()) {
    during = "send:";
    socket_->send(toSend_);
  }
  // With whole frames waiting, an ended link stays until later ticks have handled them.
  if (socket_->error().empty() || std::any_of(handlers_.begin(), handlers_.end(), [](auto handler) { return handler->isBusy(); })) return;
  report({NetError::Socket, during + socket_->error()});
  if (socket_) doConnectError();  // unless one of them has closed it
}
