/*
 * Declares the table that maps reward types, training items, donations and event reward ids to
 * assets, with static lookups over one current instance. Entries carry both a string id and an
 * enum key, so one template serves both ways of searching. Loaded assets are written back into the
 * entries, which is why Initialize has to come before lookups that rely on bundles.
 */
#pragma once

#include "engine/graphics/picture.h"
#include "game/content_data/rows/mission_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "game/content_data/rows/staff_enums.h"
#include "game/missions/objectives/call_to_action_type.h"

namespace game {

// The picture and the prize object of every reward kind: the table asset "MissionRewardSpriteConfig". Lookups answer
// none for what it lacks. An alternative index of -1 gives the main picture.
class MissionRewardConfig {
 public:
  // Where an asset is fetched from, if the table does not name it directly.
  struct MissionRewardAsset {
    void Describe(Fields& fields) { FIELDS(fields, assetName, assetBundleName, loadThroughABs); }
    std::string assetName;
    std::string assetBundleName;
    // Initialize skips entries without this flag, and their two names are then not used.
    bool loadThroughABs = false;
  };

  template <class Key, class Asset>
  struct RewardIdentifier {
    void Describe(Fields& fields) { FIELDS(fields, rewardId, rewardType, asset, assetSettings, alternativeAssets); }
    Asset GetAsset(int alternativeAssetIndex) const {
      // A negative index, one past the end and one that hits an empty slot all fall back to the
      // main asset. With two alternatives, index 1 gives the second and index 2 the main asset.
      const bool hasAlternative = alternativeAssetIndex >= 0 && alternativeAssetIndex < std::ssize(alternativeAssets) &&
                                  alternativeAssets[alternativeAssetIndex];
      return hasAlternative ? alternativeAssets[alternativeAssetIndex] : asset;
    }

    std::string rewardId;
    Key rewardType{};
    // Replaced by the loaded asset when assetSettings asks for a load.
    Asset asset;
    MissionRewardAsset assetSettings;
    std::vector<Asset> alternativeAssets;
  };
  // Entries are shared so that a pending load can keep its entry alive. A null entry is allowed;
  // searches and loads skip it.
  template <class Key, class Asset>
  using Group = std::vector<std::shared_ptr<RewardIdentifier<Key, Asset>>>;

  void Describe(Fields& fields);
  // Fetches the assets that lie in bundles, and the skins' pictures.
  static void Initialize();

  static PicturePtr GetSpriteForRewardType(MissionRewardType type, const std::string& typeIdentifier = {},
                                           int alternativeAssetIndex = -1);
  static PicturePtr GetSpriteForTrainingItemType(TrainingItemTypes type, int alternativeAssetIndex = -1);
  static PicturePtr GetSpriteForDonationType(DonationTypes type);
  static PicturePtr GetSpriteForHospitalSkin(const SkinDataEntry& hospitalSkinData);
  static PicturePtr GetSpriteForDepartmentSkin(const SkinDepartmentEntry& departmentSkinData);

  static Template GetPrefabForRewardType(MissionRewardType type);
  static Template GetPrefabForEventBarRewardId(const std::string& id);
  static Template GetPrefabForEventRewardId(const std::string& id);
  // This does the full lookup, so an entry whose asset is still empty counts as absent.
  static bool ExistsPrefabForRewardType(MissionRewardType type) { return bool(GetPrefabForRewardType(type)); }
  static bool ExistsPrefabForEventBarRewardId(const std::string& id) { return bool(GetPrefabForEventBarRewardId(id)); }
  static bool ExistsPrefabForEventRewardId(const std::string& id) { return bool(GetPrefabForEventRewardId(id)); }

 private:
  static const MissionRewardConfig& Current();

  Group<MissionRewardType, Template> _missionRewardPrefabsObjectsGroup;
  Group<MissionRewardType, PicturePtr> _missionRewardImageGroup;
  // This group and the next are searched by rewardId, not by the enum that their type names.
  Group<MissionRewardType, Template> _missionEventRewardsBarObjects;
  Group<MissionRewardType, Template> _missionEventRewardsPrefabs;
  Group<TrainingItemTypes, PicturePtr> _missionRewardTrainingImageGroup;
  Group<DonationTypes, PicturePtr> _missionRewardDonationImageGroup;
};

}  // namespace game
