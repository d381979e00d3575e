/*
 * Draws the bag from KingData->BagData and turns button presses into requests. A redraw runs from
 * refreshUI() through refreshList() to select(), which settles the selection and fills the info
 * panel and its buttons. The steps share the chosen tab, the index and id of the selected stack,
 * and the cells made so far. Selling, using and composing send a request with pay() and call
 * refreshUI() on the answer, so list and selection are worked out anew against the bag as it is
 * then.
 */
#include "game/Ui/MainCity/Bag/CBag.h"

#include <algorithm>

#include "game/Data/CDataCenter.h"
#include "game/Data/CHeroSets.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/RedPoints.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CConfirmDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Comm/DisplayHero.h"
#include "game/Ui/Comm/Paper.h"
#include "game/Ui/MainCity/Bag/CBatchUse.h"
#include "game/Ui/MainCity/Bag/ChangeUserName.h"
#include "game/Ui/MainCity/King/CKingLvUpLayer.h"
#include "game/Ui/MainCity/King/Pill.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/Social/CWriteBroadcast.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace ent = config::EntityName;
static const AtStart built([] { addScreen("Bag", plain<CBag>); });

namespace {
constexpr size_t kPage = 36;  // things by which the list grows

/// What a thing is paid with: its word and its picture.
std::pair<std::string, std::string> currencyOf(const data::CTreasure& item) {
  // Hero fragments bring 武魂 whatever their row says. Other things go by resolveItemId, and 铜币
  // steps in when that is 0, finds no item or finds one without a name.
  if (item.itemType() == ItemType::heroFragment) return {"武魂", "comm_resource_wuhun.png"};
  const int64_t id = item.config->item.num("resolveItemId");
  const Row other = id > 0 ? Tools->getItemConfig(id) : Row();
  if (!other) return {"铜币", "comm_resource_tongqian_i.png"};
  return {other.text("itemName").empty() ? "铜币" : other.text("itemName"), resHelper->getResourceIcon(id)};
}

bool isPill(int64_t entId) { return !Tools->takeConfigByProperty("config/Data/main/UserIconTemp", "entId", entId).empty(); }
bool isBook(int64_t entId) { return entId >= 30021001 && entId <= 30021005; }  // the king's
Row heroOf(const data::CTreasure& chip) { return Tools->takeConfig("config/Data/hero/SysHero", chip.config->item.num("instCur")); }
int64_t neededFor(const data::CTreasure& item) {
  // The number comes from two tables: soulNum of the hero that the fragment belongs to, or num in
  // the item's own compose entry.
  return item.itemType() == ItemType::heroFragment ? heroOf(item).num("soulNum") : item.config->compose.num("num");
}
}  // namespace

CBag::CBag() {
  // Paired with the Remove in onCleanup(); both must name the same module.
  SceneManager->doTextrueByTypeAndModuleName(DoTextureType::Load, ModuleName::Main_Bag);
  Logic->setRiskSweepPreUsrLv();
  listen("BagDataUpdate", [this] { refreshUI(); });
  listen("GemPutOn", [this] { refreshUI(); });
  ui.bkgPanel.listPanel.itemList->setScrollHandler([this](ScrollEvent event) {
    if (event == ScrollEvent::Bottom) loadMore();
  });
  // Connected before the list is asked for, so that the answer finds its listener. The refreshUI()
  // at the end draws what the record holds until then.
  KingData->BagData->connect(10068, [this] { refreshUI(); }, sigPairs);  // the whole bag has come
  if (!KingData->BagData->parsed) sendProtocol("GetTreasuryList");
  refreshUI();
}

void CBag::enter() { refreshUI(); }
void CBag::onCleanup() { SceneManager->doTextrueByTypeAndModuleName(DoTextureType::Remove, ModuleName::Main_Bag); }

// The place in this array is the value of tab_, so the order must match the lists in items(): 3 is
// btn_pieces here and fragments there.
std::array<Ref<Button>, 5> CBag::tabs() const {
  auto& tags = ui.bkgPanel.tagPanel;
  return {tags.btn_consume, tags.btn_equip, tags.btn_diamon, tags.btn_pieces, tags.btn_all};
}

