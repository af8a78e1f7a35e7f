#pragma once

#include "engine/scene/template.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/prelude.h"

namespace engine {
class Layout;
}  // namespace engine

namespace game {

class StoreEntryPresenter;
class StoreTab;

// Shows its share of whichever tab is selected.
class StoreTabBasePresenter : public Component {
 public:
  // The cell of one entry.
  struct EntryInstance {
    Ref<Object> Instance;
    Ref<StoreEntryPresenter> Presenter;
    std::shared_ptr<ExtendedEntry> ZeltStoreEntry;
  };

  // The tab displayed last.
  static Ref<StoreTab>& CurrentTab();

  virtual void ResetContent() = 0;
  virtual void DisplayContent(Ref<StoreTab> tab) = 0;
  // A store beneath another one leaves the selected tab to that one.
  bool IsInNewestStore() const;

 protected:
  void OnCreate() override { ResetContent(); }
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override { ResetContent(); }
  static EntryInstance CreateEntryInstance(const std::shared_ptr<ExtendedEntry>& entry, const Template& cell,
                                           Ref<Object> parent);
};

using StoreEntryInstances = std::vector<StoreTabBasePresenter::EntryInstance>;

// The grid of a tab's entries. Cells are made at a tab's first display, and only hidden and shown afterwards.
class StoreTabEntriesPresenter : public StoreTabBasePresenter {
 public:
  static OrderedMap<Ref<StoreTab>, StoreEntryInstances>& EntryInstances();
  static Event<const StoreEntryInstances&>& BeforeEntriesDisplay();
  static Event<const StoreEntryInstances&>& AfterEntriesDisplay();
  static StoreEntryInstances& GetEntriesInstances(Ref<StoreTab> tab) { return EntryInstances().GetOrAdd(tab); }

  void Describe(Fields& fields) override;
  void ResetContent() override;
  void DisplayContent(Ref<StoreTab> tab) override;
  // One centred row of tall cells.
  void SwitchGridLayoutSettingsForGoldenHeartsTab();
  // Two rows that fill the shelves.
  void SwitchGridLayoutSettingsToDefault();

 private:
  Routine DisplayEntries(Ref<StoreTab> tab);
  // Answers whether any cell had to be made.
  bool ShowCellsOf(const Ref<StoreTab>& tab);

  Ref<Object> _tabEntriesPivot;
  Template _storeEntryBasePrefab;
  Ref<Layout> _gridLayoutGroup;
  Vec2 _defaultCell{0};
  Vec2 _singleRowCell{0};
};

// The special offer of the current cycle, beside the grid of a tab that has one.
class StoreTabSpecialEntryPresenter : public StoreTabBasePresenter {
 public:
  void Describe(Fields& fields) override;
  void ResetContent() override;
  void DisplayContent(Ref<StoreTab> tab) override;
  void DisplaySpecialEntry();

  EntryInstance SpecialEntryInstance;

 private:
  void OnEnable() override;
  void OnDisable() override;

  Ref<Object> _specialEntryContainer;
  Ref<Object> _specialEntryPivot;
  Template _specialEntryBasePrefab;
};

}  // namespace game
