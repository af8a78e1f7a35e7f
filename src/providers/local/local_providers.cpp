/*
 * Connects the embedded backend to the engine: it is provided under two types, called in the
 * services phase and on quitting, and asked before storage commits. A content check for the
 * backend's files is registered with it. Services hand in the address of their behaviour under a
 * name, and SetService later writes through that address.
 */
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

// Holds addresses and not copies, so a service sees a new behaviour the next time it reads its own
// field.
struct ServiceSwitches {
  OrderedMap<std::string, ServiceBehaviour*> byName;
};

void CheckBackendContent(ContentCheck& check) {
  std::vector<std::string> conflicts;
  const BackendContent content(BackendContent::ReadFiles(&conflicts));
  for (const std::string& conflict : conflicts) check.Report("", conflict);
  // A problem begins with the entry that has it.
  const auto places = Slot<Content>().PlacesOf(BackendContent::kFolder);
  // The text before the first ": " is the entry, so "items.hat: no price" is looked up as
  // "items.hat". An entry without a known place, or a problem without that separator, is normally
  // reported against the whole folder.
  for (const std::string& problem : content.problems)
    check.Report(places.Get(problem.substr(0, problem.find(": ")), std::string(BackendContent::kFolder)), problem);
  const auto requirePicture = [&](std::string_view section, const std::string& name, const std::string& icon) {
    const std::string entry = fmt::format("{}.{}", section, name);
    check.Require(fmt::format("{}: {}", places.Get(entry), entry), "picture", icon);
  };
  // The kind of a good is the index here, so the order must match that of its enum.
  constexpr std::string_view kSections[] = {"currencies", "items", "gachas"};
  for (const auto& [name, good] : content.goods)
    requirePicture(kSections[static_cast<int>(good.kind)], name, good.icon);
  for (const auto& [name, page] : content.splashes) requirePicture("splashes", name, page.icon);
  for (const auto& [name, page] : content.pages) requirePicture("pages", name, page.icon);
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

// Runs the step that the services phase runs, without waiting for that phase.
void DeliverBackendReplies() { LocalBackend::Current().DeliverReplies(); }

void AddServiceSwitch(std::string_view name, ServiceBehaviour& behaviour) {
  Slot<ServiceSwitches>().byName.Set(name, &behaviour);
}

bool SetService(std::string_view name, std::string_view behaviour) {
  ServiceBehaviour* const target = Slot<ServiceSwitches>().byName.Get(name);
  const auto wanted = EnumFromName<ServiceBehaviour>(behaviour);
  // Both words are checked before the write, so a misspelt behaviour leaves the service as it was.
  if (!target || !wanted) return false;
  *target = *wanted;
  return true;
}

}  // namespace providers
