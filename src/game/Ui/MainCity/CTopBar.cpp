/*
 * Shows the player's resources in a bar that slides in from above, with a menu that unrolls from
 * it. "ResChanged" events either count a number to its new value or make the bar read the king's
 * data again. One table from counters() ties event types, nodes, pictures and values together for
 * all of this. Buttons without a task of their own go to addToTopBar(), which keeps their screens
 * on a canvas of the running scene.
 */
#include "game/Ui/MainCity/CTopBar.h"

#include <cmath>

#include "engine/Director.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Logic.h"
#include "game/Tools/EffectLoader.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Screens.h"
#include "game/Ui/UiBase/Over.h"
#include "game/Ui/UiBase/Parts.h"

namespace qel::ui {
namespace {
constexpr float kSlide = 0.5f, kUnroll = 0.2f;  // seconds
constexpr Color kWhite{255, 255, 255}, kPink{255, 110, 236};
}  // namespace

/// A counter of the bar: the type of its changes, its picture and the value behind it.
struct CTopBar::Counter {
  std::string_view type;
  config::parts::counter node;
  const char* picture;
  const data::Int& value;
};

// The entries refer to the king's values instead of copying them, so a read gives the present
// number. The type strings must match those in "ResChanged".
std::vector<CTopBar::Counter> CTopBar::counters() {
  auto& top = ui.bkgPanel.infoPanel.topPanel;
  const auto& king = *KingData->BaseInfoData;
  return {{"hp", top.VIT_btn, "comm_resource_tili.png", king.hpPoint},
          {"cash", top.money_btn, "comm_resource_yuanbao_i.png", king.cash},
          {"coin", top.coinPanel, "comm_resource_tongqian_i.png", king.moneyNum},
          {"wood", top.woodPanel, "comm_resource_mucai_i.png", king.bronzeNum},
          {"yinbi", top.yinbiPanel, "comm_resource_yinbi.png", king.junGong},
          {"gold", top.goldPanel, "comm_resource_gold.png", king.userGoldNum}};
}

CTopBar::CTopBar(Layer& owner) : parent(&owner) {
  auto& info = ui.bkgPanel.infoPanel;
  info.Panel_5.Panel_open.godEquip_btn->setVisible(false);
  // Must come before anything that uses top_rightPanel, which has no menu until this call.
  updateTopBar();
  for (auto& counter : counters()) {
    counter.node.pic->setKeepSize(true);
    counter.node.pic->setPicture(counter.picture);
    effectLoader->createEffect("TOP_ShiningIcon", counter.node.pic.get()).start();
  }
  // Waits above the screen until showAni() is called.
  info->setPosition({0, Director::get().visibleSize().h + info->size().h});

  listen("ResChanged", [this](const Value& change) {
    // Changes are dropped, not queued, while the bar is held; hold(false) reads everything again.
    if (held_) return;
    if (change["type"].text() == "hp") refreshPhysical();
    else if (change.has("num0")) onResChanged(change);
    else refresh();
  });
  listen("NotifyEventMessage", [this](const Value& type) {
    if (type.text() != "NewFriendApp") return;
    CSystemTips::create("您有新的好友请求。");
    top_rightPanel.Panel_open.friends_btn.red_point->setVisible(true);
  });
  refresh();
  refreshPhysical();
}

void CTopBar::enter() { top_rightPanel.Panel_open.friends_btn.red_point->setVisible(Logic->checkNotifyEventFlag("NewFriendApp")); }

// Level 24 gets Panel_5, level 25 gets Panel. Both are hidden, so a menu that was open must be
// opened again by showAni(true) or a tap.
void CTopBar::updateTopBar() {
  auto& info = ui.bkgPanel.infoPanel;
  info.Panel->setVisible(false);
  info.Panel_5->setVisible(false);
  top_rightPanel = KingData->BaseInfoData->usrLv < 25 ? info.Panel_5 : info.Panel;
}

void CTopBar::refresh() {
  const auto& king = *KingData->BaseInfoData;
  auto& top = ui.bkgPanel.infoPanel.topPanel;
  top.coinPanel.info->setTextColor(fullness(double(king.moneyNum), double(king.moneyCapacity)));
  top.woodPanel.info->setTextColor(fullness(double(king.bronzeNum), double(king.bronzeCapacity)));
  // "hp" is left out because it is written with its limit, by refreshPhysical().
  for (auto& counter : counters())
    if (counter.type != "hp") counter.node.info->setText(Tools->getResNumString(counter.value.value()));
}

void CTopBar::hold(bool on) {
  held_ = on;
  if (on) return;
  refresh();
  refreshPhysical();
}

void CTopBar::refreshPhysical() {
  const auto& king = *KingData->BaseInfoData;
  auto& label = ui.bkgPanel.infoPanel.topPanel.VIT_btn.info;
  label->setText(std::to_string(king.hpPoint) + "/" + std::to_string(king.hpPointLimit));
  // Pink at the limit or above it: 120/120 is pink, 119/120 white.
  label->setTextColor(king.hpPointLimit <= king.hpPoint ? kPink : kWhite);
}

/// The number counts up or down to its new value while its counter flashes.
void CTopBar::onResChanged(const Value& change) {
  // 40 steps of 0.02 seconds take about 0.8 seconds, as long as the flash below (0.2 + 0.4 + 0.2).
  // From 1000 to 1100 each step adds 2.5.
  constexpr int kSteps = 40;
  constexpr float kStep = 0.02f;
  for (auto& counter : counters()) {
    if (counter.type != change["type"].text()) continue;
    const auto label = counter.node.info;
    const double from = change["num0"].real(), step = (change["num1"].real() - from) / kSteps;
    const auto at = std::make_shared<double>(from);
    // A newer change replaces a count still under way; two at once would write to the label in
    // turn.
    label->stopActions();
    label->run(act::sequence({act::repeat(act::sequence({act::call([label, at, step] {
      *at += step;
      // Added fractions can end a hair below a whole number, and floor would then show one too
      // few. The final refresh() puts in the real value in its usual form and colour.
      label->setText(std::to_string(int64_t(std::floor(*at + 1e-6))));
    }),
                                                         act::delay(kStep)}),
                                          kSteps),
                              act::call([this] { refresh(); })}));
    counter.node->stopActions();
    // A flash that was broken off may have left the counter enlarged.
    counter.node->setScale(1);
    counter.node->run(act::sequence({act::scaleTo(0.2f, 1.12f), act::delay(0.4f), act::scaleTo(0.2f, 1)}));
  }
}

// With a screen 720 high and a bar of 80, the bar starts at 800 and stops at 720. The menu stays
// hidden during the slide and unrolls at its end. btn_open is the button seen while the menu is
// open, and a tap on it closes the menu.
void CTopBar::showAni(bool menuOpen) {
  auto& info = ui.bkgPanel.infoPanel;
  const float top = Director::get().visibleSize().h, height = info->size().h;
  info.top_right_Panel.btn_open->setVisible(menuOpen);
  info.top_right_Panel.btn_close->setVisible(!menuOpen);
  top_rightPanel->setVisible(false);
  info->stopActions();
  info->setPosition({0, top + height});
  info->run(act::sequence({act::moveBy(kSlide, {0, -height}), act::call([this, menuOpen] {
    if (menuOpen) openMenu(true);
  })}));
}

void CTopBar::hideAni() {
  auto& info = ui.bkgPanel.infoPanel;
  top_rightPanel->setVisible(false);
  // Also drops a slide-in that would still open the menu. In the same way, showAni() drops the
  // call below, so a bar called back in time sends no event.
  info->stopActions();
  info->setPosition({0, Director::get().visibleSize().h});
  info->run(act::sequence({act::moveBy(kSlide, {0, info->size().h}), act::call([] { eventManager->sendEvent("HideTopEnd"); })}));
}

void CTopBar::hideMenu() { ui.bkgPanel.infoPanel.top_right_Panel->setVisible(false); }

void CTopBar::openMenu(bool open) {
  auto& buttons = ui.bkgPanel.infoPanel.top_right_Panel;
  buttons.btn_open->setVisible(open);
  buttons.btn_close->setVisible(!open);
  // A closing menu still has a hide() to come, which would otherwise take away the menu just
  // opened.
  top_rightPanel->stopActions();
  top_rightPanel->setVisible(true);
  if (open) {
    top_rightPanel->setScale(1, 0);
    top_rightPanel->run(act::scaleTo(kUnroll, 1, 1));
  } else {
    top_rightPanel->run(act::sequence({act::scaleTo(kUnroll, 1, 0), act::hide()}));
  }
}

void CTopBar::OnBtnClick(Button& sender) {
  auto& info = ui.bkgPanel.infoPanel;
  if (info.backBtn == &sender) {
    parent->remove();
    guide::done();
  } else if (info.top_right_Panel.btn_close == &sender) {
    openMenu(true);
    // Has to follow openMenu(), which stops the menu's actions. The guide goes on once the menu
    // has unrolled, 0.2 seconds later.
    top_rightPanel->run(act::sequence({act::delay(kUnroll), act::call(guide::done)}));
  } else if (info.top_right_Panel.btn_open == &sender) {
    openMenu(false);
  } else {
    addToTopBar(sender.name());
  }
}

// Looks the button up by name; an unknown name does nothing. The screen's own name on the canvas
// tells whether it is the one already open.
void CTopBar::addToTopBar(std::string_view button) {
  struct Way {
    std::string_view button;
    const char *screen, *name;
  };
  static constexpr Way ways[] = {
      {"VIT_btn", "HpAdd", "TopBar_HpAdd"},       {"money_btn", "Recharge", "TopBar_RechargeLayer"},      {"hero_btn", "HeroInfo", "TopBar_HeroInfo"},
      {"bag_btn", "Bag", "TopBar_Bag"},           {"mail_btn", "MailSysLayer", "TopBar_MailSysLayer"},    {"formation_btn", "Formation", "TopBar_Formation"},
      {"friends_btn", "Friend", "TopBar_Friend"}, {"godEquip_btn", "DivineTroops", "TopBar_DivineTroops"}};
  for (auto& way : ways) {
    if (way.button != button) continue;
    Scene& scene = *Director::get().running();
    Ref<Node> canvas = scene.child("childCanvas");
    const Ref<Node> open = !canvas || canvas->children().empty() ? nullptr : canvas->children().front().get();
    if (open && open->name() == way.name) return canvas->setZ(Level::Window);  // to the front
    auto made = makeCityScreen(cityScreen(way.screen));
    // Returns before the open screen is touched, so it stays if the new one can't be made.
    if (!made) return;
    // Made on first use and found again by name, so bars in the same scene share one canvas and
    // replace each other's screens.
    if (!canvas) {
      canvas = scene.add(::make<Node>(), Level::Window, "childCanvas");
      canvas->box().full = true;
      canvas->setSize(scene.size());
      canvas->setAnchor({0, 0});
    }
    canvas->setZ(Level::Window);
    canvas->add(made.take(), 0, way.name);
    if (open) open->remove();
    return;
  }
}
}  // namespace qel::ui
