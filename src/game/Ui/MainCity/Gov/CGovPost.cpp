/*
 * Shows who holds the five offices of one country, the player's own at first, and lets him switch
 * to the others. Choosing a country draws its flag and king from the config at once and then asks
 * the server; the offices are filled from GovData when the answer comes. Appointments, dismissals,
 * votes and the end of the countdown all lead back to a new ask. The bottom buttons for resources
 * and armies open a managing or a viewing window, depending on the player's guild and post.
 */
#include "game/Ui/MainCity/Gov/CGovPost.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CDataCenter.h"
#include "game/Data/CGovData.h"
#include "game/Data/CKingData.h"
#include "game/Data/CModelData.h"
#include "game/Tools/ResHelper.h"
#include "game/Ui/Comm/CHelp.h"
#include "game/Ui/Comm/Countdown.h"
#include "game/Ui/MainCity/Gov/CCaptainAdm.h"
#include "game/Ui/MainCity/Gov/CChengXiangAdm.h"
#include "game/Ui/MainCity/Gov/CLeaderChange.h"
#include "game/Ui/MainCity/Gov/CTongShuai.h"
#include "game/Ui/MainCity/Gov/CVote.h"
#include "game/Ui/MainCity/Gov/commRes.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Over.h"

namespace qel::ui {
namespace {
constexpr int kOffices = 10010, kCountries = 3;
// The values serve as keys of userOfficeList and of the WarOffSkill config and go out with the
// vote, so their order and the start at 1 matter.
enum Office { General = 1, Chancellor, Commandant, Governor, Adviser };

data::CGovData& government() { return *ModelData->GovData; }
int64_t ownCountry() { return KingData->BaseInfoData->countryId; }
bool isElected(int64_t officeId) { return officeId == Chancellor || officeId == Commandant; }
}  // namespace

// Registers the screen by name at program start. Whether the feature is open is tested at each
// opening, not here.
static const AtStart built([] {
  addScreen("GovPost", [](const Value&) { return dataCenter->isOpen(kOffices) ? plain<CGovPost>({}) : Created<Layer>::shutFeature(); });
});

CGovPost::CGovPost() {
  // Stays hidden until the first answer, so that no unfilled offices show.
  ui.infoPanel.govPanel->setVisible(false);
  for (const char* event : {"AuthorizeOfficeSuccess", "DismissOfficeSuccess"}) listen(event, [this] { ask(); });
  registerCmd("DoVoteRes", [this] { ask(); });  // a vote may change the time that is left
  choose(ownCountry());
}

void CGovPost::choose(int64_t countryId) {
  // Set first, since both calls below read it.
  showCountryId_ = countryId;
  showCountry();
  ask();
}

void CGovPost::ask() {
  sendProtocol("GetCountryOffice", {{"countryId", showCountryId_}}, [this, countryId = showCountryId_] {
    // The player may have switched on before the answer comes. If he picks country 2 and then 3,
    // the answer for 2 redraws nothing.
    if (countryId == showCountryId_) refresh();
  });
}

void CGovPost::showCountry() {
  auto& panel = ui.infoPanel;
  const Row country = Tools->takeConfig("config/Data/main/Country", showCountryId_);
  panel.titlePanel.kingPanel.flagbkg.country_flag->setPicture(resHelper->getGovCountryBkgById(showCountryId_));
  if (!country.text("head").empty()) panel.titlePanel.kingPanel.picbkg.king_pic->setPicture(country.text("head") + ".png");
  // The countdown belongs to the country shown before; refresh() brings it back if an election
  // runs in this one.
  panel.titlePanel.CDPanel->setVisible(false);
  panel.changeCountry_Panel->setVisible(false);
  int slot = 0;
  // Puts the countries that aren't on show into the two slots. With country 2 on show, slot 1 gets
  // country 1 and slot 2 gets country 3.
  for (int id = 1; id <= kCountries && slot < kCountries - 1; id++) {
    if (id == showCountryId_) continue;
    auto& button = panel.changeCountry_Panel.country(++slot);
    button->setPictures(resHelper->getCountryIconByIdFief(id));
    button.Myself_mark->setVisible(id == ownCountry());
    button->onClick([this, id] { choose(id); });
  }
}

void CGovPost::refresh() {
  auto& panel = ui.infoPanel;
  panel.govPanel->setVisible(true);
  showOffice(panel.govPanel.captainPanel, General);
  showOffice(panel.govPanel.CX_Panel, Chancellor);
  showOffice(panel.govPanel.TW_Panel, Commandant);
  showOffice(panel.govPanel.DD_Panel, Governor);
  showOffice(panel.govPanel.CJ_Panel, Adviser);
  auto& time = panel.titlePanel.CDPanel;
  time->setVisible(showCountDown(*time.time, government().voteEndTime, [this] { ask(); }));
}

void CGovPost::showOffice(const Office& panel, int64_t officeId) {
  const auto office = government().userOfficeList[officeId];
  // A record alone doesn't mean that the office is held: its user id must be given and not be 0.
  const bool held = office && office->userId.given() && office->userId != 0;
  const bool voting = government().voteEndTime > Tools->getTime();
  panel.titlebkg.title->setText(Tools->takeConfig("config/Data/battle/WarOffSkill", officeId).text("name"));
  panel.commPanel->setVisible(held);
  panel.emptyPanel->setVisible(!held);
  if (held) {
    panel.commPanel.player_name->setText(office->userName);
    panel.commPanel.union_name->setText(office->guildName);
    panel.commPanel.picbkg.pic->setPicture(resHelper->getHeadPic(office->icon.text()));
  }
  // The other three offices show neither tips nor a button when empty. For an elected one, the
  // button takes the place of the second tip while a vote runs, but only in the player's own
  // country; elsewhere just the first tip is left.
  panel.emptyPanel.tip1->setVisible(isElected(officeId));
  panel.emptyPanel.tip2->setVisible(isElected(officeId) && !voting);
  panel.emptyPanel.vote_btn->setVisible(isElected(officeId) && voting && showCountryId_ == ownCountry());
  panel.emptyPanel.vote_btn->onClick([this, officeId] { putOver(this, ::make<election::CVote>(officeId)); });
}

bool CGovPost::manages(int64_t guildId) {
  const int64_t post = KingData->BaseInfoData->guildPost;
  constexpr int kLeader = 1, kVice = 2, kOfficer = 6;
  // An id of 0 is ruled out first, or a player whose own guild id is 0 would match an office that
  // has no guild.
  return guildId && guildId == KingData->BaseInfoData->guildId && (post == kLeader || post == kVice || post == kOfficer);
}

void CGovPost::openResources() {
  if (manages(government().chengXiangGuildId)) putOver(this, ::make<CChengXiangAdm>());
  else putOver(this, ::make<commRes>());
}

void CGovPost::openArmies() {
  if (manages(government().taiWeiGuildId)) putOver(this, ::make<CCaptainAdm>());
  else putOver(this, ::make<CTongShuai>());
}

void CGovPost::OnBtnClick(Button& sender) {
  auto& title = ui.infoPanel.titlePanel;
  if (title.return_btn == &sender) remove();
  else if (title.help_btn == &sender) putOver(this, ::make<CHelp>("rule_official"));
  else if (title.kingPanel.btn == &sender) ui.infoPanel.changeCountry_Panel->setVisible(!ui.infoPanel.changeCountry_Panel->visible());
  else if (ui.bottomPanel.countryres_btn == &sender) openResources();
  else if (ui.bottomPanel.countryarmy_btn == &sender) openArmies();
  else if (ui.bottomPanel.countryCity_btn == &sender) putOver(this, ::make<CLeaderChange>());
}
}  // namespace qel::ui
