#pragma once

#include "game/app_core/events/logger_holder.h"

namespace game::Utilities {

// Base of everything a service registry can hold.
class IService {
 public:
  virtual ~IService() = default;
};

using Service = std::shared_ptr<IService>;

// A type that services are declared for or looked up by.
struct ServiceType {
  template <class T>
  static ServiceType Of() {
    return {FullTypeName(typeid(T)),
            [](const IService& service) { return dynamic_cast<const T*>(&service) != nullptr; }};
  }

  std::string name;
  bool (*matches)(const IService&);
};

// The lookup side of a service registry. The Get forms throw when they find nothing.
class IDIContainer {
 public:
  virtual ~IDIContainer() = default;

  virtual bool IsTypeRegistered(const ServiceType& type) const = 0;
  virtual Service Find(const ServiceType& type) = 0;
  virtual Service Find(const ServiceType& type, const std::string& name) = 0;
  virtual void FindAll(const ServiceType& type, std::vector<Service>& output) = 0;
  virtual void FindAll(const ServiceType& type, const std::string& name, std::vector<Service>& output) = 0;

  template <class T, class... Name>
  std::shared_ptr<T> TryGet(const Name&... name) {
    return std::dynamic_pointer_cast<T>(Find(ServiceType::Of<T>(), name...));
  }

  template <class T, class... Name>
  std::vector<std::shared_ptr<T>> TryGetAll(const Name&... name) {
    std::vector<Service> found;
    FindAll(ServiceType::Of<T>(), name..., found);
    std::vector<std::shared_ptr<T>> typed;
    for (const Service& service : found) typed.push_back(std::dynamic_pointer_cast<T>(service));
    return typed;
  }

  template <class T, class... Name>
  std::shared_ptr<T> Get(const Name&... name) {
    auto service = TryGet<T>(name...);
    if (!service) ThrowMissing(ServiceType::Of<T>(), name...);
    return service;
  }

  template <class T, class... Name>
  std::vector<std::shared_ptr<T>> GetAll(const Name&... name) {
    auto services = TryGetAll<T>(name...);
    if (services.empty()) ThrowMissing(ServiceType::Of<T>(), name...);
    return services;
  }

 protected:
  [[noreturn]] static void ThrowMissing(const ServiceType& type);
  [[noreturn]] static void ThrowMissing(const ServiceType& type, const std::string& name);
};

// Holds shared services, found by type and optionally by name, here or in a parent registry.
class DIContainer : public IDIContainer, public LoggerHolder {
 public:
  DIContainer() : LoggerHolder("DIContainer") {}
  explicit DIContainer(std::shared_ptr<IDIContainer> parent);

  void Register(const Service& component);
  void Register(const Service& component, const std::vector<ServiceType>& asTypes);
  void Register(const Service& component, const std::string& name);
  void Register(const Service& component, const std::string& name, const std::vector<ServiceType>& asTypes);
  void Unregister(const Service& component);
  void Unregister(const Service& component, const std::string& name);
  void Cleanup();

  bool IsTypeRegistered(const ServiceType& type) const override;
  Service Find(const ServiceType& type) override;
  Service Find(const ServiceType& type, const std::string& name) override;
  void FindAll(const ServiceType& type, std::vector<Service>& output) override;
  void FindAll(const ServiceType& type, const std::string& name, std::vector<Service>& output) override;

 private:
  std::shared_ptr<IDIContainer> _parent;
  // These two hold both what was declared for a type and what an earlier lookup found for it.
  std::map<std::string, Service> _componentsByTypeName;
  std::map<std::pair<std::string, std::string>, Service> _componentsByTypeNameAndName;
  std::vector<Service> _components;
  std::map<std::string, std::vector<Service>> _componentsByName;
};

}  // namespace game::Utilities
