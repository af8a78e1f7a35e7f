#include "engine/base/build_info.h"

namespace engine {

std::string_view ApplicationVersion() { return CURAVALE_VERSION; }

std::string_view SourceFolder() { return CURAVALE_SOURCE_DIR; }

}  // namespace engine
