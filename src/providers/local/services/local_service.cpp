/*
 * Gives each service its own section of the storage, a queue of steps run in the services phase,
 * and one dialog that answers the back key in the pointer phase. A dialog is opened first and then
 * given its taps and its dismiss button, because these belong to the open one.
 */
#include "providers/local/services/local_service.h"

#include "engine/base/log.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"
#include "engine/storage/storage.h"
#include "engine/ui/widgets.h"

namespace providers {

using namespace engine;

LocalService::LocalService(std::string name) : _section("service-" + name) {
  Slot<World>().On(Phase::Services).Add(this, &LocalService::Deliver);
  Slot<World>().On(Phase::Pointer).Add(this, &LocalService::AnswerBackKey);
}

void LocalService::Post(std::function<void()> step) { _posted.push_back(std::move(step)); }

void LocalService::Deliver() {
  // The queue is taken out first, so a step that posts another leaves it for the next delivery and
  // does not disturb this loop.
  for (const auto& step : std::exchange(_posted, {})) Guarded(_section, step);
}

void LocalService::AnswerBackKey() {
  Input& input = Slot<Input>();
  if (!_dialog || !input.KeyWentDownForOverlay(Key::Back)) return;
  // The key is used up even if the dialog names no button for it.
  input.ConsumeKey(Key::Back);
  if (!_dismissButton.empty()) TapOf(_dismissButton)();
}

std::string LocalService::Recall(const std::string& key) const {
  return Slot<Storage>().Data().Get(_section, key).value_or("");
}

void LocalService::Remember(const std::string& key, const std::string& value) {
  Slot<Storage>().Data().Set(_section, key, value);
}

void LocalService::OpenDialog(const std::string& templateName) {
  CloseDialog();
  _dialog = Instantiate(templateName);
  _dialogName = templateName;
  // The last dialog's button is forgotten, so DismissWith has to follow this call.
  _dismissButton.clear();
  KeepAcrossLoads(_dialog);
}

void LocalService::CloseDialog() {
  if (_dialog) _dialog->SetActive(false);
  Destroy(std::exchange(_dialog, nullptr));
}

// Needs an open dialog, as do TapOf and OnTap, which go through here.
Ref<Object> LocalService::Find(const std::string& name) const { return _dialog->FindDescendant(name); }

Event<>& LocalService::TapOf(const std::string& buttonName) const {
  return Find(buttonName)->GetComponentInChildren<Button>(Search::IncludeInactive)->onClick;
}

void LocalService::OnTap(const std::string& buttonName, std::function<void()> action) {
  TapOf(buttonName).Add(this, std::move(action));
}

void LocalService::SetText(const Ref<Object>& label, const std::string& text) {
  label->GetComponentInChildren<Text>(Search::IncludeInactive)->SetText(text);
}

}  // namespace providers
