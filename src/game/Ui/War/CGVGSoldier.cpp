#include "game/Ui/War/CGVGSoldier.h"

#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Logic/Constants.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tips.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/ArenaMark.h"
#include "game/Ui/War/CGVGCombat.h"
#include "game/Ui/War/CGVGCombatMap.h"
#include "game/Ui/War/CGVGCommander.h"
#include "game/Ui/War/GVGConfig.h"

namespace qel::ui {
namespace {
using namespace GVG;
constexpr float kPlate = 40;  // over his middle
constexpr float kShort = 50;  // of the fortresses at both ends of a march

std::string kindOf(int64_t troopType) { return troopType == TroopType::QI_XIE_YING ? "qixie" : troopType == TroopType::ZI_ZHONG_YING ? "zizhong" : "xianzhen"; }
const char* figureOf(int64_t troopType) {
  return troopType == TroopType::QI_XIE_YING ? "gvgskeleton/GVGSoldierGongCheng.json"
         : troopType == TroopType::ZI_ZHONG_YING
             ? "gvgskeleton/GVGSoldierZiZhongYing.json"
             : "gvgskeleton/GVGSoldierQiBing.json";
}
}  // namespace

CGVGSoldier::CGVGSoldier(std::shared_ptr<data::CGVGWarUnitData> unit, CGVGCombatMap& map) : data(std::move(unit)), map_(map) {}

CGVGSoldier::~CGVGSoldier() {
  if (figure_) figure_->remove();
  if (plate_) plate_->remove();
}

void CGVGSoldier::initRefresh() {
  figure_ = map_.modelPanel().add(make<Skeleton>(figureOf(data->troopType)), 1);
  figure_->setCrowd(true);
  figure_->play("walk01", true);
  if (isMe()) {
    figure_->setScale(1.3f);
    const auto head = map_.getMeModelInfoPanel();
    head.headbkg.headpic->setPicture(resHelper->getMyHeadPic());
    plate_ = head;
  } else {
    info_ = map_.getModelInfoPanel();
    refreshCaptainPanelInfo(*info_);
    showArenaMark(*info_->PVP_mark, data->yesterdayRankId);
    plate_ = *info_;
  }
  refresh();
}

void CGVGSoldier::refresh() {
  if (data->isDel) return;
  march_.reset();
  const auto fortress = GVGCommander->getFortressById(data->fortressId);
  if (fortress) place(fortress->getPos());
  else if (isMoving()) doMyMove(true);
  refreshShow();
  refreshHpBar();
  if (isMe()) GVGCommander->combat().refreshFoodBtns();
}

void CGVGSoldier::refreshShow() {
  const auto ours = [](int64_t id) { return GVGCommander->isMyGroupFortress(id); };
  const int64_t at = data->fortressId;
  if (isMyGroup()) return show(!ours(at));
  if (isMoving()) return show(ours(data->moveFromId) || ours(data->moveToId));
  const auto fortress = GVGCommander->getFortressById(at);
  show(ours(at) || (fortress && GVGCommander->nearMyFortress(at) && fortress->data->group != data->group));
}

void CGVGSoldier::refreshHpBar() {
  if (!info_) return;
  info_->HPbar_bkg->setVisible(isMyGroup());
  if (!isMyGroup()) return;
  const int64_t army = data->armyPercent;
  info_->HPbar_bkg.LoadingBar_1->setPercent(float(army));
  info_->HPbar_bkg.LoadingBar_1->setColor(army >= 80 ? Color{34, 255, 17} : army >= 20 ? Color{255, 192, 0} : Color{255, 34, 17});
}

void CGVGSoldier::refreshCaptainPanelInfo(const config::parts::warPlate& panel) const {
  panel.picbkg->setPicture("WW_mark_" + kindOf(data->troopType) + (isMyGroup() ? ".png" : "_1.png"));
  panel.namebkg.info->setText(data->userName);
  panel.namebkg.info->setTextColor(isMyGroup() ? Color{29, 151, 255} : Color{255, 71, 17});
}

void CGVGSoldier::fill(const Value& unit) {
  data->fill(unit, 0);
  refreshHpBar();
}

void CGVGSoldier::doMove(const Value& body) {
  data->moveFromId = body["from"].num();
  data->moveToId = body["to"].num();
  data->moveStartDttm = Tools->getTime();
  data->moveEndDttm = body["moveEndDttm"].num();
  data->fortressId.reset();
  doMyMove(false);
  if (isMe()) GVGCommander->combat().refreshFoodBtns();
}

void CGVGSoldier::doMyMove(bool resume) {
  const auto from = GVGCommander->getFortressById(data->moveFromId), to = GVGCommander->getFortressById(data->moveToId);
  refreshShow();
  if (!from || !to) return;
  const Vec2 start = from->getPos(), way = to->getPos() - start;
  const auto* road = GVGConfig::move(data->moveFromId, data->moveToId);
  figure_->play("walk0" + std::to_string(road ? road->direction : 1), true);
  const Vec2 gap = way * (kShort / std::max({std::abs(way.x), std::abs(way.y), 1.f}));
  const int64_t now = Tools->getTime(), end = data->moveEndDttm, total = end - data->moveStartDttm;
  const float gone = total > 0 ? std::clamp(1 - float(end - now) / float(total), 0.f, 1.f) : 1;
  march_ = {resume ? start + way * gone : start + gap, to->getPos() - gap, end, double(end - now)};
  placeAt(march_->from, 1);
}

void CGVGSoldier::step(int64_t now) {
  if (!march_) return;
  const double left = std::max<double>(0, double(march_->end - now));
  place(march_->from + (march_->to - march_->from) * (march_->span > 0 ? float(1 - left / march_->span) : 1));
  if (left <= 0) march_.reset();
}

void CGVGSoldier::doMoveArrive(const Value& body) {
  data->fortressId = body["fortressId"].num();
  data->moveCd = body["moveCd"].num();
  if (body.has("food")) {
    data->food = body["food"].num();
    if (isMe()) showTips("成功抵达粮仓，粮车已满载粮草！");
  }
  refreshShow();
  march_.reset();
  if (isMe()) GVGCommander->combat().refreshFoodBtns();
}

void CGVGSoldier::doTransFoodMsg(const Value& body) {
  data->food = 0;
  data->totalFood = body["totalFood"].num();
  if (isMe()) GVGCommander->combat().refreshFoodBtns();
}

void CGVGSoldier::attack(int direction) { figure_->play("attack0" + std::to_string(direction), true); }

void CGVGSoldier::place(Vec2 at) {
  figure_->setPosition(at);
  plate_->setPosition(at + Vec2{0, isMe() ? kPlate + 26 : kPlate});
}

void CGVGSoldier::placeAt(Vec2 at, int z) {
  place(at);
  if (figure_->z() != z) figure_->setZ(z);
}

void CGVGSoldier::show(bool visible) {
  figure_->setVisible(visible);
  plate_->setVisible(visible);
}

void CGVGSoldier::showName(bool visible) {
  if (info_) info_->namebkg->setVisible(visible);
}

void CGVGSoldier::blink(float after, float seconds, int times, std::function<void()> ended) {
  const auto blinks = act::sequence({act::delay(after), act::blink(seconds, times)});
  plate_->run(blinks);
  figure_->run(act::sequence({blinks, act::call(std::move(ended))}));
}

void CGVGSoldier::setMarker(const std::string& picture) {
  if (!plate_) return;
  if (Node* last = plate_->child("marker")) last->remove();
  plate_->add(make<Image>(picture), -1, "marker")->setPositionFraction({0.5f, 0.5f});
}

void CGVGSoldier::showChatBubble(const Value& line) {
  const auto fortress = GVGCommander->getFortressById(data->fortressId);
  if (isVisible()) {
    map_.addChatBubble(*plate_, {plate_->size().w / 2, plate_->size().h + 46}, line);
  } else if (fortress) {
    fortress->showChatBubble(line);
  }
}

void CGVGSoldier::deadAtFortress(CGVGFortress& fortress) const {
  const auto head = fortress.addHead(data->icon);
  const Size size = fortress.size();
  head->setPosition({size.w * float(rand()) / float(RAND_MAX), size.h * 0.79f});
  CTools::setGray(*head);
  head->run(act::sequence({act::delay(0.2f), act::together({act::moveBy(0.5f, {0, 40}), act::fadeOut(0.5f)}), act::removeSelf()}));
}

std::unique_ptr<Node> CGVGSoldier::getMeHeadNode() {
  auto node = make<Node>();
  node->setSize({68, 68});
  const auto frame = node->add(make<Image>("comm_G_picbkg.png"), 0, "headbkg"), head = frame->add(make<Image>("WW_mark_qixie.png"), 0, "headpic");
  frame->setSize({68, 68});
  frame->setPosition({34, 34});
  head->setSize({55.8f, 55.8f});
  head->setPosition({34, 34});
  return node;
}

bool CGVGSoldier::isMe() const { return data->userId == KingData->BaseInfoData->userId; }
bool CGVGSoldier::isMyGroup() const { return GVGCommander->isMyGroup(data->group); }
bool CGVGSoldier::isCaptain() const { return GVGCommander->isCaptain(data->userId); }
bool CGVGSoldier::isMoveCDing() const { return data->moveCd > Tools->getTime(); }
bool CGVGSoldier::bAlive() const { return data->reliveCd <= Tools->getTime(); }
}  // namespace qel::ui
