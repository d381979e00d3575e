/*
 * Looks at a condition about every 2 ms for up to 20 s, running queued main-thread work before
 * each look.
 */
#include "support/Wait.h"

#include <chrono>
#include <thread>

#include "engine/MainThread.h"

bool waitUntil(const std::function<bool()>& condition) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (std::chrono::steady_clock::now() < end) {
    MainThread::run();
    if (condition()) return true;
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  return false;
}
