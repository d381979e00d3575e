#pragma once
#include "game/Net/SockMessage.h"

/// What the network needs of the session controller.
class Session {
 public:
  /// The refusal of the last attempt to enter a war, for the war's scene.
  CSockMessage gvgWarEnterErrorMsg;

  /// The link is lost or doesn't come about: decides how to go on.
  virtual void doReconnectLogic() = 0;
  /// An error reply: shows it, acts on it or stays silent. Runs before the handlers of whoever sent the request.
  virtual void doError(const CSockMessage& reply) = 0;

 protected:
  ~Session() = default;
};

namespace qel {
/// The session controller, once there is one.
inline Session* session = nullptr;
}
