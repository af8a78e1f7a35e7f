/*
 * Builds a row of pictures that leads from the steps of a recipe to the finished item. `Init`
 * finds the recipe and lays out the cells, `OnUpdate` fits the background to the row and keeps the
 * sunburst on the last cell, and the end of the unfolding sets off the cells one by one.
 * `finalSunburstTarget` also marks that a row exists, so `Clean` resets it before the cells are
 * destroyed.
 */
#include "game/time_management/pop_ups/recipe_popup.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/game_log.h"

namespace game::nursery {

void TimeManagementRecipePopup::Describe(Fields& fields) {
  ScalingPanel::Describe(fields);
  FIELDS(fields, resourcePath, message, bonusMarginWidth, background, recipePathObjectPrefab, creationPath, arrowImage,
         equalSign, finalSunburst, resourceImage, resultSprites);
  METHODS(fields, OnClose);
}

void TimeManagementRecipePopup::Init(const std::string& resourceId) {
  const Resource resource = resultSprites->GetResourceFromString(resourceId);
  SetResourcePath(resource);
  resourceImage->SetPicture(resultSprites->GetResourceIcon(resource));
  // The id is part of the translation key, so it has to match the localisation table as well as
  // the resource's name.
  message->SetText(TryTranslate("minigame/recipeCardTitle").value_or("HOW TO MAKE") + " " +
                   TryTranslate("minigame/action_" + resourceId).value_or("ActionName"));
}

void TimeManagementRecipePopup::SetResourcePath(Resource resource) {
  Clean();
  const auto entry = std::ranges::find(resourcePath, resource, &ResourcePath::resourceId);
  if (entry == resourcePath.end()) {
    // An item without a recipe still gets its result cell below, which gives the sunburst a
    // target.
    GameLog::LogErrorFormat("No recipe card for {0}", resource);
  } else {
    for (const PicturePtr& step : entry->processingPath) {
      // An arrow goes before each step but the first, which relies on `Clean` having emptied the
      // row. Two steps give step, arrow, step, equal sign and result: five cells.
      if (creationPath->object->ChildCount() > 0) AddCreationPath(arrowImage);
      AddCreationPath(step);
    }
    AddCreationPath(equalSign);
  }
  finalSunburstTarget = RectOf(AddCreationPath(resultSprites->GetResourceIcon(resource)));
  finalSunburst->object->scale = {0.4f, 0.4f, 1};
}

Ref<Object> TimeManagementRecipePopup::AddCreationPath(const PicturePtr& sprite) {
  const Ref<Object> cell = Instantiate(recipePathObjectPrefab, creationPath->object);
  // The prefab's first child must carry the image.
  const auto image = cell->Child(0)->GetComponent<Image>();
  image->SetPicture(sprite);
  // Without a picture there is no size to copy, so the cell keeps the prefab's.
  if (!sprite) return cell;
  image->SetNativeSize();
  RectOf(cell)->SetSize(sprite->Size());
  return cell;
}

void TimeManagementRecipePopup::OnClose() {
  // A press while the card is still moving is ignored, as it would restart the hide curve.
  if (!IsAnimating()) Close();
}

void TimeManagementRecipePopup::OnUpdate() {
  ScalingPanel::OnUpdate();
  if (!finalSunburstTarget) return;
  const float width = creationPath->Width() + static_cast<float>(bonusMarginWidth);
  if (background->Width() != width) background->SetWidth(width);
  // While the card is folded flat, nothing inside it has a place of its own.
  if (background->object->WorldScale().x > 0) finalSunburst->SetWorldPosition(finalSunburstTarget->WorldCenter());
}

void TimeManagementRecipePopup::OnAnimationEnded(bool open) {
  if (open) StartAnimations();
}

void TimeManagementRecipePopup::StartAnimations() {
  float delay = 0.1f;
  // The cells start 0.3 seconds apart, at 0.1, 0.4, 0.7 and so on. In a row of five the last one
  // starts at 1.3.
  for (const auto& cell : creationPath->object->Children()) {
    StartRoutine(DelayAnimation(delay, cell->GetComponentInChildren<Animator>()));
    delay += 0.3f;
  }
}

Routine TimeManagementRecipePopup::DelayAnimation(float time, Ref<Animator> animator) {
  co_await WaitSeconds(time);
  // Tested after the wait, because the card may have closed and destroyed its cells in the
  // meantime.
  if (animator) animator->SetTrigger("StartAnim");
}

void TimeManagementRecipePopup::Clean() {
  finalSunburstTarget = nullptr;
  creationPath->object->DestroyChildren();
}

void TimeManagementRecipePopup::OnHidden() {
  // The base raises the close action, which may fill the card again through `Init`. Cleaning after
  // that would wipe out the new row.
  Clean();
  ScalingPanel::OnHidden();
}

}  // namespace game::nursery
