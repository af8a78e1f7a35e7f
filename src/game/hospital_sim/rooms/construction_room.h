#pragma once

#include "game/content_data/rows/department_enums.h"

namespace engine {
class MeshRenderer;
}

namespace game {

class AssetLoaderAsyncOperation;

// A construction site, which takes the colour of the kind of room being built.
class ConstructionRoom : public Component {
 public:
  void Describe(Fields& fields) override;
  Routine Init(DepartmentLogicType logicType, std::string abName);

 private:
  // A material name for each DepartmentLogicType value.
  std::vector<std::string> _constructionMaterialColors;
  Ref<MeshRenderer> _constructionColorMesh;
  Ref<AssetLoaderAsyncOperation> _loader;
};

}  // namespace game
