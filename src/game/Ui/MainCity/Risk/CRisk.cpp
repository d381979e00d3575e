/*
 * Shows the chapters of the normal or the elite campaign in pages of four lanes with three cells
 * each. requestChapterData asks the server, and its reply sets the campaign, has DoData read the
 * tables and find the page of the chapter being fought, and has refreshUI draw it. A tap on a cell
 * is looked up in cells_ and opens a CNodeSelect on top. The two screens keep in step by events:
 * JumpToNewChapter makes this one ask again, and its reply sends NodeSelectRefresh back.
 */
#include "game/Ui/MainCity/Risk/CRisk.h"

#include "BuildConfig.h"
#include "engine/skeleton/Skeleton.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CWarData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/Levels.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Risk/CNodeSelect.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
static const AtStart built([] { addScreen("Risk", plain<CRisk>); });

namespace {
constexpr int64_t kNormal = 1, kElite = 2, kEliteFeature = 10008;
constexpr size_t kLanes = 4, kCells = 3;
constexpr char kHere[] = "here";

void setOpen(Button& button, bool open) {
  button.setEnabled(open);
  open ? NodeTools::removeGray(button) : NodeTools::setGray(button);
}
}  // namespace

// A stored risk type other than elite falls back to normal. The textures loaded here are given
// back in onCleanup.
CRisk::CRisk() : Screen([](auto& screen) { screen.setTouchRemove(false); }), type(Logic->getRiskType() == kElite ? kElite : kNormal) {
  SceneManager->doTextrueByTypeAndModuleName(DoTextureType::Load, ModuleName::Main_Risk);
  if (DEVICE_MEMORY_IS_ENOUGH)  // what a chapter shows
    frames::readAhead({"item_icon_pvr", "PVErisk", "PVERiskMap/map_01", "PVERiskMap/map_02", "PVERiskMap/map_03", "PVERiskMap/map_04"});
  ui.infoPanel->setVisible(false);  // until there is something to show
  // type is read when the event comes, so the request is for the campaign shown at that moment.
  const auto again = [this] { requestChapterData(type); };
  for (auto event : {"JumpToNewChapter", "GuanQiaWin", "COMBAT_RISK_FINISH"}) listen(event, again);
  // After a claim the screen is redrawn without asking the server. DoData also takes the player
  // back to the page of the chapter being fought.
  const auto redraw = [this] {
    DoData();
    refreshUI();
  };
  for (auto event : {"GainStarAwardSuccess", "GainRiskPassAwardSuccess"}) listen(event, redraw);
  listen("NET_MSG_TIMEOUT", [this] { showTab(type); });
}

void CRisk::onCleanup() { SceneManager->doTextrueByTypeAndModuleName(DoTextureType::Remove, ModuleName::Main_Risk); }

void CRisk::enter() {
  pageIndex = 1;
  requestChapterData(type);
}

void CRisk::exit() { Logic->setRiskType(); }

void CRisk::popActionCallBack() { guide::ready(); }

// The tab moves at once, but type follows only with the reply, and a failure or timeout puts the
// tab back. openChapter compares the two to notice a switch still under way.
void CRisk::requestChapterData(int64_t wanted) {
  const auto shown = [this, wanted] {
    type = wanted;
    ui.infoPanel->setVisible(true);
    DoData();
    refreshUI();
    eventManager->sendEvent("NodeSelectRefresh");
  };
  showTab(wanted);
  sendProtocol("GetParentView", {{"type", wanted}}, MessageHandler(shown, [this] { showTab(type); }));
}

void CRisk::showTab(int64_t shown) {
  // Campaigns count from 1 and tabs from 0, so normal is tab 0 and elite tab 1; the buttons must
  // stay in this order.
  chooseTab(std::vector<Ref<Button>>{ui.infoPanel.hardlvPanel.comm_btn, ui.infoPanel.hardlvPanel.elite_btn}, size_t(shown - 1));
}

