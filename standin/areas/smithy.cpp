// What the smithy takes apart and melts back, the skills that jade raises, and the atlas.
#include "game/Data/CTreasure.h"
#include "standin/Hero.h"
#include "standin/Requests.h"

namespace {
/// What a piece of that level is made of: its material and the copper.
Row contentOf(int64_t entId, int64_t level) {
  const auto& item = data::ItemConfig::of(entId);
  // The key joins level, childType and showvalue: level 3, childType 2 and showvalue 4 look up
  // 3_2_4.
  return tables.takeConfig("config/Data/goods/EquipDestroy", std::to_string(level) + "_" + item.item.text("childType") + "_" + item.equip.text("showvalue"));
}

// Returns the difference between two contents for each piece. With 12 against 2 of the material, 3
// pieces give 30; an empty less takes nothing off.
void giveBack(Player& me, const Row& content, const Row& less, int64_t pieces) {
  me.gain(content["entId"], (content.num("num1") - less.num("num1")) * pieces);
  me.gain(ent::tongbi, (content.num("money") - less.num("money")) * pieces);
}

const Area smithy([] {
  on("EquipDestroy", [](Player& me, const Value& ask) {
    for (auto& one : ask["ids"].items()) {
      // The piece is taken before anything is given, and its own entId, level and count decide
      // what comes back.
      const auto piece = me.take(one["id"], one["num"]);
      giveBack(me, contentOf(piece["entId"].num(), piece["level"].num()), {}, piece["itemCount"].num());
    }
  });
  on("EquipRebirth", [](Player& me, const Value& ask) {
    for (auto& id : ask["ids"].items()) {
      // Melting back takes the whole stack, as its count is read from the bag.
      const auto piece = me.take(id, me.bag[id]["itemCount"]);
      const auto entId = piece["entId"].num(), level = piece["level"].num(), num = piece["itemCount"].num();
      if (level <= 0) throw Refusal(1000);
      // Only what lies above level 0 is returned, since the item itself is given again below.
      giveBack(me, contentOf(entId, level), contentOf(entId, 0), num);
      me.gain(entId, num);
    }
  });
  on("LevelHeroSkill", [](Player& me, const Value& ask) {
    auto& hero = me.heroes[ask["heroId"]];
    const auto skill = tables.takeConfig("config/Data/hero/HeroSkill", hero["skillIds"].at(0));
    // The asked skill must be the hero's present first one and must have a successor, so a
    // repeated request for a skill already raised is refused.
    if (!skill || skill["entId"] != ask["heroskillId"] || !skill.num("nextSkillId")) throw Refusal(1093);
    // The last two digits of the id are held against the stars: at 1 star an id ending in 02 can
    // still be raised, one ending in 03 can't.
    if (skill.num("entId") % 100 >= hero["star"].num() + 2) throw Refusal(1093);
    // Paid before the skill is replaced, so a refused payment leaves the hero unchanged.
    me.pay(skill["switchItemId"], skill.num("switchItemNum"));
    hero.set("skillIds", Value::list({skill["nextSkillId"]}));
    return Value{{"heroId", ask["heroId"]}, {"heroskillId", skill["nextSkillId"]}};
  });
  on("GetUserAtlas", [](Player& me, const Value& ask) {
    Value infos = Value::list();
    for (auto& [color, ids] : atlasOf(me, ask["type"].num())) infos.push({{"type", ask["type"]}, {"color", color}, {"endIdList", Value::list(ids)}});
    return Value{{"type", ask["type"]}, {"infoList", infos}};
  });
});
}  // namespace
