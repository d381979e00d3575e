/*
 * Lists the textures that each change of scene loads and frees, and those that single screens
 * need. Short texts of words are turned into file names, joined into groups such as city, world,
 * combat, war and mine, and put together in a map from keys like "2to4" to a way and two lists.
 * The lists depend on memory: with enough of it the city and the common group hold far more, while
 * a device short of it loads groups for single screens through `moduleTextures`.
 */
#include "game/Tools/SceneTextures.h"

#include <set>

#include "game/Tools/TextTools.h"

namespace qel {
namespace {
using Names = std::vector<std::string>;

/// The words of a text, as picture files unless they have an ending, in a folder or behind a common beginning.
Names files(const std::string& words, const std::string& before = "") {
  Names names = TextTools::split(words, " ");
  // The ending is decided by the word alone, before the folder is added. "entries" becomes
  // "entries.png", "hero_head_pvr.pvr.ccz" stays as it is, and "lv_2" behind
  // "createRole_map/createRole_country_" gives "createRole_map/createRole_country_lv_2.png". A
  // word with any dot in it gets no ending, so other formats must be written out in full.
  for (auto& name : names) name = before + name + (name.find('.') == name.npos ? ".png" : "");
  return names;
}

// Takes the first list by value, so shared lists such as `soldiers()` or `city` stay unchanged
// when something is added to them. Order and duplicates are kept.
Names operator+(Names first, const Names& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

Names numbered(const std::string& before, int count, const std::string& after) {
  Names names;
  // Counts from 1 up to and including `count`, without leading zeros: 21 cities run from
  // "city_1.png" to "city_21.png". A caller that needs a zero puts it into `before`, which works
  // up to 9.
  for (int i = 1; i <= count; i++) names.push_back(before + std::to_string(i) + after);
  return names;
}

const Names& soldiers() {
  static const Names names =
      files("BuBing BuBing2 BuBing3 GongBing GongBing2 GongBing3 MouShi MouShi2 MouShi3 QiBing QiBing2 QiBing3 QiBing4", "skeleton/heroModelMatrix");
  // The beginning has no slash at its end, so the names run together, as in
  // "skeleton/heroModelMatrixBuBing.png".
  return names;
}

const Names& heroes() {
  static const Names names = files("ganning guanyu guanyu2 lvqiling taishici zhangliao zhangliao2 zhaoyun zhouyu", "skeleton/");
  return names;
}

Names commonRes(bool enoughMemory) {
  const Names icons = files(
      "hero_head_pvr.pvr.ccz item_icon_pvr.pvr.ccz godEquip_icon.pvr.ccz skill_icon_pvr.pvr.ccz tech_icon_pvr.pvr.ccz flag_pvr.pvr.ccz "
      "kinghead_pvr.pvr.ccz renwu_icon_pvr.pvr.ccz entries riches activities comm_1 comm_2 comm_3 comm_4 comm common9 title_words");
  // Soldiers and heroes are left out here; the groups in `moduleTextures` bring them in for the
  // screens that show them.
  if (!enoughMemory) return files("hero_head_2_pvr.pvr.ccz hero_head_1_pvr.pvr.ccz") + icons;
  return files("hero_head_2_pvr.pvr.ccz") + icons + soldiers() + heroes() + files("UI_JuanZhou hanhualihua", "effect_plist/");
}

Names mainCityRes(bool enoughMemory) {
  const Names buildings =
      files("bunkhouse_1 drill_ground_1 market_1 MysteryShop_1 new_pub_1 official_building_1 sawmill_1 school_1 smithy_1 tower_1 wall_1", "buildings/");
  // Only what the city itself shows. Sheets such as main_bag and main_hero come with their screens
  // instead; with enough memory they are in the list below, because `doTextrueByTypeAndModuleName`
  // does nothing there.
  if (!enoughMemory) return files("main_city_bkg main_SceneUI mainSceneUI_effect PVErisk bkg_pvr") + buildings + files("buildings/wall_door_1");
  return files(
             "main_city_bkg_frame.jpg bkg_pvr main_bag main_hero main_pub main_SceneUI main_smithy main_smithy_1 HD HD_pic HD_pic_1 pub_bkg "
             "PVERiskMap/map_01 PVERiskMap/map_02 PVERiskMap/map_03 PVERiskMap/map_04 PVErisk PVErisk_chapter_pic.pvr.ccz PVERisk_bkg "
             "PVErisk_chapter_select PVERisk_chapterMap_bkg PVERisk_chapterSelect_bkg PVETower_bkg_1 PVETower_bkg_2 PVEtower_top PVEtower "
             "PVEtower1 PVEtower2 main_pvp_bkg wujiang_bkg main_pub_bkg main_shop_discountNum") +
         buildings +
         files(
             "buildings/limit_shop_1 buildings/Tipman_1 mainSceneUI_effect_1 mainSceneUI_effect_2 mainSceneUI_effect zhuCheng_ZhanYiChengMen "
             "zhuCheng_ZhanYiChengMen2 UI_ZhanYiXuanZe Wujiang_Wujiangliuguang Wujiang_Wujiangpeiyangxingtu DailyHD_pic fighting "
             "effect_plist/UI_PVERisk");
}
}  // namespace

std::map<std::string, SceneTransition> sceneTransitions(bool enoughMemory) {
  // `common` is loaded only on the ways out of scene 1 and is in no list of what is freed, so it
  // stays through all later changes.
  const Names common = commonRes(enoughMemory), city = mainCityRes(enoughMemory);
  // No way loads these seven maps. They are in the lists for leaving the city and a combat, which
  // free whatever was loaded in between.
  const Names maps = numbered("fighting_Map_jpg/fighting_map", 7, ".jpg");
  const Names login = files("createRole createRole_1 creatRole_mapbkg login update_QelGame_logo_tolvane") +
                      files("lv_2 shu_2 wei_2 wu_2 yuan_2", "createRole_map/createRole_country_");
  const Names world =
      files(
          "WW_Apply_bkg WW_bigMap_ALL WW_newBigMap WW_bigMap WW_comm WW_fiefALL_bkg.jpg WW_G WW_mapeffect DaDiTuXuanZhong "
          "jiaozhantexiao WorldWar_5 WorldWar_3") +
      numbered("WorldWar_4/city_", 21, ".png");
  const Names combat = files(
      "fighting fighting_DuangNum fighting_greenNum fighting_redNum fighting_shuzi skill_name_pic_1 skill_name_pic_2 "
      "skill_name_pic_3 skill_name_pic_4 skill_name JianTouTeXiao fighting_bkg");
  const Names war = files(
      "WorldWar_1 WorldWar_2 WorldWar_3 WorldWar WorldWar_fighting_bkg_frame.jpg WorldWar_ck_shuzi WW_comm GVG_G_bkg GVG_G "
      "guozhan_jiantagongji guozhan_judiankeyidong GuoZhan_maisuitexiao GuoZhan_ZhongYangPingYuan GVGSoldierDaoDunBing "
      "GVGSoldierGongCheng GVGSoldierQiBing GVGSoldierQiBing2 GVGSoldierZiZhongYing WW_booom");
  const Names mine =
      files(
          "WW_G Golden GVG_G_bkg GVG_G tileMaps/gold tileMaps/gold_minimap tileMaps/gold_minimap24 BigMapMarchFief jinkuang_buff "
          "jinkuang_chongtu jinkuang_lingdibaohu jinkuang_xinshoubaohu jinkuang_zhandou jinkuang") +
      files("mazeibaoxiang mazeitexiao goldMine_Worker_Skeleton JinKuang_JinKuangXieZai", "effect_plist/");
  // What screens load besides is freed with the scene they belong to.
  const Names leaveCity =
      city +
      files(
          "neizheng_VIPdianjishiyong ShenMiShangDian shouchong UI_ChengZhangJiJin UI_ChongJiNaHaoLi UI_huanraoguang UI_KaiZhan "
          "UI_tiaozhan UI_ZhanLiTiSheng UI_ZhanYiBaoXiang UI_ZhanYiMuBiao Wujiang_Shengxingchenggong "
          "Wujiang_Shengxingchenggong2 Wujiang_Shengxingchenggong3 Wujiang_Shengxingchenggong4 zhuCheng_ChengChiShenJi",
          "effect_plist/") +
      maps;
  // Holds more than `combat`: an effect loaded during a battle has to be named here to be freed
  // with it, as "2to3" and the other ways into a combat don't load it.
  const Names leaveCombat =
      combat +
      files(
          "ChengShengZhuiJi ChengShengZhuiJi2 ChengShengZhuiJi3 ChenMo ChongZheng ChuanYunQiangNu FengJuanCanYun FengJuanCanYun2 GangLie "
          "GongJiTiShi HengSaoQianJun HuiChun HunLuan HuoShaoLianYing HuoShaoLianYing2 HuoShaoLianYing3 JianYuFenFei JianYuFenFei2 JianYuFenFei3 "
          "JiuTianLuoLei JiuTianLuoLei2 JiuTianLuoLei3 LingQiao LongXingHuBu LongXingHuBu2 LongXingHuBu3 LongXingHuBu4 PoFuChenZhou PoJia "
          "PuTongGongJi QiaoZhanAttack QiaoZhanDefence QuSanSheJi RuoDianDongXi ShengShou ShiPoJingTian TongChongDiKai TongChongDiKai2 "
          "WuShenYingHunAttack WuShenYingHunDefence WuShuang XueZhan YeMuQiXi YiShiErNiao YiShiErNiao2 YongGuanSanJun YongGuanSanJun2 "
          "YueZhanYueYong YuXue ZhengJunDaiFa ZhengJunDaiFa2 ZhiMang ZhiMingWuDu ZhiMingWuDu2 ZhongJi",
          "effect_plist/heroSkill") +
      files("effect_plist/heorSkillShenBing") + maps + files("WW_booom");
  using enum SceneWay;
  // clang-format off
  return {
      {"1to2", {Enter, common + city, login}},  {"1to4", {Enter, common + world, login}}, {"1to5", {Replace, common + war, login}},
      {"2to3", {Push, combat, leaveCity}},      {"2to4", {Push, world, leaveCity}},       {"2to5", {Push, war, leaveCity}},
      {"2to7", {Push, mine, leaveCity}},        {"3to2", {Pop, city, leaveCombat}},       {"3to4", {Pop, world, leaveCombat}},
      {"3to5", {Replace, war, leaveCombat}},    {"3to7", {Replace, mine, leaveCombat}},   {"4to2", {Return, city, world + login}},
      {"4to3", {Push, combat, world + login}},  {"4to5", {Push, war, world}},             {"4to7", {Push, mine, world}},
      {"5to2", {Pop, city, war}},               {"5to3", {Replace, combat, war}},         {"5to4", {Return, world, war}},
      {"7to2", {Pop, city, mine}},              {"7to3", {Replace, combat, mine}},        {"7to4", {Return, world, mine}},
      {"7to7", {Replace, mine, mine}},          {"5to7", {Replace, mine, war}},           {"7to5", {Replace, war, mine}},
  };
  // clang-format on
}

const std::vector<std::string>& sheetsOfScreens() {
  // The words have no ending here, so item_icon_pvr becomes "item_icon_pvr.png", while the common
  // group has "item_icon_pvr.pvr.ccz". The two lists can't be matched by name.
  static const Names sheets = files("comm_2 comm_3 item_icon_pvr hero_head_2_pvr PVErisk comm_1 skill_icon_pvr comm_4 godEquip_icon tech_icon_pvr") +
                              numbered("PVERiskMap/map_0", 4, ".png");
  return sheets;
}

const std::vector<std::string>& moduleTextures(const std::string& moduleName) {
  using namespace ModuleName;
  static const std::map<std::string, Names> groups{
      {Main_Bag, files("main_bag")},
      {Main_Hero, files("main_hero")},
      {Main_Pub, files("main_pub pub_bkg")},
      {Main_Smithy, files("main_smithy main_smithy_1")},
      {Main_Activity, files("HD")},
      {Main_Risk, files("PVERiskMap/map_01 PVERiskMap/map_02 PVERiskMap/map_03 PVERiskMap/map_04 PVErisk PVErisk_chapter_pic.pvr.ccz PVERisk_bkg "
                        "PVErisk_chapter_select PVERisk_chapterMap_bkg PVERisk_chapterSelect_bkg") +
                      soldiers()},
      {Main_Tower, files("PVErisk PVETower_bkg_1 PVETower_bkg_2 PVEtower_top PVEtower PVEtower1 PVEtower2") + heroes()},
      {Main_Jjc, files("main_pvp_bkg") + heroes()},
      {Main_Formation, files("zhenxing_ditu") + soldiers()},
  };
  // Static because a reference to it is returned; a caller that loops over the group of an unknown
  // module simply finds nothing.
  static const Names none;
  const auto group = groups.find(moduleName);
  return group == groups.end() ? none : group->second;
}

bool isSmallTexture(const std::string& file) {
  static const Names names =
      files("WW_bigMap_ALL main_city_bkg main_pvp_bkg") + numbered("fighting_map", 7, ".jpg") + numbered("hero_card_pvr_", 7, ".pvr.ccz");
  static const std::set<std::string> small(names.begin(), names.end());
  // Compares the whole text, folder and ending included: "fighting_map3.jpg" is found, but
  // "fighting_Map_jpg/fighting_map3.jpg" isn't.
  return small.count(file) > 0;
}
}  // namespace qel
