/*
 * Lists the opened cities, each with its holder and its three leading guilds, as one reply from
 * the server describes them. Entering marks the activity as seen, then asks for the view;
 * refresh() rebuilds the whole list from the reply, so entering again leaves no old rows behind.
 */
#include "game/Ui/Activities/WarCityLayer.h"

#include "engine/Utf8.h"
#include "game/Logic/Logic.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Activities/ChallengeActivities.h"
#include "game/Ui/Comm/Countdown.h"

namespace qel::ui {
namespace {
enum Status { New = 1, Seen = 2 };
}

static const AtStart joined([] {
  ChallengeActivities::tabs().push_back(
      {13, "城池易主", [] { return runs(Logic->warOpenStatus); }, [] { return Logic->warOpenStatus == New; }, page<WarCityLayer>});
});

WarCityLayer::WarCityLayer(ActivityWindow&) {}

void WarCityLayer::enter() {
  // Set before tellActivities(), so that whoever it tells already finds Seen.
  Logic->warOpenStatus = Seen;
  tellActivities();
  sendProtocol("GetWarOpenAct", Value::table(), [this](const CSockMessage& reply) { refresh(reply.body); });
}

void WarCityLayer::refresh(const Value& view) {
  ui.ListPanel.ListView->clear();
  // Cities keep the order of `citys`; openCityIds decides which of them get a row.
  for (auto& city : view["citys"].items())
    for (auto& id : view["openCityIds"].items())
      if (id == city["cityId"]) addCity(city);
  ui.ListPanel.none_tip->setVisible(ui.ListPanel.ListView->count() == 0);
  ui.timePanel->setVisible(view.has("endTime"));  // not while they still vote
  countDown(*ui.timePanel.CD_time, view["endTime"].num(), {}, timeLeft::words);
}

void WarCityLayer::addCity(const Value& city) {
  auto row = ui.ListPanel.ListView->append(ui.ListPanel.ListViewcell_1);
  row.city_name->setText(Tools->takeConfig("config/Data/battle/WarCity", city["cityId"].num()).text("cityName"));
  const std::string holder = city["guildName"].text();
  std::string_view rest = holder;
  // Cuts the first character off `rest`, so the difference in size is that character's length in
  // bytes. A name that begins with a three-byte character puts just those three bytes on the flag.
  takeCharacter(rest);
  row.flag->setVisible(!holder.empty());
  row.flag.flag_name->setText(holder.substr(0, holder.size() - rest.size()));
  row.holder->setText(holder.empty() ? "无人占据" : holder);
  Value::List guilds = city["gds"].items();
  // The larger number comes first, and on a tie the smaller guildId: guilds 9 and 3 with 5 each
  // and guild 7 with 8 stand as 7, 3, 9.
  std::sort(guilds.begin(), guilds.end(),
            [](const Value& a, const Value& b) { return std::pair(-a["num"].num(), a["guildId"].num()) < std::pair(-b["num"].num(), b["guildId"].num()); });
  // Places without a guild are written too, as "---" and 0.
  for (size_t place = 0; place < 3; place++) {
    const bool there = place < guilds.size();
    row.union_(int(place) + 1).medal->setPicture(resHelper->getThenTopOfThreeByRank(int64_t(place) + 1));
    row.union_(int(place) + 1).union_->setText(there ? guilds[place]["guildName"].text() : "---");
    row.union_(int(place) + 1).info->setText(there ? guilds[place]["num"].toText() : "0");
  }
}
}  // namespace qel::ui
