// The readers of balances, surgeries, missions, the story, research and friends.

#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/mission_rows.h"
#include "game/content_data/rows/side_mission_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/departments_helper.h"
#include "game/missions/passive/passive_mission_manager.h"
#include "game/missions/statistics/counters.h"
#include "game/missions/statistics/statistics.h"
#include "game/missions/story/mission_manager.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/research/topics/research_topic_status.h"
#include "game/services/social/social_user_manager.h"
#include "game/store/economy/reputation_handler.h"

namespace game::Statistics {

namespace {

using Surgeries = ProfileSurgeryStatistics;

// A failed surgery is still a completed one, and grinding surgeries are part of the completed ones
// too. With 10 completed, 4 of them grinding and 3 failed, Finished gives 10, NotGrind 6 and Won
// 7.
int Finished(const Surgeries& surgeries) { return surgeries.completed; }
int NotGrind(const Surgeries& surgeries) { return surgeries.completed - surgeries.completedGrinding; }
int Won(const Surgeries& surgeries) { return surgeries.completed - surgeries.failed; }

// NONE and Max add up every type.
template <class Measure>
int CountSurgeries(Measure measure, OperationTypes wanted = OperationTypes::NONE) {
  const bool anyType = wanted == OperationTypes::NONE || wanted == OperationTypes::Max;
  int sum = 0;
  for (const auto& [type, surgeries] : Profile().SurgeriesStatistics) {
    // The measure may be one of the functions above or a pointer to a field, such as
    // completedGrinding, since std::invoke takes both.
    if (anyType || type == wanted) sum = SaturatingAdd<int>(sum, std::invoke(measure, *surgeries));
  }
  return sum;
}

// Takes the reader as a function pointer so that the collected and the spent totals share one list
// of energy items. A new energy item has to be added here to enter both.
int SumOverEnergyItems(int (*count)(ConsumableType)) {
  return count(ConsumableType::EnergyNormal) + count(ConsumableType::EnergySilver) + count(ConsumableType::EnergyGold);
}

// Which rows a count of missions takes.
struct RowFilter {
  // A template, so one filter serves story and passive rows alike. Both row types must therefore
  // offer ignorecontainer and availableinhospitalid.
  template <class Row>
  bool operator()(const Row& row) const {
    return !(skipsIgnoredRows && row.ignorecontainer) && (!hospitalId || row.availableinhospitalid == *hospitalId);
  }

