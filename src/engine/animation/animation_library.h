#pragma once

#include "engine/animation/animation_data.h"

namespace engine {

class ContentCheck;
struct XmlElement;

// The clips and controllers of content/animations, and the reader of states; reached as Slot<AnimationLibrary>().
// Whatever reads a definition throws FormatError if it is faulty.
class AnimationLibrary {
 public:
  AnimationLibrary();

  const AnimationClip& Clip(const std::string& name);
  const AnimationStates& Controller(const std::string& name);
  // From a list of <State> records.
  const AnimationStates& States(const Json& records);
  // From the short form, "Idle Show=pop@Panel>Idle".
  const AnimationStates& ShortStates(const std::string& text);

  // Reads every definition and reports the faulty ones.
  void Check(ContentCheck& check);

 private:
  struct Definition {
    std::string where;
    Json record;
  };

  void Define(const XmlElement& element);

  OrderedMap<std::string, Definition> _clipDefinitions;
  OrderedMap<std::string, Definition> _controllerDefinitions;
  std::vector<std::pair<std::string, std::string>> _fileProblems;
  OrderedMap<std::string, AnimationClip> _clips;
  OrderedMap<std::string, AnimationStates> _statesByText;
  std::vector<std::string> _clipsBeingRead;
};

// These read one <Clip> and one <State> record.
AnimationClip ReadClip(const Json& record);
AnimationState ReadState(const Json& record);

}  // namespace engine
