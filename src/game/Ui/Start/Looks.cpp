/*
 * Prepares the version text and the logo for the screens.
 */
#include "game/Ui/Start/Looks.h"

#include "BuildConfig.h"
#include "engine/Storage.h"

namespace qel::ui {
std::string versionText() {
  const std::string stored = storage().text(LOCAL_VERSION_KEY), version = stored.empty() ? RES_VERSION : stored;
  // Drops the resource version's part before the first dot: "1" and "0.01.012" give "v1.01.012".
  // Without a dot, npos + 1 is 0 and the whole text stays.
  return "v" + APP_VERSION + "." + version.substr(version.find('.') + 1);
}

void showLogo(Image& logo) {
  logo.setVisible(G_PLAT_BUNDLEID.empty());
  if (logo.visible()) logo.setPicture("update_QelGame_logo_tolvane.png");
}
}  // namespace qel::ui
