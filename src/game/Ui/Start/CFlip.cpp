/*
 * Turns between two coloured faces by shrinking one to no width and widening the other. Both touch
 * handlers call turn with the faces swapped, and the button on layerB runs its own tagged action,
 * which adds to the static count.
 */
#include "game/Ui/Start/CFlip.h"

#include "engine/Log.h"
#include "engine/widgets/Image.h"

namespace qel::ui {
namespace {
constexpr int kCounting = 1;  // tag of the action that counts
}

CFlip::CFlip() {
  setSize({500, 500});
  layerF = addFace({255, 0, 0, 100}, "comm_country_wu.png");
  layerB = addFace({255, 255, 0, 110}, "comm_country_shu.png");
  layerF->setTouchHandler([this](TouchPhase phase, const Touch&) {
    if (phase == TouchPhase::Began) turn(layerF, layerB);
    return true;
  });
  layerB->setTouchHandler([this](TouchPhase phase, const Touch&) {
    if (phase == TouchPhase::Began) turn(layerB, layerF);
    return true;
  });

  const auto button = layerB->add(::make<Button>(), 1, "count_btn");
  button->setPictures("comm_shang_btn_01.png");
  button->setKeepSize(true);
  button->setSize({30, 30});
  button->setPosition({30, 30});
  button->setHandler(hold);
}

Ref<Shade> CFlip::addFace(Color color, const char* picture) {
  const auto face = add(::make<Shade>(color));
  face->setSize({250, 250});
  face->setPosition({250, 250});
  face->add(::make<Image>(picture))->setPosition({250, 250});
  return face;
}

/// Seen from the front, a card that turns evenly narrows like a cosine.
void CFlip::turn(const Ref<Shade>& from, const Ref<Shade>& to) {
  // A touch during a turn starts it over: both faces drop their actions, and the touched one
  // returns to full width.
  from->stopActions();
  to->stopActions();
  from->setScale(1);
  to->setVisible(false);
  from->run(act::sequence({act::delay(1), act::sineIn(act::scaleTo(0.5f, 0, 1)), act::call([from, to] {
    from->setVisible(false);
    to->setVisible(true);
    // The new face starts without width, so it widens from the line to which the old one shrank.
    to->setScale(0, 1);
    to->run(act::sineOut(act::scaleTo(0.05f, 1, 1)));
  })}));
}

void CFlip::hold(Button& button, TouchPhase phase) {
  // Moving the finger must not restart the count. The other phases reset step and stop the old
  // action, and only Began starts a new one.
  if (phase == TouchPhase::Moved) return;
  step = 0;
  button.stopAction(kCounting);
  if (phase != TouchPhase::Began) return;
  button.run(act::forever(act::sequence({act::delay(1), act::call([] {
    // The steps grow while the button is held: from 0, count goes 1, 3, 6. A new press starts at
    // step 1 again but keeps count.
    count += ++step;
    cclog("计数：" + std::to_string(count));
  })})),
             kCounting);
}
}  // namespace qel::ui
