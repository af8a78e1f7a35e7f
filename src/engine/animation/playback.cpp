/*
 * Plays a clip by resolving each track to a binding, a pair of functions that write one property
 * and put it back. Start builds or reuses the bindings, restores those no longer needed and shows
 * the first pose; Advance moves the time, shows the pose and then calls the events passed. Setters
 * and events can run game code that starts or stops this same playback, so the steps compare a run
 * counter and give up when it has changed.
 */
#include "engine/animation/playback.h"

#include "engine/animation/appearance.h"
#include "engine/base/log.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

using Value = AnimationTrack::Value;

// How to write a property, and how to put it back.
struct Access {
  std::function<void(const Value&)> set;
  std::function<void()> restore;
};

// Reads fields for their plain values only.
class PlainValues : public FieldContext {
 public:
  Json WriteReference(Tracked*) override { return {}; }
  Json WriteBindings(const EventBase&) override { return {}; }
};

// An empty path gives the object itself, and a step that finds nothing gives null. ".." goes up;
// for other names a direct child comes before a deeper descendant.
Ref<Object> FindTarget(Ref<Object> object, std::string_view path) {
  for (const std::string& name : Split(path, '/', SplitOptions::RemoveEmpty)) {
    if (!object) break;
    const Ref<Object> child = object->FindChild(name);
    object = name == ".." ? object->Parent() : child ? child : object->FindDescendant(name);
  }
  return object;
}

void SetPose(Pose& pose, TrackKind kind, float value) {
  // The index is the distance from the first kind of a group, so this relies on TrackKind listing
  // offsets, then rotations, then scales, each in axis order.
  const auto axisAfter = [kind](TrackKind first) { return static_cast<int>(kind) - static_cast<int>(first); };
  if (kind <= TrackKind::Z) {
    pose.offset[axisAfter(TrackKind::X)] = value;
  } else if (kind <= TrackKind::Rotation) {
    pose.angles[axisAfter(TrackKind::RotationX)] = value;
  } else if (kind <= TrackKind::ScaleY) {
    pose.stretch[axisAfter(TrackKind::ScaleX)] = value;
  } else {
    pose.stretch.x = pose.stretch.y = value;
  }
}

Access PoseAccess(Ref<Object> object, TrackKind kind) {
  const auto set = [=](const Value& value) {
    if (object) SetPose(object->pose, kind, std::get<float>(value));
  };
  // The neutral value is put back, not the one found: 1 for scales and 0 for offsets and angles.
  return {set, [=] { set(kind >= TrackKind::ScaleX ? 1.0f : 0.0f); }};
}

template <class T, class Write>
Access ChannelAccess(std::vector<Channel<T>> channels, Write valueFor) {
  // An Access without a setter tells BindingFor that the property was not found.
  if (channels.empty()) return {};
  return {[=](const Value& value) {
            for (const Channel<T>& channel : channels) channel.Set(valueFor(channel, value));
          },
          [=] {
            for (const Channel<T>& channel : channels) channel.Set(channel.initial);
          }};
}

// A widget fades through a canvas group. Sprites keep their share of alpha, unless they start invisible.
Access AlphaAccess(Ref<Object> object) {
  // The second call is there for its effect too: it adds a missing group before AlphasOf looks for
  // one, so a widget gets a single channel.
  const bool isWidget = object->GetComponent<RectTransform>() && object->GetOrAddComponent<CanvasGroup>();
  return ChannelAccess(AlphasOf(*object), [isWidget](const Channel<float>& channel, const Value& value) {
    // A sprite that began at 0.4 shows 0.2 for a track value of 0.5. One that began at 0 takes the
    // 0.5 itself, since a share of nothing would keep it invisible.
    return std::clamp(std::get<float>(value), 0.0f, 1.0f) * (isWidget || channel.initial == 0 ? 1 : channel.initial);
  });
}

Access PictureAccess(Ref<Object> object) {
  const Ref<Image> image = object->GetComponent<Image>();
  const Ref<SpriteRenderer> sprite = object->GetComponent<SpriteRenderer>();
  if (!image && !sprite) return {};
  const auto show = [=](const PicturePtr& picture) {
    // Poses are shown again on each advance, so the image is only told of a picture that differs.
    if (image && image->GetPicture() != picture) image->SetPicture(picture);
    if (sprite) sprite->sprite = picture;
  };
  return {[=](const Value& value) { show(Picture::Find(std::get<std::string>(value))); },
          [show, initial = image ? image->GetPicture() : sprite->sprite] { show(initial); }};
}

