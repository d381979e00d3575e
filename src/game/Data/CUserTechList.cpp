#include "game/Data/CUserTechList.h"

#include "game/Tools/UserEventManager.h"

namespace data {
void CUserTechList::add(const Value& body) {
  const auto& told = body.has("tech") ? body["tech"] : body;
  if (!told.has("entId")) return;
  const auto tech = utList.make(told["entId"].num());
  tech->finishTime.reset();  // finished or cancelled, unless the body has a new one
  tech->fill(body, 0);
  onParsed();
}

void CUserTechList::onParsed(int) { qel::eventManager->sendEvent("onTechChanged"); }
}  // namespace data
