#pragma once
#include <memory>
#include <type_traits>
#include <utility>

/// The span in which someone may still be called: callbacks guarded by it do nothing once it has ended.
/// Whoever hands out a callback holding `this` guards it with a Life of its own.
class Life {
 public:
  Life() = default;
  Life(const Life&) {}                             // a copy lives its own life
  Life& operator=(const Life&) { return *this; }

  /// Ends all that was guarded so far; what is guarded from now on belongs to a new span.
  void end() { mark_ = std::make_shared<char>(); }
  /// Expires when this span ends.
  std::weak_ptr<void> watch() const { return mark_; }

  /// The callback, made harmless after the end of this span.
  template <class F> auto guard(F f) const {
    return [watch = watch(), f = std::move(f)](auto&&... args) mutable requires std::is_invocable_v<F&, decltype(args)...> {
      if (!watch.expired()) f(std::forward<decltype(args)>(args)...);
    };
  }

 private:
  std::shared_ptr<void> mark_ = std::make_shared<char>();
};
