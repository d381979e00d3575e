#include "engine/widgets/CheckBox.h"
#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/MainCity/Bag/CBag.h"
#include "game/Ui/MainCity/Bag/ChangeUserName.h"
#include "game/Ui/MainCity/Builders/CAutoWork.h"
#include "game/Ui/MainCity/Builders/CBuilder.h"
#include "game/Ui/MainCity/CMainCityLayer.h"
#include "game/Ui/MainCity/King/CKingLayer.h"
#include "game/Ui/MainCity/King/CSetLayer.h"
#include "game/Ui/Start/CLoginLayer.h"
#include "road/Road.h"

namespace qel::ui {
/// The city's windows with the stand-in server at the other end.
struct CityRoadTest : Road {
  CityRoadTest() {
    comeToServerChoice();
    EXPECT_TRUE(playerGetsThrough());
    wait();
  }
  void wait(int frames = 60) {
    while (frames-- > 0) frame();
  }
  template <class T> void show(const char* screen, const Value& args = {}) {
    shown<CMainCityLayer>()->show(screen, args);
    ASSERT_TRUE(reach<T>());
    wait();
  }
};

TEST_F(CityRoadTest, TheBuildersKeepTheirOrders) {
  show<CBuilder>("Builder");
  ASSERT_TRUE(walk::tap<CBuilder>("auto_btn"));
  wait();
  ASSERT_TRUE(walk::tap<CAutoWork>("ALLselect_CheckBox"));
  ASSERT_TRUE(walk::tap<CAutoWork>("start_btn"));
  ASSERT_TRUE(until([] { return !isShown<CAutoWork>(); }));
  ASSERT_TRUE(walk::tap<CBuilder>("auto_btn"));
  wait();
  EXPECT_TRUE(dynamic_cast<CheckBox&>(*shown<CAutoWork>()->find("ALLselect_CheckBox")).on());
  shown<CAutoWork>()->remove();
  EXPECT_TRUE(until([] { return dataCenter->takeBuilderInfo(2)->working(); })) << "he has begun by himself";

  ASSERT_TRUE(walk::tap<CBuilder>("try_btn"));
  EXPECT_TRUE(until([] { return dataCenter->takeBuilderInfo(4)->status == 3; }));
}

TEST_F(CityRoadTest, FragmentsBecomeAHeroAndACardANewName) {
  constexpr int kPanFeng = 80001002;
  show<CBag>("Bag");
  ASSERT_TRUE(walk::tap<CBag>("btn_pieces"));
  ASSERT_TRUE(walk::tap<CBag>("btn1"));
  EXPECT_TRUE(until([] { return bool(KingData->heroSets->getHeroDataBySysHeroId(kPanFeng)); })) << toast();
  shown<CBag>()->remove();

  const auto& name = KingData->BaseInfoData->userName;
  const std::string before = name;
  Director::get().running()->add(make<ChangeUserName>());
  wait();
  dynamic_cast<Input&>(*shown<ChangeUserName>()->find("TextField_1")).setText("常山赵子龙");
  ASSERT_TRUE(walk::tap<ChangeUserName>("confirm_btn"));
  EXPECT_TRUE(until([&] { return name.text() == "常山赵子龙" || !toast().empty(); }));
  EXPECT_EQ(name.text(), "常山赵子龙") << toast();
}

TEST_F(CityRoadTest, TheSettingsLeadOutOfTheAccount) {
  show<CSetLayer>("SetLayer");
  ASSERT_TRUE(walk::tap<CSetLayer>("logout_btn"));
  EXPECT_TRUE(reach<CLoginLayer>()) << toast();
}
}  // namespace qel::ui
