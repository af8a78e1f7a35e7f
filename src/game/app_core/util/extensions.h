#pragma once

#include "engine/base/date_time.h"
#include "engine/base/random.h"
#include "game/prelude.h"

namespace engine {
class Animator;
class Camera;
class CanvasGroup;
class RectTransform;
class ScrollView;
class Toggle;
class ToggleGroup;
}  // namespace engine

namespace game {

struct DisasterMissionDataEntry;
struct MissionSeasonsEntry;
enum class ConsumableType;
enum class StoreOfferType;

// Small operations on objects, widgets and texts.
struct Extensions {
  // True for the empty text and for "NONE" in any case.
  static bool IsNullOrEmptyOrNone(std::string_view text);
  static DateTime FromUnixTime(int64_t milliseconds) { return DateTime::FromUnixMilliseconds(milliseconds); }
  // Seasons are the same if their ids are; `other` may be null.
  static bool Equals(const MissionSeasonsEntry& season, const MissionSeasonsEntry* other);
  // The hospital of the first disaster that has this mission; empty if none has.
  static std::string HospitalId(const DisasterMissionDataEntry& mission);

  // The object has no children on return.
  static void DestroyAllChildren(const Ref<Object>& parent) { parent->DestroyChildren(); }
  static void SetLayer(const Ref<Object>& object, Layer layer) { object->SetLayerRecursively(layer); }
  template <class T>
  static bool HasComponent(const Ref<Object>& object) {
    return object && object->GetComponent<T>();
  }
  // Goes through the object's ActivateUIAbleBehaviour if it has one.
  static void SetActiveUI(const Ref<Object>& object, bool active);

  // These three do nothing without an animator.
  static void PlayAnimation(const Ref<Object>& object, std::string_view stateName);
  static void SafeEnable(const Ref<Animator>& animator, bool enable);
  static void RestartCurrentAnimation(const Ref<Animator>& animator, int layer = 0, float normalizedTime = 0);

  // Makes a group opaque and tappable, or neither.
  static void FullEnable(const Ref<CanvasGroup>& group, bool enable);
  // `delay` is the length of the fade.
  static void DisplayHideWholeUIWithFade(const Ref<CanvasGroup>& group, bool display, float delay);
  // The group's toggle that is on, or any below it that is.
  static Ref<Toggle> GetActive(const Ref<ToggleGroup>& group);

  // Scrolls so that the target comes to the view's pivot. Only an immediate move is clamped.
  static void SnapTo(const Ref<ScrollView>& scrollView, const Ref<RectTransform>& target);
  static void SnapTo(const Ref<ScrollView>& scrollView, Vec3 targetWorldPosition, float duration, bool clamp);

  static Rect GetWorldRect(const Ref<RectTransform>& element, Vec2 scale);
  // Without a camera, the element is taken to lie on a screen canvas.
  static int CountCornersVisibleFrom(const Ref<RectTransform>& element, const Ref<Camera>& camera);
  static bool IsFullyVisibleFrom(const Ref<RectTransform>& element, const Ref<Camera>& camera);
  static bool IsVisibleFrom(const Ref<RectTransform>& element, const Ref<Camera>& camera);
};

// Random picks; an empty choice gives a default value. For lookups with a default see OrderedMap's Get and Set.
struct MyExtensions {
  template <class T>
  static T GetRandom(const std::vector<T>& list) {
    return list.empty() ? T() : list[Slot<Random>().Range(0, static_cast<int>(list.size()))];
  }
  template <class K, class V, class Predicate>
  static V GetRandom(const OrderedMap<K, V>& map, Predicate test) {
    std::vector<V> passing;
    for (const auto& [key, value] : map) {
      if (test(value)) passing.push_back(value);
    }
    return GetRandom(passing);
  }
  template <class K, class V>
  static V GetRandom(const OrderedMap<K, V>& map) {
    return GetRandom(map, [](const V&) { return true; });
  }
  template <class T>
  static void Shuffle(std::vector<T>& list) {
    Slot<Random>().Shuffle(list);
  }
};

// Marks the enumerations whose values are sets of flags.
template <class T>
inline constexpr bool kIsFlagSet = false;
template <>
inline constexpr bool kIsFlagSet<ConsumableType> = true;
template <>
inline constexpr bool kIsFlagSet<StoreOfferType> = true;

// The operations on flags compile only for those.
template <class T>
concept CheckEnumWithFlags = NamedEnum<T> && kIsFlagSet<T>;

// Enumerations as sets of flags, and strict parsing of their names.
struct EnumExtensions {
  // One common bit is enough.
  template <CheckEnumWithFlags T>
  static constexpr bool HasFlag(T value, T flag) {
    return (static_cast<int>(value) & static_cast<int>(flag)) != 0;
  }
  // The members that share a bit with the value, lowest first.
  template <CheckEnumWithFlags T>
  static std::vector<T> GetFlags(T value) {
    std::vector<T> flags = EnumValues<T>();
    std::erase_if(flags, [value](T member) { return !HasFlag(value, member); });
    std::sort(flags.begin(), flags.end(), [](T a, T b) { return static_cast<unsigned>(a) < static_cast<unsigned>(b); });
    return flags;
  }
  template <CheckEnumWithFlags T>
  static int GetNumberOfFlagsSet(T value) {
    return static_cast<int>(GetFlags(value).size());
  }
  template <CheckEnumWithFlags T>
  static constexpr T SetFlags(T value, T flags, bool on = true) {
    const int bits = static_cast<int>(flags);
    return static_cast<T>(on ? static_cast<int>(value) | bits : static_cast<int>(value) & ~bits);
  }
  template <CheckEnumWithFlags T>
  static constexpr T ClearFlags(T value, T flags) {
    return SetFlags(value, flags, false);
  }
  template <CheckEnumWithFlags T>
  static T CombineFlags(const std::vector<T>& values) {
    T combined{};
    for (const T value : values) combined = SetFlags(combined, value);
    return combined;
  }
  template <CheckEnumWithFlags T>
  static T GetRandomValue(T value) {
    return MyExtensions::GetRandom(GetFlags(value));
  }

  // Only a member's exact name is understood; anything else gives the value 0.
  template <NamedEnum T>
  static bool TryParseEnum(std::string_view text, T& value) {
    const std::optional<T> parsed = EnumFromName<T>(text);
    value = parsed.value_or(T());
    return parsed.has_value();
  }
  // The same, logging a failure.
  template <NamedEnum T>
  static T GetParsedEnumValue(std::string_view text) {
    T value;
    if (!TryParseEnum(text, value)) LogUnknownName(text, EnumTableOf(value).typeName);
    return value;
  }

 private:
  static void LogUnknownName(std::string_view text, std::string_view typeName);
};

struct PanelSpaceUtils {
  // The anchored position that puts `destination` over the centre of `source`. A camera may be null for an element on a
  // screen canvas.
  static Vec2 SwitchToPanelSpace(const Ref<RectTransform>& source, const Ref<RectTransform>& destination,
                                 const Ref<Camera>& sourceCamera, const Ref<Camera>& destinationCamera);
};

}  // namespace game
