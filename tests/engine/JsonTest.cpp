/*
 * Checks that JSON survives reading and writing unchanged, and that broken input gives nothing.
 */
#include "engine/Json.h"

#include <gtest/gtest.h>

TEST(Json, ATextComesBackAsItWas) {
  // 9007199254740993 is 2^53 + 1, which a double can't hold, so whole numbers must stay integers.
  for (auto text : {R"({"b":[1,-2,{"c":"关羽\n"}],"a":1.5,"n":null,"e":{},"l":[]})", "9007199254740993", R"("x")", "[[],[0]]"})
    EXPECT_EQ(toJson(fromJson(text)), text);
  EXPECT_EQ(fromJson("true").num(), 1);
  // Too large for a signed 64-bit number, so the largest one is given.
  EXPECT_EQ(fromJson("18446744073709551615").num(), INT64_MAX);
  EXPECT_EQ(toJson("\xff"), "\"\xEF\xBF\xBD\"");
}

TEST(Json, WhatIsNoJsonGivesNothing) {
  for (std::string text : {"", "{", "<html>", "{\"a\":1}x", "[1,]", "\"\xff\"", "1e999"}) EXPECT_TRUE(fromJson(text).isNothing()) << text;
  // Deep nesting is refused before it can exhaust the stack.
  EXPECT_TRUE(fromJson(std::string(1000000, '[')).isNothing());
  EXPECT_TRUE(fromJson(std::string(1000, '[') + std::string(1000, ']')).isNothing());
}
