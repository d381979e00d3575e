/*
 * Feeds experience books to a hero ahead of the server's answer. A touch sets pressed_, tick and
 * onTouch call eat, and eat only counts the book as unsent and raises total_; report later sends
 * the count in one message and moves it to unanswered. Meanwhile tick lets the bar run from shown_
 * to total_. The hero's real data is taken over again by refresh once nothing is pending, or by
 * initHeroUplevel.
 */
#include "game/Ui/MainCity/Hero/HeroBooks.h"

#include "game/Data/CBagData.h"
#include "game/Data/CBaseInfoData.h"
#include "game/Data/CKingData.h"
#include "game/Tools/ResHelper.h"
#include "game/Tools/Tools.h"
#include "game/Ui/Comm/CItemFromDialog.h"
#include "game/Ui/Comm/CSystemTips.h"
#include "game/Ui/Guide.h"
#include "game/Ui/MainCity/Hero/CHeroInfo.h"
#include "game/Ui/UiBase/Parts.h"
#include "game/config/EntityName.h"

namespace qel::ui {
namespace {
constexpr int kHold = 16;      // frames until a resting finger feeds by itself
constexpr int kPatience = 12;  // seconds after which books without an answer count as not eaten

const Table& levels() { return Tools->requireConfig("config/Data/hero/HeroExp"); }

/// How many books are eaten in that frame of a hold: first one at a time, ever more often, then more and more at once.
int eatenIn(int frame, int burst) {
  // The period falls from 5 to 2 in steps of ten frames and is 1 from frame 40 on: frames 0 and 5
  // eat, then 12 and 16, then 21, 24 and 27.
  const int period = frame < 40 ? 5 - frame / 10 : 1;
  if (frame % period) return 0;
  // A burst of 30 gives 10 books from frame 60, 20 from frame 90 and 30 from frame 120. The lower
  // bound of 1 keeps a burst of 1 from being rounded down to nothing.
  return frame < 60 ? 1 : std::max(1, burst * std::min(frame / 30 - 1, 3) / 3);
}
}  // namespace

HeroBooks::HeroBooks(CHeroInfo& hub, const Panel& ui) : hub(hub), ui(ui) {
  using namespace config::EntityName;
  books_ = {{{jingyanshu1, 50, 30}, {jingyanshu2, 500, 8}, {jingyanshu3, 5000, 2}, {jingyanshu4, 50000, 1}}};
  for (size_t i = 0; i < books_.size(); i++) {
    auto& cell = this->ui.item_Panel.item(int(i) + 1);
    cell.icon->setPictures(resHelper->getItemColorPicByEnt(books_[i].entId, true));
    cell.icon.pic->setPicture(resHelper->getItemByEntityId(books_[i].entId));
    cell.name->setText("+" + std::to_string(books_[i].exp));
    cell.icon->setHandler([this, i](Button&, TouchPhase phase) { onTouch(i, phase); });
  }
  hub.always([this] { tick(); });
}

int64_t HeroBooks::getTotalExp(const data::CHeroInfo& hero) {
  const Row row = levels()[int64_t(hero.level)];
  // exp2 is the sum up to the end of a level and exp the share of that level: with 300 and 200, a
  // hero who has 50 inside it stands at 150.
  return row.num("exp2") - row.num("exp") + hero.exp;
}

HeroBooks::Level HeroBooks::getLevel(int64_t total) {
  const auto& table = levels();
  Row row;
  for (Row next : table) {
    row = next;
    // A total equal to exp2 already belongs to the next level, with 0 inside. Beyond the table the
    // last row stays.
    if (total < row.num("exp2")) break;
  }
  return {row.num("Id"), total - (row.num("exp2") - row.num("exp")), row.num("exp"), int64_t(table.size())};
}

int64_t HeroBooks::left(const Book& book) const { return KingData->BagData->getItemNumByEntId(book.entId) - book.unsent - book.unanswered; }

void HeroBooks::initHeroUplevel(const data::CHeroInfo& hero) {
  // Has to come before heroId_ changes, because report sends the books under that id.
  for (auto& book : books_) report(book);
  heroId_ = hero.heroId;
  shown_ = total_ = getTotalExp(hero);
  pressed_ = nullptr;
  first_ = true;
  refresh();
}

void HeroBooks::refresh() {
  bool idle = shown_ == total_;
  for (size_t i = 0; i < books_.size(); i++) {
    ui.item_Panel.item(int(i) + 1).icon.num->setText(std::to_string(left(books_[i])));
    idle = idle && !books_[i].unsent && !books_[i].unanswered;
  }
  const auto hero = KingData->heroSets->getHeroDataByHeroId(heroId_);
  // While the bar runs or books are pending, the hero's data may lag behind total_, and taking it
  // over would pull the bar back.
  if (!idle || !hero) return;
  shown_ = total_ = getTotalExp(*hero);
  show({hero->level, hero->exp, levels()[int64_t(hero->level)].num("exp"), int64_t(levels().size())});
}

void HeroBooks::show(Level at) {
  const int64_t king = KingData->BaseInfoData->usrLv;
  // A level above the king's is shown as the king's level with a full bar.
  const bool held = king < at.level;
  ui.level->setText(std::to_string(held ? king : at.level));
  ui.expBarbkg.LoadingBar->setPercent(held ? 100 : percentOf(double(at.inside), double(at.need)));
  ui.expBarbkg->setVisible(at.level < at.highest);
}

void HeroBooks::onTouch(size_t kind, TouchPhase phase) {
  if (phase == TouchPhase::Began) {
    lift();
    pressed_ = &books_[kind];
    frames_ = 0;
  } else if (phase != TouchPhase::Moved) {
    if (pressed_ == &books_[kind]) {
      // A short touch feeds its one book here; after kHold frames tick has done the feeding.
      if (frames_ < kHold) eat(*pressed_);
      lift();
    }
    guide::done();  // also when a refusal has ended the feeding before
  }
}

void HeroBooks::lift() {
  if (pressed_) report(*pressed_);
  pressed_ = nullptr;
}

void HeroBooks::tick() {
  if (pressed_ && ++frames_ >= kHold)
    for (int count = eatenIn(frames_ - kHold, pressed_->burst); count > 0; count--)
      if (!eat(*pressed_)) {  // said once
        // Clears pressed_, so the refusal is not repeated in the next frame, and reports what was
        // eaten so far.
        lift();
        break;
      }
  if (shown_ == total_) {
    step_ = 1;
    return;
  }
  // The step can grow but not shrink on the way: a gap of 1000 starts at 60 a frame and keeps 60
  // when 940 are left, so the end does not crawl.
  step_ = std::max(step_, int64_t(double(total_ - shown_) * 0.06));
  shown_ = std::min(total_, shown_ + step_);
  show(getLevel(shown_));
}

bool HeroBooks::eat(Book& book) {
  if (left(book) <= 0) {
    if (std::any_of(books_.begin(), books_.end(), [this](auto& other) { return left(other) > 0; })) return refuse("道具数量不足!");
    if (!sources_)
      sources_ = CItemFromDialog::create({.entId = config::itemFrom::jys.entId, .title = config::itemFrom::jys.name, .parent = &hub, .from = "CHeroInfo"});
    return false;
  }
  const auto hero = KingData->heroSets->getHeroDataByHeroId(heroId_);
  if (!hero) return false;
  const int64_t king = KingData->BaseInfoData->usrLv;
  const Level at = getLevel(total_);
  // Experience that waited for the king's level counts with the first book.
  const bool waited = std::exchange(first_, false) && hero->level < king && hero->level < at.level;
  if (!waited && at.level >= at.highest) return refuse("武将等级已满!");
  if (!waited && at.level > king) return refuse("武将等级不能超过君主等级!");
  book.unsent++;
  total_ += book.exp;
  ui.item_Panel.item(int(&book - books_.data()) + 1).icon.num->setText(std::to_string(left(book)));
  return true;
}

bool HeroBooks::refuse(const char* why) {
  CSystemTips::create(why);
  return false;
}

void HeroBooks::report(Book& book) {
  const int64_t count = std::exchange(book.unsent, 0);
  if (!count) return;
  book.unanswered += count;
  // Once: by the answer, or by its absence.
  const auto settle = [this, &book, count, hero = heroId_, waits = std::make_shared<bool>(true)](bool eaten) {
    if (!std::exchange(*waits, false)) return;
    book.unanswered -= count;
    hub.refreshSoon();
    // Without success the bar returns to the hero's known data, but only if he is still the one
    // being fed.
    if (const auto shown = hub.hero(); !eaten && shown && heroId_ == hero) initHeroUplevel(*shown);
  };
  hub.once([settle] { settle(false); }, kPatience * CUpdater::framePerSec());
  hub.sendProtocol(
      "LvHero", {{"heroId", heroId_}, {"entId", book.entId}, {"num", count}}, MessageHandler([settle] { settle(true); }, [settle] { settle(false); }));
}
}  // namespace qel::ui
