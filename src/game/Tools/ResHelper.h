#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Geometry.h"
#include "game/Tools/Table.h"

class Skeleton;

/// Tells which picture, figure or colour stands for a value of the game. Pictures come as names for `setPicture`; "" says that
/// there is none for that value. Where a picture isn't loaded, most look-ups give one that always is.
class CResHelper {
 public:
  CResHelper();

  // Countries, by id
  std::string getCountryIconById(int64_t country);
  std::string getCountryMainIconById(int64_t country);
  std::string getFiefCountryIcon(int64_t country);
  std::string getWorldWarAllCountryIcon(int64_t country);
  std::string getVSCountryIcon(int64_t country);
  std::string getGovCountryBkgById(int64_t country);
  std::string getWinerCountryIcon(int64_t country);
  std::string getGVG_Result_Win_CountryName(int64_t country) { return getWinerCountryIcon(country); }
  std::string getCountryKingIcon(int64_t country);
  std::string getCountryIconByIdFief(int64_t country);
  std::string getCountryFlagBkg(int64_t country);
  std::string getCountryNameById(int64_t country);
  std::string getCountryWordById(int64_t country);
  std::string getCountryBkgById(int64_t country);
  std::string getWWCountryIconById(int64_t country);

  // Qualities, 0 to 7: the `color` of items and the `evaluate` of heroes
  /// The frame around an item, large and small.
  std::string getItemColorPic(int64_t quality);
  std::string getItemColorPic_small(int64_t quality);
  std::string getItemColorPic72(int64_t quality);
  /// The frame for an item, hero or equipment by its id.
  std::string getItemColorPicByEnt(int64_t entityId, bool small = false);
  /// The frame around a hero's head, 92 and 72 pixels wide.
  std::string getHeroCommJueSeBkgIconByEvaluate92(int64_t quality);
  std::string getHeroCommJueSeBkgIconByEvaluate72(int64_t quality);
  std::string getHeroCommJueSeBkgIconByEvaluate2(int64_t quality);
  /// Behind a hero's card, around a card of the tavern, behind a hero's name.
  std::string getHeroKaPaiBkgIconByEvaluate(int64_t quality);
  std::string getPubCardBkgByEvaluate(int64_t quality);
  std::string getHeroNameBkgIconByEvaluate(int64_t quality);
  std::string getHeroListBkgIconByEvaluate(int64_t quality);
  std::string getHeroListKaPaiBkgIconByEvaluate(int64_t quality);
  std::string getWuPinIconByColor(int64_t) { return ""; }
  /// The colour of a name; white where the quality has none.
  Color getFontRgbByEvaluate(int64_t quality);
  /// The same as six hex digits, for rich texts.
  std::string getFontColorByEvaluate(int64_t quality);
  /// The colour of a piece of god equipment by its stars.
  Color getGoeRgbByStar(int64_t star);

  // Places, slots and kinds
  std::string getThenTopOfThreeByRank(int64_t rank);
  std::string getRankBkgByRank(int64_t rank);
  std::string getEquipDefaultBkgIconByPos(int64_t pos);
  std::string getGemDefaultBkgIconByPos(int64_t pos);
  std::string getGoeBtnBkgByPos(int64_t pos);
  std::string getGoeNpcHeadBkgByStar(int64_t star);
  std::string getGoePTitle(int64_t number);
  std::string getGVGApplyBtnBkg(int64_t kind);
  std::string getGVGWarIcon(bool won);
  std::string getCostIconByCostType(int64_t type);
  std::string getResourceIcon(int64_t entityId);
  std::string getResIconByEntityId(int64_t entityId);
  std::string getBuildingImg(int64_t entityId);
  std::string getBuffPic(int64_t number);
  std::string getGuildFlagByType(int64_t type);
  /// How many guild flags there are.
  int totalFlagTypeCount() { return 4; }
  std::string getTechIconByTechId(int64_t techId);
  std::string getgoldMissionIcon(int64_t kind);
  std::string getCountPic(int64_t number);
  /// One of the pictures behind the loading bar.
  std::string getLoadingBkgByDstSceneId(int64_t sceneId = 0);

  // Items and skills
  std::string getItemByEntityId(int64_t itemId);
  std::string getGoeItemByEntityId(int64_t pieceId);
  std::string getSkillIconById(int64_t skillId);
  std::string getGVGSkillIcon(int64_t warSkillId);

  // Heroes; 0 stands for none. Those marked with * also take the id of a computer player's hero.
  std::string getHeroListHeadIcon(int64_t heroId = 0);
  std::string getHeroRoundIcon(int64_t heroId = 0);  // *
  std::string getHeroHeadIcon(int64_t heroId = 0);
  /// The large picture; loads the sheet that has it.
  std::string getHeroCardIcon(int64_t heroId = 0);
  /// The hero's written skill name, without ".png"; "" for none.
  std::string getSkillNamePic(int64_t heroId);  // *
  std::string getHeroHeadIconByArmyId(int64_t) { return "hero_head_1_80001006.png"; }
  std::string getHeroPic() { return "linshi_touxiang_4.png"; }
  std::string getHeadBtnIcon() { return "chat_linshitouxiang.png"; }
  std::string getArmyTypeIconByArmyEntId(int64_t armyId);
  std::string getArmyTypeIconBySysHeroId(int64_t heroId);

  // Players' heads, by the icon id that their records have as text
  std::string getHeadPic(std::string_view icon);
  std::string getHeadRectPic(std::string_view icon);
  std::string getMyHeadPic();
  std::string getMyHeadRectPic();

  // Figures
  struct SkeletonPath {
    std::string json, atlas;
  };
  SkeletonPath getSkeletonPath(const std::string& model);
  SkeletonPath getSkeletonPathByEntityId(int64_t heroId);  // *
  SkeletonPath getSkeletonPathByIcon(const Key& icon);
  SkeletonPath getSkeletonPathByRandom();
  /// What a hero's attack shows, and where on the target: two shares, "0.5,0.5".
  struct AttackEffect {
    std::string fileName, posStr, jsonFile, atlasFile;
  };
  AttackEffect getAttackEffectInfo(int64_t heroId);  // *
  /// The soldiers that march over the map.
  std::unique_ptr<Skeleton> getModelMarch();

 private:
  /// The row of a hero, also by the id of a computer player's.
  Row hero(int64_t heroId);
  /// The row of a player's head; the first one for an id that has none.
  Row head(const Key& icon);

  const Table &SysHeroConfig, &icontemplateConfig;
};

namespace qel {
inline std::shared_ptr<CResHelper> resHelper;
}
