#pragma once

#include "engine/ui/widgets.h"
#include "game/content_data/localization/localization_constants.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/staff_enums.h"

namespace game {

class HospitalMainViewController;

// Small steps that the staff screens share. Only this folder's source files include them.
namespace staff_ui {

constexpr TrainingItemTypes kStats[] = {TrainingItemTypes::Skill, TrainingItemTypes::Dedication,
                                        TrainingItemTypes::Empathy};

std::string CategoryName(StaffCategory category, Pluralization form = Pluralization::One);
// "Level 3".
std::string LevelText(int level);
// 0.15 gives "15%".
std::string PercentText(float fraction);

bool IsEventWorldShown();
// Brings the energy of the idle staff up to now.
void UpdateIdleEnergy(const Ref<HospitalMainViewController>& hospital);

}  // namespace staff_ui

}  // namespace game
