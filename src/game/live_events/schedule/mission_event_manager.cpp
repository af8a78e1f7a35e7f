/*
 * Turns the event rows and the loop into a dated schedule, then starts and ends events from a
 * timer that looks once a second. The schedule has to be built before Initialize, which gives its
 * events their reward managers and only then starts the timer. CurrentEvent and PreviousEvent
 * carry the state between the timer, the score and the screens, while the profile's records and a
 * mark in the preferences decide what a restarted game resumes. The start and end screens wait in
 * routines until the hospital is uncovered. Entering the event world goes through the package
 * download first.
 */
#include "game/live_events/schedule/mission_event_manager.h"

#include "engine/base/clock.h"
#include "engine/storage/preferences.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/vorlu_game_config.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/bundles/ab_packages_manager.h"
#include "game/content_data/rows/json_game_data.h"
#include "game/content_data/rows/remote_config_rows.h"
#include "game/content_data/rows/vod_odo_id.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_main_view_model.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/event_support.h"
#include "game/live_events/missions/event_mission_status.h"
#include "game/live_events/rewards/event_rewards_manager.h"
#include "game/live_events/schedule/looped_schedule.h"
#include "game/meta_screens/models/meta_screen_models.h"
#include "game/mission_screens/narrative/mission_narrative_scene_model.h"
#include "game/mission_screens/rewards/mission_reward_config.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

using namespace live;

