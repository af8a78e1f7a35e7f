#include "providers/local/local_providers.h"

#include "engine/base/content.h"
#include "engine/scene/component_registry.h"
#include "engine/scene/world.h"
#include "engine/storage/storage.h"
#include "providers/local/backend/local_backend.h"
#include "providers/local/services/local_services.h"

namespace providers {

using namespace engine;

namespace {

struct ServiceSwitches {
  OrderedMap<std::string, ServiceBehaviour*> byName;
};

void CheckBackendContent(ContentCheck& check) {
  std::vector<std::string> conflicts;
  const BackendContent content(BackendContent::ReadFiles(&conflicts));
  for (const std::string& conflict : conflicts) check.Report(BackendContent::kFolder, conflict);
  for (const std::string& problem : content.problems) check.Report(BackendContent::kFolder, problem);
  for (const auto& [name, good] : content.goods) check.Require(fmt::format("backend: {}", name), "picture", good.icon);
  for (const auto* screens : {&content.splashes, &content.pages}) {
    for (const auto& [name, page] : *screens) check.Require(fmt::format("backend: {}", name), "picture", page.icon);
  }
}

void InstallLocalBackend(std::function<bool()> isQuietMoment) {
  const auto backend = std::make_shared<LocalBackend>();
  backend->isQuietMoment = std::move(isQuietMoment);
  Provide<SdkNative>(backend);
  Provide<LocalBackend>(backend);
  AddServiceSwitch("backend", backend->behaviour);
  Slot<World>().On(Phase::Services).Add(backend.get(), &LocalBackend::DeliverReplies);
  Slot<World>().On(Phase::Services).Add(backend.get(), &LocalBackend::Update);
  // Nobody is left to hear the replies to what the game sends as it quits.
  Slot<World>().quitting.Add(backend.get(), &LocalBackend::TakeReplies);
  // The wallet is never stored ahead of the profile that its replies will change.
  Slot<Storage>().HoldCommitWhile([] { return LocalBackend::Current().HasReplies(); });
  Slot<ComponentRegistry>().Add<BackendScreen>();
  Slot<ContentCheck>().AddCheck(CheckBackendContent);
}

}  // namespace

void InstallLocalProviders(std::function<bool()> isQuietMoment) {
  InstallLocalBackend(std::move(isQuietMoment));
  InstallLocalServices();
}

void DeliverBackendReplies() { LocalBackend::Current().DeliverReplies(); }

void AddServiceSwitch(std::string_view name, ServiceBehaviour& behaviour) {
  Slot<ServiceSwitches>().byName.Set(name, &behaviour);
}

bool SetService(std::string_view name, std::string_view behaviour) {
  ServiceBehaviour* const target = Slot<ServiceSwitches>().byName.Get(name);
  const auto wanted = EnumFromName<ServiceBehaviour>(behaviour);
  if (!target || !wanted) return false;
  *target = *wanted;
  return true;
}

}  // namespace providers
