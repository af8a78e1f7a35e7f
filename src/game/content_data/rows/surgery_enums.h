#pragma once

#include "game/prelude.h"

namespace game {

// The category of a surgery.
NAMED_ENUM(OperationTypes, Stitch, Polyp, ObjectRemoval, BoneFix, Tumor, Brain, NONE, MultiTumor, OrganSection, Suction,
           SkullFracture, BrokenRib, Avulsion, SkinBurn, HeartBypass, HalloweenSuction, Mentoplasty, Max);

// The tool actions that are timed against a reference.
NAMED_ENUM(EfficiencyTypes, ScarpelBigCut, ScarpelSmallCut, ScarpelRepelCut, LaserBigWound, LaserSmallWound,
           AntisepticBigWound, AntisepticSmallWound, AntisepticBigCut, AntisepticSmallCut, StitchBigCut, StitchSmallCut,
           PincerMoveToTray, PincerMoveFromTray);

// The camera move with which an operation block starts or ends.
NAMED_ENUM(SurgeryMoveType, None, ZoomInStart, ZoomInEnter, ZoomOutExit, ZoomOutEnd);

}  // namespace game