  // Unset means no limit by hospital. A set but empty string is a real value and takes just the
  // rows whose hospital id is empty.
  std::optional<std::string> hospitalId;
  // Off by default, so the completed counts built with RowsOf include rows marked ignorecontainer;
  // the counts by state name turn it on.
  bool skipsIgnoredRows = false;
};

// Turns the "empty id means no hospital in particular" convention of the callers into an unset
// filter. Passing the empty string on would compare rows against it.
RowFilter RowsOf(const std::string& hospitalId) { return hospitalId.empty() ? RowFilter{} : RowFilter{hospitalId}; }

// The state is compared first and the row looked at afterwards. Both the status and its mission
// data are dereferenced, so each entry in the map must have them.
int CountMissions(MissionStates state, const RowFilter& filter) {
  return CountIf(MissionManager::Instance()->missionStatus, [&](const auto& entry) {
    return entry.second->missionState == state && filter(*entry.second->missionData);
  });
}

// The type of the state picks between this overload and the one above, and with it the manager
// whose missions are counted.
int CountMissions(PassiveMissionStates state, const RowFilter& filter) {
  return CountIf(PassiveMissionManager::Instance()->passiveMissionStatus, [&](const auto& entry) {
    return entry.second->passiveMissionState == state && filter(*entry.second->passiveMissionData);
  });
}

// Of the beach twins only the break room counts.
bool WorksIn(const std::string& staffType, DepartmentType type) {
  // Ownership is checked first because the next line dereferences the staff data.
  if (!Profile().hasStaffProfileDataByType(staffType)) return false;
  const int staffId = Profile().GetStaffProfileDataByType(staffType)->StaffID;
  // A negative id is treated as nobody, so it can never match an entry in StaffData. One fitting
  // department that lists the person is enough.
  return staffId >= 0 && std::ranges::any_of(Profile().DepartmentsOwned, [&](const auto& department) {
           const bool fits = type == DepartmentType::BREAK_ROOM ? DepartmentsHelper::IsLikeType(department->Type, type)
                                                                : department->Type == type;
           return fits && Holds(department->StaffData, staffId);
         });
}

}  // namespace

// ---- Currencies and items

int CurrencyStatistics::CurrencyAcquired(CurrencyTypes currencyType) {
  // A currency that the game data does not hold reads as 0. The figure is the present balance, so
  // it can fall as well as rise.
  const auto currency = GameData::Currencies()->Item(currencyType);
  return currency ? currency->CurrentAmount() : 0;
}

int CurrencyStatistics::CurrencySpent(CurrencyTypes currencyType) {
  // A spent total is read for the soft currency alone; the other currencies give 0.
  return currencyType == CurrencyTypes::SoftCurrency ? Profile().SoftCurrencyData.currency_spent : 0;
}

int CurrencyStatistics::GetReputation() { return ReputationHandler::GetReputation(); }

int CurrencyStatistics::GetReputationCollected() { return ReputationHandler::GetReputationCollected(); }

int ItemStatistics::CalculateTotalItems() {
  int sum = 0;
  for (const auto& [type, consumable] : Profile().ConsumablesMap) {
    // That is a set of kinds, and no item.
    if (type != ConsumableType::ActivableDuringTime) sum = SaturatingAdd(sum, consumable->Amount());
  }
  return sum;
}

// Reads a running count from the descriptor, not the stock at hand, which is what
// GetItemsCurrentAmount returns.
int ItemStatistics::CalculateItemCollected(ConsumableType type) {
  return Profile().GetConsumableDescriptor(type)->collected;
}

int ItemStatistics::CalculateItemSpent(ConsumableType type) { return Profile().GetConsumableDescriptor(type)->spent; }

int ItemStatistics::CalculateEnergyItemsCollected() { return SumOverEnergyItems(CalculateItemCollected); }

int ItemStatistics::CalculateEnergyItemsSpent() { return SumOverEnergyItems(CalculateItemSpent); }

int ItemStatistics::CalculateTrainingUsed(const std::string& hospitalId) {
  return ReadCounter(hospitalId, Profile().TrainingUsed, &ProfileHospitalData::TrainingUsed);
}

int ItemStatistics::GetItemsCurrentAmount(const std::string& id) {
  ConsumableType type;
  // This form of ParseEnum reports whether it succeeded, so an unknown name ends here with 0 and
  // type is not read before it has been set.
  if (!Constants::ParseEnum(id, type)) return 0;
  // Max asks for the total over the kinds of item instead of one item.
  if (type == ConsumableType::Max) return CalculateTotalItems();
  const auto item = GameData::Items()->Item(type);
  return item ? item->CurrentAmount() : 0;
}

// ---- Surgeries

int OperetionStatistics::CalculateTotalOperations() { return CountSurgeries(Finished); }

int OperetionStatistics::CalculateTotalOperationsGrind() { return CountSurgeries(&Surgeries::completedGrinding); }

int OperetionStatistics::CalculateTotalOperationsNotGrind() { return CountSurgeries(NotGrind); }

int OperetionStatistics::CalculateTotalOperationsSucceed() { return CountSurgeries(Won); }

int OperetionStatistics::CalculateFailedOperations() { return CountSurgeries(&Surgeries::failed); }

// An id that parses to NONE or Max gives the same figure as the reader without a type. This holds
// for the two readers below as well.
int OperetionStatistics::CalculateTotalOperationsOfType(const std::string& id) {
  return CountSurgeries(Finished, Constants::ParseEnum<OperationTypes>(id));
}

int OperetionStatistics::CalculateTotalOperationsNoGrindOfType(const std::string& id) {
  return CountSurgeries(NotGrind, Constants::ParseEnum<OperationTypes>(id));
}

int OperetionStatistics::CalculateTotalSucceedOperationsOfType(const std::string& id) {
  return CountSurgeries(Won, Constants::ParseEnum<OperationTypes>(id));
}

// ---- Missions

int MissionsStatistics::MissionsCompleted(const std::string& hospitalId) {
  // A mission counts as completed once its state is Killed. One that is merely finished, which
  // IsCurrentEpisodeComplete already accepts, is not counted yet.
  return CountMissions(MissionStates::Killed, RowsOf(hospitalId));
}

int MissionsStatistics::PassiveMissionsCompleted(const std::string& hospitalId) {
  return CountMissions(PassiveMissionStates::Killed, RowsOf(hospitalId));
}

// Grind and secondary missions are read from stored counters, while story and passive ones are
// counted afresh from the status of each mission.
int MissionsStatistics::GrindMissionsCompleted(const std::string& hospitalId) {
  return ReadCounter(hospitalId, Profile().GrindMissionsCompleted, &ProfileHospitalData::GrindMissionsCompleted);
}

int MissionsStatistics::SecondaryMissionsCompleted(const std::string& hospitalId) {
  return ReadCounter(hospitalId, Profile().SecondaryMissionsCompleted,
                     &ProfileHospitalData::SecondaryMissionsCompleted);
}

// The same hospital id goes to the four readers, so each part covers the same hospital. An empty
// id lifts the limit for the story and passive parts.
int MissionsStatistics::TotalMissionsCompleted(const std::string& hospitalId) {
  return MissionsCompleted(hospitalId) + PassiveMissionsCompleted(hospitalId) + GrindMissionsCompleted(hospitalId) +
         SecondaryMissionsCompleted(hospitalId);
}

int MissionsStatistics::CountMissionStatesValue(const std::string& id, const std::optional<std::string>& hospitalId) {
  // The optional goes into the filter as it is, without RowsOf. To count across hospitals a caller
  // must pass no value; an empty string would not do it.
  return CountMissions(Constants::ParseEnum<MissionStates>(id), {hospitalId, true});
}

int MissionsStatistics::CountAllMissionStatesValue(const std::string& id,
                                                   const std::optional<std::string>& hospitalId) {
  const RowFilter filter{hospitalId, true};
  // The two kinds of mission have separate state enums, so the name is tried against both. One
  // known to both adds the two counts, say 3 story and 2 passive for 5; one known to a single kind
  // adds just that count.
  const auto story = EnumFromText<MissionStates>(id);
  const auto passive = EnumFromText<PassiveMissionStates>(id);
  // A name that neither kind knows is logged, and reads as Dormant.
  if (!story && !passive) {
    // The first call parses the name again with ParseEnum, which does the logging, and supplies
    // the story half. The passive half is counted directly, so the message is not written twice.
    return CountMissionStatesValue(id, hospitalId) + CountMissions(PassiveMissionStates::Dormant, filter);
  }
  return (story ? CountMissions(*story, filter) : 0) + (passive ? CountMissions(*passive, filter) : 0);
}

// ---- The story

int ProgressionStatistics::EpisodesCompleted(const std::string& hospitalId) {
  return Profile().GetCurrentMissionContainerEpisode(hospitalId);
}

int ProgressionStatistics::SeasonsCompleted(const std::string& hospitalId) {
  const int episode = EpisodesCompleted(hospitalId);
  int seasons = 0;
  int lastEpisode = 0;
  for (const auto& [id, season] : Design().MissionSeasonsDataMap) {
    // A season is over once the current episode lies beyond its last one. With seasons ending at
    // 10, 20 and 30, episode 20 gives 1 and episode 21 gives 2.
    if (season->maximumepisodenumber < episode) ++seasons;
    lastEpisode = std::max(lastEpisode, season->maximumepisodenumber);
  }
  // No higher episode number would mark the final season as over, so its last episode needs a
  // check of its own. In the same example, episode 30 gives 2 while missions remain and 3 when
  // they are done.
  return episode == lastEpisode && IsCurrentEpisodeComplete(hospitalId) ? seasons + 1 : seasons;
}

// Looks at the story and the passive missions of the hospital's current episode, and both groups
// must be done. A passive mission need not be claimed, being claimable is enough. A group without
// missions passes, because all_of is true for an empty range.
bool ProgressionStatistics::IsCurrentEpisodeComplete(const std::string& hospitalId) {
  const auto story = MissionManager::Instance();
  const auto isStoryDone = [&](const auto& status) {
    return story->MissionHasBeenCompleted(status->id) || story->MissionHasBeenKilled(status->id);
  };
  const auto isPassiveDone = [](const auto& status) { return status->IsClaimableOrClaimed(); };
  return std::ranges::all_of(story->currentEpisodeMissions.Get(hospitalId), isStoryDone) &&
         std::ranges::all_of(PassiveMissionManager::Instance()->currentEpisodeMissions.Get(hospitalId), isPassiveDone);
}

bool ProgressionStatistics::HasShownMissionNarrative(const std::string& id) {
  const auto status = MissionManager::Instance()->missionStatus.Get(id);
  return status && status->hasShowNarrative;
}

bool ProgressionStatistics::SpecialMissionsConditions(const std::string& id) {
  // The WorksIn cases need the person owned and placed in that room, the Has cases just owned. The
  // staff names must match the types used in the profile. Conditions without a case are not met.
  switch (Constants::ParseEnum<SpecialTypes>(id)) {
    case SpecialTypes::DocSironaInOpRoom: return WorksIn("Surgeon_Sirona", DepartmentType::OPERATING_ROOM);
    case SpecialTypes::DocMilesInExRoom: return WorksIn("Surgeon_DrMiles", DepartmentType::EXAMINATION_ROOM);
    case SpecialTypes::ParaJamesInAmbRoom: return WorksIn("Paramedic_James", DepartmentType::AMBULANCE_DEPT);
    case SpecialTypes::NurseDakshaInReception: return WorksIn("Nurse_Daksha", DepartmentType::RECEPTION);
    case SpecialTypes::NurseBarryInBreakRoom: return WorksIn("Nurse_Barry", DepartmentType::BREAK_ROOM);
    case SpecialTypes::HasDocMiles: return Profile().hasStaffProfileDataByType("Surgeon_DrMiles");
    case SpecialTypes::HasParaJames: return Profile().hasStaffProfileDataByType("Paramedic_James");
    case SpecialTypes::FBLogin: return Profile().FirstFacebookLogin;
    default: return false;
  }
}

bool ProgressionStatistics::LastOperationCondition(const std::string& id) {
  // With no surgery on record neither condition holds, and back() may not be called on an empty
  // list.
  if (Profile().LastSurgeries.empty()) return false;
  const bool failed = Profile().LastSurgeries.back()->failed;
  // The outcome of the latest surgery selects the one condition that is true now. An id for the
  // opposite outcome, or for something else, gives false.
  return Constants::ParseEnum<ConditionTypes>(id) ==
         (failed ? ConditionTypes::FailedLastOperation : ConditionTypes::SucceedLastOperation);
}

bool ProgressionStatistics::WatchedMovieEpisode(const std::string& id) { return Profile().HasWatchedMovieEpisode(id); }

// ---- Research and friends

bool ResearchStatistics::ResearchActive(const std::string& id) {
  const auto topics = ResearchTopicManager::Instance();
  const auto topic = topics->researchTopicStatus.Get(id);
  // While the trees are not replayable, a topic that has been reset counts as active too.
  // Otherwise the manager's own answer decides. The topic is tested before use since the id may be
  // unknown.
  return (!topics->AreTreesReplayable && topic && topic->HasBeenReset()) || topics->IsResearchTopicActive(id);
}

int ResearchStatistics::ResearchTreeLevel(const std::string& id) {
  const auto topic = ResearchTopicManager::Instance()->researchTopicStatus.Get(id);
  // An unknown topic is logged and reads as level 0, so the result alone does not tell it from a
  // topic at that level.
  if (!topic) GameLog::LogErrorFormat("Topic with id {0} couldn't be found.", id);
  return topic ? topic->treeLevel : 0;
}

int ResearchStatistics::ResearchPercent(const std::string& id) {
  return ResearchTopicManager::Instance()->GetTreeCompletionPercentage(id);
}

// Given as 1 or 0 so that a yes-or-no fact can be compared with a target like the other
// statistics.
int SocialStatistics::SocialLogin() { return SocialUserManager::IsLoggedIn() ? 1 : 0; }

int SocialStatistics::InviteFriend() {
  const auto user = Profile().SocialUser;
  // Counts the invites sent, not the friends who accepted. Without a social user the count is 0.
  return user ? static_cast<int>(user->invitesSent.size()) : 0;
}

}  // namespace game::Statistics
