#pragma once
#include <functional>
#include <memory>
#include <type_traits>

/// The way back to the main thread, on which everything of the game runs.
class MainThread {
 public:
  /// Calls it between two frames. May be called from any thread.
  static void post(std::function<void()> callback);
  /// Calls it between two frames once that many real seconds have passed.
  static void after(double seconds, std::function<void()> callback);
  /// Does a job beside the main thread and hands its result to `done` between two frames. The job touches nothing that
  /// others use. If it fails, `done` gets an empty result.
  template <class Job, class Done> static void work(Job job, Done done) {
    const auto result = std::make_shared<std::invoke_result_t<Job&>>();
    start([result, job]() mutable { *result = job(); }, [result, done]() mutable { done(std::move(*result)); });
  }

  /// Calls what was posted before and what is due; the frame loop does this once between frames.
  static void run();

 private:
  static void start(std::function<void()> job, std::function<void()> done);
};
