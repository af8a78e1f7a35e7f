#pragma once

#include "game/content_data/bundles/asset_bundle_manager.h"
#include "game/content_data/rows/package_rows.h"
#include "game/content_data/rows/rows_fwd.h"

namespace game {

// Sizes packages of bundles, asks the player before a large download, and downloads them.
class ABPackagesManager : public Singleton<ABPackagesManager> {
 public:
  using Packages = std::vector<std::string>;

  struct Constants {
    static constexpr const char* ConfigurationAB = "ConfigurationAB";
    static constexpr const char* HospitalAB = "HospitalAB";
    static constexpr const char* OnEventAB = "OnEventAB";
    static constexpr const char* OnEventDeparmentsAB = "OnEventDeparmentsAB";
    static constexpr const char* OnEventTutorialAB = "OnEventTutorialAB";
    static constexpr const char* OnEventUIAB = "OnEventUIAB";
    static constexpr const char* OnEventRewardInfoAB = "OnEventRewardInfoAB";
    static Packages EventPackages() {
      return {OnEventAB, OnEventDeparmentsAB, OnEventTutorialAB, OnEventUIAB, OnEventRewardInfoAB};
    }
  };

  void Describe(Fields& fields) override;

  // Forgets what was measured and what the player accepted.
  void Reset();
  Routine CalculateAllPackagesSize(bool refreshPersistentData);
  // Reports the bytes still to fetch, which are 0 for an accepted package.
  Routine CalculatePackageSize(std::string packageId, Event<int64_t> onSizeFound, bool refreshPersistentData = false);

  // Runs exactly one of the actions. The player is asked only above the general value MinDownloadABAsk.
  Routine AskForDownloadAssetBundlePackage(Packages packageIds, std::string descKey, Action onAccept, Action onDecline);
  Routine AskForDownloadAssetBundlePackage(std::string packageId, std::string descKey, Action onAccept,
                                           Action onDecline);
  // The question itself; with `showOptOut` a refusal must be confirmed.
  Routine AskForDownloadAssetBundle(Packages packageIds, std::string descKey, std::string downloadSize, Action onAccept,
                                    Action onDecline, bool showOptOut);
  void UpdatePackageAceptanceCheck(const Packages& packageIds, bool acceptance);

  // Finishes even if a bundle fails.
  Routine DownloadAssetBundlesFromPackage(Packages packageIds, AbType abType, int currentStep, int totalSteps,
                                          Action onFinishDownload = {});
  Routine DownloadAssetBundlesFromPackage(std::string packageId, AbType abType, int currentStep, int totalSteps,
                                          Action onFinishDownload = {});
  void UnloadABFromPackages(const Packages& packageIds);

  OrderedMap<std::string, RowPtr<ABPackagesEntry>> ABPackagesDataMap;

 protected:
  void OnAwake() override;

 private:
  // The full names of the bundles of the packages that have a row.
  std::vector<std::string> BundlesOf(const Packages& packageIds) const;

  std::string abPackagesData = "tables/ABPackagesData";  // A built-in table.
  OrderedMap<std::string, int64_t> ABPackagesSize;
  std::set<std::string> packagesAceptance;
  std::set<std::string> packagesOnCache;
};

}  // namespace game
