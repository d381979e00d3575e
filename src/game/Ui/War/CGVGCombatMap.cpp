/*
 * Lays out the battlefield and turns touches on it into menus and marches. The constructor binds
 * the numbered nodes of each fortress and works out its stands in map coordinates; taps on
 * building, ground, name and flag all meet in openMenu(). The state of the battle is read through
 * GVGCommander, which is null before it begins. drawLines() and clearLines() belong together: the
 * first fills lines_ and marks destinations, the second undoes both.
 */
#include "game/Ui/War/CGVGCombatMap.h"

#include <cmath>

#include "engine/widgets/Unseen.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Guide.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/CGVGFortressInfoCheck.h"
#include "game/Ui/War/CGVGFortressInfoRecord.h"
#include "game/Ui/War/CGVGFortressMenu.h"
#include "game/Ui/War/GVGFortressInfoIntroduction.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
constexpr int kFortresses = 15, kMenuLevel = 10;
constexpr size_t kMostLines = 3;  // over a speaker; the chat has the rest

/// The window of that kind, made at the first call.
template <class T> T& kept(Ref<T>& window, Node& parent, int z) {
  if (!window) window = parent.add(make<T>(), z);
  return *window;
}
}  // namespace

CGVGCombatMap::CGVGCombatMap(CGVGCombat& combat) : combat_(combat) {
  auto& map = ui.bkgPanel.worldMapScrollView.mapbkg;
  for (int id = 1; id <= kFortresses; id++) {
    Fortress fortress{bound::as<config::parts::warFortress>(bound::child(*map.fortressPanel, ("fortress_" + std::to_string(id)).c_str())),
                      bound::as<Ref<Button>>(bound::child(*map.modelPanel, ("btn_" + std::to_string(id)).c_str())),
                      {}};
    // Stands are measured from the corner, the fortress from its middle. At (300, 200) with a size
    // of 100 by 80 the corner is (250, 160), and a stand at (10, 20) comes to (260, 180) on the
    // map.
    const Vec2 corner = fortress.ui->position() - Vec2{fortress.ui->size().w / 2, fortress.ui->size().h / 2};
    for (int i = 0; i < 12; i++) fortress.stands[size_t(i)] = corner + bound::child(*fortress.ui, ("stand" + std::to_string(i + 1)).c_str()).position();
    fortresses_[id] = fortress;
    // A thumb meets more than the building: the arrows lie over the ground, name and flag over the arrows.
    auto& ground = bound::child(*map.groundPanel, ("ground_" + std::to_string(id)).c_str());
    for (const Ref<Node>& part : {Ref<Node>(&ground), Ref<Node>(fortress.ui.UIPanel.namebkg), Ref<Node>(fortress.ui.UIPanel.flag)})
      part->setTouchHandler([this, id](TouchPhase phase, const Touch&) {
        if (phase == TouchPhase::Ended) openMenu(id);
        return true;
      });
  }
  constexpr float kFigure = 80, kPlate = 60, kEffects = 130;  // how far these reach beyond their boxes
  always([this] { placeBubbles(); });
  Unseen::leaveOut(*map.modelPanel, kFigure);
  Unseen::leaveOut(*map.playerPanel, kPlate);
  Unseen::leaveOut(*map.fortressPanel, kEffects);
}

/// Attackers begin at their camp in the lower left, all others at the city.
void CGVGCombatMap::jumpScrollMap() {
  if (isGVGGuide && FreshGuideID == 1) ui.bkgPanel.worldMapScrollView->jumpTo(Vec2{0, 20});
  else ui.bkgPanel.worldMapScrollView->jumpTo(WarData->GVGWarData.CityWar->group == GVG::GroupType::ATTACK ? Vec2{0, 100} : Vec2{100, 0});
}

void CGVGCombatMap::OnBtnClick(Button& sender) {
  int from = 0, to = 0;
  // The target is read back from the name given in drawLines(): arrow_3_7 asks to move to 7.
  if (sscanf(sender.name().c_str(), "arrow_%d_%d", &from, &to) == 2 && GVGCommander) return GVGCommander->askToMove(to);
  for (auto& [id, fortress] : fortresses_)
    if (fortress.button == &sender) return openMenu(id);
}

void CGVGCombatMap::openMenu(int64_t id) {
  if (!GVGCommander) showFortressInfoIntroduction(id);
  else if (const auto held = GVGCommander->getFortressById(id)) kept(fortressMenu_, *this, kMenuLevel).show(*held);
  tellWarGuide();
}

void CGVGCombatMap::addChatBubble(Node& speaker, Vec2 at, const Value& line) {
  const std::string who = line["fromUserName"].text(), words = line["context"].text();
  if (words.empty()) return;  // a voice is heard
  const auto& top = ui.bkgPanel.worldMapScrollView.mapbkg.topPanel;
  const auto bubble = bound::add(*top, top.chatBkg);
  bubble->setZ(1);  // over the ways' times, too
  showBeginning(*bubble.info, who.empty() ? words : who + ": " + words, [&] { return bubble.info->lineCount() <= kMostLines; });
  bubble->run(act::sequence({act::delay(4), act::removeSelf()}));
  bubbles_.push_back({bubble, &speaker, at});
  placeBubbles();
}

