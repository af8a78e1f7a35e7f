// A starting point is a new game whose save is edited before the hospital first opens.

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/profile/profile_manager.h"
#include "game/staff/lookup/staff_helper.h"
#include "providers/local/backend/local_backend.h"
#include "support/player.h"
#include "support/shortcuts.h"
#include "support/story.h"

namespace testing_support {

using namespace game;

namespace {

constexpr const char* kMain = "MAIN_HOSPITAL";
constexpr const char* kBeach = "BEACH_HOSPITAL";

void SetBalance(std::string_view good, int amount) { providers::LocalBackend::Current().SetBalance(good, amount); }

// Expects the main hospital to exist in the profile. The level is set after the construction is
// finished, and each thing added to the profile gets a matching balance at the backend.
void Build(DepartmentType type, int room, int level = 1) {
  const auto department = ProfileManager::Instance()->CreateNewDepartmentEntry(kMain, room, type);
  Profile().FinishConstructionInDepartment(kMain, room);
  department->Level = level;
  department->CurrentDepartmentSkinId = "DEFAULT_" + EnumName(type);
  Profile().AddDepartmentSkinToThePlayer(department->CurrentDepartmentSkinId);
  // The amount is read back after the skin was added, so the backend agrees with the profile even
  // when an earlier room of this type brought the same skin.
  SetBalance(department->CurrentDepartmentSkinId,
             Profile().GetOwnedDepartmentSkinAmount(department->CurrentDepartmentSkinId));
  // The count at the end of the name keeps rooms of one type apart, such as the wards in 203 and
  // 304 of the late game.
  SetBalance(fmt::format("MAIN_{}_{}", type, Profile().GetOwnedRoomAmount(type, kMain)), 1);
}

// Makes a staff type owned, and puts the member to work in a room unless that is 0.
void Employ(const std::string& type, int room = 0) {
  const auto row = StaffHelper::GetStaffData(type);
  const int id = Profile().AddNewStaff(type, row->skill, row->empathy, row->dedication, kMain);
  SetBalance(type, 1);
  if (room != 0) ProfileManager::Instance()->AddStaffToDepartment(kMain, room, id);
}

// No lesson interrupts either starting point; a test that wants one calls RemoveVodOdoSeenData.
void SkipLessons() {
  for (const VodOdoID step : EnumValues<VodOdoID>()) Profile().SaveVodOdoSeenData(step);
  Profile().CanDisplayTutorials = false;
}

// Both starting points pass through here. MakeLateGame runs afterwards and overrides what it needs
// to, for example level 3 with 14 and 5,000 of the soft currency with 200,000.
void MakeTutorialDone() {
  Profile().InitializeFTUE = false;
  Profile().PlayerName = "Robin";
  Profile().UpdateHospitalName(kMain, "Curavale General");
  Profile().PlayerRankAndLevel->Level = 3;
  SetBalance("SoftCurrency", 5'000);
  SetBalance("HardCurrency", 50);
  SkipLessons();
  // The late game calls this again with MI041; the missions finished here are then passed over and
  // do not step the narrative thread twice.
  FinishStoryThrough("MI003");
  Build(DepartmentType::WARD, 203);
  Employ("Auxiliary_Tess", 203);
  Employ("Doctor_Amara");
}

// The running event's start screen counts as seen on all its days; a test that wants it removes the event's record.
void SkipEventInvitations() {
  for (const auto& event : MissionEventManager::Instance()->EventsSchedule()) {
    if (!event->status->IsActive()) continue;
    const auto record = std::make_shared<MissionEventProfileData>();
    // The last day is included, because an event may end partway through it: one that runs for 3
    // days and 5 hours gets the days 0 to 3.
    for (int day = 0; day <= (event->status->EndTime - event->status->StartTime).Days(); ++day)
      record->SeenTodayEventStartPopUp.Set(day, true);
    // This replaces the event's whole record, so anything else stored in it starts from its
    // defaults.
    Profile().ProfileMissionEventData.Set(event->status->Id, record);
  }
}

void MakeLateGame() {
  SkipEventInvitations();
  // The wheel has just been spun, so that it does not open over the hospital.
  Profile().SpinHistory.lastSpinDate = Slot<Clock>().UtcNow();
  Profile().PlayerRankAndLevel->Level = 14;
  Profile().savePlayerRankAndLevel();
  FinishStoryThrough("MI041");
  // FinishStoryThrough marks main missions, the passive ones of their episodes and whatever those
  // kill; other missions have to be named here.
  for (const char* id : {"FB001", "MI031", "MI032", "SD001", "SD002"}) FinishMission(id);
  Profile().StartedResearchTutorialMission = true;
  SetBalance("SoftCurrency", 200'000);
  SetBalance("HardCurrency", 2'000);
  SetBalance("CvCurrency", 200);

  Build(DepartmentType::AMBULANCE_DEPT, 101, 2);
  Build(DepartmentType::EXAMINATION_ROOM, 204, 3);
  Build(DepartmentType::PHARMACY, 301, 2);
  Build(DepartmentType::MRI, 302);
  Build(DepartmentType::WARD, 304, 2);
  Build(DepartmentType::ICU, 401);
  Build(DepartmentType::RESEARCH_DEPT, 402);
  Employ("Paramedic_James", 101);
  Employ("Doctor_Amara", 204);
  Employ("Nurse_Ingrid", 301);
  Employ("Doctor_Noor", 302);
  Employ("Auxiliary_Mateo", 304);
  Employ("Nurse_Grace", 401);
  // Employed without a room, so these four are free to be assigned by a test.
  for (const char* type : {"Surgeon_Sirona", "Surgeon_DrMiles", "Doctor_Felix", "Paramedic_Rosa"}) Employ(type);

  Profile().WorldMapUnlocked = true;
  Profile().HaveSeenSecondHospitalPopup = true;
  Profile().UnlockHospital(kBeach);
  Profile().UpdateHospitalName(kBeach, "Gullhaven Bay");
  Profile().FindHospital(kBeach)->HasSeenNarrative = true;
  // These three are looked up and not employed, so their staff records must already exist when
  // this runs, after the beach hospital was created and unlocked.
  for (const auto& [type, room] : {std::pair{"Nurse_Kai", 201}, {"Surgeon_Marlow", 202}, {"Auxiliary_Pia", 203}}) {
    ProfileManager::Instance()->AddStaffToDepartment(kBeach, room, Profile().GetStaffProfileDataByType(type)->StaffID);
  }
}

}  // namespace

void AnswerFirstQuestions(Player& player) {
  for (const char* button : {"AgeAccept", "ConsentAgree", "GamesSignInAccept"}) player.Tap(button);
}

void ReachHospital(Player& player) {
  // Each turn waits half a second and then looks once. Three calm looks in a row end the loop, so
  // one greeting that appears in the third turn starts the count again. The limit of 40 turns, at
  // least 20 seconds, keeps a window that never closes from holding the test forever.
  WaitForHospital(player);
  // Greetings and offers come one after another; the hospital is reached when none has come for a while.
  for (int calmTurns = 0, turns = 0; calmTurns < 3 && turns < 40; ++turns) {
    player.Wait(0.5f);
    // Something may hold the input while the hospital is still the top window, so captures count
    // as covered too.
    const bool covered = player.Top() != "HospitalMainView" || Slot<Input>().captures > 0;
    calmTurns = covered ? 0 : calmTurns + 1;
    // A busy turn still counts towards the 40, but nothing is tapped in it.
    if (!covered || player.IsBusy()) continue;
    constexpr std::array kWaysOn = {"CloseButton", "EndDialogue", "NextLine", "CollectPrizes"};
    // The first button in the list that can be tapped wins, so a window with several of them is
    // closed rather than paged through.
    const auto way = std::ranges::find_if(kWaysOn, [&](const char* button) { return player.CanTap(button); });
    if (way == kWaysOn.end()) {
      player.Back();
    } else {
      player.Tap(*way);
    }
  }
  // The loop may also have ended by its limit, so the hospital is asked for once more here.
  player.Until("HospitalMainView", 1);
}

// The order matters: the profile can be edited only after the start-up, the hospitals must exist
// before rooms and staff go into them, and the backend is called when all balances are set. The
// restart then makes the game load the edited save as if it had been played.
void ReachStartingPoint(Player& player, StartingPoint point) {
  AnswerFirstQuestions(player);
  WaitForStartUp(player);
  for (const char* hospital : {kMain, kBeach}) Profile().CreateNewHospital(hospital);
  player.Frames(1);
  MakeTutorialDone();
  if (point == StartingPoint::LateGame) MakeLateGame();
  providers::LocalBackend::Current().Call("updatePlayerData", {});
  player.Restart();
  ReachHospital(player);
}

}  // namespace testing_support
