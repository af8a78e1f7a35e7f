/*
 * Runs the hospital's billboard, on which the player watches a video advert for a random reward.
 * When a skin has been instantiated, BillboardSkinManager finds the billboard in it, links it to
 * the hospital and starts it. The billboard then checks once a second which of its three groups to
 * show: ready, cooling down or no advert loaded. A click opens a pop-up whose callbacks record the
 * start and finish of the advert and open the gacha. Those callbacks share a reward counter with
 * the billboard.
 */
#include "game/hospital_view/adverts/billboard_ui_config.h"

#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/parser.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/hospital_view/skins/skin_loaders.h"
#include "game/hospital_view/skins/skin_notifiers.h"
#include "game/maker_sdk/player_data_update_reasons.h"
#include "game/profile/local_profile_data.h"
#include "game/services/adverts/applovin_sdk_controller.h"
#include "game/store/adverts/advert_pop_up_models.h"
#include "game/store/gacha/store_recruitment_scene_model.h"

namespace game {
namespace {

// StartRoutine and StopRoutine must use the same name, or a restart would not find the running
// loop.
constexpr const char* kUpdateTimer = "UpdateTimer";

TimeSpan CooldownOf(const std::string& hospitalId) {
  return TimeSpan(Profile().GetBillboardVideoAdsCooldown(hospitalId).Ticks());
}

// The counter is shared because the reward is known only when the reveal callback runs, while the
// pop-up reads it through its own callback.
void GiveRandomGachaReward(std::shared_ptr<int> rewardsGiven) {
  const auto bundle = GameData::Bundles()->Item("BillboardGacha");
  if (!bundle) return;
  const auto reveal = [rewardsGiven](const PlayerDataUpdatedData& update, const GameGachaContent&) {
    const auto model = Parser::ToGachaModel(update);
    const auto gained = std::ranges::find_if(update.items, [](const PlayerItem& item) { return item.delta > 0; });
    // With at least two items the first gain is taken: deltas of -1 and 5 give 5. Any currency in
    // the update then sets the counter to 1 instead.
    if (update.items.size() >= 2 && gained != update.items.end()) *rewardsGiven = gained->delta;
    if (!update.currencies.empty()) *rewardsGiven = 1;
    Scenes().AddSceneAsync(SceneIndexEnum::GachaScene, model, {.closeLastAdditiveScene = true});
  };
  // The reveal has no owner, so it does not depend on the billboard still being there when the
  // purchase answers.
  bundle->BuyAndOpenGacha(PlayerDataUpdateReasons::Collection, Constants::ZELT_HOSPITAL, Constants::REASON_REWARD_VIDEO,
                          {}, nullptr, {}, {kNoOwner, reveal});
}

}  // namespace

void BillboardSkinManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _skinCompositeLoader);
}

void BillboardSkinManager::OnEnable() {
  _skinCompositeLoader->OnPostInstantiateSkin.Add(this, &BillboardSkinManager::StartBillboard);
}

void BillboardSkinManager::OnDisable() { _skinCompositeLoader->OnPostInstantiateSkin.RemoveAll(this); }

void BillboardSkinManager::StartBillboard() {
  // The search includes inactive objects, since a billboard can be switched off by the player's
  // level and must still be found.
  const auto billboard = GetComponentInChildren<BillboardUiConfig>(Search::IncludeInactive);
  if (!billboard) return;
  if (const auto hospital = GetComponentInParent<HospitalMainViewController>()) {
    hospital->billboardUiConfig = billboard;
    billboard->Setup(hospital);
  }
  // The refresh has to come first: it decides whether the billboard is active, and
  // StartPresentationUpdate does nothing for an inactive one.
  billboard->RefreshBillboard();
  billboard->StartPresentationUpdate();
}

void BillboardUiConfig::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _activeBillboardUiGroup, _inColdownBillboardUiGroup, _noMoreAdsBillboardUiGroup, _adColdownText,
         _button, _noAdAvailable, _playerLevelToDisplayBillboard);
  METHODS(fields, OnBillboardClick);
}

void BillboardUiConfig::Setup(Ref<HospitalMainViewController> hospitalController) {
  _sceneController = hospitalController;
  if (const auto level = Design().GeneralDataMap.Get(GeneralDataEntriesId::PlayerLevelToDisplayBillboard)) {
    // If the row is missing, the level already held in the described field stays in force.
    _playerLevelToDisplayBillboard = level->intvalue;
  } else {
    GameLog::LogErrorFormat(
        "LevelToDisplayBillboard entry doesn's exist in GeneralDataMap! _playerLevelToDisplayBillboard: {0}",
        _playerLevelToDisplayBillboard);
  }
  FollowModes();
}

void BillboardUiConfig::FollowModes() {
  if (!_sceneController) return;
  // AddUnique lets this run again without a handler being called twice for one event.
  _sceneController->OnToggleHospitalPreviewMode.AddUnique(this, &BillboardUiConfig::OnPreviewMode);
  SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic().AddUnique(
      this, &BillboardUiConfig::OnDepartmentSkinChooseMechanic);
  SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic().AddUnique(
      this, &BillboardUiConfig::OnCancelDepartmentSkinChooseMechanic);
}