const data::CBagData::Items& CBag::items() const {
  const auto& bag = *KingData->BagData;
  const data::CBagData::Items* const tabs[] = {&bag.consumes, &bag.equips, &bag.gemstones, &bag.fragments, &bag.allItems};
  return *tabs[tab_];
}

// An index past the end gives null. That is also how an empty tab ends up, with index 0 in a list
// of size 0, so callers test the result.
CBag::Item CBag::selected() const { return itemIndex_ < items().size() ? items()[itemIndex_] : nullptr; }

bool CBag::canCompose(const data::CTreasure& item) {
  // For hero fragments the record's own flag decides. Other fragments need a compose entry and
  // enough pieces: with 10 needed, 10 will do and 9 won't.
  if (item.itemType() == ItemType::heroFragment) return item.IsCompose;
  return item.itemType() == ItemType::fragment && item.config->compose && item.itemCount >= neededFor(item);
}

void CBag::refreshUI() {
  ui.bkgPanel.tagPanel.count.info->setText(std::to_string(KingData->BagData->allItems.size()) + "/300");
  chooseTab(tabs(), tab_);
  refreshList();
}

void CBag::refreshList() {
  auto& panel = ui.bkgPanel.listPanel;
  const auto& items = this->items();
  // At least a page, or as many as there are cells already, but not more than there are things.
  // With 100 things a new bag shows 36; with 72 cells made, a tab of 50 shows 50 and hides 22
  // cells.
  const size_t shown = std::min(items.size(), std::max(cells_.size(), kPage));
  grow(shown);
  for (size_t i = 0; i < cells_.size(); i++) {
    cells_[i]->setVisible(i < shown);
    if (i < shown) refreshCell(cells_[i], *items[i]);
  }
  panel.loadMoreText->setVisible(items.size() > shown);
  panel.emptyText->setVisible(items.empty());
  // The selected stack stays so, wherever it stands by now; one that is gone gives way to what stands in its place.
  const auto at = std::ranges::find(items, selectedId_, [](auto& item) { return int64_t(item->id); });
  // The fallback is clamped to the list: if the last of 10 is sold, index 9 becomes 8. For an
  // empty list the max() keeps the subtraction from wrapping below zero and gives 0.
  select(at != items.end() ? size_t(at - items.begin()) : std::min(itemIndex_, std::max<size_t>(1, items.size()) - 1));
}

void CBag::grow(size_t count) {
  auto& panel = ui.bkgPanel.listPanel;
  while (cells_.size() < count) {
    cells_.push_back(panel.itemList->append(panel.itemListCell));
    // The index is taken after push_back, so it is the new cell's own place. It stays right
    // because cells_ only grows and surplus cells are hidden, not removed.
    cells_.back()->onClick([this, index = cells_.size() - 1] { select(index); });
  }
}

/// Grows by a page, not more than once while a finger rests at the end.
void CBag::loadMore() {
  const size_t before = cells_.size();
  if (growing_ || items().size() <= before) return;
  growing_ = true;
  doLater(30, [this] { growing_ = false; });
  // With 100 things and 36 cells this makes 72, and 100 the next time. Only the new cells are
  // written below, as the earlier ones haven't changed.
  grow(std::min(items().size(), before + kPage));
  for (size_t i = before; i < cells_.size(); i++) refreshCell(cells_[i], *items()[i]);
  ui.bkgPanel.listPanel.loadMoreText->setVisible(items().size() > cells_.size());
}

void CBag::refreshCell(const Cell& cell, const data::CTreasure& item) {
  // Things that don't stack are passed no count at all, rather than a 1.
  const bool stacks = item.config->item.num("sumAble") == 1;
  Tools->loadItem(*cell, int64_t(item.entId), stacks ? std::optional(int64_t(item.itemCount)) : std::nullopt);
  cell.LV->setVisible(item.itemType() == ItemType::equip && item.level > 0);
  cell.LV->setText(std::to_string(item.level));
  cell.select_frame->setVisible(item.id == selectedId_);
  cell.enough_frame->setVisible(canCompose(item));
}

