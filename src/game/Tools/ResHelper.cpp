/*
 * Turns ids, qualities, countries and positions into picture names, colours and skeleton paths.
 * Most methods are thin: they pick a prefix and a fallback, and the helpers oneOf, ofCountry,
 * within, ofQuality and loadedOr build the name. Others read a name from a config table, with
 * hero() and head() resolving the row first. Results are mostly plain names that the caller has to
 * load or show, though getHeroCardIcon may load a sheet itself. Names that pass through loadedOr
 * depend on which frames can be found at that moment.
 */
#include "game/Tools/ResHelper.h"

#include <charconv>
#include <map>

#include "engine/Frames.h"
#include "engine/Log.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Tools.h"
#include "game/config/EntityName.h"

namespace {
using Names = std::map<int64_t, const char*>;
namespace ent = qel::config::EntityName;

std::string png(const std::string& name) { return name + ".png"; }
std::string numbered(const std::string& before, int64_t number) { return png(before + std::to_string(number)); }

// `other` is returned as it stands, so it must be a complete file name, or "" for no picture.
std::string oneOf(const Names& names, int64_t key, const char* other = "") {
  const auto found = names.find(key);
  return found == names.end() ? other : found->second;
}

/// The name with the country's word in it: "comm_country_wu.png".
std::string ofCountry(const std::string& before, int64_t country, const std::string& other, const std::string& after = "") {
  static const Names words{{1, "wu"}, {2, "wei"}, {3, "shu"}, {4, "lv"}, {5, "yuan"}};
  // Country 2 with "gz_" and "_001" gives "gz_wei_001.png". The count check keeps at() from
  // throwing for a country outside 1 to 5.
  return words.count(country) ? png(before + words.at(country) + after) : other;
}

/// The name with the number in it if it lies in that span.
std::string within(int64_t from, int64_t to, const std::string& before, int64_t number, const std::string& other = "") {
  // Both ends belong to the span.
  return number >= from && number <= to ? numbered(before, number) : other;
}

/// For qualities: green to gold have a picture of their own, those below mostly the green one.
std::string ofQuality(const std::string& before, int64_t quality) { return within(2, 7, before, quality, png(before + "2")); }

// Asks for the frame at the time of the call, so the same id can give the fallback now and its own
// picture once the sheet is loaded. The fallback itself isn't checked.
std::string loadedOr(const std::string& name, const std::string& other) { return frames::find(name) ? name : other; }
}  // namespace

// Fetches its two tables through qel::Tools, which must therefore exist before this object is
// made.
CResHelper::CResHelper()
    : SysHeroConfig(qel::Tools->requireConfig("config/Data/hero/SysHero")), icontemplateConfig(qel::Tools->requireConfig("config/Data/main/icontemplate")) {}

// Countries

std::string CResHelper::getCountryIconById(int64_t country) { return ofCountry("comm_country_", country, "comm_country_wu.png"); }
std::string CResHelper::getCountryMainIconById(int64_t country) { return ofCountry("zhujiemian_", country, "zhujiemian_wu.png"); }
std::string CResHelper::getFiefCountryIcon(int64_t country) { return ofCountry("comm_fief_", country, "comm_fief_npc.png"); }
std::string CResHelper::getWorldWarAllCountryIcon(int64_t country) { return ofCountry("comm_WW_Country_", country, "comm_WW_Country_npc.png"); }
std::string CResHelper::getVSCountryIcon(int64_t country) { return ofCountry("gz_", country, "gz_qun_001.png", "_001"); }
std::string CResHelper::getGovCountryBkgById(int64_t country) { return ofCountry("gz_", country, "", "_001"); }
std::string CResHelper::getWinerCountryIcon(int64_t country) { return ofCountry("GVG_G_country_", country, ""); }
std::string CResHelper::getCountryKingIcon(int64_t country) { return within(1, 5, "kinghead_0_", country, "kinghead_0_1.png"); }
std::string CResHelper::getCountryWordById(int64_t country) { return ofCountry("WorldWar_cc_", country, "WorldWar_cc_qun_t.png", "_t"); }
std::string CResHelper::getWWCountryIconById(int64_t country) { return ofCountry("comm_WW_Country_", country, "comm_WW_Country_wu.png"); }
// Goes by what is loaded instead of a fixed span, so a further country needs only its picture.
std::string CResHelper::getCountryFlagBkg(int64_t country) { return loadedOr(numbered("WW_flagbkg_country_", country), "WW_flagbkg_country_1.png"); }
std::string CResHelper::getCountryBkgById(int64_t country) {
  static const Names names{
      {1, "WorldWar_cc_hong.png"}, {2, "WorldWar_cc_lan.png"}, {3, "WorldWar_cc_lv.png"}, {4, "WorldWar_cc_zi.png"}, {5, "WorldWar_cc_huang.png"}};
  return oneOf(names, country, "WorldWar_cc_qun.png");
}

