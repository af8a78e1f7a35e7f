#pragma once

#include "game/prelude.h"

namespace game {

// The game's currencies, each named as the backend names it.
NAMED_ENUM(CurrencyTypes, SoftCurrency, HardCurrency, Reputation, EventCurrency, CvCurrency, EventTokens, Max);

// The resources that research costs, in the order of the nodes' cost arrays.
NAMED_ENUM(ResearchResourceType, Stethoscope, Bloodbag, Vaccine, MAX);

// The kind of a prize or of a store item.
NAMED_ENUM(ItemTypeEnum, StaffCard, TrainingItem, ConsumableItem, CurrencyType, ResearchResourceType,
           DirectTrainingCardItem, DepartmentSkin, HospitalSkin, DepartmentInstance, Gacha, DepartmentUnlock, Max);

}  // namespace game
