/*
 * Shows one chapter as a map of ten stages, from which the player opens a stage, claims chests,
 * picks a helper or pages to a neighbouring chapter. GetGuanQiaView asks the server for a
 * chapter's stages, and its reply lands in onStages, which switches the chapter, redraws from the
 * records in WarData and lets moveOn go further if the last open chapter is won. The touch state
 * of the arrows marks a chapter change under way: goTo takes it away and refreshArrow gives it
 * back.
 */
#include "game/Ui/MainCity/Risk/CNodeSelect.h"

#include "engine/Storage.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Levels.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Risk/CNPC.h"
#include "game/Ui/MainCity/Risk/CNPCSelect.h"
#include "game/Ui/MainCity/Risk/CNodeInfo.h"
#include "game/Ui/MainCity/Risk/RiskRoad.h"

namespace qel::ui {
namespace {
constexpr int64_t kElite = 2, kHelperFeature = 10012;
constexpr size_t kStages = 10;

// A stage's id is its chapter's id times 100 plus its place from 1 to 10, so place 7 of chapter
// 1003 is 100307.
Row stageRow(int64_t chapter, size_t place) { return Tools->takeConfig("config/Data/main/riskscene", chapter * 100 + int64_t(place)); }

std::shared_ptr<data::UserRiskGuanQiaInfo> stageRecord(int64_t chapter, size_t place) {
  return WarData->RiskData->guanQiaList.get(chapter * 100 + int64_t(place));
}

/// The first stage that isn't won yet, 0 for none.
size_t fightingStage(int64_t chapter) {
  // Stages without a record are passed over. With stars 3, 2, 0 the answer is 3, while a chapter
  // without records gives 0 just as a finished one does.
  for (size_t place = 1; place <= kStages; place++)
    if (const auto record = stageRecord(chapter, place); record && record->star == 0) return place;
  return 0;
}
}  // namespace

CNodeSelect::CNodeSelect(const Row& chapter, std::vector<int64_t> unlockedChapterIds)
    : Screen([](auto& screen) { screen.setTouchRemove(false); }), chapter(chapter), unlockedChapterIds(std::move(unlockedChapterIds)) {
  // The panel stays hidden until the first reply. refreshUI takes a hidden panel to mean that no
  // stages are known yet and returns.
  ui.infoPanel->setVisible(false);
  ui.infoPanel.NPCPanel->setVisible(false);
  listen("NodeSelectRefresh", [this] { refreshUI(); });
  // this->chapter is the member, which follows the player from chapter to chapter; the bare name
  // would be the constructor's parameter.
  listen("COMBAT_RISK_FINISH", [this] { GetGuanQiaView(this->chapter); });
  listen("GainStarAwardSuccess", [this] { refreshGiftBoxPanel(); });
  listen("ChangeAidNpcSuccess", [this](const Value& id) {
    npcId = id.num();
    showHelper();
  });
  // A request that timed out must give the arrows their touch back, or neither the arrows nor the
  // stages would answer any more.
  listen("NET_MSG_TIMEOUT", [this] { refreshArrow(); });
  eachDay([this] { GetGuanQiaView(this->chapter); });
}

void CNodeSelect::enter() { GetGuanQiaView(chapter); }
void CNodeSelect::popActionCallBack() { guide::ready(); }
std::shared_ptr<data::UserRiskParentInfo> CNodeSelect::record() const { return WarData->RiskData->parentList.get(id()); }

void CNodeSelect::GetGuanQiaView(const Row& of) {
  // The row is captured by value, so the reply is applied to the chapter that was asked for. On
  // failure the old chapter stays and the arrows are freed.
  sendProtocol("GetGuanQiaView", {{"pid", of.num("id")}}, MessageHandler([this, of] { onStages(of); }, [this] { refreshArrow(); }));
}

void CNodeSelect::onStages(const Row& of) {
  // The order matters: id() reads the chapter, refreshUI needs the panel visible, and moveOn comes
  // last because it may already ask for the next chapter.
  chapter = of;
  npcId = WarData->RiskData->npcId;
  ui.infoPanel->setVisible(true);
  refreshUI();
  moveOn();
}

/// Once the last open chapter is won, the next one opens, and the map goes there.
void CNodeSelect::moveOn() {
  const auto last = stageRecord(id(), kStages);
  const Row next = dataCenter->takeChapterBeside(chapter, 1);
  // A chapter's id modulo 1000 is its number in the campaign. With three chapters open, only
  // number 3 gets past this test, and then only if its tenth stage has stars and the next
  // chapter's need in the other campaign is met.
  if (size_t(id() % 1000) != unlockedChapterIds.size() || !last || last->star == 0 || !next || !dataCenter->meetsCrossNeed(next)) return;
  // The longer list makes the test above fail for this chapter from now on, so a later reply
  // doesn't open the next one twice.
  unlockedChapterIds.push_back(next.num("id"));
  if (BFreshGuide) return refreshArrow();
  // CRisk listens to this and fetches its chapter list anew.
  eventManager->sendEvent("JumpToNewChapter");
  goTo(next);
}

void CNodeSelect::refreshUI() {
  if (!ui.infoPanel->visible()) return;
  loadMap();
  refreshNodes();
  auto& title = ui.infoPanel.bkgPanel.titlePanel;
  const std::string text = "第" + std::to_string(id() % 1000) + "章 " + chapter.text("name");
  title.commPanel->setVisible(type() != kElite);
  title.elitePanel->setVisible(type() == kElite);
  title.commPanel.title->setText(text);
  title.elitePanel.title->setText(text);
  refreshArrow();
  refreshGiftBoxPanel();
  refreshPassAward();
  showHelper();
  if (!std::exchange(told_, true)) guide::ready();
}

void CNodeSelect::loadMap() {
  // A map already standing is kept. nodes_ points into the map, so the two are replaced together.
  if (mapName_ == chapter.text("map")) return;
  mapName_ = chapter.text("map");
  auto& bkg = ui.infoPanel.bkgPanel;
  if (map_) map_->remove();
  map_ = bkg->add(layouts::make("res/" + mapName_), 1, "chapterLayer");
  map_->setPosition(bkg.markPanel->position());
  arrange(*bkg);
  nodes_.clear();
  std::vector<Vec2> places;
  for (size_t i = 1; i <= kStages; i++) {
    nodes_.push_back(bound::as<Stage>(*map_->find("node_" + std::to_string(i))));
    places.push_back(nodes_.back()->position());
  }
  drawRoad(*map_->find("road"), places);
}

void CNodeSelect::refreshNodes() {
  constexpr char kArrow[] = "here";
  const size_t fighting = fightingStage(id());
  Node& mark = *map_->find("MYself_positionpanel1");
  mark.setVisible(fighting > 0);
  for (size_t i = 1; i <= kStages; i++) {
    auto& node = nodes_[i - 1];
    const auto record = stageRecord(id(), i);
    const int64_t stars = record ? int64_t(record->star) : 0;
    const Row stage = stageRow(id(), i);
    // A stage is open if it is won, if it is the one being fought, or if it has no record and no
    // stage before it. The last case opens the first stage of a chapter without records, where no
    // marker is shown.
    showStage(node, stage, stars > 0, stars, stars > 0 || i == fighting || (!record && stage.num("prevSceneId") == 0));
    // The arrow is found by its name and removed on each redraw; otherwise arrows would pile up or
    // stay on a stage already won.
    if (Node* old = node->child(kArrow)) old->remove();
    if (i != fighting) continue;
    mark.setPosition(node->position() + Vec2{0, 12});
    const auto arrow = node->add(Tools->getAnimation("effect_plist/UI_ZhanYiJianTou.json", "effect_plist/UI_ZhanYiJianTou.atlas", "arrow"), 3, kArrow);
    arrow->setPositionFraction({0.5f, 0.75f});
  }
}

// Type 2 stages have a portrait, a name and up to three stars, and can be entered again after a
// win. The others are a bare button, btn_01 while closed and btn_02 once open.
void CNodeSelect::showStage(Stage& node, const Row& stage, bool won, int64_t stars, bool open) {
  const bool named = stage.num("type") == 2;
  node.btnPanel->setVisible(!named && !won);  // a plain stage is won once and for all
  node.btnPanel.btn_01->setVisible(!open);
  node.btnPanel.btn_01->setEnabled(false);
  node.btnPanel.btn_02->setVisible(open);
  node.btn->setVisible(named);
  node.namebkg->setVisible(named);
  node.starPanel->setVisible(named && won);
  if (!named) return;
  const std::string head = Tools->takeConfig("config/Data/battle/NPCDefine", stage.num("npcId")).text("iconPath");
  // A path ending in a_0 becomes a_2.png: the last character is cut off and the new ending put on.
  if (head.ends_with("_0")) node.btn->setPictures(head.substr(0, head.size() - 1) + "2.png");  // the round one
  node.btn->setEnabled(open);
  open ? NodeTools::removeGray(*node.btn) : NodeTools::setGray(*node.btn);
  node.namebkg.info->setText(stage.text("pic"));
  for (int star = 1; star <= 3; star++) node.starPanel.star(star)->setVisible(star <= stars);
}

void CNodeSelect::refreshArrow() {
  const size_t open = unlockedChapterIds.size(), page = size_t(id() % 1000);
  auto& panel = ui.infoPanel;
  panel.arrow_L->setVisible(page > 1 && open > 1);
  panel.arrow_L->setTouchEnabled(true);
  panel.arrow_R->setTouchEnabled(true);
  // At the last open chapter the right arrow turns gray but keeps its touch, so that turn can tell
  // the player why it goes no further.
  page < open ? NodeTools::removeGray(*panel.arrow_R) : NodeTools::setGray(*panel.arrow_R);
}

void CNodeSelect::turn(int steps) {
  const Row next = dataCenter->takeChapterBeside(chapter, steps);
  if (steps > 0 && !next) {
    CSystemTips::create("已通关所有关卡。");
  } else if (steps > 0 && size_t(id() % 1000) >= unlockedChapterIds.size()) {
    if (dataCenter->meetsCrossNeed(next)) return;  // opens once this one is won
    // The need lies in the other campaign: an elite chapter waits for a normal one and a normal
    // chapter for an elite one.
    CSystemTips::create((type() == kElite ? "通关普通战役第" : "通关精英战役第") + std::to_string(dataCenter->takeCrossNeed(next) % 1000) + "章后开启下一章节");
  } else if (next) {
    goTo(next);
  }
}

/// Another chapter stands there once its stages are known.
void CNodeSelect::goTo(const Row& next) {
  // The touch comes back through refreshArrow, whether the request is answered, fails or times
  // out. Until then openStage refuses too, since its stages would belong to the chapter being
  // left.
  ui.infoPanel.arrow_L->setTouchEnabled(false);
  ui.infoPanel.arrow_R->setTouchEnabled(false);
  GetGuanQiaView(next);
}

void CNodeSelect::openStage(int place) {
  if (!ui.infoPanel.arrow_R->touch().on) return;  // another chapter is on its way
  if (!opened<CNodeInfo>(*this)) add(make<CNodeInfo>(id(), stageRow(id(), size_t(place)), place), Level::Window, "nodeInfoLayer");
}

void CNodeSelect::OnBtnClick(Button& sender) {
  auto& panel = ui.infoPanel;
  if (panel.arrow_L == &sender) return turn(-1);
  if (panel.arrow_R == &sender) return turn(1);
  if (panel.clear_giftPanel.yuanbao_btn == &sender || panel.clear_giftPanel.hero_btn == &sender) return onPassAward();
  if (panel.NPCPanel == &sender) {
    if (!dataCenter->isOpen(kHelperFeature) || opened<CNPCSelect>(*this)) return;
    std::vector<int64_t> helpers;
    for (int64_t open : unlockedChapterIds) helpers.push_back(Tools->takeConfig("config/Data/main/riskparentscene", open).num("npcid"));
    add(make<CNPCSelect>(helpers, type(), npcId), Level::Window);
    return;
  }
  const auto& chests = panel.giftBoxPanel;
  int number = 1;
  for (auto chest : {&chests.Panel_10star, &chests.Panel_20star, &chests.Panel_30star}) {
    auto& buttons = chest->btn_panel;
    if (buttons.btn_open == &sender || buttons.btn_close == &sender || buttons.btn_empty == &sender) return openChest(number);
    number++;
  }
  // btn_01 isn't looked for, so a tap on a closed plain stage does nothing. Places count from 1,
  // nodes_ from 0.
  for (size_t i = 0; i < nodes_.size(); i++)
    if (nodes_[i].btn == &sender || nodes_[i].btnPanel.btn_02 == &sender) return openStage(int(i) + 1);
}

void CNodeSelect::showHelper() {
  // A helper the player chose goes before the chapter's own, whose name is empty or "0" if there
  // is none.
  if (const Row npc = npcId > 0 ? Tools->takeConfig("config/Data/battle/NPCHero", npcId) : Row())
    showNpc(npc.text("name"), resHelper->getHeroRoundIcon(npc.num("sysHeroId")));
  else if (chapter.text("npc") != "0" && !chapter.text("npc").empty()) showNpc(chapter.text("npc"), chapter.text("npcicon") + ".png");
}

void CNodeSelect::showNpc(const std::string& name, const std::string& icon) {
  ui.infoPanel.NPCPanel.npcNamebkg.name->setText(name);
  ui.infoPanel.NPCPanel.npcPicbkg.pic->setPicture(icon);
  // The key holds user and chapter, so each account on a device sees the entrance once in each
  // chapter.
  const std::string key = std::string(UD_SHOW_NPC_ANIMI_RISK) + "_" + std::to_string(dataCenter->getMyUserId()) + "_" + std::to_string(id());
  const auto first = stageRecord(id(), 1);
  // The entrance plays while the first stage has a record without stars and the key is unset. In
  // other cases the panel shows at once, unless a CNPC is still open, which brings the panel back
  // itself through its callback.
  if (!first || first->star > 0 || !storage().text(key).empty()) return ui.infoPanel.NPCPanel->setVisible(!opened<CNPC>(*this));
  // Stored before the entrance starts, so that a refresh in the meantime doesn't start a second
  // one.
  storage().set(key, "no");
  runNpcAction(name, icon);
}

/// The helper's first appearance in a chapter: he shrinks into his place on the map.
void CNodeSelect::runNpcAction(const std::string& name, const std::string& icon) {
  ui.infoPanel.NPCPanel->setVisible(false);
  // The point is taken from the panel's space through world space into this screen's, because the
  // CNPC is added to this screen.
  const Vec2 place = nodeFromWorld(ui.infoPanel.NPCPanel->worldFromNode({75, 60}));
  add(make<CNPC>(name, icon, place, [this] { ui.infoPanel.NPCPanel->setVisible(true); }), Level::Window);
}
}  // namespace qel::ui
