/*
 * Lets the player pick country, sex and name, then creates the role and enters the game. The
 * constructor prepares the figures and the gift table, and enter makes the first choices through
 * the same methods that the buttons use. Those methods keep countryIndex_ and sex_ in step with
 * the screen, and create sends both with the name from the text field. After the reply the
 * LoginSuccess event leads to enterGame, which picks the first scene.
 */
#include "game/Ui/Start/CCreateUser.h"

#include "engine/skeleton/Skeleton.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Logic/Scenes.h"
#include "game/Tools/SceneManager.h"
#include "game/Tools/SoundService.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Guide.h"
#include "game/Ui/Start/Channels.h"

namespace qel::ui {
namespace {
// These ids are the keys of countries_ and giftData_ and go to the server as countryId; they run
// from 1 to 3.
enum : int { kWu = 1, kWei, kShu };
// Loaded in the constructor and removed again in exit, so both loops must use the same list.
constexpr const char* kSheets[] = {"comm.png", "hero_head_pvr.pvr.ccz", "item_icon_pvr.pvr.ccz"};  // of the gifts
}  // namespace

CCreateUser::CCreateUser(const Value& loginReply) {
  for (auto sheet : kSheets) CTools::loadTextureAndFrame(sheet);
  auto& panel = ui.bkgPanel.selectCoutryPanel.countryPanel;
  auto& map = panel.right_MAP;
  countries_ = {{kWu, {map.wu_pic, panel.left_NPC.npc_wu}}, {kWei, {map.wei_pic, panel.left_NPC.npc_wei}}, {kShu, {map.shu_pic, panel.left_NPC.npc_shu}}};
  for (auto& [id, name] : std::map<int, const char*>{{kWu, "zhouyu"}, {kWei, "zhangliao"}, {kShu, "guanyu"}}) {
    const auto figure = countries_[id].figure->add(make<Skeleton>(std::string("skeleton/") + name + ".json", 1.6f));
    figure->setPositionFraction({0.5f, 0});
    figure->play("stand01", true);
  }
  // "1,5001;2,5002" gives giftData_[1] = 5001 and giftData_[2] = 5002. An entry that isn't a pair
  // is skipped.
  for (auto& entry : TextTools::split(Tools->getSysParaValue("COUNTRY_AND_GIFT").text(), ";")) {
    const auto pair = TextTools::split(entry, ",");
    if (pair.size() == 2) giftData_[int(Value(pair[0]).num())] = Value(pair[1]).num();
  }
  recommended_ = int(loginReply["minCountryId"].num());
}

void CCreateUser::enter() {
  chooseSex(0);
  randomName();
  // An id that isn't in countries_ falls back to kWu. The recommended mark then stays hidden on
  // every page, as no page equals recommended_.
  jumpToPage(countries_.count(recommended_) ? recommended_ : kWu);
  soundLoader->playByKey("bg_createUser", true);
}

void CCreateUser::exit() {
  soundLoader->stopMusic();
  for (auto sheet : kSheets) CTools::removeTextureAndFrame(sheet);
}

// Handles the map buttons itself, because their pictures are shown by opacity: the chosen country
// stays visible, another one only while it is pressed. Presses on them end here, and other buttons
// go on to the base class.
void CCreateUser::onPress(Button& sender, TouchPhase phase) {
  for (auto& [id, country] : countries_) {
    if (!(country.map == &sender)) continue;
    const bool chosen = id == countryIndex_;
    sender.setOpacity(chosen || phase == TouchPhase::Began || phase == TouchPhase::Moved ? 255 : 0);
    // A press that ends in any other phase only hides the picture again, and the chosen country
    // needs no new page.
    if (phase != TouchPhase::Ended || chosen) return;
    jumpToPage(id);
    soundLoader->playByKey("effect_clickCountry");
    return;
  }
  Screen::onPress(sender, phase);
}

void CCreateUser::jumpToPage(int country) {
  countryIndex_ = country;
  for (auto& [id, shown] : countries_) {
    shown.map->setOpacity(id == country ? 255 : 0);
    shown.figure->setVisible(id == country);
  }
  ui.bkgPanel.selectCoutryPanel.countryPanel.left_NPC.recommended_mark->setVisible(country == recommended_);
  showGift(country);
}

void CCreateUser::showGift(int country) {
  // A country without an entry gets pack 0, as the map adds a zero for an unknown key.
  const auto drops = Tools->takeDrokPack(giftData_[country]);
  auto& panel = ui.bkgPanel.selectCoutryPanel.countryPanel.left_NPC.giftPanel;
  for (int i = 1; i <= 2; i++) {
    auto& cell = panel.item(i);
    // There are two cells: with one drop, cell 1 shows drops[0] and cell 2 is hidden. Hidden cells
    // are left before drops is indexed, which keeps the index within the list.
    cell->setVisible(size_t(i) <= drops.size());
    if (!cell->visible()) continue;
    const Row& drop = drops[size_t(i) - 1];
    const std::string least = drop["minValue"].toText(), most = drop["maxVal"].toText();
    Tools->loadItemAndTips(*cell, drop["dropentId"]);
    // Equal bounds give one number, 5 and 5 "5", while 5 and 10 give "5~10".
    cell.num->setText(least == most ? least : least + "~" + most);
    cell.num->setVisible(true);
  }
}

void CCreateUser::chooseSex(int sex) {
  sex_ = sex;
  auto& panel = ui.bkgPanel.selectCoutryPanel.infoPanel.sexPanel;
  panel.male_btn->setHighlighted(sex == 0);
  panel.female_btn->setHighlighted(sex == 1);
}

void CCreateUser::randomName() {
  const auto pick = [](TableName path) {
    const Table& table = Tools->requireConfig(path);
    // Rows are drawn from 1 and shifted to an index from 0. An empty table adds nothing to the
    // name, and at() isn't reached.
    return table.size() == 0 ? "" : table.at(size_t(ListTools::random(1, int(table.size()))) - 1).text("name");
  };
  // Surname and given name come from the tables of the current sex. A later change of sex leaves
  // the name alone until the player asks for another.
  ui.bkgPanel.selectCoutryPanel.infoPanel.kingNamebkg.TextField_1->setText(
      sex_ == 0 ? pick("config/Data/Lastnameman") + pick("config/Data/Nameman") : pick("config/Data/Lastnamewoman") + pick("config/Data/Namewoman"));
}

void CCreateUser::OnBtnClick(Button& sender) {
  auto& panel = ui.bkgPanel.selectCoutryPanel.infoPanel;
  if (panel.sexPanel.male_btn == &sender) chooseSex(0);
  if (panel.sexPanel.female_btn == &sender) chooseSex(1);
  if (panel.kingNamebkg.selectName_btn == &sender) randomName();
  if (panel.OK_btn == &sender) create();
}

void CCreateUser::create() {
  const std::string name = ui.bkgPanel.selectCoutryPanel.infoPanel.kingNamebkg.TextField_1->text();
  // Icons 1 to 6 belong to sex 0 and 7 to 12 to sex 1, so the range has to follow sex_.
  const int icon = sex_ == 0 ? ListTools::random(1, 6) : ListTools::random(7, 12);
  auto& ok = *ui.bkgPanel.selectCoutryPanel.infoPanel.OK_btn;
  pay(ok, "CreateUser", {{"userName", name}, {"countryId", countryIndex_}, {"sex", sex_}, {"icon", std::to_string(icon)}}, [this, &ok] {
    ok.setEnabled(false);  // there is a role now
    // Listen before onLoginSuccess, so that a LoginSuccess raised during that call is heard.
    listen("LoginSuccess", [this] { enterGame(); });
    Logic->onLoginSuccess();
    Logic->tryReportOrvikRigister();
    updater->once([] { hooks::roleCreated(); }, 1);
  });
}

void CCreateUser::enterGame() {
  const int64_t step = KingData->BaseInfoData->stepId;
  // The guide starts only at step 0, with SKIP_FRESH off and a maker registered for the gold mine
  // scene. If one of these fails, the player goes to the main city.
  const bool guide = step == 0 && !SKIP_FRESH && CSceneManager::makers.count(SceneId::GoldMine);
  if (guide) {
    TutorialGuideID = 15;
    Logic->setBigMapType(1);
  }
  scenes->replaceSceneWithLoading(guide ? SceneId::World_Map : SceneId::Main_City);
  Logic->getCityData();
}
}  // namespace qel::ui
