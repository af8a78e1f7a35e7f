/*
 * Each time it is enabled, puts the picture of the active hospital's current disaster on its own
 * image, which stays unchanged if there is no disaster or picture.
 */
#include "game/mission_screens/disasters/disaster_picture.h"

#include "engine/ui/image.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/missions/disasters/disaster_manager.h"
#include "game/profile/records/mission_records.h"

namespace game {

void DisasterPicture::OnEnable() {
  const auto disaster = DisasterManager::Instance()->currentHospitalDisasters.Get(ActiveHospitalId());
  if (!disaster) return;
  if (auto picture = Picture::Find("disasters/" + disaster->id)) GetComponent<Image>()->SetPicture(picture);
}

}  // namespace game
