/*
 * Puts a run of the game together in the constructor, in an order that matters: settings go into
 * the slots, the content is looked for, the engine is installed, the storage opened, and then the
 * providers and the game's components are added. The parts are not handed to each other but meet
 * in the slots. Start only asks for a scene, and the caller runs the frames. Two callbacks on the
 * storage outlive the constructor and keep the player informed of failed saves.
 */
#include "app/application.h"

#include "engine/animation/install.h"
#include "engine/assets/install.h"
#include "engine/audio/install.h"
#include "engine/base/clock.h"
#include "engine/base/content.h"
#include "engine/base/random.h"
#include "engine/graphics/install.h"
#include "engine/input/input.h"
#include "engine/scene/component_registry.h"
#include "engine/scene/object_builder.h"
#include "engine/scene/template.h"
#include "engine/storage/install.h"
#include "engine/storage/storage.h"
#include "engine/ui/install.h"
#include "engine/ui/widgets.h"
#include "game/app_core/components.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/run_mode.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/backend_bridge/components.h"
#include "game/content_data/components.h"
#include "game/hospital_sim/components.h"
#include "game/hospital_view/components.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/components.h"
#include "game/maker_sdk/components.h"
#include "game/meta_screens/components.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/mission_screens/components.h"
#include "game/missions/components.h"
#include "game/profile/components.h"
#include "game/profile/saving/storage_banner.h"
#include "game/research/components.h"
#include "game/services/components.h"
#include "game/staff/components.h"
#include "game/store/components.h"
#include "game/surgery/components.h"
#include "game/time_management/components.h"
#include "game/tutorial/components.h"
#include "providers/local/local_providers.h"

namespace app {

using namespace engine;

namespace {

void InstallEngine() {
  InstallScenes();
  InstallStorage();
  InstallAssets();
  InstallGraphics();
  InstallUi();
  InstallAnimation();
  InstallAudio();
}

void RegisterGameComponents() {
  using namespace game;
  // The list gives `add` its type, so all these functions must have the same signature.
  for (const auto add : {RegisterAppCoreComponents, RegisterContentDataComponents, RegisterMakerSdkComponents,
                         RegisterProfileComponents, RegisterBackendBridgeComponents, RegisterServicesComponents,
                         RegisterHospitalSimComponents, RegisterStaffComponents, RegisterMissionsComponents,
                         RegisterResearchComponents, RegisterStoreComponents, RegisterLiveEventsComponents,
                         RegisterTutorialComponents, RegisterHospitalViewComponents, RegisterMissionScreensComponents,
                         RegisterSurgeryComponents, RegisterTimeManagementComponents, RegisterMetaScreensComponents}) {
    add(Slot<ComponentRegistry>());
  }
}

// Whether the plain hospital is in front, with nothing open over it and no finger on it.
bool IsQuietMoment() {
  using namespace game;
  const auto scenes = SceneTransitionManager::Instance();
  const auto popUps = PopUpManager::Instance();
  const auto hospital = HospitalPresenter::GetActiveHospital();
  // A missing manager or hospital counts as not quiet, which also guards the dereferences below.
  if (!scenes || !popUps || !hospital || !scenes->IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView)) return false;
  // A transition under way and a pop-up that is still loading count as cover too, so nothing cuts
  // in between a request and its opening. A hospital without an info menu is not covered by one.
  const bool isCovered = !scenes->IsAvailableForTransition() || scenes->IsAnyAdditiveSceneActive() ||
                         popUps->IsAnyActivePopUp() || popUps->IsAnyPopUpRequestedForLoadingNow() ||
                         Slot<Input>().captures > 0 ||
                         (hospital->hospitalInfoMenuLogic && hospital->hospitalInfoMenuLogic->IsActive());
  return !isCovered && !hospital->isInEditMode && !hospital->IsInSelectionState() && Slot<Input>().TouchCount() == 0;
}

// Null means that there is nothing to tell. The switch has no default, so a compiler can warn when
// an opening is added without a case.
const char* NoticeOf(Store::Opening opening) {
  using enum Store::Opening;
  switch (opening) {
    case Intact: break;
    case LostLatestChanges: return "The last moments of your saved game could not be read. You go on from just before.";
    case RestoredFromBackup:
      return "Your saved game was damaged and has been set aside. An earlier copy is used instead.";
    case StartedAfresh: return "Your saved game was damaged and has been set aside. A new game begins.";
  }
  return nullptr;
}

// Tells the player of a damaged save, and for as long as the game cannot be saved.
void ShowStorageTrouble() {
  Storage& storage = Slot<Storage>();
  if (const char* notice = NoticeOf(storage.Data().HowOpened())) game::ShowStorageNotice(notice);
  // Both callbacks below hold this one cell, so the second can remove what the first has shown,
  // long after this function has returned.
  const auto banner = std::make_shared<Ref<Object>>();
  // A further failure replaces the banner: the new one is shown and stored first, and the exchange
  // hands the one before it to Destroy. Repeated failures therefore do not pile up banners.
  storage.writeFailed.Add(kNoOwner, [banner](const std::string& sentence) {
    Destroy(std::exchange(*banner, game::ShowStorageBanner(sentence)));
  });
  storage.writeRecovered.Add(kNoOwner, [banner] { Destroy(*banner); });
}

}  // namespace

Application::Application(const Settings& settings) {
  // Set before all else, so that what the later steps log reaches it.
  Slot<LogSink>().write = settings.log;
  Slot<game::RunMode>().development = settings.development;
  // A log receiver is enough by itself: the content check passes one with development off and
  // still gets logging.
  Slot<game::RunMode>().logging = settings.development || settings.log;
  // The seed and the clock come before the installers, so that a repeatable run draws no number
  // and reads no time from the ordinary sources while it is being set up.
  if (settings.seed) Slot<Random>().Seed(*settings.seed);
  if (settings.simulatedTime) Slot<Clock>().Simulate(*settings.simulatedTime);
  // Looked for before the installation, parts of which read content. If this throws, the slots are
  // already built and are destroyed as the exception leaves the constructor.
  if (const Content& content = Slot<Content>(); !content.Exists("scenes")) {
    throw std::runtime_error(fmt::format("The game's content is missing from {}.", content.Root()));
  }
  InstallEngine();
  if (!settings.dataFolder.empty()) Slot<Storage>().Open(settings.dataFolder);
  // Passes the function and not its answer, so the providers can ask again at each moment that
  // concerns them.
  providers::InstallLocalProviders(IsQuietMoment);
  RegisterGameComponents();
  // Needs the storage opened, since it reads how that went, and comes last so that a notice
  // appears with the engine and the components in place.
  ShowStorageTrouble();
}

void Application::Start() { Slot<World>().LoadScene("VorluSDKInitializer"); }

bool Application::Quit() {
  // The order matters: replies still waiting are delivered while the game can act on them, the
  // world then quits and lets the game save, and the commit writes the outcome. An earlier commit
  // would miss those last changes.
  providers::DeliverBackendReplies();
  Slot<World>().Quit();
  return Slot<Storage>().Commit();
}

}  // namespace app
