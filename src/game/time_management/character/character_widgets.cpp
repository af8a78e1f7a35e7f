/*
 * Animates the check marks over stations and shows the carried item. A mark's resize runs from a
 * stored start size to a goal in OnUpdate, and a time that has reached the duration means that it
 * is at rest. The item display follows the character's event and hides its icon for an empty hand.
 */
#include "game/time_management/character/character_widgets.h"

#include "engine/ui/image.h"
#include "game/app_core/util/game_log.h"
#include "game/time_management/character/character_manager.h"
#include "game/time_management/widgets/progress.h"

namespace game::nursery {

void UICheckmark::Show() {
  StopAnimation();
  SetActive(true);
}

void UICheckmark::SetSize(float size, bool animated) {
  StopAnimation();
  targetSize = size;
  if (animated) {
    PlayResizeAnimation();
  } else {
    InternalSetSize(size);
  }
}

void UICheckmark::Hide() {
  SetSize(0, true);
  // Set after SetSize, which begins by clearing this flag.
  deactivateOnComplete = true;
}

void UICheckmark::StopAnimation() {
  time = duration = 0;
  deactivateOnComplete = false;
}

void UICheckmark::PlayResizeAnimation() {
  // Starting from the size on show keeps a resize that interrupts another from jumping.
  sourceSize = currentSize;
  time = 0;
  duration = 0.2f;
}

void UICheckmark::InternalSetSize(float size) { object->scale = Vec3(currentSize = size); }

void UICheckmark::OnUpdate() {
  if (time >= duration) return;
  time += Time().delta;
  InternalSetSize(std::lerp(sourceSize, targetSize, Progress(time, duration)));
  if (time >= duration && deactivateOnComplete) SetActive(false);
}

void UIEquipedResource::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, resourceSprites, resourceIcon);
  OPTIONAL_FIELDS(fields, character);
}

void UIEquipedResource::OnCreate() {
  // Without a character the icon simply stays hidden.
  if (character) character->onResourceEquiped.Add(this, &UIEquipedResource::ShowResource);
  ShowResource(Resource::NONE);
}

void UIEquipedResource::ShowResource(Resource item) {
  resourceIcon->SetActive(item != Resource::NONE);
  if (item == Resource::NONE) return;
  resourceIcon->SetPicture(resourceSprites->GetResourceIcon(item));
  if (!resourceIcon->GetPicture()) GameLog::LogError("No Resource icon found for " + EnumName(item));
}

}  // namespace game::nursery