Access ActiveAccess(Ref<Object> object) {
  const auto activate = [=](bool active) {
    if (object) object->SetActive(active);
  };
  // Text that does not parse as a bool counts as inactive.
  return {[=](const Value& value) { activate(ParseBool(std::get<std::string>(value)).value_or(false)); },
          [activate, initial = object->IsActiveSelf()] { activate(initial); }};
}

Json JsonOf(const Value& value) {
  if (const float* number = std::get_if<float>(&value)) return *number;
  if (const Color* color = std::get_if<Color>(&value)) return color->ToHex();
  return std::get<std::string>(value);
}

Access FieldAccess(Ref<Object> object, const std::string& typeAndField) {
  const std::string type = typeAndField.substr(0, typeAndField.find('.'));
  const std::string name = typeAndField.substr(type.size() + 1);
  // Added here so that the search below can find it on a widget that had none.
  if (type == "CanvasGroup" && object->GetComponent<RectTransform>()) object->GetOrAddComponent<CanvasGroup>();
  for (const Ref<Component>& component : object->GetComponents<Component>()) {
    // Through the reference, typeid gives the component's actual class and not Component.
    Component& candidate = *component;
    if (TypeName(typeid(candidate)) != type) continue;
    // Shared with the setters, because the field pointer they keep leads into this object.
    const auto fields = std::make_shared<Fields>();
    component->Describe(*fields);
    const Fields::Field* field = fields->Find(name);
    if (!field) continue;
    const auto write = [component, fields, field](const Json& json) {
      FieldContext context;
      if (component) fields->ReadField(*field, json, context);
    };
    PlainValues plain;
    // Writes out all the fields to take the initial value of just one.
    return {[=](const Value& value) { write(JsonOf(value)); },
            [write, initial = fields->Write(plain)[field->name]] { write(initial); }};
  }
  return {};
}

// Empty if the object has no such property.
Access AccessTo(Ref<Object> object, const AnimationTrack& track) {
  switch (track.kind) {
    case TrackKind::Alpha: return AlphaAccess(object);
    case TrackKind::Color:
      return ChannelAccess(ColorsOf(*object, false),
                           [](const Channel<Color>&, const Value& value) { return std::get<Color>(value); });
    case TrackKind::Picture: return PictureAccess(object);
    case TrackKind::Active: return ActiveAccess(object);
    case TrackKind::Field: return FieldAccess(object, track.field);
    default: return PoseAccess(object, track.kind);
  }
}

// Splits a call into receiver, method and argument: "Door:Open(3)" calls Open with "3" on the
// object found as Door. Empty brackets leave the argument null, as no brackets do.
void Call(Ref<Object> object, std::string call) {
  Json argument;
  if (const size_t open = call.find('('); open != call.npos && call.ends_with(')')) {
    if (open + 2 < call.size()) argument = call.substr(open + 1, call.size() - open - 2);
    call.resize(open);
  }
  // Looked for after the argument is cut off, so a colon inside the brackets does not count.
  const size_t colon = call.find(':');
  // Without a colon this starts at 0, as npos + 1 wraps round, and takes the whole text.
  const std::string method = call.substr(colon + 1);
  Ref<Object> receiver = colon == call.npos ? object : FindTarget(object, TrimStart(call.substr(0, colon), "#"));
  if (receiver && method == "SetActive") return receiver->SetActive(argument.AsBool());
  for (; receiver; receiver = receiver->Parent()) {
    if (receiver->CallMethod(method, argument)) return;
  }
  LogError(fmt::format("{}: nothing takes the animation's call of {}", object->Path(), call));
}

}  // namespace

void CallFromAnimation(Ref<Object> object, std::string_view calls) {
  for (const std::string& call : Split(calls, ';')) {
    if (!IsBlank(call)) Guarded("an animation event", [&] { Call(object, Trim(call)); });
  }
}

std::shared_ptr<Playback::Binding> Playback::BindingFor(const AnimationTrack& track, std::string_view stateName) {
  for (const auto& binding : _bindings) {
    // Reuse matters beyond speed: the binding still holds the value found before earlier states
    // changed it, which a new one would miss.
    if (binding->kind == track.kind && binding->target == track.target && binding->field == track.field) return binding;
  }
  const Ref<Object> object = FindTarget(_root, track.target);
  Access access = object ? AccessTo(object, track) : Access();
  if (!access.set) {
    LogError(fmt::format("{}: the state \"{}\" finds no {} to animate on \"{}\"", _root->Path(), stateName,
                         track.field.empty() ? EnumName(track.kind) : track.field, track.target));
    // A binding that does nothing keeps the list in step with the tracks, and the error is not
    // logged again while it is kept.
    access = {[](const Value&) {}, [] {}};
  }
  return _bindings.emplace_back(
      std::make_shared<Binding>(track.target, track.kind, track.field, access.set, access.restore));
}

