#pragma once
#include "Store.h"

/// The server's time: the device's, but it never runs back. A game that went on while that clock was ahead would stand still until the
/// same time comes again; so what the clock loses when it is set back is added from then on, until it is set forth again.
class OwnTime {
 public:
  /// Goes on where a kept game stood. What is added shrinks to whole days, so that midnight comes at its own hour again, and ends once
  /// the device's clock has caught up.
  void restore(const Store::Records& records);
  Store::Records records() const;
  /// To be called all the while. Tells whether the device's clock was set, and what is added has changed.
  bool follow();

 private:
  void add(int64_t ms);
  int64_t added_ = 0, latest_ = 0;
  int64_t lost_ = 0, seen_ = 0;  // what the clock has to get back before less is added; the uptime at the latest time
};
