/*
 * Gives each page the size of the view, so that a page's offset is its number times that size.
 * When a drag ends, the scroll view asks restingPlace() where to stop and glides to the page
 * chosen there.
 */
#include "engine/widgets/PageView.h"

#include <cmath>

void PageView::setSize(Size size) {
  ListView::setSize(size);
  sizePages();
}

void PageView::sizePages() {
  for (auto& page : rows()) page->setSize(size());
}

Node& PageView::insertNode(size_t index, std::unique_ptr<Node> page) {
  page->setSize(size());
  return ListView::insertNode(index, std::move(page));
}

Vec2 PageView::placeOf(int page) const { return direction() == Direction::Vertical ? Vec2{0, size().h * float(page)} : Vec2{size().w * float(page), 0}; }

void PageView::turnTo(int page, bool atOnce) {
  page = std::clamp(page, 0, std::max(0, int(count()) - 1));
  if (atOnce) goTo(placeOf(page));
  else glideTo(placeOf(page), 0.3f, true);
  page_ = page;
}

/// A flick turns one page; a slow finger leaves the page that it showed most of.
Vec2 PageView::restingPlace(Vec2 goal) {
  const auto pages = [this](Vec2 way) { return direction() == Direction::Vertical ? way.y / std::max(1.f, size().h) : way.x / std::max(1.f, size().w); };
  const float now = pages(offset()), flick = pages(goal) - now;
  // With pages 400 wide, an offset of 520 and a goal of 680, the flick is 0.4 of a page and turns
  // one on from page_. With a goal of 560 it is 0.1, and 1.3 rounds to page 1.
  const int page = std::abs(flick) > 0.3f ? page_ + (flick > 0 ? 1 : -1) : int(std::lround(now));
  page_ = std::clamp(page, 0, std::max(0, int(count()) - 1));
  return placeOf(page_);
}
