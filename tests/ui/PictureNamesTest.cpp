/*
 * Checks the picture names that `CResHelper` gives for countries, items, heroes and heads, above
 * all what it answers for ids it doesn't know. The cases compare names, which needs no loaded
 * picture. One case writes a small sheet into a temporary folder to see that asking for a hero's
 * card also loads it.
 */
#include <fstream>

#include "StartUp.h"
#include "engine/Files.h"
#include "engine/Frames.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "support/Stage.h"
#include "support/TempDir.h"

/// The look-ups of picture names, while no picture is loaded but those that a test writes.
struct PictureNames : Stage {
  TempDir folder;
  CResHelper& names = *qel::resHelper;
  // Puts the folder among the searched ones before a case runs, so a sheet written later is found
  // by its name alone.
  PictureNames() { Files::addSearchPath(folder.path, true); }
  ~PictureNames() override {
    // Loaded frames and search paths outlive the fixture, so both are reset here. This body runs
    // before `folder` is destroyed.
    frames::unload("hero_card_pvr_1");
    setSearchPaths(false);
  }
  void write(const std::string& sheet, const std::string& frame) {
    // The stream is a temporary and closes at the end of the statement, so the file is complete
    // when `write` returns.
    std::ofstream(folder.path + sheet + ".frames") << "tile " << frame << " 8 8 tile #ffffff\n";
  }
};

TEST_F(PictureNames, FixedNamesAndWhatStandsInForThem) {
  // Each look-up has its own rule for values off its range, so they can't share one: country 7
  // gets the wu picture as an icon but the npc one for a fief, and star 0 takes the frame of star
  // 1.
  const std::pair<std::string, std::string> cases[] = {
      {names.getCountryIconById(2), "comm_country_wei.png"},
      {names.getCountryIconById(7), "comm_country_wu.png"},
      {names.getFiefCountryIcon(7), "comm_fief_npc.png"},
      {names.getGovCountryBkgById(5), "gz_yuan_001.png"},
      {names.getGovCountryBkgById(7), ""},
      {names.getItemColorPic(0), "comm_wupin_n_off.png"},
      {names.getItemColorPic(1), ""},
      {names.getItemColorPic(7), "comm_wupin_n_7.png"},
      {names.getItemColorPic72(0), "comm_juese_jd_2.png"},
      {names.getHeroKaPaiBkgIconByEvaluate(8), "kapai_bg_2.png"},
      {names.getGoeNpcHeadBkgByStar(0), "main_hero_godEquip_kuang1.png"},
      {names.getGoeNpcHeadBkgByStar(6), "main_hero_godEquip_kuang6.png"},
      {names.getGoeBtnBkgByPos(0), "comm2_godEquip_BG_0_0.png"},
      {names.getBuffPic(3), "skill_icon_id12010011.png"},
      {names.getGemDefaultBkgIconByPos(7), "comm_heroEquip_huizhang.png"},
  };
  for (auto& [name, expected] : cases) EXPECT_EQ(name, expected);
  // Indexed by star: 1 and 2 share a colour, as do 3 and 4, while 0 and 5 have their own.
  const Color starColors[] = {{255, 255, 255}, {29, 151, 255}, {29, 151, 255}, {161, 74, 251}, {161, 74, 251}, {250, 141, 81}};
  for (int star = 0; star < 6; star++) EXPECT_EQ(names.getGoeRgbByStar(star), starColors[star]) << star;
}

TEST_F(PictureNames, OfAnUnknownIdIsThePictureInItsPlace) {
  EXPECT_EQ(names.getItemByEntityId(1), "item_icon_id30010001.png");
  EXPECT_EQ(names.getArmyTypeIconBySysHeroId(1), "wujiang_bz_01.png");
  EXPECT_EQ(names.getHeroRoundIcon(), "hero_head_lvqiling_2.png");
  EXPECT_EQ(names.getHeroCardIcon(1), "wenpin_1.png");
  EXPECT_EQ(names.getCountryIconByIdFief(99), "comm_fief_wu.png");
  EXPECT_EQ(names.getCountryIconByIdFief(6), "");  // a neutral country has none
}

TEST_F(PictureNames, HeadsByTheirIconId) {
  // The expected names are read from the same config row, so the case survives a change of
  // pictures there.
  const auto icons = qel::Tools->takeConfig("config/Data/main/icontemplate", 2);
  EXPECT_EQ(names.getHeadPic("2"), icons.text("icon") + ".png");
  EXPECT_EQ(names.getHeadPic("GVG_GUIDE_DIAOCHAN"), "linshi_touxiang_4.png");
  // This guide has a head of its own but no rectangular one, and falls back to that of icon 1.
  EXPECT_EQ(names.getHeadRectPic("GVG_GUIDE_DIAOCHAN"), names.getHeadRectPic("1"));
  // A reference into the shared king data: assigning to it changes what the `getMy...` look-ups
  // read.
  auto& icon = qel::KingData->BaseInfoData->icon;
  icon = "2";
  EXPECT_EQ(names.getMyHeadRectPic(), icons.text("icon2") + ".png");
  // The two look-ups part here: the rectangular head falls back to a fixed picture, the plain one
  // to the head of icon 1.
  icon = "no such head";
  EXPECT_EQ(names.getMyHeadRectPic(), "kinghead_0_5.png");
  EXPECT_EQ(names.getMyHeadPic(), names.getHeadPic("1"));
}

TEST_F(PictureNames, AHeroCardLoadsItsSheet) {
  write("hero_card_pvr_1", "jiangqin_1.png");
  // Shows that the frame isn't there beforehand, so finding it below proves that the look-up
  // loaded the sheet.
  EXPECT_FALSE(frames::find("jiangqin_1.png"));
  EXPECT_EQ(names.getHeroCardIcon(80001001), "jiangqin_1.png");
  EXPECT_TRUE(frames::find("jiangqin_1.png"));
}

TEST_F(PictureNames, AComputerPlayersHeroLooksLikeHisModel) {
  // Picks a computer player's hero modelled on 80001001. His own `Id` differs from the model's, so
  // equal skeletons mean that the look-up went through `sysHeroId`.
  const auto npc = qel::Tools->takeConfigByProperty("config/Data/battle/NPCHero", "sysHeroId", 80001001).at(0);
  EXPECT_EQ(names.getSkeletonPathByEntityId(npc.num("Id")).json, names.getSkeletonPathByEntityId(80001001).json);
  EXPECT_EQ(names.getAttackEffectInfo(npc.num("Id")).jsonFile, "effect_plist/heroSkillPuTongGongJi.json");
  EXPECT_EQ(names.getSkeletonPathByEntityId(80990001).json, names.getSkeletonPathByEntityId(80001001).json) << "one whom nobody knows, like a soldier";
}
