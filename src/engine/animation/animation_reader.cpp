/*
 * Turns <Clip> and <State> records into clips and states. A Record gives out each known attribute
 * and removes it, so whatever is left must be a track named after its property, or else an error.
 * ReadMotion gathers named clips, keys, events and tracks, calling itself for <Key> elements, and
 * ReadWhole adds looping and the end event. ReadClip and ReadState therefore take their own
 * attributes before they call ReadWhole.
 */
#include "engine/animation/animation_library.h"
#include "engine/animation/animator.h"
#include "engine/base/text.h"
#include "engine/graphics/picture.h"

namespace engine {
namespace {

// Of tracks that nothing gives a length.
constexpr float kDefaultLength = 0.3f;

// The members of a record, which knows the ones that nobody has asked for.
class Record {
 public:
  explicit Record(const Json& json) : _rest(json) {}

  template <class T>
  T Take(std::string_view name, T value = {}) {
    // An absent member leaves the default in place. Removing the member is what marks it as known,
    // so a new attribute has to be taken before anything looks at Rest.
    if (const Json* member = _rest.Find(name)) ReadJson(*member, value);
    _rest.Remove(name);
    return value;
  }
  std::string Text(std::string_view name) { return Take<std::string>(name); }
  std::vector<std::string> Words(std::string_view name) { return Split(Text(name), ' ', SplitOptions::RemoveEmpty); }
  std::vector<Json> List(std::string_view name) { return Take<Json>(name).Items(); }

  const std::vector<Json::Member>& Rest() const { return _rest.Members(); }
  void ExpectNoMore() const {
    if (!Rest().empty()) throw FormatError(fmt::format("unknown attribute \"{}\"", Rest().front().name));
  }

