#pragma once

#include <optional>
#include <string_view>

namespace engine {

// The seconds that an Ogg Vorbis file lasts, read from its headers; none if it is not one.
std::optional<double> SoundLength(std::string_view bytes);

// The seconds that an MP4 file lasts; none if it is not one.
std::optional<double> VideoLength(std::string_view bytes);

}  // namespace engine
