/*
 * Measures what packages of asset bundles would download, asks the player when the total is above
 * a configured limit, and loads or unloads the bundles. Sizes are remembered per package, and a
 * package that was accepted adds nothing to later totals until Reset. Asking does not start a
 * download by itself; it calls the accept or decline action of the caller. A size of 0 also marks
 * the package as cached, which later decides between the loading and the downloading display.
 */
#include "game/content_data/bundles/ab_packages_manager.h"

#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/startup/initial_config_manager.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/app_core/startup/loading_screen_logic.h"
#include "game/app_core/util/constants.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/hosts.h"
#include "game/content_data/localization/localization.h"
#include "game/content_data/rows/table_assets.h"
#include "game/content_data/store/data_manager.h"
#include "game/content_data/store/table_reading.h"

namespace game {
namespace {

// Waiting holds until an answer arrives. AgreeOptOut ends as a refusal, while BackOptOut brings
// the first question back.
enum class PopUpResult { Waiting, Accept, Decline, AgreeOptOut, BackOptOut };

// The one question that the player may dismiss by tapping beside it.
constexpr std::string_view kStaffTrainingDescription = "StaffTraining/DownloadAdditionalAssetBundlesDescription";

// One download question. The pop-ups' actions share it, since they may outlive the routine that asked.
class Question : public std::enable_shared_from_this<Question> {
 public:
  Question(const std::string& descKey, const ABPackagesEntry* row, std::string downloadSize, bool showOptOut)
      : _askKey(Localization::Constants().DownloadAskKey + descKey),
        _optOutKey(Localization::Constants().DownloadOptOutKey + descKey),
        _downloadSize(std::move(downloadSize)),
        _showOptOut(showOptOut),
        _dismissible(descKey == kStaffTrainingDescription) {
    // An override replaces the whole key, prefix included. Without a row, or with an empty
    // override, the key built from descKey stays.
    if (row && !row->askdescriptionidoverride.empty()) _askKey = row->askdescriptionidoverride;
    if (row && !row->optoutdescriptionidoverride.empty()) _optOutKey = row->optoutdescriptionidoverride;
  }

  // The question must already be owned by a shared_ptr, because the actions take shared ownership
  // of it.
  void Ask() {
    const LocalizationConstants& keys = Localization::Constants();
    const auto model = MakeModel(_dismissible, _askKey, keys.DownloadConfirmKey, keys.DownloadCancelKey);
    model->onAcceptAction = Answer(PopUpResult::Accept);
    // With the opt-out enabled, declining gives no result yet but leads to a second pop-up that
    // asks for confirmation.
    model->onDeclineAction = _showOptOut ? Action(kNoOwner, [self = shared_from_this()] { self->AskOptOut(); })
                                         : Answer(PopUpResult::Decline);
    Show(model);
  }

  // A pop-up that went without an answer, by the back key or with its scene, counts as declined.
  bool IsDone() {
    if (result == PopUpResult::Waiting && _shown.expired()) result = PopUpResult::Decline;
    return result != PopUpResult::Waiting;
  }

  PopUpResult result = PopUpResult::Waiting;

 private:
  void AskOptOut() {
    const LocalizationConstants& keys = Localization::Constants();
    const auto model = MakeModel(false, _optOutKey, keys.ConfirmKey, keys.CancelKey);
    model->onAcceptAction = Answer(PopUpResult::AgreeOptOut);
    model->onDeclineAction = Answer(PopUpResult::BackOptOut);
    // The first pop-up has to go before the second is shown, or the call would close the new one.
    // The result is still Waiting here, and Show points _shown at the new model within the same
    // call.
    PopUps().CloseCurrentPopUp();
    Show(model);
  }

  void Show(const std::shared_ptr<SmallPopUpModel>& model) {
    _shown = model;
    PopUps().ShowPopUp(model);
  }

  Action Answer(PopUpResult answer) {
    return Action(kNoOwner, [self = shared_from_this(), answer] {
      // The answer is stored before closing, because closing may release the model, and IsDone
      // would take a question that still waits for a declined one.
      self->result = answer;
      PopUps().CloseCurrentPopUp();
    });
  }

