// How far the new-player guide has led somebody.
#include "standin/Deeds.h"
#include "standin/Requests.h"

namespace {
constexpr int64_t kGodPiece = 3;  // `type`, the peerless one at king level 25
constexpr int64_t kCity = 2;      // the step with which the city's first chapter begins

/// True once: an introduction that was broken off is shown again.
bool isFirst(Player& me, const char* award) {
  auto& deeds = me.of<Deeds>();
  if (deeds.inAll(award)) return false;
  deeds.count(award);
  return true;
}

/// What the first contest brings: books with which he learns how heroes are taught.
void award(Player& me) {
  if (!isFirst(me, "GuideAward")) return;
  me.gain(ent::jingyanshu1, 10);
  me.gain(ent::jingyanshu2, 4);
}

/// What his first fight brings: a rank that lets them learn. Until then he counts as a beginner, whom others cheer.
void promote(Player& me) {
  if (isFirst(me, "GuideRank")) me.gain("honor", 172);
}

const Area guide([] {
  on("SetGuideStep", [](Player& me, const Value& ask) {
    me.user.set("stepId", ask["guideStepId"]);
    if (ask["guideStepId"].num() == kCity) award(me);  // also for whoever never saw the introduction's end
    if (ask["guideStepId"].num() == kCity + 1) promote(me);
  });
  on("UserGuideSmallSetp", [](Player&, const Value&) {});
  on("GainGuideItem", [](Player& me, const Value& ask) {
    if (ask["type"].num() != kGodPiece) return award(me);
    if (me.user["usrLv"].num() < 25 || me.user["freeArmpieceStatus"].num()) throw Refusal(1000);
    me.gain(35101033);
    me.user.set("freeArmpieceStatus", 1);
  });
  atBegin([](Player& me) {
    if (me.choice("as").text() != "newcomer" || !me.user["maxSceneId_1"].num()) return;
    const auto stamina = me.user["hpPoint"];
    award(me), promote(me);  // he was led until there
    me.user.set("hpPoint", stamina);
  });
});
}  // namespace