void CRisk::DoData() {
  chapters_ = dataCenter->takeChapters(type);
  pages_ = Tools->takeConfigByProperty("config/Data/main/riskscenenew", "type", type);
  // Needs both lists filled first. The fighting place counts from 1, so place 5 is chapters_[4].
  pageIndex = currFightingIndex = pageOf(chapters_[dataCenter->takeFightingPlace(type) - 1]);
}

// Searches the four lanes of every page for the chapter's id. The result counts from 1, and page 1
// stands in for a chapter found on none.
size_t CRisk::pageOf(const Row& chapter) const {
  for (size_t page = 0; page < pages_.size(); page++)
    for (size_t lane = 1; lane <= kLanes; lane++)
      for (int64_t id : pages_[page].ids("pos" + std::to_string(lane)))
        if (id == chapter.num("id")) return page + 1;
  return 1;
}

void CRisk::refreshUI() {
  auto& panel = ui.infoPanel.infoPanel;
  showTab(type);
  const Row& page = pages_[pageIndex - 1];
  for (size_t lane = 1; lane <= kLanes; lane++) {
    auto& head = panel.NPC_Panel.npc(int(lane));
    head.pic->setPicture(page.text("icon" + std::to_string(lane)) + ".png");
    head.name->setText(page.text("name" + std::to_string(lane)));
  }
  panel.wordsPanel.pic->setPicture(page.text("posx") + ".png");
  refreshPageView();
  refreshHeros();
  panel.top_btn->setVisible(pageIndex > 1);
  panel.bot_btn->setVisible(pageIndex < pages_.size());
  // Pages past the one being fought can't be reached. If that is page 2 of 5, the button is live
  // on page 1 and gray on page 2.
  setOpen(*panel.bot_btn, pageIndex < currFightingIndex);
  if (!std::exchange(told_, true)) guide::ready();
}

void CRisk::refreshPageView() {
  // The same buttons serve every page, so entries of the last page would open the wrong chapters.
  cells_.clear();
  const int64_t fighting = chapters_[dataCenter->takeFightingPlace(type) - 1].num("id");
  for (size_t lane = 1; lane <= kLanes; lane++) {
    const auto ids = pages_[pageIndex - 1].ids("pos" + std::to_string(lane));
    for (size_t i = 0; i < kCells; i++) {
      auto& cell = ui.infoPanel.infoPanel.chapterPageViewcell.listPanel_(int(lane)).panel(int(i) + 1);
      // A lane with fewer than three ids fills the rest of its cells with an empty row, which
      // shows the empty panel.
      const Row chapter = i < ids.size() ? Tools->takeConfig("config/Data/main/riskparentscene", ids[i]) : Row();
      cell.commPanel->setVisible(bool(chapter));
      cell.emptyPanel->setVisible(!chapter);
      auto& button = cell.commPanel.comm_btn;
      // Removed before the empty cells are skipped, or the mark would linger in a cell that has no
      // chapter on this page.
      if (Node* mark = cell.commPanel->child(kHere)) mark->remove();
      if (!chapter) continue;
      cells_[&*button] = ids[i];
      button.bkg->setPicture(chapter.text("pic") + ".png");
      button.chapter_name->setText(chapter.text("name"));
      button.location_frame->setVisible(ids[i] == fighting);
      button.red_point->setVisible(dataCenter->hasChapterReward(chapter));
      setOpen(*button, dataCenter->isChapterOpen(chapter));
      if (ids[i] != fighting) continue;
      const auto mark = cell.commPanel->add(Tools->getAnimation("effect_plist/UI_ZhanYiXuanZe.json", "effect_plist/UI_ZhanYiXuanZe.atlas", "fire"), 1, kHere);
      mark->setPositionFraction({0.5f, 0.5f});
    }
  }
}