  std::shared_ptr<SmallPopUpModel> MakeModel(bool dismissible, const std::string& description,
                                             const std::string& accept, const std::string& decline) const {
    std::shared_ptr<SmallPopUpModel> model =
        dismissible ? std::make_shared<SmallPopUpModel>() : std::make_shared<SmallPopUpNotCloseModel>();
    model->titleTextKey = Localization::Constants().WarningKey;
    model->descriptionTextKey = description;
    model->descParam = {_downloadSize};
    model->buttonAcceptTextKey = accept;
    model->buttonDeniedTextKey = decline;
    return model;
  }

  std::string _askKey;
  std::string _optOutKey;
  std::string _downloadSize;
  bool _showOptOut;
  bool _dismissible;
  // The model's actions own this question, so a strong pointer back would keep both alive. It
  // would also hide from IsDone that the pop-up has gone.
  std::weak_ptr<SmallPopUpModel> _shown;
};

// The event keeps a reference, so the sum must outlive it. The callers here await the work that
// reports to it, with the sum as a local of their routine.
Event<int64_t> AddTo(int64_t& sum) {
  return Event<int64_t>(kNoOwner, [&sum](int64_t size) { sum += size; });
}

}  // namespace

void ABPackagesManager::Describe(Fields& fields) { FIELDS(fields, abPackagesData); }

void ABPackagesManager::OnAwake() {
  const auto table = ReadTable<tables::ABPackagesData>(Resources::Load(abPackagesData, AssetType::Table));
  if (!table) return LogError("There is no table of packages at " + abPackagesData);
  IndexRows(ABPackagesDataMap, table->ABPackagesEntries, &ABPackagesEntry::packageid);
}

// Sizes are measured and questions asked anew after this; the table of packages stays loaded.
void ABPackagesManager::Reset() {
  ABPackagesSize.Clear();
  packagesAceptance.clear();
  packagesOnCache.clear();
}

// A prefix "a_" with the names "x" and "y" gives "a_x" and "a_y". Unknown packages are skipped,
// and a bundle listed by two packages appears twice.
std::vector<std::string> ABPackagesManager::BundlesOf(const Packages& packageIds) const {
  std::vector<std::string> bundles;
  for (const std::string& id : packageIds) {
    const auto row = ABPackagesDataMap.Get(id);
    if (!row) continue;
    for (const std::string& name : row->ablist) bundles.push_back(row->abprefix + name);
  }
  return bundles;
}

Routine ABPackagesManager::CalculateAllPackagesSize(bool refreshPersistentData) {
  for (const std::string& id : ABPackagesDataMap.Keys()) co_await CalculatePackageSize(id, {}, refreshPersistentData);
}

Routine ABPackagesManager::CalculatePackageSize(std::string packageId, Event<int64_t> onSizeFound,
                                                bool refreshPersistentData) {
  if (!ABPackagesDataMap.Contains(packageId)) {
    GameLog::LogError(fmt::format("Couldn't find AB Package {}", packageId));
    // The event is not raised for an unknown package, so it adds nothing to a caller's total.
    co_return;
  }
  int64_t size = 0;
  if (!ABPackagesSize.Contains(packageId)) {
    for (const std::string& bundle : BundlesOf({packageId})) {
      co_await AssetBundleManager::GetAssetBundleSize(bundle, AddTo(size), refreshPersistentData);
    }
    // Stored only after all bundles have reported, so a partial sum is not taken for the package's
    // size.
    ABPackagesSize.Set(packageId, size);
  } else if (!packagesAceptance.contains(packageId)) {
    GameLog::Log(fmt::format("Package {} size already known", packageId));
    size = ABPackagesSize.At(packageId);
  }
  GameLog::Log(fmt::format("Package {} (Download size): {}", packageId, size));
  onSizeFound(size);
  if (size == 0) packagesOnCache.insert(packageId);
}

Routine ABPackagesManager::AskForDownloadAssetBundlePackage(std::string packageId, std::string descKey, Action onAccept,
                                                            Action onDecline) {
  return AskForDownloadAssetBundlePackage(Packages{packageId}, descKey, onAccept, onDecline);
}

Routine ABPackagesManager::AskForDownloadAssetBundlePackage(Packages packageIds, std::string descKey, Action onAccept,
                                                            Action onDecline) {
  int64_t size = 0;
  for (const std::string& id : packageIds) co_await CalculatePackageSize(id, AddTo(size));
  const std::string sizeText = StringUtil::BytesToString(size);
  // Only a total above the limit raises the question. With a limit of 5000000 bytes, packages of
  // 3000000 and 2000000 are accepted unasked, and one byte more would open the pop-up.
  if (size > Design().GeneralValue(GeneralDataEntriesId::MinDownloadABAsk).intvalue) {
    GameLog::Log(fmt::format("Total Download size: {}", sizeText));
    co_await AskForDownloadAssetBundle(packageIds, descKey, sizeText, onAccept, onDecline, true);
    co_return;
  }
  GameLog::Log(fmt::format("Download size to low ({}), skip question", sizeText));
  onAccept();
  // A skipped question counts as accepted, so these packages no longer weigh on a later total.
  UpdatePackageAceptanceCheck(packageIds, true);
}

Routine ABPackagesManager::AskForDownloadAssetBundle(Packages packageIds, std::string descKey, std::string downloadSize,
                                                     Action onAccept, Action onDecline, bool showOptOut) {
  const auto question =
      std::make_shared<Question>(descKey, ABPackagesDataMap.Get(descKey).get(), downloadSize, showOptOut);
  question->Ask();
  co_await question;
  if (question->result == PopUpResult::Accept) {
    onAccept();
    UpdatePackageAceptanceCheck(packageIds, true);
  } else if (question->result == PopUpResult::BackOptOut) {
    // The repeated question comes without the opt-out, so declining it is final and this call
    // nests no deeper than one level.
    co_await AskForDownloadAssetBundle(packageIds, descKey, downloadSize, onAccept, onDecline, false);
  } else {
    // Reached by a plain refusal, a confirmed opt-out and a pop-up that vanished. Nothing is
    // recorded, so the next request can ask again.
    onDecline();
  }
}

void ABPackagesManager::UpdatePackageAceptanceCheck(const Packages& packageIds, bool acceptance) {
  if (acceptance) packagesAceptance.insert(packageIds.begin(), packageIds.end());
}

Routine ABPackagesManager::DownloadAssetBundlesFromPackage(std::string packageId, AbType abType, int currentStep,
                                                           int totalSteps, Action onFinishDownload) {
  return DownloadAssetBundlesFromPackage(Packages{packageId}, abType, currentStep, totalSteps, onFinishDownload);
}

Routine ABPackagesManager::DownloadAssetBundlesFromPackage(Packages packageIds, AbType abType, int currentStep,
                                                           int totalSteps, Action onFinishDownload) {
  if (const auto screen = LoadingScreen()) {
    // packagesOnCache is filled while sizes are calculated, so a package that was not measured
    // since the last Reset counts as not cached. An empty list counts as cached.
    const bool cached =
        std::ranges::all_of(packageIds, [this](const auto& id) { return packagesOnCache.contains(id); });
    if (cached || InitialConfigManager::IsFirstABDownload()) {
      screen->ActivateLoadingLoop(true);
    } else {
      screen->ActivateDownloadingLoop(true);
    }
  }
  const auto bundles = AssetBundleManager::Instance();
  bundles->DownloadCurrentStep = currentStep;
  bundles->DownloadTotalSteps = totalSteps;
  bundles->DownloadingState =
      abType == AbType::Configuration ? AbDownloadingState::StartConfiguration : AbDownloadingState::StartAllAssets;

  std::vector<std::shared_ptr<AssetBundleLoadOperation>> operations;
  // All loads are requested before the first is awaited, so no bundle has to wait for the one
  // before it to finish.
  for (const std::string& name : BundlesOf(packageIds)) operations.push_back(AssetBundleManager::LoadAsync(name));
  for (const auto& operation : operations) co_await operation;
  // The caller's action runs before the state changes to Finish.
  onFinishDownload();
  bundles->DownloadingState = AbDownloadingState::Finish;
}

void ABPackagesManager::UnloadABFromPackages(const Packages& packageIds) {
  for (const std::string& name : BundlesOf(packageIds)) {
    AssetBundleManager::UnloadAssetBundle(name);
    // The cached versions go as well, so the next use has to fetch the bundle again.
    BundleCache::ClearAllCachedVersions(name);
  }
}

}  // namespace game
