#pragma once
#include "game/SDK/Service.h"
#include "game/Tools/Table.h"

namespace qel::sdk {
/// The order of a purchase in the field names of that channel's service: from the server's reply to "InitiateClientRecharge"
/// and the goods' row. `last` is the result of the service's last login.
Value orderFor(const std::string& channel, const Value& reply, const Row& goods, const Value& last = {});
}  // namespace qel::sdk
