// The player's identity, level and statistics.

#include "engine/base/build_info.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/progressive/progressive_mission_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_support.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/store/economy/reputation_handler.h"

namespace game {

using namespace profile_support;

namespace {

// LastSurgeries is trimmed from the front down to this length, so the most recently added
// surgeries survive.
constexpr size_t kSurgeriesToSave = 10;

// Grants at most one level per call and carries the surplus over: with 130 reputation and a
// requirement of 100, the level rises by one and 30 stays. If the rest would pay for a further
// level, that waits for the next call. Without a design row for the next level, both level and
// reputation stay as they are.
void GainLevelIfEarned(LocalProfileData& profile) {
  // A reference into the profile's own record, so the increment below is the actual change and the
  // managers after it receive the new level.
  int& level = profile.PlayerRankAndLevel->Level;
  const auto next = Design().PlayerLevelDataMap.Get(SaturatingAdd(level, 1));
  if (!next) return;
  const int reputation = ReputationHandler::GetReputation();
  if (reputation < next->levelreputationrequirement) return;

  ++level;
  ReputationHandler::ResetReputation(reputation - next->levelreputationrequirement);
  // RefillAllStaffEnergy returns early unless an open, regular hospital is loaded, so this reward
  // can pass without effect.
  if (next->refillstaff) profile.RefillAllStaffEnergy();
  MissionManager::Instance()->checkMissionActivationByPlayerLevel(level);
  ResearchTopicManager::Instance()->UpdateStatusForAllResearchTreeNodes();
  ProgressiveMissionManager::Instance()->CheckMissionActivationByPlayerLevel(level);
  AnalyticsManager::PlayerLevelUp(level);
}

}  // namespace

void LocalProfileData::UpdatePlayerHash(const std::string& hash) {
  // An empty hash is refused and the earlier one stays in place.
  if (hash.empty()) {
    GameLog::LogError(
        "Trying to add a playerHash with value NULL. Check with backend why a valid response has a NULL hash.");
    return;
  }
  PlayerHash = hash;
}

void LocalProfileData::SaveGameVersion() { LatestGameVersion = ApplicationVersion(); }

void LocalProfileData::saveTimeStamp() { SaveTimeStampTicks = TimeManager::Now().Ticks(); }

// The level is settled first because the rank is derived from it.
void LocalProfileData::savePlayerRankAndLevel() {
  GainLevelIfEarned(*this);
  for (const auto& [rank, row] : Design().PlayerRankDataMap) {
    // Stopping here relies on the rows running in ascending order of requirement. With
    // requirements 1, 5 and 10 and level 7, the loop sets the first rank, then the second, and
    // stops at the third. If even the first row asks too much, the old rank stays.
    if (row->ranklevelrequirement > PlayerRankAndLevel->Level) break;
    PlayerRankAndLevel->Rank = rank;
  }
}

// The argument must not be null. A failed surgery raises both completed and failed. The entry per
// type also matters to IsToolAlreadyUsed and IsDragToolAlreadyUsed, which look for its presence.
void LocalProfileData::addSurgeryData(std::shared_ptr<ProfileSurgeryData> surgeryData) {
  ProfileSurgeryStatistics& statistics = RecordAt(SurgeriesStatistics, surgeryData->type);
  AddToCounter(statistics.completed);
  if (surgeryData->failed) AddToCounter(statistics.failed);
  if (surgeryData->fromGrinding) AddToCounter(statistics.completedGrinding);

  // The pointer is given away here, so the reads of surgeryData have to come before this line.
  LastSurgeries.push_back(std::move(surgeryData));
  while (LastSurgeries.size() > kSurgeriesToSave) LastSurgeries.erase(LastSurgeries.begin());
}

void LocalProfileData::addCycleData(DepartmentType type, bool) { AddToCounter(CyclesStatistic.GetOrAdd(type)); }

void LocalProfileData::UpdateEarnedCurrencyByReward(CurrencyTypes currency, int amount) {
  AddToCounter(EarnedCurrenciesByRewards.GetOrAdd(currency), amount);
}

// Tests whether an entry exists, not how large it is, so a recorded reward of 0 counts as earned
// too.
bool LocalProfileData::HasEarnedCurrencyInLifetime(CurrencyTypes currency) const {
  return EarnedCurrenciesByRewards.Contains(currency);
}

// Pairs a profile-wide counter, passed by reference, with the hospital method that counts the same
// event. The total rises even when no hospital record is found, so it may exceed the sum over the
// hospitals.
void LocalProfileData::CountIn(const std::string& hospitalId, int& total, void (ProfileHospitalData::*count)()) {
  AddToCounter(total);
  if (const auto hospital = GetProfileHospitalData(hospitalId)) std::invoke(count, *hospital);
}

void LocalProfileData::AddRecruitmentPurchase(const std::string& hospitalId) {
  CountIn(hospitalId, RecruitPurchased, &ProfileHospitalData::AddRecruitmentPurchase);
}

void LocalProfileData::AddRushConstruction(const std::string& hospitalId) {
  CountIn(hospitalId, RushConstructions, &ProfileHospitalData::AddRushConstruction);
}

void LocalProfileData::AddRushUpgrade(const std::string& hospitalId) {
  CountIn(hospitalId, RushUpgrades, &ProfileHospitalData::AddRushUpgrade);
}

void LocalProfileData::AddDischargedPatient(const std::string& hospitalId) {
  CountIn(hospitalId, PatientsDischarged, &ProfileHospitalData::AddDischargedPatient);
}

void LocalProfileData::AddTrainingUsed(const std::string& hospitalId) {
  CountIn(hospitalId, TrainingUsed, &ProfileHospitalData::AddTrainingUsed);
}

void LocalProfileData::AddStaffRegenerated(const std::string& hospitalId) {
  CountIn(hospitalId, StaffRegenerated, &ProfileHospitalData::AddStaffRegenerated);
}

void LocalProfileData::AddGrindMissionCompleted(const std::string& hospitalId) {
  CountIn(hospitalId, GrindMissionsCompleted, &ProfileHospitalData::AddGrindMissionCompleted);
}

void LocalProfileData::AddSecondaryMissionCompleted(const std::string& hospitalId) {
  CountIn(hospitalId, SecondaryMissionsCompleted, &ProfileHospitalData::AddSecondaryMissionCompleted);
}

// Adds an amount to both places, which CountIn cannot do because the methods it calls take no
// argument.
void LocalProfileData::addCashFromDepartments(int value) {
  AddToCounter(CashFromDepartments, value);
  if (const auto hospital = GetProfileHospitalData()) hospital->AddCashFromDepartments(value);
}

}  // namespace game
