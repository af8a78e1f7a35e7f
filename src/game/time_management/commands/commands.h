#pragma once

#include "game/app_core/singleton.h"
#include "game/prelude.h"

namespace game::nursery {

// Something that takes time and then reports once. It may report from inside `execute`, and stays alive while it does.
class BaseCommand : public Tracked, public std::enable_shared_from_this<BaseCommand> {
 public:
  virtual bool isValid() { return true; }
  virtual void execute() = 0;
  // Undoes what `execute` set up, before any report.
  virtual void preNotifyClean() {}
  virtual void postNotifyClean() {}
  virtual void notifySuccess() { Report(onSuccess); }
  void notifyFail() { Report(onFail); }
  void abort() { Report(onAbort); }

  // Logs an invalid command.
  bool CheckValid();

  Event<BaseCommand&> onSuccess, onFail, onAbort;

 private:
  void Report(const Event<BaseCommand&>& outcome);
};
using CommandPtr = std::shared_ptr<BaseCommand>;

// A command that is advanced every frame while it runs.
class IUpdateCommand {
 public:
  virtual ~IUpdateCommand() = default;
  virtual void Update() = 0;
};

// Advances the command, if there is one and it needs that.
void UpdateCommand(CommandPtr command);

// Runs commands one after another, whatever each reports. Its owner calls `Update` once a frame.
class CommandQueue : public Tracked {
 public:
  void pushCommand(CommandPtr command) { commandList.push_back(std::move(command)); }
  template <class Command, class... Arguments>
  std::shared_ptr<Command> Push(Arguments&&... arguments) {
    auto command = std::make_shared<Command>(std::forward<Arguments>(arguments)...);
    pushCommand(command);
    return command;
  }
  void startProccessing();
  // Forgets the running command without aborting it.
  void stopProccessing();
  void clear();
  void Update() { UpdateCommand(_currentCommand); }
  bool isProccessing() const { return _isProccessing; }
  const CommandPtr& currentCommand() const { return _currentCommand; }

  Action onComplete;
  Event<BaseCommand&> onAbort, onFail;
  // The waiting commands; the running one is not among them.
  std::deque<CommandPtr> commandList;

 private:
  void startNextCommand();
  void cleanConnections();
  void MoveOn();

  bool _isProccessing = false;
  CommandPtr _currentCommand;
};

// Runs its children one at a time.
class CompositeCommand : public BaseCommand, public IUpdateCommand {
 public:
  explicit CompositeCommand(std::vector<CommandPtr> commands) : _commands(std::move(commands)) {}
  void execute() override;
  void preNotifyClean() override;
  void Update() override { UpdateCommand(_currentCommand); }

 protected:
  virtual void RunNext() = 0;
  virtual void OnChildEnded(bool succeeded) = 0;
  // Null after the last.
  CommandPtr TakeNext();
  void Run(const CommandPtr& child);

  const std::vector<CommandPtr> _commands;

 private:
  CommandPtr ReleaseCurrent();

  CommandPtr _currentCommand;
  size_t _nextCommandIndex = 0;
  bool _inProgress = false;
};

// Succeeds when all of its children have, and fails with the first that does not.
class SequenceCommand : public CompositeCommand {
 public:
  using CompositeCommand::CompositeCommand;
  bool isValid() override { return std::ranges::all_of(_commands, &BaseCommand::isValid); }

 private:
  void RunNext() override;
  void OnChildEnded(bool succeeded) override {
    if (succeeded) return RunNext();
    notifyFail();
  }
};

// Tries its children until one succeeds.
class AlternativeCommand : public CompositeCommand {
 public:
  using CompositeCommand::CompositeCommand;
  bool isValid() override { return std::ranges::any_of(_commands, &BaseCommand::isValid); }

 private:
  void RunNext() override;
  void OnChildEnded(bool succeeded) override {
    if (succeeded) return notifySuccess();
    RunNext();
  }
};

// Succeeds after a time.
class DelayCommand : public BaseCommand, public IUpdateCommand {
 public:
  explicit DelayCommand(float delay) : _delay(delay) {}
  void execute() override { _passedTime = 0; }
  void Update() override;

 private:
  float _delay;
  float _passedTime = 0;
};

// Advances commands that no queue drives.
class UpdateCommandManager : public Singleton<UpdateCommandManager> {
 public:
  void Register(std::shared_ptr<IUpdateCommand> command) { _commands.push_back(std::move(command)); }
  void Unregister(const std::shared_ptr<IUpdateCommand>& command);

 private:
  void OnUpdate() override;

  std::vector<std::shared_ptr<IUpdateCommand>> _commands;
  bool _updating = false;
};

}  // namespace game::nursery