std::string CResHelper::getCountryIconByIdFief(int64_t country) {
  const Row row = qel::Tools->takeConfig("config/Data/main/Country", country);
  // The table's path is used as it stands, without ".png" being added.
  return row ? row.text("iconPath_ww_comm") : "comm_fief_wu.png";
}

std::string CResHelper::getCountryNameById(int64_t country) {
  // Countries above the last playable id share one name and never reach the table.
  return country > qel::GVG::NOT_NPC_MAX_COUNTRY_ID ? "群" : qel::Tools->takeConfig("config/Data/main/Country", country).text("countryName");
}

// Qualities

std::string CResHelper::getItemColorPic(int64_t quality) { return quality == 0 ? "comm_wupin_n_off.png" : within(2, 7, "comm_wupin_n_", quality); }
std::string CResHelper::getItemColorPic_small(int64_t quality) { return quality == 0 ? "comm_juese_jd_off.png" : within(2, 7, "comm_juese_jd_", quality); }
// Uses the same pictures as getItemColorPic_small and differs only at quality 0, which gets
// picture 2 instead of "off".
std::string CResHelper::getItemColorPic72(int64_t quality) { return quality == 0 ? "comm_juese_jd_2.png" : within(2, 7, "comm_juese_jd_", quality); }
std::string CResHelper::getItemColorPicByEnt(int64_t entityId, bool small) {
  const Row row = qel::Tools->takeEntityConfig(entityId).first;
  // Covers both an unknown entity and one whose row has no colour.
  if (!row.has("color")) return "";
  return small ? getItemColorPic_small(row.num("color")) : getItemColorPic(row.num("color"));
}
// Same pictures as getItemColorPic, but an unknown quality gets "off" here instead of "".
std::string CResHelper::getHeroCommJueSeBkgIconByEvaluate92(int64_t quality) { return within(2, 7, "comm_wupin_n_", quality, "comm_wupin_n_off.png"); }
std::string CResHelper::getHeroCommJueSeBkgIconByEvaluate72(int64_t quality) { return ofQuality("comm_juese_jd_", quality); }
std::string CResHelper::getHeroCommJueSeBkgIconByEvaluate2(int64_t quality) { return ofQuality("comm_juese_n_", quality); }
std::string CResHelper::getHeroKaPaiBkgIconByEvaluate(int64_t quality) { return ofQuality("kapai_bg_", quality); }
std::string CResHelper::getPubCardBkgByEvaluate(int64_t quality) { return ofQuality("comm_juese_n_", quality); }
std::string CResHelper::getHeroNameBkgIconByEvaluate(int64_t quality) { return ofQuality("general_mingzi_bg_", quality); }
std::string CResHelper::getHeroListBkgIconByEvaluate(int64_t quality) { return ofQuality("comm9_wujiang_juese_bg_", quality); }
std::string CResHelper::getHeroListKaPaiBkgIconByEvaluate(int64_t quality) { return ofQuality("wujiang_juesekuang_chang_", quality); }

Color CResHelper::getFontRgbByEvaluate(int64_t quality) {
  switch (quality) {
    case 2: return {70, 230, 27};
    case 3: return {29, 151, 255};
    case 4: return {161, 74, 251};
    case 5: return {250, 141, 81};
    case 6: return {235, 36, 21};
    case 7: return {255, 192, 0};
  }
  return {255, 255, 255};
}

// The same colours as getFontRgbByEvaluate, as hex text, with two differences: quality 6 has
// another colour, and a quality outside 3 to 7 gives the green of quality 2 where the other gives
// white.
std::string CResHelper::getFontColorByEvaluate(int64_t quality) {
  static const Names colors{{3, "1d97ff"}, {4, "a14afb"}, {5, "fa8d51"}, {6, "ff6eec"}, {7, "ffc000"}};
  return oneOf(colors, quality, "46e61b");
}

