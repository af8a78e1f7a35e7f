/*
 * Reads authored files below one root folder and gathers what is wrong with them. The readers of
 * Content turn relative paths into full ones through PathOf, and the JSON methods build on List
 * and ReadJson. ContentCheck runs its registered checks, which look names up by kind and collect
 * problems through Report; CheckingContext feeds it from the reading of fields.
 */
#include "engine/base/content.h"

#include "engine/base/build_info.h"

namespace engine {

namespace fs = std::filesystem;

Content::Content() : Content(std::string(SourceFolder()) + "/content") {}

Content::Content(std::string root) : _root(std::move(root)) {}

std::string Content::PathOf(std::string_view path) const {
  // Normalizing first moves any ".." that leaves the folder to the front: "a/../b" becomes "b" and
  // passes, while "a/../../b" becomes "../b" and is refused.
  const fs::path relative = fs::path(path).lexically_normal();
  if (relative.is_absolute() || (!relative.empty() && *relative.begin() == "..")) return "";
  return _root + "/" + relative.string();
}

bool Content::Exists(std::string_view path) const {
  std::error_code ignored;
  return fs::exists(PathOf(path), ignored);
}

std::optional<std::string> Content::Read(std::string_view path) const {
  const std::string full = PathOf(path);
  std::error_code error;
  // This also fails for the empty path of a refused name, which then reads like a missing file.
  const uintmax_t size = fs::file_size(full, error);
  if (error) return std::nullopt;
  std::string bytes(size, '\0');
  if (!std::ifstream(full, std::ios::binary).read(bytes.data(), static_cast<std::streamsize>(size)))
    return std::nullopt;
  return bytes;
}

std::vector<std::string> Content::List(std::string_view folder, std::string_view ending) const {
  std::vector<std::string> files;
  std::error_code ignored;
  // A folder that cannot be opened yields no entries, and so an empty list.
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(PathOf(folder), ignored)) {
    const std::string& path = entry.path().native();
    if (path.ends_with(ending) && entry.is_regular_file(ignored)) files.push_back(path.substr(_root.size() + 1));
  }
  // The order of a directory is unspecified; sorting makes the merge in MergeJson come out the
  // same everywhere.
  std::ranges::sort(files);
  return files;
}

Json Content::ReadJson(std::string_view path) const {
  const std::optional<std::string> text = Read(path);
  if (!text) throw FormatError(fmt::format("{}: cannot be read", path));
  try {
    return Json::Parse(*text);
  } catch (const FormatError& error) {
    throw FormatError(fmt::format("{}: {}", path, error.what()));
  }
}

Json Content::MergeJson(std::string_view folder) const {
  Json merged;
  for (const std::string& path : List(folder, ".json")) merged.Merge(ReadJson(path));
  return merged;
}

OrderedMap<std::string, std::string> Content::PlacesOf(std::string_view folder) const {
  OrderedMap<std::string, std::string> places;
  for (const std::string& path : List(folder, ".json")) {
    const Json file = ReadJson(path);
    for (const auto& [section, entries] : file.Members()) {
      for (const Json::Member& entry : entries.Members()) {
        std::string& files = places.GetOrAdd(fmt::format("{}.{}", section, entry.name));
        // A name held by two files gets both, as in "a.json, b.json", in the order in which they
        // are merged.
        files += (files.empty() ? "" : ", ") + path;
      }
    }
  }
  return places;
}

void ContentCheck::AddKind(std::string_view kind, Test exists, Test isMeant) {
  _kinds.Set(kind, {std::move(exists), std::move(isMeant)});
}

void ContentCheck::AddCheck(std::function<void(ContentCheck&)> check) { _checks.push_back(std::move(check)); }

void ContentCheck::Report(std::string_view where, std::string_view problem) {
  std::string line = where.empty() ? std::string(problem) : fmt::format("{}: {}", where, problem);
  // A problem found by several checks is listed once, at its first place.
  if (std::ranges::find(_problems, line) == _problems.end()) _problems.push_back(std::move(line));
}

void ContentCheck::Require(std::string_view where, std::string_view kind, std::string_view name) {
  if (name.empty()) return;
  const Kind* known = _kinds.Find(kind);
  // A kind that was never added counts as missing content, so a misspelt kind shows up too.
  if (!known || !known->exists(name)) Report(where, fmt::format("no {} \"{}\"", kind, name));
}

void ContentCheck::RequireIfMeant(std::string_view where, std::string_view value) {
  for (const auto& [name, kind] : _kinds) {
    if (kind.isMeant && kind.isMeant(value)) Require(where, name, value);
  }
}

std::vector<std::string> ContentCheck::Run() {
  for (const auto& check : _checks) {
    try {
      check(*this);
    } catch (const std::exception& exception) {
      // An exception ends only the check that threw it; its message becomes a problem and the
      // others still run.
      Report("", exception.what());
    }
  }
  // Handing the list over leaves it empty, so another run does not repeat old problems.
  return std::exchange(_problems, {});
}

void CheckingContext::UnknownMember(std::string_view name) {
  _check.Report(_where, fmt::format("unknown member \"{}\"", name));
}

void CheckingContext::Uses(std::string_view kind, std::string_view name) { _check.Require(_where, kind, name); }

}  // namespace engine
