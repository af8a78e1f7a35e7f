#pragma once

#include "engine/ui/text.h"
#include "game/prelude.h"

// Steps on a part of a screen, which do nothing if the scene left the part out.
namespace game {

// Switches an object, or the object of a component.
template <class T>
void ShowPart(const Ref<T>& part, bool shown = true) {
  if (part) part->SetActive(shown);
}

inline void WriteLabel(const Ref<Text>& label, std::string text) {
  if (label) label->SetText(std::move(text));
}

}  // namespace game
