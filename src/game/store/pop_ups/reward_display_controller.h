#pragma once

#include "engine/base/format.h"
#include "engine/graphics/picture.h"
#include "engine/scene/template.h"
#include "game/prelude.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

// One prize for the prize screen. Its three texts are localization keys.
struct StoreRewardEntry {
  std::string itemName;
  std::string itemDesc;
  std::string itemDetailedDesc;
  std::vector<FormatArg> itemDescParams;
  int itemAmount = 0;
  bool showItemAmount = true;
  std::string imagePath;
  std::string imageBundle;
  std::string iconImagePath;
  std::string iconImageBundle;
  // Shown in place of the picture.
  Template prefabToUse;
  bool useInstance = false;
  bool keepLocalSize = false;
  std::string itemRewardId;
};

// Shows one reward through whichever parts its template has.
class RewardDisplayController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const StoreRewardEntry& rewardData);
  void Init(const std::string& titleKey, const std::string& descriptionKey, const std::string& detailedDescriptionKey,
            const std::string& imagePath, const std::string& imageBundle, const std::string& iconPath,
            const std::string& iconBundle);

 private:
  Ref<Text> _title, _description, _detailedDescription;
  Ref<Image> _image, _icon;
};

}  // namespace game
