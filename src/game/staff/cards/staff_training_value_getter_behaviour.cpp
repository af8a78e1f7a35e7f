/*
 * Fills two labels with the level and the boost of one stat for a staff type, taking the level
 * from the player's record or, without one, from the type's base level.
 */
#include "game/staff/cards/staff_training_value_getter_behaviour.h"

#include "engine/base/format.h"
#include "game/app_core/util/game_log.h"
#include "game/app_core/widgets/optional_parts.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/staff_support.h"

namespace game {

using namespace staff_ui;

void StaffTrainingValueGetterBehaviour::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, boostValue, trainingStat);
  OPTIONAL_FIELDS(fields, levelValue);
}

void StaffTrainingValueGetterBehaviour::Init(const std::string& staffConfigurationId) {
  const auto row = StaffHelper::GetStaffData(staffConfigurationId);
  // An unknown id is logged and both labels keep their text.
  if (!row) return GameLog::LogError("Couldn't find staff config data for id '" + staffConfigurationId + "'.");

  const auto owned = StaffHelper::GetProfileStaffData(staffConfigurationId);
  const int level =
      owned ? owned->getCurrentLevelForTrainingStat(row, trainingStat) : StaffHelper::BaseLevel(*row, trainingStat);
  const float boost = Design().getTrainingStatBoostForLevel(*row, trainingStat, level);
  WriteLabel(levelValue, std::to_string(level));
  // Dedication is shown as an amount on top of the type's base energy: a boost of 5 with an
  // energybase of 20 gives 25. The other stats show the bare boost as a percentage.
  WriteLabel(boostValue, trainingStat == TrainingItemTypes::Dedication ? FormatNumber(boost + row->energybase)
                                                                       : PercentText(boost));
}

}  // namespace game
