// God equipment: pieces that heroes wear and feed, and the chapters in which they are won.
#include "game/Data/CArmPieceInfo.h"
#include "standin/Activities.h"
#include "standin/Hero.h"
#include "standin/KeptFights.h"
#include "standin/Requests.h"

namespace {
// Moves pieces between a player's bag and his heroes' slots, feeds worn pieces, and runs the
// chapters whose challengers drop rewards. A slot is a row of `heroArmPieceList` by `pos`, and an
// `entId` of 0 marks it as empty. The bag calls a piece's level `level` and the slot calls it
// `lv`, so each move translates it. In Chapters, `search` fills `found`, a won fight adds to
// `beaten`, and a later search offers those beaten as rewards for the sweep to collect.
Row kindOf(const Value& entId) { return tables.takeConfig("config/Data/main/armpiece", entId); }
// Rows are named by growth and level, such as "7_3" for `growId` 7 at level 3. A missing row means
// that there is no such level, which is how callers find the highest.
Row levelOf(const Value& entId, int64_t level) {
  return tables.takeConfig("config/Data/main/armpiecelevel", kindOf(entId).text("growId") + "_" + std::to_string(level));
}

/// All experience that a piece has taken, with what a new one is worth.
int64_t worthOf(const Value& entId, int64_t level, int64_t exp) {
  // Level 0 is counted too, as its `needExp` is what a new piece is worth. With 100, 20 and 30 for
  // levels 0 to 2, a piece of level 2 with 10 over is worth 160.
  for (int64_t reached = 0; reached <= level; ++reached) exp += levelOf(entId, reached).num("needExp");
  return exp;
}

void wear(Value& hero, Value slot) {
  // The list is read into rows by `pos`, changed and written back whole.
  Rows slots("pos", hero["heroArmPieceList"]);
  slots.add(std::move(slot));
  hero.set("heroArmPieceList", slots.list());
}
Value wornAt(const Value& hero, int64_t pos) {
  // A slot that was emptied still has its row, so `entId` must be tested along with `pos`.
  for (auto& slot : hero["heroArmPieceList"].items())
    if (slot["pos"].num() == pos && slot["entId"].num()) return slot;
  return {};
}

/// What was in a slot goes back into the bag.
void takeOff(Player& me, Value& hero, int64_t pos) {
  const auto worn = wornAt(hero, pos);
  if (worn.isNothing()) return;
  // A piece with a level or experience needs a row of its own to keep them; an untouched one is
  // gained like any other item.
  if (worn["lv"].num() || worn["exp"].num()) me.pieces.add({{"entId", worn["entId"]}, {"level", worn["lv"]}, {"exp", worn["exp"]}, {"count", 1}});
  else me.gain(worn["entId"]);
  wear(hero, {{"pos", pos}, {"entId", 0}});
}

/// Takes one piece of a stack.
Value takePiece(Player& me, const Value& id) {
  auto& stack = me.pieces[id];
  // Copied before the count falls, since the stack may be removed on the next line. The copy still
  // has the old count, so whoever wears or feeds it counts it as one.
  const auto piece = stack;
  if (raise(stack, "count", -1) <= 0) me.pieces.remove(id);
  return piece;
}

/// What a challenger leaves.
Value drop(Player& me, const Row& risk) {
  Value gifts = Value::list();
  // Only the first number of each group is used, as the pack to open; the gifts of all packs end
  // up in one list.
  for (auto& pack : risk.groups("dropStr"))
    for (auto& gift : me.open(pack[0].num()).items()) gifts.push(gift);
  return gifts;
}

/// Where he stands in the chapters.
struct Chapters {
  std::map<int64_t, Rows> found;  // by chapter, the last search's: {riskId, status}
  std::map<int64_t, std::vector<int64_t>> beaten;
  // These values are for a player with a past; the constructor sets those of a new one.
  int64_t open = 5, yueLi = 6200, usedFree = 2, usedItem = 0;
  int searches = 0;
  KEPT(found, beaten, open, yueLi, usedFree, usedItem, searches)
  static constexpr int64_t kFree = 3;
  static constexpr size_t kPlaces = 8;
  // An open one can be fought, a waiting one leaves his reward to a sweep, and a taken one is done
  // with until another search.
  enum Status { kOpen = 0, kWaits = 1, kTaken = 3 };

