#pragma once

#include "engine/base/date_time.h"
#include "game/prelude.h"

namespace game {

// A development aid that keeps every analytics call, and can write the calls to a file and read them back.
// Its component switches recording off, so the game records nothing outside a development run.
class AnalyticsRecorder : public Component {
 public:
  // One call of a core analytics operation.
  struct Record {
    // The arguments and "Timestamp".
    Json ToJson() const;
    // Makes the call again.
    void TriggerStoredEvent() const;

    std::string kind;
    Json arguments;
    DateTime Timestamp;
  };

  static bool& Recording();
  // By kind, such as "TrackLevelStart", in order of creation.
  static OrderedMap<std::string, std::vector<Record>>& AllRecords();
  static std::vector<Record> GetRecords(const std::string& kind);
  // Files a record, if recording is on.
  static void Add(const std::string& kind, Json arguments);
  static void SaveRecordsToFile();
  static void LoadRecordsFromFile();

  void Describe(Fields& fields) override;

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnAppQuit() override;
  Routine LoadOnceInitialized();

  bool _loadOnStart = false;
  bool _saveOnQuit = false;
};

}  // namespace game
