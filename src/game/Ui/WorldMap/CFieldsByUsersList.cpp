/*
 * Draws a fief from the "GetFief" body kept in data_: first its fixed yields from the config, then
 * its holders. The holder's card and FiefChallenge both work on data_ by reference, so a challenge
 * changes it in place and the event "updateCityOrFief" merely prompts a redraw. Asking for other
 * holders replaces the whole body instead.
 */
#include "game/Ui/WorldMap/CFieldsByUsersList.h"

#include <random>

#include "engine/skeleton/Skeleton.h"
#include "game/Tools/Levels.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CHeroModelNode.h"
#include "game/Ui/WorldMap/CFieldsByUser.h"
#include "game/Ui/WorldMap/FiefChallenge.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
namespace {
constexpr int kSlots = 4;
constexpr char kFigure[] = "figure";
}  // namespace

CFieldsByUsersList::CFieldsByUsersList(const Value& view, const std::string& picture) : data_(view) {
  refreshFiefInfo(picture);
  updateList();
  // FiefChallenge sends this after it has written the counts and holders into data_, so the news
  // in the event is not needed here.
  listen("updateCityOrFief", [this] { updateList(); });
  registerCmd("ShowFiefsRes", [this](const CSockMessage& reply) {  // a new day's challenges
    // Only the counts are taken over; the holders on show stay as they are.
    for (const char* count : {"num", "freeNum"}) data_.set(count, reply.body[count]);
  });
}

void CFieldsByUsersList::refreshFiefInfo(const std::string& picture) {
  const Row fief = Tools->takeConfig("config/Data/battle/Fief", data_["fiefId"].num());
  auto& info = ui.bkgPanel.infoPanel;
  // The same picture also stands in the first slot for a fief without a holder.
  if (!picture.empty())
    for (auto& pic : {info.picPanel.pic, ui.bkgPanel.ownerBkg.ownerPanel.owner(1).free}) pic->setPicture(picture);
  info.picPanel.pic->setScale(fief.text("name") == "大将军" || fief.text("name") == "太守" ? 1.6f : 1.35f);
  info.city->setText(world::cityName(data_["cityId"].num()));
  info.lv->setText(world::fiefName(data_["fiefId"].num()));
  // Shows what the rate leaves of a hundred: a myselfSilverRate of 80 reads "20%".
  info.revenueTitle.info->setText(std::to_string(100 - fief.num("myselfSilverRate")) + "%");
  info.resourceTitle.resouce1.num->setText(fief["silver"].toText() + "/15分钟");
  info.resourceTitle.resouce2.num->setText(fief["food"].toText() + "/15分钟");
}

// Safe to repeat, as every slot is set anew. With two users, slots 1 and 2 show them and 3 and 4
// vanish; with none, slot 1 alone stays as the free place.
void CFieldsByUsersList::updateList() {
  const auto& users = data_["users"].items();
  auto& owners = ui.bkgPanel.ownerBkg.ownerPanel;
  for (int slot = 1; slot <= kSlots; slot++) {
    auto& owner = owners.owner(slot);
    const bool held = size_t(slot) <= users.size(), empty = users.empty() && slot == 1;
    owner->setVisible(held || empty);
    // The new figure gets the same name, so the old one has to go first or they would pile up in
    // the panel.
    if (Node* old = owner.PlayerPanel->child(kFigure)) old->remove();
    for (const Ref<Node>& part : {Ref<Node>(owner.power), Ref<Node>(owner.union_)}) part->setVisible(held);
    for (const Ref<Node>& part : {Ref<Node>(owner.free), Ref<Node>(owner.enter)}) part->setVisible(empty);
    if (empty) owner.name->setText("无人占领");
    if (!held) continue;
    const Value& user = users[size_t(slot) - 1];
    owner.name->setText(user["name"].text());
    owner.union_->setText(user["guildName"].text().empty() ? "" : "<" + user["guildName"].text() + ">");
    owner.power.num->setText(user["power"].toText());
    const auto figure = owner.PlayerPanel->add(CHeroModelNode::createWithIcon(user["icon"].text(), 0.8f, 2), 0, kFigure);
    figure->setPosition({owner.PlayerPanel->size().w / 2, 0});
  }
  // Offered only while all four slots are taken.
  ui.bkgPanel.ownerBkg.change_btn->setVisible(users.size() == kSlots);
}

void CFieldsByUsersList::OnBtnClick(Button& sender) {
  if (ui.bkgPanel.ownerBkg.change_btn == &sender) return change();
  for (int slot = 1; slot <= kSlots; slot++)
    if (ui.bkgPanel.ownerBkg.ownerPanel.owner(slot) == &sender) clickOwner(slot);
}

// Both ways hand on data_ itself, not the constructor's view, so that their changes reach this
// window. Without holders only slot 1 is visible, and the challenge then also warns when the
// present fief is equally rich.
void CFieldsByUsersList::clickOwner(int slot) {
  if (data_["users"].size()) return void(add(::make<CFieldsByUser>(data_, slot), Level::Window));
  FiefChallenge{.asker = *this, .button = ui.bkgPanel.ownerBkg.ownerPanel.owner(slot), .view = data_, .pos = slot, .warnsAtEqual = true}.begin();
}

void CFieldsByUsersList::change() {
  std::vector<Ref<Button>> buttons{ui.bkgPanel.ownerBkg.change_btn};
  for (int slot = 1; slot <= kSlots; slot++) buttons.push_back(ui.bkgPanel.ownerBkg.ownerPanel.owner(slot));  // somebody else will stand there
  pay(buttons, "GetFief", {{"cityId", data_["cityId"]}, {"fiefId", data_["fiefId"]}}, [this](const CSockMessage& reply) {
    // Assigning keeps data_ at its address, so references to it stay valid.
    data_ = reply.body;
    updateList();
  });
}

void CFieldsByUsersList::playRandomAni() {
  constexpr double kEach = 7 * 36;  // ticks
  counter([this] {
    static std::mt19937 chance;
    const int held = int(data_["users"].size());
    // A fief without holders has no figure, and the distribution below needs an upper bound of at
    // least 1.
    if (!held) return;
    auto& owner = ui.bkgPanel.ownerBkg.ownerPanel.owner(std::uniform_int_distribution(1, held)(chance));
    // The cast gives null when the slot has no figure, and this turn passes without a blow.
    if (auto* figure = dynamic_cast<CHeroModelNode*>(owner.PlayerPanel->child(kFigure))) {
      figure->skeleton()->play("attack02");
      figure->skeleton()->queue("stand02", true);
    };
  }, kEach);
}
}  // namespace qel::ui
