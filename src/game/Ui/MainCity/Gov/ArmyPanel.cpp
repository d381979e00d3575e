/*
 * Edits which guild holds which of the country's armies, on a local copy that reaches the server
 * only through send(). load() builds the holders from the shared army data, the clicks change
 * them, and each change ends in refresh(), which draws both lists again from the holders. Row
 * handlers and dialogs keep guild ids rather than pointers, since the holders may move or vanish
 * before an answer comes. After a successful send load() starts over.
 */
#include "game/Ui/MainCity/Gov/ArmyPanel.h"

#include "game/Data/CModelData.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Gov/CAddArmy.h"
#include "game/Ui/MainCity/Gov/CAddUnion.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
static const auto& countryArmies() { return ModelData->GovData->countryArmys; }

ArmyPanel::ArmyPanel(Layer& window, const Panel& ui) : window_(window), ui(ui), armies_(ui.leftPanel.armyListView, ui.leftPanel.armyListViewcell) {}

void ArmyPanel::load() {
  armysForGuild_.clear();
  armysNotAllocated_ = false;
  std::map<int64_t, size_t> places;
  for (auto& [id, army] : countryArmies()) {
    // An army without a guild id or without a guild name counts as free, and is what makes
    // canGive() agree.
    if (!army->guildId || army->guildName.empty()) {
      armysNotAllocated_ = true;
      continue;
    }
    // Maps a guild to its place in the vector, in order of first appearance. Armies of guilds 7,
    // 9, 7 make two holders: 7 with two armies and 9 with one. The offered index is the current
    // size, which is right only for a new guild.
    const auto [place, first] = places.try_emplace(army->guildId, armysForGuild_.size());
    if (first) armysForGuild_.push_back({.guildId = army->guildId, .guildName = army->guildName});
    armysForGuild_[place->second].armys.push_back(id);
  }
  // Remembered for send(), where an emptied list means something only if it wasn't empty here.
  haveDataInTheBeginning_ = !armysForGuild_.empty();
  refresh();
}

void ArmyPanel::refresh() {
  std::set<int64_t> given;
  // Taken from the holders, not from the server's data, so the used marks follow changes that
  // aren't sent yet.
  for (auto& holder : armysForGuild_) given.insert(holder.armys.begin(), holder.armys.end());
  const auto armies = countryArmies().list();
  armies_.fill(armies.size(), [&](auto& row, size_t i) {
    row.numbkg.info->setText(std::to_string(armies[i]->index));
    row.name->setText(armies[i]->name);
    row.num->setText(std::to_string(armies[i]->num));
    row.used_frame->setVisible(given.count(armies[i]->npcId));
  });

  auto& list = *ui.rightPanel.ListView;
  // The list is built anew each time; without this it would lose its scroll position at every
  // change.
  const float place = list.percent().y;
  list.clear();
  for (auto& holder : armysForGuild_) addRow(holder);
  list.append(ui.rightPanel.Union_add)->onClick([this] {
    if (canGive()) chooseUnion([this](const data::CGuildInfo& guild) { AddOneUnionForArmy(guild); });
  });
  list.jumpTo(place);
}

ArmyPanel::Holder* ArmyPanel::find(int64_t guildId) {
  const auto holder = std::find_if(armysForGuild_.begin(), armysForGuild_.end(), [&](auto& one) { return one.guildId == guildId; });
  return holder == armysForGuild_.end() ? nullptr : &*holder;
}

void ArmyPanel::addRow(const Holder& holder) {
  const auto row = ui.rightPanel.ListView->append(ui.rightPanel.ListViewcell);
  row.Union_name.info->setText(holder.guildName);
  row.army->setText(holder.armys.empty() ? "" : std::to_string(holder.armys.size()) + "支军队");
  row.army_add->setVisible(holder.armys.empty());
  row.check_btn->setVisible(!holder.armys.empty());
  row.army_add->onClick([this, id = holder.guildId] { chooseArmies(id); });
  row.check_btn->onClick([this, id = holder.guildId] { chooseArmies(id); });
  row.Union_name->onClick([this, id = holder.guildId] {
    if (canGive()) chooseUnion([this, id](const data::CGuildInfo& guild) { ModifyOneUnionForArmy(id, guild); });
  });
  row.delete_btn->onClick([this, id = holder.guildId] {
    std::erase_if(armysForGuild_, [id](auto& one) { return one.guildId == id; });
    refresh();
  });
  addNumbers(holder.armys);
}