/// They lie over all names, and go with whoever speaks.
void CGVGCombatMap::placeBubbles() {
  // Must come before the loop, which follows both pointers. A bubble whose speaker has gone is no
  // longer moved, but stays until its own four seconds are over.
  std::erase_if(bubbles_, [](auto& said) { return !said.node || !said.speaker; });
  for (auto& said : bubbles_) said.node->setPosition(said.node->parent()->nodeFromWorld(said.speaker->worldFromNode(said.at)));
}

void CGVGCombatMap::refreshBeAdvanceEntryUi(bool beforeStart) {
  for (auto& [id, fortress] : fortresses_) {
    auto& panel = fortress.ui.UIPanel;
    panel.count->setVisible(!beforeStart);
    panel.playerListView->setVisible(!beforeStart);
    // Bars, flags and marks are reset at the start of the battle as well, so their real state has
    // to be written after this call.
    panel.HPLoadingBarbkg.HPLoadingBar->setPercent(100);
    panel.flag->setVisible(false);
    panel.mark_btn->setVisible(false);
    panel.namebkg.name->setText(Tools->takeConfig("config/Data/battle/WarFortress", id).text("fortressName"));
  }
  // Follows the loop, which has given this one its plain fortress name: the defenders' base
  // carries the name of the city.
  fortress(config::EntityName::fortressDefenseBaseCampId)
      .UIPanel.namebkg.name->setText(Tools->takeConfig("config/Data/battle/WarCity", combat_.getCityId()).text("cityName"));
}

// The ways open to the player

void CGVGCombatMap::drawLines(int64_t from, int64_t to, const std::string& label) {
  const auto end = GVGCommander->getFortressById(to);
  auto& map = ui.bkgPanel.worldMapScrollView.mapbkg;
  const Vec2 start = fortress(from)->position(), way = fortress(to)->position() - start;
  end->showDestinationAni();
  const auto arrow = bound::add(*map.arrowPanel, map.arrowPanel.arrow);
  arrow->setName("arrow_" + std::to_string(from) + "_" + std::to_string(to));
  arrow->setPosition(start + way * 0.5f);
  // For a way of (100, 100) atan2 gives 45 degrees and the arrow gets -45, as setRotation() counts
  // the other way round.
  arrow->setRotation(-std::atan2(way.y, way.x) * 180 / float(M_PI));
  const auto text = bound::add(*map.topPanel, map.topPanel.moveTimeText);
  text.title->setText(label);
  // On a steep way up the label has to clear the name at the start: 118 units of a way 200 long
  // make 0.59. Of 400 they would be 0.295, so 0.35 holds, as on level ways. The least length of 1
  // keeps the division defined when both ends coincide.
  const float length = std::max(way.length(), 1.f), overName = way.y > 0.7f * length ? 118 : 0;  // of the fortress where it begins
  text->setPosition(start + way * std::max(0.35f, overName / length));
  lines_.insert(lines_.end(), {arrow, text});
}

void CGVGCombatMap::clearLines() {
  for (auto& line : std::exchange(lines_, {}))
    if (line) line->remove();
  if (!GVGCommander) return;
  for (auto& [id, place] : fortresses_)
    if (const auto fortress = GVGCommander->getFortressById(id)) fortress->hideDestinationAni();
}

void CGVGCombatMap::scrollTo(float percent) {
  auto& view = *ui.bkgPanel.worldMapScrollView;
  view.scrollTo(Vec2{view.percent().x, percent}, 0.85f);
}

void CGVGCombatMap::jumpTo(Vec2 point) {
  auto& view = *ui.bkgPanel.worldMapScrollView;
  const float scale = view.inner().scaleX();
  const Size size = view.size(), whole = ui.bkgPanel.worldMapScrollView.mapbkg->size();
  // Puts the point in the middle across and a quarter of the view's width above its lower edge.
  // With scale 1, a view 800 wide and 1200 high and a point 1500 below the map's top, the offset
  // down is 1500 - 1200 + 200 = 500; with a reach of 2000 that is 25 percent.
  const Vec2 most = view.reach(), offset{point.x * scale - size.w * 0.5f, (whole.h - point.y) * scale - size.h + size.w * 0.25f};
  // Where the map has no room to scroll, the reach is 0 and so is the share.
  const auto share = [](float way, float whole) { return whole > 0 ? way / whole * 100 : 0; };
  view.jumpTo(Vec2{share(offset.x, most.x), share(offset.y, most.y)});
}

// Windows

void CGVGCombatMap::showFortressInfoCheck(int64_t id) {
  if (const auto fortress = GVGCommander->getFortressById(id)) kept(fortressInfoCheck_, combat_, GVG::ZORDER::FORTRESS_INFO).show(*fortress);
}
void CGVGCombatMap::showFortressInfoRecord(int64_t id) {
  if (const auto fortress = GVGCommander->getFortressById(id)) kept(fortressInfoRecord_, combat_, GVG::ZORDER::FORTRESS_INFO).show(*fortress);
}
// Needs no commander, so it also works before the battle.
void CGVGCombatMap::showFortressInfoIntroduction(int64_t id) { kept(fortressInfoIntroduction_, combat_, GVG::ZORDER::FORTRESS_INFO).show(id); }

void CGVGCombatMap::updateFortressMenu() {
  // The menu is kept once made, so having one doesn't mean that it is open.
  if (fortressMenu_ && fortressMenu_->visible()) fortressMenu_->updateState();
}
}  // namespace qel::ui
