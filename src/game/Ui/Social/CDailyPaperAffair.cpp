/*
 * Lists the daily papers with picture and title, and opens a paper's own window over the parent
 * when its row is pressed. The base class requests the entries, keyed by "dayTag", and add()
 * builds a row from each.
 */
#include "game/Ui/Social/CDailyPaperAffair.h"

#include "game/Tools/Tools.h"
#include "game/Ui/Social/COnePaperAffairLayer.h"
#include "game/Ui/Social/CPaperNoticeEditLayer.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
CDailyPaperAffair::CDailyPaperAffair(Layer& parent, const Panels& panels)
    : CAffair(parent, panels.world_Panel, panels.world_Panel.newsListView, panels.world_Panel.none_tip,
              {.request = "GetWorldEventFirstList", .add = [this](size_t at, const Value& entry) { add(at, entry); }, .key = "dayTag"}),
      ui(panels.world_Panel) {
  // Asked once per window. Only a truthy "canSendNote" puts the extra row for writing a notice at
  // the top; otherwise the list holds papers alone.
  parent.sendProtocol("GetCanSendNote", {}, [this](const CSockMessage& reply) {
    if (!reply.body["canSendNote"].truthy()) return;
    list_->insert(0, ui.newsListViewcell_btn)->onClick([this] { putOver(&parent_, ::make<CPaperNoticeEditLayer>()); });
  });
}

void CDailyPaperAffair::add(size_t at, const Value& entry) {
  const auto row = list_->insert(at, ui.newsListViewcell);
  row.pic->setPicture(Tools->takeConfig("config/Data/main/worldeventtemplate", entry["firstEventId"].num()).text("background"));
  row.info->setText(entry["title"].text());
  row->onClick([this, day = entry["dayTag"]] { putOver(&parent_, ::make<COnePaperAffairLayer>(day)); });
}
}  // namespace qel::ui
