#pragma once

#include "engine/base/enum_names.h"

namespace game {

// Where a mission's button leads.
NAMED_ENUM(CallToActionType, Watch, BuildShop, Operate, RecluitmentShop, HardCurrencyShop, ItemShop, Manage,
           CollectReward, OperateScreen, MissionStates, Info, FBLoginInfo, StaffCollection, EpisodePiecePopUp, Research,
           Grind, CollectFail, Donation, GoToEventWorld, SocialMission, UpgradeShop, StaffTransfer, TimedEvent,
           TimeManagement, Max);

// The objective ids of the families Special, Donation and Conditions.
NAMED_ENUM(SpecialTypes, DocSironaInOpRoom, DocMilesInExRoom, ParaJamesInAmbRoom, HasDocMiles, HasParaJames, FBLogin,
           NurseDakshaInReception, NurseBarryInBreakRoom, Max);
NAMED_ENUM(DonationTypes, SoftCurrency, HardCurrency, Stethoscope, Bloodbag, Vaccine, Max);
NAMED_ENUM(ConditionTypes, FailedLastOperation, SucceedLastOperation, Max);

}  // namespace game