// Two stars share a colour: 1 and 2 give quality 3, 3 and 4 give 4, 5 and 6 give 5, as the
// division drops the half. Other star numbers are white.
Color CResHelper::getGoeRgbByStar(int64_t star) { return star >= 1 && star <= 6 ? getFontRgbByEvaluate((star + 5) / 2) : Color{255, 255, 255}; }

// Places, slots and kinds

std::string CResHelper::getThenTopOfThreeByRank(int64_t rank) {
  return oneOf({{1, "rank_1st_title.png"}, {2, "rank_2nd_title.png"}, {3, "rank_3rd_title.png"}}, rank);
}
std::string CResHelper::getRankBkgByRank(int64_t rank) { return within(1, 3, "rank_paihangbang_diwen00", rank); }

std::string CResHelper::getEquipDefaultBkgIconByPos(int64_t pos) {
  static const Names names{
      {2, "comm_heroEquip_xiongjia.png"},
      {3, "comm_heroEquip_wuqi.png"},
      {4, "comm_heroEquip_xiezi.png"},
      {5, "comm_heroEquip_shipin.png"},
      {6, "comm_heroEquip_shuji.png"}};
  // Position 1 has no entry of its own and takes this fallback, as does any position outside 2 to
  // 6.
  return oneOf(names, pos, "comm_heroEquip_toukui.png");
}

std::string CResHelper::getGemDefaultBkgIconByPos(int64_t pos) { return pos >= 7 && pos <= 9 ? "comm_heroEquip_huizhang.png" : "comm_heroEquip_baoshi.png"; }
// Position 3 gives "comm2_godEquip_BG_3_0.png". Position 0 is valid too: NodeTools uses it as the
// frame of the trigram items.
std::string CResHelper::getGoeBtnBkgByPos(int64_t pos) { return pos >= 0 && pos <= 8 ? png("comm2_godEquip_BG_" + std::to_string(pos) + "_0") : ""; }
std::string CResHelper::getGoeNpcHeadBkgByStar(int64_t star) { return within(1, 6, "main_hero_godEquip_kuang", star, "main_hero_godEquip_kuang1.png"); }
std::string CResHelper::getGoePTitle(int64_t number) { return numbered("uizi_godEquip_union", number); }

std::string CResHelper::getGVGApplyBtnBkg(int64_t kind) {
  return oneOf({{1, "WW_apply_btn_unionApply.png"}, {2, "WW_apply_btn_playerApply.png"}, {3, "WW_apply_btn_playerApply.png"}}, kind);
}
std::string CResHelper::getGVGWarIcon(bool won) { return won ? "GVG_G_MEwin.png" : "GVG_G_MElose.png"; }

std::string CResHelper::getCostIconByCostType(int64_t type) {
  // Any type other than 2 and 4 is shown with the yuanbao picture.
  return oneOf({{2, "comm_resource_wuhun.png"}, {4, "comm_resource_yinbi.png"}}, type, "comm_resource_yuanbao_i.png");
}

std::string CResHelper::getResourceIcon(int64_t entityId) {
  static const Names names{
      {ent::tongbi, "comm_resource_tongqian_i.png"},
      {ent::mucai, "comm_resource_mucai_i.png"},
      {ent::yuanbao, "comm_resource_yuanbao_i.png"},
      {ent::jianghun, "comm_resource_wuhun.png"}};
  // An id outside this table gives "", whereas getResIconByEntityId answers with the tongqian
  // picture.
  return oneOf(names, entityId);
}

std::string CResHelper::getResIconByEntityId(int64_t entityId) {
  static const Names names{{ent::jinglianshi, "comm_resource_jinglianstone.png"},
                           {ent::zijingshi, "comm_resource_zijinstone.png"},
                           {ent::lanjingshi, "comm_resource_lanjingstone.png"}};
  return oneOf(names, entityId, "comm_resource_tongqian_i.png");
}

std::string CResHelper::getBuildingImg(int64_t entityId) {
  static const Names names{
      {ent::guanfu, "buildings/official_building_1.png"}, {ent::shuyuan, "buildings/school_1.png"},    {ent::tiejiangpu, "buildings/smithy_1.png"},
      {ent::shichang, "buildings/market_1.png"},          {ent::famuchang, "buildings/sawmill_1.png"}, {ent::jiaochang, "buildings/drill_ground_1.png"},
      {ent::jianzhugong, "buildings/bunkhouse_1.png"},    {ent::heishi, "buildings/MysteryShop_1.png"}};
  return oneOf(names, entityId);
}