/// A hero's line runs from the first chapter passed under his name down to the last, over as many pages as he heads the lane.
void CRisk::refreshHeros() {
  const auto& records = WarData->RiskData->parentList;
  for (size_t lane = 1; lane <= kLanes; lane++) {
    const std::string name = "name" + std::to_string(lane);
    const auto heads = [&](size_t page) { return pages_[page].text(name) == pages_[pageIndex - 1].text(name); };
    // from and to enclose the neighbouring pages, counted from 0, where the same name heads the
    // lane; to is one past the last.
    size_t from = pageIndex - 1, to = pageIndex;
    while (from > 0 && heads(from - 1)) from--;
    while (to < pages_.size() && heads(to)) to++;
    std::vector<int64_t> run;
    for (size_t page = from; page < to; page++)
      for (int64_t id : pages_[page].ids("pos" + std::to_string(lane))) run.push_back(id);
    const auto passed = [&](int64_t id) {
      const auto record = records.get(id);
      return record && record->isPass;
    };
    // With no chapter passed, first is the size of the run and last is 0, so no cell gets a line.
    const size_t first = size_t(std::find_if(run.begin(), run.end(), passed) - run.begin());
    const size_t last = run.size() - size_t(std::find_if(run.rbegin(), run.rend(), passed) - run.rbegin());  // the one after it
    for (size_t i = 0; i < kCells; i++) {
      auto& cell = ui.infoPanel.infoPanel.chapterPageViewcell.listPanel_(int(lane)).panel(int(i) + 1);
      // The cell's place in the run, which counts on three ids in this lane on each earlier page
      // of the run. If the run starts at page index 1 and page 3 is shown, its second cell is (3 -
      // 1 - 1) * 3 + 1 = 4.
      const size_t at = (pageIndex - 1 - from) * kCells + i;
      // With first 1 and last 5, cell 1 has a lower half, cells 2 and 3 have both, and cell 4 an
      // upper half. A single passed chapter gets no line, and unpassed ones between two passed are
      // crossed by it.
      const bool top = at > first && at < last, bottom = at >= first && at + 1 < last;
      cell.commPanel.line_top->setVisible(top);
      cell.emptyPanel.line_top->setVisible(top);
      cell.commPanel.line_bot->setVisible(bottom);
      cell.emptyPanel.line_bot->setVisible(bottom);
    }
  }
}

void CRisk::openChapter(int64_t id) {
  if (ui.infoPanel.hardlvPanel.elite_btn->highlighted() != (type == kElite)) return;  // the other campaign is on its way
  const Row chapter = Tools->takeConfig("config/Data/main/riskparentscene", id);
  if (!opened<CNodeSelect>(*this)) add(make<CNodeSelect>(chapter, dataCenter->takeOpenChapters(type)), Level::Window, "nodeSelectLayer");
}

void CRisk::chooseElite() {
  // The guide's step ends with the tap itself, even if the elite campaign is closed or already
  // shown.
  guide::done();
  if (type != kElite && dataCenter->isOpen(kEliteFeature)) requestChapterData(kElite);
}

void CRisk::OnBtnClick(Button& sender) {
  if (const auto cell = cells_.find(&sender); cell != cells_.end()) return openChapter(cell->second);
  if (ui.infoPanel.hardlvPanel.elite_btn == &sender) return chooseElite();
  if (ui.infoPanel.hardlvPanel.comm_btn == &sender) return requestChapterData(kNormal);
  const bool up = ui.infoPanel.infoPanel.top_btn == &sender;
  if (!up && !(ui.infoPanel.infoPanel.bot_btn == &sender)) return;
  // Both ends are clamped: page 1 less one is 0 and goes back to 1. Turning a page needs no
  // request, since pages_ holds them all.
  pageIndex = up ? std::max<size_t>(1, pageIndex - 1) : std::min(pages_.size(), pageIndex + 1);
  refreshUI();
}
}  // namespace qel::ui
