#pragma once

#include "game/prelude.h"

namespace game {

// A place in a wound's list of camera poses.
NAMED_ENUM(Cameras, Camera1, Camera2, Camera3, Camera4);

// A pose of the surgery camera: where it stands and what it looks at.
struct CameraDefinitions {
  void Describe(Fields& fields) { FIELDS(fields, camPosition, camTarget); }

  Ref<Object> camPosition;
  Ref<Object> camTarget;
};

// A move of the surgery camera between two poses of a wound.
struct CameraMovementDefinitions {
  NAMED_MEMBER_ENUM(MoveType, None, ZoomInStart, ZoomInEnter, ZoomOutExit, ZoomOutEnd);

  void Describe(Fields& fields) {
    FIELDS(fields, type, startCamera, startCamSize, endCamera, endCamSize, camRotation, moveTime);
  }

  // Works out the vectors below from the wound's poses.
  void calculateHelperVars(const std::vector<CameraDefinitions>& woundCameras) {
    const CameraDefinitions& start = woundCameras.at(static_cast<size_t>(startCamera));
    const CameraDefinitions& end = woundCameras.at(static_cast<size_t>(endCamera));
    startPosition = start.camPosition->WorldPosition();
    startTarget = start.camTarget->WorldPosition();
    endPosition = end.camPosition->WorldPosition();
    endTarget = end.camTarget->WorldPosition();
    dirPosition = endPosition - startPosition;
    dirTarget = endTarget - startTarget;
    deltaSize = endCamSize - startCamSize;
  }

  MoveType type = MoveType::None;
  Cameras startCamera = Cameras::Camera1;
  float startCamSize = 0.54f;
  Cameras endCamera = Cameras::Camera1;
  float endCamSize = 0.54f;
  float camRotation = 0;
  float moveTime = 2;

  Vec3 startPosition{0}, startTarget{0};
  Vec3 endPosition{0}, endTarget{0};
  Vec3 dirPosition{0}, dirTarget{0};
  float deltaSize = 0;
};

}  // namespace game
