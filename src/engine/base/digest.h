#pragma once

#include <string>
#include <string_view>

namespace engine {

// Digests of the given bytes, as lower-case hexadecimal.
std::string Sha1(std::string_view bytes);
std::string Sha256(std::string_view bytes);

}  // namespace engine
