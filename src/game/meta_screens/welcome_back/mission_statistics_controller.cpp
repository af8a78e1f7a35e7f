#include "game/meta_screens/welcome_back/mission_statistics_controller.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/event_rows.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/live_events/missions/mission_event_mission_manager.h"
#include "game/live_events/schedule/mission_event_manager.h"
#include "game/live_events/schedule/runtime_event_data.h"
#include "game/missions/grind/grind_mission_manager.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/secondary/secondary_mission_manager.h"
#include "game/missions/shared/mission_support.h"
#include "game/missions/statistics/statistic_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"

namespace game {

namespace {

using enum ObjectiveFamily;

const LocalizationConstants& Keys() { return Localization::Constants(); }

bool IsFeatured(const ObjectiveFields& objective) {
  constexpr std::array kFeatured = {Donation, CyclesPerDepartment, Statistics, TimedEvent, StaffInBreakRoom};
  return Holds(kFeatured, objective.objectivefamily);
}

template <class State>
bool AwaitsReward(State state) {
  return state == State::CompletedWaitPrize;
}

template <class Rows>
auto RowOf(const Rows& rows, const std::string& missionId) {
  const auto row = rows.Get(missionId);
  if (!row) GameLog::LogErrorFormat("Leaving mission {0} out of the welcome-back list: it has no row.", missionId);
  return row;
}

// The time away has just been played, and the missions' next check is yet to come.
template <class Record, class Row>
Record UpToDate(Record record, const Row& row) {
  bool hasMoved = false;
  mission_support::IsMet(row.entryid, row.availableinhospitalid, row, record.initialAmount, record.objectiveProgress,
                         hasMoved);
  return record;
}

CallToActionType ActionOf(const ObjectiveFields& objective) {
  return MissionManager::getCallToActionType(objective.objectivefamily, objective.objectiveid,
                                             objective.objectiveamountdirection);
}

const std::string& StatusKey(ObjectiveFamily family) {
  if (MissionManager::isOperationMission(family)) return Keys().ActiveKey;
  if (MissionManager::isResearchMission(family)) return Keys().ResearchKey;
  return family == None ? Keys().PassiveKey : Keys().ObjectiveKey;
}

const std::string& SideTaskStatusKey(const ObjectiveFields& objective) {
  const ObjectiveFamily family = objective.objectivefamily;
  if (MissionManager::isOperationMission(family)) return Keys().ActiveKey;
  const auto statistic = EnumFromName<StatisticValues>(objective.objectiveid);
  const bool social = (family == Statistics || family == HospitalStatistics) && statistic &&
                      MissionManager::isSocialMission(*statistic);
  return social ? Keys().SocialKey : Keys().ObjectiveKey;
}

}  // namespace

void PositiveLoginMissionTab::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, titleText, stateIconImage, statusText, slider, progressText, bgImage, buttonBg, claimIcon,
         magnifierIcon, _doneColor, _doneRimColor, _openColor, _openRimColor);
}

void PositiveLoginMissionTab::Init(const std::string& titleKey, PicturePtr picture, const std::string& status,
                                   float sliderValue, const std::string& progress) {
  titleText->SetTerm(titleKey);
  stateIconImage->SetPicture(picture);
  statusText->SetText(status);
  slider->SetValue(sliderValue);
  progressText->SetText(progress);
  const bool done = slider->Value() >= 1;
  bgImage->color = done ? _doneRimColor : _openRimColor;
  buttonBg->color = done ? _doneColor : _openColor;
  magnifierIcon->SetActive(!done);
  claimIcon->SetActive(done);
}

void MissionStatisticsController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, missionTabPrefab, content, _emptyNote, _callToActionSpriteConfig);
}

void MissionStatisticsController::Init() {
  const auto hospital = ActiveHospital();
  if (!hospital || !hospital->gridLogic) return;
  _hospitalId = hospital->hospitalId;
  AddStoryMissions();
  AddPassiveMissions();
  AddGrindMissions();
  AddProgressiveMissions();
  AddSecondaryMissions();
  AddEventMissions();
}

