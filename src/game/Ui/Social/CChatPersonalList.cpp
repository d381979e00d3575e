/*
 * Lists partners for private chats, taken from the data cache or from a search by name, and starts
 * a chat when a row's talk button is pressed. Both ways end in show(), which replaces all rows and
 * then asks the server which of the users are online. The replies pass through life_.guard().
 */
#include "game/Ui/Social/CChatPersonalList.h"

#include "game/Data/CDataCenter.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CSystemTips.h"

namespace qel::ui {
void CChatPersonalList::refresh() {
  auto& cache = dataCenter->cache();
  auto names = cache.select("ChatRecently").items();
  // The cache yields the names in the opposite order to the one shown.
  std::reverse(names.begin(), names.end());
  Value::List users;
  for (auto& name : names) users.push_back(cache.select("ChatRecently", name.text()));
  show(users);
}

void CChatPersonalList::show(const Value::List& users) {
  ui.playerListView->clear();
  Value names;
  std::vector<std::pair<std::string, Ref<Node>>> marks;
  for (auto& user : users) {
    const std::string name = user["userName"].text();
    const auto row = ui.playerListView->append(ui.playerListViewcell);
    // Records come in two shapes: one without "vip" has its level under "vipLv", so it is wrapped
    // anew under the keys used otherwise.
    showChatHead(row.headbkg, user.has("vip") ? user : Value{{"icon", user["icon"]}, {"vip", user["vipLv"]}});
    row.name->setText(name);
    row.country->setPicture(resHelper->getFiefCountryIcon(user[user.has("country") ? "country" : "countryId"].num()));
    row.talk_btn->onClick([this, name, offline = Ref<Node>(row.offlinebkg)] {
      if (offline->visible()) CSystemTips::create("用户当前不在线!");
      else chatWith_(name);
    });
    names.push(Value{{"userName", name}});
    marks.push_back({name, row.offlinebkg});
  }
  if (users.empty()) return;
  // The reply can only take offline marks away, so a name missing from it keeps its mark. Each
  // mark is tested first, since a later show() may have cleared the rows by then.
  layer_.sendProtocol("GetOnline", Value{{"users", names}}, life_.guard([marks](const CSockMessage& reply) {
    for (auto& online : reply.body["users"].items())
      for (auto& [name, mark] : marks)
        if (mark && online["userName"].text() == name) mark->setVisible(false);
  }));
}

bool CChatPersonalList::press(Button& sender) {
  if (!(ui.searchPanel.search_btn == &sender)) return false;
  const std::string name = ui.searchPanel.TextField_1->text();
  if (name.empty()) CSystemTips::create("请输入要查找的玩家名!");
  else layer_.pay(sender, "GetChatUser", Value{{"userName", name}}, life_.guard([this](const CSockMessage& reply) { show({reply.body}); }));
  return true;
}
}  // namespace qel::ui