void CBag::select(size_t index) {
  // The old frame must go before itemIndex_ changes, since that index is the only way back to its
  // cell.
  if (itemIndex_ < cells_.size()) cells_[itemIndex_].select_frame->setVisible(false);
  itemIndex_ = index;
  // selected() reads itemIndex_, so this has to follow the line above. 0 stands for no selection.
  selectedId_ = selected() ? int64_t(selected()->id) : 0;
  // After a redraw the selected stack may stand beyond the cells made so far, say at 50 with 36
  // cells. It is selected all the same, and refreshCell() frames it by its id once loadMore()
  // makes its cell.
  if (selected() && index < cells_.size()) cells_[index].select_frame->setVisible(true);
  refreshItemInfo();
}

void CBag::refreshItemInfo() {
  auto& info = ui.bkgPanel.infoPanel;
  const Item item = selected();
  info->setVisible(bool(item));
  if (!item) return;
  const Row& row = item->config->item;
  const auto type = item->itemType();
  const bool equip = type == ItemType::equip, piece = type == ItemType::heroFragment || type == ItemType::fragment;
  Tools->loadItem(*info.icon, int64_t(item->entId), row.num("sumAble") == 1 ? std::optional(int64_t(item->itemCount)) : std::nullopt);
  info.icon.LV->setVisible((equip || type == ItemType::gem) && item->level > 0);
  info.icon.LV->setText(std::to_string(item->level));
  info.name->setText(row.text("itemName"));
  info.name->setTextColor(onPaper(row.num("color")));
  info.level->setVisible(equip || piece);
  // Pieces show what is there against what is needed, such as "合成需要: 12/30". The other text is
  // written for everything else, but is visible for equipment only.
  info.level->setText(
      piece ? "合成需要: " + std::to_string(item->itemCount) + "/" + std::to_string(neededFor(*item)) : "品级：" + item->config->equip["showvalue"].toText());
  // An empty Row, as for anything that isn't equipment, hides the line about the army.
  const Row army = equip ? Tools->takeConfig("config/Data/battle/Army", item->config->equip.num("armylimit")) : Row();
  info.soldier_limit->setVisible(bool(army));
  if (army) info.soldier_limit->setText(army.text("armyName"));

  const int64_t price = row.num("sellPrice");
  info.pricePanel.title->setText(price > 0 ? "回收单价" : "不可回收");
  info.pricePanel.icon->setVisible(price > 0);
  info.pricePanel.num->setVisible(price > 0);
  info.pricePanel.icon->setKeepSize(true);
  if (price > 0) info.pricePanel.icon->setPicture(currencyOf(*item).second);
  info.pricePanel.num->setText(std::to_string(price));
  refreshItemInfoList(*item);
  refreshButtons(*item);
}

void CBag::refreshItemInfoList(const data::CTreasure& item) {
  auto& info = ui.bkgPanel.infoPanel;
  auto& list = info.ListView;
  // The list is built from nothing for each selection, and the order of the appends is the order
  // of the cells: values, fates, description, skill.
  list->clear();
  const auto attribute = [&](const std::string& name, const std::string& value) {
    auto cell = list->append(info.listViewcell_Attribute);
    cell.attr->setText(name);
    cell.num->setText(value);
  };
  const auto group = [&](const std::string& picture, const std::string& name, const std::string& text) {
    auto cell = list->append(info.listViewcell_group);
    cell.picbkg->setVisible(!picture.empty());
    cell.picbkg.pic->setKeepSize(true);
    if (!picture.empty()) cell.picbkg.pic->setPicture(picture);
    cell.name->setText(name);
    cell.des->setText(text);
  };
  const auto& config = *item.config;
  const auto type = item.itemType();
  // A gem's values are read at 0, those of equipment at its level, so a piece at level 3 shows
  // textAt(3).
  if (type == ItemType::equip || type == ItemType::gem)
    for (auto& value : type == ItemType::gem ? config.gem.values : config.equip.values)
      attribute(Tools->getAtrrNameByType(value.type), value.textAt(type == ItemType::gem ? 0 : int64_t(item.level)));
  if (type == ItemType::heroFragment) {
    const Row hero = heroOf(item);
    attribute("兵种", Tools->takeConfig("config/Data/battle/Army", hero.num("armyEntId")).text("armyName"));
    // The table holds tenths: 125 is shown as 12.5.
    attribute("成长值", Value(double(hero.num("growing")) / 10).toText());
  }
  if (type == ItemType::equip)
    for (const int64_t id : config.equip.ids("heroFateIds"))
      if (const Row fate = Tools->takeConfig("config/Data/hero/HeroFate", id))
        group(resHelper->getItemByEntityId(fate["reqIds"].num()), fate.text("fateName"), fate.text("fateDesc"));
  list->append(info.listViewcell_describe).des->setText(config.item.text("itemDesc"));
  // skillId is read for equipment only; for the rest id is 0 and no skill cell follows.
  if (const int64_t id = type == ItemType::equip ? config.equip.num("skillId") : 0; id > 0) {
    const Row skill = Tools->takeConfig("config/Data/hero/HeroSkill", id);
    group(resHelper->getSkillIconById(id), skill.text("skillName"), skill.text("skillDesc"));
  }
}