namespace {

using Packages = ABPackagesManager::Constants;

// The place in the remote hospital list of the hospital of E001, E002, ...
constexpr std::array<size_t, 5> kHospitalRowOfEvent{5, 3, 2, 4, 6};

std::string DateText(DateTime date) { return date.ToString("yyyy-MM-dd"); }

// E001 with 2024-03-05 becomes E00120240305.
std::string DatedId(const std::string& baseId, const std::string& date) { return Replace(baseId + date, "-", ""); }

// The first day of an event with such an id.
std::optional<DateTime> DateOf(const std::string& eventId) {
  // What follows the base id must be eight digits: 20240305 is read as 2024-03-05. An id without a
  // date gives nothing.
  const std::string digits = eventId.substr(BaseIdOf(eventId).size());
  if (digits.size() != 8) return std::nullopt;
  return DateTime::Parse(fmt::format("{}-{}-{}", digits.substr(0, 4), digits.substr(4, 2), digits.substr(6)));
}

// The time of day at which events begin and end. It is appended to the bare dates of the rows.
const std::string& ChangeDayTime() { return Design().GeneralValue(GeneralDataEntriesId::ChangeDayTime).stringvalue; }

// An event's record goes with its end screen. Without this mark, a clock set back would pay its rewards again.
std::string FinishedMark(const std::string& eventId) { return "EventFinished_" + eventId; }

// Whether its end screen has opened and has yet to be answered.
bool AwaitsCollection(const RuntimeEventData& event) {
  // The record is read directly because RuntimeEventData::SeenEventEndDialog answers true when
  // there is none. A collected event, whose record is gone, would then hold back new events for
  // good.
  const auto record = event.Record();
  return record && record->SeenEventEndDialog;
}

// The list is shared and this runs again on later checks, so a variant is added only if it is not
// there yet.
void ListVariant(const RuntimeEventData& event) {
  std::vector<std::string>& variants = AssetBundleManager::ActiveVariants();
  const std::string& variant = event.eventScheduleData->abvariant;
  if (!Holds(variants, variant)) variants.push_back(variant);
}

// The server's time counts, as it does while an event runs, but the player's day may lie just before or after its day.
std::optional<LoopedCycle> CycleOfToday(const LoopedEventSystemData& loop) {
  const DateTime now = TimeManager::Now();
  const auto local = LoopedCycle::At(loop, now + Slot<Clock>().UtcOffset(now));
  // The device's day is asked first. Only an unreadable first day gives nothing, and it would do
  // so for both times, so the second answer below can be used without a check.
  if (!local || local->applies) return local;
  const auto universal = LoopedCycle::At(loop, now);
  // If neither applies, the local cycle is still returned, because the event hospital is assigned
  // from it.
  return universal->applies ? universal : local;
}

// Whether an event that is not scheduled is over. With the clock set back it may still be to come.
bool IsOver(const std::string& eventId) {
  const auto& config = InitializationManager::Instance()->VorluConfig;
  const auto start = DateOf(eventId);
  // Without a date in the id or a loop configuration nothing can be proved, so the event counts as
  // not over.
  if (!start || !config || !config->loopedEventSystemData) return false;
  // Noon is used because a cycle only holds times after its start. Asked at midnight of its first
  // day, the loop would walk on to the next cycle.
  const auto cycle = LoopedCycle::At(*config->loopedEventSystemData, start->AddHours(12));
  const bool isKnown = cycle && cycle->start == *start;
  // If the configuration no longer has a cycle starting that day, the usual event length is
  // assumed. With 7 event days, E00120240305 then ends on 12 March.
  const DateTime lastDay = isKnown ? cycle->end : start->AddDays(config->loopedEventSystemData->eventDays);
  const auto end = DateTime::Parse(Trim(DateText(lastDay) + " " + ChangeDayTime()));
  return end && *end < TimeManager::Now();
}

// An event that has left the schedule, as far as its end screen needs it.
MissionEventManager::EventPtr BygoneEvent(const std::string& eventId) {
  // The map is still keyed by the base id, although BuildSchedule has put dates into the ids of
  // the rows.
  const auto scheduled = Design().EventScheduleDataMap.Get(BaseIdOf(eventId));
  if (!scheduled) return nullptr;
  // A copy, since the shared row belongs to the event now on the schedule and must keep its own
  // id.
  const auto row = std::make_shared<EventScheduleDataEntry>(*scheduled);
  row->id = eventId;
  const auto status = std::make_shared<RuntimeEventStatus>(
      RuntimeEventStatus{.Id = eventId, .baseId = BaseIdOf(eventId), .EventData = row});
  const auto event = std::make_shared<RuntimeEventData>(RuntimeEventData{.status = status, .eventScheduleData = row});
  // Creates the rewards manager, without which the prizes could not be claimed.
  event->PostLoad();
  return event;
}

// Links the cycle's hospital to the event by writing the same dated id that BuildSchedule gives
// the event's row. The two must be formed alike to match.
void AssignEventHospital(const VorluGameConfig& config, const LoopedCycle& cycle) {
  if (!config.GameData) return;
  const auto& hospitals = config.GameData->hospitalsData.hospitalDataEntriesData;
  // Cycle numbers run from 1 to 5 and the table from 0, so event 2 takes the entry at index 1,
  // which is place 3 in the hospital list. A new event number needs a new entry, or `at` throws.
  const size_t position = kHospitalRowOfEvent.at(cycle.number - 1);
  // A remote list that is too short leaves the hospital rows as they are.
  if (position >= hospitals.size()) return;
  if (const auto row = Design().HospitalEntriesData.Get(hospitals[position]->hospitalid)) {
    row->eventid = DatedId(cycle.BaseId(), DateText(cycle.start));
  }
}

}  // namespace

void MissionEventManager::CheckForActiveEvent(bool initializeEventSchedule) {
  if (initializeEventSchedule) BuildSchedule();
  for (const EventPtr& event : _eventsSchedule) {
    // Being active is enough here. Whether the player may start the event yet is not asked.
    if (event->status->IsActive()) ListVariant(*event);
  }
}

