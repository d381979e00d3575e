/*
 * Checks the war records that World sets up: a city's war, the events around it, and the campaign
 * of chapters and stages. The tests tell apart bodies that start a record afresh, bodies that
 * patch it, and events that are handed to listeners without being stored.
 */
#include "World.h"

using testing::ElementsAre;
using testing::Key;

namespace data {
struct War : World {};

TEST_F(War, EachCityStartsAfresh) {
  auto& city = *qel::WarData->GVGWarData.CityWar;
  // One number serves as city, fortress and user id, so anything left over from city 1 would show
  // up as a key 1.
  const auto war = [](int id) {
    const auto units = Value::list({{{"userId", id}, {"effects", Value::list({{{"effId", 4}}})}}});
    return Value{{"cityId", id}, {"fortressList", Value::list({{{"id", id}}})}, {"attCamp", {{"units", units}}}};
  };
  city.parse(war(1), 10376);
  // Stays usable after city 2 has replaced the list it came from.
  const auto unit = city.attCamp->units.get(1);
  city.parse(war(2), 10376);
  EXPECT_THAT(city.fortressList, ElementsAre(Key(2)));
  EXPECT_THAT(city.attCamp->units, ElementsAre(Key(2)));
  unit->food = 5;
  // Food and effects are not in this body and must stay, unlike the lists of a city.
  unit->parse({{"armyPercent", 80}});
  EXPECT_TRUE(unit->food == 5 && unit->armyPercent == 80 && unit->effects.size() == 1) << "a participant is changed in place";
}

TEST_F(War, EventsPassThrough) {
  std::vector<Value> heard;
  auto& events = *qel::WarData->GVGMsgDespather;
  events.connect(10408, [&](const Value& body) { heard.push_back(body); });
  events.parse({{"win", 3}}, 10408);
  // Even an empty body reaches the listener, with its number added as MSGID; the next message has
  // another number and does not.
  events.parse({}, 10408);
  events.parse({{"win", 3}}, 10409);
  EXPECT_THAT(heard, ElementsAre(Value{{"win", 3}, {"MSGID", 10408}}, Value{{"MSGID", 10408}}));
  EXPECT_FALSE(events.parsed);
}

TEST_F(War, ChaptersAndStagesAreReplacedAndPatched) {
  auto& risk = *qel::WarData->RiskData;
  const auto chapters = [](Value::List ids) {
    // Turns each plain number of the copied list into the table of a chapter.
    for (auto& id : ids) id = {{"pid", id}, {"totalStar", 3}};
    return Value{{"maxPId", 2}, {"parentList", Value::list(ids)}};
  };
  int fired = 0;
  risk.connect(10396, [&] { fired++; });
  risk.chapterParse(chapters({1, 2, 3}), 10396);
  risk.quanqiaparse({{"npcId", 8}, {"guanQiaList", Value::list({{{"guanQiaId", 101}}})}}, 10398);
  // Chapter 3 is missing now and has to go, but the stages loaded in between are not touched.
  risk.chapterParse(chapters({1, 2}), 10396);
  risk.parse({{"myGiftNum", -1}, {"buyItemList", Value::list({{{"shopItemId", 5}, {"buyNum", 1}}})}}, 10424);
  EXPECT_THAT(risk.parentList, ElementsAre(Key(1), Key(2)));
  EXPECT_THAT(risk.guanQiaList, ElementsAre(Key(101)));
  EXPECT_TRUE(fired == 2 && risk.npcId == 8 && risk.myGiftNum == -1 && risk.buyItemList.get(5)->buyNum == 1);
}
}  // namespace data
