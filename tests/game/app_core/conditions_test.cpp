/*
 * Checks how JSON is read into conditions, what those evaluate to, which message a malformed
 * description is refused with, and how a game configuration is chosen by environment. The fixture
 * registers a data source factory in a registry and builds one reader on that registry. The tests
 * use the reader directly or through ReadConfig, which passes it on for the conditions nested in a
 * configuration.
 */
#include "game/app_core/conditions/conditions.h"

#include "game/app_core/startup/vorlu_game_config.h"

namespace game {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::ThrowsMessage;

class ConditionsTest : public testing::Test {
 protected:
  // The reader is already built when this body runs, so the factory can reach it only through the
  // shared registry.
  ConditionsTest() { registry->Register(std::make_shared<Conditions::DataSourceFactory>()); }
  std::shared_ptr<VorluGameConfig> ReadConfig(std::string_view text) {
    return VorluGameConfig::Read(text, ServerEnvironments::PROD1, reader);
  }

  Slots slots;
  std::shared_ptr<Utilities::DIContainer> registry = std::make_shared<Utilities::DIContainer>();
  // Must stay below registry, which it is initialised from.
  Conditions::ConditionFactory reader{registry};
};

TEST_F(ConditionsTest, Evaluates) {
  // An empty list is false, which makes its negation true. Two operators in one object must both
  // hold: or gives true, and gives false, the result is false. Dividing by 0 gives 0. Division
  // drops the fraction towards 0: -7 / 2 is -3, which is not below -3, while rounding down to -4
  // would be. In the last case the const entry does not decide, because type is present.
  const std::pair<const char*, bool> cases[] = {
      {R"([])", false},
      {R"({"or": []})", false},
      {R"({"not": []})", true},
      {R"({"or": [{"const": true}], "and": [{"const": true}, {"const": false}]})", false},
      {R"({"==": [{"-": [10, 3]}, 7]})", true},
      {R"({"==": [{"/": [7, 0]}, 0]})", true},
      {R"({"<": [{"/": [-7, 2]}, -3]})", false},
      {R"({"==": [{"/": [-2147483648, -1]}, {"+": [2147483647, 1]}]})", true},
      {R"({"type": "missionStatus", "missionId": "M1", "state": "Dormant", "const": true})", false},
  };
  for (const auto& [text, expected] : cases)
    EXPECT_EQ(reader.Deserialize(Json::Parse(text))->Evaluate(), expected) << text;
}

TEST_F(ConditionsTest, RefusesWhatIsMalformed) {
  // A bare string among the operands names an operation or a data source: "+" is recognised and
  // fails on its missing operands, while "beds" is refused as an unknown type.
  const std::pair<const char*, const char*> cases[] = {
      {R"(true)", "Required object."},
      {R"(3)", "Not supported serialization format."},
      {R"({"x": 1})", R"(Invalid condition description: {"x":1}.)"},
      {R"({"type": "weather"})", "Not supported condition type: 'weather'."},
      {R"({"type": "missionStatus", "missionId": "M1"})", "state"},
      {R"({"and": 1})", "Argument is not a conditions list: 1."},
      {R"({"const": 1})", "Required boolean type."},
      {R"({">": [1]})", "Math compare require array with two data sources."},
      {R"({">": ["+", 1]})", "Math add operation require array with two data sources."},
      {R"({">": ["beds", 1]})", "Not supported data source type: beds."},
      {R"({">": [{"departments": {"departmentType": "ward"}}, 1]})", "Invalid department type: ward"},
      {R"({">": [{"departments": {"hospitalId": 4}}, 1]})", "Required argument is not a string: 4."},
  };
  for (const auto& [text, message] : cases) {
    EXPECT_THAT([&] { reader.Deserialize(Json::Parse(text)); }, ThrowsMessage<FormatError>(HasSubstr(message))) << text;
  }
}

TEST_F(ConditionsTest, TheConfigurationIsTheRunningEnvironments) {
  // A text without a "prod" section gives null instead of an error, even when it describes other
  // environments.
  EXPECT_EQ(ReadConfig(""), nullptr);
  EXPECT_EQ(ReadConfig(R"({"dev": {}, "staging": {}})"), nullptr);

  const auto config =
      ReadConfig(R"({"prod": {"abversion": "7", "tutorialConfigs": [{"lockCondition": {"const": true}}]}})");
  EXPECT_EQ(config->abVersion, "7");
  EXPECT_TRUE(config->tutorialConfigs.at(0).lockCondition->Evaluate());
  // The error from the nested condition must keep its own message and also name the field it was
  // found in.
  EXPECT_THAT([&] { ReadConfig(R"({"prod": {"tutorialConfigs": [{"lockCondition": true}]}})"); },
              ThrowsMessage<FormatError>(AllOf(HasSubstr("lockCondition"), HasSubstr("Required object."))));
}

}  // namespace
}  // namespace game
