#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Geometry.h"

/// Names for what the code asks for by itself: entities, skills, models and colours.
namespace qel::config {

/// Entity ids, and the fortress and skill ids of the country war.
namespace EntityName {
inline constexpr int
    // buildings of the main city
    guanfu = 10201001,       // government office, the main building
    shichang = 10201003,     // market
    jiuguan = 10201004,      // tavern, where heroes are recruited
    tiejiangpu = 10201006,   // smithy
    shuyuan = 10201008,      // academy
    jiaochang = 10201009,    // drill ground
    chenqiang = 10201010,    // city wall; its spot in the city is `chengchi`
    lianmeng = 10201018,     // guild hall
    jianzhugong = 10201019,  // builders' hall
    jingjichang = 10201022,  // arena
    zhenwuge = 10201023,     // tower
    famuchang = 10201024,    // sawmill
    heishi = 10201025,       // black market, the mystery shop
    xianshi = 10201026,      // limited-sale shop

    // quantities and resources
    shijian = 10301001,     // time, in rows of costs
    chengchi = 10301004,    // the city; its level is the city wall's
    yuanbao = 10301007,     // gold ingots
    gongxiandu = 10304001,  // guild contribution
    jianshedu = 10304002,   // guild construction
    tongbi = 10401001,      // copper coins
    mucai = 10401004,       // wood

    // items
    xiaotiliyao = 30010001,  // small stamina potion
    datiliyao = 30010002,    // large stamina potion
    jinglianshi = 30010004,  // refining stone
    zhuleisha = 30010004,
    jianghun = 30010005,        // hero souls
    zhenwuling = 30010006,      // tower token
    xingjunfu = 30010032,       // march talisman of the country war
    qianggongfu = 30010033,     // assault talisman of the country war
    saodangquan = 30010034,     // sweep ticket
    zhuanguoling = 30010035,    // country-change token
    goumailing = 30010036,      // resets the hero-soul shop
    duanyu = 30010046,          // raises skills
    zijingshi = 30010057,       // purple refining stone
    qianlichuanyin = 30010058,  // broadcast horn
    xiaolaba = 30010059,        // small horn, for the world channel
    jingyanshu1 = 30010063,     // hero experience books
    jingyanshu2 = 30010064, jingyanshu3 = 30010065, jingyanshu4 = 30010066,
    xiaoxingjunling = 30010069,  // march and conscription orders of the gold-mine contest
    daxingjunling = 30010070, xiaozhengbingling = 30010071, dazhengbingling = 30010072,
    lanjingshi = 30010077,     // blue refining stone
    qianchengling = 30010079,  // moves a base of the gold-mine contest
    gaimingka = 30010081,      // rename card
    pozhenling = 30010082,     // searches for god-equipment opponents
    baguatu1 = 30010088,       // trigram maps
    baguatu2 = 30010089, baguatu3 = 30010090,
    jinkuang = 30020024,  // gold from the gold mine, in letters

    // fortresses of the country war
    fortressShouFangJiTan = 1,      // defenders' altar
    fortressDefenseBaseCampId = 2,  // defenders' base camp
    fortressChuBiSuo = 3,           // mint
    fortressDeffenseLiangCang = 4,  // defenders' granary
    fortressXiChengMen = 5,         // west city gate
    fortressJianTa = 7,             // arrow tower
    fortressBarrierId = 8,          // barrier
    fortressZhongYangPingYuan = 9,  // central plain
    fortressMountPassId = 10,       // mountain pass
    fortressAttackLiangCang = 13,   // attackers' granary
    fortressAttackBaseCampId = 14,  // attackers' base camp

    // skills of the country war
    gvgSiZhanSkillId = 2,     // last stand
    gvgQiangGongSkillId = 3,  // assault
    gvgTransportId = 3,
    gvgQiXiSkillId = 4,    // surprise raid
    gvgGuWuSkillId = 5,    // inspire
    gvgMoveSkillId = 8,    // march
    gvgAttackSkillId = 9,  // attack

    fragmentType = 17;  // the item type of hero fragments
}  // namespace EntityName

/// Hero skills that the combat replay shows in a way of their own.
namespace skillName {
inline constexpr int qiShiXueMai = 10100002;  // the hero is red while his troops aren't whole
inline constexpr int shiXue = 10100004;
}  // namespace skillName

/// The skeletons read ahead at the start; none on a device short of memory.
inline std::vector<std::string> modelName(bool deviceMemoryIsEnough) {
  if (!deviceMemoryIsEnough) return {};
  return {"heroModelMatrixBuBing",
          "heroModelMatrixGongBing",
          "heroModelMatrixMouShi",
          "heroModelMatrixQiBing",
          "ganning",
          "guanyu",
          "lvqiling",
          "taishici",
          "zhangliao",
          "zhaoyun",
          "zhouyu"};
}

/// Text colours of the screens.
namespace Color {
inline constexpr ::Color white{255, 255, 255}, black{16, 16, 16}, blue{29, 151, 255};
inline constexpr ::Color green{34, 255, 17};   // enough, a bonus that counts
inline constexpr ::Color red{255, 34, 17};     // not enough
inline constexpr ::Color yellow{255, 192, 0};  // highlighted
}  // namespace Color

/// The colours of the countries on the world map by country id; 6 is for every holder that is no player country.
inline constexpr std::array<::Color, 7> WW_countryBkg_colors{{{}, {212, 5, 2}, {6, 134, 208}, {116, 210, 1}, {209, 33, 209}, {234, 164, 2}, {255, 255, 255}}};

/// Items whose where-to-get dialog has a title of its own.
namespace itemFrom {
struct Entry {
  int entId;
  const char* name;
};
inline constexpr Entry jzjsk{30010062, "建筑加速卡"}, jys{30010063, "经验书"}, tongbi{30010016, "铜币"}, mucai{30010021, "木材"};
}  // namespace itemFrom

}  // namespace qel::config
