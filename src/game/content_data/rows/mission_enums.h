#pragma once

#include "game/prelude.h"

namespace game {

// The group of a mission. Completing a Main mission advances its hospital's story.
NAMED_ENUM(GroupType, Main, Secondary, Daily, Event, StaffTrainingEvent, Undefined);

// What an objective or a condition measures.
NAMED_ENUM(ObjectiveFamily, Statistics, Items, Departments, DepartmentsLogic, Staff, Surgeries, Special, MissionStates,
           Conditions, Episodes, SurgeriesNotGrind, DepartmentsFinish, DepartmentsBought, SurgeriesSucceed, Narratives,
           AllMissionStates, DepartmentsFilled, CyclesPerDepartment, CyclesPerDepartmentLogic, StaffInBreakRoom,
           ResearchPercent, ResearchTreeLevel, ResearchActive, Donation, DepartmentsUpgraded, StaffTransfer, TimedEvent,
           HospitalStatistics, Multiparameter, StaffAssignOnDepartment, StaffAssignOnDepartmentLogic, TimeManagement,
           None);

// Local counts from the value at activation; Global takes the value itself.
NAMED_ENUM(ObjectiveAmountType, Local, Global);
NAMED_ENUM(ObjectiveAmountDirection, Up, Down);

// Over means at least the amount, Less at most.
NAMED_ENUM(ConditionDirection, Over, Less);

// What a reward pays.
NAMED_ENUM(MissionRewardType, SoftCurrency, Reputation, ConsumableHypothermy, ConsumableInsurance, ConsumableCampaign,
           TrainingCardEntry, ConsumableEnergyNormal, ConsumableEnergySilver, ConsumableEnergyGold, HardCurrency, Staff,
           EpisodePiece, ResearchResourceStethoscope, ResearchResourceBloodbag, ResearchResourceVaccine,
           EventReputation, DepartmentUnlock, HospitalSkin, DepartmentSkin, CvCurrency, EventTokens, Max, None);

// The kind of picture on a mission's button.
NAMED_ENUM(MissionGraphic, Normal, Operation, Important);

// A step of a highlight sequence that needs special handling.
NAMED_ENUM(SpecialHighlightCase, NONE, StaffOut, StaffIn, Max);

}  // namespace game
