#pragma once

#include "game/time_management/items/resources.h"

namespace engine {
class Image;
}  // namespace engine

namespace game::nursery {

class CharacterManager;

// Marks a station that the nurse will visit; the sooner, the larger.
class UICheckmark : public Component {
 public:
  void Show();
  void SetSize(float size, bool animated);
  // Shrinks away.
  void Hide();

  float currentSize = 1;

 private:
  void OnUpdate() override;
  void StopAnimation();
  void PlayResizeAnimation();
  void InternalSetSize(float size);

  float sourceSize = 1, targetSize = 1;
  float time = 0, duration = 0;
  bool deactivateOnComplete = false;
};

// Shows the carried item in the interface.
class UIEquipedResource : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnCreate() override;
  void ShowResource(Resource item);

  Ref<ResourcesIcons> resourceSprites;
  Ref<Image> resourceIcon;
  Ref<CharacterManager> character;
};

}  // namespace game::nursery