// Only odd or even matters: 4 gives "skill_icon_id12010002.png", 5 gives
// "skill_icon_id12010011.png".
std::string CResHelper::getBuffPic(int64_t number) { return numbered("skill_icon_id", number % 2 == 0 ? 12010002 : 12010011); }
std::string CResHelper::getGuildFlagByType(int64_t type) { return loadedOr(numbered("flag_", type), "flag_1.png"); }
std::string CResHelper::getTechIconByTechId(int64_t techId) { return loadedOr(numbered("technology_icon_id", techId), "technology_icon_id10901013.png"); }
std::string CResHelper::getgoldMissionIcon(int64_t kind) {
  // A kind outside 1 to 7 skips the table and ends with an empty row, which gives "".
  const Row row = kind >= 1 && kind <= 7 ? qel::Tools->takeConfig("config/Data/main/GoldItemShopicon", kind) : Row();
  return row ? png(row.text("icon")) : "";
}
std::string CResHelper::getCountPic(int64_t number) { return numbered("WorldWar_zdjm_shuzi_", number); }
// The scene id has no influence; the number is drawn anew on each call, so two calls for one scene
// can differ.
std::string CResHelper::getLoadingBkgByDstSceneId(int64_t) { return numbered("loading_", qel::Tools->random(1, 6)); }

// Items and skills

std::string CResHelper::getItemByEntityId(int64_t itemId) {
  return loadedOr(png(qel::Tools->getItemConfig(itemId).text("iconPath")), "item_icon_id30010001.png");
}
std::string CResHelper::getGoeItemByEntityId(int64_t pieceId) {
  return loadedOr(png(qel::Tools->takeConfig("config/Data/main/armpiece", pieceId).text("icon")), "item_icon_id30010001.png");
}
std::string CResHelper::getSkillIconById(int64_t skillId) {
  const Table& skills = qel::Tools->requireConfig("config/Data/hero/HeroSkill");
  // The fallback is the icon of skill 10100001, read from the same table, so that row has to stay
  // there.
  return loadedOr(png(skills[skillId].text("icon")), png(skills[10100001].text("icon")));
}
std::string CResHelper::getGVGSkillIcon(int64_t warSkillId) {
  return loadedOr(png(qel::Tools->takeConfig("config/Data/battle/WarSkill", warSkillId).text("icon")), "skill_icon_id12010001.png");
}

// Heroes

Row CResHelper::hero(int64_t heroId) {
  const Row row = SysHeroConfig[heroId];
  // An id that isn't a system hero is taken as an NPC and led to its hero by "sysHeroId". The row
  // can still be empty, which getHeroCardIcon and getSkeletonPathByEntityId check for.
  return row ? row : SysHeroConfig[qel::Tools->takeConfig("config/Data/battle/NPCHero", heroId).num("sysHeroId")];
}

// Reads SysHeroConfig directly, as getHeroHeadIcon does, so an NPC's id isn't led to its hero
// here; getHeroRoundIcon does that through hero().
std::string CResHelper::getHeroListHeadIcon(int64_t heroId) { return loadedOr(png(SysHeroConfig[heroId].text("picPath")), "hero_head_lvqiling_0.png"); }
std::string CResHelper::getHeroRoundIcon(int64_t heroId) { return loadedOr(png(hero(heroId).text("circle")), "hero_head_lvqiling_2.png"); }
std::string CResHelper::getHeroHeadIcon(int64_t heroId) { return loadedOr(png(SysHeroConfig[heroId].text("profile")), "hero_head_lvqiling_1.png"); }

std::string CResHelper::getHeroCardIcon(int64_t heroId) {
  const Row row = hero(heroId);
  // Both variables are strings: the card's bare name, needed to find its sheet, and its file name.
  const std::string card = row ? row.text("card") : "wenpin_1", name = png(card);
  if (frames::find(name)) return name;
  // The sheet's number is what follows the last underscore: "wenpin_1" gives "1" and loads
  // "hero_card_pvr_1.plist". Without an underscore rfind gives npos, npos + 1 is 0, and the whole
  // name is tested.
  const std::string sheet = card.substr(card.rfind('_') + 1);
  // Only a part made of digits alone names a sheet; otherwise nothing is loaded. The name is
  // returned in either case, so the caller may get one whose frame isn't there.
  if (!sheet.empty() && sheet.find_first_not_of("0123456789") == sheet.npos) frames::load("hero_card_pvr_" + sheet + ".plist");
  return name;
}

