#pragma once

#include "game/content_data/rows/rows_fwd.h"
#include "game/prelude.h"

namespace engine {
class Canvas;
class Image;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;
struct ProfileStaffData;

// A card that shows one staff type, as the staff lists see it.
class IStaffInfoShower : public Component {
 public:
  void Describe(Fields& fields) override;

  // With a `mainCanvas` the card hides itself while it is off screen.
  virtual void SetStaffInfo(int staffId, RowPtr<StaffDataEntry> staffData, bool isStaffOwned,
                            bool useEditModeHUDForEnergy = false, Ref<Canvas> mainCanvas = nullptr,
                            bool setHighlightID = false) = 0;
  // A load that failed is over too.
  bool IsPictureLoading() const;

  // Null for a staff type that the player does not own.
  std::shared_ptr<ProfileStaffData> ProfileData;
  // Switched off while the card is out of view.
  Ref<Canvas> RenderCanvas;
  Ref<AssetLoaderAsyncOperation> Loader;
  // What a list orders, shows and hides.
  Ref<Object> SlotContainer;

 protected:
  void LoadPicture(Color tint);

  RowPtr<StaffDataEntry> _staffDataEntry;

 private:
  Ref<Image> CharacterImg;
  bool DisplayLargeCharacterImg = true;
  bool UseAtlas = false;
};

}  // namespace game
