#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/MsgCenter.h"

namespace {
data::CKingData& king() { return *qel::KingData; }

/// Fills an entry of a collection; one that it doesn't hold is left out.
template <class Entries> void parseEntry(const Entries& entries, const Value& key, const Value& body, int number) {
  if (const auto entry = entries.get(key.num())) entry->parse(body, number);
}
}  // namespace

const std::vector<Route>& CMsgCenter::routes() {
  static const std::vector<Route> table = {
      {{10018, 10022, 10026, 10052, 10096, 10522}, [](auto& body, int n) { king().BaseInfoData->parse(body, n); }},
      {{10004}, [](auto& body, int n) { king().BaseInfoData->parse(body["userinfo"]["userInfo"], n); }},
      {{10006}, [](auto& body, int n) { king().BaseInfoData->parse(body["userInfo"], n); }},
      {{10024, 10028}, [](auto& body, int n) { king().BaseInfoData->parse(body["builderinfo"], n); }},
      {{10042, 10044, 10046}, [](auto& body, int n) { king().BaseInfoData->parse(body["res"], n); }},
      {{10156}, [](auto& body, int n) { king().BaseInfoData->autoEvent->parse(body, n); }},
      {{10038}, [](auto& body, int n) { king().BaseInfoData->autoEvent->parse(body["autoBuild"], n); }},
      {{10048}, [](auto& body, int n) { parseEntry(king().BaseInfoData->casBList, body["casBuilder"]["casBuilderId"], body["casBuilder"], n); }},
  };
  return table;
}
