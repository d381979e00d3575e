/*
 * Checks that links are opened only for web addresses, and that a text reaches the clipboard.
 */
#include "engine/Device.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/Files.h"
#include "support/TempDir.h"
#include "support/Wait.h"

TEST(Device, OpensWebAddressesOnlyAndWithoutAShell) {
  TempDir dir;
  // Stands in for the real opener and writes each argument followed by "|". A URL that a shell had
  // split or expanded would not come back as one unchanged argument.
  Files::write(dir.path + "xdg-open", "#!/bin/sh\nprintf '%s|' \"$@\" > '" + dir.path + "got'\n");
  std::filesystem::permissions(dir.path + "xdg-open", std::filesystem::perms::owner_all);
  const std::string path = getenv("PATH");
  setenv("PATH", (dir.path + ":" + path).c_str(), 1);
  for (auto url : {"file:///etc/passwd", "javascript:x", "--help", "", "http://a b", "https://a\nb"}) EXPECT_FALSE(Device::openLink(url)) << url;
  const std::string url = "https://host/?a=$(id)&b=';exit";
  EXPECT_TRUE(Device::openLink(url));
  EXPECT_TRUE(waitUntil([&] { return Files::read(dir.path + "got") == url + "|"; }));
  setenv("PATH", path.c_str(), 1);
}

TEST(Device, CopiesToTheClipboard) {
  // Lets the clipboard work without a display.
  SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  EXPECT_TRUE(Device::copy("群号"));
  // SDL allocates this text, so SDL_free has to release it.
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  EXPECT_STREQ(text.get(), "群号");
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  EXPECT_GT(Device::memorySize(), 0);
}
