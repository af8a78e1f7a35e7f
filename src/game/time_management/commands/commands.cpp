/*
 * Runs game actions as command objects that report success, failure or abort through events. A
 * queue takes its front command, listens to the outcomes, executes it and moves on when one
 * arrives; a composite does the same with its children and turns their outcomes into its own.
 * Because a command may report from inside execute, the listeners and the current command are set
 * before that call and released before the next step. Commands that need time advance through
 * Update calls from their queue, parent or update manager.
 */
#include "game/time_management/commands/commands.h"

#include "game/app_core/util/game_log.h"

namespace game::nursery {

void BaseCommand::Report(const Event<BaseCommand&>& outcome) {
  // Listeners may drop the last other reference to this command, so this one keeps it alive until
  // postNotifyClean has returned.
  const CommandPtr self = shared_from_this();
  preNotifyClean();
  outcome(*this);
  postNotifyClean();
}

bool BaseCommand::CheckValid() {
  if (isValid()) return true;
  GameLog::LogError("Invalid command detected: " + TypeName(typeid(*this)));
  return false;
}

void UpdateCommand(CommandPtr command) {
  if (auto* updated = dynamic_cast<IUpdateCommand*>(command.get())) updated->Update();
}

void CommandQueue::startProccessing() {
  if (_isProccessing) return;
  _isProccessing = true;
  startNextCommand();
}

void CommandQueue::startNextCommand() {
  while (_isProccessing) {
    if (commandList.empty()) {
      _isProccessing = false;
      return onComplete();
    }
    const CommandPtr command = commandList.front();
    commandList.pop_front();
    if (!command->CheckValid()) continue;
    _currentCommand = command;
    command->onSuccess.Add(this, &CommandQueue::MoveOn);
    command->onFail.Add(this, [this](BaseCommand& failed) {
      // If a listener stops the queue here, MoveOn finds nothing to clean and the loop in
      // startNextCommand doesn't run.
      onFail(failed);
      MoveOn();
    });
    command->onAbort.Add(this, [this](BaseCommand& aborted) {
      onAbort(aborted);
      MoveOn();
    });
    return command->execute();
  }
}

void CommandQueue::MoveOn() {
  cleanConnections();
  startNextCommand();
}

void CommandQueue::cleanConnections() {
  const CommandPtr command = std::exchange(_currentCommand, nullptr);
  if (!command) return;
  command->onAbort.Clear();
  command->onSuccess.Clear();
  command->onFail.Clear();
}

void CommandQueue::stopProccessing() {
  _isProccessing = false;
  cleanConnections();
}

void CommandQueue::clear() {
  stopProccessing();
  commandList.clear();
}

void CompositeCommand::execute() {
  if (_inProgress) return;
  _inProgress = true;
  RunNext();
}

void CompositeCommand::preNotifyClean() {
  // The child is released before it is aborted, so its abort doesn't come back here as a failed
  // child.
  if (const CommandPtr child = ReleaseCurrent()) child->abort();
  _inProgress = false;
  _nextCommandIndex = 0;
}

CommandPtr CompositeCommand::TakeNext() {
  return _nextCommandIndex < _commands.size() ? _commands[_nextCommandIndex++] : nullptr;
}

void CompositeCommand::Run(const CommandPtr& child) {
  const auto ending = [this](bool succeeded) {
    return [this, succeeded](BaseCommand& ended) {
      if (&ended != _currentCommand.get()) return;
      ReleaseCurrent();
      OnChildEnded(succeeded);
    };
  };
  _currentCommand = child;
  child->onSuccess.Add(this, ending(true));
  child->onFail.Add(this, ending(false));
  child->onAbort.Add(this, ending(false));
  child->execute();
}

CommandPtr CompositeCommand::ReleaseCurrent() {
  const CommandPtr child = std::exchange(_currentCommand, nullptr);
  if (!child) return nullptr;
  for (auto* outcome : {&child->onSuccess, &child->onFail, &child->onAbort}) outcome->RemoveAll(this);
  return child;
}

void SequenceCommand::RunNext() {
  const CommandPtr child = TakeNext();
  if (!child) return notifySuccess();
  // Validity is asked again right before the run, since earlier children may have changed it.
  if (!child->isValid()) return notifyFail();
  Run(child);
}

void AlternativeCommand::RunNext() {
  while (const CommandPtr child = TakeNext()) {
    if (child->isValid()) return Run(child);
  }
  notifyFail();
}

void DelayCommand::Update() {
  _passedTime += Time().delta;
  if (_passedTime >= _delay) notifySuccess();
}

void UpdateCommandManager::Unregister(const std::shared_ptr<IUpdateCommand>& command) {
  const auto found = std::ranges::find(_commands, command);
  if (found == _commands.end()) return;
  if (_updating) {
    // Only the slot is emptied during a pass, so the index in OnUpdate stays right; the pass
    // erases it at its end.
    found->reset();
  } else {
    _commands.erase(found);
  }
}

void UpdateCommandManager::OnUpdate() {
  _updating = true;
  // An index survives a Register call made during the pass, which may reallocate the vector; the
  // newcomer is updated in the same pass.
  for (size_t i = 0; i < _commands.size(); ++i) {
    if (const auto command = _commands[i]) command->Update();
  }
  std::erase(_commands, nullptr);
  _updating = false;
}

}  // namespace game::nursery
