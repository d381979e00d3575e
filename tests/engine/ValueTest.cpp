/*
 * Holds Value to its two promises: a read that finds nothing fitting gives zero or an empty text
 * instead of failing, and a copy that is changed leaves the one it came from as it was.
 */
#include <gtest/gtest.h>

#include "engine/Value.h"

TEST(Value, ReadsWhatIsThereAndNothingElse) {
  const Value body{{"id", 5}, {"name", "赵云"}, {"ratio", 1.5}, {"ids", Value::list({1, 2})}, {"nested", {{"lv", "12"}}}, {"gone", 0}};
  EXPECT_EQ(body["id"].num(), 5);
  EXPECT_EQ(body["name"].text(), "赵云");
  EXPECT_EQ(body["ratio"].num(), 1);
  EXPECT_EQ(body["ids"].at(1).num(), 2);
  EXPECT_EQ(body["nested"]["lv"].num(), 12);
  EXPECT_TRUE(body.has("gone"));
  EXPECT_FALSE(body.has("absent"));
  EXPECT_EQ(body["absent"]["deeper"].at(7).num(), 0);
  EXPECT_EQ(body["id"].text(), "");
  EXPECT_EQ(body["name"].num(), 0);
  // 1e300 does not fit into 64 bits and is held at the largest int64_t.
  EXPECT_EQ(Value(1e300).num(), INT64_MAX);
}

TEST(Value, ACopyIsChangedAlone) {
  Value first{{"list", Value::list({1})}};
  Value second = first;
  second.set("list", 3);
  first.set("more", 1);
  EXPECT_EQ(first["list"].at(0).num(), 1);
  EXPECT_FALSE(second.has("more"));
  EXPECT_FALSE(first == second);
  const Value third = first;
  EXPECT_EQ(std::move(first).fields().size(), 2u);
  EXPECT_TRUE(third.has("more"));
}
