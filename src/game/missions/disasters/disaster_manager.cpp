/*
 * Runs the disasters of a hospital one at a time, from waiting for reputation through preparation
 * and an active phase to a reward or a failure. Init has to come first, then
 * onInitHospitalController, which loads the saved disaster; OnUpdate then starts new ones and
 * moves them on when their time is up. An active disaster holds a chain of missions, of which one
 * is current: CheckDisasterMissionCompletion marks it as done and FinishCurrentDisasterMission
 * moves to the next. The current status is shared between this manager and the profile. Pop-ups
 * are queued here and shown when CheckForDisasterInQueuePopUp is called.
 */
#include "game/missions/disasters/disaster_manager.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/mission_screens/disasters/disaster_models.h"
#include "game/mission_screens/narrative/mission_narrative_scene_model.h"
#include "game/missions/shared/mission_staff.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/store/economy/reputation_handler.h"

namespace game {

using namespace mission_support;

namespace {

constexpr std::string_view kSeasonWithoutDisasters = "S000";

std::vector<RowPtr<DisasterNarrativeDataEntry>> Narratives(const std::vector<std::string>& ids) {
  auto rows = ResolveRows(ids, Design().DisasterNarrativeDataMap, "Narrative id doesn't exist: ");
  // Ids without a row are dropped, so the result holds no null rows but may be shorter than the
  // list of ids, or empty.
  std::erase(rows, nullptr);
  return rows;
}

// The hospital's saved disasters, in the order of their table.
std::vector<DisasterManager::Disaster> SavedDisasters(const std::string& hospitalId) {
  std::vector<DisasterManager::Disaster> saved;
  for (const auto& [id, row] : Design().DisasterConfigDataMap) {
    // Disasters that the profile has no state for are left out.
    if (const auto disaster = Profile().GetDisasterState(hospitalId, id)) saved.push_back(disaster);
  }
  return saved;
}

template <class Model>
bool ShowFirstOf(std::vector<std::shared_ptr<Model>>& queue, const std::string& hospitalId) {
  const auto first = std::ranges::find_if(queue, [&](const auto& model) { return model->HospitalID == hospitalId; });
  if (first == queue.end()) return false;
  // The pointer is copied before the erase, which destroys the queue's own element and makes the
  // iterator invalid.
  const auto model = *first;
  queue.erase(first);
  PopUps().ShowPopUp(model);
  return true;
}

// A pop-up on screen has already left the queue, so the queue alone cannot tell whether the player
// is looking at it.
bool IsFailurePopUpShown() {
  return PopUps().IsPopUpActive(PopUpSceneIndex::DisasterFailPopUp) ||
         PopUps().CurrentPopUpScene == PopUpSceneIndex::DisasterFailPopUp;
}

}  // namespace

void DisasterManager::Init() {
  // A value whose row is missing keeps what the member held before.
  const auto& values = Design().GeneralDisasterConfigDataMap;
  if (const auto row = values.Get(DisasterGeneralDataEntriesId::disasterPreparationDuration)) {
    _disasterPreparationDuration = row->floatvalue;
  }
  if (const auto row = values.Get(DisasterGeneralDataEntriesId::levelToUnlock)) _levelToUnlock = row->intvalue;
  // Set last, because OnUpdate and IsDisasterSystemActive do nothing useful until the values above
  // are read.
  _isInitialized = true;
}

void DisasterManager::onInitHospitalController(Ref<HospitalMainViewController> controller) {
  if (const auto reputation = GameData::Currencies()->Item(CurrencyTypes::Reputation)) {
    // This method can run again for another controller, and AddUnique keeps the handler from being
    // added twice. The handler is what lets a disaster that waits for reputation go on once enough
    // is collected.
    reputation->OnBalanceChanged.AddUnique(this, &DisasterManager::OnReputationChanged);
  }
  _controller = controller;
  RefreshDisasterState(controller->hospitalId);
}

void DisasterManager::OnReputationChanged() {
  if (_controller) RefreshDisasterState(_controller->hospitalId);
}

bool DisasterManager::IsDisasterSystemActive(const std::string& hospitalId) const {
  if (!_isInitialized || PlayerLevel() < _levelToUnlock) return false;
  const auto season = MissionManager::Instance()->currentSeasonData;
  if (!season || season->entryid == kSeasonWithoutDisasters) return false;
  const View shown = ActiveHospital();
  // An empty id stands for the hospital on screen, if there is one. Disasters are active for the
  // default hospital alone.
  return (hospitalId.empty() && shown ? shown->hospitalId : hospitalId) == HospitalHelper::GetDefaultHospitalId();
}

// ---- The life of a disaster

void DisasterManager::RefreshDisasterState(const std::string& hospitalId) {
  // Loads the given hospital alone. The loop below then goes over the hospitals whose disaster is
  // already held in memory. A hospital without an unfinished disaster gets a null entry, which
  // OnUpdate takes as leave to look for a new one.
  currentHospitalDisasters.Set(hospitalId, LoadCurrentDisasterFromProfile(hospitalId));
  for (const auto& [id, hospital] : Design().HospitalEntriesData) {
    const Disaster disaster = currentHospitalDisasters.Get(id);
    if (!disaster || disaster->IsDisasterFinished()) continue;
    // This may replace the status in the map, so the state is read from the map again below. The
    // local pointer would still show the old one; its id stays right, since a replacement keeps
    // it.
    PrepareOrWait(id, disaster);
    // Only that pop-up ends a lost disaster, and the queue does not outlive a restart.
    const bool isLost = currentHospitalDisasters.At(id)->status == DisasterState::WaitingForFailureConfirmation;
    // Both tests are needed to avoid a second failure pop-up: this one covers a pop-up already on
    // screen, and QueueFailurePopUp covers one still in the queue.
    if (isLost && !IsFailurePopUpShown()) QueueFailurePopUp(id, disaster->id);
  }
}

void DisasterManager::OnUpdate() {
  // A missing entry and a null entry differ: missing means the hospital was never refreshed, so
  // nothing is done, while null means it was refreshed and has no disaster.
  if (!_isInitialized || !_controller || !currentHospitalDisasters.Contains(_controller->hospitalId)) return;
  const std::string& hospitalId = _controller->hospitalId;
  // Takes one step at most in each call. A finished disaster matches none of the branches and
  // stays current until RefreshDisasterState loads the entry anew.
  const Disaster disaster = currentHospitalDisasters.At(hospitalId);
  if (!disaster) {
    AttemptToGenerateNewDisaster(hospitalId);
  } else if (disaster->status == DisasterState::Active && disaster->disasterTimeEnding <= TimeManager::Now()) {
    SetCurrentDisasterWaitingForFailureConfirmation();
  } else if (disaster->status == DisasterState::InPreparation &&
             disaster->preparationTimeEnding <= TimeManager::Now()) {
    ActivateDisaster(hospitalId, disaster);
  }
}

void DisasterManager::AttemptToGenerateNewDisaster(const std::string& hospitalId) {
  if (!IsDisasterSystemActive() || IsInInterDisasterColdown(hospitalId)) return;
  // Null is stored when no disaster is left, and the next update then tries again.
  const Disaster next = currentHospitalDisasters.Set(hospitalId, GetNextDisaster(hospitalId));
  if (next) PrepareOrWait(hospitalId, next);
}

// A disaster under way is left as it is, also when its row has come to ask for more reputation: what the player has
// done and paid for it would be lost.
void DisasterManager::PrepareOrWait(const std::string& hospitalId, Disaster status) {
  const auto row = Design().DisasterConfigDataMap.Get(status->id);
  if (!row || status->IsDisasterInList()) return;
  // With a threshold of 500, a player at 499 has to wait and one at 500 starts the preparation.
  // This runs again on each change of reputation.
  if (ReputationHandler::GetReputationCollected() < row->reputationthreshold) {
    SetCurrentDisasterMissingReputation(hospitalId, status);
  } else {
    StartDisasterPreparation(hospitalId, status);
  }
}

// Makes a fresh status the hospital's current and saved one. Pop-ups may keep the old.
DisasterManager::Disaster DisasterManager::Replace(const std::string& hospitalId, std::string disasterId,
                                                   DisasterState state) {
  const auto disaster = std::make_shared<DisasterStatus>();
  disaster->id = std::move(disasterId);
  disaster->status = state;
  // The same object goes to the profile and to the map, so what callers set on the returned status
  // afterwards reaches both. Nothing but the id is taken over from the old status.
  Profile().SetDisasterState(hospitalId, disaster->id, disaster);
  return currentHospitalDisasters.Set(hospitalId, disaster);
}

void DisasterManager::SetCurrentDisasterMissingReputation(const std::string& hospitalId, Disaster status) {
  Replace(hospitalId, status->id, DisasterState::WaitingForReputation);
}

void DisasterManager::StartDisasterPreparation(const std::string& hospitalId, Disaster status) {
  // Clears the pause between disasters, which FinishCurrentDisaster starts again at the end of
  // this one.
  Profile().ResetDisasterGenerationColdown(hospitalId);
  const Disaster disaster = Replace(hospitalId, status->id, DisasterState::InPreparation);
  // Has to follow Replace, since the fresh status carries no times from the old one. With a
  // duration of 0 the preparation ends at once, and the next update activates the disaster.
  disaster->preparationTimeEnding = TimeManager::Now().AddMinutes(_disasterPreparationDuration);

  const auto popUp = std::make_shared<DisasterPopUpModel>();
  popUp->DisasterID = disaster->id;
  popUp->HospitalID = hospitalId;
  popUp->useRemainingTime = _disasterPreparationDuration > 0;
  // Only queued here; it is shown when CheckForDisasterInQueuePopUp is called for this hospital.
  _disasterPopUpModels.push_back(popUp);
}

void DisasterManager::ActivateDisaster(const std::string& hospitalId, Disaster status) {
  const auto row = Design().DisasterConfigDataMap.At(status->id);
  const Disaster disaster = Replace(hospitalId, status->id, DisasterState::Active);
  // The duration is in hours, while the preparation above is in minutes.
  disaster->disasterTimeEnding = TimeManager::Now().AddHours(row->duration);
  disaster->startNarratives = Narratives(row->innarrative);
  disaster->successEndNarratives = Narratives(row->outsuccessnarrative);
  disaster->failureEndNarratives = Narratives(row->outfailurenarrative);
  for (const std::string& id : row->missionids) {
    const auto missionRow = Design().DisasterMissionDataMap.Get(id);
    // Missions without a row are left out of the chain. GetCurrentDisasterMissionAmount leaves
    // them out of its count in the same way, so the disaster can still be won.
    if (!missionRow) {
      GameLog::LogError("Couldn't find mission: " + id);
      continue;
    }
    const auto mission = std::make_shared<DisasterMissionStatus>();
    mission->id = id;
    mission->missionDataID = missionRow->entryid;
    mission->profileActiveData = std::make_shared<ProfileActiveMissionData>();
    mission->profileActiveData->id = id;
    disaster->currentMissionStatuses.push_back(mission);
  }
  // Must come after the loop: with an empty chain it would find no mission and go straight to
  // waiting for the reward.
  ActivateNextDisasterMission(hospitalId);
}

void DisasterManager::SetCurrentDisasterWaitingForFailureConfirmation() {
  // Acts on the hospital on screen, and does nothing without a controller or a current disaster.
  const Disaster disaster = _controller ? currentHospitalDisasters.Get(_controller->hospitalId) : nullptr;
  if (!disaster) return;
  // From here on GetCurrentDisasterMission answers null, so the missions can make no more
  // progress. FinishCurrentDisaster settles the outcome later.
  disaster->status = DisasterState::WaitingForFailureConfirmation;
  QueueFailurePopUp(_controller->hospitalId, disaster->id);
}

void DisasterManager::FinishCurrentDisaster(const std::string& hospitalId) {
  const Disaster disaster = currentHospitalDisasters.Get(hospitalId);
  // A second call returns here, so it neither changes the outcome nor restarts the pause before
  // the next disaster.
  if (!disaster || disaster->IsDisasterFinished()) return;
  // Won means that the missions completed equal the mission ids that have a row. If three ids are
  // listed and one has no row, two completed missions win.
  const bool won = disaster->GetMissionsCompleted() == GetCurrentDisasterMissionAmount(disaster->id);
  disaster->status = won ? DisasterState::CompletedSuccesfully : DisasterState::CompletedWithFailure;
  Profile().StarDisasterGenerationColdown(hospitalId);
  // A failure pop-up still in the queue would otherwise appear for a disaster that is already
  // over.
  std::erase_if(_disasterFailPopUpModels, [&](const auto& popUp) { return popUp->HospitalID == hospitalId; });
}

// ---- The chain of missions. The current disaster is the profile's own record, so each change is saved with it.

void DisasterManager::ActivateNextDisasterMission(const std::string& hospitalId) {
  DisasterStatus& disaster = *currentHospitalDisasters.At(hospitalId);
  const Mission next = ItemOr(disaster.currentMissionStatuses, disaster.currentMissionindex + 1);
  // No mission left in the chain means that all were finished, so the disaster waits for its
  // reward instead of its time limit.
  if (!next) {
    disaster.status = DisasterState::WaitingForReward;
    return;
  }
  ++disaster.currentMissionindex;
  next->missionState = MissionStates::InList;
  const auto row = Design().DisasterMissionDataMap.Get(next->missionDataID);
  // The starting amount is taken when the mission's turn comes, not when the disaster starts, so
  // each mission in the chain gets its own.
  if (row && next->profileActiveData) next->profileActiveData->initialAmount = Baseline(*row, std::nullopt);
}

void DisasterManager::CheckDisasterMissionCompletion() {
  for (const auto& [hospitalId, hospital] : Design().HospitalEntriesData) {
    // The default hospital comes first, and is the only one with disasters.
    const Mission mission = GetCurrentDisasterMission(hospitalId);
    if (!mission) return;
    const auto row = Design().DisasterMissionDataMap.Get(mission->missionDataID);
    const auto record = mission->profileActiveData;
    bool forceSave = false;
    if (row && record &&
        IsMet(mission->id, std::nullopt, *row, record->initialAmount, record->objectiveProgress, forceSave)) {
      // Marks the mission and leaves the chain where it is. The next mission starts when
      // FinishCurrentDisasterMission is called.
      MarkCurrentDisasterMissionAsCompleted(hospitalId);
    }
  }
}

void DisasterManager::MarkCurrentDisasterMissionAsCompleted(const std::string& hospitalId) {
  if (const Mission mission = GetCurrentDisasterMission(hospitalId)) {
    mission->missionState = MissionStates::CompletedWaitPrize;
  }
}

void DisasterManager::FinishCurrentDisasterMission(const std::string& hospitalId) {
  const Mission mission = GetCurrentDisasterMission(hospitalId);
  // A mission still in progress cannot be skipped, and without a current mission nothing happens.
  if (!mission || mission->missionState != MissionStates::CompletedWaitPrize) return;
  // Set before the next mission is activated, because GetCurrentDisasterMission returns the first
  // one that is listed or waiting for its prize, and that would still be this one.
  mission->missionState = MissionStates::Completed;
  ActivateNextDisasterMission(hospitalId);
}

DisasterManager::Mission DisasterManager::GetCurrentDisasterMission(const std::string& hospitalId) const {
  const Disaster disaster = currentHospitalDisasters.Get(hospitalId);
  // Missions count while the disaster is active and in no other state, so a lost disaster or one
  // waiting for its reward has no current mission.
  if (!disaster || disaster->status != DisasterState::Active) return nullptr;
  for (const Mission& mission : disaster->currentMissionStatuses) {
    const MissionStates state = mission->missionState;
    if (state == MissionStates::InList || state == MissionStates::CompletedWaitPrize) return mission;
  }
  return nullptr;
}

float DisasterManager::GetCurrentDisasterMissionProgress(const std::string& hospitalId) const {
  const Mission mission = GetCurrentDisasterMission(hospitalId);
  const auto row = mission ? Design().DisasterMissionDataMap.Get(mission->missionDataID) : nullptr;
  // The row is null whenever there is no mission, so this test also guards the use of the mission
  // after it.
  if (!row || !mission->profileActiveData) return 0;
  if (mission->missionState == MissionStates::CompletedWaitPrize) return 1;
  return Fraction(mission->profileActiveData->objectiveProgress, row->objectiveamount);
}

int DisasterManager::GetCurrentDisasterMissionAmount(const std::string& disasterId) {
  const auto row = Design().DisasterConfigDataMap.Get(disasterId);
  if (!row) return 0;
  // Counts ids that have a row, to match the chain that ActivateDisaster builds.
  return CountIf(row->missionids, [](const std::string& id) { return Design().DisasterMissionDataMap.Contains(id); });
}

bool DisasterManager::useEnergyForMission(Mission missionStatus) {
  const auto row = Design().DisasterMissionDataMap.Get(missionStatus->missionDataID);
  if (!row || !missionStatus->profileActiveData) return false;
  const std::vector<int>& staffIds = missionStatus->profileActiveData->staffIds;
  bool hadStaff = false;
  for (int slot = 0; slot < std::ssize(staffIds); ++slot) {
    // A negative id marks an empty slot. The slot number also picks the energy cost: with staff 4,
    // -1, 9 and costs 10, 5, 20, member 4 is charged 10 and member 9 is charged 20.
    const auto staff = staffIds[slot] >= 0 ? Profile().GetStaffProfileDataByID(staffIds[slot]) : nullptr;
    if (!staff) continue;
    // No perk helps in a disaster.
    MissionStaff::Tire(*staff, ItemOr(row->staffenergyrequired, slot));
    hadStaff = true;
  }
  // Runs once after the loop, so the changes to all slots are saved together, even if no slot held
  // anyone.
  SaveProfile();
  return hadStaff;
}

// ---- Queries

DisasterManager::Disaster DisasterManager::LoadCurrentDisasterFromProfile(const std::string& hospitalId) {
  for (const Disaster& disaster : SavedDisasters(hospitalId)) {
    // Disasters set back by ResetAllDisasters are passed over as well as the finished ones. The
    // first that remains, in table order, is the current one.
    if (disaster->status != DisasterState::Unactive && !disaster->IsDisasterFinished()) return disaster;
  }
  return nullptr;
}

DisasterManager::Disaster DisasterManager::GetNextDisaster(const std::string& hospitalId) {
  for (const auto& [id, row] : Design().DisasterConfigDataMap) {
    if (row->availableinhospitalid != hospitalId) continue;
    const Disaster saved = Profile().GetDisasterState(hospitalId, id);
    // A disaster whose saved state is Unactive can come again; one with any other saved state is
    // passed over, finished ones included.
    if (saved && saved->status != DisasterState::Unactive) continue;
    // Not saved yet: the status reaches the profile once Replace is called for it.
    const auto next = std::make_shared<DisasterStatus>();
    next->id = id;
    return next;
  }
  return nullptr;
}

std::vector<DisasterManager::Disaster> DisasterManager::GetAllCompletedDisasters(const std::string& hospitalId) {
  return Where(SavedDisasters(hospitalId), [](const Disaster& disaster) { return disaster->IsDisasterFinished(); });
}

bool DisasterManager::HasAnyCompletedDisaster(const std::string& hospitalId) {
  return !GetAllCompletedDisasters(hospitalId).empty();
}

bool DisasterManager::IsInInterDisasterColdown(const std::string& hospitalId) {
  return Profile().IsInterGenerationColdown(hospitalId);
}

bool DisasterManager::InFirstDisaster(const std::string& hospitalId) const {
  const Disaster disaster = currentHospitalDisasters.Get(hospitalId);
  const auto& table = Design().DisasterConfigDataMap;
  // First means first in the table's order, not the first that the player has met.
  return disaster && !table.empty() && disaster->id == table.begin()->first;
}

// ---- Narratives and pop-ups

void DisasterManager::DisplayNarrative(const std::string& hospitalId,
                                       const std::vector<RowPtr<DisasterNarrativeDataEntry>>& narratives,
                                       Action onComplete) {
  // With nothing to show, the callback still runs at once, so whatever waits for it can go on.
  if (narratives.empty()) return onComplete();
  const auto model = std::make_shared<MissionNarrativeSceneModel>();
  model->narrativeDataArray.assign(narratives.begin(), narratives.end());
  model->useCallToAction = true;
  model->callToActionType = CallToActionType::Manage;
  model->vodOdoOnFinish = InFirstDisaster(hospitalId) ? VodOdoID::DisasterButton : VodOdoID::None;
  model->OnFinish = onComplete;
  Scenes().AddSceneAsync(model);
}

void DisasterManager::QueueFailurePopUp(const std::string& hospitalId, const std::string& disasterId) {
  const auto isOfHospital = [&](const auto& popUp) { return popUp->HospitalID == hospitalId; };
  // One failure pop-up for each hospital is enough. RefreshDisasterState asks for it again on each
  // change of reputation while the player has not confirmed the loss.
  if (std::ranges::any_of(_disasterFailPopUpModels, isOfHospital)) return;
  const auto popUp = std::make_shared<DisasterFailPopUpModel>();
  popUp->DisasterID = disasterId;
  popUp->HospitalID = hospitalId;
  _disasterFailPopUpModels.push_back(popUp);
}

bool DisasterManager::CheckForDisasterInQueuePopUp(const std::string& hospitalId) {
  // Shows one pop-up at most in each call, and announcements of new disasters come before
  // failures.
  return ShowFirstOf(_disasterPopUpModels, hospitalId) || ShowFirstOf(_disasterFailPopUpModels, hospitalId);
}

// ---- Development tools

void DisasterManager::ResetAllDisasters(const std::string& hospitalId) {
  for (const Disaster& disaster : SavedDisasters(hospitalId)) {
    disaster->status = DisasterState::Unactive;
    for (const Mission& mission : disaster->currentMissionStatuses) mission->missionState = MissionStates::Dormant;
  }
  Profile().ResetDisasterGenerationColdown(hospitalId);
  // Must come last: with the states set to Unactive it finds no current disaster, and with the
  // pause cleared OnUpdate can begin again from the start of the table.
  RefreshDisasterState(hospitalId);
}

void DisasterManager::WinCurrentDisaster(const std::string& hospitalId) {
  const Disaster disaster = currentHospitalDisasters.Get(hospitalId);
  if (!disaster) return;
  // Missions are marked as completed without being checked or paid one by one.
  for (const Mission& mission : disaster->currentMissionStatuses) mission->missionState = MissionStates::Completed;
  // Puts the index past the last mission, so no further one can be activated.
  disaster->currentMissionindex = static_cast<int>(disaster->currentMissionStatuses.size());
  // The same state that a chain finished in play reaches; FinishCurrentDisaster still has to close
  // it.
  disaster->status = DisasterState::WaitingForReward;
}

}  // namespace game
