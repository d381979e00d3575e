#pragma once
#include <array>

#include "game/Data/CHeroInfo.h"
#include "layouts/parts/rightPanel_attribute.h"

namespace qel::ui {
class CHeroInfo;

/// The four kinds of experience books. A tap feeds one to the hero, a resting finger more and more of them; the server hears
/// of them when the finger is lifted. Until it has answered, they count as eaten.
class HeroBooks {
 public:
  using Panel = config::parts::rightPanel_attribute::cardlevelPanel_t;
  HeroBooks(CHeroInfo& hub, const Panel& ui);
  /// Turns to a hero, after what was fed to the last one has been reported.
  void initHeroUplevel(const data::CHeroInfo& hero);
  /// Counts the books anew.
  void refresh();

  /// Where that much experience in all stands in the table of levels.
  struct Level {
    int64_t level = 0, inside = 0, need = 0, highest = 0;
  };
  static Level getLevel(int64_t total);
  static int64_t getTotalExp(const data::CHeroInfo& hero);

 private:
  struct Book {
    int64_t entId, exp;
    int burst;  // that many are eaten in a frame once the finger has rested longest
    int64_t unsent = 0, unanswered = 0;
  };
  int64_t left(const Book& book) const;
  void onTouch(size_t kind, TouchPhase phase);
  void lift();
  void tick();
  bool eat(Book& book);
  bool refuse(const char* why);
  void report(Book& book);
  void show(Level at);

  CHeroInfo& hub;
  Panel ui;
  std::array<Book, 4> books_;
  int64_t heroId_ = 0;
  int64_t shown_ = 0, total_ = 0, step_ = 1;  // experience the bar shows, where it goes, and how fast
  bool first_ = true;                         // nothing was fed to this hero yet
  Book* pressed_ = nullptr;
  int frames_ = 0;  // since it was pressed
  Ref<Node> sources_;
};
}  // namespace qel::ui
