#pragma once

#include "game/prelude.h"

namespace game {

// What the content check holds the rows of one type to. Each list is words of the form shown; a row type that is
// not listed only has to be readable.
struct RowRule {
  std::string_view type;
  // The field, or "a+b" fields, that no two rows share, then the kinds of id that its value is: "entryid mission".
  std::string_view key;
  // "field=kind": each value of the field is an id of that kind, a value of that enumeration, or a "text".
  std::string_view references = {};
  // "field@bundlefield": each value of the field is an asset of that bundle; "field@" is a built-in one.
  std::string_view assets = {};
  // "a|b|c": arrays of one length.
  std::string_view parallel = {};
};

// Ids that the code reads by name. They must exist as soon as there is an id of the kind `neededBy`.
struct RequiredIds {
  std::string_view neededBy;
  std::string_view kind;
  std::vector<std::string> ids;
};

std::span<const RowRule> RowRules();
std::vector<RequiredIds> RequiredIdRules();
// The names of each enumeration that rows give as text.
OrderedMap<std::string, std::set<std::string>> EnumerationNames();
// The kind of id that a general value's text names, if any.
std::string_view KindOfGeneralValue(std::string_view id);

}  // namespace game