// Fills actions_ with what the selected thing allows. Entry 0 belongs to btn(1), entry 1 to btn(2)
// and so on; OnBtnClick() finds the action by the same rule, so titles and effects stay together.
void CBag::refreshButtons(const data::CTreasure& item) {
  const Row& row = item.config->item;
  const bool sells = row.num("sellPrice") > 0;
  const int64_t usable = row.num("useAble");
  actions_.clear();
  const auto offer = [this](bool offered, Action action) {
    if (offered) actions_.push_back(action);
  };
  switch (item.itemType()) {
    case ItemType::equip:
      offer(true, Action::Wear);
      offer(sells, Action::Sell);
      break;
    case ItemType::gem: offer(true, Action::Wear); break;
    case ItemType::fragment:
    case ItemType::heroFragment:
      offer(canCompose(item), Action::Compose);
      offer(sells, Action::Sell);
      break;
    default:
      offer(sells, Action::Sell);
      offer(usable == 1, Action::UseMany);
      // With a price and useAble 1 the three buttons are 出售, 批量使用 and 使用. Without a price and with
      // useAble 2 only 使用 is left, and it moves up to the first button.
      offer(usable == 1 || usable == 2, Action::Use);
  }
  // Indexed by the value of Action, so the titles must keep the order of that enum.
  static constexpr const char* kTitles[] = {"出售", "批量使用", "使用", "穿戴", "合成"};
  for (int i = 0; i < 3; i++) {
    auto& button = ui.bkgPanel.infoPanel.btnsPanel.btn(i + 1);
    button->setVisible(size_t(i) < actions_.size());
    if (button->visible()) button.title->setText(kTitles[int(actions_[size_t(i)])]);
  }
}

void CBag::OnBtnClick(Button& sender) {
  for (size_t i = 0; i < tabs().size(); i++)
    if (tabs()[i] == &sender) {
      tab_ = i;
      // Moves the selection to the first thing of the new tab. Otherwise refreshList() would look
      // for the old id and stay on it wherever the new tab lists it too.
      select(0);
      refreshUI();
      ui.bkgPanel.listPanel.itemList->jumpTo(0);
      return;
    }
  for (int i = 0; i < 3; i++)
    if (ui.bkgPanel.infoPanel.btnsPanel.btn(i + 1) == &sender && size_t(i) < actions_.size()) return act(actions_[size_t(i)], sender);
}

void CBag::act(Action action, Button& button) {
  const Item item = selected();
  if (!item) return;
  switch (action) {
    case Action::Sell: return sell(item, button);
    case Action::UseMany: add(make<CBatchUse>(*this, item)); return;
    case Action::Use: return useItem(item, button);
    case Action::Wear: return wear(*item);
    case Action::Compose: return compose(item, button);
  }
}