void MissionEventManager::BuildSchedule() {
  const auto config = InitializationManager::Instance()->VorluConfig;
  std::optional<LoopedCycle> cycle;
  if (config && config->loopedEventSystemData) cycle = CycleOfToday(*config->loopedEventSystemData);
  // Done even if the cycle does not apply, so during downtime the hospital already points to the
  // coming event.
  if (cycle) AssignEventHospital(*config, *cycle);

  _eventsSchedule.Clear();
  for (const auto& [baseId, row] : Design().EventScheduleDataMap) {
    // This has to come before the id is dated: the comparison needs the bare id, and the new id is
    // formed from the start date set here.
    if (cycle && cycle->applies && row->id == cycle->BaseId()) {
      row->startdate = DateText(cycle->start);
      row->enddate = DateText(cycle->end);
    }
    row->id = DatedId(row->id, row->startdate);
    const auto status = RuntimeEventStatus::From(row, ChangeDayTime());
    // Unreadable dates keep the event out of the schedule; the others are still added.
    if (!status) continue;
    const auto event = std::make_shared<RuntimeEventData>(RuntimeEventData{.status = status, .eventScheduleData = row});
    OfferAsPreviousEvent(event);
    _eventsSchedule.Set(status->Id, event);
  }
}

// Keeps the event with the latest end, whatever order they are offered in. Of two that end
// together, the first one offered stays.
void MissionEventManager::OfferAsPreviousEvent(const EventPtr& event) {
  if (!event->status->HasExpired()) return;
  if (!PreviousEvent || PreviousEvent->status->EndTime < event->status->EndTime) PreviousEvent = event;
}

void MissionEventManager::Initialize() {
  if (Design().EventScheduleDataMap.empty()) {
    GameLog::LogWarning("There are no events in list. Unable to initialize MissionEventManager");
  }
  // Must precede the timer, because starting an event subscribes to the rewards manager that is
  // created here.
  for (const EventPtr& event : _eventsSchedule) event->PostLoad();
  // Also before the timer, so that an uncollected event can hold back the next one from the first
  // tick.
  ResumeMissedEnd();
  // A second call would otherwise leave two timers running.
  eventTimerCoroutine.Stop();
  eventTimerCoroutine = StartRoutine(EventTimer());
  Initialized = true;
}

// Collecting the prizes removes an event's record. So one that has seen its end screen was left there, and one whose
// event is over and gone from the schedule ended while the game was closed.
void MissionEventManager::ResumeMissedEnd() {
  for (const auto& [id, record] : Profile().ProfileMissionEventData) {
    // A record still on the schedule and without an opened end screen is left alone, as its event
    // may be running.
    const bool isLeft = record->SeenEventEndDialog || (!_eventsSchedule.ContainsKey(id) && IsOver(id));
    const EventPtr event = isLeft ? BygoneEvent(id) : nullptr;
    if (!event) continue;
    // Together with PreviousEvent this makes AwaitsCollection true, so StartFirstDueEvent waits
    // until the prizes are collected.
    record->SeenEventEndDialog = true;
    PreviousEvent = event;
    // Only one event is resumed per launch. Others keep their records and are found again next
    // time.
    return ShowEventEndPopUp();
  }
}

// Does at most one thing per tick, so the next event starts at least one tick after the last one
// ended, when the listeners of OnEventEnd have been called.
Routine MissionEventManager::EventTimer() {
  while (true) {
    if (!CurrentEvent) {
      StartFirstDueEvent();
    } else if (!CurrentEvent->status->IsActive()) {
      EndCurrentEvent();
    }
    co_await WaitSeconds(1);
  }
}

