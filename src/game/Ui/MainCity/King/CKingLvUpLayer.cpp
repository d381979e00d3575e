/*
 * Shows what a rise in level has brought, as rows of old and new values and a picture of the
 * feature that opens. tellKingsRise() compares the remembered level with the present one and puts
 * the window over the others if it has grown. The window works out the old values from the level
 * table, since the data holds just the new ones.
 */
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
struct Picture {
  const char *feature, *file;
  float scale = 1;
};
constexpr Picture kPictures[] = {
    {"计略府", "buildings/school_1.png", 0.5f},
    {"校场", "buildings/drill_ground_1.png", 0.5f},
    {"黑市", "buildings/MysteryShop_1.png"},
    {"铁匠铺", "buildings/smithy_1.png"},
    {"真武阁", "buildings/tower_1.png", 0.5f},
    {"公会", "zhujiemian_lianming.png"},
    {"贵族建筑工", "jianzhugong_icon1.png", 0.8f},
    {"精英副本", "comm_fightingstart_btn_01.png", 0.8f},
    {"宝石镶嵌", "item_icon_id33010101.png"},
    {"更换援助", "entry_heroes.png"},
    {"武将升星", "comm_wujiang_xing2.png", 0.8f},
    {"活跃度", "entry_liveness.png"},
    {"官职", "entry_offices.png"},
    {"日常副本", "entry_campaigns.png"},
    {"神兵", "entry_god_equipment.png"}};

// Matched by the feature's displayed name, so a name changed in the level table must be changed in
// kPictures too. A name not found there gets a general building at full scale.
Picture pictureOf(const std::string& feature) {
  for (auto& picture : kPictures)
    if (feature == picture.feature) return picture;
  return {"", "comm_building.png"};
}

/// The stamina that comes with the levels from the one to the other.
int64_t staminaOf(const Table& levels, int64_t before, int64_t now) {
  // The row of a level holds what comes on leaving it: from 10 to 12 the rows 10 and 11 are added,
  // not 12. Equal levels give 0.
  int64_t sum = 0;
  for (; before < now; before++) sum += levels[before].num("lvHpNum");
  return sum;
}
}  // namespace

CKingLvUpLayer::CKingLvUpLayer(int64_t before, int64_t now) {
  delaysGains(*this);
  shine(*ui.bkg_Panel.light, 1.5f);
  const Table& levels = Tools->requireConfig("config/Data/main/LvParaLimit");
  const Row old = levels[before], present = levels[now];
  const int64_t stamina = KingData->BaseInfoData->hpPoint;
  auto& rows = ui.bkg_Panel;
  const auto show = [](auto& row, const char* title, int64_t from, int64_t to) {
    row.title->setText(title);
    row.lv_before->setText(std::to_string(from));
    row.lv_now->setText(std::to_string(to));
  };
  show(rows.tip_1, "君主等级", before, now);
  // The present stamina already contains the gain, so the old value is found by subtraction: 150
  // now and 20 from each of two levels give 110 before.
  show(rows.tip_2, "体力", stamina - staminaOf(levels, before, now), stamina);
  show(rows.tip_3, "上阵武将", old.num("troopHero"), present.num("troopHero"));
  rows.tip_3->setVisible(old.num("troopHero") != present.num("troopHero"));

  auto& opened = ui.bkg_Panel.info3_panel;
  // Takes the text before the first underscore, or all of it if there is none. Features of levels
  // passed over on the way are not shown, as just the row of the new level is read.
  const std::string features = present.text("unlock"), feature = features.substr(0, features.find('_'));
  opened->setVisible(!feature.empty());
  if (feature.empty()) return;
  const Picture picture = pictureOf(feature);
  opened.function1->setPicture(picture.file);
  opened.function1->setScale(picture.scale);
  opened.info->setText(feature + "开启");
}

void tellKingsRise() {
  const int64_t before = Logic->getRiskSweepPreUsrLv(), now = KingData->BaseInfoData->usrLv;
  // Must follow the reading of `before`, which it overwrites. Remembering the level even when
  // nothing is shown keeps one rise from being told twice.
  Logic->setRiskSweepPreUsrLv();
  // A remembered level of 0 means there is nothing to compare with, so no window appears.
  if (before > 0 && before < now) putOver(make<CKingLvUpLayer>(before, now));
}
}  // namespace qel::ui
