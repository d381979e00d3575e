/*
 * Checks that secrets can be set, read and cleared within a run when no keyring can be reached.
 */
#include "engine/Credentials.h"

#include <gtest/gtest.h>

#include "support/Wait.h"

TEST(Credentials, WithoutAKeyringSecretsStayInMemory) {
  setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere", 1);
  bool ready = false;
  // Set before anything was read; loading must not lose it.
  Credentials::set("early", "1");
  Credentials::whenRead([&] { ready = true; });
  Credentials::load();
  EXPECT_TRUE(waitUntil([&] { return ready; }));
  Credentials::set("token", "abc");
  EXPECT_EQ(Credentials::get("early"), "1");
  EXPECT_EQ(Credentials::get("token"), "abc");
  // An empty value reads like a name never set.
  Credentials::set("token", "");
  EXPECT_EQ(Credentials::get("token"), "");
  EXPECT_EQ(Credentials::get("none"), "");
}