void MissionEventManager::StartFirstDueEvent() {
  // The end screen and its prizes show the latest event, and collecting resets what all events share.
  if (PreviousEvent && AwaitsCollection(*PreviousEvent)) return;
  for (const EventPtr& event : _eventsSchedule) {
    if (!event->status->IsActive()) continue;
    ListVariant(*event);
    // An event the player cannot start yet is passed over and tried again on the next tick, so it
    // begins soon after the conditions are met.
    if (!event->status->CanBeStarted() || Preferences::HasKey(FinishedMark(event->status->Id))) continue;
    // Set before the listeners are called, since they may ask for the current event.
    CurrentEvent = event;
    // A record means the event was begun in an earlier session, so it is resumed without the start
    // screen. The record has to exist before that screen is asked for, as its seen mark is stored
    // there.
    if (!event->Record()) {
      Profile().ProfileMissionEventData.Set(event->status->Id, std::make_shared<MissionEventProfileData>());
      CleanShowEventStartPopUp();
    }
    // Passes the event's own signals on through the manager, so listeners need not subscribe anew
    // for each event. EndCurrentEvent takes these handlers off again.
    event->rewardsManager->OnMilestoneReached.Add(
        this, [this](const std::shared_ptr<RuntimeEventReward>& reward) { OnMilestoneReached(reward); });
    event->rewardsManager->OnRewardClaimed.Add(this, [this](bool pending) { OnRewardClaimed(pending); });
    OnEventStart(event->status);
    MissionRewardConfig::Initialize();
    return;
  }
}

void MissionEventManager::EndCurrentEvent() {
  // Cleared first, so that listeners of OnEventEnd find no current event and LatestEvent falls
  // back to the previous one.
  const EventPtr event = std::exchange(CurrentEvent, nullptr);
  event->rewardsManager->OnMilestoneReached.RemoveAll(this);
  event->rewardsManager->OnRewardClaimed.RemoveAll(this);
  // Takes the event only if it has expired. One that stopped because the clock was set back does
  // not become the previous event.
  OfferAsPreviousEvent(event);
  OnEventEnd(event->status);
}

bool MissionEventManager::IsAnyEventActive() const { return CurrentEvent && CurrentEvent->status->IsActive(); }

bool MissionEventManager::HasPlayedAnyEvent() const { return !Profile().ProfileMissionEventData.empty(); }

int64_t MissionEventManager::AddEventScore(const MissionEvent::MissionStatus& missionStatus) {
  // A mission without event reputation leaves the score alone and answers it as it stands, or 0
  // without an event. Amounts of 30 and 50 add 30.
  const std::vector<int> amounts = missionStatus.EventReputationRewards();
  if (!amounts.empty()) return AddScore(amounts.front());
  return CurrentEvent ? CurrentEvent->playerProgress->Score() : 0;
}

int64_t MissionEventManager::AddScore(int amount) {
  // The local pointer keeps the event and the reference below alive if a listener clears
  // CurrentEvent.
  const EventPtr event = CurrentEvent;
  if (!event) return 0;
  RuntimeEventPlayerProgress& progress = *event->playerProgress;
  progress.SetScore(progress.Score() + amount);
  // The score is stored first, because the milestones are checked against it. Listeners to the
  // score hear of it after the milestones.
  event->rewardsManager->CheckForNewRewards(progress);
  OnEventScoreChange(event->playerProgress);
  return progress.Score();
}

void MissionEventManager::ResetEventProgress(const std::string& eventId) {
  Profile().ProfileMissionEventData.Remove(eventId);
  // StartFirstDueEvent looks for this mark. With the record gone, the event would otherwise look
  // new while its dates still hold.
  Preferences::SetInt(FinishedMark(eventId), 1);
  for (const VodOdoID step : {VodOdoID::EventFirstMissionStart, VodOdoID::EventFirstMissionComplete,
                              VodOdoID::EventFirstMissionRewardReady}) {
    // These steps are not kept per event, so they are cleared for the next event to show them
    // again.
    Profile().RemoveVodOdoSeenData(step);
  }
  if (const auto currency = GameData::Currencies()->Item(CurrencyTypes::EventCurrency)) {
    // The currency is shared by the events, and a remaining balance would carry over into the next
    // one.
    currency->ForceBalance(0, "Event Ended", Constants::ZELT_EVENT_SCREEN);
  }
  SaveProfile();
}

