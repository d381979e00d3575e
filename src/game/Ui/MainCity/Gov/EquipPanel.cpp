/*
 * Splits the country's siege engines over guilds, inside a tab of the window it is given. The
 * split lives in a local vector, and what is left is worked out from it whenever a button or the
 * keyboard needs it. Sending passes on the whole list, and a successful answer empties it for the
 * next split.
 */
#include "game/Ui/MainCity/Gov/EquipPanel.h"

#include "game/Data/CModelData.h"
#include "game/Ui/Comm/CKeyBoardLayerNew.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/MainCity/Gov/CAddUnion.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
EquipPanel::EquipPanel(Layer& window, const Panel& ui) : window_(window), ui(ui) { refresh(); }

int64_t EquipPanel::leftQiXieNumCanGive() const {
  // With 20 engines and shares of 5 and 8, this gives 7.
  int64_t left = ModelData->GovData->qiXieNum;
  for (auto& share : guildAndQiXie_) left -= share.num;
  return left;
}

void EquipPanel::refresh() {
  ui.ListView->clear();
  for (size_t i = 0; i < guildAndQiXie_.size(); i++) {
    const auto row = ui.ListView->append(ui.ListViewcell);
    const auto change = [this, i, label = row.numbkg.num](int by) {
      auto& num = guildAndQiXie_[i].num;
      // Adding needs an engine that is left, taking away needs one in this share. A step of 0
      // changes nothing and just writes the label, which is how a new row gets its number.
      if (by > 0 ? leftQiXieNumCanGive() > 0 : num > 0) num += by;
      label->setText(std::to_string(num));
    };
    row.Union_name->setText(guildAndQiXie_[i].guildName);
    change(0);
    row.btn_minus->onClick([change] { change(-1); });
    row.btn_plus->onClick([change] { change(1); });
    row.numbkg->onClick([this, i, label = row.numbkg.num] { type(i, *label); });
    row.delete_btn->onClick([this, i] {
      // Later shares move up by one, so the indexes kept in their rows no longer fit; refresh()
      // makes the rows anew.
      guildAndQiXie_.erase(guildAndQiXie_.begin() + long(i));
      refresh();
    });
  }
  ui.ListView->append(ui.Union_add)->onClick([this] {
    putOver(&window_, ::make<CAddUnion>([this](const data::CGuildInfo& guild) { AddOneUnionForQiXie(guild); }));
  });
}

void EquipPanel::AddOneUnionForQiXie(const data::CGuildInfo& guild) {
  guildAndQiXie_.push_back({.guildId = guild.guildIdl, .guildName = guild.guildName});
  refresh();
}

void EquipPanel::type(size_t index, Text& label) {
  putOver(&window_,
          CKeyBoardLayerNew::create(guildAndQiXie_[index].num, leftQiXieNumCanGive(), [this, index, label = Ref<Text>(&label)](std::optional<int64_t> number) {
    if (!label) return;  // the row has been sent meanwhile
    guildAndQiXie_[index].num = number.value_or(0);
    label->setText(std::to_string(guildAndQiXie_[index].num));
  }));
}

void EquipPanel::send(Button& button) {
  Value qiXies;
  // Guilds whose number is still 0 are sent along.
  for (auto& share : guildAndQiXie_) qiXies.push({{"qiXie", share.num}, {"guildId", share.guildId}});
  if (guildAndQiXie_.empty()) {
    CSystemTips::create("请先选择公会");
    return;
  }
  window_.pay(button, "ChangeCountryQiXie", {{"qiXies", qiXies}}, [this] {
    CSystemTips::create("分配攻城器械成功！");
    guildAndQiXie_.clear();
    refresh();
  });
}
}  // namespace qel::ui
