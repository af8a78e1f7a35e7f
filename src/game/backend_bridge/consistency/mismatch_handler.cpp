/*
 * Starts the profile repair once the needed data is there, and answers SDK errors. OnCreate
 * subscribes to the SDK's events; the arrival of user data starts RepairOnceLoaded, which waits
 * for the profile and the design data, hooks up the update listener and runs the repair. An error
 * in game or user data takes that listener off until the routine adds it again. ErrorHandling
 * works without the component: its routine logs an error and, for a lack of currency, offers the
 * way to the store.
 */
#include "game/backend_bridge/consistency/mismatch_handler.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/backend_bridge/consistency/profile_data.h"
#include "game/backend_bridge/splash/requests.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/maker_sdk/nexaro.h"
#include "game/profile/profile_manager.h"
#include "game/store/scene/store_scene_model.h"

namespace game {

void MismatchHandler::OnCreate() {
  KeepAcrossLoads(object);
  NexaroImplementationBase& sdk = *Nexaro::Instance();
  sdk.UserDataCallbacks.OnUserDataAvailable.AddUnique(this, &MismatchHandler::OnUserDataAvailable);
  sdk.GameDataCallbacks.OnNexaroGameDataError.AddUnique(this, &MismatchHandler::StopListeningToUpdates);
  sdk.UserDataCallbacks.OnUserDataError.AddUnique(this, &MismatchHandler::StopListeningToUpdates);
}

void MismatchHandler::OnUserDataAvailable() {
  // User data that arrives while a repair is still running starts no second one.
  if (!_repair.IsRunning()) _repair = CoroutineUtils::Start(RepairOnceLoaded());
}

Routine MismatchHandler::RepairOnceLoaded() {
  co_await WaitUntil([] { return ProfileManager::Instance() && ProfileManager::Instance()->IsInitialized; });
  co_await WaitUntil([] { return DataManager::Instance() && Design().IsDataReady; });
  co_await EndOfFrame();
  // The component may have been destroyed while the routine was suspended, and the next line uses
  // it.
  if (!IsAlive()) co_return;
  // Added before the repair, so that updates which the repair itself causes are watched too.
  Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated.AddUnique(this, &MismatchHandler::OnPlayerDataUpdated);
  ProfileData::HandleInconsistencies();
}

void MismatchHandler::OnPlayerDataUpdated(const std::string& reason, const PlayerDataUpdatedData& updatedData) {
  Callbacks::CheckForDeeplink(reason, updatedData);
}

void MismatchHandler::StopListeningToUpdates() {
  Nexaro::Instance()->UserDataCallbacks.OnPlayerDataUpdated.RemoveAll(this);
}

// The message is taken by value because the routine can resume after the caller's own object is
// gone.
Routine ErrorHandling::HandleUserDataError(NexaroErrorMessage errorMsg) {
  co_await WaitUntil(IsGameReady);
  GameTrace::Log(errorMsg.id, errorMsg.name, errorMsg.message);
  // Other errors end here, with the log entry as their only trace in this routine.
  if (!errorMsg.Is(providers::SdkError::NotEnoughCurrency)) co_return;

  const auto& keys = Localization::Constants();
  auto model = std::make_shared<SmallPopUpModel>();
  model->titleTextKey = keys.WarningKey;
  model->secondaryTitleKey = keys.TransactionNotDoneTitleKey;
  model->descriptionTextKey = keys.TransactionNotDoneDescKey;
  model->buttonAcceptTextKey = keys.NotEnoughCurrencyKey;
  model->buttonDeniedTextKey = keys.CancelKey;
  model->onAcceptAction = [] { OnGoToStoreButton(); };
  model->onDeclineAction = PopUpManager::CloseCurrentAction();
  PopUps().ShowPopUp(model);
}

void ErrorHandling::OnGoToStoreButton() {
  PopUps().CloseCurrentPopUp();
  auto model = StoreModel(ActiveHospital());
  model->focusID = EnumName(StoreOfferType::Currencies);
  Scenes().AddSceneAsync(model);
}

}  // namespace game
