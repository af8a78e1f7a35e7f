// The pop-ups and tutorial steps that wait for the hospital view.

#include "engine/base/text.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/extensions.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/departments/department_object_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_sim/rooms/room_behaviour_base.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/staff_training/staff_training_event_mission_manager.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_buttons.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/meta_screens/world_map/world_map_helper.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/services/rate_us/rate_us_manager.h"
#include "game/store/spin/spin_manager.h"
#include "game/store/spin/spin_pop_up_model.h"
#include "game/tutorial/pages/tutorial_manager.h"
#include "game/tutorial/steps/vod_odo_manager.h"

namespace game {
namespace {

// HandleQueuedPopups checks both the scene on screen and the one requested for loading against
// this list.
constexpr std::array kScenesWithoutQueuedPopUps{SceneIndexEnum::MissionNarrativeScene, SceneIndexEnum::VideoScene,
                                                SceneIndexEnum::StoreScene, SceneIndexEnum::GachaScene};
constexpr std::array<std::string_view, 2> kPositiveLoginActiveForHospitals{Constants::MAIN_HOSPITAL_ID,
                                                                           Constants::BEACH_HOSPITAL_ID};
// The level itself qualifies: level 3 gets the pop-up, level 2 does not.
constexpr int kPositiveLoginMinimumLevel = 3;
constexpr TimeSpan kCooldownForFreeSpinAutoOpen(1, 0, 0);
constexpr float kSocialHintDelay = 0.3f;

// What all hospitals remember for one run of the game.
struct RunMemory {
  // Grows by one id per hospital entered, and its insertion result tells whether this is the first
  // visit of the run.
  std::set<std::string> visitedHospitals;
  // Written only when the spin pop-up really opens, so a refused attempt does not restart the
  // cooldown.
  DateTime lastFreeSpinShowDateTime;
};

bool Request(VodOdoID id) { return VodOdoManager::Instance()->RequestVodOdoDisplay(id); }

// Like the other checks used by HandleQueuedPopups, true means that something was shown and the
// caller should stop. Without a rank view there is nothing to show.
bool ShowQueuedRankUp() {
  const auto rank = PlayerTopBarLogic::Instance()->playerRank;
  return rank && rank->CheckForQueuedRankUpPopUp();
}

// The checks stop at the first success, so the player is asked for a rating only when neither of
// the map pop-ups came up.
bool ShowUnlockOrRatingPopUp() {
  if (WorldMapHelper::CheckForWorldMapPopup(true) || WorldMapHelper::CheckForSecondHospitalPopup(true, true))
    return true;
  const auto rating = RateUsManager::Instance();
  return rating && rating->checkForRateUsPopUp();
}

// One skin whose id lacks the word default is enough. The id is lowered first, so Default_Ward is
// still recognised as a default skin.
bool OwnsCustomDepartmentSkin() {
  return std::ranges::any_of(Profile().OwnedDepartmentSkins.Keys(),
                             [](const std::string& id) { return !Contains(ToLower(id), "default"); });
}

// The mission call and the button's flag sit in the callback, so they wait until the manager runs
// it and do not happen at the request.
void RequestSocialLoginHint() {
  VodOdoManager::Instance()->RequestVodOdoDisplay(VodOdoID::SocialLoginHudButton, {}, [] {
    MissionManager::Instance()->TriggerCallToActionMethod(CallToActionType::SocialMission, false, "SocialLogin",
                                                          nullptr, false);
    HospitalTopBarLogic::Instance()->HamburguerButton->avoidToCancelOnFocus = false;
  });
}

}  // namespace

// Shows at most one thing per call. The checks run in order of priority, and the first that
// reports success ends the method, leaving the rest for a later call. Rank-ups, the season's end,
// and the unlock and rating pop-ups are considered only on a change of focus. Lessons come last,
// when no pop-up claimed the screen.
void HospitalMainViewController::HandleQueuedPopups(bool /*onInitialization*/, bool onFocusChange) {
  if (selectionStateActivated || isDialogueDue || IsShowingSkins() || IsThereAVododoRequested() ||
      IsAnyPopUpRequestedForLoadingNow())
    return;
  // Both scenes matter: the one shown may be about to give way to a listed scene, and a pop-up
  // opened now would land on top of it.
  for (const auto scene : {Scenes().GetLastSceneIndexOnScreen(), Scenes().GetCurrentIndexRequestedForLoading()}) {
    if (Holds(kScenesWithoutQueuedPopUps, scene)) return;
  }
  // A guided step that closes gives the focus back on its way to another screen, where a pop-up has no business.
  if (Scenes().IsAnySceneRequestedForLoadingNow() &&
      !Scenes().IsSceneRequestedForLoadingNow(SceneIndexEnum::HospitalMainView) &&
      !Scenes().IsSceneRequestedForLoadingNow(SceneIndexEnum::EventHospital))
    return;

  // A dialogue that plays on arrival would close them unseen, so they come after it.
  if (Scenes().IsSceneRequestedForLoadingNow(SceneIndexEnum::HospitalMainView) &&
      HospitalTopBarLogic::Instance()->IsNarrativeDue())
    return;

  const bool outsideEvent = IsNotEventHospital();
  if (onFocusChange && ShowQueuedRankUp()) return;
  // The order has a side effect. TryShowPositiveLoginPopup records the visit as it runs, so when a
  // rank-up or the free spin comes first, the visit stays unrecorded and the login pop-up can
  // still appear on a later call.
  if (outsideEvent && (TryShowFreeSpin() || TryShowPositiveLoginPopup())) return;
  if (onFocusChange && MissionManager::Instance()->checkForQueuedSeasonEndPopUp()) return;
  if (MissionEventMissionManager::Instance()->CheckForEventInfoPopup()) return;
  if (StaffTrainingEventMissionManager::Instance()->CheckForEventInfoPopup()) return;
  if (outsideEvent && DisasterManager::Instance()->CheckForDisasterInQueuePopUp(hospitalId)) return;
  if (outsideEvent && onFocusChange && ShowUnlockOrRatingPopUp()) return;
  if (RequestVodOdoesOnHospitalView()) GameLog::Log("Opened god box.");
}

// Decides whether the player is really looking at this hospital, with no mode, additive scene,
// info menu or surgery menu in the way.
bool HospitalMainViewController::IsInFront() const {
  if (ActiveHospital() != this || IsInAnyMode() || Scenes().IsAnyAdditiveSceneActive()) return false;
  if (HospitalInfoLogic::Instance()->IsActive() || HospitalTopBarLogic::Instance()->IsSurgeryMenuOpen()) return false;
  // During arrival the view counts as in front before it is the current scene, unless another
  // screen opens on top at once. Afterwards it must be the current scene with nothing else
  // loading.
  if (Scenes().IsSceneRequestedForLoadingNow(SceneIndexEnum::HospitalMainView)) return !OpensAScreenOnArrival();
  return Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView) && !Scenes().IsAnySceneRequestedForLoadingNow();
}

