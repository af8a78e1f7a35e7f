#pragma once

#include "engine/scene/template.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/prelude.h"

namespace engine {
class CanvasGroup;
class Image;
class Text;
class Toggle;
}  // namespace engine

namespace game {

// The button of one shop tab.
class StoreTab : public Component {
 public:
  static Event<Ref<StoreTab>>& OnStoreTabSelected();

  void Describe(Fields& fields) override;
  // Hides the button unless the tab is on offer.
  void Initialize(std::shared_ptr<ExtendedTab> tab);
  bool MeetTabRequirements() const;
  void Select(bool isOn);
  void ToggleHighlight(bool shown);
  void ToggleArrow(bool shown);
  bool HasAnyFocusID(const std::vector<std::string>& focusIDs) const;
  bool HasSpecialEntry() const;
  Ref<engine::Toggle> Toggle() const;
  Ref<engine::CanvasGroup> CanvasGroup() const;

  std::shared_ptr<ExtendedTab> Tab;

 private:
  Ref<Text> _name;
  Ref<Image> _sticker;
  // The tab's picture, by focus id.
  OrderedMap<std::string, std::string> _stickers;
  Ref<Object> _highlight;
  Ref<Object> _arrow;
};

// The tab bar of one store.
class StoreTabsPresenter : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(AvailableStores store);
  // The first tab with this focus id, shown or not.
  Ref<StoreTab> GetTabOfType(const std::string& focusID) const;
  template <NamedEnum E>
  Ref<StoreTab> GetTabOfType(E value) const {
    return GetTabOfType(EnumName(value));
  }

  std::vector<Ref<StoreTab>> InstantiatedStoreTabs;

 private:
  Template _storeTabPrefab;
  Ref<Object> _storeTabsPivot;
};

}  // namespace game
