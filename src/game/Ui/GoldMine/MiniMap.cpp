// The small map on the head-up display.
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Ui/GoldMine/CGoldMineLayer.h"
#include "game/Ui/GoldMine/CGoldMineWar.h"

namespace qel::ui {
namespace {
using namespace GOLD;
constexpr int kBorder = 17;                   // tiles of the map that the small one leaves out, along each axis
constexpr Vec2 kCorner{2040, 1020};           // of the rest

// Picks a mine's mark by who holds its points. Of 8 points, up to 4 bases give blue; from 5 on it
// is yellow without guild mates, light green with 4 or more of them, and red with 1 to 3. A base
// whose player isn't known counts as a base but not as a mate's.
std::string markOf(const data::CGoldMineMineData& mine) {
  size_t bases = 0, mates = 0;
  for (auto& [point, _] : mine.points) {
    const auto tile = goldMineWar->getTileManager().getTileData(point);
    if (tile.type != TILE_TYPE::PLAYER_BASE) continue;
    bases++;
    if (const auto player = goldMineWar->getPlayer(tile.linkId)) mates += player->isGuildMate();
  }
  if (2 * bases <= mine.points.size()) return "G_mapMark_blue.png";
  return !mates ? "G_mapMark_yellow.png" : 2 * mates >= mine.points.size() ? "G_mapMark_Lgreen.png" : "G_mapMark_red.png";
}
}  // namespace

Node& CGoldMineLayer::smallMap() {
  auto& panel = ui.bkgPanel.miniMapPanel;
  return GoldMineWarData->oreType == ORE_TYPE::LARGE ? *panel.Map_btn_L : *panel.Map_btn_S;
}

void CGoldMineLayer::onPress(Button& sender, TouchPhase phase) {
  constexpr Color kYellow{255, 255, 0};
  // Only the start and the end of a touch change the tint; moves leave it, and a cancelled touch
  // clears it like a finished one.
  if (phase != TouchPhase::Moved && smallMap().mark() == sender.mark()) sender.setColor(phase == TouchPhase::Began ? kYellow : Color{});
  Screen::onPress(sender, phase);
}

void CGoldMineLayer::refreshMinimap(Vec2 pos) {
  const Size whole{map->tileSize().w * float(map->columns() - kBorder), map->tileSize().h * float(map->rows() - kBorder)}, small = smallMap().size();
  // The share of the way across the inner map, held within 0 and 1, so that the player's mark
  // stays on the small map even when the view is over the border. At x = 2040 it is 0, at the left
  // edge.
  const auto share = [](float at, float from, float size) { return std::clamp((at - from) / size, 0.f, 1.f); };
  smallMap().child("ME")->setPosition({share(pos.x, kCorner.x, whole.w) * small.w, share(pos.y, kCorner.y, whole.h) * small.h});
}

// Marks are found by the mine's id, as in "gold_7"; a mine without such an image is passed over.
void CGoldMineLayer::refreshMinimapColor() {
  for (auto& [id, mine] : GoldMineWarData->goldPoints)
    if (const auto mark = Ref<Node>(smallMap().child("gold_" + std::to_string(id))).as<Image>()) mark->setPicture(markOf(*mine));
}
}  // namespace qel::ui
