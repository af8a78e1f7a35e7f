// Advert limits and the timers of prompts. The first advert of a window fixes when its cooldown ends.

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/vorlu_game_config.h"
#include "game/app_core/time/time_manager.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/profile_manager.h"

namespace game {

namespace {

// Gives every limit and hour length used here. Neither pointer is tested, so the manager's
// instance and its VorluConfig must both be in place before an advert method runs.
const VorluGameConfig& Config() { return *InitializationManager::Instance()->VorluConfig; }

// Turns a stored start into the moment its cooldown ends. With a start of 10:00 and 4 hours the
// result is 14:00.
DateTime WindowEnd(int64_t startTicks, int hours) { return DateTime(startTicks).AddHours(hours); }

// The time left as a date counted from year 1; the zero date when the cooldown is over.
DateTime TimeLeftUntil(DateTime end) { return DateTime((end - TimeManager::Now()).Ticks()); }

// Reading the cooldown is also what clears the watched count: once no ticks are left, the count
// returns to 0. The availability checks look at the count alone, so a hospital at its limit stays
// refused after its window ends until its cooldown is read.
DateTime CooldownOf(const std::string& hospitalId, OrderedMap<std::string, int>& counts,
                    const OrderedMap<std::string, DateTime>& ends) {
  const DateTime left = TimeLeftUntil(ends.Get(hospitalId));
  if (left.Ticks() == 0) counts.Set(hospitalId, 0);
  return left;
}

// The window is anchored to its first advert. With 4 hours and a first advert at 10:00, the end is
// stored as 14:00; another at 11:00 adds to the count and leaves that end where it is.
void CountStoreAdvert(const std::string& hospitalId, int hours, OrderedMap<std::string, int>& counts,
                      OrderedMap<std::string, int64_t>& starts, OrderedMap<std::string, DateTime>& ends) {
  // This test has to come before the count is raised below, or the first advert would never be
  // seen as the first and no window would open.
  if (counts.Get(hospitalId) == 0) {
    // One reading of the clock serves both values, so the stored start and end are exactly the
    // given hours apart.
    const DateTime now = TimeManager::Now();
    starts.Set(hospitalId, now.Ticks());
    ends.Set(hospitalId, now.AddHours(hours));
  }
  AddToCounter(counts.GetOrAdd(hospitalId));
}

// Writes through to the caller's two fields. dueTicks receives the moment the delay runs out,
// although the fields passed in are named as starts: a delay of 24 hours begun on Monday at 10:00
// stores Tuesday at 10:00.
void StartPromptTimer(GeneralDataEntriesId delayInHours, int64_t& dueTicks, bool& started) {
  const auto delay = Design().GeneralDataMap.Get(delayInHours);
  // Without a design row both fields keep their values. A timer that was not started therefore
  // stays that way, and a later call can try again.
  if (!delay) return;
  dueTicks = TimeManager::Now().AddHours(delay->floatvalue).Ticks();
  started = true;
}

}  // namespace

// Rebuilds the end times from the stored start ticks and the present configuration, so a changed
// hour length also applies to windows that are already open.
void LocalProfileData::RecomputeAdvertCooldowns() {
  for (const auto& hospital : HospitalsOwned) {
    const std::string& id = hospital->HospitalId;
    VideoAdsCooldownEndingByHospital.Set(
        id, WindowEnd(VideoAdsWatchedStartLapseTicksByHospital.Get(id), Config().hourLapse));
    // A billboard start is stored when an advert begins, before it is known to finish. A count of
    // 0 or less therefore means that the start opened no window, and the minimum date stands for
    // no cooldown.
    BillboardVideoAdsCooldownEndingByHospital.Set(
        id, BillboardVideoAdsCurrentWatchedAmountByHospital.Get(id) <= 0
                ? DateTime::MinValue()
                : WindowEnd(BillboardAdsStartLapseTicksHospitalByHospital.Get(id), Config().gachaHourLapse));
  }
}

void LocalProfileData::SaveVideoAdsInstance(const std::string& hospitalId) {
  CountStoreAdvert(hospitalId, Config().hourLapse, VideoAdsCurrentWatchedAmountByHospital,
                   VideoAdsWatchedStartLapseTicksByHospital, VideoAdsCooldownEndingByHospital);
}

// Cash adverts have their own maps and hour length, so watching one does not use up the limit of
// the other store adverts.
void LocalProfileData::SaveCashVideoAdsInstance(const std::string& hospitalId) {
  CountStoreAdvert(hospitalId, Config().cashAdsHourLapse, VideoCashAdsCurrentWatchedAmountByHospital,
                   VideoCashAdsWatchedStartLapseTicksByHospital, VideoCashAdsCooldownEndingByHospital);
}

// Has to run before SaveBillboardVideoAdsFinish, which measures the window from these ticks. The
// count is not touched, so an abandoned advert costs the player nothing.
void LocalProfileData::SaveBillboardVideoAdsStart(const std::string& hospitalId) {
  BillboardAdsStartLapseTicksHospitalByHospital.Set(hospitalId, TimeManager::Now().Ticks());
}

// The window runs from the advert's start, not its finish: started at 10:00, finished at 10:01 and
// with 4 hours to wait, it ends at 14:00. Later adverts of the window leave the end alone.
void LocalProfileData::SaveBillboardVideoAdsFinish(const std::string& hospitalId) {
  // The reference stays usable across the Set below because that call changes a different map.
  int& count = BillboardVideoAdsCurrentWatchedAmountByHospital.GetOrAdd(hospitalId);
  if (count == 0) {
    BillboardVideoAdsCooldownEndingByHospital.Set(
        hospitalId, WindowEnd(BillboardAdsStartLapseTicksHospitalByHospital.Get(hospitalId), Config().gachaHourLapse));
  }
  AddToCounter(count);
}

void LocalProfileData::SaveBreakRoomVideoAdStart() { BreakRoomAdsStartLapseTicks = TimeManager::Now().Ticks(); }

// Works like the billboard pair, but with single fields, so the break room has one limit for the
// whole profile instead of one per hospital.
void LocalProfileData::SaveBreakRoomVideoAdFinish() {
  if (BreakRoomAdsCurrentWatchedAmount == 0) {
    BreakRoomAdsCooldownEnding = WindowEnd(BreakRoomAdsStartLapseTicks, Config().breakRoomAdsHourLapse);
  }
  AddToCounter(BreakRoomAdsCurrentWatchedAmount);
}

// The comparison is strict: with maxAds at 5, a count of 4 still allows an advert and a count of 5
// does not. The end of the cooldown is not consulted.
bool LocalProfileData::IsVideoAdAvailable(const std::string& hospitalId) const {
  return VideoAdsCurrentWatchedAmountByHospital.Get(hospitalId) < Config().maxAds;
}

bool LocalProfileData::IsVideoCashAdAvailable(const std::string& hospitalId) const {
  return VideoCashAdsCurrentWatchedAmountByHospital.Get(hospitalId) < Config().maxCashAds;
}

bool LocalProfileData::IsBillboardVideoAdAvailable(const std::string& hospitalId) const {
  return BillboardVideoAdsCurrentWatchedAmountByHospital.Get(hospitalId) < Config().maxGachaAds;
}

bool LocalProfileData::IsBreakRoomVideoAdAvailable() const {
  return BreakRoomAdsCurrentWatchedAmount < Config().maxBreakRoomAds;
}

// Not const, because an ended cooldown resets the hospital's count on the way.
DateTime LocalProfileData::GetVideoAdsCooldown(const std::string& hospitalId) {
  return CooldownOf(hospitalId, VideoAdsCurrentWatchedAmountByHospital, VideoAdsCooldownEndingByHospital);
}

DateTime LocalProfileData::GetCashVideoAdsCooldown(const std::string& hospitalId) {
  return CooldownOf(hospitalId, VideoCashAdsCurrentWatchedAmountByHospital, VideoCashAdsCooldownEndingByHospital);
}

DateTime LocalProfileData::GetBillboardVideoAdsCooldown(const std::string& hospitalId) {
  return CooldownOf(hospitalId, BillboardVideoAdsCurrentWatchedAmountByHospital,
                    BillboardVideoAdsCooldownEndingByHospital);
}

// Repeats the steps of CooldownOf for a plain counter, including the reset once no ticks are left.
DateTime LocalProfileData::GetBreakRoomVideoAdsCooldown() {
  const DateTime left = TimeLeftUntil(BreakRoomAdsCooldownEnding);
  if (left.Ticks() == 0) BreakRoomAdsCurrentWatchedAmount = 0;
  return left;
}

void LocalProfileData::CurrentVideoCountLog() const {
  GameLog::Log(fmt::format("_videoAdsCurrentWatchedAmountByHospital: {}, configMaxAds: {}",
                           engine::ToJson(VideoAdsCurrentWatchedAmountByHospital).Dump(), Config().maxAds));
}

// The day check comes before the increment, so an advert watched on a new day is not added to the
// total of an earlier one. A new record starts at 1, which already counts this advert.
void LocalProfileData::IncrementWatchedAdsInHospital(const std::string& hospitalId) {
  if (const auto record = FindBy(positiveLoginPlayerData, &PositiveLoginPlayerData::hospitalId, hospitalId)) {
    record->ResetCounterIfDayPassed();
    record->IncrementAdsWatched();
  } else {
    positiveLoginPlayerData.push_back(std::make_shared<PositiveLoginPlayerData>(hospitalId, 1, Slot<Clock>().Today()));
  }
}

// Runs the same day check before reading, so a getter can change the record. An unknown hospital
// gives 0 and no record is made for it.
int LocalProfileData::GetWatchedAdsInHospital(const std::string& hospitalId) {
  const auto record = FindBy(positiveLoginPlayerData, &PositiveLoginPlayerData::hospitalId, hospitalId);
  if (!record) return 0;
  record->ResetCounterIfDayPassed();
  return record->adsWatchedToday;
}

// Leaves a running timer alone, so repeated calls cannot push the prompt further away. The Reset
// method restarts the delay from now in any case.
void LocalProfileData::StartWaitForWhatsComingUpPopUp() {
  if (!WhatsComingUpPopupTimerStarted) ResetWaitforWhatsComingUpPopUp();
}

void LocalProfileData::ResetWaitforWhatsComingUpPopUp() {
  StartPromptTimer(GeneralDataEntriesId::DelayBetweenWhatsComingUpPopup, WhatsComingUpPopupStartLapseTicks,
                   WhatsComingUpPopupTimerStarted);
}

// An accepted prompt is never timed again from here. ResetWaitforFacebookLikePopUp does not look
// at the acceptance, so callers that go to it directly must do so themselves.
void LocalProfileData::StartWaitForFacebookLikePopUp() {
  if (!FacebookLikePopupAccepted && !FacebookLikePopupTimerStarted) ResetWaitforFacebookLikePopUp();
}

void LocalProfileData::ResetWaitforFacebookLikePopUp() {
  StartPromptTimer(GeneralDataEntriesId::DelayBetweenFacebookLikePopup, FacebookLikePopupStartLapseTicks,
                   FacebookLikePopupTimerStarted);
}

// The field is set before SaveProfile so that the save contains the new value.
void LocalProfileData::SaveSocialSignInShown(bool value) {
  SocialSignInShown = value;
  GameLog::Log(Format("Saving Social Sign In Shown: {0}", value));
  SaveProfile();
}

// The order matters: an expired period first drops the count to 0, the zero count then marks this
// share as the start of a new period, and only then is the share counted.
void LocalProfileData::OnFacebookShare() {
  CheckFacebookShareStartTimeLapse();
  if (DailyShareAmount == 0) FirstDailyShareTimeTicks = TimeManager::Now().Ticks();
  AddToCounter(DailyShareAmount);
}

// The period is 24 hours from the first share, not a calendar day. After a first share on Monday
// at 09:00, one on Tuesday at 08:00 is 23 hours later and keeps the count, while one at 10:00
// clears it.
void LocalProfileData::CheckFacebookShareStartTimeLapse() {
  if ((TimeManager::Now() - DateTime(FirstDailyShareTimeTicks)).TotalHours() >= 24) DailyShareAmount = 0;
}

}  // namespace game
