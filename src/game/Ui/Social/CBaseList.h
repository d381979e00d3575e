#pragma once
#include "game/Ui/UiBase/PagedList.h"
#include "layouts/layers/rank_Layer.h"

namespace qel::ui {
/// What fills the window of rankings.
class CRanking {
 public:
  virtual ~CRanking() = default;
  /// A button below the list.
  virtual void onClick(Button& sender) = 0;

 protected:
  using Panel = decltype(config::layers::rank_Layer::bkgPanel);
  /// The toast for who is in no ranking.
  static void notRanked();
};

/// A ranking that is read page by page, searched by name, and filtered by country. Each kind is a row of the table in CBaseList.cpp.
class CBaseList : public CRanking {
 public:
  CBaseList(Layer& window, const Panel& panel, std::string_view name);
  void onClick(Button& sender) override;

 private:
  struct Kind;
  static const Kind& kindOf(std::string_view name);
  void add(size_t at, const Value& row);
  void addGuild(size_t at, const Value& row);
  void told(const Value& reply);
  void restart(int64_t countryId);
  void Check(const std::string& name, Button& button);
  int64_t rankOf(const Value& row) const;

  Layer& window_;
  const Panel ui;
  const Kind& kind_;
  int64_t countryId_ = 0, targetRankId_ = 0;
  bool canCheckSelf_ = true;
  PagedList pages_;
  Life life_;
};
}  // namespace qel::ui
