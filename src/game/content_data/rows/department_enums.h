#pragma once

#include "game/prelude.h"

namespace game {

// The kinds of room. The names are also the middle part of the backend's item names.
NAMED_ENUM(DepartmentType, NONE, AMBULANCE_DEPT, EXAMINATION_ROOM, OPERATING_ROOM, WARD, PHARMACY, EMPTY, COVERED,
           RECEPTION, MRI, BREAK_ROOM, EXPANSION_FLOOR, ICU, CLEAN_ROOM, EMERGENCY_ROOM, RESEARCH_DEPT, BEACH_RECEPTION,
           BEACH_COVERED = 18, BEACH_OPERATING_ROOM = 20, BEACH_WARD, BEACH_EXAMINATION_ROOM, BEACH_MRI,
           BEACH_AMBULANCE_DEPT, BEACH_PHARMACY, BEACH_BREAK_ROOM, BEACH_EXPANSION_FLOOR, BEACH_EMERGENCY_ROOM,
           BEACH_ICU, BEACH_CLEAN_ROOM, BEACH_RESEARCH_DEPT, PLASTIC_SURGERY_ROOM, BEACH_PLASTIC_SURGERY_ROOM, MAX);

// Chooses a department's room behaviour and its per-level table.
NAMED_ENUM(DepartmentLogicType, None, PatientGenerator, CashGenerator, SecondaryCashGenerator, CashLimiter,
           EnergyRegenerator, ContentUnlocker, Research, ExpansionFloor, Max);

// The grid columns, counted from 0 within a floor, in which an asset variation applies.
NAMED_ENUM(DepartmentPlaceToUse, All, Even, Odd);

// The hospital-wide bonuses that a department's perk levels grant.
NAMED_ENUM(GamePerks, None, LowerDepartmentBuildCost, LowerDepartmentBuildTime, HigherPatientHealth, LowerMissionEnergy,
           LowerMissionTimes, ChanceFindGoldStaffMember, SupplyDiscount, DoublePatientDischargeChance,
           AdditionalEnergyOnSupplies, FreePurchase);

// The kind of room that a timed boost speeds up.
NAMED_ENUM(GameBoostType, PatientsGenerator, Beds, BreakRoomEnergyRegen);

}  // namespace game
