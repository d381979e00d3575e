#include "game/Ui/War/CGVGServer.h"

#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Json.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Scenes.h"
#include "game/Net/MessageManager.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CWorldMapGVGGuide.h"

namespace qel::ui {
namespace {
constexpr int64_t kBlow = 444;  // milliseconds from one to the next, of a siege and of those who set out in a row
constexpr int64_t kPanFeng = 10002;

Ref<CGVGCombat> battle() { return opened<CGVGCombat>(*Director::get().running()); }
void showMap() {
  if (const auto scene = battle(); scene && !opened<CWorldMapGVGGuide>(*scene)) scene->add(::make<CWorldMapGVGGuide>());
}
void closeMap() {
  if (const auto scene = battle())
    if (const auto map = opened<CWorldMapGVGGuide>(*scene)) map->remove();
}
void mark(const std::string& picture) {
  if (const auto soldier = GVGCommander ? GVGCommander->getSoldierByUserid(kPanFeng) : nullptr) soldier->setMarker(picture);
}

/// A table with the fields of both; those of the second hold.
Value joined(Value one, const Value& other) {
  for (auto& [name, value] : other.fields()) one.set(name.text(), value);
  return one;
}
}  // namespace

CGVGServer::CGVGServer() : script_(fromJson(Files::read("config/warGuide.json").value_or(""), "the war's lesson")) {
  const auto& me = *KingData->BaseInfoData;
  guide_ = script_["countries"][std::to_string(me.countryId)];
  names_ = {{"$me", me.userId.value()},         {"$name", me.userName.text()},     {"$icon", me.icon.text()},
            {"$country", me.countryId.value()}, {"$city", guide_["attackCityId"]}, {"$enemy", guide_["attackCountryId"]}};
  const auto hear = [this](const char* event, const Listener& listener) { heard_.emplace_back(event, eventManager->listen(event, listener)); };
  for (const char* episode : {"gvgCommanderInitFinish", "GVGGuidePanFengAttack", "GVGGuideAnemyAppear", "GVGGuideAnemyAttack"})
    hear(episode, [this, episode] { play(episode); });
  for (const char* event : {"GVGGuideCreateWorldMap", "GVGGuideShowWorldMap"}) hear(event, showMap);
  hear("GVGGuideScroll", [](const Value& percent) {
    if (GVGCommander) GVGCommander->map().scrollTo(float(percent.real()));
  });
  hear("GVGGuideCloseWorldMap", [] {
    closeMap();
    mark("WW_player_head_bkg_col.png");
  });
  hear("GVGGuideComplete", [] { SceneManager->replaceSceneWithLoading(SceneId::Main_City); });
  clock_ = updater->continue_([this](int64_t now) { pass(now); }, 5);
  messageManager->warGuide = [this](const CSockMessage& request) { recieveMsg(request); };
}

CGVGServer::~CGVGServer() {
  messageManager->warGuide = nullptr;
  updater->remove(clock_);
  for (auto& [event, listener] : heard_) eventManager->ignore(event, listener);
}

void CGVGServer::recieveMsg(const CSockMessage& request) {
  if (request.name == "WarEnter" || request.name == "Move") play(request.name, request.body);
}

void CGVGServer::pass(int64_t now) {
  for (size_t i = 0; i < due_.size();) {
    if (due_[i].at > now) {
      i++;
      continue;
    }
    const auto run = std::move(due_[i].run);
    due_.erase(due_.begin() + long(i));
    run();
  }
}

/// "$me" and the like get their values, "now+2000" is a time that long after the step.
Value CGVGServer::filled(const Value& form, int64_t at) const {
  if (form.isList()) {
    Value::List list;
    for (auto& item : form.items()) list.push_back(filled(item, at));
    return Value::list(list);
  }
  if (form.isTable()) {
    Value table = Value::table();
    for (auto& [name, value] : form.fields()) table.set(name.text(), filled(value, at));
    return table;
  }
  const std::string& text = form.text();
  if (text.starts_with("now+")) return at + Value(text.substr(4)).num();
  return text.starts_with("$") ? names_[text] : form;
}

void CGVGServer::play(const std::string& episode, const Value& request) {
  names_.set("$from", request["fromId"]);
  names_.set("$to", request["to"]);
  for (auto& one : script_[episode].items()) step(one, Tools->getTime() + one["at"].num());
}

void CGVGServer::step(const Value& step, int64_t at) {
  const auto each = [&](const char* name, const char* kind, int64_t apart, const Value& more) {
    for (int64_t id = step["ids"].at(0).num(), last = step["ids"].at(1).num(), then = at; id <= last; id++, then += apart)
      send(name, joined(joined(more, step[kind]), Value{{"userId", id}}), then);
  };
  if (step.has("send")) send(step["send"].text(), step["body"], at);
  else if (step.has("duels")) duels(step, at);
  else if (step.has("siege")) siege(step, at);
  else if (step.has("units")) each("WarUnit", "units", 0, script_["unit"]);
  else if (step.has("arrivals")) each("ArriveMsg", "arrivals", 0, Value::table());
  else if (step.has("marches")) each("MoveMsg", "marches", kBlow, Value{{"moveEndDttm", "now+2000"}});
  else if (step.has("toast")) CSystemTips::create(step["toast"].text());
  else if (step.has("marker")) due_.push_back({at, [picture = step["marker"].text()] { mark(picture); }});
}

/// Somebody beats all of these in a row.
void CGVGServer::duels(const Value& step, int64_t at) {
  constexpr int64_t kFortress = 5;
  const Value& winner = step["duels"];
  Value::List losers, records;
  const auto& ids = step["against"].items();
  for (size_t i = 0; i < ids.size(); i++) {
    const Value name = step.has("names") ? step["names"].at(i) : Value("霍峻");
    losers.push_back(
        Value{{"userId", ids[i]}, {"group", 3 - winner["group"].num()}, {"fortressId", 1}, {"armyPercent", 100}, {"tiNeng", 100}, {"reliveCd", "now+2000"}});
    records.push_back(Value{
        {"atkUserId", winner["userId"]},
        {"atkUserName", winner["userName"]},
        {"atkCountryId", winner["countryId"]},
        {"atkArmyPercent", winner["armyPercent"]},
        {"defUserId", ids[i]},
        {"defUserName", name},
        {"defArmyPercent", 100},
        {"winUserId", winner["userId"]}});
  }
  const Value unit{{"userId", winner["userId"]}, {"group", winner["group"]}, {"armyPercent", winner["armyPercent"]}, {"tiNeng", 100}};
  send("ContinueCombatMsg", {{"fortressId", kFortress}, {"atkUnit", unit}, {"defUnits", Value::list(losers)}, {"records", Value::list(records)}}, at);
}

/// A fortress loses its strength blow by blow, then changes hands.
void CGVGServer::siege(const Value& step, int64_t at) {
  const Value& end = step["siege"];
  int64_t hp = end["hp"].num();
  for (; (hp -= std::max<int64_t>(1, step["step"].num())) > 0; at += kBlow) send("FortressHpMsg", {{"fortressId", end["fortressId"]}, {"hp", hp}}, at);
  send("FortressChangeMsg", end, at);
}

void CGVGServer::send(const std::string& name, const Value& body, int64_t at) {
  due_.push_back({at, [name, body = filled(body, at)] {
    CSockMessage message(name, body);
    if (message.complete(messageManager->protocol())) messageManager->onMessage(message);
  }});
}
}  // namespace qel::ui
