/*
 * Writes a reward's texts and pictures into the parts of a display template. The overload taking a
 * StoreRewardEntry only unpacks it, and the one taking separate strings does the work, so both
 * give the same result. The amount and description parameters are not used here.
 */
#include "game/store/pop_ups/reward_display_controller.h"

#include "engine/ui/widgets.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/store/store_support.h"

namespace game {

void RewardDisplayController::Describe(Fields& fields) {
  Component::Describe(fields);
  OPTIONAL_FIELDS(fields, _title, _description, _detailedDescription, _image, _icon);
}

void RewardDisplayController::Init(const StoreRewardEntry& rewardData) {
  Init(rewardData.itemName, rewardData.itemDesc, rewardData.itemDetailedDesc, rewardData.imagePath,
       rewardData.imageBundle, rewardData.iconImagePath, rewardData.iconImageBundle);
}

void RewardDisplayController::Init(const std::string& titleKey, const std::string& descriptionKey,
                                   const std::string& detailedDescriptionKey, const std::string& imagePath,
                                   const std::string& imageBundle, const std::string& iconPath,
                                   const std::string& iconBundle) {
  store::WriteTerm(_title, titleKey);
  store::WriteTerm(_description, descriptionKey);
  store::WriteTerm(_detailedDescription, detailedDescriptionKey);
  // Visibility is set both ways, so a display filled again after a reward without a picture shows
  // its image once more.
  ShowPart(_image, !imagePath.empty());
  LoadPicture(_image, imagePath, imageBundle);
  ShowPart(_icon, !iconPath.empty());
  LoadPicture(_icon, iconPath, iconBundle);
}

}  // namespace game
