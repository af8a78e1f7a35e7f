/*
 * Chooses which picture of a staff type a card shows, starts its asynchronous load and answers
 * whether that load still runs.
 */
#include "game/staff/cards/staff_info_shower.h"

#include "engine/ui/widgets.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/rows/staff_rows.h"

namespace game {

void IStaffInfoShower::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, DisplayLargeCharacterImg, UseAtlas);
  OPTIONAL_FIELDS(fields, CharacterImg);
  fields.Optional("StaffSlotContainer", SlotContainer);
}

bool IStaffInfoShower::IsPictureLoading() const { return Loader && !Loader->IsDone; }

// The row must be set before this runs, since the asset names come from it. Without a CharacterImg
// no load starts here, so nothing is left for IsPictureLoading to report.
void IStaffInfoShower::LoadPicture(Color tint) {
  if (!CharacterImg) return;
  CharacterImg->color = tint;
  Loader = object->GetOrAddComponent<AssetLoaderAsyncOperation>();
  const StaffDataEntry& row = *_staffDataEntry;
  // The large picture wins when both flags are set.
  if (DisplayLargeCharacterImg) {
    Loader->LoadAssetIntoImage(CharacterImg, row.photoassetname, row.photoassetabpackage);
  } else if (UseAtlas) {
    Loader->LoadAssetIntoImage(CharacterImg, row.staffcollectioniconname, row.staffcollectioniconabpackage);
  } else {
    Loader->LoadAssetIntoImage(CharacterImg, row.efficiencyiconassetname, row.efficiencyiconabpackage);
  }
}

}  // namespace game
