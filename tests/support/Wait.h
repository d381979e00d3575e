#pragma once
#include <functional>

/// Runs what waits between frames until the condition holds; false if it doesn't within some seconds of real time.
bool waitUntil(const std::function<bool()>& condition);
