/*
 * Shows the cities as fief places, each panel filled from the city's state and its config row. A
 * refresh goes through all slots, hides those it cannot fill and moves the single marker to the
 * player's own city. Flags are effects, so they are kept by city and replaced only when the
 * country changes.
 */
#include "game/Ui/WorldMap/FiefView.h"

#include "engine/layout/Layouts.h"
#include "engine/widgets/Button.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/WorldMap/WorldRules.h"

namespace qel::ui {
namespace {
std::string king(int64_t country) { return Tools->takeConfig("config/Data/main/Country", country).text("king"); }

/// The lord or the governor of a city: his title and his name.
std::pair<std::string, std::string> ruler(int64_t cityId, const data::CGlobalCityInfo& state) {
  // The first five cities name the king of their defCountryId, whoever holds them now. For the
  // others the holder decides: none, a country above kPlayerCountry with its king, or a player
  // country with the winner's name.
  constexpr int kLastCapital = 5;
  if (cityId <= kLastCapital) return {"主公：", king(world::city(cityId).num("defCountryId"))};
  if (!state.countryId) return {"", "暂无"};
  if (state.countryId > world::kPlayerCountry) return {"主公：", king(state.countryId)};
  return {"太守：", state.winName.empty() ? "暂无" : state.winName.text()};
}
}  // namespace

FiefView::FiefView(Node& map, std::function<void(int64_t)> onCity) : ui(layouts::add<decltype(ui)>(map)) {
  for (int64_t id = 1; id <= world::kSlots; id++)
    if (Node* button = bound::child(*ui.Fief_Panel, world::slot(id).c_str()).child("city_btn"))
      dynamic_cast<Button&>(*button).onClick([onCity, id] { onCity(id); });
}

void FiefView::refresh() {
  // Hidden until the loop meets the player's city, so that no marker is left on a fief he has
  // lost.
  ui.Fief_Panel.MY_fief->setVisible(false);
  ui.Fief_Panel.MY_fief.pic->setKeepSize(true);
  ui.Fief_Panel.MY_fief.pic->setPicture(resHelper->getMyHeadPic());
  for (int64_t id = 1; id <= world::kSlots; id++) {
    const auto panel = bound::as<config::parts::mapFief>(bound::child(*ui.Fief_Panel, world::slot(id).c_str()));
    const auto& state = world::state(id);
    // Both are needed: a state that has arrived and a city in the config.
    panel->setVisible(state.parsed && world::city(id));
    if (!panel->visible()) continue;
    panel.namebkg.name->setText(world::cityName(id));
    const auto [title, name] = ruler(id, state);
    panel.ownerPanel.kingbkg.title->setText(title);
    panel.ownerPanel.kingbkg.info->setText(name);
    panel.ownerPanel.unionbkg->setVisible(!state.guildName.empty());
    panel.ownerPanel.unionbkg.info->setText(state.guildName);
    // The player's own city is asked for first, so that it does not read as one to challenge.
    panel.station_bkg.info->setText(world::isMine(id) ? "我的封地" : world::isOurs(id) ? "可挑战" : "不可挑战");
    showFlag(id, state.countryId);
    if (!world::isMine(id)) continue;
    ui.Fief_Panel.MY_fief->setPosition(panel->position());
    ui.Fief_Panel.MY_fief->setVisible(true);
  }
}

void FiefView::showFlag(int64_t cityId, int64_t country) {
  // A new entry starts with country 0 and no flag, so a city without a country returns on the next
  // line.
  auto& [shown, flag] = flags_[cityId];
  if (shown == country) return;
  flag.remove();
  flag = {};
  // Noted before the return below, so that a change from country 2 to 0 takes the flag away once
  // and is then settled.
  shown = country;
  if (!country) return;
  // All countries above kPlayerCountry share one flag.
  const std::string name = country > world::kPlayerCountry ? "WW_NPCFlag" : "WW_CountryFlag_" + std::to_string(country);
  flag = effectLoader->createEffect(name, &bound::child(bound::child(*ui.Fief_Panel, world::slot(cityId).c_str()), "flagPanel")).start();
}
}  // namespace qel::ui