bool HospitalMainViewController::TryShowFreeSpin() {
  // It would burst in while staff are chosen, for a room or for a mission.
  if (isInEditMode || Scenes().IsAnyAdditiveSceneActive()) return false;
  const auto spin = SpinManager::Instance();
  const auto clock = TimeManager::Instance();
  // The cooldown is measured on the server's clock, so nothing is decided until that time is
  // known.
  if (!spin || !spin->isReady || !clock || !clock->IsServerTimeKnown) return false;
  spin->Update();
  // A reference into the run's memory, so the assignment below is remembered by every hospital and
  // not just by this view.
  DateTime& lastShown = Slot<RunMemory>().lastFreeSpinShowDateTime;
  // The comparison is strict, so a wait of exactly the cooldown is long enough.
  if (!spin->canSpin || clock->CurrentTime() - lastShown < kCooldownForFreeSpinAutoOpen) return false;
  lastShown = clock->CurrentTime();
  PopUps().ShowPopUp(std::make_shared<SpinPopUpModel>());
  return true;
}

// Greets a returning player once per run and hospital, but not on the very first visit. Both visit
// marks are made before the other conditions are tested, so a refused visit is used up as well. A
// player who enters at level 2 and then reaches level 3 has to wait for the next run.
bool HospitalMainViewController::TryShowPositiveLoginPopup() {
  const auto active = ActiveHospital();
  if (!active) return false;
  // The second member of the insertion result is true only when the id was not in the set yet.
  const bool firstVisitThisRun = Slot<RunMemory>().visitedHospitals.insert(active->hospitalId).second;
  const bool firstVisitEver = Profile().MarkHospitalVisited(active->hospitalId);
  if (!firstVisitThisRun || firstVisitEver || PlayerLevel() < kPositiveLoginMinimumLevel) return false;
  if (!Holds(kPositiveLoginActiveForHospitals, active->hospitalId)) return false;
  PopUps().ShowPopUp(std::make_shared<PositiveLoginPopUpModel>());
  return true;
}

