#pragma once
#include <memory>

#include "game/SDK/ChannelSdkAdapter.h"

namespace qel {
/// The adapter of this build's channel; nothing on the game's own channels.
inline std::shared_ptr<sdk::ChannelSdkAdapter> channelSdk;

namespace sdk {
/// Makes the adapters of this build's channel and puts them behind what session controller, records and screens ask for.
void joinChannels();
/// Pays with WeChat for the server's reply to "InitiateWeiXinReg"; `errCode` 0 is success.
void payWithWeixin(const Value& order, const std::function<void(const Value& result)>& done);
/// Ends them.
void dropChannels();
/// That adapter if it is of this class, or nothing.
template <class T> std::shared_ptr<T> adapter() { return std::dynamic_pointer_cast<T>(channelSdk); }
}  // namespace sdk
}  // namespace qel
