#include "engine/ui/install.h"

#include "engine/scene/component_registry.h"
#include "engine/scene/object_builder.h"
#include "engine/scene/world.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/inspection.h"
#include "engine/ui/page_view.h"
#include "engine/ui/pointer_router.h"
#include "engine/ui/table_view.h"
#include "engine/ui/widgets.h"

namespace engine {
namespace {

template <LayoutDirection kDirection>
class LayoutOf final : public Layout {
 public:
  LayoutOf() { direction = kDirection; }
};

// A column whose style gives it a background.
class Panel final : public Layout {
 public:
  Panel() { direction = LayoutDirection::Column; }
};

// An image that taps pass through.
class Icon final : public Image {
 public:
  Icon() { raycastTarget = false; }
};

// Room that takes up what is spare in a row or column.
class Spacer final : public Widget {};

// Makes its object spring up to size whenever it appears.
class PopIn final : public Widget {
 public:
  void AdjustLook(Look& look) const override {
    const float left = std::max(0.0f, 1 - (Time().unscaledNow - _shownAt) / kSeconds);
    look.swell *= 1 - 0.15f * left * left * (2.7f * left - 1.7f);
  }

 private:
  static constexpr float kSeconds = 0.22f;

  void OnEnable() override { _shownAt = Time().unscaledNow; }

  float _shownAt = 0;
};

// Turns its object round and round, as a sign of waiting.
class Whirl final : public Component {
 private:
  static constexpr float kDegreesPerSecond = 360;

  void OnUpdate() override { object->SetAngles({0, 0, -std::fmod(Time().unscaledNow * kDegreesPerSecond, 360.0f)}); }
};

std::string FindClearCover(const Component& component, const Json& given) {
  if (given.Has("raycastTarget") || !IsClearCover(component)) return "";
  return "it is invisible and takes the taps of what lies under it; if it should, say raycastTarget=\"true\"";
}

void RegisterWidgets(ComponentRegistry& registry) {
  registry.AddAll<RectTransform, Layout, CanvasGroup, TextGradient, ToggleGroup, EventSystem, TableViewCell, PopIn,
                  Whirl>();
  AsWidget(registry.Add<Text>());
  AsWidget(registry.Add<Spacer>());
  AsWidget(registry.Add<Scrollbar>());
  AsWidget(registry.Add<Icon>());
  AsWidget(registry.Add<Image>()).Offers<Layout>();
  AsWidget(registry.Add<LayoutOf<LayoutDirection::Stack>>("Box")).Offers<Image>();
  AsWidget(registry.Add<LayoutOf<LayoutDirection::Row>>("Row")).Offers<Image>();
  AsWidget(registry.Add<LayoutOf<LayoutDirection::Column>>("Column")).Offers<Image>();
  AsWidget(registry.Add<LayoutOf<LayoutDirection::Grid>>("Grid")).Offers<Image>();
  AsWidget(registry.Add<Panel>()).Needs<Image>();
  AsContainerWidget(registry.Add<Canvas>());
  AsContainerWidget(registry.Add<Button>("TapArea"));
  AsContainerWidget(registry.Add<PointerArea>());
  AsContainerWidget(registry.Add<Toggle>());
  AsContainerWidget(registry.Add<Slider>());
  AsContainerWidget(registry.Add<Dropdown>());
  AsContainerWidget(registry.Add<InputField>());
  AsContainerWidget(registry.Add<ScrollView>());
  AsContainerWidget(registry.Add<PageView>());
  AsContainerWidget(registry.Add<TableView>());
}

}  // namespace

ComponentRegistry::Type& AsWidget(ComponentRegistry::Type& type) {
  return type.AsElement().Needs<RectTransform>().Offers<CanvasGroup>();
}

ComponentRegistry::Type& AsContainerWidget(ComponentRegistry::Type& type) {
  return AsWidget(type).Offers<Layout>().Offers<Image>();
}

void InstallUi() {
  RegisterWidgets(Slot<ComponentRegistry>());
  Slot<ComponentRules>().rules.push_back(FindClearCover);
  World& world = Slot<World>();
  world.On(Phase::Pointer).Add(kNoOwner, [] {
    Slot<Input>().BeginFrame(Time().unscaledDelta);
    Slot<PointerRouter>().RunFrame();
  });
  world.On(Phase::Layout).Add(kNoOwner, [] { RectTransform::LayOutChanged(); });
}

}  // namespace engine
