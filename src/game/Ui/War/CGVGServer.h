#pragma once
#include "game/Net/MessageHandler.h"
#include "game/Tools/Updater.h"
#include "game/Tools/UserEventManager.h"

namespace qel::ui {
/// Plays the server in a war that teaches the war: while there is one, requests of the war come here. What it answers and what happens
/// on the guide's cues stands in config/warGuide.json.
class CGVGServer {
 public:
  CGVGServer();
  ~CGVGServer();
  CGVGServer(const CGVGServer&) = delete;

  /// Only entering and marching are answered.
  void recieveMsg(const CSockMessage& request);
  /// The city of the lesson, and the country that holds it: {attackCityId, attackCountryId}.
  const Value& getGuideConfig() const { return guide_; }

 private:
  /// What is due at a server time.
  struct Due {
    int64_t at;
    std::function<void()> run;
  };
  void play(const std::string& episode, const Value& request = {});
  void step(const Value& step, int64_t at);
  void duels(const Value& step, int64_t at);
  void siege(const Value& step, int64_t at);
  void send(const std::string& name, const Value& body, int64_t at);
  void pass(int64_t now);
  Value filled(const Value& form, int64_t at) const;

  Value script_, guide_, names_;  // what stands behind "$me" and others
  std::vector<Due> due_;
  std::vector<std::pair<std::string, Listener>> heard_;
  Ticker clock_;
};
}  // namespace qel::ui

namespace qel {
inline std::shared_ptr<ui::CGVGServer> GVGServer;
}
