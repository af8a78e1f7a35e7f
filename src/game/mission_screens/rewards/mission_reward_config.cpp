/*
 * Finds the pictures and prize objects of rewards, and loads those that the table does not hold
 * directly. Initialize starts the loads: bundle assets are written into the table's own entries,
 * skin pictures into a separate store keyed by skin id. The getters read what is there at the
 * moment of the call and wait for nothing, so a lookup made before its load has ended can come
 * back empty. Training cards first go through the design rows to find their item type.
 */
#include "game/mission_screens/rewards/mission_reward_config.h"

#include "game/app_core/util/game_log.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/reward_rows.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"

namespace game {
namespace {

// By skin id.
struct SkinPictures {
  OrderedMap<std::string, PicturePtr> hospital;
  OrderedMap<std::string, PicturePtr> department;
};

// The asset of the last entry with this key.
template <class Key, class Asset, class Wanted>
Asset Lookup(const MissionRewardConfig::Group<Key, Asset>& group, const Wanted& key, int alternative = -1) {
  // The search runs from the back, so of two entries with the same key, say at positions 0 and 4,
  // the one at 4 answers. Null entries are passed over.
  const auto found = std::find_if(group.rbegin(), group.rend(), [&](const auto& entry) {
    // The type of the key picks the field to compare: a string is matched against rewardId, an
    // enum against rewardType. This lets the event groups be searched by id although their entries
    // also carry a reward type.
    if constexpr (std::is_same_v<Wanted, std::string>) {
      return entry && entry->rewardId == key;
    } else {
      return entry && entry->rewardType == key;
    }
  });
  return found != group.rend() ? (*found)->GetAsset(alternative) : Asset();
}

// Nothing is returned or waited for here; the result reaches the caller only through `use`.
template <class T, class Use>
void Fetch(const std::string& name, const std::string& bundle, Use use) {
  Design().StartRoutine(AssetLoaderAsyncOperation::LoadAsset<T>(name, bundle, true, {kNoOwner, use}));
}

template <class Key, class Wanted>
void LoadAssetsThroughAB(const MissionRewardConfig::Group<Key, Wanted>& group) {
  for (const auto& entry : group) {
    if (!entry || !entry->assetSettings.loadThroughABs) continue;
    const MissionRewardConfig::MissionRewardAsset from = entry->assetSettings;
    if constexpr (std::is_same_v<Wanted, PicturePtr>) {
      // The callback shares ownership of the entry and has its own copy of the names, so it does
      // not depend on the group still being there when the load ends.
      Fetch<Picture>(from.assetName, from.assetBundleName, [entry, from](const PicturePtr& picture) {
        // The result is stored even when it is null, so a failed load leaves the entry without a
        // main picture.
        entry->asset = picture;
        if (picture) return;
        GameLog::LogErrorFormat("Invalid object type cast for image. Asset: {0}, bundle {1}", from.assetName,
                                from.assetBundleName);
      });
    } else {
      Fetch<Template>(from.assetName, from.assetBundleName, [entry](const std::shared_ptr<Template>& found) {
        // Unlike a picture, an object that fails to load leaves the entry's asset as it was.
        if (found) entry->asset = *found;
      });
    }
  }
}

// `table` is a pointer to member that selects the hospital or the department map, so one function
// fills both.
template <class Rows>
void LoadSkinPictures(const Rows& rows, OrderedMap<std::string, PicturePtr> SkinPictures::* table) {
  for (const auto& [id, row] : rows) {
    // Both an empty path and the word NONE mean that the skin has no picture; it then gets no
    // entry in the store.
    if (row->materialiconpath.empty() || row->materialiconpath == "NONE") continue;
    Fetch<Picture>(row->materialiconpath, row->materialiconbundle,
                   [id, table](const PicturePtr& picture) { (Slot<SkinPictures>().*table).Set(id, picture); });
  }
}

PicturePtr GetSpriteForTrainingCard(const std::string& typeIdentifier, int alternative) {
  const auto instance = Design().RewardInstancesData.Get(typeIdentifier);
  // The identifier may name a reward instance or a card directly. An instance whose items are "a"
  // and "b" stands for card "a"; with no instance, or one without items, the identifier itself is
  // taken as the card id.
  const std::string& cardId = instance && !instance->itemidarray.empty() ? instance->itemidarray[0] : typeIdentifier;
  if (const auto card = Design().TrainingConfigData.Get(cardId)) {
    return MissionRewardConfig::GetSpriteForTrainingItemType(card->trainingitemtypes, alternative);
  }
  GameLog::LogError("[MissionRewardSpriteConfig] GetSpriteForRewardType: could not find training config for " +
                    typeIdentifier);
  return nullptr;
}

}  // namespace

void MissionRewardConfig::Describe(Fields& fields) {
  FIELDS(fields, _missionRewardPrefabsObjectsGroup, _missionRewardImageGroup, _missionEventRewardsBarObjects,
         _missionEventRewardsPrefabs, _missionRewardTrainingImageGroup, _missionRewardDonationImageGroup);
}

const MissionRewardConfig& MissionRewardConfig::Current() {
  const auto data = DataManager::Instance();
  // The shared fallback instance gives callers a table to search even without the data manager or
  // its asset. Initialize picks its table once, so the asset must be in place before it runs for
  // the loads to reach the entries that later lookups search.
  return data && data->MissionRewardSpriteConfig ? *data->MissionRewardSpriteConfig : Slot<MissionRewardConfig>();
}

void MissionRewardConfig::Initialize() {
  const MissionRewardConfig& config = Current();
  LoadAssetsThroughAB(config._missionRewardPrefabsObjectsGroup);
  LoadAssetsThroughAB(config._missionRewardImageGroup);
  LoadAssetsThroughAB(config._missionEventRewardsBarObjects);
  LoadAssetsThroughAB(config._missionEventRewardsPrefabs);
  LoadAssetsThroughAB(config._missionRewardTrainingImageGroup);
  LoadAssetsThroughAB(config._missionRewardDonationImageGroup);
  LoadSkinPictures(Design().SkinDataDataMap, &SkinPictures::hospital);
  LoadSkinPictures(Design().SkinDepartmentDataMap, &SkinPictures::department);
}

PicturePtr MissionRewardConfig::GetSpriteForRewardType(MissionRewardType type, const std::string& typeIdentifier,
                                                       int alternativeAssetIndex) {
  switch (type) {
    case MissionRewardType::TrainingCardEntry: return GetSpriteForTrainingCard(typeIdentifier, alternativeAssetIndex);
    case MissionRewardType::Max: return nullptr;
    case MissionRewardType::HospitalSkin: return Slot<SkinPictures>().hospital.Get(typeIdentifier);
    case MissionRewardType::DepartmentSkin: return Slot<SkinPictures>().department.Get(typeIdentifier);
    // The identifier plays no part here; the type alone selects the entry.
    default: return Lookup(Current()._missionRewardImageGroup, type, alternativeAssetIndex);
  }
}

PicturePtr MissionRewardConfig::GetSpriteForTrainingItemType(TrainingItemTypes type, int alternativeAssetIndex) {
  return Lookup(Current()._missionRewardTrainingImageGroup, type, alternativeAssetIndex);
}

PicturePtr MissionRewardConfig::GetSpriteForDonationType(DonationTypes type) {
  return Lookup(Current()._missionRewardDonationImageGroup, type);
}

PicturePtr MissionRewardConfig::GetSpriteForHospitalSkin(const SkinDataEntry& hospitalSkinData) {
  // The picture is found only if skinid equals the key of the row in SkinDataDataMap, because the
  // loads store it under that key.
  return GetSpriteForRewardType(MissionRewardType::HospitalSkin, hospitalSkinData.skinid);
}

PicturePtr MissionRewardConfig::GetSpriteForDepartmentSkin(const SkinDepartmentEntry& departmentSkinData) {
  return GetSpriteForRewardType(MissionRewardType::DepartmentSkin, departmentSkinData.departmentskinid);
}

Template MissionRewardConfig::GetPrefabForRewardType(MissionRewardType type) {
  return Lookup(Current()._missionRewardPrefabsObjectsGroup, type);
}

Template MissionRewardConfig::GetPrefabForEventBarRewardId(const std::string& id) {
  return Lookup(Current()._missionEventRewardsBarObjects, id);
}

Template MissionRewardConfig::GetPrefabForEventRewardId(const std::string& id) {
  return Lookup(Current()._missionEventRewardsPrefabs, id);
}

}  // namespace game
