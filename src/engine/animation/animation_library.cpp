/*
 * Reads the animation files once into records, and turns a record into a clip or states when it is
 * first asked for. Results are kept, clips by name and states by the text of their records, so
 * asking again costs a lookup. Controllers and the short notation both end in States. The check
 * reads every definition in the same way and reports failures with their place, together with
 * those that the constructor met in the files.
 */
#include "engine/animation/animation_library.h"

#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"
#include "engine/scene/xml.h"

namespace engine {
namespace {

// Attributes become texts and child elements lists, as in a scene.
Json RecordOf(const XmlElement& element) {
  Json record = Json::Object();
  for (const XmlElement::Attribute& attribute : element.attributes) record.Set(attribute.name, attribute.value);
  for (const XmlElement& child : element.children) {
    // A single child becomes a list as well, so readers need not tell one from many: a Clip named
    // Open with two empty Track elements gives {"name": "Open", "Track": [{}, {}]}.
    if (!record[child.name].IsArray()) record.Set(child.name, Json::Array());
    record.Find(child.name)->Push(RecordOf(child));
  }
  return record;
}

// Cuts what follows a sign off the word, and answers it.
std::string CutAt(std::string& word, char sign) {
  const size_t at = word.find(sign);
  // Without the sign the word stays whole. The empty answer is the same for "Idle" and "Idle@".
  if (at == word.npos) return "";
  std::string tail = word.substr(at + 1);
  word.resize(at);
  return tail;
}

}  // namespace

AnimationLibrary::AnimationLibrary() {
  for (const std::string& file : Slot<Content>().List("animations", ".xml")) {
    // Caught per file: a fault ends the reading of its own file, where the definitions before it
    // remain, and the other files are still read.
    try {
      for (const XmlElement& element : XmlElement::Load(file).children) Define(element);
    } catch (const FormatError& error) {
      LogError(error.what());
      _fileProblems.emplace_back(file, error.what());
    }
  }
}

void AnimationLibrary::Define(const XmlElement& element) {
  const std::string name = element.Get("name");
  if ((element.name != "Clip" && element.name != "Controller") || name.empty()) {
    element.Fail("a <Clip> or a <Controller> with a name was expected");
  }
  // Clips and controllers are kept apart, so one of each may share a name.
  auto& definitions = element.name == "Clip" ? _clipDefinitions : _controllerDefinitions;
  if (!definitions.Add(name, {element.where, RecordOf(element)})) {
    element.Fail(fmt::format("\"{}\" is also defined at {}", name, definitions.At(name).where));
  }
}

const AnimationClip& AnimationLibrary::Clip(const std::string& name) {
  if (const AnimationClip* clip = _clips.Find(name)) return *clip;
  const Definition* definition = _clipDefinitions.Find(name);
  if (!definition) throw FormatError(fmt::format("there is no clip \"{}\"", name));
  // Reading a clip can ask for other clips. If A contains B and B contains A, the list holds both
  // when A is asked for again, and this throws in place of recursing without end.
  if (std::ranges::find(_clipsBeingRead, name) != _clipsBeingRead.end()) {
    throw FormatError(fmt::format("the clip \"{}\" contains itself", name));
  }
  _clipsBeingRead.push_back(name);
  try {
    _clips.Set(name, ReadClip(definition->record));
  } catch (const FormatError&) {
    // Without this a failed clip would stay on the list, and the next request would wrongly say
    // that it contains itself. Nothing is stored on failure, so that request reads it again.
    _clipsBeingRead.pop_back();
    throw;
  }
  _clipsBeingRead.pop_back();
  return _clips.At(name);
}

const AnimationStates& AnimationLibrary::Controller(const std::string& name) {
  const Definition* definition = _controllerDefinitions.Find(name);
  if (!definition) throw FormatError(fmt::format("there is no controller \"{}\"", name));
  // Refuses other members, so a misspelt element is reported and not silently ignored.
  for (const auto& [member, value] : definition->record.Members()) {
    if (member != "name" && member != "State") throw FormatError(fmt::format("a controller has no \"{}\"", member));
  }
  return States(definition->record["State"]);
}

const AnimationStates& AnimationLibrary::States(const Json& records) {
  // The key is the content and not a name, so equal lists share one set of states wherever they
  // are written.
  const std::string text = records.Dump();
  if (const AnimationStates* known = _statesByText.Find(text)) return *known;
  AnimationStates states;
  for (const Json& record : records.Items()) {
    try {
      states.push_back(std::make_shared<AnimationState>(ReadState(record)));
    } catch (const FormatError& error) {
      throw FormatError(fmt::format("state \"{}\": {}", record["name"].Text(), error.what()));
    }
  }
  // Reached only if every state could be read; one bad state keeps the whole list from being
  // stored.
  return _statesByText.Set(text, std::move(states));
}

const AnimationStates& AnimationLibrary::ShortStates(const std::string& text) {
  Json records = Json::Array();
  for (std::string name : Split(text, ' ', SplitOptions::RemoveEmpty)) {
    // The signs are cut from the back, as an earlier one would take the rest with it.
    // "Open=Rise+Glow@Door>Idle" gives next "Idle", then target "Door", then clips "Rise Glow",
    // and leaves the name "Open".
    const std::string next = CutAt(name, '>');
    const std::string target = CutAt(name, '@');
    std::string clips = Replace(CutAt(name, '='), "+", " ");
    // A word without clips plays the clip of its own name if there is one; otherwise the state has
    // none.
    if (clips.empty() && _clipDefinitions.Contains(name)) clips = name;
    records.Push(Json::Object({{"name", name}, {"clip", clips}, {"target", target}, {"next", next}}));
  }
  return States(records);
}

void AnimationLibrary::Check(ContentCheck& check) {
  for (const auto& [where, problem] : _fileProblems) check.Report(where, problem);
  // Catches around each definition, so one report does not hide the next. What can be read is kept
  // as after any other request.
  const auto checkEach = [&](const OrderedMap<std::string, Definition>& definitions, auto read) {
    for (const auto& [name, definition] : definitions) {
      try {
        (this->*read)(name);
      } catch (const FormatError& error) {
        check.Report(definition.where, error.what());
      }
    }
  };
  checkEach(_clipDefinitions, &AnimationLibrary::Clip);
  checkEach(_controllerDefinitions, &AnimationLibrary::Controller);
}

}  // namespace engine