std::string CResHelper::getSkillNamePic(int64_t heroId) { return hero(heroId).text("skillPic"); }

std::string CResHelper::getArmyTypeIconByArmyEntId(int64_t armyId) {
  return loadedOr(png(qel::Tools->takeConfig("config/Data/battle/Army", armyId).text("iconPath")), "wujiang_bz_01.png");
}
// Goes through the hero's "armyEntId", so a hero whose army has no loaded icon ends at the
// fallback of getArmyTypeIconByArmyEntId.
std::string CResHelper::getArmyTypeIconBySysHeroId(int64_t heroId) { return getArmyTypeIconByArmyEntId(SysHeroConfig[heroId].num("armyEntId")); }

// Players' heads

Row CResHelper::head(const Key& icon) {
  int64_t id = icon.num;
  // Text that doesn't start with a number leaves `id` at icon.num.
  if (icon.isText) std::from_chars(icon.text.data(), icon.text.data() + icon.text.size(), id);
  const Row row = icontemplateConfig[id];
  // An unknown head becomes that of row 1, so callers can't tell from the row alone that the icon
  // was unknown.
  return row ? row : icontemplateConfig[1];
}

std::string CResHelper::getHeadPic(std::string_view icon) {
  // These two cases are caught before head(), which would turn them into a row of the table.
  return icon.empty() || icon == "GVG_GUIDE_DIAOCHAN" ? "linshi_touxiang_4.png" : png(head(icon).text("icon"));
}
std::string CResHelper::getHeadRectPic(std::string_view icon) { return png(head(icon).text("icon2")); }

std::string CResHelper::getMyHeadPic() {
  const std::string& icon = qel::KingData->BaseInfoData->icon.text();
  return icon.empty() ? "linshi_touxiang_4.png" : png(head(icon).text("icon"));
}

std::string CResHelper::getMyHeadRectPic() {
  const std::string& icon = qel::KingData->BaseInfoData->icon.text();
  if (icon.empty()) return "linshi_touxiang_4.png";
  const Row row = head(icon);
  // Tells a real match from the fallback in head(): for an unknown icon the row's id differs from
  // the player's text, and the fixed picture is shown instead of that of row 1.
  return row.text("id") == icon ? png(row.text("icon2")) : "kinghead_0_5.png";
}

// Figures

CResHelper::SkeletonPath CResHelper::getSkeletonPath(const std::string& model) { return {"skeleton/" + model + ".json", "skeleton/" + model + ".atlas"}; }
CResHelper::SkeletonPath CResHelper::getSkeletonPathByEntityId(int64_t heroId) {
  cclog("getSkeletonPathByEntityId: %lld", (long long)heroId);
  constexpr int64_t kCommonSoldier = 80001001;  // stands in for heroes that the tables don't know
  const Row row = hero(heroId);
  // The soldier replaces only a missing row; a hero found through its NPC entry keeps its own
  // model.
  return getSkeletonPath((row ? row : SysHeroConfig[kCommonSoldier]).text("model"));
}
CResHelper::SkeletonPath CResHelper::getSkeletonPathByIcon(const Key& icon) { return getSkeletonPath(head(icon).text("model")); }

CResHelper::SkeletonPath CResHelper::getSkeletonPathByRandom() {
  static const char* const models[] = {"zhaoyun", "taishici", "guanyu", "zhangliao", "zhouyu"};
  // The bounds are the first and last index of `models` and have to change along with the list.
  return getSkeletonPath(models[qel::Tools->random(0, 4)]);
}

CResHelper::AttackEffect CResHelper::getAttackEffectInfo(int64_t heroId) {
  const Row row = hero(heroId);
  const std::string file = row.text("skeletonFile");
  // Both paths share the row's "skeletonFile", which is also handed over bare as the first field.
  return {file, row.text("posRatio"), "effect_plist/" + file + ".json", "effect_plist/" + file + ".atlas"};
}

// The walk is already running in a loop when the caller receives the figure and takes ownership of
// it.
std::unique_ptr<Skeleton> CResHelper::getModelMarch() {
  auto soldiers = make<Skeleton>("gvgskeleton/BigMapMarchFief.json");
  soldiers->play("walk04", true);
  return soldiers;
}