// The direction follows from IsInEventWorld. On the way in nothing happens unless
// `changeCurrentScene` is set, and `toMainHospital` is ignored. On the way out the world changes
// even if the scene stays.
void MissionEventManager::ChangeGameWorld(bool changeCurrentScene, bool toMainHospital, Action onAccept,
                                          Action onDecline) {
  if (!IsInEventWorld) {
    if (!IsAnyEventActive()) return GameLog::LogWarning("Unable to go to Event World because there is no event active");
    if (changeCurrentScene) DownloadEventPackages(onAccept, onDecline, {this, &MissionEventManager::EnterEventWorld});
    return;
  }
  SetWorld(false);
  if (!changeCurrentScene) return;
  if (toMainHospital) {
    Scenes().LoadSceneAsync(SceneIndexEnum::HospitalMainView, std::make_shared<HospitalMainViewModel>());
    return;
  }
  const auto map = std::make_shared<WorldMapSceneModel>();
  map->OnBackTransitionAction = {this, [this] {
                                   // Once the event is over, the way back leads to the hospital.
                                   if (!IsAnyEventActive()) return HospitalMainViewController::GoToHospital();
                                   // The player has left the event world by now, so this call
                                   // leads back into it.
                                   ChangeGameWorld(true, false);
                                 }};
  Scenes().LoadSceneAsync(SceneIndexEnum::WorldMap, map);
}

void MissionEventManager::DownloadEventPackages(Action onAccept, Action onDecline, Action onDownloaded) {
  // A second request during the question or the download is dropped, along with its callbacks.
  if (IsFetchingPackages()) return;
  // Accepting starts the download, and `onDownloaded` is handed on to it. The question itself gets
  // only the two answers.
  onAccept.Add(this, [this, onDownloaded] {
    _packagesDownload = StartRoutine(ABPackagesManager::Instance()->DownloadAssetBundlesFromPackage(
        Packages::EventPackages(), AbType::Assets, 1, 1, onDownloaded));
  });
  _packagesQuestion = StartRoutine(ABPackagesManager::Instance()->AskForDownloadAssetBundlePackage(
      Packages::EventPackages(), Packages::OnEventAB, onAccept, onDecline));
}

void MissionEventManager::EnterEventWorld() {
  // A load asked for now would be dropped, and leave the player in neither world.
  if (Scenes().IsLoading()) return;
  const auto model = std::make_shared<HospitalMainViewModel>();
  model->sceneIndex = SceneIndexEnum::EventHospital;
  Scenes().LoadSceneAsync(model->sceneIndex, model);
  SetWorld(true);
}

void MissionEventManager::SetWorld(bool eventWorld) {
  // Set before the signal, so listeners that ask InEventWorld get the new answer.
  IsInEventWorld = eventWorld;
  OnGameWorldChange(eventWorld);
  // The main hospitals run only while the player is outside the event world.
  HospitalPresenter::ToggleRunningHospitals(!eventWorld);
}

void MissionEventManager::ShowNarrative(bool goToEventWorld) {
  if (!goToEventWorld) return GoToNarrative(false);
  // Declining leaves the player where they were, so the focus goes back to the scene on top.
  DownloadEventPackages({}, {this, [] { Scenes().RequestFocusOnLatestScene(); }},
                        {this, [this] { GoToNarrative(true); }});
}

void MissionEventManager::GoToNarrative(bool goToEventWorld) {
  // The event may have ended while its packages were downloading.
  if (!CurrentEvent) {
    GameLog::LogWarning("Unable to show the event narrative because there is no event active");
    return Scenes().RequestFocusOnLatestScene();
  }
  const auto model = std::make_shared<MissionNarrativeSceneModel>();
  model->narrativeDataArray = CurrentEvent->status->eventNarrativesArray;
  model->isStartNarrative = true;
  model->missionEntryData = std::make_shared<MissionDataEntry>();
  model->callToActionType = goToEventWorld ? CallToActionType::GoToEventWorld : CallToActionType::Manage;
  model->useCallToAction = goToEventWorld;
  Scenes().AddSceneAsync(model, {.closeAllAdditiveScenes = true, .queueLoad = true});
  CurrentEvent->SetSeenCurrentEventNarrative(true);
  // Also keeps a start screen that is still waiting from opening on the same day, since
  // ShowStartScreenWhenUncovered checks this mark.
  CurrentEvent->SetSeenTodayEventStartPopUp(true);
}

