#pragma once

#include <SDL.h>

#include "engine/graphics/bitmap.h"

namespace engine {

template <auto Free>
struct FreeWith {
  void operator()(auto* thing) const { Free(thing); }
};

// Owns something that a C library made, and frees it with that library's function.
template <class T, auto Free>
using Owned = std::unique_ptr<T, FreeWith<Free>>;

using Surface = Owned<SDL_Surface, SDL_FreeSurface>;

inline int PitchOf(const Bitmap& bitmap) { return bitmap.width * static_cast<int>(sizeof(Pixel)); }

// A surface that shares the bitmap's pixels.
inline Surface SurfaceOver(Bitmap& bitmap) {
  return Surface(SDL_CreateRGBSurfaceWithFormatFrom(bitmap.pixels.data(), bitmap.width, bitmap.height, 32,
                                                    PitchOf(bitmap), SDL_PIXELFORMAT_RGBA32));
}

}  // namespace engine