void BillboardUiConfig::OnDisable() {
  if (_sceneController) _sceneController->OnToggleHospitalPreviewMode.RemoveAll(this);
  SkinDepartmentsNotifier::OnDepartmentSkinChooseMechanic().RemoveAll(this);
  SkinDepartmentsNotifier::OnCancelDepartmentSkinChooseMechanic().RemoveAll(this);
}

void BillboardUiConfig::RefreshBillboard() {
  SetActive(false);
  // The threshold itself is enough: with a level of 5 set, a player at 4 sees no billboard and one
  // at 5 does.
  SetActive(PlayerLevel() >= _playerLevelToDisplayBillboard);
}

void BillboardUiConfig::StartPresentationUpdate() {
  if (!IsActiveInHierarchy()) return;
  // Any earlier loop is stopped first, so repeated starts leave a single one running.
  StopRoutine(kUpdateTimer);
  StartRoutine(UpdateTimer(), kUpdateTimer);
}

Routine BillboardUiConfig::UpdateTimer() {
  // A billboard without a hospital above it gets no Setup, so the loop waits here until a
  // controller is set.
  co_await WaitUntil([this] { return bool(_sceneController); });
  while (true) {
    RefreshPresentation();
    co_await WaitSeconds(1);
  }
}

void BillboardUiConfig::ShowOnly(const Ref<Object>& group) {
  for (const Ref<Object>& each : {_activeBillboardUiGroup, _inColdownBillboardUiGroup, _noMoreAdsBillboardUiGroup}) {
    // Each group is compared with the chosen one, so showing one hides the other two in the same
    // pass.
    each->SetActive(each == group);
  }
}

void BillboardUiConfig::RefreshPresentation() {
  if (const auto adverts = ApplovinSdkController::Instance(); !adverts->IsRewardAdAvailable()) {
    // Asked again on every pass while none is loaded, so the billboard recovers by itself within
    // about a second of an advert becoming available.
    adverts->RequestRewardedAd();
    return ShowOnly(_noMoreAdsBillboardUiGroup);
  }
  if (!_sceneController) _sceneController = ActiveHospital();
  if (!_sceneController) return;

  const bool canShowMore = Profile().IsBillboardVideoAdAvailable(_sceneController->hospitalId);
  const TimeSpan cooldown = CooldownOf(_sceneController->hospitalId);
  const bool isCoolingDown = cooldown > TimeSpan::Zero();
  // The cooldown group serves two cases. With 30 seconds left it shows that time, whether or not
  // more adverts are allowed; with no time left but no more allowed, it shows the translated
  // notice.
  ShowOnly(canShowMore && !isCoolingDown ? _activeBillboardUiGroup : _inColdownBillboardUiGroup);
  if (isCoolingDown) {
    Constants::formatTimeAndSetText(_adColdownText, cooldown, true);
  } else if (!canShowMore) {
    _adColdownText->SetText(Translate(_noAdAvailable));
  }
  // Reached on each pass that has an advert, so the button follows preview mode even if a change
  // of mode was missed.
  EnableInteractiveItems(!_sceneController->isInPreviewMode);
}

void BillboardUiConfig::OnBillboardClick() {
  if (!_sceneController) _sceneController = ActiveHospital();
  // The click is tested here too, because choosing a department skin is not covered by the button
  // state set in RefreshPresentation.
  if (_sceneController->isInPreviewMode || _sceneController->isInChooseDepartmentSkinMechanic) return;
  EnableInteractiveItems(true);

  // The callbacks keep a copy of the id, so start, cooldown and finish are all booked to the
  // hospital where the click was made.
  const std::string hospitalId = _sceneController->hospitalId;
  const auto model = std::make_shared<RewardVideoPopUpModel>();
  model->SceneController = _sceneController;
  model->OnAdStartCb = {kNoOwner, [hospitalId] { Profile().SaveBillboardVideoAdsStart(hospitalId); }};
  // Read afresh on each call, so the pop-up sees the cooldown change after an advert has started
  // or finished.
  model->GetCooldownCb = [hospitalId] { return CooldownOf(hospitalId); };
  // Copies the shared pointer, not the number, so a value written later by the gacha reveal is
  // seen here.
  model->GetRewardsGivenCb = [given = _rewardsGiven] { return *given; };
  model->OnAdFinishCb = {kNoOwner, [hospitalId, given = _rewardsGiven] {
                           GiveRandomGachaReward(given);
                           Profile().SaveBillboardVideoAdsFinish(hospitalId);
                         }};
  PopUps().ShowPopUp(model);
}

void BillboardUiConfig::EnableInteractiveItems(bool enable) {
  if (_button) _button->interactable = enable;
}

}  // namespace game