 private:
  Json _rest;
};

// All the keys' values as numbers or colours; none if one of them is not.
template <class Parse>
std::optional<std::vector<AnimationTrack::Value>> ValuesOf(const Keys& keys, Parse parse) {
  std::vector<AnimationTrack::Value> values;
  for (const Keys::Key& key : keys.All()) {
    const auto value = parse(key.value);
    // One key that does not parse rejects the whole list, so the values of a track share one type.
    if (!value) return std::nullopt;
    values.emplace_back(*value);
  }
  return values;
}

std::optional<std::vector<AnimationTrack::Value>> ValuesOf(const Keys& keys, TrackKind kind) {
  const auto color = [](const std::string& text) { return Slot<Palette>().Parse(text); };
  const auto textIf = [&](auto valid) {
    return ValuesOf(keys, [&](const std::string& text) { return valid(text) ? std::optional(text) : std::nullopt; });
  };
  switch (kind) {
    case TrackKind::Color: return ValuesOf(keys, color);
    case TrackKind::Picture: return textIf(Picture::Find);
    case TrackKind::Active: return textIf(ParseBool);
    // The type of the field is not known here, so numbers are tried first, then colours, then
    // plain text, which accepts anything. A single key that is not a number turns the whole track
    // into colours or text.
    case TrackKind::Field:
      if (auto numbers = ValuesOf(keys, ParseFloat)) return numbers;
      if (auto colors = ValuesOf(keys, color)) return colors;
      return textIf([](const std::string&) { return true; });
    default: return ValuesOf(keys, ParseFloat);
  }
}

AnimationTrack ReadTrack(const std::string& property, const std::string& text, Ease ease, float length) {
  // A dot marks a field of a component; without one the property has to be the name of a
  // TrackKind. A misspelt attribute of a clip, state or key is caught here, since it arrives as a
  // supposed track.
  const bool isField = Contains(property, '.');
  const std::optional<TrackKind> kind = isField ? TrackKind::Field : EnumFromName<TrackKind>(property, true);
  if (!kind) throw FormatError(fmt::format("unknown attribute \"{}\"", property));
  AnimationTrack track{.kind = *kind, .field = isField ? property : "", .keys = Keys(text, ease), .length = length};
  auto values = ValuesOf(track.keys, *kind);
  if (!values) throw FormatError(fmt::format("{} cannot take \"{}\"", property, text));
  track.values = *std::move(values);
  return track;
}

// Makes the movements of a clip larger or smaller.
void Amplify(AnimationClip& clip, float amount) {
  for (AnimationTrack& track : clip.tracks) {
    // Relies on the order of TrackKind: kinds after Scale are left alone, those from ScaleX to
    // Scale rest at 1 and the earlier ones at 0. With an amount of 2, a scale of 1.2 becomes 1.4
    // and a value of 10 that rests at 0 becomes 20.
    if (track.kind > TrackKind::Scale) continue;
    const float rest = track.kind >= TrackKind::ScaleX ? 1 : 0;
    for (AnimationTrack::Value& value : track.values) value = rest + (std::get<float>(value) - rest) * amount;
  }
}

// Adds `part` to `clip`, beginning at `start` and taking `stretch` times as long.
void Add(AnimationClip& clip, const AnimationClip& part, float start, float stretch, const std::string& target = "") {
  for (AnimationTrack track : part.tracks) {
    // With a start of 1 and a stretch of 2, a track that begins at 0.5 and lasts 0.3 now begins at
    // 2 and lasts 0.6.
    track.start = start + track.start * stretch;
    track.length *= stretch;
    // The outer target goes in front of the inner one: "Panel" around "Icon" gives "Panel/Icon".
    if (!target.empty()) track.target = track.target.empty() ? target : target + "/" + track.target;
    clip.tracks.push_back(std::move(track));
  }
  for (const AnimationEvent& event : part.events) clip.events.push_back({start + event.time * stretch, event.call});
  clip.length = std::max(clip.length, start + part.length * stretch);
}

// Reads what <Clip>, <State> and <Key> share, and takes every member that is left for a track. `available` is the
// length of the element around it, if that was given.
AnimationClip ReadMotion(Record& record, std::optional<float> available) {
  const float start = record.Take("start", 0.0f);
  const auto length = record.Take<std::optional<float>>("length");
  const int passes = record.Take("repeat", 1);
  const Ease ease = record.Take("ease", Ease::InOutSine);
  const float amount = record.Take("amount", 1.0f);
  const float stagger = record.Take("stagger", 0.0f);
  std::vector<std::string> targets = record.Words("target");
  // At least one pass is needed below, where the length is divided by the number of passes.
  if (start < 0 || length.value_or(0) < 0 || stagger < 0 || passes < 1) {
    throw FormatError("start, length and stagger cannot be negative, and repeat is at least 1");
  }

  AnimationClip motion;
  AnimationClip named;
  // Several clips are laid over each other, all beginning at 0. The last one gives the name, and a
  // single looping clip makes the result loop.
  for (const std::string& name : record.Words("clip")) {
    const AnimationClip& clip = Slot<AnimationLibrary>().Clip(name);
    Add(named, clip, 0, 1);
    named.name = clip.name;
    named.loop |= clip.loop;
  }
  // A given length covers all passes together. A clip of 0.5 seconds with repeat 2 takes 1 second;
  // with a length of 3 as well, each pass takes 1.5 seconds and is stretched threefold.
  const float namedLength = length.value_or(named.length * static_cast<float>(passes));
  for (int pass = 0; pass < passes && named.length > 0; ++pass) {
    const float passLength = namedLength / static_cast<float>(passes);
    Add(motion, named, passLength * static_cast<float>(pass), passLength / named.length);
  }
  // A clip without length cannot be stretched, as that would divide by zero. It is added once,
  // unchanged, so that its tracks and events are kept.
  if (named.length == 0) Add(motion, named, 0, 1);

  // The element's own start uses up part of the time around it: a key that starts at 0.7 within 1
  // second leaves 0.3 to tracks that nothing else gives a length.
  if (available) available = std::max(0.0f, *available - start);
  for (const Json& json : record.List("Key")) {
    Record key(json);
    Add(motion, ReadMotion(key, length ? length : available), 0, 1);
  }
  for (const Json& json : record.List("Event")) {
    Record event(json);
    motion.events.push_back({event.Take("time", 0.0f), event.Text("call")});
    motion.length = std::max(motion.length, motion.events.back().time);
    event.ExpectNoMore();
  }
  // The length given comes first, then that of the clips, keys and events gathered so far, then
  // the time left in the element around it, and last the default.
  const float ownLength = length.value_or(motion.length > 0 ? motion.length : available.value_or(kDefaultLength));
  for (const auto& [property, text] : record.Rest()) {
    motion.tracks.push_back(ReadTrack(property, text.AsString(), ease, ownLength));
    // Unlike the named clips above, which are copied once for each pass, a track is stored once
    // with its number of passes.
    motion.tracks.back().passes = passes;
  }
  // A given length counts even without tracks, so an otherwise empty key can prolong the clip.
  // Longer contents are not cut off.
  if (length || !record.Rest().empty()) motion.length = std::max(motion.length, ownLength);
  // Keys have already applied their own amount, so nested amounts multiply.
  Amplify(motion, amount);

  AnimationClip placed{.name = named.name, .loop = named.loop};
  // The one empty target makes the loop below run once and leaves the targets of the tracks as
  // they are.
  if (targets.empty()) targets.emplace_back();
  for (size_t i = 0; i < targets.size(); ++i) {
    // With a start of 0.5 and a stagger of 0.1, the third target begins at 0.7. Events are copied
    // for each target too, so two targets list each event twice.
    Add(placed, motion, start + stagger * static_cast<float>(i), 1, targets[i]);
  }
  return placed;
}

AnimationClip ReadWhole(Record& record) {
  const auto loop = record.Take<std::optional<bool>>("loop");
  const std::string onEnd = record.Text("onEnd");
  // The two attributes above have to be taken first, or ReadMotion would try to read them as
  // tracks.
  AnimationClip clip = ReadMotion(record, std::nullopt);
  clip.loop = loop.value_or(clip.loop);
  // Added last, and the sort below is stable, so it follows other events that fall on the very
  // end.
  if (!onEnd.empty()) clip.events.push_back({clip.length, onEnd});
  for (AnimationEvent& event : clip.events) event.time = std::clamp(event.time, 0.0f, clip.length);
  std::ranges::stable_sort(clip.tracks, {}, &AnimationTrack::start);
  std::ranges::stable_sort(clip.events, {}, &AnimationEvent::time);
  return clip;
}

AnimatorTransition ReadTransition(const Json& json) {
  Record record(json);
  AnimatorTransition transition{record.Text("to"), AnimatorCondition(record.Text("when"))};
  // Without a condition the transition waits for one full pass; with one it may happen at once.
  transition.exitTime = record.Take("exitTime", transition.when.IsEmpty() ? 1.0f : 0.0f);
  record.ExpectNoMore();
  return transition;
}

void CheckBehaviour(const Json& json) {
  Record record(json);
  const std::string type = record.Text("type");
  // Makes an instance only to try the settings on it, so that a wrong name or setting is reported
  // while the definition is read and not when an animator first uses the state.
  const std::shared_ptr<StateBehaviour> behaviour = StateBehaviours::Make(type);
  if (!behaviour) throw FormatError(fmt::format("there is no state behaviour \"{}\"", type));
  Fields fields;
  behaviour->Describe(fields);
  FieldContext context;
  fields.Read(json, context);
  for (const auto& [name, value] : record.Rest()) {
    if (!fields.Find(name)) throw FormatError(fmt::format("{} has no \"{}\"", type, name));
  }
}

}  // namespace

AnimationClip ReadClip(const Json& json) {
  Record record(json);
  const std::string name = record.Text("name");
  AnimationClip clip = ReadWhole(record);
  // Set afterwards, because ReadWhole returns the name of the clip that the record refers to.
  clip.name = name;
  return clip;
}

AnimationState ReadState(const Json& json) {
  Record record(json);
  AnimationState state{.name = record.Text("name")};
  state.layer = record.Take("layer", 0);
  state.keep = record.Take("keep", false);
  state.onEnter = record.Text("onEnter");
  state.onExit = record.Text("onExit");

  const std::string speed = record.Text("speed");
  // The attribute is either a number or the name of a parameter: "0.5" sets the speed, while
  // "pace" leaves it at 1 and is looked up in the animator at each step.
  state.speed = ParseFloat(speed).value_or(1);
  if (!ParseFloat(speed)) state.speedParameter = speed;

  const std::string holding = record.Text("while");
  state.lastsWhileTrue = !holding.empty();
  // If `while` is given, `on` is not taken, and so is left over for ReadMotion to read as a track.
  state.entry = AnimatorCondition(state.lastsWhileTrue ? holding : record.Text("on"));
  for (const Json& transition : record.List("Transition")) state.transitions.push_back(ReadTransition(transition));
  // Becomes the last transition, without a condition and with an exit time of 1. Transitions are
  // tried in order, so the explicit ones go first.
  if (const std::string next = record.Text("next"); !next.empty()) state.transitions.push_back({next, {}, 1});

  state.behaviours = record.List("Behaviour");
  // The short form becomes the same kind of record as a <Behaviour> element, so the check below
  // and the animator treat both alike.
  for (const std::string& type : record.Words("behaviour")) state.behaviours.push_back(Json::Object({{"type", type}}));
  std::ranges::for_each(state.behaviours, CheckBehaviour);

  // Has to come after all other attributes of the state are taken, since the rest are read as
  // tracks.
  state.clip = ReadWhole(record);
  if (state.name.empty()) state.name = state.clip.name;
  return state;
}

}  // namespace engine
