#pragma once

namespace engine {

// The version of the program, such as "2.0.0".
std::string_view ApplicationVersion();
// The tree that the program was built from.
std::string_view SourceFolder();

}  // namespace engine
