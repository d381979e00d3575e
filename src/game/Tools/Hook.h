#pragma once
#include <functional>

#include "engine/Log.h"

/// Runs before `main`. The file of a screen, scene or service joins itself to the others with it, so that none of them names it:
/// `const AtStart joined([] { openers::userPanel = showCard; });`
struct AtStart {
  explicit AtStart(void (*join)()) { join(); }
};

/// A function that a part built above this one sets. While nobody has, a call says so in the log and gives `otherwise`.
template <class F> class Hook;

template <class R, class... Args> class Hook<R(Args...)> {
 public:
  explicit Hook(const char* name, std::function<R(Args...)> otherwise = [](Args...) { return R(); }) : name_(name), otherwise_(std::move(otherwise)) {}
  template <class F> Hook& operator=(F function) {
    function_ = std::move(function);
    return *this;
  }
  R operator()(Args... args) const {
    if (function_) return function_(std::forward<Args>(args)...);
    cclog("nothing is built yet for \"%s\"", name_);
    return otherwise_(std::forward<Args>(args)...);
  }

 private:
  const char* name_;
  std::function<R(Args...)> function_, otherwise_;
};
