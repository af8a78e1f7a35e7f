/*
 * Declares the recipe card together with the table of recipes it draws from. `Init` builds the
 * row, `Show` unfolds the card, and the row is removed once the card is hidden.
 */
#pragma once

#include "game/time_management/items/resources.h"
#include "game/time_management/pop_ups/scaling_panel.h"

namespace engine {
class Animator;
class Image;
class RectTransform;
class Text;
}  // namespace engine

namespace game::nursery {

// The card that shows how an item is made.
class TimeManagementRecipePopup : public ScalingPanel {
 public:
  // An entry of the table: an item and the pictures of its steps in order. Arrows and the equal
  // sign are left out, as `SetResourcePath` adds them.
  struct ResourcePath {
    void Describe(Fields& fields) { FIELDS(fields, resourceId, processingPath); }

    Resource resourceId = Resource::NONE;
    std::vector<PicturePtr> processingPath;
  };

  void Describe(Fields& fields) override;
  // Takes the name of a `Resource`.
  void Init(const std::string& resourceId);
  void Show() { StartShowing(); }
  void Close() { StartHiding(); }
  // Unlike `Close`, does nothing during an animation.
  void OnClose();

 private:
  void OnUpdate() override;
  void OnAnimationEnded(bool open) override;
  void OnHidden() override;
  void SetResourcePath(Resource resource);
  Ref<Object> AddCreationPath(const PicturePtr& sprite);
  void StartAnimations();
  Routine DelayAnimation(float time, Ref<Animator> animator);
  void Clean();

  std::vector<ResourcePath> resourcePath;
  Ref<Text> message;
  // Added to the row's width to get the background's: 400 and 60 give 460.
  int bonusMarginWidth = 0;
  Ref<RectTransform> background, creationPath, finalSunburst, finalSunburstTarget;
  Template recipePathObjectPrefab;
  PicturePtr arrowImage, equalSign;
  Ref<Image> resourceImage;
  Ref<ResourcesIcons> resultSprites;
};

}  // namespace game::nursery