void Playback::Start(Ref<Object> root, std::shared_ptr<const AnimationState> state, bool loop, float normalizedTime) {
  const int run = ++_run;
  _root = root;
  _loop = loop;
  // A normalized time of 0.25 in a clip of 2 seconds starts at 0.5 seconds.
  _time = std::max(0.0f, normalizedTime) * state->clip.length;
  _advanced = false;
  // Stopped until every track has its binding, since finding one may throw.
  _state.reset();
  _bindingOfTrack.clear();
  for (const AnimationTrack& track : state->clip.tracks) _bindingOfTrack.push_back(BindingFor(track, state->name));
  _state = state;

  std::vector<std::shared_ptr<Binding>> unused;
  std::erase_if(_bindings, [&](const auto& binding) {
    // A state that keeps changes drops no binding, so they wait for a later state that does not.
    if (state->keep || std::ranges::find(_bindingOfTrack, binding) != _bindingOfTrack.end()) return false;
    unused.push_back(binding);
    return true;
  });
  // Run only after the erasing is done, since a restore may start another state and change the
  // list of bindings.
  for (const auto& binding : unused) binding->restore();
  if (run == _run) ShowPose();
}

void Playback::Stop() {
  // Makes a ShowPose or CallEvents that is still under way give up.
  ++_run;
  _state.reset();
}

float Playback::NormalizedTime() const {
  if (!_state) return 0;
  return _state->clip.length > 0 ? static_cast<float>(_time / _state->clip.length) : _advanced ? 1 : 0;
}

void Playback::Advance(float seconds) {
  if (!_state) return;
  const int run = _run;
  // Needs an earlier advance, so a clip started at its very end still shows its pose and calls its
  // events once.
  const bool wasFinished = _advanced && !_loop && _time >= _state->clip.length;
  // Negative seconds play backwards, but no further than 0.
  const double from = std::exchange(_time, std::max(0.0, _time + seconds));
  const bool first = !std::exchange(_advanced, true);
  // A finished clip leaves its properties to the game.
  if (wasFinished && seconds >= 0) return;
  ShowPose();
  if (run == _run) CallEvents(from, first);
}

void Playback::ShowPose() {
  const int run = _run;
  // Holds the clip alive if a setter stops the playback or starts another state.
  const auto state = _state;
  const AnimationClip& clip = state->clip;
  const auto time = static_cast<float>(_loop && clip.length > 0 ? std::fmod(_time, clip.length) : _time);
  for (size_t i = 0; i < clip.tracks.size() && run == _run; ++i) {
    // Of the tracks of one property the last that has started counts, and before them all the first.
    const std::shared_ptr<Binding> binding = _bindingOfTrack[i];
    bool counts = true;
    for (size_t other = 0; other < clip.tracks.size() && counts; ++other) {
      if (other == i || _bindingOfTrack[other] != binding) continue;
      // With tracks starting at 1 and 2, the first counts at time 0.5 and at 1.5, and the second
      // from 2 on.
      counts = other < i ? clip.tracks[i].start <= time : clip.tracks[other].start > time;
    }
    if (counts) binding->set(clip.tracks[i].At(time));
  }
}

void Playback::CallEvents(double from, bool inclusive) {
  const int run = _run;
  const auto state = _state;
  const double length = state->clip.length;
  const bool repeats = _loop && length > 0;
  if (state->clip.events.empty()) return;
  // Going from 0.9 to 2.1 in a looping clip of length 1 visits passes 0, 1 and 2; an event at 0.5
  // is called once, for time 1.5.
  for (double pass = repeats ? std::floor(from / length) : 0; pass * length <= _time; ++pass) {
    for (const AnimationEvent& event : state->clip.events) {
      const double time = pass * length + event.time;
      // The start of the span is left out except on the first advance, or an event exactly there
      // would be called twice. Playing backwards calls nothing.
      if (time > _time || time < from || (time == from && !inclusive)) continue;
      CallFromAnimation(_root, event.call);
      if (run != _run) return;
    }
    if (!repeats) break;
  }
}

}  // namespace engine
