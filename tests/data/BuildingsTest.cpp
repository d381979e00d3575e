/*
 * Feeds building lists to the city and checks its events, its order and that buildings keep their
 * objects. A pointer taken after the first message is compared again at the end, so the steps
 * build on one another.
 */
#include "game/Data/CBuildingsData.h"

#include "World.h"
#include "game/config/EntityName.h"

using testing::ElementsAre;

namespace data {
TEST_F(World, BuildingsKeepTheirObjectsAndTellOfEachChange) {
  using namespace qel::config::EntityName;
  hear({"BuildingRefresh", "onTechChanged"});
  auto& city = *qel::KingData->BuildingsData;
  const auto building = [](int id, int kind) { return Value{{"casBuiId", id}, {"buiEntId", kind}, {"finishTime", 5}}; };
  city.parse({{"buiList", Value::list({building(1, tiejiangpu), building(2, guanfu), building(3, tiejiangpu)})}}, 10030);
  EXPECT_EQ(heard().size(), 4u);

  const auto academy = city.buiList[1];
  academy->parse({{"casBuiId", 1}, {"buiEntId", shuyuan}});
  // The first message gave a finish time of 5; this one leaves it out, which clears it.
  EXPECT_FALSE(academy->finishTime.given());
  EXPECT_THAT(heard(), ElementsAre(testing::Pair("BuildingRefresh", Value(shuyuan)), testing::Pair("onTechChanged", Value())));

  // The message names building 4 alone, yet the other three stay, and the list is sorted anew with
  // building 1 under its new kind.
  city.parse({{"buiList", Value::list({building(4, jiuguan)})}}, 10030);
  EXPECT_THAT(city.buildingOrder, ElementsAre(city.buiList[2], city.buiList[4], city.buiList[3], academy)) << "by kind, none lost";
}
}  // namespace data
