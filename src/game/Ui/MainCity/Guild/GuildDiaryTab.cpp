/*
 * Lists what has happened in the guild, page by page, and starts from an empty list each time the
 * tab is opened.
 */
#include "game/Ui/MainCity/Guild/GuildDiaryTab.h"

#include "game/Tools/Tools.h"

namespace qel::ui {
GuildDiaryTab::GuildDiaryTab(CGuildInfoLayer& guild, const Panel& ui)
    : GuildTab(guild), ui(ui),
      pages_(guild, ui.diaryListView,
             {.request = "GetGuildEvent", .add = [this](size_t at, const Value& event) {
                // Plain ui would name the constructor's parameter here, which the lambda doesn't
                // capture; this->ui is the member.
                const auto row = this->ui.diaryListView->insert(at, this->ui.diaryListViewcell);
                row.time->setText(Tools->toDateStringMs(event["time"]));
                row.info->setText(event["eventDes"].text());
              }, .key = "", .onReply = [this](const Value& reply) { this->ui.none_tip->setVisible(pages_.count() + reply["eventList"].size() == 0); }}) {}

void GuildDiaryTab::open() {
  ui->setVisible(true);
  pages_.clear();
  pages_.open();
}
}  // namespace qel::ui
