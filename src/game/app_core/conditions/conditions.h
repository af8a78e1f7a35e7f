#pragma once

#include "game/app_core/events/di_container.h"
#include "game/prelude.h"

// Conditions over the player's state, which the remote configuration writes in JSON:
//
//   {"and": [{">=": ["playerLevel", 5]}, {"not": {"type": "missionStatus", "missionId": "M1", "state": "Completed"}}]}
//
// Values are read afresh at each evaluation. The readers throw FormatError.
namespace game::Conditions {

class ICondition {
 public:
  virtual ~ICondition() = default;
  virtual bool Evaluate() const = 0;
};

// A whole number that a condition compares.
class IIntDataSource {
 public:
  virtual ~IIntDataSource() = default;
  virtual int GetValue() const = 0;
};

inline bool SafeEvaluate(const std::shared_ptr<ICondition>& condition, bool defaultValue) {
  return condition ? condition->Evaluate() : defaultValue;
}

// Reads a constant, "playerLevel", "departments", or "+", "-", "*" or "/" of two other sources.
class DataSourceFactory : public Utilities::IService {
 public:
  std::shared_ptr<IIntDataSource> Deserialize(const Json& data) const;

 private:
  std::shared_ptr<IIntDataSource> Build(const std::string& name, const Json& value) const;
};

// Reads a condition. It finds the data-source reader in the registry when it first needs it.
class ConditionFactory : public Utilities::IService {
 public:
  explicit ConditionFactory(std::weak_ptr<Utilities::IDIContainer> diContainer)
      : _diContainer(std::move(diContainer)) {}
  std::shared_ptr<ICondition> Deserialize(const Json& data);

 private:
  std::vector<std::shared_ptr<ICondition>> ReadList(const Json& data);
  std::shared_ptr<ICondition> ReadComparison(const Json& data);

  std::weak_ptr<Utilities::IDIContainer> _diContainer;
  std::shared_ptr<DataSourceFactory> _dataSourceFactory;
};

// Reads records whose members may be conditions.
struct ConditionContext : FieldContext {
  explicit ConditionContext(ConditionFactory& reader) : factory(reader) {}
  ConditionFactory& factory;
};

}  // namespace game::Conditions

// A condition can only be read, and only with a ConditionContext.
template <>
struct engine::Codec<std::shared_ptr<game::Conditions::ICondition>> {
  static void Read(const Json& json, std::shared_ptr<game::Conditions::ICondition>& value, FieldContext& context) {
    value = dynamic_cast<game::Conditions::ConditionContext&>(context).factory.Deserialize(json);
  }
  static Json Write(const std::shared_ptr<game::Conditions::ICondition>&, FieldContext&) {
    throw std::logic_error("Writing a condition is not supported.");
  }
};
