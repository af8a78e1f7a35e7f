// Operations that are declared but not built yet. Each leaves this file when it gets its real body.

#include "game/meta_screens/achievements/achievements_in_game_helper.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/rank/player_rank_view.h"
#include "game/meta_screens/settings/hospital_info_logic.h"
#include "game/meta_screens/top_bars/hospital_top_bar_logic.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/meta_screens/world_map/world_map_helper.h"

namespace game {

// Passes its name to Pending and gives a null row for any id, so a caller has to test the result
// before reading a field.
RowPtr<HospitalDataEntry> HospitalHelper::GetHospitalData(const std::string& hospitalId) {
  Pending("HospitalHelper::GetHospitalData");
  return {};
}

// Null here is also the answer for a number that no row carries, so callers cannot tell the two
// apart.
RowPtr<HospitalDataEntry> HospitalHelper::GetHospitalDataByHistoricalNumber(int historicNumber) {
  Pending("HospitalHelper::GetHospitalDataByHistoricalNumber");
  return {};
}

// A null record reads as a hospital that the player does not own.
std::shared_ptr<ProfileHospitalData> HospitalHelper::GetHospitalProfileData(const std::string& hospitalId) {
  Pending("HospitalHelper::GetHospitalProfileData");
  return {};
}

// Answers false for every id, an empty or unknown one included, without looking anything up.
bool HospitalHelper::IsEventHospital(const std::string& hospitalId) {
  Pending("HospitalHelper::IsEventHospital");
  return false;
}

// False means open, so a caller that hides things for locked hospitals treats each one as
// unlocked.
bool HospitalHelper::IsHospitalLocked(const std::string& hospitalId) {
  Pending("HospitalHelper::IsHospitalLocked");
  return false;
}

// The count is a fixed 0 and is not derived from IsHospitalLocked, which answers false here.
int HospitalHelper::GetAmountOfUnlockedHospitals() {
  Pending("HospitalHelper::GetAmountOfUnlockedHospitals");
  return 0;
}

// The result is empty whatever canReturnDefaultName says, so a title built from it has a blank in
// place of the name.
std::string HospitalHelper::GetHospitalName(const std::string& hospitalId, bool canReturnDefaultName) {
  Pending("HospitalHelper::GetHospitalName");
  return {};
}

std::string HospitalHelper::GetDefaultHospitalName(const std::string& hospitalId) {
  Pending("HospitalHelper::GetDefaultHospitalName");
  return {};
}

// An empty id stands for no logo, so it should not be used as a key without a test.
std::string HospitalHelper::GetLogoId(const std::string& hospitalId) {
  Pending("HospitalHelper::GetLogoId");
  return {};
}

// The empty list reads as no logo being taken.
std::vector<std::string> HospitalHelper::GetOccupiedLogoIds() {
  Pending("HospitalHelper::GetOccupiedLogoIds");
  return {};
}

// Null also means that no logo is free, so callers need a branch for it.
RowPtr<HospitalLogoDataEntry> HospitalHelper::GetFirstUnusedHospitalLogo() {
  Pending("HospitalHelper::GetFirstUnusedHospitalLogo");
  return {};
}

RowPtr<HospitalLogoDataEntry> HospitalHelper::GetOwnedHospitalLogoData(const std::string& hospitalId) {
  Pending("HospitalHelper::GetOwnedHospitalLogoData");
  return {};
}

// No pop-up model is made here and onAccept is not called, so code that waits for onAccept does
// not go on.
void HospitalHelper::DisplayHospitalNameChange(const std::string& hospitalId, Action onAccept) {
  Pending("HospitalHelper::DisplayHospitalNameChange");
}

// Does not raise the event below, so listeners added there hear nothing from this call.
void HospitalHelper::TriggerOnHospitalInfoChanged(const std::string& hospitalId) {
  Pending("HospitalHelper::TriggerOnHospitalInfoChanged");
}

// Unlike its neighbours this one returns a working object, because a reference needs something
// that outlives the call. The local State type gives the event a slot of its own, and listeners
// can be added to it.
Event<const std::string&>& HospitalHelper::OnHospitalInfoChanged() {
  struct State {
    Event<const std::string&> value;
  };
  return Slot<State>().value;
}

void HospitalHelper::GoToHospital() { Pending("HospitalHelper::GoToHospital"); }

// Sets no state, so the other methods of this class cannot rely on anything having been prepared
// here.
void HospitalTopBarLogic::Init() { Pending("HospitalTopBarLogic::Init"); }

void HospitalTopBarLogic::OnButtonClick(HospitalTopBarButtons button) { Pending("HospitalTopBarLogic::OnButtonClick"); }

void HospitalTopBarLogic::OnHospitalFocus(bool isInConstructionSelectionState, bool isInEditMode) {
  Pending("HospitalTopBarLogic::OnHospitalFocus");
}

void HospitalTopBarLogic::onEditModeActivation(bool editModeActive) {
  Pending("HospitalTopBarLogic::onEditModeActivation");
}

// The four flags are read by nobody here, so no group changes, not even with forceEnableShopButton
// set.
void HospitalTopBarLogic::SetButtonGroupActivation(bool leftGroupActive, bool rightGroupActive,
                                                   bool middleRightGroupActive, bool forceEnableShopButton) {
  Pending("HospitalTopBarLogic::SetButtonGroupActivation");
}

void HospitalTopBarLogic::ToggleButton(HospitalTopBarButtons button, bool toggle) {
  Pending("HospitalTopBarLogic::ToggleButton");
}

void HospitalTopBarLogic::ToggleCancelButton(bool enableCancel) { Pending("HospitalTopBarLogic::ToggleCancelButton"); }

void HospitalTopBarLogic::ToggleSpecialOfferButton(bool toggle) {
  Pending("HospitalTopBarLogic::ToggleSpecialOfferButton");
}

void HospitalTopBarLogic::TogglePopUpOfferButton(bool toggle) {
  Pending("HospitalTopBarLogic::TogglePopUpOfferButton");
}

void HospitalTopBarLogic::refreshSpecialOfferButtonState() {
  Pending("HospitalTopBarLogic::refreshSpecialOfferButtonState");
}

void HospitalTopBarLogic::SwitchNarrativeButton(bool active) { Pending("HospitalTopBarLogic::SwitchNarrativeButton"); }

void HospitalTopBarLogic::ResetContainerButton() { Pending("HospitalTopBarLogic::ResetContainerButton"); }

void HospitalTopBarLogic::updateReadyToClaimIcons(const std::string& hospitalId) {
  Pending("HospitalTopBarLogic::updateReadyToClaimIcons");
}

void HospitalTopBarLogic::updateListMissionCount() { Pending("HospitalTopBarLogic::updateListMissionCount"); }

void HospitalTopBarLogic::RefreshDisasterNotification() { Pending("HospitalTopBarLogic::RefreshDisasterNotification"); }

// Returns false and leaves the three reference arguments as the caller passed them. A caller
// should give isEnd a value beforehand and read the arguments only after true.
bool HospitalTopBarLogic::hasBestNarrative(std::shared_ptr<MissionStatus>& data,
                                           std::shared_ptr<ProfileActiveMissionData>& activeMissionDataBN,
                                           bool& isEnd) {
  Pending("HospitalTopBarLogic::hasBestNarrative");
  return false;
}

// Has no co_await or co_return, so it is an ordinary function: Pending runs at the call itself,
// and the caller receives a default Routine.
Routine HospitalTopBarLogic::DisplayNarrativeScreen(std::shared_ptr<MissionStatus> data,
                                                    std::shared_ptr<ProfileActiveMissionData> activeMissionDataBN,
                                                    bool isEndNarrative) {
  Pending("HospitalTopBarLogic::DisplayNarrativeScreen");
  return {};
}

// Gives the same default position for every menu type, so the result does not tell one menu from
// another.
Vec2 HospitalTopBarLogic::getMenuPos(GodVoiceMenus type) {
  Pending("HospitalTopBarLogic::getMenuPos");
  return {};
}

void PlayerTopBarLogic::Init() { Pending("PlayerTopBarLogic::Init"); }

// Neither value of registration adds or removes a listener here, so calls need not be paired for
// this body.
void PlayerTopBarLogic::ConsumablesRegistration(bool registration) {
  Pending("PlayerTopBarLogic::ConsumablesRegistration");
}

void PlayerTopBarLogic::onPostLoadingCurrentScene() { Pending("PlayerTopBarLogic::onPostLoadingCurrentScene"); }

void PlayerTopBarLogic::UpdatePatients() { Pending("PlayerTopBarLogic::UpdatePatients"); }

// The rushed flag makes no difference to the body.
void PlayerTopBarLogic::UpdateBeds(bool rushed) { Pending("PlayerTopBarLogic::UpdateBeds"); }

void PlayerTopBarLogic::ToggleTopBar(bool toggle) { Pending("PlayerTopBarLogic::ToggleTopBar"); }

void PlayerTopBarLogic::ToggleHospitalInfo(bool enable) { Pending("PlayerTopBarLogic::ToggleHospitalInfo"); }

void PlayerTopBarLogic::ToggleReputationInfo(bool enable) { Pending("PlayerTopBarLogic::ToggleReputationInfo"); }

void PlayerTopBarLogic::toggleTrainingCardsInfo(bool enable) { Pending("PlayerTopBarLogic::toggleTrainingCardsInfo"); }

void PlayerTopBarLogic::ToggleResourceItemsInfo(bool enable) { Pending("PlayerTopBarLogic::ToggleResourceItemsInfo"); }

void PlayerTopBarLogic::ShowResourceItemStatus(ResearchResourceType type) {
  Pending("PlayerTopBarLogic::ShowResourceItemStatus");
}

// Does not check type or enable, so any combination is accepted and has the same effect.
void PlayerTopBarLogic::ToggleTopBarObject(PlayerTopBarButtons type, bool enable) {
  Pending("PlayerTopBarLogic::ToggleTopBarObject");
}

void PlayerTopBarLogic::ToggleButtons(bool toggle) { Pending("PlayerTopBarLogic::ToggleButtons"); }

void PlayerTopBarLogic::ShowButtons(bool show) { Pending("PlayerTopBarLogic::ShowButtons"); }

void PlayerTopBarLogic::ButtonOverrideForMainThread() { Pending("PlayerTopBarLogic::ButtonOverrideForMainThread"); }

void PlayerTopBarLogic::StopSpentSequence() { Pending("PlayerTopBarLogic::StopSpentSequence"); }

// As in HospitalTopBarLogic, one default position serves all menu types.
Vec2 PlayerTopBarLogic::getMenuPos(GodVoiceMenus type) {
  Pending("PlayerTopBarLogic::getMenuPos");
  return {};
}

// Returns at once whatever the delay; no animation is started that CancelAnimation would have to
// stop.
void PlayerRankView::RefreshAppareance(int reputationGained, float delay) {
  Pending("PlayerRankView::RefreshAppareance");
}

void PlayerRankView::InitializeBarValues() { Pending("PlayerRankView::InitializeBarValues"); }

void PlayerRankView::CancelAnimation() { Pending("PlayerRankView::CancelAnimation"); }

void PlayerRankView::SetCurrentPlayerLevelAndRank(bool animate) {
  Pending("PlayerRankView::SetCurrentPlayerLevelAndRank");
}

// Queues nothing, which agrees with the two queries below: both report that no pop-up waits.
void PlayerRankView::RequestRankUpPopUp(bool rankUp, bool fromTally) { Pending("PlayerRankView::RequestRankUpPopUp"); }

// False lets the caller carry on as if no rank-up pop-up had been queued.
bool PlayerRankView::CheckForQueuedRankUpPopUp() {
  Pending("PlayerRankView::CheckForQueuedRankUpPopUp");
  return false;
}

bool PlayerRankView::IsRankUpPopupQueued() {
  Pending("PlayerRankView::IsRankUpPopupQueued");
  return false;
}

// The view is not kept, so this call does not prolong its life.
void HospitalInfoLogic::Init(Ref<HospitalMainViewController> view) { Pending("HospitalInfoLogic::Init"); }

void HospitalInfoLogic::showMenu() { Pending("HospitalInfoLogic::showMenu"); }

// Stays false even after showMenu, since neither of them keeps any state.
bool HospitalInfoLogic::IsActive() {
  Pending("HospitalInfoLogic::IsActive");
  return false;
}

void HospitalInfoLogic::OnBackButton() { Pending("HospitalInfoLogic::OnBackButton"); }

void HospitalInfoLogic::OnHospitalNameChangeButton() { Pending("HospitalInfoLogic::OnHospitalNameChangeButton"); }

// Separate from HospitalHelper's method of the same name: this one takes no accept action and does
// not call the other.
void HospitalInfoLogic::DisplayHospitalNameChange(const std::string& hospitalId) {
  Pending("HospitalInfoLogic::DisplayHospitalNameChange");
}

// False keeps whatever depends on the world map closed.
bool WorldMapHelper::IsWorldMapUnlocked() {
  Pending("WorldMapHelper::IsWorldMapUnlocked");
  return false;
}

// The answer is false with show set or not, and no pop-up comes up in either case.
bool WorldMapHelper::CheckForWorldMapPopup(bool show) {
  Pending("WorldMapHelper::CheckForWorldMapPopup");
  return false;
}

// Neither flag is read, so passing unlock changes nothing in the profile.
bool WorldMapHelper::CheckForSecondHospitalPopup(bool show, bool unlock) {
  Pending("WorldMapHelper::CheckForSecondHospitalPopup");
  return false;
}

// Writes nothing to the profile, so repeated calls leave it as it was.
void AchievementsInGameHelper::InitializeProfileAchievementsInGame() {
  Pending("AchievementsInGameHelper::InitializeProfileAchievementsInGame");
}

// Does not raise OnAchievementsStateUpdated, so the achievements badge is not checked again
// because of this call.
void AchievementsInGameHelper::CalculateAndUpdateListedAchievements() {
  Pending("AchievementsInGameHelper::CalculateAndUpdateListedAchievements");
}

}  // namespace game
