#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Life.h"
#include "engine/Value.h"

/// What the boot screen shows of an update. Functions that hold the screen end with it.
struct UpdateView {
  std::function<void(int percent)> loadingBar;
  /// "" hides the label.
  std::function<void(const std::string& text)> percentText;
  std::function<void(const std::string& text)> statusText;
  /// Asks the player; the answer is true for "confirm".
  std::function<void(const std::string& text, std::function<void(bool)> answer)> confirm;
};

/// Asks whether the program and its resources are current, and brings the resources up to date. One check an object.
class CIncrementalUpdate {
 public:
  /// `size` is the package's size in megabytes as the manifest gives it.
  using Progress = std::function<void(int percent, const Value& size)>;
  /// `failed`: the check didn't get through, another one may.
  using Done = std::function<void(bool failed)>;

  CIncrementalUpdate();
  /// Starts the check. `onDone` isn't called when the program itself must be replaced.
  void checkUpdate(UpdateView view, Progress onProgress, Done onDone);
  /// True if the manifest knows a newer program.
  bool checkAppUpdate() const;
  /// Sends the player to the new program.
  void doAppUpdate();
  /// One attempt to download and install the chosen package.
  void doUpdate();

 private:
  void decide();
  void install();
  void retry();
  void noRoom();
  void finish(const std::string& status, bool failed = false);

  UpdateView view_;
  Progress loadingCallBack_;
  Done callBack_;
  Value updateConfig_, checkRes_;
  int retryCount_ = 0;
  Life life_;
};

namespace qel {
inline std::shared_ptr<CIncrementalUpdate> incrementalUpdate;
}
