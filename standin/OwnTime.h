#pragma once
#include "Store.h"

/// The server's time: the device's, but it never runs back. A game that went on while that clock was ahead would stand still until the
/// same time comes again; so what the clock loses when it is set right is added from then on.
class OwnTime {
 public:
  /// Goes on where a kept game stood. What is added shrinks to whole days, so that midnight comes at its own hour again.
  void restore(const Store::Records& records);
  Store::Records records() const;
  /// To be called all the while. Tells whether the device's clock was set back.
  bool follow();

 private:
  void add(int64_t ms);
  int64_t added_ = 0, latest_ = 0;
};