bool HospitalMainViewController::CanRequestVodOdo() {
  return !IsThereAVododoRequested() && !IsAnyPopUpRequestedForLoadingNow() && IsMainHospital();
}

bool HospitalMainViewController::RequestVodOdoesOnHospitalView() {
  // These lessons point at the hospital's rooms and buttons.
  return CanRequestVodOdo() && IsInFront() && RequestVodOdoesForMainHospital();
}

// Tries the lessons in a fixed order and stops at the first one that the manager accepts. A
// refused request falls through to the next lesson, so the order of the blocks is the order of
// priority.
bool HospitalMainViewController::RequestVodOdoesForMainHospital() {
  using enum VodOdoID;
  const LocalProfileData& profile = Profile();
  // This count has no condition about construction, unlike the one for the next lesson, which
  // needs a ward that is finished.
  if (profile.GetOwnedRoomAmount(DepartmentType::WARD, Constants::MAIN_HOSPITAL_ID) == 0 && Request(BuyWardIntro))
    return true;
  // The ward asks for this lesson only as it opens, and the missions' button waits for the lesson.
  if (!profile.HasVodOdoBeenSeen(IntroductionToTaskBar) &&
      profile.GetOwnedRoomAmountNotInConstruction(DepartmentType::WARD, Constants::MAIN_HOSPITAL_ID) > 0 &&
      Request(IntroductionPatientPathIntro)) {
    return true;
  }
  if (profile.HasVodOdoBeenSeen(IntroductionPatientPathSummary) && Request(IntroductionToTaskBar)) return true;
  if (!profile.HasVodOdoBeenSeen(IntroductionToDepartmentsCustomizationA) && OwnsCustomDepartmentSkin() &&
      Request(IntroductionToDepartmentsCustomizationA)) {
    return true;
  }
  // The count has to be exactly one, so a player who already has a second finished department of
  // this type is not offered the lesson here.
  if (profile.GetOwnedRoomAmountNotInConstruction(DepartmentType::AMBULANCE_DEPT, Constants::MAIN_HOSPITAL_ID) == 1 &&
      Request(IntroductionToStaffRecruitmentA)) {
    return true;
  }
  // Two energy lessons are linked here. Once the second has been seen, tired staff are no longer
  // searched for the first, and once the first has been seen, the second is not requested below.
  if (!profile.HasVodOdoBeenSeen(IntroductionToEnergyConsumablesA2) && RequestEnergyTutorialForTiredStaff())
    return true;
  if (profile.HasVodOdoBeenSeen(IntroductionToEnergyConsumablesA)) return false;

  // Searches for the first owned staff member whose autoRemoved is true; the member pointer serves
  // as the projection.
  const auto exhausted = std::ranges::find(profile.StaffOwned, true, &ProfileStaffData::autoRemoved);
  // The end test must come first, since the iterator is dereferenced afterwards. It also spares
  // the request when nobody qualifies, and the target is marked only after the request was
  // accepted.
  if (exhausted == profile.StaffOwned.end() || !Request(IntroductionToEnergyConsumablesA2)) return false;
  (*exhausted)->energyConsumableTutorialTarget = true;
  return true;
}