/// Sells the whole stack that was chosen, whatever stands in its place by the time of the answer.
void CBag::sell(const Item& item, Button& button) {
  const Row& row = item->config->item;
  // Count and price are read before the question is put, so what is sent and what is told are what
  // the player agreed to: 20 at 50 each make 1000.
  const int64_t count = item->itemCount, price = row.num("sellPrice");
  const std::string gain = std::to_string(count * price) + currencyOf(*item).first;
  const auto send = [this, id = int64_t(item->id), count, gain, button = Ref<Button>(&button)] {
    pay(*button, "SellItem", {{"id", id}, {"num", count}}, [this, gain] {
      CSystemTips::create("出售成功，获得" + gain);
      refreshUI();
    });
  };
  // Equipment, fragments that could be composed now and stacks of more than one ask first. A
  // single ordinary thing is sold at once.
  const bool asks = item->itemType() == ItemType::equip || canCompose(*item) || (count > 1 && row.num("sumAble") > 0);
  if (!asks) return send();
  CConfirmDialog::create({.text = "出售" + std::to_string(count) + "个" + row.text("itemName") + ",将获得" + gain + ",是否继续?", .callback = [send](bool yes) {
    if (yes) send();
  }, .parent = this});
}

void CBag::useItem(const Item& item, Button& button) {
  // This card and the next open a window of their own, and no UseItem is sent from here.
  if (item->entId == ent::qianlichuanyin) return void(putOver(this, make<CWriteBroadcast>()));
  if (item->entId == ent::gaimingka) return void(add(make<ChangeUserName>()));
  const auto send = [this, id = int64_t(item->id), button = Ref<Button>(&button)] { use(*this, *button, id, 1); };
  if (!isPill(item->entId)) return send();
  CConfirmDialog::create({.text = pill::question(item->config->item.text("itemName")), .callback = [send](bool yes) {
    if (yes) send();
  }, .parent = this});
}

// Serves both the single use and CBatchUse, which passes itself as asker. The stack is looked up
// by id at this moment; if it is gone, nothing is sent and done isn't called.
void CBag::use(Layer& asker, Button& button, int64_t id, int64_t num, std::function<void()> done) {
  const Item item = KingData->BagData->treasuryList.get(id);
  if (!item) return;
  // entId is kept by value, because the answer needs it even if the last of the stack has been
  // used up. done comes at the end, as CBatchUse removes itself there.
  asker.pay(button, "UseItem", {{"num", num}, {"id", id}}, [this, entId = int64_t(item->entId), done](const CSockMessage& reply) {
    refreshUI();
    Tools->showGainTips(entId, reply.body["num"].num());
    if (isBook(entId)) tellKingsRise();
    if (done) done();
  });
}

void CBag::wear(const data::CTreasure& item) {
  // Set before the screen changes, so that the choice is in place when HeroInfo opens.
  Logic->setHeroInfoParameterTagType(item.itemType() == ItemType::gem ? "diamond" : "equip");
  goOnTo(*this, "HeroInfo");
}

void CBag::showComposed(int64_t sysHeroId) {
  putOver(this, make<DisplayHero>(sysHeroId));
  tellWonHero(Tools->takeConfig("config/Data/hero/SysHero", sysHeroId), "合成成功，");
  refreshUI();
}

void CBag::compose(const Item& item, Button& button) {
  // Composing goes by the kind of thing, entId, whereas selling and using name the stack by its
  // id.
  const Value body{{"entId", int64_t(item->entId)}};
  if (item->itemType() == ItemType::heroFragment)
    pay(button, "CompositeHeroChip", body, [this](const CSockMessage& reply) { showComposed(reply.body["sysHeroId"].num()); });
  else
    pay(button, "EquipCompose", body, [this, target = item->config->compose.num("targetId")] {
      // target was captured when the request went out, so the message doesn't depend on the pieces
      // still being in the bag.
      CSystemTips::create("成功合成了" + Tools->getItemConfig(target).text("itemName"));
      refreshUI();
      // The mark is only ever cleared here, and only when checkEquipFragment() finds nothing more
      // after this composition.
      if (!RedPoints::checkEquipFragment()) eventManager->sendEvent("refreshRedPoint", Value{{"flag", false}, {"name", "tiejiang"}});
    });
}
}  // namespace qel::ui