  // For a player with a past, `search` must come first, as `at` needs a chapter in `found`. Its
  // first two are then made one waiting and one taken, and both are entered as beaten.
  explicit Chapters(const Player& me) {
    if (!me.hasPast()) open = 1, yueLi = 0, usedFree = 0;
    else search(open, false), at(open, 0).set("status", int(kWaits)), at(open, 1).set("status", int(kTaken)), beaten[open] = {idAt(open, 0), idAt(open, 1)};
  }
  void renew() { usedFree = usedItem = 0; }
  // `place` counts from 0 while the rows count from 1. A chapter that was never searched makes
  // `found.at` throw.
  Value& at(int64_t chapter, int64_t place) { return found.at(chapter)[place + 1]; }
  int64_t idAt(int64_t chapter, int64_t place) { return at(chapter, place)["riskId"].num(); }

  /// How many of the last search weren't fought.
  size_t openIn(int64_t chapter) const {
    const auto last = found.find(chapter);
    return last == found.end() ? 0
                               : size_t(std::count_if(last->second.begin(), last->second.end(), [](auto& one) { return one.second["status"].num() == kOpen; }));
  }
  /// Finds eight, among whom those who weren't fought may stay.
  void search(int64_t chapter, bool keep) {
    // Built apart from `found`, whose old rows are still being read, and put in their place at the
    // end.
    Rows next("place");
    if (const auto last = found.find(chapter); keep && last != found.end())
      for (auto& [place, one] : last->second)
        if (one["status"].num() == kOpen) next.add({{"riskId", one["riskId"]}, {"status", int(kOpen)}});
    const auto risks = tables.takeConfigByProperty("config/Data/main/armpiecerisk", "parentId", chapter);
    ++searches;
    // Each risk is looked at once at most, so a chapter with too few of them yields a shorter list
    // instead of looping on.
    for (size_t i = 0; i < risks.size() && next.size() < kPlaces; ++i) {
      // Each search starts three further on and wraps around: with 20 risks, the first starts at
      // index 3 and the second at 6.
      const auto& risk = risks[(i + size_t(searches) * 3) % risks.size()];
      const auto& known = beaten[chapter];
      const bool again = std::find(known.begin(), known.end(), risk.num("id")) != known.end();  // leaves his reward without a fight
      // One who was kept from the last search isn't listed twice.
      if (!next.find("riskId", risk["id"])) next.add({{"riskId", risk["id"]}, {"status", int(again ? kWaits : kOpen)}});
    }
    found.insert_or_assign(chapter, next);
  }
  Value view(const Player& me, int64_t chapter) {
    Value list = Value::list(), passed = Value::list();
    if (const auto known = found.find(chapter); known != found.end())
      for (auto& [place, one] : known->second) list.push({{"riskId", one["riskId"]}, {"status", one["status"]}});
    for (auto id : beaten[chapter]) passed.push(id);
    return {{"maxParentId", open}, {"currentParentId", chapter}, {"passRiskId", passed},         {"riskInfoList", list},   {"yueLi", yueLi},
            {"maxFreeNum", kFree}, {"usedFreeNum", usedFree},    {"maxItemNum", tokensADay(me)}, {"usedItemNum", usedItem}};
  }
};

const Area godPieces([] {
  atMidnight(&Chapters::renew);
  on("GetArmPieceInBag", [](Player& me, const Value&) { return Value{{"infoList", me.pieces.list()}}; });
  on("PutOnArmPiece", [](Player& me, const Value& ask) {
    auto& hero = me.heroes[ask["heroId"]];
    const auto piece = takePiece(me, ask["armpieceId"]);
    // The slot follows from the kind of piece, not from the request.
    const auto pos = kindOf(piece["entId"]).num("pos");
    // Before the new piece is worn, or the old one would be overwritten instead of going back to
    // the bag.
    takeOff(me, hero, pos);
    wear(hero, {{"id", piece["id"]}, {"pos", pos}, {"entId", piece["entId"]}, {"exp", piece["exp"]}, {"lv", piece["level"]}, {"count", 1}});
  });
  on("TakeOffArmPiece", [](Player& me, const Value& ask) { takeOff(me, me.heroes[ask["heroId"]], ask["pos"].num()); });
  on("LvArmPiece", [](Player& me, const Value& ask) {
    constexpr int64_t kShort = 1452, kHighest = 1093;
    auto& hero = me.heroes[ask["heroId"]];
    auto worn = wornAt(hero, ask["pos"].num());
    if (worn.isNothing()) throw Refusal(1000);
    // Starts below zero by what the piece already has. With 20 experience and 100 and 150 still
    // needed for the last two levels, 230 is missing.
    int64_t gained = 0, worth = 0, missing = -worn["exp"].num();  // to its last level
    for (auto level = worn["lv"].num() + 1; const Row next = levelOf(worn["entId"], level); ++level) missing += next.num("needExp");
    for (auto& cost : ask["costList"].items()) {
      auto num = std::max<int64_t>(1, cost["num"].num());
      if (cost["costType"].num() == 2) {
        const auto each = tables.takeConfig("config/Data/main/armpiecespecial", cost["armpieceId"]).num("exp");
        // Rounded up, so the last item may overshoot: 230 missing at 100 each takes (230 + 99) /
        // 100 = 3 items. Once enough is gained, it takes none.
        if (each) num = std::min(num, std::max<int64_t>(0, (missing - gained + each - 1) / each));  // what is too much stays in the bag
        const auto exp = num * each;
        me.pay(cost["armpieceId"], num, kShort);
        gained += exp, worth += exp;
      } else {
        const auto piece = takePiece(me, cost["armpieceId"]);
        // A fed piece passes on all the experience put into it, but the coins are reckoned on its
        // `defaultExp` alone, so earlier feeding isn't charged again.
        gained += worthOf(piece["entId"], piece["level"].num(), piece["exp"].num());
        worth += kindOf(piece["entId"]).num("defaultExp");
      }
    }
    me.pay(ent::tongbi, worth * tables.getSysParaValue("ARM_PIECE_LEVEL_COIN_RATE").num(), kShort);
    if (!levelOf(worn["entId"], worn["lv"].num() + 1)) throw Refusal(kHighest);
    raise(worn, "exp", gained);
    // One feeding can raise several levels: 270 experience against needs of 100 and 150 gives two
    // levels and leaves 20.
    for (Row next; (next = levelOf(worn["entId"], worn["lv"].num() + 1)) && next.num("needExp") <= worn["exp"].num();) {
      raise(worn, "exp", -next.num("needExp"));
      raise(worn, "lv", 1);
    }
    // At the highest level there is nothing left to fill, so the remainder is dropped.
    if (!levelOf(worn["entId"], worn["lv"].num() + 1)) worn.set("exp", 0);
    // `worn` is a copy, so without this the hero would keep the old level.
    wear(hero, worn);
  });

  on("GetArmPieceParentView", [](Player& me, const Value& ask) {
    auto& chapters = me.of<Chapters>();
    const auto chapter = ask["parentId"].num();
    // Anything below 1 shows the furthest open chapter, and a chapter beyond that is brought back
    // to it.
    return chapters.view(me, chapter < 1 ? chapters.open : std::min(chapter, chapters.open));
  });
  on("ArmPieceRiskSearch", [](Player& me, const Value& ask) {
    auto& chapters = me.of<Chapters>();
    const auto chapter = ask["parentId"].num();
    // Keeping eight who weren't fought leaves no place for anybody new, so the search would be
    // spent for nothing.
    if (ask["keep"].truthy() && chapters.openIn(chapter) == Chapters::kPlaces) throw Refusal("八位名将均未挑战，无法继续寻访！");
    if (chapters.usedFree < Chapters::kFree) {
      ++chapters.usedFree;
    } else {
      const auto prices = tables.takeConfig("config/Data/main/SysPara", "ARMPIECE_RISK_SEARCH_ITEM_NUM").ids("paraValue");
      if (chapters.usedItem >= tokensADay(me)) throw Refusal("今日寻访次数已用尽!");
      // The first paid search of a day costs the first number of the list, and those past its end
      // cost 1.
      me.pay(ent::pozhenling, size_t(chapters.usedItem) < prices.size() ? prices[size_t(chapters.usedItem)] : 1);
      ++chapters.usedItem;
    }
    chapters.search(chapter, ask["keep"].truthy());
    return chapters.view(me, chapter);
  });
  on("ArmPieceRiskSweep", [](Player& me, const Value& ask) {
    auto& chapters = me.of<Chapters>();
    Value awards = Value::list();
    for (auto& [place, one] : chapters.found.at(ask["parentId"].num())) {
      // Without `pos`, everyone who waits is swept; with it, only the one at that place.
      if (one["status"].num() != Chapters::kWaits || (ask.has("pos") && ask["pos"].num() != place)) continue;
      awards.push({{"riskId", one["riskId"]}, {"rwdList", drop(me, tables.takeConfig("config/Data/main/armpiecerisk", one["riskId"]))}});
      one.set("status", int(Chapters::kTaken));
    }
    if (!awards.size()) throw Refusal(1000);
    return Value{{"posAwardList", awards}};
  });
  on("ArmPieceParentRiskPk", [](Player& me, const Value& ask) {
    constexpr int kType = 108;
    auto& chapters = me.of<Chapters>();
    const auto chapter = ask["parentId"].num();
    if (!chapters.found.count(chapter)) throw Refusal(1000);
    auto& one = chapters.found.at(chapter)[ask["pos"]];
    if (one["status"].num() != Chapters::kOpen) throw Refusal(1000);
    const auto risk = tables.takeConfig("config/Data/main/armpiecerisk", one["riskId"]);
    const auto [record, won] = fightNpc(me, npcLineUp(risk.num("npcId")));
    Value awards = Value::list();
    // After a defeat he stays open and can be fought again; the fight is kept either way.
    if (won) {
      one.set("status", int(Chapters::kTaken));
      // No id gets in twice, because `search` never offers somebody beaten as open.
      chapters.beaten[chapter].push_back(risk.num("id"));
      chapters.yueLi += risk.num("addYueLi");
      const auto next = tables.takeConfig("config/Data/main/armpieceparentrisk", chapters.open + 1);
      // `yueLi` is compared and not spent, and one victory opens one chapter at most.
      if (next && chapters.yueLi >= next.num("needYueLi")) ++chapters.open;
      awards = drop(me, risk);
    }
    return Value{{"combatId", keepFight(me.world, record, kType)}, {"win", won}, {"rwd", {{"awardList", awards}}}};
  });
  on("GetFinishRiskId", [](Player& me, const Value& ask) {
    Value ids = Value::list();
    for (auto id : me.of<Chapters>().beaten[ask["parentId"].num()]) ids.push(id);
    return Value{{"riskIdList", ids}};
  });
});
}  // namespace

void takeOffPieces(Player& me, Value& hero) {
  // The list is held in `worn` during the loop, because `takeOff` replaces the hero's own with
  // each piece.
  for (const Value worn = hero["heroArmPieceList"]; auto& slot : worn.items()) takeOff(me, hero, slot["pos"].num());
}