void MissionStatisticsController::AddStoryMissions() {
  const auto manager = MissionManager::Instance();
  for (const auto& mission : manager->GetInListMissions(_hospitalId)) {
    const auto row = RowOf(Design().MissionDataMap, mission->id);
    const auto saved = Profile().MissionStates.Get(mission->id);
    if (!row || !((saved && AwaitsReward(saved->missionState)) || IsFeatured(*row))) continue;
    const bool isBlocked = PlayerLevel() < row->playerlevelrequired;
    const auto now = isBlocked ? *mission : UpToDate(*mission, *row);
    AddTab(row->missiontitle, ActionOf(*row), StatusKey(row->objectivefamily), manager->getProgress(now),
           manager->getProgressText(now));
  }
}

void MissionStatisticsController::AddPassiveMissions() {
  for (const auto& mission : PassiveMissionManager::Instance()->GetInListMissions(_hospitalId)) {
    const auto row = RowOf(Design().PassiveMissionDataMap, mission->id);
    const auto saved = Profile().PassiveMissionStates.Get(mission->id);
    if (row && saved && AwaitsReward(saved->passiveMissionState))
      AddTab(row->title, CallToActionType::Manage, Keys().PassiveKey);
  }
}

void MissionStatisticsController::AddGrindMissions() {
  const auto manager = GrindMissionManager::Instance();
  for (const auto& mission : manager->GetInListMissions(_hospitalId)) {
    const auto row = RowOf(Design().GrindMissionDataMap, mission->id);
    if (!row || !AwaitsReward(mission->missionState)) continue;
    AddTab(row->missiontitle, CallToActionType::Manage, Keys().PassiveKey, manager->getProgress(*mission));
  }
}

void MissionStatisticsController::AddProgressiveMissions() {
  for (const auto& mission : ProgressiveMissionManager::Instance()->GetInListMissions(_hospitalId)) {
    const auto row = RowOf(Design().ProgressiveMissionsDataMap, mission->id);
    if (row && (AwaitsReward(mission->missionState) || IsFeatured(*row)))
      AddTab(row->entryid, CallToActionType::Manage, Keys().PassiveKey);
  }
}

void MissionStatisticsController::AddSecondaryMissions() {
  const auto manager = SecondaryMissionManager::Instance();
  for (const auto& mission : manager->GetInListMissions(_hospitalId)) {
    const auto row = RowOf(Design().SecondaryMissionDataMap, mission->id);
    if (!row || row->missiontitle.empty() || !(AwaitsReward(mission->missionState) || IsFeatured(*row))) continue;
    const auto now = UpToDate(*mission, *row);
    AddTab(row->missiontitle.front(), CallToActionType::CollectReward, SideTaskStatusKey(*row),
           manager->getProgress(now), manager->getProgressText(now));
  }
}

void MissionStatisticsController::AddEventMissions() {
  const auto event = MissionEventManager::Instance()->CurrentEvent;
  if (!event) return;
  const auto rows = Design().EventMissionDataMap.Get(event->status->Id.substr(0, 4));
  const auto progress = Profile().ProfileMissionEventData.Get(event->status->Id);
  const auto manager = MissionEventMissionManager::Instance();
  for (const auto& mission : manager->InListMissions()) {
    const auto row = RowOf(rows, mission->id);
    const auto saved = progress ? progress->EventMissionStates.Get(mission->id) : nullptr;
    if (!row || !((saved && AwaitsReward(saved->missionState)) || IsFeatured(*row))) continue;
    const std::string& status = row->objectivefamily == TimeManagement ? Keys().TmKey : StatusKey(row->objectivefamily);
    AddTab(row->missiontitle, ActionOf(*row), status, manager->getProgress(*mission),
           manager->getProgressText(*mission));
  }
}

void MissionStatisticsController::AddTab(const std::string& titleKey, CallToActionType action,
                                         const std::string& statusKey, float progress,
                                         const std::string& progressText) {
  if (progress == -1) progress = 1;
  Instantiate<PositiveLoginMissionTab>(missionTabPrefab, content)
      ->Init(titleKey, _callToActionSpriteConfig->GetSprite(action), Translate(statusKey), progress,
             progress < 1 ? progressText : "");
  _emptyNote->SetActive(false);
}

}  // namespace game
