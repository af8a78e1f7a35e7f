#pragma once

#include <optional>
#include <string_view>
#include <vector>

namespace engine {

// The seconds that an Ogg Vorbis file lasts, read from its headers; none if it is not one.
std::optional<double> SoundLength(std::string_view bytes);

// The seconds at which its movements begin, from the comment MOVEMENTS in its headers. Empty without one.
std::vector<double> SoundMovements(std::string_view bytes);

// The seconds that an MP4 file lasts; none if it is not one.
std::optional<double> VideoLength(std::string_view bytes);

}  // namespace engine
