#pragma once

#include "game/content_data/rows/staff_enums.h"

namespace engine {
class Text;
}  // namespace engine

namespace game {

// A pair of labels that show one stat's level and boost for a staff type, owned or not.
class StaffTrainingValueGetterBehaviour : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::string& staffConfigurationId);

 private:
  Ref<Text> levelValue;
  Ref<Text> boostValue;
  TrainingItemTypes trainingStat = TrainingItemTypes::Max;
};

}  // namespace game
