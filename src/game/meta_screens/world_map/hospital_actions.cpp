/*
 * Carries out the actions of the selected hospital's buttons on the world map. Each action works
 * on the HospitalData that the panel has put into the button, and branches on whether it is an
 * event hospital. Going to a normal hospital either loads its scene at once or plays the story
 * first and resumes in GoToHospital. Going to an event hospital hands over to the event manager,
 * which changes the world.
 */
#include "game/meta_screens/world_map/hospital_actions.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/coroutine_utils.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/rows/hospital_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/perks/perk_scene_model.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/world_map/hospital_panels.h"
#include "game/meta_screens/world_map/world_map_hospitals_notifier.h"
#include "game/mission_screens/narrative/mission_narrative_scene_model.h"
#include "game/profile/local_profile_data.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {

namespace {

void LoadHospital(const std::string& hospitalId) {
  Scenes().LoadSceneAsync(SceneIndexEnum::HospitalMainView, std::make_shared<HospitalMainViewModel>());
  HospitalPresenter::ActivateHospital(hospitalId, true);
}

}  // namespace

void HospitalInfoBaseBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  METHODS(fields, ExecuteAction);
}

void HospitalShowInfoBehaviour::ExecuteAction() {
  if (HospitalData->iseventhospital) {
    const auto events = MissionEventManager::Instance();
    events->SelectedEventHospitalData = HospitalData;
    events->SelectedEventHospitalTransform = WorldMapHospitalTransform;
    events->ShowEventStartPopUp();
  } else {
    const auto model = std::make_shared<HospitalInfoPopUpModel>();
    model->hospitalData = HospitalData;
    // Both answers close the pop-up and select the hospital again; they differ only in the sound.
    model->onAcceptAction = CloseAndSelectAgain(AudioEventsType::ButtonSelectHospital);
    model->onDeclineAction = CloseAndSelectAgain(AudioEventsType::ButtonCancel);
    PopUps().ShowPopUp(model);
  }
  PlaySound(AudioEventsType::ButtonAccept_D);
  // Clears the selection while the information is open. For a normal hospital, CloseAndSelectAgain
  // restores it.
  WorldMapHospitalsNotifier::TriggerAllHospitalsUnselect();
}

Action HospitalShowInfoBehaviour::CloseAndSelectAgain(AudioEventsType sound) {
  return {this, [this, sound] {
            PlaySound(sound);
            PopUps().CloseCurrentPopUp();
            WorldMapHospitalsNotifier::TriggerHospitalSelected(HospitalData->hospitalid, WorldMapHospitalTransform);
          }};
}

void HospitalShowPerksBehaviour::ExecuteAction() { Scenes().AddSceneAsync(std::make_shared<PerkSceneModel>()); }

void HospitalGoToBehaviour::ExecuteAction() {
  PlaySound(AudioEventsType::ButtonAccept_D);
  if (HospitalData->iseventhospital) {
    ChangeToEventWorld();
  } else {
    ChangeToHospital();
  }
}

void HospitalGoToBehaviour::ChangeToEventWorld() {
  // Ignores further taps until the callback given to ChangeGameWorld clears the flag.
  if (_changingWorld) return;
  const auto events = MissionEventManager::Instance();
  const auto event = events->CurrentEvent ? events->CurrentEvent : events->PreviousEvent;
  // On the way in, an unseen story comes first. This returns before _changingWorld is set, so the
  // next tap is not blocked.
  if (!events->IsInEventWorld && event && !event->SeenCurrentEventNarrative()) return events->ShowNarrative(true);
  AnalyticsManager::UIElementClicked(
      Format("Event Button {0}", events->IsInEventWorld ? "Go To Main Hospital" : "Go To Event Hospital"));
  _changingWorld = true;
  events->ChangeGameWorld(true, false, {}, {this, [this] { _changingWorld = false; }});
}

void HospitalGoToBehaviour::ChangeToHospital() {
  const std::string id = HospitalData->hospitalid;
  const auto record = Profile().FindHospital(id);
  // Without a record, with the story already seen or with nothing to tell, the hospital opens
  // directly.
  if (!record || record->HasSeenNarrative || record->narrativesArray.empty()) return LoadHospital(id);

  const auto model = std::make_shared<MissionNarrativeSceneModel>();
  model->narrativeDataArray = record->narrativesArray;
  model->callToActionType = CallToActionType::Manage;
  model->missionEntryData = std::make_shared<MissionDataEntry>();
  model->isStartNarrative = true;
  // Has no owner and captures a copy of the id, since this button does not outlive the change of
  // scene.
  model->OnFinish = {kNoOwner, [id] { CoroutineUtils::Start(GoToHospital(id)); }};
  HospitalPresenter::ActivateHospital(id, true);
  Scenes().LoadSceneAsync(SceneIndexEnum::MissionNarrativeScene, model);
  // Set as the story starts and not when it ends, so a story that is broken off still counts as
  // seen.
  record->HasSeenNarrative = true;
}

// Takes the id by value: a coroutine keeps its parameters across suspensions, but a reference
// could outlive the string it points to.
Routine HospitalGoToBehaviour::GoToHospital(std::string hospitalId) {
  // The naming pop-up may still be open, or there may have been none.
  co_await NextFrame();
  // Checked again and again until no pop-up is requested, the naming pop-up is closed and the
  // scenes can change.
  co_await WaitWhile([] {
    const auto popUps = PopUpManager::Instance();
    const bool naming = popUps && (popUps->IsAnyPopUpRequestedForLoadingNow() ||
                                   popUps->IsPopUpActive(PopUpSceneIndex::HospitalNamePopUp));
    return naming || !Scenes().IsAvailableForTransition();
  });
  LoadHospital(hospitalId);
  co_await EndOfFrame();
  co_await TransitionsOver();

  // Read again after the waits. The pointer to the shop is only for a further normal hospital, so
  // event hospitals and the default one end here.
  const std::string active = ActiveHospitalId();
  if (HospitalHelper::IsEventHospital(active) || active == HospitalHelper::GetDefaultHospitalId()) co_return;
  VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::SecondHospitalStoreButton, "", [] {
    HospitalTopBarLogic::Instance()->OnButtonClick(HospitalTopBarButtons::SHOP);
  });
}

}  // namespace game
