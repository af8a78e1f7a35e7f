#pragma once

#include "game/content_data/rows/table_assets.h"

namespace game {

class DataManager;

// Refills DataManager's maps from the table assets that it has loaded. The maps of a missing table stay as they are.
class TableIndexer {
 public:
  explicit TableIndexer(DataManager& data) : _data(data) {}

  // The work is split over two frames.
  void IndexFirstGroup();
  void IndexSecondGroup();

 private:
  // Reads the asset named after the table's type. A missing one is logged under `messageName`, unless that is empty.
  template <class Table>
  std::optional<Table> Find(std::string_view messageName, std::string_view assetName);
  template <class Table>
  void Index(std::string_view messageName);
  template <class Table>
  void Index();

  void Refill(const tables::DepartmentsData& table);
  void Refill(const tables::StaffData& table);
  void Refill(const tables::SeasonalDecorationsData& table);
  void Refill(const tables::MissionsData& table);
  void Refill(const tables::SecondaryMissionsData& table);
  void Refill(const tables::DailyMissionsData& table);
  void Refill(const tables::SecondaryMissionsConfigData& table);
  void Refill(const tables::GrindMissionsData& table);
  void Refill(const tables::NewMissionData& table);
  void Refill(const tables::MissionSeasonsData& table);
  void Refill(const tables::SurgeryMessagesData& table);
  void Refill(const tables::OperationsData& table);
  void Refill(const tables::QteData& table);
  void Refill(const tables::FTUEData& table);
  void Refill(const tables::EfficiencyData& table);
  void Refill(const tables::AudioConfigurationData& table);
  void Refill(const tables::MissionsHighlightData& table);
  void Refill(const tables::PlayerLevelData& table);
  void Refill(const tables::TutorialData& table);
  void Refill(const tables::SocialData& table);
  void Refill(const tables::MovieEpisodesData& table);
  void Refill(const tables::ResearchData& table);
  void Refill(const tables::GameBoostsData& table);
  void Refill(const tables::LoopedEventData& table);
  void Refill(const tables::StaffTrainingEventData& table);
  void RefillOperationBlocks(const RowList<OperationsOpblocksDataEntry>& rows);
  void RefillEventMissions(const RowList<EventMissionDataEntry>& rows);

  DataManager& _data;
  // What the first group read and the second needs again.
  bool _foundStaff = false;
  RowList<DailyMissionDataEntry> _dailyMissions;
};

}  // namespace game
