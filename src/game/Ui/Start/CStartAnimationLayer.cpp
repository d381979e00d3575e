/*
 * Plays the opening film and moves on to the boot screen when the film cannot be opened, when the
 * game returns from the background, or on any video event but a pause, which is answered by
 * playing on.
 */
#include "game/Ui/Start/CStartAnimationLayer.h"

#include "game/Ui/Start/CStartGameLayer.h"

namespace qel::ui {
namespace {
constexpr double kLastPart = 4;  // seconds before the end, where the button leads
}

CStartAnimationLayer::CStartAnimationLayer() {
  film_ = ui.filmPanel->add(make<Video>());
  film_->box().full = true;
  film_->setListener([this](Video::Event event) { event == Video::Paused ? film_->play() : ToStartGame(); });
  listen("DidEnterBackground", [this] {
    // The listener goes first, or it would answer this very pause with play().
    film_->setListener({});
    film_->pause();
  });
  listen("getStartGameView", [this] { ToStartGame(); });  // the game comes back from the background
  if (film_->open(kFilm)) film_->play();
  else ToStartGame();
}

void CStartAnimationLayer::OnBtnClick(Button& sender) {
  const double to = film_->duration() - kLastPart;
  // A 60 second film jumps to 56; from there on the button does nothing, so it cannot lead
  // backwards. A film shorter than the last part gives a negative target and is left alone too.
  if (film_->position() >= to) return;
  film_->seek(to);
  film_->play();
  sender.setVisible(false);
}

void CStartAnimationLayer::ToStartGame() {
  film_->setListener({});
  film_->stop();
  once([] { Director::get().replace(CStartGameLayer::createScene()); }, 1);
}
}  // namespace qel::ui
