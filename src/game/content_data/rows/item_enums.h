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

// The kinds of consumable as bit flags, each named as its backend item. ActivableDuringTime joins the timed ones.
NAMED_ENUM(ConsumableType, Hypothermy = 1, Insurance = 2, Campaign = 4, TrainingCardBox = 8, EnergyNormal = 16,
           EnergySilver = 32, EnergyGold = 64, Research_Bloodbag = 128, Research_Stethoscope = 256,
           Research_Vaccine = 512, BuilderConsumable = 1024, ActivableDuringTime = 1030, Dedication = 2048,
           Skill = 4096, Empathy = 8192, Max = 16384);

}  // namespace game
