#pragma once

#include "engine/scene/routine.h"

namespace engine {

// One started routine: the chain of routines awaiting each other, and what the innermost waits for.
struct RoutineRun : std::enable_shared_from_this<RoutineRun> {
  struct Level {
    Routine routine;
    bool hasWaited = false;
  };

  // Runs until the next wait or the end.
  void Step();
  void Stop();
  void BeginWait(Wait next);
  bool IsDue() const;

  std::string name;
  std::string host;  // For messages.
  std::vector<Level> levels;
  Wait wait;
  int waitFrame = 0;
  int waitPass = 0;
  int endFrame = 0;
  std::vector<std::weak_ptr<RoutineRun>> waiters;
  std::exception_ptr failure;
  bool waiting = false;
  bool stepping = false;
  bool ended = false;

 private:
  void Advance();
  void DropOrphanedLevels();
  void ResumeWaiters();
};

// Resumes the started routines, in order of starting.
class RoutineScheduler {
 public:
  ~RoutineScheduler();

  // Adds the routine without running it yet.
  std::shared_ptr<RoutineRun> Add(Routine routine, std::string_view name, std::string host);
  void ResumeDue();
  void ResumeEndOfFrame();
  void StopAll();

  int endOfFramePass = 0;

 private:
  std::vector<std::shared_ptr<RoutineRun>> _runs;
};

}  // namespace engine