/// Lines of ten numbers tell which armies they are.
void ArmyPanel::addNumbers(const std::vector<int64_t>& armies) {
  constexpr size_t kSlots = 10;
  for (size_t first = 0; first < armies.size(); first += kSlots) {
    auto row = ui.rightPanel.ListView->append(ui.rightPanel.ListViewcell_0);
    for (size_t i = 0; i < kSlots; i++) {
      // Thirteen armies make two lines, the second with three numbers and seven hidden slots. An
      // id that gives no army is hidden too.
      const auto army = first + i < armies.size() ? countryArmies()[armies[first + i]] : nullptr;
      auto& number = row.numbkg_(int(i) + 1);
      number->setVisible(army != nullptr);
      if (army) number.info->setText(std::to_string(army->index));
    }
  }
}

bool ArmyPanel::canGive() const {
  if (!armysNotAllocated_) CSystemTips::create("没有可分配的国家军队！");
  return armysNotAllocated_;
}

void ArmyPanel::chooseUnion(std::function<void(const data::CGuildInfo&)> chosen) {
  // The dialog is told which guilds already have a row.
  std::set<int64_t> listed;
  for (auto& holder : armysForGuild_) listed.insert(holder.guildId);
  putOver(&window_, ::make<CAddUnion>(std::move(chosen), listed));
}

void ArmyPanel::AddOneUnionForArmy(const data::CGuildInfo& guild) {
  // The new row starts without armies, and send() refuses as long as it has none.
  armysForGuild_.push_back({.guildId = guild.guildIdl, .guildName = guild.guildName});
  refresh();
}

void ArmyPanel::ModifyOneUnionForArmy(int64_t guildId, const data::CGuildInfo& guild) {
  // Only the guild changes and the armies stay with the row. The new holder is built in full
  // before it replaces the old one, so reading the old list here is fine.
  if (auto* holder = find(guildId)) *holder = {.guildId = guild.guildIdl, .guildName = guild.guildName, .armys = holder->armys};
  refresh();
}

void ArmyPanel::chooseArmies(int64_t guildId) {
  if (canGive())
    putOver(&window_, ::make<gov::CAddArmy>(find(guildId)->armys, [this, guildId](const std::vector<int64_t>& armies) { AddOneArmy(guildId, armies); }));
}

/// An army belongs to one guild: all others lose it.
void ArmyPanel::AddOneArmy(int64_t guildId, const std::vector<int64_t>& armies) {
  auto* guild = find(guildId);
  // The guild may have lost its row before the answer came.
  if (!guild) return;
  // The chosen armies are first taken from every holder and then given to this one as its whole
  // list. Armies that it had and that weren't chosen again thus become free.
  const std::set<int64_t> taken(armies.begin(), armies.end());
  for (auto& holder : armysForGuild_) std::erase_if(holder.armys, [&](int64_t id) { return taken.count(id); });
  guild->armys = armies;
  refresh();
}

/// Sends who has which army now, and those that nobody has any more as free.
void ArmyPanel::send(Button& button) {
  Value countryArmys;
  std::set<int64_t> given;
  bool guildEmpty = false;
  for (auto& holder : armysForGuild_) {
    guildEmpty |= holder.armys.empty();
    given.insert(holder.armys.begin(), holder.armys.end());
    for (const auto id : holder.armys) countryArmys.push({{"guildId", holder.guildId}, {"npcId", id}});
  }
  // Armies that the data still gives to a guild but no holder has are sent with guild 0. One that
  // was free before and still is isn't sent at all.
  for (auto& [id, army] : countryArmies())
    if (army->guildId && !given.count(id)) countryArmys.push({{"guildId", 0}, {"npcId", id}});
  // An empty list is refused only if it was empty from the start; otherwise it means that all
  // armies are to be freed. A guild without an army is refused in any case.
  const char* refusal = armysForGuild_.empty() && !haveDataInTheBeginning_ ? "请先选择公会" : guildEmpty ? "请先给公会分配国家军队" : nullptr;
  if (refusal) {
    CSystemTips::create(refusal);
    return;
  }
  window_.pay(button, "ChangeCountryArmy", {{"countryArmys", countryArmys}}, [this] {
    CSystemTips::create("调整国家军队成功！");
    load();
  });
}
}  // namespace qel::ui
