#pragma once

#include "game/app_core/util/game_log.h"
#include "game/maker_sdk/data/player_data.h"

namespace game {

struct NexaroErrorMessage;

// How a collection follows the SDK: it waits for the user data, fills itself and then forwards every update. An SDK
// error, a refused request included, makes it wait and fill again.
class GameDataCollection : public Component {
 public:
  void StartListening();
  void StopListening();
  bool IsDataAvailable() const { return _userDataIsAvailable; }

  virtual void FetchUserData() {}
  virtual void UpdateBalances(const std::string& reason, const PlayerDataUpdatedData& updatedData) {}

  // Whether the last fill was completed.
  bool FetchReady = false;

 protected:
  void OnCreate() override;
  void OnDestroy() override;

  // The positions of the records that pass the text's "field:value" terms (joined by ";"), best match first.
  static std::vector<size_t> SearchRecords(const std::vector<Json>& records, std::string_view searchBox);

 private:
  Routine WaitForUserData();
  void OnUserDataAvailable() { _userDataIsAvailable = true; }
  void OnPlayerDataUpdated(const std::string& reason, const PlayerDataUpdatedData& updatedData);
  void OnVorluGameDataError(const NexaroErrorMessage& errorMessage);
  bool& RequestedUserData();
  std::string CollectionName() const { return TypeName(typeid(*this)); }

  bool _userDataIsAvailable = false;
  bool _forwarding = false;
  RoutineHandle _userDataCoroutine;
};

// Backend records or their wrappers, found by id, by name or by the name of an enumeration value.
template <class T>
class GameDataCollectionHandler : public GameDataCollection {
 public:
  using Pointer = std::shared_ptr<T>;

  // In order of filling.
  const std::vector<Pointer>& Data() const { return _gameDataCollection; }

  // Null, with an error logged, for a key that is absent.
  Pointer Item(std::string_view name) const { return OrLog(Find(name), "Data with name {0} not found...", name); }
  Pointer Item(int id) const { return OrLog(Find(id), "Data with id {0} not found...", id); }
  template <NamedEnum E>
  Pointer Item(E value) const {
    return OrLog(Find(value), "Data with enum {0} not found...", value);
  }

  // These log nothing.
  Pointer Find(std::string_view name) const { return _gameDataByName.Get(name); }
  Pointer Find(int id) const { return _gameDataById.Get(id); }
  template <NamedEnum E>
  Pointer Find(E value) const {
    return Find(EnumName(value));
  }
  template <class Key>
  bool Exists(const Key& key) const {
    return Find(key) != nullptr;
  }
  template <class Key>
  bool Exists(const Key& key, Pointer& record) const {
    return (record = Find(key)) != nullptr;
  }

  // For development: see SearchRecords.
  std::vector<Pointer> Search(std::string_view searchBox) const {
    std::vector<Json> records;
    for (const Pointer& record : _gameDataCollection) {
      if constexpr (requires { record->Data; }) {
        records.push_back(ToJson(*record->Data));
      } else {
        records.push_back(ToJson(*record));
      }
    }
    std::vector<Pointer> result;
    for (const size_t index : SearchRecords(records, searchBox)) result.push_back(_gameDataCollection[index]);
    return result;
  }

 protected:
  void ClearStructures() {
    _gameDataCollection.clear();
    _gameDataById.Clear();
    _gameDataByName.Clear();
  }

  // Answers false, with an error logged, if the id or the name is taken.
  bool Collect(int id, std::string_view name, Pointer record) {
    if (Exists(id) || Exists(name)) {
      GameLog::LogErrorFormat("[BACKEND] Skipping duplicate data with id {0} and name {1}", id, name);
      return false;
    }
    _gameDataById.Add(id, record);
    _gameDataByName.Add(name, record);
    _gameDataCollection.push_back(std::move(record));
    return true;
  }

  // Fills the collection with a wrapper of each record, keeping the wrappers of the ids that it already had.
  template <class Record, class Id, class Name>
  void FillWithWrappers(const std::vector<std::shared_ptr<const Record>>& records, Id id, Name name) {
    const OrderedMap<int, Pointer> previous = std::exchange(_gameDataById, {});
    ClearStructures();
    for (const auto& record : records) {
      Pointer wrapper = previous.Get(*record.*id);
      if (!wrapper) wrapper = std::make_shared<T>();
      if (Collect(*record.*id, *record.*name, wrapper)) wrapper->Wrap(record);
    }
    FetchReady = true;
  }

 private:
  template <class Key>
  static Pointer OrLog(Pointer found, std::string_view format, const Key& key) {
    if (!found) GameLog::LogErrorFormat(format, key);
    return found;
  }

  std::vector<Pointer> _gameDataCollection;
  OrderedMap<int, Pointer> _gameDataById;
  OrderedMap<std::string, Pointer> _gameDataByName;
};

}  // namespace game
