#pragma once
#include <map>

#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/gov/vote.h"

namespace qel::ui::election {
/// The election of an office: the player spreads his votes over the guilds that stand for it.
class CVote : public Screen<PopWnd, config::ui::gov::vote> {
 public:
  explicit CVote(int64_t officeId);
  void OnBtnClick(Button& sender) override;

 private:
  void refresh();
  void addCandidate(const config::parts::candidate& cell, int64_t guildId);
  void put(int64_t guildId, int64_t votes);
  void showVotes();
  void type(int64_t guildId);
  int64_t leftVoteNumCanGive() const;

  const int64_t officeId_;
  std::map<int64_t, int64_t> voteNum_;  // what he puts on each guild
  std::map<int64_t, config::parts::candidate> rows_;
};
}  // namespace qel::ui::election
