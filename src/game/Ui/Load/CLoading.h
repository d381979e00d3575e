#pragma once
#include <set>

#include "game/Ui/Load/SparkBar.h"
#include "game/Ui/UiBase/Windows.h"
#include "layouts/ui/common/switchScene_Layer.h"

namespace qel::ui {
/// What the player sees between two scenes: frees and reads textures, asks the server for what the target needs, and says
/// "LoadingComplete". The one under all scenes also leads back after a lost link and to another account.
class CLoading : public Screen<Layer, config::ui::common::switchScene_Layer> {
 public:
  CLoading();
  void enter() override;
  void exit() override;

 private:
  // Pieces of work that must be done before the target shows; each closes once.
  void open(const std::string& piece) { open_.insert(piece); }
  void close(const std::string& piece);

  void enterLoading();
  /// Asks the server for something that the target needs.
  void request(const std::string& name, const Value& body = {});
  /// Gives up what isn't answered within some seconds from now.
  void enterWar(const Value& city);
  void waitForAnswers();
  void enterReconnect();
  void enterSwitchAccount(bool toSelect);

  /// Frees and reads textures with the progress, then the tables if wanted.
  void loadTextures(const std::vector<std::string>& removed, const std::vector<std::string>& loaded, bool tables, const std::function<void()>& done);
  void loadTables(const std::function<void()>& done);
  void showProgress(size_t done, size_t count);
  /// The server refused what the target needs, or said nothing: back to where the player was, once the textures are in.
  void giveUp();
  void goBack();

  SparkBar bar_;
  std::string ground_;  // the picture behind all, one of several
  std::set<std::string> open_;
  std::function<void()> whenComplete_;
  Ticker patience_;
  bool givenUp_ = false;
  std::string said_;  // what the player was told on the way
};
}  // namespace qel::ui
