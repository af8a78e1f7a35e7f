/*
 * Lists the splash screen row's fields; its header only forward-declares SceneIndexEnum.
 */
#include "game/content_data/rows/splash_screen_rows.h"

#include "game/app_core/scenes/scene_model.h"

namespace game {

void SplashScreensEntry::Describe(Fields& fields) { FIELDS(fields, splashscreenid, sceneindexenum, enabled); }

}  // namespace game
