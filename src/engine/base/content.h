#pragma once

#include "engine/base/fields.h"

namespace engine {

// The folder of authored files, reached as Slot<Content>(). Paths are relative to it and use '/'.
class Content {
 public:
  // The `content` folder of the source tree that the program was built from.
  Content();
  explicit Content(std::string root);

  const std::string& Root() const { return _root; }
  // The file's full path; "" for a path that would leave the folder.
  std::string PathOf(std::string_view path) const;
  bool Exists(std::string_view path) const;
  std::optional<std::string> Read(std::string_view path) const;
  // The files below `folder` whose names end in `ending`, sorted.
  std::vector<std::string> List(std::string_view folder, std::string_view ending = "") const;
  // Throws FormatError with file and line. Content files may hold comments.
  Json ReadJson(std::string_view path) const;
  // Every JSON file below `folder`, merged in order of name.
  Json MergeJson(std::string_view folder) const;
  // The file, or files, that hold each "section.name" of what MergeJson gives.
  OrderedMap<std::string, std::string> PlacesOf(std::string_view folder) const;

 private:
  std::string _root;
};

// What `curavale --check-content` runs, reached as Slot<ContentCheck>(). Each module adds the kinds of content that it
// can look up and a check of its own files when it is installed.
class ContentCheck {
 public:
  using Test = std::function<bool(std::string_view name)>;

  // Teaches the check a kind that FieldContext::Uses names, such as "picture", "text", "sound" or "template", and how
  // to tell that a plain value names something of that kind.
  void AddKind(std::string_view kind, Test exists, Test isMeant = {});
  void AddCheck(std::function<void(ContentCheck&)> check);

  void Report(std::string_view where, std::string_view problem);
  // Reports `name` unless it is empty or content of that kind has it.
  void Require(std::string_view where, std::string_view kind, std::string_view name);
  // The same for a value of which the kind is not known, if there is one that it can only mean.
  void RequireIfMeant(std::string_view where, std::string_view value);
  // Runs every check and answers the problems, each as "file:line: reason".
  std::vector<std::string> Run();

 private:
  struct Kind {
    Test exists, isMeant;
  };

  OrderedMap<std::string, Kind> _kinds;
  std::vector<std::function<void(ContentCheck&)>> _checks;
  std::vector<std::string> _problems;
};

// Reads values for the content check: unknown members and missing content are reported at `where`.
class CheckingContext : public FieldContext {
 public:
  CheckingContext(ContentCheck& check, std::string where) : _check(check), _where(std::move(where)) {}
  void UnknownMember(std::string_view name) override;
  void Uses(std::string_view kind, std::string_view name) override;

 private:
  ContentCheck& _check;
  std::string _where;
};

}  // namespace engine