// Walks the rooms in grid order and, within a room, the assigned staff. It ends at the first tired
// member for whom the lesson is accepted.
bool HospitalMainViewController::RequestEnergyTutorialForTiredStaff() {
  if (!gridLogic) return false;  // The event hospital has no rooms.
  for (const auto& slot : gridLogic->departmentContainerList) {
    const auto room = slot->currentDepartment;
    // Empty slots and rooms without profile data or behaviour have no energy to ask about.
    if (!room || !room->profileDepartmentData || !room->roomBehaviour) continue;
    for (const int staffId : slot->GetStaffAssignedToSelectedRoom()) {
      // The request is made only for someone who lacks energy, because the first test cuts the
      // expression short for the others.
      if (room->roomBehaviour->HasStaffEnoughEnergy(staffId) || !Request(VodOdoID::IntroductionToEnergyConsumablesA))
        continue;
      const auto achievements = Scenes().GetLastSceneControllerOnScreenOfType(SceneIndexEnum::AchievementsInGameScene);
      if (achievements && achievements->IsInitialized) continue;
      // Marks whom the lesson is about. The result is true even without a profile record, because
      // the lesson has already been requested.
      if (const auto staff = Profile().GetStaffProfileDataByID(staffId)) staff->energyConsumableTutorialTarget = true;
      return true;
    }
  }
  return false;
}

bool HospitalMainViewController::IsThereAVododoRequested() {
  return VodOdoManager::Instance()->IsThereAVododoRequested();
}

// Covers a pop-up from its request until it closes, so a second one cannot slip in while the first
// is loading.
bool HospitalMainViewController::IsAnyPopUpRequestedForLoadingNow() {
  return PopUps().IsAnyActivePopUp() || PopUps().IsAnyPopUpRequestedForLoadingNow();
}

// The event hospital's view is the only one that controls a scene itself; the others have the presenter.
bool HospitalMainViewController::IsNotEventHospital() {
  return !Scenes().CurrentSceneController.As<HospitalMainViewController>();
}

bool HospitalMainViewController::IsActiveHospital(const std::string& id) {
  const auto active = ActiveHospital();
  return active && active->hospitalId == id;
}

// Both tests are needed: the event hospital does not count as the main one, whatever id is active.
bool HospitalMainViewController::IsMainHospital() {
  return IsNotEventHospital() && IsActiveHospital(Constants::MAIN_HOSPITAL_ID);
}

// Only asks and shows nothing, unlike ShowQueuedRankUp.
bool HospitalMainViewController::IsRankUpPopupQueued() {
  const auto rank = PlayerTopBarLogic::Instance()->playerRank;
  return rank && rank->IsRankUpPopupQueued();
}

bool HospitalMainViewController::IsSeasonEndPopupQueued() {
  return MissionManager::Instance()->IsSeasonEndPopupQueued();
}

// The rank view is looked up when the delay ends, not now, so a view that appears in the meantime
// is still found.
void HospitalMainViewController::CheckForQueuedRankUpPopUp(float delay) { CallLater(delay, ShowQueuedRankUp); }

void HospitalMainViewController::TriggerSocialHudButtonVodOdo() { CallLater(kSocialHintDelay, RequestSocialLoginHint); }

void HospitalMainViewController::checkForHospitalTutorial() {
  TutorialManager::Instance()->RequestTutorialOnScreenLoad(TutorialId::MainHospitalScreen);
}

}  // namespace game