void MissionEventManager::ShowEventStartPopUp() {
  Scenes().AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::EventStart));
}

bool MissionEventManager::IsHospitalUncovered() {
  auto hospital = Scenes().CurrentSceneController.As<HospitalMainViewController>();
  // The current controller may be another one while the main view is the current scene, so the
  // active hospital is taken then.
  if (!hospital && Scenes().IsCurrentSceneIndex(SceneIndexEnum::HospitalMainView)) hospital = ActiveHospital();
  // Pop-ups that are only requested count as well, or two could open over each other. The world is
  // not tested here, so the start screen checks it separately.
  return hospital && hospital->IsSceneCameraEnabled() && Scenes().IsAvailableForTransition() &&
         !Scenes().IsAnyAdditiveSceneActive() && !PopUps().IsAnyActivePopUp() &&
         !PopUps().IsAnyPopUpRequestedForLoadingNow();
}

void MissionEventManager::CleanShowEventStartPopUp() {
  if (showEventStartPopUpCoroutine.IsRunning())
    return GameLog::LogWarning("Unable to trigger event start popup. Call already made ...");
  showEventStartPopUpCoroutine = StartRoutine(ShowStartScreenWhenUncovered());
}

Routine MissionEventManager::ShowStartScreenWhenUncovered() {
  co_await WaitUntil(
      [this] { return HospitalPresenter::InitSequenceReady() && !IsInEventWorld && IsHospitalUncovered(); });
  // The event icon shows the same screen once a day, and may have come first.
  if (!IsAnyEventActive() || CurrentEvent->SeenTodayEventStartPopUp()) co_return;
  CurrentEvent->SetSeenTodayEventStartPopUp(true);
  ShowEventStartPopUp();
}

void MissionEventManager::ShowEventEndPopUp() {
  if (showEventEndPopUpCoroutine.IsRunning())
    return GameLog::LogWarning("Unable to trigger event end popup. Call already made ...");
  showEventEndPopUpCoroutine = StartRoutine(ShowEndScreenWhenUncovered());
}

Routine MissionEventManager::ShowEndScreenWhenUncovered() {
  co_await WaitUntil([] { return HospitalPresenter::InitSequenceReady() && IsHospitalUncovered(); });
  const auto packages = ABPackagesManager::Instance();
  // Shared with the callback, so the number outlives whichever of the two ends first.
  const auto missing = std::make_shared<int64_t>();
  co_await packages->CalculatePackageSize(Packages::OnEventUIAB,
                                          {kNoOwner, [missing](int64_t size) { *missing = size; }});
  if (*missing > 0) co_await packages->DownloadAssetBundlesFromPackage(Packages::OnEventUIAB, AbType::Assets, 1, 1);
  // Waited for again, because something may have covered the hospital during the download.
  co_await WaitUntil(IsHospitalUncovered);
  // The clock may have been set back meanwhile.
  if (PreviousEvent && PreviousEvent->status->IsActive()) co_return;
  // From here until the prizes are collected no new event starts. If the game is closed before
  // that, ResumeMissedEnd finds this mark and shows the screen again.
  if (PreviousEvent) PreviousEvent->SetSeenEventEndDialog(true);
  Scenes().AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::EventEnd), {.closeAllAdditiveScenes = true});
}

// Answers false as well when there is no manager.
bool InEventWorld() {
  const auto events = MissionEventManager::Instance();
  return events && events->IsInEventWorld;
}

}  // namespace game
