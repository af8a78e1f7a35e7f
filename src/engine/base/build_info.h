#pragma once

namespace engine {

// The version of the program, such as "2.0.0".
std::string_view ApplicationVersion();
// The tree that the program was built from, wherever it has been moved since.
std::string_view SourceFolder();
// The nearest folder above `program` that holds the game's content; failing that, the place where it was built.
std::string SourceFolderOf(const std::filesystem::path& program);

}  // namespace engine
