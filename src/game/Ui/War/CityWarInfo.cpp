/*
 * Keeps the room of one city's war in step with the server. The state of the war arrives by
 * message and runs through setWarInfo, which works out whether the player is in the list, starts
 * or ends the polling, and has the lists and buttons drawn anew. Joining and changing troops send
 * a request and leave the drawing to the next state that comes in. The window goes when the player
 * enters the battle or when the server says that this city's war is closed.
 */
#include "game/Ui/War/CityWarInfo.h"

#include "game/Data/CDataCenter.h"
#include "game/Logic/Logic.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/War/SelArmy.h"

namespace qel::ui {
namespace {
enum : int64_t { kAttack = 1, kDefence };
constexpr int kPollTicks = 200;

// A member without the field counts as type 1; a value that is there passes as it is, even one
// outside 1 to 3.
int64_t troopOf(const Value& member) { return member.has("troopType") ? member["troopType"].num() : 1; }
}  // namespace

// The panel stays hidden until refreshInfoView has something to fill it with. The handlers are
// registered before reqWarInfo, so the answer finds them in place.
CityWarInfo::CityWarInfo(int64_t cityId, const Value& warInfo, bool isHost) : cityId_(cityId), isHost_(isHost) {
  ui.infoPanel->setVisible(false);
  registerCmd("TestJoinCityWarRes", [this](const CSockMessage& message) { setWarInfo(message.body); });
  // Here {`status`, `res`} lies one level deeper, under the body's own `res`; in the answer to
  // joining it is the body itself. Both reach setWarInfo in the same shape.
  registerCmd("TestGetCityWarInfoMsg", [this](const CSockMessage& message) { setWarInfo(message.body["res"]); });
  registerCmd("TestStartCityWarMsg", [this] { doEnterWar(); });
  registerCmd("TestColseCityWarRes", [this](const CSockMessage& message) {
    if (message.body["cityId"].num() == cityId_) remove();
  });
  if (warInfo.isNothing()) reqWarInfo();
  else setWarInfo(warInfo);
}

void CityWarInfo::showState(Text& text, const Value& war) {
  // Any status but 1 reads as waiting.
  const bool fighting = war["status"].num() == 1;
  text.setText(fighting ? "战斗中" : "等待中");
  text.setTextColor(fighting ? Color{255, 17, 34} : Color{20, 140, 40});
}

std::string CityWarInfo::armyName(int64_t type) {
  constexpr const char* names[] = {"陷阵营", "器械营", "辎重营"};
  return type >= 1 && type <= 3 ? names[type - 1] : "";
}

void CityWarInfo::reqWarInfo() { sendProtocol("TestGetCityWarInfo", {{"cityId", cityId_}}); }

void CityWarInfo::setWarInfo(const Value& warInfo) {
  // Without a table in `res` nothing changes: the lists, isJoin_ and the polling stay as they
  // were.
  if (!warInfo["res"].isTable()) return;
  // This loop raises isJoin_ but does not lower it when the player is missing from the list; the
  // answer to quitting does that.
  for (auto& member : warInfo["res"]["warList"].items())
    if (dataCenter->isThisMe(member["userId"].num(), member["userName"].text())) isJoin_ = true;
  // The test of poll_ keeps a second ticker from starting with each answer. Once the player is in,
  // the exchange leaves poll_ empty, so polling can start again after he quits.
  if (!isJoin_ && !poll_) poll_ = continue_([this] { reqWarInfo(); }, kPollTicks);
  if (isJoin_) removeUpdater(std::exchange(poll_, {}));
  refreshInfoView(warInfo);
}

template <class Side> void CityWarInfo::addMember(const Side& side, const Value& member) {
  const int64_t type = troopOf(member);
  auto row = side.ListView->append(side.ListViewcell);
  row.name->setText(member["userName"].text());
  row.army->setText(armyName(type));
  row.power.info->setText(member["power"].toText());
  const bool me = dataCenter->isMe(member["userId"].num());
  row.me_frame->setVisible(me);
  row->setZoom(0);
  // Rows of others end here; what follows belongs to the player's own row.
  if (!me) return row->setHandler([](Button&, TouchPhase) {});
  // A touch on his own row asks for the next troop type: 1 gives 2, 2 gives 3, 3 gives 1. Zero or
  // less counts as 0 and gives 1.
  row->onClick([this, type] { changeTroop(std::max<int64_t>(type, 0) % 3 + 1); });
  ui.infoPanel.btnPanel.bkg2.army->setVisible(true);
  ui.infoPanel.btnPanel.bkg2.army.info->setText(armyName(type));
  myGroup_ = member["groupId"].num();
}

void CityWarInfo::refreshInfoView(const Value& warInfo) {
  auto& panel = ui.infoPanel;
  panel->setVisible(true);
  panel.titlebkg.title->setText(warInfo["res"]["citiName"].text());
  showState(*panel.state, warInfo);
  // Must come before the lists are filled, since addMember shows it again when it meets the
  // player's own row.
  panel.btnPanel.bkg2.army->setVisible(false);

  const auto fill = [&](const auto& side, bool attack) {
    side.ListView->clear();
    int64_t count = 0, power = 0;
    for (auto& member : warInfo["res"]["warList"].items()) {
      // Whoever isn't in group 1 is listed with the defenders, whatever his group says. Count and
      // power add up the same rows that are shown.
      if ((member["groupId"].num() == kAttack) != attack) continue;
      addMember(side, member);
      count++;
      power += member["power"].num();
    }
    side.infoPanel.player.info->setText(std::to_string(count));
    side.infoPanel.power.info->setText(std::to_string(power));
  };
  fill(panel.attackPanel, true);
  fill(panel.defencePanel, false);
  showButtons(warInfo["status"].num() == 1);
}

// Relies on isJoin_, so setWarInfo settles that first. For a member who isn't the host, a waiting
// war shows `quit` and `tip1`; once it is fought, `tip1` gives way to `back_to`.
void CityWarInfo::showButtons(bool fighting) {
  auto& buttons = ui.infoPanel.btnPanel;
  buttons.joinAttack_btn->setVisible(!isHost_);
  buttons.joinDefence_btn->setVisible(!isHost_);
  buttons.quit->setVisible(!isHost_ && isJoin_);
  buttons.tip1->setVisible(!isHost_ && isJoin_ && !fighting);
  buttons.start->setVisible(isHost_ && !fighting);
  buttons.close->setVisible(isHost_);
  buttons.back_to->setVisible(fighting && (isHost_ || isJoin_));
  buttons.bkg2->setVisible(isJoin_);
}

void CityWarInfo::OnBtnClick(Button& sender) {
  auto& buttons = ui.infoPanel.btnPanel;
  const Value city{{"cityId", cityId_}};
  if (buttons.joinAttack_btn == &sender) joinTeam(kAttack);
  if (buttons.joinDefence_btn == &sender) joinTeam(kDefence);
  if (buttons.start == &sender) sendProtocol("TestStartCityWar", city);
  if (buttons.close == &sender) sendProtocol("TestColseCityWar", city);
  if (buttons.bkg2.changebtn == &sender) add(make<SelArmy>([this](int type) { changeTroop(type); }), 1);
  if (buttons.quit == &sender)
    sendProtocol("TestQuitCityWar", city, [this] {
      // Both are reset before the request: with isJoin_ still true the next state would not start
      // the polling, and with the old myGroup_ joinTeam would refuse the side he has just left.
      myGroup_ = 0;
      isJoin_ = false;
      reqWarInfo();
    });
  if (buttons.back_to == &sender) doEnterWar();
}

void CityWarInfo::joinTeam(int64_t group) {
  const std::string side = group == kAttack ? "进攻方" : "防守方";
  // myGroup_ comes from the last list drawn. The other side's button still sends its request when
  // the player already belongs to one.
  if (myGroup_ == group) return void(CSystemTips::create("您已经是" + side + "的成员了!"));
  sendProtocol("TestJoinCityWar", {{"cityId", cityId_}, {"gourpId", group}}, [side] { CSystemTips::create("成功加入" + side + "!"); });
}

void CityWarInfo::changeTroop(int64_t type) { sendProtocol("TestChangeTroop", {{"troopType", type}, {"cityId", cityId_}}); }

void CityWarInfo::doEnterWar() {
  Logic->enterGVGBattle(cityId_);
  remove();
}
}  // namespace qel::ui
