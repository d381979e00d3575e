#include "game/Tools/MsgCenter.h"

const std::vector<Route>& CMsgCenter::routes() {
  static const std::vector<Route> table = {
  };
  return table;
}
