/*
 * Fills the card layout for a won hero, either whole or as pieces, and announces him in a tip. The
 * number of pieces decides everything: 0 shows Panel_1, any other number Panel_1_piece with its
 * counts. DisplayHero is a window around showWonHero() without the layout's buttons.
 */
#include "game/Ui/Comm/DisplayHero.h"

#include "game/Data/CBagData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/Gains.h"
#include "game/Ui/Comm/Glow.h"
#include "game/Ui/Comm/HeroCard.h"

namespace qel::ui {
void showWonHero(config::layers::pub_newcard& ui, const Row& hero, int64_t pieces) {
  ui.Panel_10->setVisible(false);
  ui.Panel_1->setVisible(!pieces);
  ui.Panel_1_piece->setVisible(pieces);
  showHeroCard(pieces ? ui.Panel_1_piece.infoPanel.picPanel.card : ui.Panel_1.picPanel.card, hero, hero.num("armyEntId"), 0);
  const Ref<Image>& light = pieces ? ui.Panel_1_piece.effect : ui.Panel_1.effect;
  light->setPicture("hero_card_glow.png");
  shine(*light);
  tellsGains(*ui.Panel_1);
  if (!pieces) return;
  auto& panel = ui.Panel_1_piece.infoPanel.piecePanel;
  panel.namebkg.name->setText(hero.text("name"));
  panel.namebkg.getNum.info->setText(std::to_string(pieces));
  // Pieces in the bag against those the hero needs: 3 held of 10 reads "3/10".
  panel.count.info->setText(std::to_string(KingData->BagData->getItemNumByEntId(hero.num("soulEntId"))) + "/" + std::to_string(hero.num("soulNum")));
}

void tellWonHero(const Row& hero, const std::string& before) {
  static const std::map<int64_t, std::string> qualities{{2, "绿"}, {3, "蓝"}, {4, "紫"}, {5, "橙"}};
  // Only the values 2 to 5 of "evaluate" have a word here; a hero with any other gets no tip at
  // all.
  if (const auto quality = qualities.find(hero.num("evaluate")); quality != qualities.end())
    CSystemTips::create(before + "您获得了" + quality->second + "将：" + hero.text("name"));
}

DisplayHero::DisplayHero(int64_t sysHeroId, int64_t pieces) {
  showWonHero(ui, Tools->takeConfig("config/Data/hero/SysHero", sysHeroId), pieces);
  // Both panels are cleared of their buttons and cost, whichever of them is shown, so the list
  // needn't depend on pieces.
  for (const Ref<Node>& node : {Ref<Node>(ui.Panel_1.btn_again), Ref<Node>(ui.Panel_1.btn_check), Ref<Node>(ui.Panel_1.again_cost),
                                Ref<Node>(ui.Panel_1_piece.btn_again), Ref<Node>(ui.Panel_1_piece.btn_check), Ref<Node>(ui.Panel_1_piece.again_cost)})
    node->setVisible(false);
}
}  // namespace qel::ui
