/*
 * Builds the global services anew for each test and plays the server's side of the talk. Each
 * request announced by a "SendMessage" event goes through the protocol's bytes and back and is
 * kept in a list, from which the test takes bodies and open requests. Answers, refusals and pushes
 * are packed into a frame, handed to the message manager and followed by a tick. Time moves with
 * the frames that tick() runs, not with the machine.
 */
#include "support/Stage.h"

#include "engine/Clock.h"
#include "engine/Faults.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CGoldWarData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Data/CTrainningData.h"
#include "game/Data/CWarData.h"
#include "game/Data/CWorldMapData.h"
#include "game/Data/Roots.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"

Stage::Stage() {
  Protocol::onUnknownField = onFault = [](const std::string& what) { ADD_FAILURE() << what; };
  holdClock(now);
  qel::Tools = std::make_shared<CTools>();
  qel::resHelper = std::make_shared<CResHelper>();
  qel::updater = std::make_shared<CUpdater>();
  qel::eventManager = std::make_shared<UserEventManager>();
  data::makeRoots();
  qel::KingData->BaseInfoData->stepId = 100;  // nobody leads the player
  qel::dataCenter = std::make_shared<CDataCenter>();
  center_ = std::make_unique<CMsgCenter>();
  // The manager gets a bare pointer. The destructor's body gives up the manager, and center_, a
  // member, goes only after that body.
  qel::messageManager = std::make_shared<CMessageManager>(center_.get());
  qel::eventManager->listen("SendMessage", [this](const Value& message) {
    const auto& name = message["name"].text();
    requests_.push_back({name, read(name, message["body"]), uint32_t(message["cmdSign"].num())});
  });
  Director::get().reset();
  Director::get().onTick = [] { qel::updater->pass(); };
  Director::get().push(make<Scene>());
  tick();
}

Stage::~Stage() {
  Protocol::onUnknownField = cclog;
  onFault = nullptr;
  // Comes before the services are given up, so that whatever it tears down still finds them.
  Director::get().reset();
  qel::messageManager = nullptr;
  qel::dataCenter = nullptr;
  qel::KingData = nullptr;
  qel::ModelData = nullptr;
  qel::TrainningData = nullptr;
  qel::WarData = nullptr;
  qel::WorldMapData = nullptr;
  qel::GoldMineWarData = nullptr;
  qel::eventManager = nullptr;
  qel::updater = nullptr;
  qel::resHelper = nullptr;
  qel::Tools = nullptr;
  releaseClock();
}

void Stage::tick(int frames) {
  for (; frames > 0; --frames) {
    // The clock moves first, so the frame sees its own time. 1/45 s is 22.2 ms, taken here as 22;
    // the 20 frames of settle() make 440 ms.
    holdClock(now += 22);
    Director::get().frame(1 / 45.f);
  }
}

void Stage::tap(Node& node) {
  const std::string name = node.name();
  const Node* taker = Director::get().touches().tap(node);  // alive until the frame ends, at least
  ASSERT_TRUE(taker) << name << " can't be touched";
  // Has to stand before tick(), which ends the frame that keeps the taker alive.
  EXPECT_EQ(taker, &node) << taker->name() << " takes the touch of " << name;
  tick();
}

/// A request's body as the server reads it; one that can't be sent fails the test.
Value Stage::read(const std::string& name, const Value& body) {
  if (body.isNothing()) return {};
  const auto& protocol = qel::messageManager->protocol();
  try {
    // Encoding and decoding again leaves the test just what would survive the way to the server.
    return protocol.decode(name, protocol.encode(name, body));
  } catch (const std::runtime_error& error) {
    ADD_FAILURE() << name << " can't be sent: " << error.what();
    return {};
  }
}

// Doesn't mark the request as asked for, so sent() can still fetch it.
bool Stage::hasSent(const std::string& name) const {
  return std::any_of(requests_.begin(), requests_.end(), [&](auto& request) { return request.name == name && !request.asked; });
}

// Goes backwards and marks what it gives: after two requests of one name, the first call gives the
// newer body, the second call the older one.
Value Stage::sent(const std::string& name) {
  for (auto request = requests_.rbegin(); request != requests_.rend(); ++request)
    if (request->name == name && !std::exchange(request->asked, true)) return request->body;
  ADD_FAILURE() << name << " was not sent";
  return {};
}

// Goes forwards, unlike sent(), and has a mark of its own, so a request can be answered before or
// after its body is looked at. The pointer holds until requests_ grows.
Stage::Request* Stage::openRequest(const std::string& name) {
  for (auto& request : requests_)
    if (request.name == name && !std::exchange(request.answered, true)) return &request;
  ADD_FAILURE() << name << " waits for no answer";
  return nullptr;
}

void Stage::receive(CSockMessage message) {
  const auto frame = message.pack(qel::messageManager->protocol());
  // Leaves only this function: the test goes on after the failure.
  ASSERT_TRUE(frame) << message.name << " doesn't fit the protocol";
  qel::messageManager->onData(*frame);
  qel::messageManager->update();
  tick();
}

void Stage::reply(const std::string& name, const Value& body) {
  const auto request = openRequest(name);
  if (!request) return;
  const auto& protocol = qel::messageManager->protocol();
  // An answer's number is its request's plus one: request 7 is answered by message 8. If that
  // number has no name, "Res" is put behind the request's name.
  const auto* answer = protocol.name(protocol.number(name).value_or(0) + 1);  // "GetMessages" has "GetMessageRes"
  CSockMessage message(answer ? *answer : name + "Res", body);
  // Read before receive(), whose tick may send new requests and so move the list.
  message.cmdSign = request->sign;
  receive(message);
}

void Stage::refuse(const std::string& name, int64_t code) {
  const auto request = openRequest(name);
  if (!request) return;
  // Refusals share one message name, so the sign alone tells which request is meant.
  CSockMessage message(CSockMessage::error_reply, Value{{"code", 1}, {"errCode", code}});
  message.cmdSign = request->sign;
  receive(message);
}

void Stage::push(const std::string& name, const Value& body) { receive(CSockMessage(name, body)); }

std::string Stage::toast() const {
  const auto& toast = qel::ui::CSystemTips::inst();
  return toast ? toast->text() : "";
}
