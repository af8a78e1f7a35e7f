#include "engine/ui/inspection.h"

#include "engine/assets/localization.h"
#include "engine/base/lists.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer_router.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"

namespace engine {
namespace {

using Entry = WidgetMap::Entry;

constexpr float kFaintestAlpha = 0.05f;
// How far a text's box may be cut or overlapped before its letters are.
constexpr float kTolerance = 4;

// Whether a text reads like "Store/Confirm_Title".
bool LooksLikeTerm(const std::string& text) {
  const size_t slash = text.find('/');
  if (slash == text.npos || slash < 2 || slash + 2 >= text.size() || !std::isalpha(text.front() & 0xff)) return false;
  return std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '/' || c == '_' || c == '-'; });
}

bool HasPlaceholder(const std::string& text) {
  const size_t open = text.find('{');
  return open != text.npos && text.find('}', open) != text.npos;
}

Rect Shrunk(const Rect& rect, Vec2 by) {
  return {rect.x + by.x, rect.y + by.y, rect.width - 2 * by.x, rect.height - 2 * by.y};
}

bool IsOpaque(const Entry& entry) {
  const auto* image = dynamic_cast<const Image*>(entry.widget);
  return image && image->IsOpaque() && entry.place.look.alpha > 0.97f;
}

class Inspector {
 public:
  InterfaceView Run() {
    for (const Entry& entry : _widgets.Entries()) {
      if (auto* label = dynamic_cast<Text*>(entry.widget)) AddText(entry, *label);
    }
    for (const Entry& entry : _widgets.Entries()) AddButton(entry);
    return std::move(_view);
  }

 private:
  void AddText(const Entry& entry, Text& label) {
    const std::string text = Trim(label.font.richText ? StripRichText(label.GetText()) : label.GetText());
    if (text.empty() || entry.place.look.alpha * label.color.a < kFaintestAlpha) return;
    const Text::Setting setting = label.CurrentSetting();
    const Rect bounds = BoundsOnScreen(setting.bounds, entry.place.toWorld, entry.camera);
    VisibleText visible{label.object, text, bounds.Intersection(entry.clip)};
    if (visible.rect.IsEmpty()) return;

    for (const Entry* above = &entry + 1; above != _widgets.Entries().data() + _widgets.Entries().size(); ++above) {
      const auto* image = dynamic_cast<const Image*>(above->widget);
      if (!image || above->place.look.alpha * image->color.a < kFaintestAlpha) continue;
      if (!above->Contains(visible.rect.Center())) continue;
      if (IsOpaque(*above)) return;
      visible.shaded |= above->catchesTaps;
    }
    if (!visible.shaded) Check(visible, entry, bounds, setting.overflows);
    _view.texts.push_back(std::move(visible));
  }

  void Check(const VisibleText& visible, const Entry& entry, const Rect& bounds, bool overflows) {
    const auto report = [&](std::string_view problem) {
      _view.problems.push_back(fmt::format("{}: \"{}\" {}", visible.object->Path(), visible.text, problem));
    };
    if (LooksLikeTerm(visible.text) || std::ranges::count(_missingTerms, visible.text) > 0) report("is a raw term");
    if (HasPlaceholder(visible.text)) report("has an unfilled placeholder");
    if (overflows) report("does not fit its rectangle");
    // What scrolls, or lies in the world, is cut off and passes behind other things by its nature.
    if (entry.camera || entry.place.look.alpha < 1) return;
    const bool cut =
        visible.rect.width < bounds.width - kTolerance || visible.rect.height < bounds.height - 2 * kTolerance;
    if (cut && !visible.object->GetComponentInParent<ScrollView>()) report("is cut off");

    const Rect letters = Shrunk(visible.rect, {kTolerance / 2, kTolerance});
    for (const auto& [text, other] : _checked) {
      if (!letters.Intersection(other).IsEmpty()) report(fmt::format("overlaps \"{}\"", text));
    }
    _checked.emplace_back(visible.text, letters);
  }

  void AddButton(const Entry& entry) {
    const Ref<Object> object = entry.widget->object;
    if (!entry.catchesTaps || entry.place.look.alpha < kFaintestAlpha) return;
    if (PointerRouter::PressTarget(object) != object) return;
    if (!_view.buttons.empty() && _view.buttons.back().object == object) return;
    if (const auto control = object->GetComponent<Selectable>(); control && !control->IsInteractable()) return;

    const Rect rect = entry.Bounds().Intersection(entry.clip);
    const std::optional<Vec2> point = rect.IsEmpty() ? std::nullopt : FreePoint(entry, rect);
    if (!point) return ReportClearCover(*object, rect.Center());
    std::vector<std::string> texts;
    for (const VisibleText& text : _view.texts) {
      if (text.object->IsWithin(*object) && PointerRouter::PressTarget(text.object) == object)
        texts.push_back(text.text);
    }
    _view.buttons.push_back({object, object->name, Join(texts, " "), rect, *point});
  }

  void ReportClearCover(Object& control, Vec2 point) {
    const Entry* top = _widgets.TopAt(point);
    if (!top || !IsClearCover(*top->widget) || top->widget->object->Root() != control.Root()) return;
    // A control may have several widgets.
    std::string problem = fmt::format("{}: the invisible {} covers it", control.Path(), top->widget->object->Path());
    if (!Holds(_view.problems, problem)) _view.problems.push_back(std::move(problem));
  }

  // A point of the rectangle, the centre if possible, at which the widget is seen and a tap reaches it.
  std::optional<Vec2> FreePoint(const Entry& entry, const Rect& rect) const {
    constexpr float kShares[] = {0.5f, 0.25f, 0.75f, 0.04f, 0.96f};
    const PointerRouter& router = Slot<PointerRouter>();
    for (float y : kShares) {
      for (float x : kShares) {
        const Vec2 point = rect.Min() + rect.Size() * Vec2(x, y);
        if (PointerRouter::PressTarget(router.Hit(_widgets, point)) == entry.widget->object &&
            !IsHiddenAt(entry, point))
          return point;
      }
    }
    return std::nullopt;
  }

  // Another screen may be drawn over a widget and yet let taps through.
  bool IsHiddenAt(const Entry& entry, Vec2 point) const {
    const Ref<Object> screen = entry.widget->object->Root();
    return std::any_of(&entry + 1, _widgets.Entries().data() + _widgets.Entries().size(), [&](const Entry& above) {
      return above.Contains(point) && IsOpaque(above) && above.widget->object->Root() != screen;
    });
  }

  const WidgetMap _widgets;
  const std::vector<std::string> _missingTerms = Translations::MissingTerms();
  std::vector<std::pair<std::string, Rect>> _checked;
  InterfaceView _view;
};

}  // namespace

InterfaceView InspectInterface() { return Inspector().Run(); }

bool IsClearCover(const Component& widget) {
  const auto* image = dynamic_cast<const Image*>(&widget);
  if (!image || !image->IsEnabled() || !image->CatchesTaps() || image->color.a > 0) return false;
  if ((image->border > 0 && image->borderColor.a > 0) || (image->gradient && image->gradient->a > 0)) return false;
  for (Ref<Object> object = image->object; object; object = object->Parent()) {
    const auto handlers = object->GetComponents<PointerHandler>();
    const bool isWaiting = std::ranges::any_of(handlers, [](const auto& handler) { return handler->WantsPresses(); });
    if (isWaiting || !object->IsActiveSelf()) return false;
  }
  return true;
}

}  // namespace engine
