#pragma once

#include "engine/audio/media_devices.h"

namespace engine {

// The machine's sound device; none if it has none.
std::shared_ptr<AudioOutput> OpenSoundDevice();

// A reader for the bytes of an Ogg Vorbis file at SoundReader::kRate; none if they are anything else.
std::unique_ptr<SoundReader> OpenSoundReader(std::string bytes);

// A decoder for the bytes of an MP4 file; none if they hold no video that can be decoded.
std::unique_ptr<VideoDecoder> OpenVideoDecoder(std::shared_ptr<const std::string> bytes);

}  // namespace engine
