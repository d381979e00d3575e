#pragma once
#include <array>
#include <set>

#include "game/Ui/MainCity/Guild/CGuildInfoLayer.h"
#include "game/Ui/UiBase/PagedList.h"
#include "layouts/ui/Guild/Union_Admin_Layer.h"

namespace qel::ui {
/// Where officers run the guild: its settings, who wants to join, who is invited, who has to go.
class CGuildManageLayer : public Screen<PopWnd, config::ui::Guild::Union_Admin_Layer> {
 public:
  /// `closed` is called when it goes.
  CGuildManageLayer(CGuildInfoLayer& guild, std::function<void()> closed);
  void OnBtnClick(Button& sender) override;
  void onCleanup() override { closed_(); }

 private:
  using Panels = decltype(ui.bkgPanel);
  enum Tab { Setting, Applied, Invite, GoAway };
  void checkRights();
  void changeTag(size_t tag);

  void showSetting(const Value& info);
  void showWaits(const Value& info);
  void btnSetGuildIntroduction();
  void btnSetAutoPermit();
  void btnDisband();
  /// Sends what begins or ends something that takes its time, once the player has agreed.
  void change(Button& button, const char* request, const std::string& question);
  void btnChangeName();

  void addApplicant(size_t at, const Value& entry);
  void answer(const std::vector<Ref<Button>>& buttons, const char* request, const Value& applicant, const std::string& toast);
  void answerAll(Button& button, const char* request);
  void listApplicants();
  void addInvited(size_t at, const Value& entry);
  void btnSearchUserToInvite();
  void addMember(size_t at, const Value& entry);
  void btnKickUser();
  void kicked(const Value& userIds);

  CGuildInfoLayer& guild_;
  const std::function<void()> closed_;
  std::array<Ref<Button>, 4> btns_;
  std::array<Ref<Node>, 4> views_;
  size_t tag_ = Setting;
  PagedList applicants_, invited_, members_;
  std::set<int64_t> selKicked_;
};
}  // namespace qel::ui
