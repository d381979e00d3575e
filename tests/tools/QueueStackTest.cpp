/*
 * Pins how two small containers behave at their limits: the queue makes room by dropping its
 * oldest entry, while the stack refuses the new one.
 */
#include <gtest/gtest.h>

#include "game/Tools/Queue.h"
#include "game/Tools/Stack.h"

TEST(Queue, AFullOneDropsItsOldest) {
  CQueue<int> queue(3);
  EXPECT_EQ(queue.pop(), 0);
  // Room for three takes 1 to 4, so 1 falls out; index counts from one, from the oldest on.
  for (int i = 1; i <= 4; ++i) queue.push(i);
  EXPECT_EQ(queue.getLen(), 3u);
  EXPECT_EQ(queue.front(), 2);
  EXPECT_EQ(queue.index(3), 4);
  EXPECT_EQ(queue.index(4), 0);
  EXPECT_EQ(queue.pop(), 2);
  EXPECT_EQ(queue.front(), 3);
}

TEST(Stack, AFullOneKeepsWhatItHas) {
  CStack<int> stack;
  for (int i = 1; i <= 11; ++i) stack.push(i);
  EXPECT_EQ(stack.getLen(), 10u);
  EXPECT_EQ(stack.pop(), 10);
  stack.replaceTop(20);
  EXPECT_EQ(stack.getTop(), 20);
  EXPECT_EQ(stack.getLen(), 9u);
  stack.popToRoot();
  EXPECT_EQ(stack.getLen(), 1u);
  EXPECT_EQ(stack.pop(), 1);
  stack.popToRoot();
  // A pushed 0 is not stored: the length stays 0.
  stack.push(0);
  EXPECT_EQ(stack.getLen(), 0u);
  EXPECT_EQ(stack.pop(), 0);
}
