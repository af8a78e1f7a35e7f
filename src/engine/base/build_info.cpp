/*
 * Supplies the version set at build time and finds the source tree by walking up from the running
 * program.
 */
#include "engine/base/build_info.h"

namespace engine {

std::string_view ApplicationVersion() { return CURAVALE_VERSION; }

std::string_view SourceFolder() {
  static const std::string folder = [] {
    std::error_code ignored;
    return SourceFolderOf(std::filesystem::read_symlink("/proc/self/exe", ignored));
  }();
  return folder;
}

std::string SourceFolderOf(const std::filesystem::path& program) {
  std::error_code ignored;
  // An unreadable link gives an empty path, which skips the loop and leaves the built-in folder.
  for (std::filesystem::path folder = program; folder.has_relative_path();) {
    folder = folder.parent_path();
    if (std::filesystem::is_directory(folder / "content/scenes", ignored)) return folder;
  }
  return CURAVALE_SOURCE_DIR;
}

}  // namespace engine
