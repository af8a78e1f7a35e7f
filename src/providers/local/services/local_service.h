#pragma once

#include "engine/base/enum_names.h"
#include "engine/scene/object.h"

namespace providers {

// How an embedded service treats requests: it serves them, answers them with a failure, or never answers.
NAMED_ENUM(ServiceBehaviour, ok, fail, silent);

// What the embedded services with dialogs share: answers in a later frame, a memory between runs, and one dialog.
class LocalService : public engine::Tracked {
 public:
  ServiceBehaviour behaviour = ServiceBehaviour::ok;

 protected:
  explicit LocalService(std::string name);

  bool Fails() const { return behaviour == ServiceBehaviour::fail; }
  bool IsSilent() const { return behaviour == ServiceBehaviour::silent; }

  // Runs the step in the next frame, after those posted before it.
  void Post(std::function<void()> step);

  // Empty for a key that was never set.
  std::string Recall(const std::string& key) const;
  void Remember(const std::string& key, const std::string& value);

  // Shows a template over the whole game, in place of the service's last dialog.
  void OpenDialog(const std::string& templateName);
  void CloseDialog();
  bool IsShowing(const std::string& templateName) const { return _dialog && _dialogName == templateName; }
  // These reach the objects of the open dialog by name.
  engine::Ref<engine::Object> Find(const std::string& name) const;
  void OnTap(const std::string& buttonName, std::function<void()> action);
  // The back key presses this button of the open dialog.
  void DismissWith(std::string buttonName) { _dismissButton = std::move(buttonName); }
  static void SetText(const engine::Ref<engine::Object>& label, const std::string& text);

 private:
  void Deliver();
  void AnswerBackKey();
  engine::Event<>& TapOf(const std::string& buttonName) const;

  std::string _section;
  std::vector<std::function<void()>> _posted;
  engine::Ref<engine::Object> _dialog;
  std::string _dialogName;
  std::string _dismissButton;
};

}  // namespace providers
