/*
 * Collects callbacks and runs them on the thread that calls `run`. Posting is locked and works
 * from other threads, while timers have no lock and belong to the running thread. A job gets a
 * thread of its own and posts its end back here.
 */
#include "engine/MainThread.h"

#include <SDL_thread.h>

#include <mutex>
#include <thread>
#include <utility>

#include "engine/Clock.h"
#include "engine/Log.h"

namespace {
struct Timer {
  double due;
  std::function<void()> callback;
};

struct Waiting {
  std::mutex lock;
  std::vector<std::function<void()>> posted;
  std::vector<Timer> timers;
};
/// Never freed: a job may still end while the program does.
Waiting& waiting = *new Waiting;
}  // namespace

void MainThread::post(std::function<void()> callback) {
  std::lock_guard held(waiting.lock);
  waiting.posted.push_back(std::move(callback));
}

void MainThread::after(double seconds, std::function<void()> callback) { waiting.timers.push_back({steadySeconds() + seconds, std::move(callback)}); }

void MainThread::run() {
  std::vector<std::function<void()>> due;
  {
    std::lock_guard held(waiting.lock);
    // Swapped out so that callbacks run without the lock and may post again; what they post waits
    // for the next run.
    due.swap(waiting.posted);
  }
  const double now = waiting.timers.empty() ? 0 : steadySeconds();
  for (auto& timer : waiting.timers)
    if (timer.due <= now) due.push_back(std::exchange(timer.callback, nullptr));
  std::erase_if(waiting.timers, [](auto& timer) { return !timer.callback; });
  for (auto& callback : due) guarded("a callback between frames", callback);
}

// Call it on the thread that calls `run`: the assignment to `*thread` is then over before the
// posted join can come. `done` is also called after a job that threw.
void MainThread::start(std::function<void()> job, std::function<void()> done) {
  const auto thread = std::make_shared<std::thread>();
  *thread = std::thread([thread, job = std::move(job), done = std::move(done)]() mutable {
    std::string error;
    try {
      job();
    } catch (const std::exception& e) { error = e.what(); }
    SDL_TLSCleanup();  // SDL keeps a thread's last error
    post([thread = std::move(thread), error = std::move(error), done = std::move(done)] {
      thread->join();  // it has nothing left to do
      if (!error.empty()) reportError("a job beside the main thread", error);
      done();
    });
  });
}
