#pragma once

namespace qel::ui {
class CGuildInfoLayer;

/// A tab of the guild screen: fills its panel and takes the presses in it. It lives as long as the screen.
class GuildTab {
 public:
  explicit GuildTab(CGuildInfoLayer& guild) : guild_(guild) {}
  virtual ~GuildTab() = default;
  /// It was chosen: asks for its data.
  virtual void open() = 0;

 protected:
  CGuildInfoLayer& guild_;
};
}  // namespace qel::ui
