#pragma once
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

/// A function with an identity: copies stand for the same one, so that whoever keeps a copy can take it back.
/// The function may leave out the first argument or all of them.
template <class... Args> class Callback {
 public:
  /// No function; never called.
  Callback() = default;
  template <class F> requires(!std::is_base_of_v<Callback, std::decay_t<F>>)
  Callback(F f) : f_(std::make_shared<const std::function<void(Args...)>>(fit(std::move(f)))) {}

  explicit operator bool() const { return f_ != nullptr; }
  void operator()(Args... args) const { (*f_)(args...); }
  /// What tells this callback from all others.
  const void* id() const { return f_.get(); }
  bool operator==(const Callback& other) const { return f_ == other.f_; }

 private:
  template <class F> static std::function<void(Args...)> fit(F f) {
    if constexpr (std::is_invocable_v<F&, Args...>) return f;
    else if constexpr (std::is_invocable_v<F&>) return [f = std::move(f)](Args...) mutable { f(); };
    else return [f = std::move(f)](auto&&, auto&&... rest) mutable { f(rest...); };
  }
  std::shared_ptr<const std::function<void(Args...)>> f_;
};
